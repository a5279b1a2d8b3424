/*
 * Moves a stopped clock by hand to check when timers fire, then lets it run once to see one fire
 * from the event loop.
 */
#include "model/Timer.h"

#include <QTest>

class ClockTest : public QObject {
    Q_OBJECT

private slots:
    void init() { Clock::setStopped(true); }

    void timersFireInOrderEachAtItsOwnTime()
    {
        const Milliseconds start = Clock::now();
        QStringList fired;
        const auto note = [&](const char *name) {
            // The name is captured by value because the returned action outlives the call to note.
            return [&, name] { fired << QString("%1 %2").arg(name).arg((Clock::now() - start).count()); };
        };
        Timer late, repeating, stopped;
        late.once(250ms, note("late"));
        repeating.every(100ms, note("tick"));
        stopped.once(50ms, note("stopped"));
        stopped.stop();

        Clock::advance(300ms);
        QCOMPARE(fired, QStringList({"tick 100", "tick 200", "late 250", "tick 300"}));
    }

    void anActionMayDestroyItsTimer()
    {
        int calls = 0;
        auto timer = std::make_unique<Timer>();
        timer->every(10ms, [&] {
            // The action goes on using its captures after its timer is gone, so they must survive
            // the reset.
            timer.reset();
            ++calls;
        });
        Clock::advance(1s);
        QCOMPARE(calls, 1);
    }

    void aRunningClockFiresByItself()
    {
        bool fired = false;
        Timer timer;
        timer.once(20ms, [&] { fired = true; });
        Clock::setStopped(false);
        QTRY_VERIFY(fired);
    }
};

QTEST_GUILESS_MAIN(ClockTest)
#include "ClockTest.moc"
