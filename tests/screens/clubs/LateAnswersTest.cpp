/*
 * Makes the hall delay, ignore, spoil or refuse chosen requests while the player walks on, and
 * checks that what arrives later changes only what it belongs to. Many tests give him two clubs, A
 * and B, ask for something in A, go back and open B; the names end in the club's letter, so a
 * stray row shows at once. The levers are set after the clubs are given, since giveClubs()
 * restarts the client and its own requests would otherwise meet them. Other tests check that a
 * lost answer is reported or asked for again, and how long a refusal in words keeps the client
 * quiet.
 */
#include "ClubsFixture.h"

#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "protocol/ClubMessages.h"
#include "protocol/SocketConfig.h"

using namespace ClubCommands;
using namespace SocketConfig;

/// Answers that come, or fail to, when the player has gone on to another screen.
class LateAnswersTest : public ClubsFixture {
    Q_OBJECT

    /// With these two, as if he had owned them all along.
    void giveClubs(ClubPlayer &me)
    {
        // The clubs are founded behind the client's back, and the restart then makes it load them
        // like old ones. They get the ids 1 and 2 in this order, so club_1 is A.
        m_first = &foundFull(me.id, "A");
        m_second = &foundFull(me.id, "B");
        me.restart();
        me.reachLobby();
    }

    // Presses the buttons in the order given and stops at the first that can't be pressed, so a
    // false may leave him halfway.
    [[nodiscard]] static bool open(ClubPlayer &me, const hall::Club &club, const QStringList &buttons)
    {
        return me.openHome(club) && std::ranges::all_of(buttons, [&](const QString &name) { return me.click(name); });
    }

    // How many presses it takes depends on the pages and spinners that lie over the home, so it
    // goes on until the home itself is gone.
    static void goBackToTheClubs(ClubPlayer &me)
    {
        while (me.sees("ClubHomeLayer"))
            me.pressBack();
    }

    static QString timeOut(TestClient &me) { return me.app().texts().text("time_out"); }

    // The hall owns both clubs. They are null until giveClubs() has run.
    hall::Club *m_first = nullptr;
    hall::Club *m_second = nullptr;

private slots:
    // The last column is the word before " of B" in the row that the list must show in the end.
    void aListHoldsOnlyItsOwnClub_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<QStringList>("buttons");
        QTest::addColumn<QString>("row");
        QTest::newRow("tables") << MSG_CLUB_TABLE_LIST_REQ << QStringList() << "Table";
        QTest::newRow("records") << MSG_CLUB_FLOW_LIST_REQ << QStringList{"ClubHomeLayer/choice_1"} << "Record";
        QTest::newRow("log") << MSG_USER_DYNAMINC_REQ << QStringList{"btn_notice", "ClubNoticeLayer/choice_1"}
                             << "Member";
    }

    void aListHoldsOnlyItsOwnClub()
    {
        QFETCH(CommandId, request);
        QFETCH(QStringList, buttons);
        QFETCH(QString, row);
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        // Each answer takes 3 s. A is asked for at about 0 s and B at about 1 s, so their answers
        // fall at about 3 s and 4 s.
        hall().levers().delay(request, 3s);
        QVERIFY(open(me, *m_first, buttons));
        pass(1s);
        goBackToTheClubs(me);
        QVERIFY(open(me, *m_second, buttons));
        // It is now about 3.5 s: A's answer has come while B's is still due. B's list must neither
        // take A's rows nor show its own yet.
        pass(2500ms);
        QVERIFY(!me.reads(" of A") && !me.reads(row + " of B"));
        // At about 4.5 s B's answer is in as well, and its row must be there.
        pass(1s);
        QVERIFY(!me.reads(" of A") && me.reads(row + " of B"));
    }

    void aLostAnswerPutsNothingOutOfStepForLong()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        // Only the first request is lost. Once the client has had 6 s to give it up, the next
        // answer must count for B and not be taken for the late one of A.
        hall().levers().ignore(MSG_CLUB_FLOW_LIST_REQ, 1);
        QVERIFY(open(me, *m_first, {"ClubHomeLayer/choice_1"}));
        pass(6s);
        goBackToTheClubs(me);
        QVERIFY(open(me, *m_second, {"ClubHomeLayer/choice_1"}) && me.reads("Record of B"));
    }

    void whatTheServerDropsAheadOfTheLoginPutsNothingOutOfStep()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        hall().levers().delay(REQ_LOGIN, 1s);
        hall().levers().forgetRequests();
        hall().levers().closeConnections();
        // He opens A after the login has reached the hall but before its answer, which takes 1 s.
        // What the client asks in that gap is dropped, so it has to ask again after the login and
        // must not count the dropped request as still open.
        QVERIFY(passUntil([&] { return hall().levers().count(REQ_LOGIN) == 1; }));
        QVERIFY(open(me, *m_first, {}));
        pass(2s);
        QVERIFY(me.reads("Table of A"));
        goBackToTheClubs(me);
        QVERIFY(open(me, *m_second, {}) && me.reads("Table of B"));
    }

    void anAnswerThatNamesItsClubCountsAlsoAfterALostOne_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<QStringList>("buttons");
        QTest::addColumn<QString>("row");
        QTest::newRow("applications") << MSG_GET_APPLY_LIST_REQ << QStringList{"btn_notice"} << "Applicant";
        QTest::newRow("members") << MSG_CLUB_GUEST_LIST_REQ << QStringList{"btn_menu", "btn_more_user"} << "Member";
    }

    // Unlike the lists above, these answers say which club they are for. So he doesn't have to
    // wait until the first request is given up: B's answer counts at once, although A's never
    // came.
    void anAnswerThatNamesItsClubCountsAlsoAfterALostOne()
    {
        QFETCH(CommandId, request);
        QFETCH(QStringList, buttons);
        QFETCH(QString, row);
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        hall().levers().ignore(request, 1);
        QVERIFY(open(me, *m_first, buttons));
        me.pressBack(); // the spinner
        goBackToTheClubs(me);
        QVERIFY(open(me, *m_second, buttons) && me.reads(row + " of B") && !me.sees("LBLoadingLayer"));
    }

    // Both players ask for their career on one client, and neither is answered at first. The
    // client can't tell whose page arrives, so the first answer is put down to the player who has
    // logged out and is dropped; the second is shown.
    void theNextPlayersCareerIsHisOwn()
    {
        ClubPlayer me(hall(), "Amina");
        hall().levers().ignore(MSG_GET_VIP_ROOM_RECORD);
        const auto answer = [&](hall::UserId to, const std::string &room) {
            kyd_game_message_pb::GetVipRoomListMsgAck page;
            page.set_currentpage(1);
            page.set_totalpage(1);
            page.add_record()->set_roomname(room);
            hall().switchboard().send(to, MSG_GET_VIP_ROOM_RECORD_ACK, SocketConfig::GAME_ID, page);
            settle();
        };
        QVERIFY(me.click("btn_career"));
        pass(1s);
        QVERIFY(me.click("btn_more") && me.click("Panel_Setting") && me.click("logout_btn") && me.agree());
        // With its identity changed, the old account is no longer found at the next login, and the
        // same device gets a new one.
        hall().accounts().change(me.id, [](hall::Account &account) { account.identity = "guest:elsewhere"; });
        const hall::UserId next = me.reachLobby();
        QVERIFY(next != me.id && me.click("btn_career"));
        pass(1s);
        // One request from each player. The two answers below are matched to them in this order.
        QCOMPARE(hall().levers().count(MSG_GET_VIP_ROOM_RECORD), 2);

        answer(next, "Amina's evening");
        QVERIFY(!me.reads("Amina's evening"));
        answer(next, "Another evening");
        QVERIFY(me.reads("Another evening"));
    }

    void aVerdictLeavesAnotherClubsApplicantAlone()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        // The verdict on A's applicant arrives when B's applications are on the screen. After 4 s
        // it has come, and B's applicant must still be waiting with his button.
        hall().levers().delay(MSG_HANDLE_MEMBER_APPLY_REQ, 3s);
        QVERIFY(open(me, *m_first, {"btn_notice", "Button_Pass"}));
        me.pressBack(); // the spinner
        goBackToTheClubs(me);
        QVERIFY(open(me, *m_second, {"btn_notice"}));
        pass(4s);
        QVERIFY(me.reads("Applicant of B") && me.sees("Button_Pass"));
    }

    // The columns are the buttons that lead away from the clubs, the page they end on, and the
    // buttons that lead back.
    void hisHomeWaitsUntilThePageIsFree_data()
    {
        QTest::addColumn<QStringList>("there");
        QTest::addColumn<QString>("seen");
        QTest::addColumn<QStringList>("back");
        QTest::newRow("keypad") << QStringList{"btn_main", "join_room_btn"} << "JoinRoomLayer"
                                << QStringList{"JoinRoomLayer/close_btn", "btn_club"};
        QTest::newRow("chooser") << QStringList{"Button_Add"} << "Panel_Tips_Bg" << QStringList{"Button_Mask"};
        QTest::newRow("form") << QStringList{"Button_Add", "create_btn"} << "CreateClubLayer"
                              << QStringList{"CreateClubLayer/back_btn"};
        QTest::newRow("browser") << QStringList{"Button_Add", "join_btn"} << "JoinClubLayer"
                                 << QStringList{"JoinClubLayer/back_btn"};
    }

    void hisHomeWaitsUntilThePageIsFree()
    {
        QFETCH(QStringList, there);
        QFETCH(QString, seen);
        QFETCH(QStringList, back);
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        hall().levers().delay(TE_CLUB_QUERYlIST_REQ, 3s);
        // Must be set before the lobby is entered, which then wants to open this home as soon as
        // the list arrives.
        me.app().getGameUser().clubs().CLUB_HOME_ID = m_first->id;
        me.app().enterLobby();
        settle();
        if (me.sees("LBLoadingLayer"))
            me.pressBack();
        for (const QString &button : there)
            QVERIFY2(me.click(button), qPrintable(button));
        // The list has come after 3 s, while he is elsewhere. The home must not cover that page,
        // but must open once he has left it.
        pass(4s);
        QVERIFY(me.sees(seen) && !me.sees("ClubHomeLayer"));
        for (const QString &button : back)
            QVERIFY2(me.click(button), qPrintable(button));
        QVERIFY(me.sees("ClubHomeLayer"));
    }

    void theLogTellsWhatHasHappenedSince()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        QVERIFY(open(me, *m_first, {"btn_notice"}));
        pass(5s);
        QVERIFY(me.click("Button_Pass") && me.click("ClubNoticeLayer/choice_1") && me.reads("Applicant of A"));

        pass(5s);
        // He is admitted first and then leaves, so the log gets news that the client hasn't
        // loaded. The red mark tells of it.
        hall().clubs().leave(*m_first, newMemberOf(*m_first, "Guest of A"));
        QVERIFY(me.click("ClubNoticeLayer/choice_0") && me.sees("img_red_record"));
        QVERIFY(me.click("ClubNoticeLayer/choice_1") && me.reads("Guest of A"));
        // From here on nothing new has happened, so a second look at the log must do without any
        // request.
        hall().levers().forgetRequests();
        QVERIFY(me.click("ClubNoticeLayer/choice_0") && !me.sees("img_red_record"));
        QVERIFY(me.click("ClubNoticeLayer/choice_1") && hall().levers().requests().isEmpty());

        hall().clubs().leave(*m_first, newMemberOf(*m_first, "Friend of A"));
        // This time there is news but the request for it is lost. The list must say so and offer a
        // button that asks again.
        hall().levers().ignore(MSG_USER_DYNAMINC_REQ, 1);
        QVERIFY(me.click("ClubNoticeLayer/choice_0") && me.click("ClubNoticeLayer/choice_1"));
        pass(6s);
        QVERIFY(me.click("ListView_Records/list_failed/action_btn") && me.reads("Friend of A"));
    }

    void aSwitchKeepsTheNewNameAndANameTheSwitch()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        // The switch and both names are sent while earlier answers are still 2 s away. An order
        // that carried the old value of the other field along would undo it, so in the end the
        // club must be unlisted and named Again.
        hall().levers().delay(MSG_CLUB_UPDATE_REQ, 2s);
        QVERIFY(open(me, *m_first, {"btn_menu", "Panel_SearchClub", "Button_Edit_Name"}));
        QVERIFY(me.enterName("Renamed") && me.click("btn_create"));
        me.pressBack();
        me.pressBack();
        QVERIFY(me.click("btn_menu") && me.click("Button_Edit_Name") && me.enterName("Again"));
        QVERIFY(me.click("btn_create"));
        pass(5s);
        QCOMPARE(m_first->terms.name, "Again");
        QVERIFY(!m_first->terms.isListed && me.reads("Again"));
    }

    void anOrderWithoutAnAnswerIsReported_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<QStringList>("buttons");
        QTest::newRow("remove") << MSG_CLUB_GUEST_DELETE_REQ << QStringList{"btn_more_user", "Btn_Del"};
        QTest::newRow("appoint") << MSG_CLUB_ADMIN_MANAGE_REQ << QStringList{"Button_Admin", "Btn_Add"};
        QTest::newRow("hand over") << MSG_CLUB_SUPER_ADMIN_REQ << QStringList{"btn_club_zrgly", "Btn_Add"};
        QTest::newRow("switch") << MSG_CLUB_UPDATE_REQ << QStringList{"Panel_SearchClub", "back_btn"};
        QTest::newRow("dismiss") << MSG_ADMIN_CLOSE_CLUB_REQ << QStringList{"btn_club_dismiss"};
    }

    void anOrderWithoutAnAnswerIsReported()
    {
        QFETCH(CommandId, request);
        QFETCH(QStringList, buttons);
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        hall().levers().ignore(request);
        QVERIFY(open(me, *m_first, {"btn_menu"}));
        for (const QString &button : buttons)
            QVERIFY2(me.click(button), qPrintable(button));
        (void)me.agree();
        // Sent once and not repeated, since an order carried out twice could do harm. The time-out
        // must not show yet, but has to within the next 7 s.
        QCOMPARE(hall().levers().count(request), 1);
        QVERIFY(!me.reads(timeOut(me)));
        QVERIFY(passUntil([&] { return me.reads(timeOut(me)); }, 7s));
    }

    // The last column is the number of clubs in the end: he has two, so one is left after
    // dismissing and there are three after founding.
    void whatBecameOfAnOrderIsSeenInTheClubs_data()
    {
        QTest::addColumn<CommandId>("request");
        QTest::addColumn<QStringList>("buttons");
        QTest::addColumn<int>("clubs");
        QTest::newRow("dismiss") << MSG_ADMIN_CLOSE_CLUB_REQ << QStringList{"club_1", "btn_menu", "btn_club_dismiss"}
                                 << 1;
        QTest::newRow("found") << MSG_CLUB_CREATE_REQ << QStringList{"Button_Add", "create_btn", "btn_create"} << 3;
    }

    void whatBecameOfAnOrderIsSeenInTheClubs()
    {
        QFETCH(CommandId, request);
        QFETCH(QStringList, buttons);
        QFETCH(int, clubs);
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        // The order is carried out but its answer can't be read, and the first list that could
        // tell the outcome is lost too. Only a later list shows what has happened.
        hall().levers().damageAnswer(request);
        hall().levers().ignore(TE_CLUB_QUERYlIST_REQ, 1);
        for (const QString &button : buttons)
            QVERIFY2(me.click(button), qPrintable(button));
        (void)me.agree();
        pass(7s);
        (void)me.click("btn_create"); // he doesn't wait for the list
        pass(6s);
        // In the case of founding he may have pressed btn_create again above, and that must not
        // have made a fourth club.
        QCOMPARE(me.rowsIn("LobbyClubLayer/ListView"), clubs);
        QVERIFY(!me.sees("ClubHomeLayer") && !me.sees("CreateClubLayer"));
    }

    void aFormStaysOpenWhenItsClubWasNotFounded()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &other = found(newBot());
        join(me, other);
        // Both of his orders are lost, so no club of his has been founded.
        hall().levers().ignore(MSG_CLUB_CREATE_REQ, 2);
        QVERIFY(me.click("Button_Add") && me.click("create_btn") && me.click("btn_create"));
        pass(4s);
        me.pressBack(); // and he tries once more
        QVERIFY(me.click("Button_Add") && me.click("create_btn") && me.click("btn_create"));
        // The next list now holds a club that he owns but hasn't founded. It must not be taken for
        // the result of his order: the form stays, and a third try succeeds.
        hall().clubs().handOver(other, other.owner, me.id);
        pass(7s);
        QVERIFY(me.click("btn_create") && !me.sees("CreateClubLayer"));
    }

    void aManagerIsNoneAnyMoreAlsoForWhoDidNotWait()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        const hall::UserId manager = newMemberOf(*m_first, "Guest of A");
        hall().clubs().setManager(*m_first, me.id, manager, true);
        // The manager was made in the hall only, and the restart lets the client load him as one.
        me.restart();
        me.reachLobby();
        // The order and the list are both late, so he has left the members' page before either
        // tells him anything. When he comes back, the member must be offered for appointment
        // again.
        for (const CommandId request : {MSG_CLUB_ADMIN_MANAGE_REQ, TE_CLUB_QUERYlIST_REQ})
            hall().levers().delay(request, 2s);
        QVERIFY(open(me, *m_first, {"btn_menu", "Button_Admin", "ClubMemberLayer/choice_1", "Btn_Del"}));
        QVERIFY(me.agree() && me.click("ClubMemberLayer/back_btn"));
        pass(5s);
        QVERIFY(me.click("Button_Admin") && me.sees(QString("member_%1/Btn_Add").arg(manager)));
    }

    void aListThatWasLostIsAskedForAgain()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        hall().levers().ignore(MSG_CLUB_TABLE_LIST_REQ, 1);
        QVERIFY(me.openHome(*m_first));
        // The push brings this table alone while the list is missing. It must be shown, but must
        // not pass for the whole list, which has to be asked for again to bring the older table.
        hall().rooms().open(me.id, {.name = "Second table"}, m_first->id);
        pass(7s);
        QVERIFY(me.reads("Second table"));
        pass(5s);
        QVERIFY(me.reads("Table of A"));

        m_first->terms.name = "Renamed"; // and the push is lost
        hall().levers().ignore(TE_CLUB_QUERYlIST_REQ, 1);
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return me.reads("Renamed"); }, 20s));
    }

    void newsBesideALostListDelayItByAMinute()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        hall().levers().ignore(MSG_CLUB_TABLE_LIST_REQ, 1);
        QVERIFY(me.openHome(*m_first));
        hall().rooms().open(me.id, {.name = "Second table"}, m_first->id);
        // An error in words names no request, so the client may take it for a refusal of the list
        // it is waiting for. It then rests for a minute before asking again.
        hall().notices().error(me.id, "A tournament begins at eight.");
        QVERIFY(me.agree());
        // A minute's rest and 15 s for the request itself.
        QVERIFY(passUntil([&] { return me.reads("Table of A"); }, 75s));

        m_first->terms.name = "Renamed"; // and the push is lost
        hall().levers().ignore(TE_CLUB_QUERYlIST_REQ, 1);
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return hall().levers().count(REQ_LOGIN) > 0; }, 2s));
        hall().notices().error(me.id, "It has begun.");
        QVERIFY(me.agree());
        QVERIFY(passUntil([&] { return me.reads("Renamed"); }, 75s));
    }

    void aFoundingMayBeAnsweredWithoutTheClub()
    {
        ClubPlayer me(hall(), "Amina");
        // The answer reports success but carries no club, so the client has to learn the name
        // elsewhere.
        create_pb::ClubCreateMsgAck answer;
        answer.set_result(ClubResult::Created);
        hall().levers().answerWith(MSG_CLUB_CREATE_REQ, MSG_CLUB_CREATE_ACK, answer);
        hall().levers().joinFrames([&] { found(me.id, "Her circle"); }); // which no push tells
        QVERIFY(me.click("Button_Add") && me.click("create_btn") && me.click("btn_create"));
        QVERIFY(me.reads("Her circle"));
    }

    void whatIsRefusedInWordsRestsForAMinute()
    {
        const QString words = "The clubs open at six";
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        hall().levers().answerWithError(TE_CLUB_QUERYlIST_REQ, words);
        hall().levers().answerWithError(MSG_CLUB_TABLE_LIST_REQ, words);
        hall().levers().closeConnections();
        hall().levers().forgetRequests();
        // The refusal is shown once, in the hall's own words, and he closes the box.
        QVERIFY(passUntil([&] { return me.box() == words; }, 2s) && me.agree());
        // The whole 30 s pass if neither another box nor a time-out appears, and the count below
        // confirms that the list was asked for only once.
        QVERIFY(!passUntil([&] { return !me.box().isEmpty() || me.reads(timeOut(me)); }, 30s));
        QCOMPARE(hall().levers().count(TE_CLUB_QUERYlIST_REQ), 1);

        QVERIFY(me.openHome(*m_first) && me.agree());
        // A pushed table must not make the client ask for the refused list again, which would
        // bring up the box once more.
        hall().rooms().open(me.id, {.name = "Pushed"}, m_first->id);
        QVERIFY(!passUntil([&] { return !me.box().isEmpty(); }, 30s));
        me.pressBack();

        // Two waits of 30 s lie behind him, so the minute since the first refusal is over and
        // coming back to the page may fetch the list.
        hall().levers().release(TE_CLUB_QUERYlIST_REQ);
        m_first->terms.name = "Renamed";
        QVERIFY(me.click("btn_main") && me.click("btn_club") && me.reads("Renamed"));
    }

    void anOrderRefusedInWordsIsNoTimeOut()
    {
        ClubPlayer me(hall(), "Amina");
        // The words are an answer too, so the order is settled and no time-out may follow in 10 s.
        // The form stays open for another try.
        hall().levers().answerWithError(MSG_CLUB_CREATE_REQ, "No new clubs today");
        QVERIFY(me.click("Button_Add") && me.click("create_btn") && me.click("btn_create") && me.agree());
        QVERIFY(!passUntil([&] { return me.reads(timeOut(me)); }, 10s));
        hall().levers().release(MSG_CLUB_CREATE_REQ);
        QVERIFY(me.click("btn_create") && !me.sees("CreateClubLayer"));
    }

    void silentClubsDoNotCutTheLine()
    {
        ClubPlayer me(hall(), "Amina");
        hall().levers().ignore(TE_CLUB_QUERYlIST_REQ);
        hall().levers().ignore(MSG_CLUB_HEART_REQ);
        me.restart();
        me.reachLobby();
        // Forgets the requests made at the start, so that the counts below cover just the five
        // minutes that follow.
        hall().levers().forgetRequests();
        pass(5min);
        // More than 10 in 300 s: the client goes on asking, on average at least every 30 s. It
        // must not take the silence of the clubs for a dead line and begin to test that.
        QVERIFY(hall().levers().count(TE_CLUB_QUERYlIST_REQ) > 10);
        QCOMPARE(hall().levers().count(MSG_LINK_VALIDATION), 0);
    }

    void theFirstVerdictCounts()
    {
        ClubPlayer me(hall(), "Amina");
        giveClubs(me);
        // Both presses are on their way before the first answer comes. By the time the second is
        // dealt with, the application is already decided, and that answer must not replace the
        // verdict shown.
        hall().levers().delay(MSG_HANDLE_MEMBER_APPLY_REQ, 2s);
        QVERIFY(open(me, *m_first, {"btn_notice", "Button_Pass"}));
        me.pressBack(); // the spinner
        QVERIFY(me.click("Button_Pass"));
        pass(3s);
        QCOMPARE(me.textOf("Text_Handle"), me.app().texts().text("pass"));
    }

private:
    // Admits him without an application, so no applicant is added to those that a test looks for.
    hall::UserId newMemberOf(hall::Club &club, const QString &name)
    {
        const hall::UserId id = newNamed(name);
        hall().clubs().admit(club, id);
        return id;
    }
};

// The class stands in a .cpp, so the code that moc makes for its Q_OBJECT has to be included below
// it.
QTEST_MAIN(LateAnswersTest)
#include "LateAnswersTest.moc"
