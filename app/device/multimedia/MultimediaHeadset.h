#pragma once

#include "device/audio/Headset.h"
#include "device/audio/SoundThread.h"

#include <QAudioSink>
#include <QAudioSource>
#include <QBuffer>
#include <memory>

/// Records and plays through Qt Multimedia, on a thread of its own that starts with the first call. Only
/// hasMicrophone() waits for the sound system, and not for long.
class MultimediaHeadset : public Headset {
public:
    bool hasMicrophone() override;
    void startRecording() override;
    void stopRecording(Recorded recorded) override;
    void play(const QByteArray &samples) override;
    void stopPlaying() override;

private:
    /// A device and the samples that it fills or reads, which outlive it.
    template <typename Device>
    struct Stream {
        QBuffer samples;
        std::unique_ptr<Device> device;
    };

    struct State : QObject {
        std::unique_ptr<Stream<QAudioSource>> recording;
        std::unique_ptr<Stream<QAudioSink>> playing;
    };

    void post(SoundThread<State>::Call call);

    SoundThread<State> m_thread{"headset"};
};
