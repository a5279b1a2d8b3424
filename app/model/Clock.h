#pragma once

#include <QtGlobal>

#include <chrono>
#include <functional>

using namespace std::chrono_literals;
using Milliseconds = std::chrono::milliseconds;

class Timer;

/// The time that every wait of the process runs on. It follows the real time until a test stops and turns it.
class Clock {
public:
    /// Since the start of the process; never runs backwards.
    static Milliseconds now();
    /// Since 1970.
    static Milliseconds sinceEpoch();
    static qint64 secondsSinceEpoch() { return std::chrono::floor<std::chrono::seconds>(sinceEpoch()).count(); }

    /// While stopped, time passes only by advance().
    static void setStopped(bool stopped);
    /// Lets `span` pass at once. Timers fire in their order, each at its own time; `afterEach` runs behind each of
    /// them, which lets a test deliver what the timer sent before the next one fires.
    static void advance(Milliseconds span, const std::function<void()> &afterEach = {});
    /// As if the machine had slept: the date has moved on, and no wait has.
    static void sleep(Milliseconds span);

private:
    friend class Timer;
    static void add(Timer *timer);
    static void remove(Timer *timer);
    static bool fireNext(Milliseconds until);
    static void scheduleWakeUp();
};
