#include "device/audio/ThreadedAudio.h"

ThreadedAudio::ThreadedAudio(Opener open)
{
    m_thread.post([open = std::move(open)](State &state) {
        state.output = open();
        state.isOpen = state.output != nullptr;
    });
    m_start.once(startDelay, [this] { m_thread.start(); });
}

void ThreadedAudio::playEffect(const QString &file, bool looping)
{
    if (looping || m_thread.state().isOpen) // a click heard late is worse than none
        post([=](AudioOutput &output) { output.playEffect(file, looping); });
}

void ThreadedAudio::stopEffect(const QString &file)
{
    post([=](AudioOutput &output) { output.stopEffect(file); });
}

void ThreadedAudio::stopEffects()
{
    post(&AudioOutput::stopEffects);
}

void ThreadedAudio::preloadEffect(const QString &file)
{
    post([=](AudioOutput &output) { output.preloadEffect(file); });
}

void ThreadedAudio::playMusic(const QString &file)
{
    post([=](AudioOutput &output) { output.playMusic(file); });
}

void ThreadedAudio::playMusicOnce(const QString &file)
{
    post([=](AudioOutput &output) { output.playMusicOnce(file); });
}

void ThreadedAudio::stopMusic()
{
    post(&AudioOutput::stopMusic);
}

void ThreadedAudio::setPaused(bool paused)
{
    post([=](AudioOutput &output) { output.setPaused(paused); });
}

void ThreadedAudio::setVolumes(double effects, double music)
{
    post([=](AudioOutput &output) { output.setVolumes(effects, music); });
}

void ThreadedAudio::post(std::function<void(AudioOutput &)> call)
{
    m_thread.post([call = std::move(call)](State &state) {
        if (state.output)
            call(*state.output);
    });
}
