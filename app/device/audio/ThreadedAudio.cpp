/*
 * Queues the opening of the output before the thread starts, so that calls made in the meantime
 * wait behind it and then run in order.
 */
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
        ForwardedAudio::playEffect(file, looping);
}

void ThreadedAudio::post(std::function<void(AudioOutput &)> call)
{
    m_thread.post([call = std::move(call)](State &state) {
        // If opening gave nothing, later calls still arrive here and are dropped.
        if (state.output)
            call(*state.output);
    });
}
