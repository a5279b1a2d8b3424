/*
 * Checks that the hall's answers become the right rows and texts, and that late, repeated, failed
 * or odd answers do no harm. Some tests play a hand and ask for its record. Others build protobuf
 * answers and push them, or let the hall's levers return them, which gives exact values without a
 * game. rows() then turns a panel into plain strings to compare. Sliding sheets and running
 * notices are checked shortly before and after the moment when they should change.
 */
#include "PanelGuest.h"
#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"
#include "shell/View.h"
#include "table/panels/distances/GpsPart.h"
#include "zhajinhua_message.pb.h"

using namespace RoomConfig;
using namespace TableCommands;

/// What only informs: room record, last hands, player card, distances and notices.
class SheetsTest : public AtTable {
    Q_OBJECT

    static QStringList distances(PanelGuest &guest)
    {
        return guest.rows("distance_Panel", {"player_txt", "distance_txt"});
    }
    /// Each player with his `openGps`; the pairs are the first with the second, the first with the third, and so on.
    static zhajinhua_message_pb::ShowPlayerDistanceResp located(const QList<std::tuple<qint64, std::string, int>> &all)
    {
        zhajinhua_message_pb::ShowPlayerDistanceResp answer;
        for (const auto &[id, name, openGps] : all) {
            // Pairs the new player with those already in the answer; he is added only afterwards,
            // so nobody is paired with himself. The new pair already counts when its distance is
            // set, so three players get 100 m for 1–2, 200 m for 1–3 and 300 m for 2–3.
            for (const auto &before : answer.playergps()) {
                auto &pair = *answer.add_playerdistance();
                pair.set_playerindexa(before.playerindex());
                pair.set_playerindexb(id);
                pair.set_distance(100 * answer.playerdistance_size());
            }
            auto &player = *answer.add_playergps();
            player.set_playerindex(id);
            player.set_playername(name);
            player.set_opengps(openGps);
        }
        return answer;
    }

private slots:
    void theRecordsTellOfAPlayedHand()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addBot(room, "Ben", 2, 500);
        // This bot takes no seat and is the one spectator counted below.
        hall().rooms().addScriptedBot(room);
        hall().rooms().giveNextDeal({{1, flush}, {2, low}});
        act(room, asha.id, GAME_START);
        QVERIFY(passUntil([&] { return room.state().actor() != 0; }));
        // The pause keeps another hand from starting in the 20 s that follow, so the record holds
        // one round.
        act(room, asha.id, GAME_PAUSE);
        act(room, ben, GAME_PACK);
        pass(20s);
        asha.table().panels()->closeNotice();

        // An answer that comes twice must replace the rows and not double them.
        hall().levers().answerTwice(MSG_GAME_GAME_OPERTAION);
        QVERIFY(asha.click("record_btn"));
        QCOMPARE(asha.rows("record_panel", {"nick_name_txt", "buy_in_num", "score"}),
                 QStringList({"Asha 1,000 +10", "Ben 500 −10"}));
        QCOMPARE(asha.textOf("lang_lb_watch_people_title"), "Spectators(1)");
        QCOMPARE(asha.textOf("round_num"), "1");
        // Two stakes of 10 make 20; Ben packs and so loses his.
        QCOMPARE(asha.textOf("Max_pot_num"), "20");
        asha.pressBack();

        QVERIFY(asha.click("btn_lash_record"));
        QStringList rows = asha.rows("record_panel", {"nick_name_txt", "score"});
        // The order of the two rows is left open, so each is found by its text. indexOf() counts
        // from 0 and the panels from 1, hence the + 1. Ben's cards stay face down, while Asha sees
        // her own.
        QCOMPARE(asha.cards(QString("record_panel%1").arg(rows.indexOf("Ben −10") + 1)), backs);
        QCOMPARE(asha.cards(QString("record_panel%1").arg(rows.indexOf("Asha +10") + 1)), codes(flush));
        QCOMPARE(rows.size(), 2);
    }

    void nothingWonHasASignAndManyRoundsHaveAllDigits()
    {
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        hand_pb::TableTotalInfoResp record;
        record.set_round(100'000);
        // The score is never set and reads as protobuf's default of 0, which must still get a
        // sign. The same holds for the two answers below.
        record.add_playerscore()->set_playername("Ben");
        push(asha, MSG_GET_ROOMRECORD_RESP, record);
        QCOMPARE(asha.textOf("round_num"), "100,000");
        QCOMPARE(asha.textOf("record_panel1/score"), "+0");
        asha.pressBack();

        hand_pb::TableRoundInfoResp hands;
        hands.set_totalround(1);
        hands.add_roundinfos()->add_roundinfo();
        push(asha, MSG_GET_GAMERECORD_RESP, hands);
        QCOMPARE(asha.textOf("record_panel1/score"), "+0");

        hand_pb::EndCountDataNotify end;
        end.add_pcontdataarray();
        push(asha, MSG_GAMEEND_NOTIFY, end);
        QCOMPARE(asha.textOf("result_panel1/score_txt"), "+0");
    }

    void emptyStandingsSayWhy()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.enter(room);
        QVERIFY(asha.click("record_btn") && asha.reads("Nobody has bought in yet"));
        asha.pressBack();
        pass(1s);
        addBot(room, "Ben", 2);
        QVERIFY(asha.click("record_btn") && asha.sees("record_panel1") && !asha.reads("Nobody has bought in yet"));
    }

    void theRoomsTimeCountsDown_data()
    {
        QTest::addColumn<int>("remTime");
        QTest::addColumn<QString>("atOnce");
        QTest::addColumn<QString>("later");
        QTest::newRow("running") << 65 << "01:05"
                                 << "00:55";
        // Exactly 1800 s stand still: 10 s later the text is the same, as the time of this room
        // has not begun.
        QTest::newRow("not begun") << 1800 << "30:00"
                                   << "30:00";
        // Minutes are not turned into hours: 6000 / 60 = 100.
        QTest::newRow("three digits") << 6000 << "100:00"
                                      << "99:50";
        // The 3 s are over before the 10 s have passed, and the count has to stop at zero instead
        // of going below it.
        QTest::newRow("runs out") << 3 << "00:03"
                                  << "00:00";
        QTest::newRow("unknown") << -1 << ""
                                 << "";
    }
    void theRoomsTimeCountsDown()
    {
        QFETCH(int, remTime);
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        hand_pb::TableTotalInfoResp record;
        for (const int seconds : {500, remTime}) { // the countdown of the first answer must end with the second
            record.set_remtime(seconds);
            push(asha, MSG_GET_ROOMRECORD_RESP, record);
        }
        QTEST(asha.textOf("rem_time_value"), "atOnce");
        // Ten seconds take the running row from 65 to 55.
        pass(10s);
        QTEST(asha.textOf("rem_time_value"), "later");
    }

    void thePagesEndWithTheHandsThatWerePlayed_data()
    {
        QTest::addColumn<int>("queryRound");
        QTest::addColumn<int>("totalRound");
        QTest::addColumn<QStringList>("pages"); // from the one it opens on, backwards
        // The answer holds three hands with the scores 1, 2 and 3, whatever the row says. Here the
        // pages open on the hand asked for, 3 of 10, and nothing after it can be reached.
        QTest::newRow("asked for an early one") << 3 << 10 << QStringList{"3/10 +3", "2/10 +2", "1/10 +1"};
        // Round 0 is no page, so the first one opens.
        QTest::newRow("asked for none") << 0 << 5 << QStringList{"1/5 +1"};
        // Page 7 does not exist, so the last one opens, which is 2. The third hand in the answer
        // lies beyond the total and is left out.
        QTest::newRow("beyond the last") << 7 << 2 << QStringList{"2/2 +2", "1/2 +1"};
        // Four rounds but only three hands: page 4 is kept without a score, so its text ends with
        // the space.
        QTest::newRow("a page is missing") << 4 << 4 << QStringList{"4/4 ", "3/4 +3", "2/4 +2", "1/4 +1"};
        QTest::newRow("no hand yet") << 0 << 0 << QStringList{" "};
    }
    void thePagesEndWithTheHandsThatWerePlayed()
    {
        QFETCH(int, queryRound);
        QFETCH(int, totalRound);
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        hand_pb::TableRoundInfoResp answer;
        answer.set_queryround(queryRound);
        answer.set_totalround(totalRound);
        for (const int score : {1, 2, 3})
            answer.add_roundinfos()->add_roundinfo()->set_score(score);
        push(asha, MSG_GET_GAMERECORD_RESP, answer);

        QVERIFY(!asha.click("btn_right"));
        QStringList pages;
        // Reads a page before turning it, so the opening page is included. The loop ends when
        // there is nothing further to the left.
        do
            pages << asha.textOf("page_txt") + ' ' + asha.textOf("record_panel1/score");
        while (asha.click("btn_left"));
        QTEST(pages, "pages");
        // From page 1 there is a way back only if the loop has turned at least one page.
        QCOMPARE(asha.click("btn_right"), pages.size() > 1);
        QCOMPARE(asha.reads("No hand has been played yet"), totalRound == 0);
    }

    void aSheetSlidesOutAtATouchBesideIt()
    {
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        QVERIFY(asha.click("record_btn") && asha.click("ListView_Room_Info"));
        pass(1s);
        // The touch inside the sheet has left it open. Two touches on the mask start the slide,
        // during which the sheet is still there; 210 ms later it is gone. The second touch must
        // not close it again, which the single sound shows.
        QVERIFY(asha.click("touch_mask") && asha.click("touch_mask"));
        QVERIFY(asha.sees("RoomRecordLayer"));
        pass(210ms);
        QVERIFY(!asha.sees("RoomRecordLayer"));
        QCOMPARE(asha.audio().timesPlayed(Sound::Close), 1);

        QVERIFY(asha.click("record_btn") && asha.click("touch_mask"));
        push(asha, MSG_GET_ROOMRECORD_RESP, hand_pb::TableTotalInfoResp()); // brings it back
        pass(1s);
        // A sheet outside the window has its button at a negative x. The answer came during the
        // slide, and the end of that slide must not remove the sheet after all.
        QVERIFY(asha.pointIn("RoomRecordLayer/close_btn", 0, 0).x() > 0);
    }

    void aSheetAndTheFirstNoticeComeInFromTheEdge()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.enter(room);
        // With motion on, the notice and the sheet need time to reach their places, so an early
        // position can be compared with a later one.
        asha.app().stage().setMotion(1);
        room.marquee("Hi");
        QVERIFY(waitFor([&] { return asha.sees("bc_panel"); }));
        const QQuickItem *words = asha.item("bc_panel/msg_text");
        const qreal start = words->x();
        QVERIFY(waitFor([&] { return words->x() < start; }));

        asha.table().panels()->open(PanelId::RoomRecord, hand_pb::TableTotalInfoResp());
        const auto *close = asha.table().getPart(PanelId::RoomRecord)->view()->findChild<QQuickItem *>("close_btn");
        QVERIFY(close->mapToScene({}).x() < 0);
        QVERIFY(waitFor([&] { return close->mapToScene({}).x() > 0; }));
    }

    void thePlayerCardShowsWhoeverWasTapped()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        // The name has to appear just as it is: `<b>` must not work as markup, nor `%1` as a
        // placeholder of QString::arg().
        addBot(room, "<b>Ben</b> %1", 2);
        addBot(room, "Chitra", 3);
        asha.enter(room);
        QVERIFY(asha.click("btn_head_info2"));
        QCOMPARE(asha.textOf("SmallUserInfoLayer/name"), "<b>Ben</b> %1");
        QCOMPARE(asha.textOf("week_win_value"), "0%");
        // A touch on the card itself does not close it.
        QVERIFY(asha.click("career_win_value") && asha.sees("SmallUserInfoLayer"));

        asha.tap(asha.pointIn("TableScene", 0.5, 0.1));
        QVERIFY(asha.click("btn_head_info3"));
        QCOMPARE(asha.textOf("SmallUserInfoLayer/name"), "Chitra");
    }

    void panelsMakeWayForTheOwnTurn_data()
    {
        QTest::addColumn<QString>("button");
        QTest::addColumn<QString>("panel");
        QTest::newRow("menu") << "menu_btn"
                              << "TableMenuNode";
        QTest::newRow("room record") << "record_btn"
                                     << "RoomRecordLayer";
        QTest::newRow("last hands") << "btn_lash_record"
                                    << "LastRecordLayer";
        QTest::newRow("player card") << "btn_head_info2"
                                     << "SmallUserInfoLayer";
    }
    void panelsMakeWayForTheOwnTurn()
    {
        QFETCH(QString, button);
        QFETCH(QString, panel);
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        addBot(room, "Ben", 2);
        QVERIFY(asha.click(button) && asha.sees(panel));
        // Nobody closes the panel by hand; the coming turn has to do it.
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn());
        QVERIFY(!asha.sees(panel));
    }

    void aSlowAnswerDoesNotCoverTheOwnTurn()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addBot(room, "Ben", 2);
        act(room, asha.id, GAME_START);
        pass(5s);
        // Two, because each of the buttons below sends one such request.
        hall().levers().ignore(MSG_GAME_GAME_OPERTAION, 2);
        QVERIFY(asha.click("record_btn") && asha.click("btn_lash_record"));
        act(room, ben, GAME_BLIND);

        // Her turn has begun since she asked, so neither answer may open its panel. What she asks
        // for during the turn is shown.
        push(asha, MSG_GET_ROOMRECORD_RESP, hand_pb::TableTotalInfoResp());
        push(asha, MSG_GET_GAMERECORD_RESP, hand_pb::TableRoundInfoResp());
        QVERIFY(!asha.sees("RoomRecordLayer") && !asha.sees("LastRecordLayer"));
        QVERIFY(asha.click("record_btn") && asha.sees("RoomRecordLayer")); // asked for in the turn
    }

    void eachPairIsListedOnceHoweverOftenTheAnswerComes()
    {
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id, {.checksLocation = true}));
        auto answer = located({{7, "Venkatanarasimha", 0}, {asha.id, "Asha", 0}, {8, "Ben", 0}});
        // The second index is not set and fits no listed player, so this pair must not make a row.
        answer.add_playerdistance()->set_playerindexa(7); // with somebody unknown
        hall().levers().answerWith(MSG_SHOW_PLAYER_DISTANCE, MSG_SHOW_PLAYER_DISTANCE_RESP, answer);
        QVERIFY(asha.click("gps_btn"));
        push(asha, MSG_SHOW_PLAYER_DISTANCE_RESP, answer);
        // Still three rows after two answers. The long name is cut to eight letters and two dots.
        QCOMPARE(distances(asha),
                 QStringList({"Venkatan.. and Asha 100 m", "Venkatan.. and Ben 200 m", "Asha and Ben 300 m"}));
        QVERIFY(!asha.sees("dissove2_btn"));

        QVERIFY(asha.click("check_btn"));
        // Only the pairs with Asha are left, each named after the other player, so the 200 m
        // between the other two are missing.
        QCOMPARE(asha.rows("GpsSelfLayer/distance_Panel", {"player_txt", "distance_txt"}),
                 QStringList({"Venkatan.. 100 m", "Ben 300 m"}));
        asha.pressBack();
        asha.pressBack();
        QVERIFY(!asha.sees("GpsLayer") && asha.sees("gps_btn"));

        hall().levers().ignore(MSG_SHOW_PLAYER_DISTANCE);
        QVERIFY(asha.click("gps_btn"));
        // The rows of the earlier answer must not linger while a new one is awaited. After 6 s
        // without an answer a text takes the spinner's place.
        QVERIFY(distances(asha).isEmpty() && asha.sees("distance_spinner"));
        pass(6s);
        QVERIFY(asha.reads("No distances are known"));
        hall().levers().answerWith(MSG_SHOW_PLAYER_DISTANCE, MSG_SHOW_PLAYER_DISTANCE_RESP, answer);
        // Opening the panel while it is already open asks the hall again, and this time the answer
        // comes.
        asha.table().panels()->open(PanelId::Distances, GpsData{}); // over itself
        settle();
        QCOMPARE(distances(asha).size(), 3);
        // A code other than 0 clears the rows, although the answer still carries its pairs.
        answer.set_retcode(1);
        push(asha, MSG_SHOW_PLAYER_DISTANCE_RESP, answer);
        QVERIFY(distances(asha).isEmpty());

        answer.set_retcode(0);
        // Adds 20,000 copies to the four pairs. Copies within one answer are not merged, yet the
        // list stops at 500 rows.
        for (int pair = 0; pair < 20'000; ++pair)
            answer.add_playerdistance()->CopyFrom(answer.playerdistance(0));
        push(asha, MSG_SHOW_PLAYER_DISTANCE_RESP, answer);
        QCOMPARE(asha.part<GpsPart>()->rows().size(), 500);
    }

    void aPairThatIsTooCloseComesFirstAndIsMarked()
    {
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id, {.checksLocation = true}));
        auto answer = located({{7, "Dev", 0}, {asha.id, "Asha", 0}, {8, "Ben", 0}});
        answer.set_limitdis(100);
        // located() has given Asha and Ben 300 m; 0 puts them under the limit of 100 and first in
        // the list. Dev and Asha at exactly 100 m get no mark, so the limit itself is still
        // allowed.
        answer.mutable_playerdistance(2)->set_distance(0);
        hall().levers().answerWith(MSG_SHOW_PLAYER_DISTANCE, MSG_SHOW_PLAYER_DISTANCE_RESP, answer);
        QVERIFY(asha.click("gps_btn"));
        QCOMPARE(distances(asha), QStringList({"Asha and Ben 0 m", "Dev and Asha 100 m", "Dev and Ben 200 m"}));
        QVERIFY(asha.sees("distance_Panel1/warning_icon") && !asha.sees("distance_Panel2/warning_icon"));
    }

    void onlyTheOwnerMayDisbandOverALocationThatIsOff()
    {
        // Ben starts without a position, which counts as location turned off.
        PanelGuest asha(hall(), "Asha", {.position = "19.07,72.87"}), ben(hall(), "Ben");
        hall::Room &room = openRoom(asha.id, {.checksLocation = true});
        asha.settleIn(room, 1);
        ben.settleIn(room, 2);
        QVERIFY(ben.click("gps_btn"));
        QCOMPARE(distances(ben), QStringList{"Ben has location turned off"});
        // Ben is told the reason, but ending the room is offered to the owner alone.
        QVERIFY(!ben.sees("dissove2_btn") && !ben.sees("check_btn"));
        QVERIFY(ben.click("iknow_btn") && !ben.sees("GpsLayer"));

        QVERIFY(asha.click("gps_btn") && asha.click("dissove2_btn"));
        QVERIFY(ben.sees("VipOverLayer"));
    }

    void noticesRunOneAfterTheOther()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.enter(room);
        room.marquee("Hi", 2);
        room.marquee("Yo", 1, asha.id);
        QCOMPARE(asha.textOf("bc_panel/msg_text"), "[Velkora] Hi");
        // The first notice runs twice for 9200 ms, 18,400 ms in all. It has to last to the final
        // millisecond, and the next one follows without a gap.
        pass(2 * 9200ms - 1ms);
        QCOMPARE(asha.textOf("bc_panel/msg_text"), "[Velkora] Hi");
        pass(1ms);
        QCOMPARE(asha.textOf("bc_panel/msg_text"), "[Asha] Yo");
        // This text is three characters shorter than the first and runs 900 ms less, so the time
        // depends on the length.
        pass(8300ms);
        QVERIFY(!asha.sees("bc_panel"));

        room.marquee("Hi", 2'000'000'000);
        settle();
        // Repeats are capped at 100, which makes 920,000 ms. Without a cap this notice would hold
        // up later ones practically for ever.
        pass(100 * 9200ms - 1ms);
        QVERIFY(asha.sees("bc_panel"));
        pass(1ms);
        QVERIFY(!asha.sees("bc_panel"));
    }
};

QTEST_MAIN(SheetsTest)
#include "SheetsTest.moc"
