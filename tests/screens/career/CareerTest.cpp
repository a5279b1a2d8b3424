/*
 * Opens the career page and the detail page behind it in clients whose hall runs in the same
 * process. Past evenings come from addPast() or from hands really played, and hall().levers()
 * delays, drops, replaces or counts what passes between the two. Rows are found by names made from
 * the room's number, so a test can tell which evening it sees. openCareer() gives the answer a
 * second to arrive, so rows can be checked right after it unless a longer delay is set.
 */
#include "kyd_game_message.pb.h"
#include "model/games/SubGameConfig.h"
#include "protocol/SocketConfig.h"
#include "support/RoomSteps.h"
#include "table/panels/PanelGuest.h"

using namespace RoomConfig;
using namespace SocketConfig;

class CareerTest : public AtTable {
    Q_OBJECT

    static constexpr auto list = "LobbyCareerLayer/ListView";

    [[nodiscard]] static bool openCareer(TestClient &client)
    {
        // The second passes even if the click fails; the result only says whether the button could
        // be clicked.
        const bool opened = client.click("btn_career");
        pass(1s);
        return opened;
    }

    static QString rowOf(const hall::Room &room) { return QString("room_%1").arg(room.number()); }
    static int rowsOf(TestClient &client) { return client.item(list)->property("count").toInt(); }

    // The player's opponent is a new bot on each call. The time is counted back from Clock, so a
    // smaller `ago` means a more recent evening.
    hall::Room &addPast(hall::UserId player, Milliseconds ago, int hands = 2, const QString &name = "Evening")
    {
        return hall().rooms().addPast({player, hall().accounts().createBot().id}, Clock::sinceEpoch() - ago, hands,
                                      {.name = name});
    }

private slots:
    void twoPlayersLookBackOnTheSameHands()
    {
        const QDateTime now = QDateTime::fromMSecsSinceEpoch(Clock::sinceEpoch().count());
        // Noon of the next day is always ahead, so the sleep is never negative: at 22:30 it lasts
        // 13.5 hours.
        const QDateTime noon(now.date().addDays(1), QTime(12, 0)); // midnight would part his hands
        Clock::sleep(Milliseconds(now.msecsTo(noon)));
        PanelGuest a(hall(), "Amina"), b(hall(), "Bala");
        QVERIFY(a.click("Btn_Close") && b.click("Btn_Close") && openCareer(a));
        QVERIFY(a.sees("list_empty"));
        QCOMPARE(a.textOf("text_value_shoushu"), "0");
        a.shot("career_empty");

        hall::Room &room = openRoom(a.id);
        a.settleIn(room, 1);
        b.settleIn(room, 2);
        room.start(a.id);
        // Amina plays blind when it is her turn and Bala packs at his first, so each hand soon
        // ends in her favour and leaves one record.
        while (room.state().records.size() < 3) { // Bala packs each time
            QVERIFY(passUntil([&] { return a.table().turn()->isOwn() || b.table().turn()->isOwn(); }));
            const hall::UserId actor = room.state().actor();
            act(room, actor, actor == a.id ? GAME_BLIND : GAME_PACK);
            pass(1s);
        }
        // Taken from the hall's own state, for comparison with both pages: with two players, what
        // one has won the other has lost.
        const qint64 won = room.state().purses.at(a.id).score();
        QVERIFY(leaveRoom(b) && leaveRoom(a));

        QVERIFY(openCareer(a) && openCareer(b));
        QVERIFY(won > 0);
        QCOMPARE(a.textOf("section"), "Today");
        QCOMPARE(a.item(rowOf(room) + "/text_score")->property("score"), won);
        QCOMPARE(b.item(rowOf(room) + "/text_score")->property("score"), -won);
        // Cleared so that the check below proves that the other choice is shown from what the
        // client already has, without a new request.
        hall().levers().forgetRequests();
        QVERIFY(a.click("LobbyCareerLayer/choice_2"));
        QCOMPARE(a.textOf("text_value_shoushu"), "3");
        QVERIFY(hall().levers().requests().isEmpty());
        a.shot("career");

        QVERIFY(a.click(rowOf(room)) && b.click(rowOf(room)));
        // Each step starts from the page that the one before it reached, beginning at 1/3, so the
        // order of the pairs matters.
        for (const auto &[button, page] :
             {std::pair{"btn_right", "2/3"}, {"btn_last", "3/3"}, {"btn_left", "2/3"}, {"btn_first", "1/3"}}) {
            QVERIFY(a.click(button));
            QCOMPARE(a.textOf("page_txt").remove(' '), page);
        }
        const auto cardsIn = [](PanelGuest &reader, int row) {
            return reader.item(QString("row%1/cards").arg(row))->property("codes").toList();
        };
        // The order of the contenders in a record isn't fixed here, so Bala's row is looked up by
        // his id.
        const int balasRow = room.state().records[0].contenders[0].id == b.id ? 0 : 1;
        // Code 0 stands for a card that the reader isn't shown: Bala sees his own three, Amina
        // none of them.
        QVERIFY(!cardsIn(b, balasRow).contains(0));
        QCOMPARE(cardsIn(a, balasRow), QVariantList({0, 0, 0}));

        QVERIFY(a.click(QString("head_row%1").arg(balasRow)));
        QVERIFY(waitFor([&] { return a.textOf("text_name") == "Bala"; }));
        a.shot("career_detail");
        // Nothing is clicked: the player's details have to close by themselves.
        pass(3s);
        QVERIFY(waitFor([&] { return !a.sees("text_name"); }));
        // Going back closes only the hands; the list with its row must still be there.
        a.pressBack();
        QVERIFY(!a.sees("CareerDetailLayer") && a.sees(rowOf(room)));
    }

    void aSecondPullSkipsNoPageAndTheFirstPageKeepsTheRest()
    {
        TestClient me(hall(), {.language = "in-2"});
        const hall::UserId id = me.reachLobby();
        for (int room = 1; room <= 45; ++room)
            addPast(id, room * 5h, 2, "शुक्रवार की शाम की मेज़");
        QVERIFY(openCareer(me));
        me.shot("career_hindi");

        // An answer takes 1 s but a pull comes every 400 ms, so some pulls arrive while a page is
        // still on its way. They mustn't make the client ask for a page further on.
        hall().levers().delay(MSG_GET_VIP_ROOM_RECORD, 1s);
        for (int pull = 0; pull < 16; ++pull) {
            QMetaObject::invokeMethod(me.item(list), "positionViewAtEnd");
            pass(400ms);
        }
        // All 45 are there, with none skipped and none doubled.
        QCOMPARE(rowsOf(me), 45);

        // The newest evening is on the first page, which is asked for again when the page is
        // reopened. It must be added to the 45 rows already loaded, not replace them.
        addPast(id, 1h);
        QVERIFY(me.click("btn_more") && openCareer(me));
        // The delay of 1 s still holds, so the second in openCareer() may not be enough.
        pass(2s);
        QCOMPARE(rowsOf(me), 46);
    }

    void anEmptyFirstPageChangesNothing()
    {
        TestClient me(hall());
        const hall::UserId id = me.reachLobby();
        for (int room = 1; room <= 45; ++room)
            addPast(id, room * 5h);
        QVERIFY(openCareer(me));
        const int rows = rowsOf(me);
        // More than none but fewer than 45: the list is only partly loaded, as the rest of this
        // test presumes.
        QVERIFY(rows > 0 && rows < 45);

        kyd_game_message_pb::GetVipRoomListMsgAck page;
        page.set_currentpage(1);
        hall().levers().answerWith(MSG_GET_VIP_ROOM_RECORD, MSG_GET_VIP_ROOM_RECORD_ACK, page, 1);
        QVERIFY(me.click("btn_more") && openCareer(me));
        QCOMPARE(rowsOf(me), rows);
    }

    void withoutAnAnswerThePageSaysNothing()
    {
        TestClient me(hall());
        me.reachLobby();
        hall().levers().ignore(MSG_GET_VIP_ROOM_RECORD);
        QVERIFY(openCareer(me) && me.sees(list) && !me.sees("list_loading"));
        // Six seconds is the time after which TimeoutManager reports a silence; even then the page
        // shows neither a failure nor an empty list.
        pass(6s);
        QVERIFY(!me.sees("list_failed") && !me.sees("list_empty"));
    }

    void onANewConnectionThePageIsAskedForAnew()
    {
        TestClient me(hall());
        const hall::UserId id = me.reachLobby();
        QVERIFY(openCareer(me) && rowsOf(me) == 0);
        const hall::Room &room = addPast(id, 1h);
        // The client has to connect again by itself, and the new room appears without a click.
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return me.sees(rowOf(room)); }, 5s));
        QCOMPARE(hall().levers().count(MSG_REQUEST_START_GAME), 2);

        // With the page closed, a lost connection must not make the client ask again, so the count
        // stays at 2.
        QVERIFY(me.click("btn_more"));
        hall().levers().closeConnections();
        pass(5s);
        QCOMPARE(hall().levers().count(MSG_REQUEST_START_GAME), 2);
    }

    void anEmptyPageEndsTheList()
    {
        TestClient me(hall());
        me.reachLobby();
        kyd_game_message_pb::GetVipRoomListMsgAck page;
        page.set_currentpage(1);
        // Far more pages are promised than there are, and the client asks for the second by
        // itself, as the single row leaves room.
        page.set_totalpage(1'000'000);
        page.add_record()->set_roomid("7");
        hall().levers().answerWith(MSG_GET_VIP_ROOM_RECORD, MSG_GET_VIP_ROOM_RECORD_ACK, page);
        QVERIFY(openCareer(me) && waitFor([&] { return hall().levers().count(MSG_GET_VIP_ROOM_RECORD) == 2; }));

        // Page 2 still names a million pages but has no record. That has to end the list, or the
        // client could go on asking without end.
        page.set_currentpage(2);
        page.clear_record();
        hall().levers().answerWith(MSG_GET_VIP_ROOM_RECORD, MSG_GET_VIP_ROOM_RECORD_ACK, page);
        pass(6s);
        QVERIFY(me.click("more_btn"));
        QVERIFY(!me.item(list)->property("hasMore").toBool() && me.sees("room_7"));
    }

    void aRunningRoomStandsFirstAndItsRowFollowsIt()
    {
        TestClient me(hall(), {.language = "in-2"});
        me.reachLobby();
        const qint64 now = Clock::sinceEpoch().count();
        kyd_game_message_pb::GetVipRoomListMsgAck page;
        page.set_currentpage(1);
        page.set_totalpage(1);
        // Protobuf keeps the address of a record when another is added, so the first reference
        // stays valid. The ended room is listed first on purpose: the page has to put the running
        // one above it.
        auto &over = *page.add_record(), &running = *page.add_record();
        over.set_roomid("1");
        over.set_endtime(now - Milliseconds(48h).count());
        running.set_roomid("2");
        running.set_roomname("शुक्रवार की शाम की मेज़");
        kyd_game_message_pb::GetPlayerRateInfoMsgAck totals;
        totals.mutable_todayrate()->set_totalgames(1);
        totals.mutable_weekrate()->set_totalgames(2);
        hall().levers().answerWith(MSG_CAREER_RATE_INFO_REQ, MSG_CAREER_RATE_INFO_ACK, totals);
        const qint64 onAnotherDay = now - Milliseconds(24h).count(); // by the server's clock
        // An end of -1 marks a room that still runs. In the second round it ended 24 hours ago,
        // later than the other's 48, so it keeps its place; its score changes and no second row
        // appears.
        for (const auto &[end, score] : {std::pair<qint64, qint64>{-1, 40}, {onAnotherDay, -123'456'789}}) {
            running.set_endtime(end);
            running.set_score(score);
            hall().levers().answerWith(MSG_GET_VIP_ROOM_RECORD, MSG_GET_VIP_ROOM_RECORD_ACK, page);
            QVERIFY(me.click("btn_more") && openCareer(me));
            QCOMPARE(me.item("room_2/text_score")->property("score"), score);
            QVERIFY(me.item("room_2")->mapToScene({}).y() < me.item("room_1")->mapToScene({}).y());
            QCOMPARE(rowsOf(me), 2);
        }
        running.set_endtime(-1); // a third, which the first page no longer lists
        running.set_roomid("3");
        for (int showing = 1; showing <= 2; ++showing) {
            hall().levers().answerWith(MSG_GET_VIP_ROOM_RECORD, MSG_GET_VIP_ROOM_RECORD_ACK, page);
            QVERIFY(me.click("btn_more") && openCareer(me));
            QVERIFY(me.sees("room_3"));
            // From here on `running` refers to a record that has been taken out and must not be
            // used. The next showing no longer lists room 3, yet its row has to stay.
            page.mutable_record()->RemoveLast();
            page.set_totalpage(2);
        }
        page.clear_record();
        page.set_currentpage(2); // where it stands once it has ended
        page.add_record()->set_roomid("3");
        page.mutable_record(0)->set_endtime(onAnotherDay);
        // Handed to the client directly. It replaces the running row of room 3 with the ended one,
        // so there are still three rows.
        me.receive(MSG_GET_VIP_ROOM_RECORD_ACK, page, SubGameConfig::GAME_ID);
        QCOMPARE(rowsOf(me), 3);
        // The totals say 1 for today and 2 for the week, so the figure shows which of them is on
        // display.
        QCOMPARE(me.textOf("text_value_jushu"), "1");
        me.shot("career_long");
        QVERIFY(me.click("room_2"));
        me.shot("career_detail_long");
    }

    void roomsAndHandsOutliveTheHall()
    {
        const QTemporaryDir data;
        std::optional<hall::Hall> home(hall::Hall::Options{.dataFolder = data.path()});
        TestClient me(*home);
        const hall::UserId id = me.reachLobby();
        const hall::Room &room = home->rooms().addPast({id, home->accounts().createBot().id}, Clock::sinceEpoch(), 3);
        // The room belongs to the first hall and is gone when that is replaced, so its name is
        // taken beforehand.
        const QString row = rowOf(room);
        const auto read = [&] {
            // If a click fails the list is empty, and the comparison with "3/3" then fails instead
            // of reading a missing item.
            if (!openCareer(me) || !me.click(row) || !me.click("btn_last"))
                return QVariantList();
            return QVariantList{me.textOf("CareerDetailLayer/text_value_yingkui"), me.textOf("page_txt"),
                                me.item("row0/cards")->property("codes").toList()};
        };
        const QVariantList before = read();
        QCOMPARE(before.value(1), "3/3");

        const quint16 port = home->port();
        // The old hall is destroyed first, which frees its port and folder. The new one takes the
        // same port, where the client looks for it.
        home.emplace(hall::Hall::Options{.port = port, .dataFolder = data.path()});
        me.restart();
        me.reachLobby();
        QCOMPARE(read(), before);
    }

    void theSameDayOfLastYearIsNotToday()
    {
        TestClient me(hall());
        const QDateTime now = QDateTime::fromMSecsSinceEpoch(Clock::sinceEpoch().count());
        // The day and the month are those of today, so only a comparison that includes the year
        // keeps them apart.
        const hall::Room &room = addPast(me.reachLobby(), Milliseconds(now.addYears(-1).msecsTo(now)));
        QVERIFY(openCareer(me) && me.sees(rowOf(room)));
        QVERIFY(me.textOf("section") != "Today");
    }

    void aRoomsNumberGivenAgainOnAnotherDayIsAnotherEvening()
    {
        TestClient me(hall());
        me.reachLobby();
        const qint64 now = Clock::sinceEpoch().count(), earlier = now - Milliseconds(48h).count();
        kyd_game_message_pb::GetVipRoomListMsgAck page;
        page.set_currentpage(1);
        page.set_totalpage(1);
        // Same number three times: the two that ended at the same moment are one evening and the
        // first is another, which makes two rows.
        for (const qint64 end : {now, earlier, earlier}) {
            page.add_record()->set_roomid("7");
            page.mutable_record()->rbegin()->set_endtime(end);
        }
        hall().levers().answerWith(MSG_GET_VIP_ROOM_RECORD, MSG_GET_VIP_ROOM_RECORD_ACK, page);
        QVERIFY(openCareer(me));
        QCOMPARE(rowsOf(me), 2);
        QVERIFY(me.click("room_7")); // the lower one
        const auto sent = hall().levers().last<kyd_game_message_pb::GetVipGameRecordMsg>(MSG_GET_VIP_RECORD_DETAIL);
        // The number alone doesn't tell the two evenings apart, so the request has to carry the
        // end of the one that was clicked.
        QCOMPARE(sent.recordtime(), std::to_string(earlier));
    }

    void lateHandsDoNotShowAsAnotherRooms()
    {
        TestClient me(hall());
        const hall::UserId id = me.reachLobby();
        // Two hands against five, so the number of pages shows whose hands are on display.
        const hall::Room &first = addPast(id, 1h, 2), &second = addPast(id, 2h, 5);
        QVERIFY(openCareer(me));

        hall().levers().delay(MSG_GET_VIP_RECORD_DETAIL, 2s);
        QVERIFY(me.click(rowOf(first)));
        me.pressBack();
        QVERIFY(me.click(rowOf(second)));
        pass(3s);
        // The first room's late answer must not fill the page that is now open for the second.
        QVERIFY(!me.sees("row0"));
        pass(2s);
        QVERIFY(me.click("btn_last"));
        QCOMPARE(me.textOf("page_txt").remove(' '), "5/5");
    }
};

QTEST_MAIN(CareerTest)
#include "CareerTest.moc"
