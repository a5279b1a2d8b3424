/*
 * Drives a TimeoutManager on a stopped clock and compares what it reports with short strings of
 * events. The lambdas connected in init() and the hooks registered through list() append to
 * m_events, and after() moves the clock on and returns the events collected so far, in order. A
 * test lists who waits for which request, sends requests and answers, and reads one string, so
 * that order counts as much as content. Since init() builds a new manager before each test, no row
 * or wait passes from one test to the next.
 */
#include "net/TimeoutManager.h"

#include <QLoggingCategory>
#include <QTest>

// Lets a function be a column of test data, as the test on owed answers needs.
Q_DECLARE_METATYPE(std::function<void()>)

constexpr CommandId probe = 1;
constexpr CommandId enter = 2;
constexpr CommandId roomAnswer = 11;
constexpr CommandId busy = 12;

class TimeoutsTest : public QObject {
    Q_OBJECT

    std::unique_ptr<TimeoutManager> m_timeouts;
    QStringList m_events;
    const char *const m_lobby = "lobby";
    const char *const m_table = "table";

    void list(const char *owner, CommandId request, bool load, const QList<CommandId> &acks = {roomAnswer})
    {
        m_timeouts->registerMsgTimeoutCfg(owner, request, acks, load, [this, owner](CommandId) { m_events << owner; });
    }

    /// What has happened since the last call, when `span` more has passed.
    QString after(Milliseconds span)
    {
        Clock::advance(span);
        // Emptying the list here means that each event is reported once. Events from before the
        // advance are in the string too, such as the "on" that comes with the sending.
        return std::exchange(m_events, {}).join(' ');
    }

private slots:
    void initTestCase() { QLoggingCategory::setFilterRules("velkora.*=false"); }

    void init()
    {
        Clock::setStopped(true);
        m_events.clear();
        m_timeouts = std::make_unique<TimeoutManager>();
        connect(m_timeouts.get(), &TimeoutManager::spinnerWanted, [this](bool on) { m_events << (on ? "on" : "off"); });
        connect(m_timeouts.get(), &TimeoutManager::timedOut,
                [this](CommandId request) { m_events << QString("out:%1").arg(request); });
    }

    void everyListingOwnerIsToldSixSecondsAfterTheFirstSend()
    {
        list(m_lobby, probe, false);
        list(m_table, probe, true);
        m_timeouts->onMsgReq(probe);
        QVERIFY(m_timeouts->hasOtherListener());
        m_timeouts->onMsgReq(enter); // listed by nobody
        QCOMPARE(after(4s), "on");
        // Asking again at 4 s neither restarts the wait nor brings a second "on": 4000 + 1999 ms
        // is still silent, and 1 ms more makes six seconds from the first send.
        m_timeouts->onMsgReq(probe);
        QCOMPARE(after(1999ms), "");
        QCOMPARE(after(1ms), "off out:1 lobby table");
        QVERIFY(!m_timeouts->hasOtherListener());
        QCOMPARE(after(1min), "");
    }

    void oneAnswerEndsAllWaitsThatListIt()
    {
        list(m_lobby, probe, true);
        list(m_lobby, enter, true, {busy, roomAnswer});
        m_timeouts->onMsgReq(probe);
        m_timeouts->onMsgReq(enter);
        m_timeouts->onMsgAck(roomAnswer);
        // Two marked requests give two "on", but the single answer ends both waits and so gives
        // one "off". The minute that follows would show any timeout left over.
        QCOMPARE(after(1min), "on on off");
    }

    void theSpinnerStaysForTheLastMarkedRequestOnly()
    {
        const CommandId quiet = 3;
        list(m_lobby, probe, true);
        list(m_lobby, enter, true, {busy});
        // With no answers listed, nothing that arrives can end this wait, so it is still there
        // when the spinner has gone.
        list(m_lobby, quiet, false, {});
        for (const CommandId request : {probe, enter, quiet})
            m_timeouts->onMsgReq(request);
        m_timeouts->onMsgAck(busy);
        QVERIFY(m_timeouts->wantsSpinner());
        m_timeouts->onMsgAck(roomAnswer);
        QVERIFY(!m_timeouts->wantsSpinner());
        QVERIFY(m_timeouts->isWaiting(quiet));
    }

    void anOwnersFirstRowStands()
    {
        list(m_lobby, probe, false);
        // If this row replaced the first, the string would begin with "on" and busy would end the
        // wait before it ran out.
        list(m_lobby, probe, true, {busy});
        m_timeouts->onMsgReq(probe);
        m_timeouts->onMsgAck(busy);
        QCOMPARE(after(6s), "out:1 lobby");
    }

    void aWaitEndsSilentlyWithItsLastRow()
    {
        list(m_lobby, probe, true);
        list(m_table, probe, true);
        m_timeouts->onMsgReq(probe);
        // The table's row keeps the wait alive, and the lobby, no longer listed, isn't told when
        // it runs out.
        m_timeouts->unregisterMsgTimeoutCfg(m_lobby, probe);
        QCOMPARE(after(6s), "on off out:1 table");

        m_timeouts->onMsgReq(probe);
        m_timeouts->unregisterMsgTimeoutCfg(m_table, probe);
        QCOMPARE(after(1min), "on off");
    }

    void anAnswerBelongsToTheOldestRequestThatIsOwedOne_data()
    {
        QTest::addColumn<std::function<void()>>("meanwhile");
        QTest::addColumn<bool>("isOwed");
        const auto row = [](const char *name, bool isOwed, const std::function<void()> &meanwhile) {
            QTest::newRow(name) << meanwhile << isOwed;
        };
        row("at once", true, [] {});
        row("just in time", true, [] { Clock::advance(5999ms); });
        row("too late", false, [] { Clock::advance(6s); });
        row("after an answer", false, [this] { m_timeouts->onMsgAck(roomAnswer); });
        row("on another connection", false, [this] { m_timeouts->forgetOwed(); });
    }

    void anAnswerBelongsToTheOldestRequestThatIsOwedOne()
    {
        QFETCH(std::function<void()>, meanwhile);
        QFETCH(bool, isOwed);
        list(m_lobby, probe, false);
        m_timeouts->onMsgReq(probe);
        // A request that wasn't sent is owed no answer. If it counted, the second answer below
        // would be taken for it too, and the table's wait would go on.
        m_timeouts->onMsgReq(probe, false); // never sent
        // Removing the only row ends the wait but not the debt: the answer to the sent request may
        // still arrive.
        m_timeouts->unregisterMsgTimeoutCfg(m_lobby, probe);
        meanwhile();
        QCOMPARE(m_timeouts->isOwed(probe), isOwed);

        list(m_table, probe, false);
        m_timeouts->onMsgReq(probe);
        m_timeouts->onMsgAck(roomAnswer);
        // An owed answer is credited to the lobby's earlier request, so the table goes on waiting;
        // otherwise this answer ends the table's wait at once.
        QCOMPARE(m_timeouts->wasForAnother(m_table, roomAnswer), isOwed);
        QCOMPARE(m_timeouts->isWaiting(probe), isOwed);
        m_timeouts->onMsgAck(roomAnswer);
        QVERIFY(!m_timeouts->wasForAnother(m_table, roomAnswer) && !m_timeouts->isWaiting(probe));
    }

    void wordsExplainTheSilenceOnlyToWhatWaited()
    {
        m_timeouts->registerMsgTimeoutCfg(m_lobby, probe, {}, false, [this](CommandId) {
            m_events << (m_timeouts->wasToldWhy() ? "explained" : "unexplained");
        });
        m_timeouts->onMsgReq(probe);
        m_timeouts->onWords();
        QCOMPARE(after(6s), "out:1 explained");
        // The words came before this request, so they don't explain its silence.
        m_timeouts->onMsgReq(probe);
        QCOMPARE(after(6s), "out:1 unexplained");
    }

    void aHookMayAskAgainAndCloseAnotherOwner()
    {
        m_timeouts->registerMsgTimeoutCfg(m_lobby, probe, {}, true, [this](CommandId request) {
            // The row goes while the timeout is being reported, before the table's turn. On the
            // second timeout it is already gone, and the call must do no harm.
            m_timeouts->unregisterMsgTimeoutCfg(m_table, request);
            m_timeouts->onMsgReq(request);
        });
        list(m_table, probe, false);
        m_timeouts->onMsgReq(probe);
        // The hook asks again at 6 s, so the new wait ends at 12 s: 11 s shows one timeout and 1 s
        // more the next.
        QCOMPARE(after(11s), "on off out:1 on");
        QCOMPARE(after(1s), "off out:1 on");
    }
};

QTEST_GUILESS_MAIN(TimeoutsTest)
#include "TimeoutsTest.moc"
