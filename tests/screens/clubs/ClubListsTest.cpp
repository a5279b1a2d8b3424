/*
 * Checks how the club lists cope with answers that are late, missing, doubled, refused or made by
 * hand. The hall's levers are the common tool: a test sets how a command will be answered, makes
 * the player act, then looks at the rows and often at the requests the hall has counted. A lever
 * has to be set before the action that sends its request. Other tests go around the hall and hand
 * a push straight to the client with receive(), so that what changes on the screen can't come from
 * a change in the hall.
 */
#include "ClubsFixture.h"

#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/setup/Constants.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "protocol/ClubMessages.h"
#include "protocol/MsgResult.h"
#include "protocol/SocketConfig.h"
#include "screens/clubs/ClubWire.h"

#include <QSignalSpy>

using namespace ClubCommands;

/// The long lists, the browser's and the members', with answers that come late or never.
class ClubListsTest : public ClubsFixture {
    Q_OBJECT

    static constexpr auto browser = "JoinClubLayer/ListView";

    // Gives every club a new bot as its owner and names them from "Circle 1" on. Tests below
    // expect "Circle 2" under club_2, so this has to run before another club is founded.
    void foundMany(int count)
    {
        for (int number = 1; number <= count; ++number)
            found(newBot(), QString("Circle %1").arg(number));
    }

    // An answer with page number -1 and no rows. It fits the answers of different lists, as long
    // as their type has set_pageno().
    template <typename Answer>
    static Answer pageError()
    {
        Answer answer;
        answer.set_pageno(-1);
        return answer;
    }

    /// His own, which he sees in his list.
    hall::Club &foundBy(ClubPlayer &player)
    {
        // The club is founded in the hall behind the app's back, after the app has started. The
        // restart makes it load its list again, and the returned club is then in it.
        hall::Club &club = found(player.id);
        player.restart();
        player.reachLobby();
        return club;
    }

private slots:
    void theRedCountIsTheSumOfItsDots()
    {
        manage_pb::RedDotMsgAck push;
        QCOMPARE(getRedCountByData(push.reddot()), 0);
        // Neither dot is given a type, so both have the same one. The result must be 2 + 4 = 6;
        // keeping one number per type would give 2 or 4.
        for (const int number : {2, 4}) // also of one type
            push.add_reddot()->set_number(number);
        QCOMPARE(getRedCountByData(push.reddot()), 6);
    }

    void theBrowserPagesAndEachClubStandsOnce()
    {
        foundMany(26);
        ClubPlayer me(hall(), "Amina");
        // Each page arrives twice, so rows have to be told apart by their club, or the list would
        // show them double.
        hall().levers().answerTwice(MSG_QUERY_JOIN_LIST_REQ);
        QVERIFY(me.openBrowser());
        me.shot("club_browser");
        QVERIFY(me.click("JoinClubLayer/club_2") && me.textOf("text_desc") == "Cards after work");
        me.shot("club_card");
        QVERIFY(me.click("ClubInfoTipsLayer/close_btn") && !me.sees("ClubInfoTipsLayer"));

        // Fewer than 26 rows shows that the first page isn't the whole list. The four pulls may go
        // past the last page, and the count must still stop at 26.
        QVERIFY(me.rowsIn(browser) < 26);
        for (int pull = 0; pull < 4; ++pull)
            me.scrollToEnd(browser);
        QCOMPARE(me.rowsIn(browser), 26);

        QSignalSpy frames(&me.app().getNetManager(), &SocketManager::frameReceived);
        // No field is set, so the request doesn't say how many rows a page should have. The hall
        // must answer all the same; the 2 frames are one answer sent twice, as the lever above
        // still holds.
        const list_pb::TeQueryAllClubReq pagesOfNoRows;
        me.app().getNetManager().sendProtoMsg(pagesOfNoRows, MSG_QUERY_JOIN_LIST_REQ, LOBBY_GAME_ID);
        settle();
        QCOMPARE(frames.size(), 2);
    }

    void aLatePageLeavesASearchResultAlone()
    {
        foundMany(26);
        ClubPlayer me(hall(), "Amina");
        QVERIFY(me.openBrowser());
        // The 1 limits the delay to the next page. It is due after 8 s, the search starts at 7 s,
        // and by 10 s the page has come in while the search result is showing. Its rows must not
        // be added to the one found.
        hall().levers().delay(MSG_QUERY_JOIN_LIST_REQ, 8s, 1);
        me.scrollToEnd(browser);
        pass(7s);

        QVERIFY(me.search("Circle 17"));
        pass(3s);
        QCOMPARE(me.rowsIn(browser), 1);
        // A name of blanks counts as no name and brings back the pages of the browser.
        QVERIFY(me.search("   "));
        QVERIFY(me.rowsIn(browser) > 1);
    }

    void aLateSearchResultNeverStandsUnderTheNextName()
    {
        foundMany(3);
        ClubPlayer me(hall(), "Amina");
        QVERIFY(me.openBrowser());
        // This delay has no limit, so it holds for both searches. The answer for "Circle 1" is due
        // at 8 s, one second after "Circle 2" was typed, and must not be shown under the new name.
        hall().levers().delay(MSG_SEARCH_CLUB_REQ, 8s);
        QVERIFY(me.search("Circle 1"));
        pass(7s);
        QVERIFY(me.search("Circle 2"));
        QVERIFY(passUntil([&] { return me.rowsIn(browser) > 0; }, 20s) && me.sees("JoinClubLayer/club_2"));
        // Leaves time for stragglers: the right row must stay alone once late answers are through.
        pass(20s);
        QVERIFY(me.rowsIn(browser) == 1 && me.sees("JoinClubLayer/club_2"));

        // An answer that doesn't come at all must not hold up the next search, nor be waited for
        // in its place.
        hall().levers().ignore(MSG_SEARCH_CLUB_REQ, 1);
        QVERIFY(me.search("Circle 1"));
        pass(7s);
        QVERIFY(me.search("Circle 3") && me.sees("JoinClubLayer/club_3"));

        hall().levers().closeConnections();
        pass(5s);
        // Counting starts anew after the connection was lost. The 1 below means that the new
        // search is sent once and that none of the earlier ones is repeated after reconnecting.
        hall().levers().forgetRequests();
        QVERIFY(me.search("Circle 1") && me.sees("JoinClubLayer/club_1"));
        QCOMPARE(hall().levers().count(MSG_SEARCH_CLUB_REQ), 1);
    }

    void whereThereIsNothingAListIsEmpty()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = foundBy(me);
        hall::Levers &levers = hall().levers();
        // Four lists get the same kind of answer, a page numbered -1 without rows. Each has to
        // show its empty state and not wait for more.
        levers.answerWith(MSG_GET_APPLY_LIST_REQ, MSG_GET_APPLY_LIST_RSP,
                          pageError<manage_pb::ClubGuestApplyListMsgAck>());
        levers.answerWith(MSG_USER_DYNAMINC_REQ, MSG_USER_DYNAMINC_RSP, pageError<manage_pb::GuestLogListMsgAck>());
        levers.answerWith(MSG_CLUB_FLOW_LIST_REQ, MSG_CLUB_FLOW_LIST_ACK, pageError<flow_pb::RoomFlowMsgAck>());
        levers.answerWith(MSG_QUERY_JOIN_LIST_REQ, MSG_QUERY_JOIN_LIST_ACK, pageError<list_pb::TeQueryAllClubRsp>());

        QVERIFY(me.openHome(club) && me.click("ClubHomeLayer/choice_1"));
        QVERIFY(me.sees("ListView_Records/list_empty"));
        QVERIFY(me.click("btn_notice") && me.sees("ListView_Handle/list_empty"));
        // The club's home beneath has a ListView_Records too, so the path names the page to look
        // in.
        QVERIFY(me.click("ClubNoticeLayer/choice_1") && me.sees("ClubNoticeLayer/ListView_Records/list_empty"));
        me.pressBack();
        me.pressBack();
        QVERIFY(me.openBrowser() && me.sees("JoinClubLayer/list_empty"));
        me.pressBack();

        // Now the hall refuses instead of sending an empty page. The lists still end up empty, and
        // the refused search also tells the reason in words.
        levers.refuse(MSG_QUERY_JOIN_LIST_REQ, ClubResult::NoSuchPage);
        levers.refuse(MSG_SEARCH_CLUB_REQ, ClubResult::NotAllowed);
        QVERIFY(me.openBrowser() && me.sees("JoinClubLayer/list_empty"));
        QVERIFY(me.search("Friday") && me.sees("JoinClubLayer/list_empty"));
        QVERIFY(me.reads(me.app().texts().getServerError(ClubResult::NotAllowed)));
        me.shot("club_search_refused");
    }

    void noSuchPageEndsTheList()
    {
        foundMany(10);
        ClubPlayer me(hall(), "Amina");
        list_pb::TeQueryAllClubRsp page;
        page.set_pageno(1);
        // Claims far more pages than there are, so that the app has a reason to ask for the next
        // one.
        page.set_totalpage(1'000'000);
        for (int id = 1; id <= 10; ++id)
            page.add_clubs()->set_id(id);
        // The 1 makes this answer good for a single request, the one that opening the browser
        // sends. The page is then changed for the second request, but keeps its claim of a million
        // pages.
        hall().levers().answerWith(MSG_QUERY_JOIN_LIST_REQ, MSG_QUERY_JOIN_LIST_ACK, page, 1);
        page.clear_clubs();
        page.set_pageno(-1);
        QVERIFY(me.openBrowser());
        hall().levers().answerWith(MSG_QUERY_JOIN_LIST_REQ, MSG_QUERY_JOIN_LIST_ACK, page);
        me.scrollToEnd(browser);
        pass(1s);
        // The first page and one pull make 2 requests. A third would mean that the app believed
        // the total and went on asking after page -1.
        QCOMPARE(hall().levers().count(MSG_QUERY_JOIN_LIST_REQ), 2);
    }

    void aLongListMayEmptyWhileItScrolls()
    {
        ClubPlayer me(hall(), "Amina");
        QList<ClubData> clubs(30);
        // The ids run from 1 to 30, as the counter is raised before it is assigned.
        for (ClubId id = 0; ClubData & club : clubs)
            club.id = ++id;
        QQuickItem *list = me.item("LobbyClubLayer/ListView");
        me.app().getGameUser().clubs().updateClubInfoList(clubs);
        // Lays the rows out at once. Without it the list might still have no height when it is
        // scrolled in the next step.
        QMetaObject::invokeMethod(list, "forceLayout");

        // The list stands away from its top when its rows vanish, so both the scroll position and
        // the rows in view lose what they refer to.
        list->setProperty("contentY", 200);
        me.app().getGameUser().clubs().updateClubInfoList({});
        settle();
        QVERIFY(me.sees("LobbyClubLayer/list_empty"));
    }

    void whenTheApplyButtonReturns_data()
    {
        QTest::addColumn<int>("result");
        QTest::addColumn<bool>("returns");
        // -1 stands for no answer at all. The other values go into the answer as its result, and 0
        // is the one that means success.
        QTest::newRow("without an answer") << -1 << true;
        QTest::newRow("not allowed") << int(ClubResult::NotAllowed) << true;
        QTest::newRow("no such club") << int(ClubResult::NoSuchClub) << true;
        QTest::newRow("accepted") << 0 << false;
    }

    void whenTheApplyButtonReturns()
    {
        QFETCH(int, result);
        QFETCH(bool, returns);
        foundMany(1);
        ClubPlayer me(hall(), "Amina");
        if (result < 0)
            hall().levers().ignore(MSG_GUEST_APPLY_REQ);
        else
            hall().levers().refuse(MSG_GUEST_APPLY_REQ, result);

        QVERIFY(me.openBrowser() && me.click("Button_Apply"));
        // Long enough for the app to give up waiting. The button has to return in that case and
        // after a refusal, but must stay away once the application is accepted.
        pass(7s);
        QCOMPARE(me.sees("Button_Apply"), returns);
    }

    void theFilterKeepsItsChoiceOverARestart()
    {
        ClubPlayer me(hall(), "Amina");
        // Asks the player for his app at each call, so nothing is held on to over the restart
        // below.
        const auto levels = [&] { return me.app().settings().value("club_filter_levels").toString(); };
        // Stored by hand, because the page can't set it. Saving another choice must carry this
        // value along unchanged, and clearing the filter must remove it as well, down to "{}".
        me.app().settings().setValue("club_filter_levels", R"({"2":true})"); // no control chooses one
        QVERIFY(me.openBrowser() && me.click("btn_filter") && me.click("CheckBox_Empty"));
        me.shot("club_filter");
        QVERIFY(me.click("btn_sure"));

        me.restart();
        me.reachLobby();
        QVERIFY(me.openBrowser() && me.click("btn_filter"));
        QVERIFY(me.isChecked("CheckBox_Empty"));
        QCOMPARE(levels(), R"({"2":true})");
        QVERIFY(me.click("clear_btn") && !me.isChecked("CheckBox_Empty") && me.click("btn_sure"));
        QCOMPARE(levels(), "{}");
    }

    void everyPageClosesByItsArrow()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = foundBy(me);
        // Checks that the page is there before the click, so that one which never opened doesn't
        // count as closed. The arrow is named with its page, since pages lie on top of each other
        // and each has its own.
        const auto closes = [&me](const QString &page) {
            return me.sees(page) && me.click(page + "/back_btn") && !me.sees(page);
        };
        QVERIFY(me.openBrowser() && me.click("btn_filter"));
        QVERIFY(closes("JoinClubFilterLayer") && closes("JoinClubLayer"));
        QVERIFY(me.click("Button_Add") && me.click("create_btn") && closes("CreateClubLayer"));
        QVERIFY(me.openHome(club) && me.click("btn_notice") && closes("ClubNoticeLayer"));
        QVERIFY(me.click("btn_menu") && me.click("btn_more_user"));
        // From the top down: the members' page lies over the settings and these over the home, so
        // each arrow must uncover the next page and close no more than its own.
        QVERIFY(closes("ClubMemberLayer") && closes("ClubSettingLayer") && closes("ClubHomeLayer"));
    }

    void theNoticesPageAndTheOpenHomeStaysKnown()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = foundBy(me);
        // One more than the 30 rows of a page, so the last applicant shows up after scrolling and
        // not before.
        for (int number = 1; number <= 31; ++number)
            hall().clubs().apply(club, newBot());
        QVERIFY(me.openHome(club) && me.click("btn_notice"));
        QCOMPARE(me.rowsIn("ListView_Handle"), 30);
        me.scrollToEnd("ListView_Handle");
        QCOMPARE(me.rowsIn("ListView_Handle"), 31);

        // Forgets what opening the pages has sent, so the count covers the 30 s alone. The notices
        // cover the home in that time, yet the heartbeat must still name its club.
        hall().levers().forgetRequests();
        pass(30s);
        QCOMPARE(hall().levers().count(MSG_CLUB_HEART_REQ), 2);
        QCOMPARE(hall().levers().last<heart_pb::ClubHeartMsg>(MSG_CLUB_HEART_REQ).twolevelclubid(), club.id);
    }

    void aPlayerIsLetInAndBuysInUnderTheSameNumber()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = foundBy(me);
        manage_pb::ClubGuestApplyListMsgAck list;
        list.set_clubid(club.id);
        list.set_pageno(1);
        // Two applications share the number 7: type 1 with table 123456, and type 0 with table 0,
        // as 0 * 123456 is 0. Type 1 is put in first, so the order checked below can't simply be
        // the order of arrival.
        for (const int type : {1, 0}) {
            club_pb::GuestApply &application = *list.add_applies();
            application.set_id(7);
            application.set_apply_type(type);
            application.set_table_id(type * 123456);
        }
        hall().levers().answerWith(MSG_GET_APPLY_LIST_REQ, MSG_GET_APPLY_LIST_RSP, list);
        // This answer gives the number 7 and no type. The app has to remember which of the two it
        // asked about and take away that row alone; otherwise both would go at the first answer.
        manage_pb::ClubGuestApplyDealMsgAck passed;
        passed.set_result(ClubResult::Passed);
        passed.set_applyid(7);
        hall().levers().answerWith(MSG_HANDLE_MEMBER_APPLY_REQ, MSG_HANDLE_MEMBER_APPLY_RSP, passed);

        QVERIFY(me.openHome(club) && me.click("btn_notice"));
        QList<std::pair<qint64, qint64>> decided;
        // Stops after two decisions, or sooner if the button is gone. A row that stayed would be
        // decided twice and spoil the comparison below.
        while (decided.size() < 2 && me.click("Button_Pass")) {
            const auto sent = hall().levers().last<manage_pb::ClubGuestApplyDealMsg>(MSG_HANDLE_MEMBER_APPLY_REQ);
            decided.emplace_back(sent.apply_type(), sent.tableid());
        }
        QCOMPARE(decided, (QList<std::pair<qint64, qint64>>{{0, 0}, {1, 123456}})); // the lower one first
        QVERIFY(!me.sees("Button_Pass"));
    }

    void whoHasLostHisRightsIsSentBackToHisClubs()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = foundBy(me);
        hall().clubs().apply(club, newBot());
        QVERIFY(me.openHome(club) && me.click("btn_create_game"));
        // Being refused a new game is told, but the home stays open: the next step clicks its
        // notices.
        hall().levers().refuse(SocketConfig::REQ_MSG_NEW_CREATE_ROOM, MsgResult::CLUB_ADMIN_NO_POWER_CREATE_ROOM);
        QVERIFY(me.click("start_now") && me.reads("You can't create games in this club") && me.agree());

        // Losing the right to decide weighs more. After the box both the notices and the home are
        // closed.
        hall().levers().refuse(MSG_HANDLE_MEMBER_APPLY_REQ, ClubResult::MayNotDecide);
        QVERIFY(me.click("btn_notice") && me.click("Button_Pass"));
        QVERIFY(me.reads("You are no longer a manager of this club") && me.agree());
        QVERIFY(!me.sees("ClubHomeLayer") && !me.sees("ClubNoticeLayer"));
    }

    void pushedEventsTellAndCloseTheHome_data()
    {
        // Events come under two commands, so the command is part of each row. The last column
        // tells whether the club also leaves his list; someone who is no longer a manager is still
        // a member.
        QTest::addColumn<CommandId>("command");
        QTest::addColumn<int>("type");
        QTest::addColumn<QString>("words");
        QTest::addColumn<bool>("isLost");
        QTest::newRow("closed") << MSG_CLUB_PUSH_EVENT << int(ClubEvent::Dismissed) << "was closed by its owner"
                                << true;
        QTest::newRow("owner lost his right")
            << MSG_CLUB_PUSH_EVENT << int(ClubEvent::OwnerLostRight) << "can no longer run clubs" << true;
        QTest::newRow("no manager") << MSG_CLUB_PUSH_EVENT_NEW << int(ClubEvent::NoManager)
                                    << "You are no longer a manager of Friday Circle" << false;
    }
    void pushedEventsTellAndCloseTheHome()
    {
        QFETCH(CommandId, command);
        QFETCH(int, type);
        QFETCH(QString, words);
        QFETCH(bool, isLost);
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        join(me, club);
        QVERIFY(me.openHome(club));
        // Nothing has changed in the hall itself, so the words, the closed home and the missing
        // row can come from this push alone.
        manage_pb::PushClubEventAck event;
        event.set_type(type);
        event.mutable_club()->set_id(club.id);
        event.mutable_club()->set_name("Friday Circle");
        me.receive(command, event, LOBBY_GAME_ID);
        QVERIFY(me.reads(words) && me.agree());
        QVERIFY(!me.sees("ClubHomeLayer"));
        QCOMPARE(me.sees(me.row(club)), !isLost);
    }

    void countsThatAMessageLeavesOutStay()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        join(me, club);
        hall().rooms().open(club.owner, {}, club.id);
        settle();
        const auto counts = [&] {
            return me.textOf(me.row(club) + "/Text_Players") + '/' + me.textOf(me.row(club) + "/Text_Rooms");
        };
        // Two members, the owner and Amina, and the one open table.
        QCOMPARE(counts(), "2/1");

        manage_pb::PushClubEventAck event;
        event.set_type(ClubEvent::Changed);
        event.mutable_club()->set_id(club.id);
        // The message names the club, its owner and its new name, but no counts. Read as plain
        // numbers they would be 0, and the row would turn to "0/0".
        event.mutable_club()->set_playerindex(club.owner);
        event.mutable_club()->set_name("Renamed");
        me.receive(MSG_CLUB_PUSH_EVENT_NEW, event, LOBBY_GAME_ID);
        // The new name shows that the message has been taken in; without this check the counts
        // might just be the old ones before it arrived.
        QVERIFY(me.reads("Renamed"));
        QCOMPARE(counts(), "2/1");

        // The same gap in another message: the club is copied from the event above, without
        // counts, and gets a second name so that its arrival can be seen.
        create_pb::ClubUpdateMsgAck update;
        update.set_result(ClubResult::Updated);
        *update.mutable_club() = event.club();
        update.mutable_club()->set_name("Renamed again");
        me.receive(MSG_CLUB_UPDATE_ACK, update, LOBBY_GAME_ID);
        QVERIFY(me.reads("Renamed again"));
        QCOMPARE(counts(), "2/1");

        // The answer that the home asks for lacks the counts as well, and the settings must still
        // read "(1/2)".
        manage_pb::ClubInfoMsgAck info;
        *info.mutable_club() = event.club();
        hall().levers().answerWith(MSG_CLUB_SHOW_INFO_MSG_REQ, MSG_CLUB_SHOW_INFO_MSG_ACK, info);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.reads("(1/2)"));
    }

    void whoIsLetInWithoutCountsAsksForThem()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        hall().clubs().admit(club, me.id);
        settle();
        // The message says that he is in but gives no counts. His row must still show 2, the owner
        // and himself, and that number has to come from somewhere else than this push.
        manage_pb::PushClubEventAck event;
        event.set_type(ClubEvent::Accepted);
        event.mutable_club()->set_id(club.id);
        event.mutable_club()->set_playerindex(club.owner);
        me.receive(MSG_CLUB_PUSH_EVENT, event, LOBBY_GAME_ID);
        QVERIFY(me.agree());
        QCOMPARE(me.textOf(me.row(club) + "/Text_Players"), "2");
    }

    void aMembersStatusWithoutItsRecordChangesNothing()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        join(me, club);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("btn_more_user"));
        manage_pb::PushPlayerOnlineAck push;
        push.set_clubid(club.id);
        push.set_isguest(true);
        // The player is named by his index and nothing else is filled in about him. Such a push
        // must neither add a row nor take one away.
        push.mutable_playerinfo()->set_playerindex(club.owner);
        me.receive(MSG_CLUB_MEMBER_STATUS_CHANGE, push, LOBBY_GAME_ID);
        QCOMPARE(me.rowsIn("ClubMemberLayer/Panel_List"), 2);
    }

    void aRefusedRemovalIsToldAlsoWithoutItsClub()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = foundBy(me);
        hall().clubs().admit(club, newBot());
        // The refusal names no club, so the page can't go by that to decide whether the answer is
        // meant for it. The reason has to be told anyway.
        hall().levers().refuse(MSG_CLUB_GUEST_DELETE_REQ, ClubResult::NotAllowed);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("btn_more_user"));
        // The button needs no row in its path: the other member is the one who can be removed, as
        // an owner has no such button for himself.
        QVERIFY(me.click("Btn_Del") && me.agree());
        QVERIFY(me.reads(me.app().texts().getServerError(ClubResult::NotAllowed)));
    }

    void aListThatFailedIsAskedForAgain()
    {
        // Set before the player exists, because the app asks for its clubs when it starts. The
        // refusal holds for one request, so the button to try again gets a proper list.
        hall().levers().refuse(TE_CLUB_QUERYlIST_REQ, ClubResult::ListFailed, 1);
        ClubPlayer me(hall(), "Amina");
        QVERIFY(me.reads("Your clubs didn't load") && me.click("list_failed/action_btn"));
        QVERIFY(!me.sees("list_failed"));
    }

    void namesComeForTheRowsInSightAlsoAfterALostAnswer()
    {
        hall::Club &club = found(newBot());
        hall::UserId last = 0;
        // The assignment inside the call keeps the id of the newest member. With the owner and
        // Amina the club has 72 people, more than are in sight at once.
        for (int member = 0; member < 70; ++member)
            hall().clubs().admit(club, last = newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const auto nameOf = [&](hall::UserId id) { return me.textOf(QString("member_%1/name").arg(id)); };

        hall().levers().ignore(MSG_CLUB_MEMBER_INFO_REQ, 1);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("btn_more_user"));
        // The row is there before its name: an empty text, not a missing item. After 7 s the names
        // must have been asked for a second time, which makes 2 requests.
        QCOMPARE(nameOf(me.id), "");
        pass(7s);
        QCOMPARE(nameOf(me.id), "Amina");
        QCOMPARE(hall().levers().count(MSG_CLUB_MEMBER_INFO_REQ), 2);
        me.shot("club_members");

        QVERIFY(me.click("sort_btn"));
        // Sorting brings other people into sight, and the member who joined last needs his name
        // there without any scrolling.
        QCOMPARE(nameOf(last), hall().accounts().find(last)->name);
    }

    void namesComeForWhoScrollsDown()
    {
        hall::Club &club = found(newBot());
        QList<hall::UserId> members{club.owner};
        // Keeps the ids in the order of joining, with the owner at the front, which is the order
        // expected in the list.
        while (members.size() < 70)
            hall().clubs().admit(club, members.emplace_back(newBot()));
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("btn_more_user"));

        QQuickItem *list = me.item("ClubMemberLayer/Panel_List");
        // Row 0 is Amina herself, so row 1 belongs to members.at(0), the owner, and row 70 to the
        // last one.
        for (int row = 1; row <= members.size(); ++row) { // he stands first himself
            const hall::UserId id = members.at(row - 1);
            // Moves the list no further than needed to show the row, so going row by row is like a
            // person scrolling down slowly.
            QMetaObject::invokeMethod(list, "positionViewAtIndex", Q_ARG(int, row), Q_ARG(int, 5)); // Contain
            settle();
            QCOMPARE(me.textOf(QString("member_%1/name").arg(id)), hall().accounts().find(id)->name);
        }
        // 71 names in 3 requests: they are asked for in groups, and neither scrolling by one row
        // nor passing a known name sends another request.
        QCOMPARE(hall().levers().count(MSG_CLUB_MEMBER_INFO_REQ), 3);
    }
};

QTEST_MAIN(ClubListsTest)
#include "ClubListsTest.moc"
