#pragma once

#include "device/audio/ForwardedAudio.h"
#include "device/audio/SoundThread.h"
#include "model/Timer.h"

#include <atomic>
#include <memory>

/// Runs a slow output on a thread of its own, so that neither its start nor its loading holds up a frame.
class ThreadedAudio : public ForwardedAudio {
public:
    /// Called on that thread. If it gives nothing, all stays silent.
    using Opener = std::function<std::unique_ptr<AudioOutput>()>;
    /// The first screen comes first: loading the sound system's libraries would make it wait for its own.
    static constexpr Milliseconds startDelay = 500ms;

    explicit ThreadedAudio(Opener open);

    void playEffect(const QString &file, bool looping) override;

private:
    struct State : QObject {
        std::unique_ptr<AudioOutput> output;
        std::atomic_bool isOpen = false;
    };

    void post(std::function<void(AudioOutput &)> call) override;

    SoundThread<State> m_thread{"audio"};
    Timer m_start;
};
