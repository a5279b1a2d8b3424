/*
 * Checks the Timeline itself, without a window: how time turns into frames, which events are sent,
 * and what listeners may do while it is running. Each test plays ranges of the timeline that
 * init() makes, moves the stopped clock by hand and compares the noted events with the expected
 * order.
 */
#include "table/dormant/effects/Timeline.h"

#include <QTest>
#include <QThread>

class TimelineTest : public QObject {
    Q_OBJECT

    std::unique_ptr<Timeline> m_timeline;
    QStringList m_heard;

    // Empties the list as it reads it, so each check sees only what came since the last one.
    QString heard() { return std::exchange(m_heard, {}).join(' '); }

private slots:
    // Qt Test runs this before every test, which also replaces a timeline that a test has deleted.
    // The event "before" lies one frame ahead of "second" and must not be heard.
    void init()
    {
        Clock::setStopped(true);
        m_heard.clear();
        m_timeline = std::make_unique<Timeline>(
            TimelineData{.ranges = {{"second", {10, 70}}, {"blink", {80, 82}}},
                         .events = {{9, {}, "before"}, {10, {}, "a"}, {40, {}, "b"}, {70, {}, "c"}, {81, {}, "d"}}});
        connect(m_timeline.get(), &Timeline::frameEvent, this, [this](const QString &name) { m_heard << name; });
        connect(m_timeline.get(), &Timeline::ended, this, [this] { m_heard << "end"; });
    }

    void sixtyFramesTakeASecond()
    {
        QVERIFY(m_timeline->play("second"));
        QCOMPARE(m_timeline->frame(), 10);
        QCOMPARE(heard(), "a");
        // 999 ms are 59.94 frames, so the timeline is still at 10 + 59 = 69. The unknown range is
        // refused without disturbing the one that plays.
        Clock::advance(999ms);
        QVERIFY(!m_timeline->play("unknown"));
        QCOMPARE(m_timeline->frame(), 69);
        QCOMPARE(heard(), "b");
        Clock::advance(1ms);
        QCOMPARE(heard(), "c end");
        Clock::advance(5s);
        m_timeline->finish();
        QVERIFY(m_timeline->frame() == 70 && !m_timeline->isPlaying() && m_heard.isEmpty());
    }

    void aLoopHasNoEnd()
    {
        m_timeline->play("blink", Timeline::Repeat::Loop);
        // 150 ms are nine frames. The range shows 80, 81 and 82 in turn, which makes three full
        // rounds with one "d" each and ends at 80 again.
        Clock::advance(150ms);
        QCOMPARE(m_timeline->frame(), 80);
        m_timeline->stop();
        Clock::advance(1s);
        QCOMPARE(heard(), "d d d");
    }

    void aStalledDeviceSkipsFramesButNoEvents()
    {
        m_timeline->play("blink");
        int shown = 0;
        connect(m_timeline.get(), &Timeline::frameChanged, this, [&] { shown += m_timeline->frame() == 81; });
        Clock::setStopped(false);
        // At least 3.6 frames pass here, more than the whole range. The timeline goes straight to
        // its end, never showing 81, yet the event of that frame is sent.
        QThread::msleep(60);
        Clock::setStopped(true);
        Clock::advance(0ms);
        QCOMPARE(heard(), "d end");
        QCOMPARE(shown, 0);
    }

    void aListenerOfTheFramesMayStopOrDeleteIt()
    {
        Timeline plain({.ranges = {{"second", {10, 70}}}});
        connect(&plain, &Timeline::frameChanged, this, [&] {
            if (plain.frame() == 20 && plain.isPlaying())
                plain.stop();
        });
        // Deletes the timeline within its own signal. "b" belongs to the same frame 40 but isn't
        // heard, because the frame is announced before its event.
        connect(m_timeline.get(), &Timeline::frameChanged, this, [this] {
            if (m_timeline->frame() == 40)
                m_timeline.reset();
        });
        plain.play("second");
        m_timeline->play("second");
        Clock::advance(5s);
        QCOMPARE(plain.frame(), 20);
        QCOMPARE(heard(), "a");
    }

    void thePlayThatAListenerBeginsAtTheEndIsntReportedAsOver()
    {
        // On the last frame the timeline has already stopped when it announces it. "c" still
        // comes, but no "end", since by then "blink" is playing.
        connect(m_timeline.get(), &Timeline::frameChanged, this, [this] {
            if (m_timeline->frame() == 70 && !m_timeline->isPlaying())
                m_timeline->play("blink");
        });
        m_timeline->play("second");
        Clock::advance(1s);
        QCOMPARE(heard(), "a b c");
        Clock::advance(1s);
        QCOMPARE(heard(), "d end");
    }

    void aListenerMayPlayAnotherRangeOrDeleteIt()
    {
        // Connected after the listener in init(), so a name is noted before this one acts on it.
        // Neither range reports an end.
        connect(m_timeline.get(), &Timeline::frameEvent, this, [this](const QString &name) {
            if (name == "c")
                m_timeline->play("blink");
            if (name == "d")
                m_timeline.reset();
        });
        m_timeline->play("second");
        Clock::advance(5s);
        QCOMPARE(heard(), "a b c d");
    }
};

QTEST_GUILESS_MAIN(TimelineTest)
#include "TimelineTest.moc"
