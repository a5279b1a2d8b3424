#pragma once

#include "model/Timer.h"

/// Whole seconds down to 0.
class Countdown {
public:
    /// `changed` is called after every change, those by start() and stop() included.
    explicit Countdown(Timer::Action changed) : m_changed(std::move(changed)) {}

    void start(qint64 seconds)
    {
        m_tick.every(1s, [this] { set(m_seconds - 1); });
        set(int(std::clamp<qint64>(seconds, 0, std::numeric_limits<int>::max())));
    }
    void stop() { set(0); }
    int seconds() const { return m_seconds; }

private:
    void set(int seconds)
    {
        m_seconds = seconds;
        if (seconds == 0)
            m_tick.stop();
        m_changed();
    }

    Timer::Action m_changed;
    Timer m_tick;
    int m_seconds = 0;
};
