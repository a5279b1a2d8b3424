/*
 * Tests a gate that passes commands to their handlers in order and keeps later ones back while a
 * hold is alive. Rig numbers what it sends, so the list of numbers that reached a handler shows
 * the order and also what was lost. Holds that handlers leave in the rig last until a test
 * releases them or time makes them overdue.
 */
#include "table/flow/MessageGate.h"
#include "kyd_game_message.pb.h"

#include <QTest>

using Message = kyd_game_message_pb::PlayerTableOperationMsg;

namespace {

// One letter a command
constexpr CommandId plain = 'p';
constexpr CommandId holds = 'h';
constexpr CommandId holdsBriefly = 'b';
constexpr CommandId fails = 'f';
constexpr CommandId clears = 'c';
// No command of its own: send() turns it into a plain one whose body can't be parsed.
constexpr char damaged = 'd';

/// A gate whose handlers write down the number of each command that they get.
struct Rig {
    Rig()
    {
        on(plain, [] {});
        on(holds, [this] { kept << gate->Retain(); });
        on(holdsBriefly, [this] { const auto hold = gate->Retain(); });
        on(clears, [this] { gate->Clear(); });
        on(fails, [this] {
            const auto hold = gate->Retain();
            throw std::runtime_error("as planned");
        });
    }
    void on(CommandId id, const std::function<void()> &then)
    {
        gate->Register<Message>(id, [this, then](const Message &message) {
            // Noted before the handler goes on, so that one that throws is counted too.
            handled << int(message.opvalue());
            then();
        });
    }
    void send(char letter)
    {
        Message message;
        // Counts lost commands too, so they leave a gap: "hup." gives 1 and 3.
        message.set_opvalue(++sent);
        if (letter == damaged)
            gate->OnMessage(plain, "\xff\xff\xff");
        else
            gate->OnMessage(letter, *serialiseBody(message));
    }
    void release() { kept.takeFirst(); }

    QList<int> handled;
    QList<MessageGate::Hold> kept;
    // Declared after kept, so it is destroyed first, and holds left over outlive it.
    std::unique_ptr<MessageGate> gate = std::make_unique<MessageGate>();
    int sent = 0;
};

} // namespace

class MessageGateTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { Clock::setStopped(true); }

    void handsCommandsOn_data()
    {
        // "." drops the oldest hold, "~" waits until a hold is overdue, "!" clears the gate; "u" has no handler
        QTest::addColumn<QString>("script");
        QTest::addColumn<QList<int>>("handled");
        QTest::newRow("at once while it is free") << "pp" << QList{1, 2};
        QTest::newRow("not behind a hold") << "hpp" << QList{1};
        QTest::newRow("in order after the hold") << "hpbp." << QList{1, 2, 3, 4};
        QTest::newRow("up to the next hold") << "hphp." << QList{1, 2, 3};
        QTest::newRow("past one without a handler") << "hup." << QList{1, 3};
        QTest::newRow("past a damaged one") << "hdp." << QList{1, 3};
        QTest::newRow("past a handler that fails") << "hfp." << QList{1, 2, 3};
        QTest::newRow("past a hold that is never released") << "hp~" << QList{1, 2};
        // The wait ends the hold of h1 and lets h2 take its own. The dot then drops the outdated
        // hold of h1, so p3 still waits.
        QTest::newRow("an overdue hold doesn't end the next") << "hhp~." << QList{1, 2};
        QTest::newRow("clearing drops what waits") << "hp!p" << QList{1, 3};
        QTest::newRow("a hold from before the clearing ends nothing") << "h!hp." << QList{1, 2};
        // The release lets c2 run, which throws p3 away; the gate is open again for p4.
        QTest::newRow("a handler may clear") << "hcp.p" << QList{1, 2, 4};
    }
    void handsCommandsOn()
    {
        QFETCH(QString, script);
        Rig rig;
        for (const char step : script.toLatin1()) {
            if (step == '.')
                rig.release();
            else if (step == '~')
                Clock::advance(MessageGate::longestHold);
            else if (step == '!')
                rig.gate->Clear();
            else
                rig.send(step);
        }
        QTEST(rig.handled, "handled");
    }

    void losesNoneOfManyCommandsBehindAHold()
    {
        Rig rig;
        rig.send(holds);
        for (int count = 0; count < 1100; ++count)
            rig.send(holdsBriefly);
        rig.release();
        // The first holder and 1100 commands, each of which closes and reopens the gate while the
        // queue is emptied.
        QCOMPARE(rig.handled.size(), 1101);
        QVERIFY(std::ranges::is_sorted(rig.handled));
    }

    void opensWhenTheLastCopyOfAHoldHasGone()
    {
        Rig rig;
        rig.send(holds);
        // A second hold on a closed gate: both must go before the plain command gets through.
        rig.kept << rig.gate->Retain();
        rig.send(plain);
        rig.release();
        QVERIFY(rig.gate->Lock());
        rig.release();
        QCOMPARE(rig.handled, QList({1, 2}));
    }

    void aHoldMayOutliveTheGate()
    {
        Rig rig;
        rig.send(holds);
        rig.send(plain);
        // The waiting command goes with the gate; the later release and the overdue time must not
        // reach for it.
        rig.gate.reset();
        rig.release();
        Clock::advance(MessageGate::longestHold);
        QCOMPARE(rig.handled, QList{1});
    }
};

QTEST_GUILESS_MAIN(MessageGateTest)
#include "MessageGateTest.moc"
