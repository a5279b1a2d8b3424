/*
 * Holds one wait at a time and hands it to the Clock, which calls fire() when it is due.
 */
#include "model/Timer.h"

#include <utility>

void Timer::once(Milliseconds delay, Action action)
{
    start(delay, 0ms, std::move(action));
}

void Timer::every(Milliseconds interval, Action action)
{
    // The interval is at least 1 ms, since fire() takes 0 for a single wait.
    start(interval, std::max(interval, 1ms), std::move(action));
}

void Timer::stop()
{
    if (m_due)
        Clock::remove(this);
    m_due.reset();
    // What the action holds may reach this timer again as it goes, so it goes last.
    const Action dropped = std::exchange(m_action, {});
}

Milliseconds Timer::remaining() const
{
    return m_due ? std::max(*m_due - Clock::now(), 0ms) : 0ms;
}

void Timer::start(Milliseconds delay, Milliseconds interval, Action action)
{
    if (m_due)
        Clock::remove(this);
    m_due = Clock::now() + std::max(delay, 0ms);
    m_interval = interval;
    Clock::add(this);
    const Action dropped = std::exchange(m_action, std::move(action));
}

void Timer::fire()
{
    // The action runs from a local copy and last, so it may stop, restart or destroy the timer; a
    // repeating one is already queued again by then.
    const Action action = std::exchange(m_action, {});
    if (m_interval > 0ms)
        start(m_interval, m_interval, action);
    else
        stop();
    action();
}
