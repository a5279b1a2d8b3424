#include "ClubsFixture.h"

#include "model/account/GameUser.h"

using namespace ClubCommands;

/// The long lists, the browser's and the members', with answers that come late or never.
class ClubListsTest : public ClubsFixture {
    Q_OBJECT

    static constexpr auto browser = "JoinClubLayer/ListView";

    void foundMany(int count)
    {
        for (int number = 1; number <= count; ++number)
            found(newBot(), QString("Circle %1").arg(number));
    }

private slots:
    void theBrowserPagesAndEachClubStandsOnce()
    {
        foundMany(26);
        ClubPlayer me(hall(), "Amina");
        hall().levers().answerTwice(MSG_QUERY_JOIN_LIST_REQ);
        QVERIFY(me.openBrowser());
        me.shot("club_browser");
        QVERIFY(me.click("JoinClubLayer/club_2") && me.textOf("text_desc") == "Cards after work");
        me.shot("club_card");
        me.pressBack();

        QVERIFY(me.rowsIn(browser) < 26);
        for (int pull = 0; pull < 4; ++pull)
            me.scrollToEnd(browser);
        QCOMPARE(me.rowsIn(browser), 26);
    }

    void aLatePageLeavesASearchResultAlone()
    {
        foundMany(26);
        ClubPlayer me(hall(), "Amina");
        QVERIFY(me.openBrowser());
        hall().levers().delay(MSG_QUERY_JOIN_LIST_REQ, 8s, 1);
        me.scrollToEnd(browser);
        pass(7s);

        QVERIFY(me.search("Circle 17"));
        pass(3s);
        QCOMPARE(me.rowsIn(browser), 1);
        QVERIFY(me.search("   "));
        QVERIFY(me.rowsIn(browser) > 1);
    }

    void aLongListMayEmptyWhileItScrolls()
    {
        ClubPlayer me(hall(), "Amina");
        QList<ClubData> clubs(30);
        for (ClubId id = 0; ClubData & club : clubs)
            club.id = ++id;
        QQuickItem *list = me.item("LobbyClubLayer/ListView");
        me.app().getGameUser().clubs().updateClubInfoList(clubs);
        QMetaObject::invokeMethod(list, "forceLayout");

        list->setProperty("contentY", 200);
        me.app().getGameUser().clubs().updateClubInfoList({});
        settle();
        QVERIFY(me.sees("LobbyClubLayer/list_empty"));
    }

    void theApplyButtonReturns_data()
    {
        QTest::addColumn<int>("refusal");
        QTest::newRow("without an answer") << 0;
        QTest::newRow("after a refusal") << int(ClubResult::NoSuchClub);
    }

    void theApplyButtonReturns()
    {
        QFETCH(int, refusal);
        foundMany(1);
        ClubPlayer me(hall(), "Amina");
        if (refusal)
            hall().levers().refuse(MSG_GUEST_APPLY_REQ, refusal);
        else
            hall().levers().ignore(MSG_GUEST_APPLY_REQ);

        QVERIFY(me.openBrowser() && me.click("Button_Apply"));
        pass(7s);
        QVERIFY(me.sees("Button_Apply"));
    }

    void theFilterKeepsItsTickOverARestart()
    {
        ClubPlayer me(hall(), "Amina");
        QVERIFY(me.openBrowser() && me.click("btn_filter") && me.click("CheckBox_Empty"));
        me.shot("club_filter");
        QVERIFY(me.click("btn_sure"));

        me.restart();
        me.reachLobby();
        QVERIFY(me.openBrowser() && me.click("btn_filter"));
        QVERIFY(me.isChecked("CheckBox_Empty"));
    }

    void namesComeForTheRowsInSightAlsoAfterALostAnswer()
    {
        hall::Club &club = found(newBot());
        hall::UserId last = 0;
        for (int member = 0; member < 70; ++member)
            hall().clubs().admit(club, last = newBot());
        ClubPlayer me(hall(), "Amina");
        join(me, club);
        const auto nameOf = [&](hall::UserId id) { return me.textOf(QString("member_%1/name").arg(id)); };

        hall().levers().ignore(MSG_CLUB_MEMBER_INFO_REQ, 1);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("btn_more_user"));
        QCOMPARE(nameOf(me.id), "");
        pass(7s);
        QCOMPARE(nameOf(me.id), "Amina");
        QCOMPARE(hall().levers().count(MSG_CLUB_MEMBER_INFO_REQ), 2);
        me.shot("club_members");

        QVERIFY(me.click("sort_btn"));
        QCOMPARE(nameOf(last), hall().accounts().find(last)->name);
    }
};

QTEST_MAIN(ClubListsTest)
#include "ClubListsTest.moc"
