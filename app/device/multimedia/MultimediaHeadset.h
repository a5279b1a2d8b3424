#pragma once

#include "device/audio/Headset.h"

#include <QBuffer>
#include <QThread>
#include <memory>

class QAudioSink;
class QAudioSource;

/// Records and plays through Qt Multimedia, on a thread of its own that starts with the first call. Only
/// hasMicrophone() waits for the sound system.
class MultimediaHeadset : public Headset {
public:
    MultimediaHeadset();
    ~MultimediaHeadset() override;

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

    void post(std::function<void()> call, Qt::ConnectionType type = Qt::QueuedConnection);

    QThread m_thread;
    QObject m_mailbox;
    // These belong to the thread.
    std::unique_ptr<Stream<QAudioSource>> m_recording;
    std::unique_ptr<Stream<QAudioSink>> m_playing;
};
