/*
 * Wraps each call of the output interface in a function object and gives it to post(), which a
 * derived class implements to bring it to the real output. The lambdas capture by value, because
 * the caller's strings may be gone when the call runs.
 */
#pragma once

#include "device/audio/AudioOutput.h"

#include <functional>

/// Hands every call on to an output that lives on another thread.
class ForwardedAudio : public AudioOutput {
public:
    void playEffect(const QString &file, bool looping) override
    {
        post([=](AudioOutput &output) { output.playEffect(file, looping); });
    }
    void stopEffect(const QString &file) override
    {
        post([=](AudioOutput &output) { output.stopEffect(file); });
    }
    // There are no arguments to keep, so a member pointer is enough; invoking it on the output is
    // still a virtual call.
    void stopEffects() override { post(&AudioOutput::stopEffects); }
    void preloadEffect(const QString &file) override
    {
        post([=](AudioOutput &output) { output.preloadEffect(file); });
    }
    void playMusic(const QString &file) override
    {
        post([=](AudioOutput &output) { output.playMusic(file); });
    }
    void playMusicOnce(const QString &file) override
    {
        post([=](AudioOutput &output) { output.playMusicOnce(file); });
    }
    void stopMusic() override { post(&AudioOutput::stopMusic); }
    void setPaused(bool paused) override
    {
        post([=](AudioOutput &output) { output.setPaused(paused); });
    }
    void setVolumes(double effects, double music) override
    {
        post([=](AudioOutput &output) { output.setVolumes(effects, music); });
    }

private:
    // Nothing comes back to the caller, neither a result nor a failure.
    virtual void post(std::function<void(AudioOutput &)> call) = 0;
};
