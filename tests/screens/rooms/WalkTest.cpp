#include "RoomsFixture.h"
#include "support/SlowLine.h"

#include <random>

using namespace SocketConfig;

/// A player wanders between lobby and tables, on a line as bad as they come: answers up to 6 s late or missing, a busy
/// server, lost connections. Once the line is good again he must be where the hall has him, and have got what he wanted
/// or been told why not. With VELKORA_WALKS=500 there are so many walks; a failed one can be run alone, by its row.
class WalkTest : public RoomsFixture {
    Q_OBJECT

    static constexpr int stepsInAWalk = 25;

    std::mt19937 m_random;

    bool happens(int percent) { return int(m_random() % 100) < percent; }
    Milliseconds upTo(Milliseconds longest) { return Milliseconds(m_random() % (longest.count() + 1)); }

private slots:
    void theLineGetsGoodAgain_data()
    {
        addWalks({20, 32, 46, 83, 94, 100, 109, 80180}); // each has found a fault
    }
    void theLineGetsGoodAgain()
    {
        QFETCH(quint32, seed);
        m_random.seed(seed);
        hall().rooms().setBotsPerRoom(0);
        Player player(hall());
        const hall::UserId id = player.id();
        const QList<qint64> rooms{strangersRoom().number(), strangersRoom().number()};
        QStringList story;
        const auto failure = [&](const QString &what) {
            return (what + ", after: " + story.join(", ") + "; sees " + player.texts().join(" | ")).toUtf8();
        };

        /// What he wants now, and whether he has been told anything since.
        enum { Nothing, Table, Lobby } wish = Nothing;
        qint64 wantedRoom = 0; ///< if he named one while he sat nowhere
        bool wasTold = false;
        const auto wait = [&](Milliseconds span) {
            for (const Milliseconds end = Clock::now() + span; Clock::now() < end;) {
                pass(250ms);
                wasTold |= player.sees("LBTipsLayer") || player.sees("image_toast_frame");
            }
        };
        const auto wants = [&](auto what, qint64 room = 0) {
            wish = what;
            wantedRoom = roomOf(player) == 0 ? room : 0;
            wasTold = false;
        };

        SlowLine line(hall(), seed, {.longestWait = upTo(6s), .lostPercent = 15});
        for (int step = 0; step < stepsInAWalk; ++step) {
            if (player.sees("AdLayer") && !player.sees("LBTipsLayer"))
                player.pressBack();
            const bool canPress = !player.isWaiting(); // or the spinner would take it
            if (happens(10)) {
                story << "cut";
                levers().closeConnections();
            } else if (happens(4)) {
                story << "restart";
                player.restart();
                wants(Nothing); // the new client knows nothing of it
            } else if (player.sees("LBTipsLayer")) {
                story << "OK to " + player.box();
                (void)player.click("LBTipsLayer/ok_btn");
            } else if (isAtTable(player) && happens(40)) {
                const qint64 left = player.tableNumber();
                if (leaveRoom(player)) {
                    story << QString("quit %1").arg(left);
                    wants(Lobby);
                }
            } else if (isAtTable(player)) {
                if (player.click(QString("btn_sit_down%1").arg(1 + m_random() % 5)))
                    story << "sit";
            } else if (player.sees("JoinRoomLayer") || player.sees("CreateRoomLayer")) {
                story << "back";
                if (player.sees("JoinRoomLayer"))
                    wants(Nothing); // he has given it up
                player.pressBack();
            } else if (happens(40)) {
                if (canPress && openCreateRoom(player) && player.click("start_now")) {
                    story << "start";
                    wants(Table);
                }
            } else if (happens(60)) {
                const qint64 number = rooms[m_random() % 2];
                if ((canPress && player.click(QString("table_%1").arg(number))) // on the Watch page
                    || (openKeypad(player) && dial(player, QString::number(number)))) {
                    story << QString("into %1").arg(number);
                    wants(Table, number);
                }
            } else if (player.click(happens(50) ? "btn_watch" : "btn_career")) {
                story << "page";
            }
            const Milliseconds pause = happens(50) ? upTo(1s) : upTo(8s);
            story << QString("%1 s").arg(double(pause.count()) / 1000);
            wait(pause);
        }

        story << "the line is good";
        line.mend();
        wait(100s); // where an answer about his seat was lost, too, a minute of silence tells
        const bool isOffered = player.reads(player.text("club_in_other_table_tips"));
        const qint64 seat = hall().rooms().roomOf(id) ? hall().rooms().roomOf(id)->number() : 0;
        if (isAtTable(player)) {
            QVERIFY2(player.tableNumber() == seat, failure(QString("the hall has him in %1").arg(seat)).constData());
            const bool isHisOwn = !rooms.contains(seat); // it may have opened first
            QVERIFY2(wantedRoom == 0 || wantedRoom == seat || isHisOwn || wasTold,
                     failure(QString("in %1 instead of %2").arg(seat).arg(wantedRoom)).constData());
            QVERIFY2(wish != Lobby, failure("back at a table that he has quit").constData());
        } else {
            QCOMPARE(player.scene(), "PlatformLobbyPart");
            QVERIFY2(seat == 0 || isOffered, failure(QString("in the lobby with a seat in %1").arg(seat)).constData());
            QVERIFY2(wish != Lobby || seat == 0, failure("the table doesn't know that he has quit").constData());
            QVERIFY2(wish != Table || wasTold, failure("without a word").constData());
        }
    }
};

QTEST_MAIN(WalkTest)
#include "WalkTest.moc"
