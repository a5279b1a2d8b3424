#pragma once

#include <QByteArray>
#include <functional>

/// Microphone and loudspeaker for recorded messages. Samples are those of a VoiceClip.
class Headset {
public:
    using Recorded = std::function<void(const QByteArray &samples)>;

    virtual ~Headset() = default;

    virtual bool hasMicrophone() = 0;
    virtual void startRecording() = 0;
    /// `recorded` is called once, on any thread; with no samples if the microphone is missing or has failed.
    virtual void stopRecording(Recorded recorded) = 0;
    /// In place of what is still playing.
    virtual void play(const QByteArray &samples) = 0;
    virtual void stopPlaying() = 0;
};

/// Where there is no sound system.
class NoHeadset : public Headset {
public:
    bool hasMicrophone() override { return false; }
    void startRecording() override {}
    void stopRecording(Recorded recorded) override { recorded({}); }
    void play(const QByteArray &) override {}
    void stopPlaying() override {}
};
