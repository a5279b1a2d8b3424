/*
 * Checks the lobby page that lists the tables a player watches: its rows, the filter it sends, the
 * times at which it asks, and the way from a touched row to the table. The list is requested
 * shortly after the page opens and then each minute while it stays open, so the cases let 300 ms
 * pass for the first request and about 60 s for a refresh. Lists come either from real rooms in
 * the hall or from answers prepared with the levers, which must be in place before the page asks.
 * Filters are checked by the last request sent as well as by the buttons.
 */
#include "RoomsFixture.h"
#include "kyd_game_message.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/account/Settings.h"
#include "model/games/SubGameConfig.h"
#include "screens/rooms/JoinRoomPart.h"
#include "screens/rooms/LobbyWatchPart.h"

#include <QAbstractItemModelTester>
#include <QClipboard>
#include <QGuiApplication>
#include <QQuickItem>

using namespace SocketConfig;
using kyd_game_message_pb::RequestMyTableListMsg;
using kyd_game_message_pb::RequestMyTableListMsgAck;

namespace {

// The page doesn't ask for its list at once, so the wait lets the first request go out and its
// answer arrive. A case that needs the gap before that request clicks btn_watch itself.
bool showWatchPage(Player &player)
{
    const bool clicked = player.click("btn_watch");
    pass(300ms);
    return clicked;
}

// The number goes in without leading zeros: 12345 gives table_12345, though the table itself shows
// 012 345.
QString row(qint64 number)
{
    return QString("table_%1").arg(number);
}

} // namespace

class WatchPageTest : public RoomsFixture {
    Q_OBJECT

    /// The last request for the list: free seats, minutes left, stakes.
    QString asked()
    {
        // "3-5 60-0 200" means three to five free seats, at least 60 minutes left and a stake of
        // 200. A 0 leaves that end of a range open.
        const auto request = levers().last<RequestMyTableListMsg>(MSG_REQUEST_MYTABLE_LIST_MSG);
        QString words = QString("%1-%2 %3-%4")
                            .arg(request.minemptyplayers())
                            .arg(request.maxemptyplayers())
                            .arg(request.surplusmintimes())
                            .arg(request.surplusmaxtimes());
        for (const qint64 bottom : request.bottoms())
            words += ' ' + QString::number(bottom);
        return words;
    }

    /// A stranger's room that he has been in, and so watches.
    hall::Room &watchedRoom(Player &player, const hall::RoomTerms &terms = {})
    {
        // The visit puts the room on his list. He must leave again, because a player who still has
        // a seat is offered the way back to it instead of the table he touches.
        hall::Room &room = strangersRoom(terms);
        hall().rooms().enter(player.id(), room.number());
        room.leave(player.id());
        settle();
        return room;
    }

private slots:
    void aTouchJoinsTheFriendsTable()
    {
        Player host(hall());
        const qint64 number = createRoom(host, hall());
        Player guest(hall());
        QVERIFY(showWatchPage(guest) && guest.sees("table_list_empty"));
        guest.shot("watch-empty");
        // The guest's list was empty although the room existed; having been in it is what brings
        // it there.
        QVERIFY(joinRoom(guest, number) && leaveRoom(guest));

        QVERIFY(showWatchPage(guest) && !guest.sees("table_list_empty"));
        QVERIFY(guest.click(row(number)) && isAtTable(guest));
        QCOMPARE(roomOf(guest), number);
    }

    void tablesComeAndGoWhileTheOthersKeepTheirRows()
    {
        Player player(hall());
        hall::Room &goes = watchedRoom(player);
        hall::Room &stays = watchedRoom(player);
        QVERIFY(showWatchPage(player));
        // The tester follows the model's signals from here on and fails the test if they don't fit
        // its contents, so it has to exist before the rows change.
        const QAbstractItemModelTester tester(player.part<LobbyWatchPart>()->tables());
        // The pointer turns null if the row's item is destroyed. A list that was rebuilt instead
        // of updated would therefore fail the comparison below, even if it looked the same.
        const QPointer<QQuickItem> kept = player.item(row(stays.number()));
        QVERIFY(player.sees(row(goes.number())));

        goes.endTime();
        // The bot changes the record of a row that stays, so the new seat count must appear in the
        // same item.
        hall().rooms().addScriptedBot(stays, 1);
        const qint64 comes = watchedRoom(player).number();
        // Nobody touches the page, so the changes can come only with the refresh after a minute.
        pass(60s);
        QVERIFY(waitFor([&] { return !player.sees(row(goes.number())); }));
        QCOMPARE(player.item(row(stays.number())), kept);
        QCOMPARE(kept->property("seats").toString(), "1/5");
        QVERIFY(player.item(row(comes))->y() > kept->y());
    }

    void aRowShowsItsTableWithLongNamesCut_data()
    {
        QTest::addColumn<QString>("language");
        QTest::addColumn<QSize>("size");
        QTest::addColumn<QString>("time");
        QTest::newRow("en") << "en" << QSize() << "45m/200m";
        QTest::newRow("hindi-tall") << "in-2" << QSize(720, 1600) << "45/200 मि.";
    }
    void aRowShowsItsTableWithLongNamesCut()
    {
        QFETCH(QString, language);
        QFETCH(QSize, size);
        QFETCH(QString, time);
        RequestMyTableListMsgAck list;
        // Ten records, but number 1 stands both first and last, so nine rows must remain. The seat
        // count follows the place in the list: the first record has 1 % 6 = 1 player, the last 10
        // % 6 = 4, hence "4/5" for the later one.
        for (const int number : {1, 2, 1'000'005, 4, 5, 6, 7, 8, 9, 1}) {
            auto &table = *list.add_mytablelist();
            table.set_viptableid(number);
            table.set_roomname(number % 2 ? "<b>WWWWWWWWWWWWWWWWWWWWWW" : "शुक्रवार की शाम");
            table.set_name(number % 2 ? "Priyanka R" : "ओमर");
            table.set_clubname(number % 3 ? "Evening Circle" : "");
            table.set_bottom(200);
            table.set_currentplayernum(list.mytablelist_size() % 6);
            table.set_totalplayernum(5);
            table.set_leftmin(45);
            table.set_totalmin(200);
        }
        levers().answerWith(MSG_REQUEST_MYTABLE_LIST_MSG, MSG_REQUEST_MYTABLE_LIST_MSG_ACK, list);
        Player player(hall(), {.language = language, .windowSize = size});
        QVERIFY(showWatchPage(player));
        player.shot(QString("watch-") + QTest::currentDataTag());

        QCOMPARE(player.item("ListView")->property("count").toInt(), 9);
        QCOMPARE(player.item(row(1))->property("seats").toString(), "4/5"); // listed twice: the later record
        // Seven characters are left of the ten in "Priyanka R" and thirteen of the fourteen in
        // "Evening Circle", each followed by two dots.
        QVERIFY(player.reads(": Priyank..") && player.reads("Evening Circl..") && player.reads(time));

        QVERIFY(player.click("filter_btn") && player.click("stakes/cell_2") && player.click("time/cell_1"));
        player.shot(QString("filter-") + QTest::currentDataTag());
        // Leaves the filter unconfirmed and uncovers the rows for the touch that follows.
        player.pressBack();
        QVERIFY(player.click(row(1'000'005)) && player.sees("JoinRoomLayer")); // not six digits: he must type them
    }

    void aRoomWhoseNumberBeginsWithZeroIsJoinedAndShared()
    {
        constexpr qint64 number = 12345;
        RequestMyTableListMsgAck list;
        list.add_mytablelist()->set_viptableid(number);
        levers().answerWith(MSG_REQUEST_MYTABLE_LIST_MSG, MSG_REQUEST_MYTABLE_LIST_MSG_ACK, list);
        // Neither this answer nor the game answer names a room, so the client has to go on with
        // the number from the row.
        levers().answerWith(MSG_PLAYER_ROOMNO_CLUB, MSG_PLAYER_ROOMNO_CLUB_ACK, kyd_roomProxy_pb::PlayerClubMsgRsp());
        kyd_roomProxy_pb::QueryRoomGameIDResponse game;
        game.set_gameid(SubGameConfig::GAME_ID);
        levers().answerWith(MSG_QUERY_ROOM_GAMEID_REQ, MSG_QUERY_ROOM_GAMEID_RSP, game);
        // No room with this number has been opened in the hall, so the snapshot that seats him at
        // the table must be prepared as well.
        kyd_game_message_pb::StartGameMsgAck snapshot;
        snapshot.mutable_tableinfo()->set_viptableid(number);
        snapshot.mutable_tableinfo()->set_maxbuyin(100);
        levers().answerWith(MSG_ENTER_VIP_ROOM, MSG_REQUEST_START_GAME_ACK, snapshot);

        Player player(hall());
        QVERIFY(showWatchPage(player) && player.click(row(number)) && isAtTable(player));
        // The number is filled up to six digits and split in the middle: 12345 becomes 012 345.
        // The invitation must carry the zero too, since the keypad asks only at the sixth digit.
        QCOMPARE(player.textOf("table_id_txt"), "No. 012 345");
        player.shot("table-number-with-zero");
        QVERIFY(player.click("btn_share"));
        // The clipboard may be read only once the notice says that the link is there.
        QVERIFY(passUntil([&] { return player.reads("The link is copied"); }));
        const QString invitation = QGuiApplication::clipboard()->text();
        QVERIFY2(invitation.contains("Pin 012345"), qPrintable(invitation));
    }

    void newsBesideALostAnswerDoNotEndTheRefresh()
    {
        Player player(hall());
        QVERIFY(showWatchPage(player));
        // The refresh after a minute stays unanswered. The error notice that arrives meanwhile has
        // nothing to do with it, and the next refresh must still come and bring the new room.
        levers().ignore(MSG_REQUEST_MYTABLE_LIST_MSG, 1);
        pass(61s);
        hall().notices().error(player.id(), "A tournament begins at eight.");
        QVERIFY(player.click("LBTipsLayer/ok_btn"));
        const qint64 number = watchedRoom(player).number();
        pass(1min);
        QVERIFY(player.sees(row(number)));
    }

    void theSameWordsAreNotSaidAgainUnasked()
    {
        Player player(hall());
        levers().answerWithError(MSG_REQUEST_MYTABLE_LIST_MSG, "The tables open at six");
        QVERIFY(showWatchPage(player) && player.click("LBTipsLayer/ok_btn"));
        // Ten refreshes or more get the same error, but he has read those words already and hasn't
        // asked again, so no box may open.
        pass(10min + 10s);
        QVERIFY(levers().count(MSG_REQUEST_MYTABLE_LIST_MSG) >= 10);
        QCOMPARE(player.box(), "");
        // Coming back to the page is asking, so now the same words are due once more.
        QVERIFY(player.click("btn_main") && player.click("btn_watch"));
        QVERIFY(passUntil([&] { return player.click("LBTipsLayer/ok_btn"); }, 1s));

        pass(10s); // the spinner
        QVERIFY(player.click("btn_main"));
        // The page is away and asks for nothing, so the words that follow can't pass for the
        // answer to a refresh.
        pass(10min);
        hall().notices().error(player.id(), "The tables open at six"); // that is news
        settle();
        QCOMPARE(player.box(), "The tables open at six");
    }

    void aServerThatAlwaysWantsHimAnewDoesNotCoverThePageForGood()
    {
        Player player(hall());
        // This error sends the client to log in anew, which shows as MSG_LINK_VALIDATION. As each
        // list request gets it, a client that always obeyed would never stop.
        levers().answerWithError(MSG_REQUEST_MYTABLE_LIST_MSG, {}, hall::Notices::BackToLobby);
        // Drops the login's own requests, so that the counts below begin at 0.
        levers().forgetRequests();
        for (int visit = 0; visit < 5; ++visit) {
            QVERIFY(showWatchPage(player));
            pass(20s);
        }
        // Five visits of a little over 20 s make about 100 s, in which a single new login is
        // allowed. After another minute there may be a second one.
        QCOMPARE(levers().count(MSG_LINK_VALIDATION), 1);
        QVERIFY(player.sees("LobbyWatchLayer"));
        pass(1min);
        QCOMPARE(levers().count(MSG_LINK_VALIDATION), 2);
    }

    void aServerMayCallNoRoomMinusOne()
    {
        Player player(hall());
        const qint64 number = watchedRoom(player).number();
        kyd_roomProxy_pb::QueryPlayerRoomBeforeQuickJoinRsp answer;
        // Before a join from a row the client asks whether he still sits somewhere. Taken for a
        // real game, -1 would keep him from the table he touched.
        answer.set_gameid(-1);
        levers().answerWith(MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN, MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK, answer);
        QVERIFY(showWatchPage(player) && player.click(row(number)) && isAtTable(player));
    }

    void nothingIsAskedWhileThePageIsAway()
    {
        Player player(hall());
        // He leaves before the delayed first request has gone out, and that request must be
        // dropped with the page.
        QVERIFY(player.click("btn_watch") && player.click("btn_main"));
        pass(61s);
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 1);
        QCOMPARE(levers().count(MSG_REQUEST_MYTABLE_LIST_MSG), 0);

        QVERIFY(player.click("btn_watch"));
        // Logging out in the same gap must cancel the request as well.
        player.app().logoutAccount();
        pass(61s);
        QCOMPARE(levers().count(MSG_REQUEST_MYTABLE_LIST_MSG), 0);
    }

    void theSeatToggleShowsWhatWasAsked()
    {
        Player player(hall());
        QVERIFY(player.click("btn_watch") && player.click("seat_btn")); // before the first request
        QCOMPARE(levers().count(MSG_REQUEST_MYTABLE_LIST_MSG), 0);
        // The toggle has to travel with the first request instead of causing one of its own.
        pass(300ms);
        QVERIFY(player.isChecked("seat_btn"));
        QCOMPARE(asked(), "1-0 0-0");
        pass(60s);
        // The opening and one refresh make 2; a separate request for the toggle would have made 3.
        QCOMPARE(levers().count(MSG_REQUEST_MYTABLE_LIST_MSG), 2);
        QCOMPARE(asked(), "1-0 0-0");

        // The toggle lasts only as long as the visit: a reopened page asks without limits.
        QVERIFY(player.click("btn_main") && showWatchPage(player));
        QVERIFY(!player.isChecked("seat_btn"));
        QCOMPARE(asked(), "0-0 0-0");

        // Toggle and filter exclude each other. Confirming the filter switches the toggle off and
        // drops its 1-0; pressing the toggle then drops the filter's 0-60.
        QVERIFY(player.click("seat_btn") && player.click("filter_btn") && player.click("time/cell_1"));
        QVERIFY(player.click("btn_sure"));
        QVERIFY(!player.isChecked("seat_btn") && player.isChecked("filter_btn"));
        QCOMPARE(asked(), "0-0 0-60");
        player.shot("watch-no-match");
        QVERIFY(player.click("seat_btn") && !player.isChecked("filter_btn"));
        QCOMPARE(asked(), "1-0 0-0");
    }

    void theFilterNarrowsTheListAndSurvivesARestart()
    {
        Player player(hall());
        const qint64 high = watchedRoom(player, {.ante = 200, .duration = 100min}).number();
        const qint64 low = watchedRoom(player, {.ante = 20, .duration = 100min}).number();
        QVERIFY(showWatchPage(player) && player.click("filter_btn"));
        // The second touch takes stakes/cell_2 back, while stakes/cell_5 stays chosen. Of the
        // seats only one choice can hold, so cell_2 replaces cell_1.
        for (const char *cell : {"stakes/cell_2", "stakes/cell_2", "stakes/cell_5", "seats/cell_1", "seats/cell_2",
                                 "time/cell_2", "btn_sure"})
            QVERIFY(player.click(cell));
        QCOMPARE(asked(), "3-5 60-0 200");
        QVERIFY(waitFor([&] { return !player.sees(row(low)); }) && player.sees(row(high)));
        const Settings &settings = player.app().settings();
        // One entry for each stake: null was never touched, false was chosen and taken back, true
        // is chosen. The two 2s in the other list are the cells chosen for seats and time.
        QCOMPARE(settings.value("WatchTableFilterLayer-BottomChoice").toString(), "[null,false,null,null,true]");
        QCOMPARE(settings.value("WatchTableFilterLayer-OtherChoice").toString(), "[0,2,2]");

        QVERIFY(player.click("filter_btn") && player.click("clear_btn"));
        QVERIFY(!player.isChecked("stakes/cell_5") && !player.isChecked("seats/cell_2"));
        QVERIFY(player.click("back_btn")); // which confirms nothing

        player.restart();
        player.reachLobby();
        QVERIFY(showWatchPage(player) && !player.isChecked("filter_btn")); // only the dialog remembers
        QVERIFY(player.sees(row(high)) && player.sees(row(low)));
        // On and off again makes the page ask without limits, which shows that the remembered
        // filter doesn't slip into a request by itself.
        QVERIFY(player.click("seat_btn") && player.click("seat_btn"));
        QCOMPARE(asked(), "0-0 0-0");

        QVERIFY(player.click("filter_btn"));
        QVERIFY(player.isChecked("stakes/cell_5") && !player.isChecked("stakes/cell_2")
                && player.isChecked("time/cell_2"));
        // Touching the chosen cell again gives it up, so the seats go back to 0-0 while time and
        // stakes are still sent.
        QVERIFY(player.click("seats/cell_2") && player.click("btn_sure"));
        QCOMPARE(asked(), "0-0 60-0 200");
    }

    void aSilentServerLeavesTheListAsItWas()
    {
        Player player(hall());
        const qint64 number = watchedRoom(player).number();
        QVERIFY(showWatchPage(player));
        // Set only now, after the first list has arrived, so that there is a row to be kept.
        levers().ignore(MSG_REQUEST_MYTABLE_LIST_MSG);
        QVERIFY(player.click("seat_btn") && player.isWaiting());
        pass(6s);
        QVERIFY(!player.isWaiting() && player.reads(player.text("time_out")) && player.sees(row(number)));

        pass(5s); // and nothing is said of the refresh that comes each minute
        // 130 s cover at least two refreshes, both unanswered. The 5 s before let the first notice
        // go, which would otherwise be found here.
        QVERIFY(!passUntil([&] { return player.reads(player.text("time_out")); }, 130s));
    }

    void onANewConnectionTheProbeComesFirst()
    {
        Player player(hall());
        hall::Room &room = watchedRoom(player);
        QVERIFY(showWatchPage(player) && player.sees(row(room.number())));
        levers().closeConnections();
        // Empties the record once the old connection is closed, so that both searches below find
        // requests of the new one.
        levers().forgetRequests();
        // The client can learn of this only from a fresh list, so the vanished row proves that the
        // list has been asked for and answered.
        room.end();
        QVERIFY(passUntil([&] { return !player.sees(row(room.number())); }, 5s));
        const QList<Frame> &requests = levers().requests();
        const auto probe = std::ranges::find(requests, MSG_REQUEST_START_GAME, &Frame::command);
        const auto list = std::ranges::find(requests, MSG_REQUEST_MYTABLE_LIST_MSG, &Frame::command);
        // A probe that was never sent gives the end of the list, which comes before nothing, so
        // the check fails then too.
        QVERIFY(probe < list);
    }

    void aFailedJoinLeavesNothingBehind_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<bool>("silent");
        QTest::newRow("own room") << MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN << false;
        QTest::newRow("club") << MSG_PLAYER_ROOMNO_CLUB << false;
        QTest::newRow("club silent") << MSG_PLAYER_ROOMNO_CLUB << true;
        QTest::newRow("game") << MSG_QUERY_ROOM_GAMEID_REQ << false;
    }
    void aFailedJoinLeavesNothingBehind()
    {
        QFETCH(CommandId, request);
        QFETCH(bool, silent);
        Player player(hall());
        const qint64 number = watchedRoom(player).number();
        // One request only is spoilt, because the second join of the same room has to succeed.
        if (silent)
            levers().ignore(request, 1);
        else
            levers().refuse(request, MsgResult::VIP_TABLE_NOT_FOUND, 1);
        QVERIFY(showWatchPage(player) && player.click(row(number)));
        pass(6s);
        QVERIFY(player.click("LBTipsLayer/ok_btn"));
        // The search must be gone along with its box and spinner. A leftover one would show below
        // as a second game request, where exactly one is expected.
        QVERIFY(!player.part<JoinRoomPart>() && !player.isWaiting());

        levers().forgetRequests();
        QVERIFY(joinRoom(player, number));
        QCOMPARE(levers().count(MSG_QUERY_ROOM_GAMEID_REQ), 1);
    }

    void whoStillSitsInARoomIsOfferedTheWayBack()
    {
        Player player(hall());
        const qint64 watched = watchedRoom(player).number();
        const qint64 own = strangersRoom().number();
        // He enters through the hall, behind the client's back. This must come after
        // watchedRoom(), where he is taken into another room and out again.
        hall().rooms().enter(player.id(), own);

        QVERIFY(showWatchPage(player) && !isAtTable(player)); // though the page's probe has brought a snapshot
        QCOMPARE(player.box(), "");

        QVERIFY(player.click(row(watched)));
        QCOMPARE(player.box(), player.text("club_in_other_table_tips"));
        player.shot("way-back");
        // OK leads to the room where he has his seat, not to the one he touched.
        QVERIFY(player.click("ok_btn") && isAtTable(player));
        QCOMPARE(player.tableNumber(), own);
    }
};

QTEST_MAIN(WatchPageTest)
#include "WatchPageTest.moc"
