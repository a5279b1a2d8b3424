/*
 * Keeps one time for the whole process and a queue of timers ordered by when they are due. While
 * running, the time is the real elapsed time plus an offset; while stopped, it is a fixed value
 * that moveTo() pushes forward. fireNext() fires the head of the queue if it is due, called in a
 * loop by advance() or once per timeout of the QTimer that scheduleWakeUp() sets.
 */
#include "model/Clock.h"

#include "model/Timer.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QElapsedTimer>
#include <QPointer>
#include <QTimer>
#include <map>

namespace {

struct State {
    State() { real.start(); }

    QElapsedTimer real;
    Milliseconds ahead{0}; // of the real time
    Milliseconds slept{0};
    std::optional<Milliseconds> stoppedAt;
    std::multimap<Milliseconds, Timer *> waiting; // equal times keep the order they were started in
    QPointer<QTimer> wakeUp;
};

State &state()
{
    static State instance;
    return instance;
}

Milliseconds realTime()
{
    return Milliseconds(state().real.elapsed());
}

// Never turns the time back: a timer due at 100 that fires when it is already 150 leaves it at
// 150.
void moveTo(Milliseconds time)
{
    if (state().stoppedAt)
        state().stoppedAt = std::max(time, *state().stoppedAt);
    else
        state().ahead += std::max(time - Clock::now(), 0ms);
}

} // namespace

Milliseconds Clock::now()
{
    return state().stoppedAt.value_or(realTime() + state().ahead);
}

Milliseconds Clock::sinceEpoch()
{
    if (!state().stoppedAt)
        return Milliseconds(QDateTime::currentMSecsSinceEpoch()) + state().ahead + state().slept;
    static const Milliseconds processStart = Milliseconds(QDateTime::currentMSecsSinceEpoch()) - realTime();
    return processStart + now() + state().slept;
}

void Clock::setStopped(bool stopped)
{
    const Milliseconds time = now();
    state().stoppedAt = stopped ? std::optional(time) : std::nullopt;
    // Lets the time go on from where it stood: stopped at 500, with the real time now at 2000,
    // this gives -1500.
    state().ahead = time - realTime();
    scheduleWakeUp();
}

void Clock::advance(Milliseconds span, const std::function<void()> &afterEach)
{
    const Milliseconds end = now() + span;
    while (fireNext(end)) {
        if (afterEach)
            afterEach();
    }
    moveTo(end);
    scheduleWakeUp();
}

void Clock::sleep(Milliseconds span)
{
    state().slept += span;
}

void Clock::add(Timer *timer)
{
    const auto entry = state().waiting.emplace(*timer->m_due, timer);
    if (entry == state().waiting.begin())
        scheduleWakeUp();
}

// Finds the entry by m_due, so the timer must still hold the value that it was added with.
void Clock::remove(Timer *timer)
{
    const auto [first, last] = state().waiting.equal_range(*timer->m_due);
    state().waiting.erase(std::find_if(first, last, [timer](const auto &entry) { return entry.second == timer; }));
}

bool Clock::fireNext(Milliseconds until)
{
    if (state().waiting.empty() || state().waiting.begin()->first > until)
        return false;
    const auto [due, timer] = *state().waiting.begin();
    // Comes before the action, which may read now() or start a new wait from it.
    moveTo(due);
    timer->fire();
    return true;
}

void Clock::scheduleWakeUp()
{
    State &clock = state();
    if (clock.waiting.empty() || !QCoreApplication::instance())
        return;
    if (!clock.wakeUp) {
        clock.wakeUp = new QTimer(QCoreApplication::instance());
        clock.wakeUp->setSingleShot(true);
        clock.wakeUp->setTimerType(Qt::PreciseTimer);
        clock.wakeUp->callOnTimeout([] {
            fireNext(now());
            scheduleWakeUp();
        });
    }
    // A long wait goes in steps of an hour at most: one of 90 minutes wakes after 60, finds
    // nothing due and is set again for 30.
    const Milliseconds wait = std::max(clock.waiting.begin()->first - now(), 0ms);
    if (clock.stoppedAt && wait > 0ms)
        clock.wakeUp->stop();
    else
        clock.wakeUp->start(std::min<Milliseconds>(wait, 1h));
}
