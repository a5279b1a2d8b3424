/*
 * Each wait settles the event queue before it tests its condition; waitFor() spends real time,
 * while pass() and passUntil() move the Clock.
 */
#include "support/Patience.h"

#include <QAbstractEventDispatcher>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>

namespace {

constexpr int quietRoundsNeeded = 3;
constexpr int mostRounds = 500; // an animation without end would keep it busy for ever
constexpr Milliseconds realTimeLimit = 20s;
constexpr Milliseconds step = 50ms;

} // namespace

void settle()
{
    for (int round = 0, quiet = 0; round < mostRounds && quiet < quietRoundsNeeded; ++round) {
        // Deferred deletes need this call: processEvents() alone leaves those posted at the same
        // loop level.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        // A round that finds work sets the count back to 0, so the three quiet ones must follow
        // each other.
        quiet = QAbstractEventDispatcher::instance()->processEvents(QEventLoop::AllEvents) ? 0 : quiet + 1;
    }
}

void pass(Milliseconds span)
{
    settle();
    Clock::advance(span, settle);
}

bool waitFor(const std::function<bool()> &condition)
{
    const QDeadlineTimer deadline(realTimeLimit);
    for (settle(); !condition(); settle()) {
        if (deadline.hasExpired())
            return false;
        QThread::msleep(1);
    }
    return true;
}

bool passUntil(const std::function<bool()> &condition, Milliseconds limit)
{
    const Milliseconds end = Clock::now() + limit;
    for (settle(); !condition(); pass(step)) {
        if (Clock::now() >= end)
            return false;
    }
    return true;
}
