/*
 * The part that shows how far apart four players are is fed with made-up positions, and its
 * labels, its warning and its panel are checked. A test first sets the answer and then opens the
 * part or holds its button, since either one sends a request. Positions go in by server seat,
 * counted from 0, while settleIn() counts from 1, so seat 2 at the table is index 1 here. A
 * default Position stands for a player whose whereabouts are unknown.
 */
#include "table/panels/PanelGuest.h"

#include "kyd_game_message.pb.h"
#include "protocol/SocketConfig.h"
#include "table/dormant/fourseats/FourSeatGpsPart.h"

using namespace SocketConfig;

/// The distances at a table for four. The hall knows nothing of them, so a lever answers.
class FourSeatsTest : public AtTable {
    Q_OBJECT

    /// So many metres east of a spot on the equator.
    static Position east(double metres) { return {0, 10 + metres / 111'319.4908}; }

    /// By the server's seats, 0 to 3.
    void answerWith(qint64 limit, const std::array<Position, 4> &seats)
    {
        game_pb::GetPlayersGpsInfoAck answer;
        answer.set_distance(limit);
        answer.set_player0latitude(seats[0].latitude);
        answer.set_player0longitude(seats[0].longitude);
        answer.set_player1latitude(seats[1].latitude);
        answer.set_player1longitude(seats[1].longitude);
        answer.set_player2latitude(seats[2].latitude);
        answer.set_player2longitude(seats[2].longitude);
        answer.set_player3latitude(seats[3].latitude);
        answer.set_player3longitude(seats[3].longitude);
        // The answer has a command of its own, apart from that of the request. It must be in place
        // before the part asks.
        hall().levers().answerWith(MSG_GET_PLAYERS_GPS_INFO, MSG_GET_PLAYERS_GPS_INFO_ACK, answer);
    }
    static void open(PanelGuest &me)
    {
        // Closing both first makes the part start anew, so it asks again and may warn again.
        me.table().panels()->close(PanelId::DistanceTip);
        me.table().panels()->close(FourSeatGpsPart::id);
        me.table().panels()->open(FourSeatGpsPart::id, me.table().line().gameId());
        settle();
    }
    static void hold(PanelGuest &me)
    {
        // A drag that ends where it began is a press without movement. The finger stays down until
        // lift().
        const QPoint button = me.pointIn("Gps_btn", 0.5, 0.5);
        me.drag(button, button);
        settle();
    }

private slots:
    void wordsADistanceAgainstTheLimit()
    {
        PanelGuest me(hall(), "Ishaan", {.language = "cn"});
        me.settleIn(openRoom(me.id), 1);
        const struct {
            // The warning is for distances below this limit; exactly 100 against 100 is still far
            // enough.
            qint64 limit;
            // The distance follows the globe: one degree of longitude at latitude 60 is half as
            // long as at the equator, 55.7km, and opposite points are half the circumference
            // apart. A missing or NaN position gives "?".
            Position a, b;
            // Metres up to 1000, then kilometres with one decimal. Below 100 metres the label just
            // says "less than 100m".
            const char *words;
            // The two differ: 1.5km against a limit of 2000 warns but is not red, while an unknown
            // distance is red but does not warn.
            bool red, warning;
        } cases[] = {
            {100, east(0), east(123.44), "123.4m", false, false},    {100, east(0), east(1500), "1.5km", false, false},
            {100, east(0), east(99.9), "小于100m", true, true},      {100, east(0), east(0), "小于100m", true, true},
            {100, east(0), east(100), "100m", false, false},         {100, east(0), east(1000), "1.0km", false, false},
            {2000, east(0), east(1500), "1.5km", false, true},       {100, {60, 10}, {60, 11}, "55.7km", false, false},
            {100, {45, 10}, {-45, -170}, "20037.5km", false, false}, {100, east(0), {}, "?", true, false},
            {100, east(0), {qQNaN(), 10}, "?", true, false},
        };
        for (const auto &one : cases) {
            // The first label belongs to server seats 1 and 2; the other two stay unknown and must
            // not add a warning.
            answerWith(one.limit, {{{}, one.a, one.b, {}}});
            open(me);
            const FourSeatGpsPart &gps = *me.part<FourSeatGpsPart>();
            const QVariantMap label = gps.labels().first().toMap();
            QCOMPARE(label["words"].toString(), QString(one.words));
            QVERIFY2(label["red"].toBool() == one.red && gps.isWarning() == one.warning, one.words);
        }
    }

    void showsTheSixPairsWhileTheButtonIsHeld()
    {
        PanelGuest me(hall(), "Ishaan", {.position = "12.5,77.25"});
        me.settleIn(openRoom(me.id), 1);
        hall().levers().sayBusy(MSG_GET_PLAYERS_GPS_INFO); // on the request's own command
        open(me);
        const auto request = hall().levers().last<game_pb::GetPlayersGpsInfo>(MSG_GET_PLAYERS_GPS_INFO);
        QCOMPARE(request.latitude(), 12.5);
        QCOMPARE(request.longitude(), 77.25);
        QCOMPARE(hall().levers().lastFrame(MSG_GET_PLAYERS_GPS_INFO).gameId, me.table().line().gameId());
        // A busy hall is passed over in silence, with no message box.
        QCOMPARE(me.box(), "");
        QVERIFY(!me.sees("GPS_panel"));

        answerWith(100, {east(2400), east(0), east(300), {}});
        // Holding asks again, so the new answer fills the labels although the part was opened
        // before it.
        hold(me);
        QStringList labels;
        for (int pair = 1; pair <= 6; ++pair)
            labels << me.textOf(QString("GPS_panel/distance%1").arg(pair));
        // Seats 1 and 2 are 300 metres apart, 0 and 1 are 2400, 0 and 2 are 2100. The three pairs
        // with seat 3 have no distance.
        QCOMPARE(labels, QStringList({"300m", "?", "2.4km", "?", "2.1km", "?"}));
        // The own player comes last: server seats 1, 2, 3, then 0. Seat 3 is the one without a
        // position.
        QCOMPARE(me.part<FourSeatGpsPart>()->located(), QVariantList({true, true, false, true}));
        me.shot("four_seats");
        me.lift();
        QVERIFY(!me.sees("GPS_panel"));
    }

    void warnsOnceAndNotOfWhatHeAskedFor()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 2);
        addBot(room, "Meera", 3);
        addBot(room, "Tobias", 4);
        // Press and release come before the answer does, so it arrives with the button already up.
        const auto ask = [&] {
            me.part<FourSeatGpsPart>()->onHeld();
            me.part<FourSeatGpsPart>()->onReleased();
            settle();
        };
        answerWith(100, {});
        open(me);
        // The last two are 42.5 metres apart and the own player is more than 800 from both, so the
        // warning concerns two others. Because he asked for it himself, it does not pop up.
        answerWith(100, {{{}, east(900), east(0), east(42.5)}});
        ask();
        QVERIFY(!me.sees("GpsTipLayer"));

        // The same distances now arrive on opening, and the warning appears.
        open(me);
        QCOMPARE(me.textOf("player_name1") + ' ' + me.textOf("player_name2"), "Meera Tobias");
        QCOMPARE(me.textOf("GpsTipLayer/distance"), "42.5 m");
        me.shot("too_close");
        QVERIFY(me.click("GpsTipLayer/cancel_btn"));
        // All on one spot is closer still, but the warning has been given and this is again his
        // own request.
        answerWith(100, {east(0), east(0), east(0), east(0)});
        ask();
        QVERIFY(!me.sees("GpsTipLayer"));
        QVERIFY(!me.table().room()->hasEnded());

        // Opening anew brings the warning back, this time to take its other button, which ends the
        // room; cancel left it running.
        open(me);
        QVERIFY(me.click("close_room_btn"));
        QVERIFY(passUntil([&] { return me.table().room()->hasEnded(); }));
    }
};

QTEST_MAIN(FourSeatsTest)
#include "FourSeatsTest.moc"
