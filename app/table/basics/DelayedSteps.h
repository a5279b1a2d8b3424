#pragma once

#include "model/Timer.h"

#include <list>

/// Any number of steps that are to happen later, and can be called off together.
class DelayedSteps {
public:
    void performWithDelay(Milliseconds delay, Timer::Action step)
    {
        const auto timer = m_timers.emplace(m_timers.end());
        timer->once(delay, [this, timer, step = std::move(step)] {
            m_timers.erase(timer);
            step();
        });
    }

    /// The list is empty before the steps go: what they hold may add new ones as it is dropped.
    void cancel() { std::exchange(m_timers, {}).clear(); }

private:
    std::list<Timer> m_timers;
};
