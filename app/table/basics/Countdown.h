#pragma once

#include "model/Timer.h"

/// Whole seconds down to 0, by the time that is left: a stall of the process takes nothing from it.
class Countdown {
public:
    /// `changed` is called after every change, those by start() and stop() included.
    explicit Countdown(Timer::Action changed) : m_changed(std::move(changed)) {}

    /// `age` is the time since the server said `seconds`.
    void start(qint64 seconds, Milliseconds age = 0ms)
    {
        const std::chrono::seconds span(std::clamp<qint64>(seconds, 0, std::numeric_limits<int>::max()));
        m_end = Clock::now() + span - age;
        tick();
    }
    void stop() { set(0); }
    int seconds() const { return m_seconds; }

private:
    void tick()
    {
        const Milliseconds left = std::max(m_end - Clock::now(), 0ms);
        const auto seconds = std::chrono::ceil<std::chrono::seconds>(left);
        m_tick.once(left - seconds + 1s, [this] { tick(); });
        set(int(seconds.count()));
    }
    void set(int seconds)
    {
        m_seconds = seconds;
        if (seconds == 0)
            m_tick.stop();
        m_changed();
    }

    Timer::Action m_changed;
    Timer m_tick;
    Milliseconds m_end{0};
    int m_seconds = 0;
};
