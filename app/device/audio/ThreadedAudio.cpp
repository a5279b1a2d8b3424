#include "device/audio/ThreadedAudio.h"

ThreadedAudio::ThreadedAudio(Opener open)
{
    m_thread.setObjectName("audio");
    m_mailbox.moveToThread(&m_thread);
    QMetaObject::invokeMethod(&m_mailbox, [this, open = std::move(open)] {
        m_output = open();
        m_isOpen = m_output != nullptr;
    });
    m_start.once(startDelay, [this] { m_thread.start(); });
}

ThreadedAudio::~ThreadedAudio()
{
    QMetaObject::invokeMethod(&m_mailbox, [this] {
        m_output.reset();
        m_thread.quit();
    });
    m_thread.wait();
}

void ThreadedAudio::playEffect(const QString &file, bool looping)
{
    if (looping || m_isOpen) // a click heard late is worse than none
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
    QMetaObject::invokeMethod(&m_mailbox, [this, call = std::move(call)] {
        if (m_output)
            call(*m_output);
    });
}
