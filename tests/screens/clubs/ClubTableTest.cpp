/*
 * Plays club members' apps against a hall that the test holds in its own hands, and checks what
 * the club home shows as tables open, fill, end or fail to answer. Most cases found a club for a
 * bot, let one player join, open his home, and then act from either side: clicks through
 * ClubPlayer, or rooms and clubs changed directly in the hall. The hall's levers delay, drop,
 * refuse or replace answers, and must be set before the click or reconnection that sends the
 * request. Time moves through pass, passUntil and settle, so an expectation holds only after the
 * right one of these has run.
 */
#include "ClubsFixture.h"

#include "hall/clubs/ClubNews.h"
#include "hall/rooms/Room.h"
#include "kyd_game_message.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/LangUtil.h"
#include "protocol/ClubMessages.h"
#include "protocol/MsgResult.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableOperations.h"
#include "screens/clubs/home/ClubHomePart.h"
#include "support/RoomSteps.h"

using namespace ClubCommands;

/// A club's home: its tables and records, and the way to a table and back.
class ClubTableTest : public ClubsFixture {
    Q_OBJECT

    static QString tableRow(const hall::Room &room) { return QString("table_%1").arg(room.number()); }

    /// What no control of the home orders: it waits, and tells only the result that is meant for the home.
    template <typename Order, typename Answer>
    void checkOrder(CommandId request, CommandId command, void (*order)(ClubHomePart &, const LiveTable &))
    {
        // A bot owns the club, so the player who joins is an ordinary member of it.
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        QVERIFY(me.openHome(club));
        // The order is called on the part itself, and the part is looked up anew each time.
        const auto give = [&] {
            order(*me.part<ClubHomePart>(), {.tableId = 123456, .gameId = SubGameConfig::GAME_ID});
            settle();
        };
        // The lever is set before the order is given, because give settles at once and the answer
        // has to be ready by then. The screen is the name the answer carries back, which need not
        // be the one the home sent.
        const auto giveAndGet = [&](int result, const std::string &screen) {
            Answer answer;
            answer.set_result(result);
            answer.set_clientidcode(screen);
            hall().levers().answerWith(request, command, answer);
            give();
        };

        // This answer and the next carry the same result and differ only in the screen's name, so
        // a different outcome can come from nothing but that name.
        giveAndGet(ClubResult::NotAllowed, "AnotherPart");
        QCOMPARE(me.box(), "");
        // What the home fills in by itself is checked here: its club, the table's game and its own
        // name. Fields that only one kind of order has are left to the calling test.
        const auto sent = hall().levers().last<Order>(request);
        QCOMPARE(sent.clubid(), club.id);
        QCOMPARE(sent.subgameid(), SubGameConfig::GAME_ID);
        QCOMPARE(sent.clientidcode(), "ClubHomePart");

        giveAndGet(ClubResult::NotAllowed, "ClubHomePart");
        QCOMPARE(me.box(), me.app().texts().getServerError(ClubResult::NotAllowed));
        // Agreeing to this refusal leaves him in the home, unlike the result at the end of this
        // method.
        QVERIFY(me.agree() && me.sees("ClubHomeLayer"));

        // From here the request gets no answer. After 2 seconds the loading layer must be up, and
        // after 7 in all it must have given way to the time-out words.
        hall().levers().ignore(request);
        give();
        pass(2s);
        QVERIFY(me.sees("LBLoadingLayer"));
        pass(5s);
        QVERIFY(!me.sees("LBLoadingLayer") && me.reads(me.app().texts().text("time_out")));

        // The order within the condition matters: the home is still there under the message, and
        // is gone once he has agreed.
        giveAndGet(7, "ClubHomePart");
        QVERIFY(me.sees("ClubHomeLayer") && me.agree() && !me.sees("ClubHomeLayer"));
    }

private slots:
    void anOwnerPlaysAtHisClubsTableWhileAMemberWatchesTheHome()
    {
        // Two bots and Amina make the three of five seats that Bala reads further down.
        hall().rooms().setBotsPerRoom(2);
        ClubPlayer a(hall(), "Amina"), b(hall(), "Bala");
        a.shot("club_page_empty");
        QVERIFY(a.click("Button_Add") && a.click("create_btn") && a.enterName("Friday Circle"));
        a.shot("club_form");
        QVERIFY(a.click("btn_create"));
        QVERIFY(!a.sees("CreateClubLayer"));
        hall::Club &club = *hall().clubs().book().all().at(0);
        QCOMPARE(a.textOf(a.row(club) + "/name"), "Friday Circle");

        // Bala opens his home before there is a table, so the row he sees later has to reach a
        // home that is already open.
        join(b, club);
        QVERIFY(b.openHome(club));
        QVERIFY(b.sees("list_empty"));
        // The buttons for a new game and for notices are the owner's; a plain member must not find
        // them.
        QVERIFY(!b.sees("btn_create_game") && !b.sees("btn_notice"));

        QVERIFY(a.openHome(club) && a.click("btn_create_game") && a.click("start_now"));
        QVERIFY(!a.sees("CreateRoomLayer") && a.sees("ClubHomeLayer"));
        hall::Room &room = *hall().rooms().openRooms().at(0);
        QCOMPARE(room.state().clubId, club.id);
        QVERIFY(a.sees(tableRow(room)) && b.sees(tableRow(room)));
        QVERIFY(b.reads("0/5"));
        a.shot("club_home");

        QVERIFY(a.click(tableRow(room)));
        QVERIFY(passUntil([&] { return isAtTable(a); }, 3s));
        QVERIFY(a.click("btn_sit_down3") && a.click("lang_btn_bringin"));
        QVERIFY(passUntil([&] { return a.click("startgame_btn"); }));
        QVERIFY(passUntil([&] { return b.reads("3/5"); }, 20s));
        // Whole minutes, cut down: 29 minutes and 40 seconds left give 29, and the wait below then
        // lasts until less than 28 are left.
        const int minutes = int(room.state().timeLeft() / 1min);
        QVERIFY(passUntil(
            [&] {
                (void)a.click("fight_giveup_btn");
                // Both must hold: two finished records for the ranking, and enough time gone for
                // the row's minutes to have changed. The click before it fails whenever the button
                // isn't there, which is why its result is dropped.
                return room.state().records.size() >= 2 && room.state().timeLeft() < (minutes - 1) * 1min;
            },
            10min));
        QVERIFY(!b.reads(QString("%1m/%1m").arg(minutes)));

        room.disband(a.id);
        // Disbanding need not end the room at once, so the test waits for both the room's own
        // state and the row in Bala's list.
        QVERIFY(passUntil([&] { return room.state().isOver && !b.sees(tableRow(room)); }, 10min));
        // Back is pressed only while she is still at the table. One press too many would take her
        // out of the home that is being waited for.
        QVERIFY(passUntil([&] {
            if (isAtTable(a))
                a.pressBack();
            return a.sees("ClubHomeLayer");
        }));

        QVERIFY(b.click("ClubHomeLayer/choice_1"));
        b.shot("club_records");
        QVERIFY(b.click(QString("record_%1").arg(room.number())));
        b.shot("club_record");
        const auto ranking = room.state().bestFirst();
        // The rows count from 1 and the ranking from 0, so ranking[0] is compared with player_1.
        // Scores are read from the item's property, not from its formatted text.
        for (size_t place = 0; place < ranking.size(); ++place) {
            QCOMPARE(b.item(QString("player_%1/text_score").arg(place + 1))->property("score").toLongLong(),
                     ranking[place].second.score());
        }
    }

    void aStrangerWithATablesNumberAppliesAndTheOwnersBadgeRises()
    {
        ClubPlayer a(hall(), "Amina"), b(hall(), "Bala");
        hall::Club &club = found(a.id);
        // The club was founded in the hall and not through her screens, so her app starts again
        // before she uses it.
        a.restart();
        a.reachLobby();
        QVERIFY(a.click("btn_more"));
        hall::Room &room = hall().rooms().open(a.id, {}, club.id);

        // Bala never joined the club, so the number leads him to a message instead of the table,
        // and his agreeing is what the owner's badge then counts.
        QVERIFY(openKeypad(b) && dial(b, QString::number(room.number())));
        QVERIFY(!isAtTable(b) && b.agree());
        QVERIFY(a.click("btn_club"));
        QCOMPARE(a.item("Image_Red")->property("count"), 1);

        // Once seen, it isn't new again when a later one has been answered at the table.
        QVERIFY(a.openHome(club) && a.click("btn_notice"));
        // The first press leaves the notices and the second the home, back to the page where the
        // badge is.
        a.pressBack();
        a.pressBack();
        QVERIFY(!a.sees("Image_Red"));
        const hall::UserId member = hall().rooms().addScriptedBot(room);
        // The bot is made a member first, so what waits for the owner afterwards is its buy-in and
        // not another application.
        hall().clubs().admit(club, member);
        room.sit(member, 1);
        room.operate(member, TableOperations::GAME_BUY_IN, 100);
        settle();
        // The count is 1 and not 2: the application she has seen stays out of it.
        QCOMPARE(a.item("Image_Red")->property("count"), 1);
        // The owner answers in the room, not in the notices, and the badge has to go all the same.
        room.answerBuyIn(a.id, member, true);
        settle();
        QVERIFY(!a.sees("Image_Red"));
    }

    void aTableIsEnteredByItsRoomsNumberWhateverItsIdInTheList()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        tables_pb::ClubTableListMsgAck list;
        // This id doesn't fit in 32 bits, where the highest unsigned value is 4294967295, and it
        // isn't the room's number. The row must keep it whole.
        list.add_tablelist()->set_tableid(5'000'000'000);
        list.mutable_tablelist(0)->set_gameid(SubGameConfig::GAME_ID);
        hall().levers().answerWith(MSG_CLUB_TABLE_LIST_REQ, MSG_CLUB_TABLE_LIST_RSP, list);
        QVERIFY(me.openHome(club));

        const hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        // The answer to entering names the real room, once. The app has to go by that number, as
        // no room bears the id from the list.
        hall().levers().answerWith(SocketConfig::MSG_ENTER_VIP_ROOM, SocketConfig::MSG_REQUEST_START_GAME_ACK,
                                   mayEnter(room.number()), 1);
        QVERIFY(me.click("table_5000000000"));
        QVERIFY(passUntil([&] { return isAtTable(me); }, 3s));
    }

    void aTableThatWasGivenUpIsNotEnteredLate()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        QVERIFY(me.openHome(club));

        // The answer comes 10 seconds after the click and the check is made after 15, so it has
        // had its chance to pull him to the table.
        hall().levers().delay(SocketConfig::MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN, 10s);
        QVERIFY(me.click(tableRow(room)));
        pass(15s);
        QVERIFY(!isAtTable(me) && me.sees("ClubHomeLayer"));
        // Without this the test would also pass if the click had asked nothing at all.
        QVERIFY(hall().levers().count(SocketConfig::MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN) > 0);
    }

    void whoSitsElsewhereIsOfferedTheWayBack()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &wanted = hall().rooms().open(club.owner, {}, club.id);
        const hall::Room &other = hall().rooms().open(newBot(), {});
        // Going to the records and back also shows that the two lists take turns: the table's row
        // is out of sight while the records are open.
        QVERIFY(me.openHome(club) && me.click("ClubHomeLayer/choice_1") && !me.sees(tableRow(wanted)));
        QVERIFY(me.click("ClubHomeLayer/choice_0"));
        // He is put into the other room in the hall, behind the app's back, so the app can learn
        // of it only by asking.
        hall().rooms().enter(me.id, other.number());

        QVERIFY(me.click(tableRow(wanted)));
        QCOMPARE(me.box(), me.app().texts().text("club_in_other_table_tips"));
        QVERIFY(!me.reads(me.app().texts().text("club_entering_room_wait")));
        QVERIFY(me.agree() && passUntil([&] { return isAtTable(me); }, 3s));
        // The way back must not go through a request to enter, neither for the wanted table nor
        // for the one he already sits at.
        QCOMPARE(hall().levers().count(SocketConfig::MSG_ENTER_VIP_ROOM), 0);
        QVERIFY(leaveRoom(me) && passUntil([&] { return me.sees("ClubHomeLayer"); }, 2s));
    }

    void aServerMayCallNoRoomMinusOne()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        kyd_roomProxy_pb::QueryPlayerRoomBeforeQuickJoinRsp answer;
        // Nothing but the game is set, and minus one has to count as sitting nowhere, so that he
        // goes on to the table he clicked.
        answer.set_gameid(-1);
        hall().levers().answerWith(SocketConfig::MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN,
                                   SocketConfig::MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK, answer);
        QVERIFY(me.openHome(club) && me.click(tableRow(room)));
        QVERIFY(passUntil([&] { return isAtTable(me); }, 3s));
    }

    void aWayBackToARoomThatHasEndedLeavesHimInTheHome()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &wanted = hall().rooms().open(club.owner, {}, club.id);
        hall::Room &other = hall().rooms().open(newBot(), {});
        hall().rooms().enter(me.id, other.number());
        QVERIFY(me.openHome(club) && me.click(tableRow(wanted)));
        // He leaves between the offer and his agreeing, so the app acts on an answer that has gone
        // stale and must tell him so.
        other.leave(me.id);
        QVERIFY(me.agree());
        QCOMPARE(me.box(), "You are no longer in the room. It may have closed.");
        QVERIFY(me.sees("ClubHomeLayer"));
    }

    void noWordIsHiddenByTheWait_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<QString>("words");
        // Each row refuses another of the two requests on the way to a table. The refusal's code
        // is the same for both, yet the words expected depend on which request failed.
        QTest::newRow("full") << SocketConfig::MSG_ENTER_VIP_ROOM << "full";
        QTest::newRow("no network") << SocketConfig::MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN << "Network Errors";
    }
    void noWordIsHiddenByTheWait()
    {
        QFETCH(CommandId, request);
        QFETCH(QString, words);
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        hall().levers().refuse(request, MsgResult::VIP_TABLE_IS_FULL, 1);
        QVERIFY(me.openHome(club) && me.click(tableRow(room)));
        // Both halves are needed: the words are there, and the text of the wait no longer stands
        // in their place.
        QVERIFY(me.reads(words) && !me.reads(me.app().texts().text("club_entering_room_wait")));
    }

    void aTableThatHasGoneEndsTheWait()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        // Refused once only, so the second click on the same row gets through and shows that the
        // ended wait left nothing blocked.
        hall().levers().refuse(SocketConfig::MSG_ENTER_VIP_ROOM, MsgResult::VIP_TABLE_NOT_FOUND, 1);
        QVERIFY(me.openHome(club) && me.click(tableRow(room)));
        QVERIFY(!isAtTable(me) && !me.reads(me.app().texts().text("club_entering_room_wait")));
        QVERIFY(me.agree() && me.click(tableRow(room)) && isAtTable(me));
    }

    void recordsComePageByPageAndALostAnswerCanBeAskedAgain()
    {
        hall::Club &club = found(newBot());
        // The evenings lie one hour apart going backwards, so evening 1 is the newest of the 25.
        for (int evening = 1; evening <= 25; ++evening)
            hall().rooms().addPast({club.owner, newBot()}, Clock::sinceEpoch() - evening * 1h, 3, {}, club.id);
        ClubPlayer me(hall(), "Amina");
        join(me, club);

        hall().levers().ignore(MSG_CLUB_FLOW_LIST_REQ, 1);
        QVERIFY(me.openHome(club) && me.click("ClubHomeLayer/choice_1"));
        // While the answer is outstanding the list must not claim to be empty.
        QVERIFY(!me.sees("ListView_Records/list_empty"));
        pass(7s);
        QVERIFY(me.click("ListView_Records/list_failed/action_btn"));
        // Some rows but not all 25 prove that the repeated request brought a page and not the
        // whole list.
        QVERIFY(me.rowsIn("ListView_Records") > 0 && me.rowsIn("ListView_Records") < 25);
        for (int pull = 0; pull < 4; ++pull)
            me.scrollToEnd("ListView_Records");
        // An exact count also rules out a page that was added twice by the pulls.
        QCOMPARE(me.rowsIn("ListView_Records"), 25);
    }

    void aTableThatEndsWhileTheHomeIsOpenStandsAmongItsRecordsOnce()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        join(me, club);
        // He takes the club over from the bot, as he is the one who opens, starts and disbands the
        // tables below.
        hall().clubs().handOver(club, club.owner, me.id);
        settle();
        // The records are opened while there are none, so both later ones have to find their way
        // into a list that was already loaded.
        QVERIFY(me.openHome(club) && me.click("ClubHomeLayer/choice_1") && me.sees("ListView_Records/list_empty"));

        for (int ended = 1; ended <= 2; ++ended) {
            QVERIFY(me.click("ClubHomeLayer/choice_0"));
            hall::Room &room = hall().rooms().open(me.id, {}, club.id);
            for (const hall::Seat seat : {1, 2})
                hall().rooms().addScriptedBot(room, seat, 500);
            room.start(me.id);
            // The table is ended only after a first record exists in its state.
            QVERIFY(passUntil([&] { return !room.state().records.empty(); }, 10min));
            room.disband(me.id);
            QVERIFY(passUntil([&] { return room.state().isOver; }, 10min));
            QVERIFY(me.click("ClubHomeLayer/choice_1"));
            QCOMPARE(me.item(QString("record_%1").arg(room.number()))->y(), 0); // the newest comes first
            // The second time round this must be 2: a row that came twice, or one that replaced
            // the first, would show here.
            QCOMPARE(me.rowsIn("ListView_Records"), ended);
        }
        // With no table ended in between, switching away and back must not ask for the records
        // again.
        const int asked = hall().levers().count(MSG_CLUB_FLOW_LIST_REQ);
        QVERIFY(me.click("ClubHomeLayer/choice_0") && me.click("ClubHomeLayer/choice_1"));
        QCOMPARE(hall().levers().count(MSG_CLUB_FLOW_LIST_REQ), asked);
    }

    void aTableIsClosedFromTheHome()
    {
        // The message types appear in no parameter, so they can't be deduced and have to be named.
        // The lambda captures nothing, which lets it pass as a plain function pointer.
        checkOrder<manage_pb::CloseTableMsg, manage_pb::CloseTableMsgAck>(
            MSG_CLUB_TABLE_CLOSE_REQ, MSG_CLUB_TABLE_CLOSE_RSP,
            [](ClubHomePart &home, const LiveTable &table) { home.closeTable(table); });
        QCOMPARE(hall().levers().last<manage_pb::CloseTableMsg>(MSG_CLUB_TABLE_CLOSE_REQ).roomid(), 123456);
    }

    void aPlayerIsMadeToLeaveATableFromTheHome()
    {
        checkOrder<manage_pb::LetPlayerLeaveTableMsg, manage_pb::LetPlayerLeaveTableMsgAck>(
            MSG_CLUB_KICK_PLAYER_REQ, MSG_CLUB_KICK_PLAYER_RSP,
            [](ClubHomePart &home, const LiveTable &table) { home.letPlayerLeaveTable(table, 77); });
        const auto sent = hall().levers().last<manage_pb::LetPlayerLeaveTableMsg>(MSG_CLUB_KICK_PLAYER_REQ);
        QCOMPARE(sent.tableid(), 123456);
        QCOMPARE(sent.playerindex(), 77);
        // The club travels twice in this message: its id in clubid, which checkOrder compares, and
        // here its number as text.
        QCOMPARE(sent.clubindex(), hall().clubs().book().all().at(0)->number().toStdString());
    }

    void threePressesFoundOneClub()
    {
        ClubPlayer me(hall(), "Amina");
        // The first request stays open for 2 seconds, so the other presses and the step back all
        // fall into the wait.
        hall().levers().delay(MSG_CLUB_CREATE_REQ, 2s);
        // The name looks like markup and like a format at once, and has to come out letter for
        // letter in the list.
        QVERIFY(me.click("Button_Add") && me.click("create_btn") && me.enterName("<b>%s</b>"));
        for (int press = 0; press < 3; ++press)
            (void)me.click("btn_create");
        me.pressBack();
        pass(3s);

        QCOMPARE(hall().clubs().book().all().size(), 1);
        QCOMPARE(me.textOf("club_1/name"), "<b>%s</b>");
    }

    void anOpenHomeCatchesUpAfterALostConnection()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        QVERIFY(me.openHome(club));

        hall().levers().closeConnections();
        // The table opens while the connection is down, so its row has to come with what the home
        // asks for after reconnecting.
        const hall::Room &missed = hall().rooms().open(club.owner, {}, club.id);
        QVERIFY(passUntil([&] { return me.sees(tableRow(missed)); }));
        hall().levers().delay(MSG_CLUB_TABLE_LIST_REQ, 3s, 1);
        hall().levers().closeConnections();
        pass(2s);
        // The new list is 3 seconds away and 2 have passed: the old rows must stay until it
        // arrives, not vanish with the connection.
        QVERIFY(me.sees(tableRow(missed)));
        pass(3s);
        // By now the delayed list is in, and a table opened afterwards must still show within a
        // second.
        const hall::Room &later = hall().rooms().open(club.owner, {}, club.id);
        QVERIFY(passUntil([&] { return me.sees(tableRow(later)); }, 1s));
    }

    void anEmptyListKeepsOnlyTheTablesThatOvertookIt()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        // The home's first request is dropped, so it keeps waiting while the test opens a table
        // and then sends the list by hand.
        hall().levers().ignore(MSG_CLUB_TABLE_LIST_REQ, 1);
        QVERIFY(me.openHome(club));
        hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        settle();
        const auto sendEmptyList = [&] {
            hall().switchboard().send(me.id, MSG_CLUB_TABLE_LIST_RSP, LOBBY_GAME_ID, tables_pb::ClubTableListMsgAck());
            settle();
        };
        // The list is empty, but the table was announced after the home had asked, so its row
        // outlives the list.
        sendEmptyList();
        QVERIFY(me.sees(tableRow(room)));

        hall().levers().ignore(MSG_CLUB_TABLE_LIST_REQ, 1);
        hall().levers().closeConnections();
        // The second request must be out before the push is sent, or the push would not count as
        // having overtaken this list.
        QVERIFY(passUntil([&] { return hall().levers().count(MSG_CLUB_TABLE_LIST_REQ) == 2; }));
        tables_pb::ClubTableInfoUpdateMsg push;
        push.mutable_tableinfo()->set_tableid(room.number()); // which proves that it is there
        me.receive(MSG_CLUB_TABLE_INFO_UPDATE, push, LOBBY_GAME_ID);
        sendEmptyList();
        QVERIFY(me.sees(tableRow(room)));

        hall().levers().closeConnections();
        // Disbanded while the connection is down, and with no push since the home asked again, the
        // table has nothing to keep it when the third list comes.
        room.disband(club.owner);
        QVERIFY(passUntil([&] { return me.sees("ListView_Game/list_empty"); }));
    }

    void aLateWordFromTheClubBeforeLeavesNoTableInThisOne()
    {
        hall::Club &before = found(newBot()), &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, before);
        join(me, club);
        const hall::Room &room = hall().rooms().open(before.owner, {}, before.id);
        // The delay leaves a gap between opening the home and its list, and the other club's table
        // is pushed into that gap.
        hall().levers().delay(MSG_CLUB_TABLE_LIST_REQ, 2s);
        QVERIFY(me.openHome(club));
        tables_pb::ClubTableInfoUpdateMsg late;
        *late.mutable_tableinfo() = hall().clubs().news().table(room.state());
        me.receive(MSG_CLUB_TABLE_INFO_UPDATE, late, LOBBY_GAME_ID);
        // The row does show at first. It is the opened club's own list that has to take it away 2
        // seconds later.
        QVERIFY(me.sees(tableRow(room)));
        pass(2s);
        QVERIFY(!me.sees(tableRow(room)));
    }

    void aTablesTimeGoesOnWhileTheDeviceSleeps()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        hall::Room &room = hall().rooms().open(club.owner, {.duration = 60min}, club.id);
        for (const hall::Seat seat : {1, 2})
            hall().rooms().addScriptedBot(room, seat, 500);
        room.start(club.owner);
        QVERIFY(me.openHome(club) && me.reads("60m/60m"));
        // Sleep moves the clock on without the app running, while pass lets it run. Of 60 minutes
        // 20 are slept through, and after 5 seconds awake the row must read 40.
        Clock::sleep(20min);
        pass(5s);
        QVERIFY(me.reads("40m/60m"));
    }

    void anEmptyListThatNobodyWaitsForChangesNothing()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        QVERIFY(me.openHome(club));
        // The home's own request was answered when it opened, so this list belongs to no question
        // and must not clear the rows.
        me.receive(MSG_CLUB_TABLE_LIST_RSP, tables_pb::ClubTableListMsgAck(), LOBBY_GAME_ID);
        QVERIFY(me.sees(tableRow(room)));
    }

    void aPushThatTellsOnlyWhoSitsLeavesTheRestOfTheRow_data()
    {
        QTest::addColumn<std::string>("name");
        // The push either comes without a name or repeats the one the table has; the row must end
        // up the same in both cases.
        QTest::newRow("without the name") << std::string();
        QTest::newRow("with the name") << std::string("Friday table");
    }

    void aPushThatTellsOnlyWhoSitsLeavesTheRestOfTheRow()
    {
        QFETCH(std::string, name);
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const hall::Room &room = hall().rooms().open(club.owner, {.name = "Friday table"}, club.id);
        QVERIFY(me.openHome(club));
        // The row's texts before the push are the measure for those after it.
        QStringList words = me.texts(tableRow(room));

        tables_pb::ClubTableInfoUpdateMsg push;
        push.mutable_tableinfo()->set_tableid(room.number());
        push.mutable_tableinfo()->set_tablename(name);
        push.mutable_tableinfo()->set_totalseatnum(5);
        // An entry with no fields set is enough to count as one player seated.
        push.mutable_tableinfo()->add_playerinfolist();
        me.receive(MSG_CLUB_TABLE_INFO_UPDATE, push, LOBBY_GAME_ID);
        // This makes sure that the replacement below has something to replace; otherwise two
        // unchanged rows would compare as equal.
        QVERIFY(words.contains("Friday table") && words.contains("0/5"));
        QCOMPARE(me.texts(tableRow(room)), words.replaceInStrings("0/5", "1/5"));
    }

    void theClubsGoWithTheAccount()
    {
        hall::Club &club = found(newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        // Set by hand, as this test never opens the home, so that the 0 at the end can only come
        // from logging out.
        me.app().getGameUser().clubs().CLUB_HOME_ID = club.id;

        QVERIFY(me.click("btn_more") && me.click("Panel_Setting") && me.click("logout_btn"));
        (void)me.agree();
        QVERIFY(me.app().getGameUser().clubs().getAllClubs().isEmpty());
        QCOMPARE(me.app().getGameUser().clubs().CLUB_HOME_ID, 0);
    }
};

// The class is declared in this source file and has Q_OBJECT, so the moc file has to be included
// after it.
QTEST_MAIN(ClubTableTest)
#include "ClubTableTest.moc"
