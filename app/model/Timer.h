#pragma once

#include "model/Clock.h"

#include <optional>

/// One wait on the Clock. It ends with the object; its action may stop, restart or destroy it.
class Timer {
public:
    using Action = std::function<void()>;

    Timer() = default;
    Timer(const Timer &) = delete;
    Timer &operator=(const Timer &) = delete;
    ~Timer() { stop(); }

    /// Both take the place of a wait that is still running.
    void once(Milliseconds delay, Action action);
    void every(Milliseconds interval, Action action);
    void stop();

    bool isRunning() const { return m_due.has_value(); }
    Milliseconds remaining() const;

private:
    friend class Clock;
    void start(Milliseconds delay, Milliseconds interval, Action action);
    void fire();

    std::optional<Milliseconds> m_due;
    Milliseconds m_interval{0};
    Action m_action;
};
