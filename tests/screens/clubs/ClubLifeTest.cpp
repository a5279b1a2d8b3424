/*
 * Drives simulated players through the club screens against a hall in the same process, and checks
 * both what a player sees and what the hall holds. Players act by clicking items found by name;
 * where somebody else has to act, the test changes the hall directly and then gives the screens
 * time with settle() or passUntil(). Most tests use the fixture's hall, while those about sample
 * clubs, bots or a restart build their own hall::Hall with options. Steps depend on the ones
 * before them, and a failed QVERIFY returns from its test at once.
 */
#include "ClubsFixture.h"

#include "hall/rooms/Room.h"
#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "shell/MyApp.h"
#include "support/RecordedAudio.h"
#include "support/RoomSteps.h"

using namespace ClubCommands;

/// Being let into a club, and running one.
class ClubLifeTest : public ClubsFixture {
    Q_OBJECT

    static QString of(const ClubPlayer &member, const QString &button)
    {
        // The row comes first in the path, so the button is looked up inside that member's row.
        // Member 7 with "Btn_Del" gives "member_7/Btn_Del".
        return QString("member_%1/%2").arg(member.id).arg(button);
    }

    // Room 0 picks the application to join, a room number the same person's request for chips
    // there. The path ends in a slash, so the caller appends the button's name. The application
    // must still be waiting, because its id is read right here; build the path before the
    // decision.
    static QString application(hall::Club &club, const ClubPlayer &applicant, hall::RoomNumber room = 0)
    {
        return QString("application_%1/").arg(club.waiting(applicant.id, room)->id);
    }

private slots:
    // The settings are opened by name straight over the lobby, with no club home beneath them. The
    // quit button still asks its question, but agreeing must not send a request to leave, as there
    // is no club to name in it.
    void settingsThatATesterOpensOverTheLobbyHaveNoClubToLeave()
    {
        ClubPlayer a(hall(), "Amina");
        QList<CommandId> sent;
        // Locals go in reverse order, so the context dies before the list, and the connection with
        // it. Frames sent while the player is torn down can't reach a list that is gone.
        QObject context;
        connect(&a.app().getNetManager(), &SocketManager::frameSent, &context,
                [&sent](const Frame &frame) { sent << frame.command; });
        QVERIFY(a.app().getCurrentPart()->openPart("ClubSettingPart"));
        QVERIFY(a.click("btn_club_quit") && a.agree());
        QVERIFY(!sent.contains(MSG_MEM_EXIT_CLUB_REQ));
    }

    // One club's whole life in a single test. The stages build on each other: who is a member,
    // manager or owner and which page lies open carry over, so a step moved or left out changes
    // what later clicks hit.
    void fromTheFirstApplicationToTheClosing()
    {
        // Keeps bots out of the rooms, so that the seat taken and the chips counted below are the
        // work of the players here.
        hall().rooms().setBotsPerRoom(0);
        ClubPlayer a(hall(), "Amina"), b(hall(), "Bala"), c(hall(), "Chitra");
        QVERIFY(a.click("Button_Add") && a.click("create_btn") && a.enterName("Friday Circle"));
        QVERIFY(a.click("btn_create"));
        // The book was empty until the click above, so its first club is the one just created.
        hall::Club &club = *hall().clubs().book().all().at(0);
        QVERIFY(club.terms.summary.startsWith("Welcome to "));

        // One is let in, one isn't.
        QVERIFY(b.openBrowser() && b.search(club.number()) && b.click("Button_Apply"));
        QVERIFY(c.openBrowser() && c.search("friday") && c.click("Button_Apply"));
        QVERIFY(!c.sees("Button_Apply"));
        // Once he has applied, a state label stands where the button was. A second tap that lands
        // on it must not open the club's card.
        QVERIFY(c.click("state") && !c.sees("ClubInfoTipsLayer")); // a double tap
        // Bala and Chitra have both applied and nothing is decided yet, hence 2.
        QCOMPARE(a.item("Image_Red")->property("count"), 2);
        QVERIFY(a.openHome(club) && a.click("btn_notice"));
        a.shot("club_notices");
        QVERIFY(a.click(application(club, b) + "Button_Pass"));
        QVERIFY(a.click(application(club, c) + "Button_Ignore"));
        QVERIFY(club.has(b.id) && !club.has(c.id));
        // Bala's browser is still open when the decision reaches him. He gets the box first, and
        // the row behind it has changed to "Joined" without a new search.
        QVERIFY(b.box().contains("Friday Circle") && b.agree());
        QCOMPARE(b.textOf("state"), "Joined");
        b.pressBack();
        QVERIFY(b.openHome(club));
        a.pressBack();

        // Chips are granted from the notices.
        hall::Room &room = hall().rooms().open(a.id, {}, club.id);
        // The table was opened in the hall and not by a click, so Bala's home needs a moment
        // before it has a row for it.
        settle();
        QVERIFY(b.click(QString("table_%1").arg(room.number())));
        // The click is itself the condition: it is tried until the seat's button is there and
        // takes it. Bringing in chips at a club's table then makes a request and doesn't yet put
        // chips on the table.
        QVERIFY(passUntil([&] { return b.click("btn_sit_down3"); }) && b.click("lang_btn_bringin"));
        // Read before the request is passed, while it is still open. The same amount is later
        // compared with the chips on the table and with the words in the log.
        const hall::Chips asked = room.appliedFor(b.id);
        QVERIFY(asked > 0 && a.click("btn_notice"));
        a.shot("club_buy_in");
        // The room number matters here: Bala's application to join is already decided, and what
        // waits now is his buy-in.
        QVERIFY(a.click(application(club, b, room.number()) + "Button_Pass"));
        QCOMPARE(room.state().chipsOf(b.id), asked);
        // The second tab is the log. Its entry carries the name of the player who asked, and its
        // text the name of the one who passed it.
        QVERIFY(a.click("ClubNoticeLayer/choice_1"));
        QVERIFY(a.reads("Today") && a.textOf("ListView_Records/name") == "Bala");
        QVERIFY(a.reads(QString("Buy-in of %1 chips, passed by Amina").arg(asked)));
        a.shot("club_log");
        a.pressBack();
        (void)b.agree();
        QVERIFY(leaveRoom(b) && passUntil([&] { return b.sees("ClubHomeLayer"); }, 2s));

        // A manager, and the switches.
        QVERIFY(a.click("btn_menu"));
        a.shot("club_settings");
        QVERIFY(a.click("Button_Admin"));
        a.shot("club_managers");
        QVERIFY(a.click(of(b, "Btn_Add")) && a.agree());
        b.pressBack(); // the box that tells him
        // His appointment closes the home he had open, as that one was built for a plain member.
        // Opened anew, it has the buttons for notices and for creating games.
        QVERIFY(!b.sees("ClubHomeLayer") && b.openHome(club));
        QVERIFY(b.sees("btn_notice") && b.sees("btn_create_game"));
        a.pressBack();
        QVERIFY(a.click("Panel_CreateRoom") && a.click("Panel_SearchClub"));
        // Two switches are flipped, yet nothing is sent while the page is open. Closing it sends
        // both changes in one request, so the count goes from 0 to 1 and not to 2.
        QCOMPARE(hall().levers().count(MSG_CLUB_UPDATE_REQ), 0);
        a.pressBack();
        QCOMPARE(hall().levers().count(MSG_CLUB_UPDATE_REQ), 1);
        // The first switch took the right to create games from managers. Bala is still one, so the
        // notices stay and the other button goes, in the home he already has open.
        QVERIFY(b.sees("btn_notice") && !b.sees("btn_create_game"));
        // The second switch took the club out of the search: the word that found it for Chitra
        // earlier now gives no row.
        QVERIFY(c.search("friday") && !c.sees(c.row(club)));

        QVERIFY(a.click("btn_menu") && a.click("Button_Edit_Name"));
        QVERIFY(a.enterName("Friday Circle II"));
        QVERIFY(a.click("btn_create"));
        // Bala's home is still open, so the new name has to reach it by itself.
        QVERIFY(b.reads("Friday Circle II"));

        // It passes to the manager, who closes it.
        QVERIFY(a.click("btn_club_zrgly") && a.click(of(b, "Btn_Add")) && a.agree());
        QCOMPARE(club.owner, b.id);
        // Both sides of the handover get a box, and agreeing closes the home on each side, since
        // both roles have changed.
        QVERIFY(a.agree() && b.agree());
        QVERIFY(!a.sees("ClubHomeLayer") && !b.sees("ClubHomeLayer"));
        // Amina is a plain member now, which is why she can quit; her row leaves the list along
        // with the home.
        QVERIFY(a.openHome(club) && a.click("btn_menu") && a.click("btn_club_quit") && a.agree());
        QVERIFY(!a.sees("ClubHomeLayer") && !a.sees(a.row(club)));

        c.pressBack();
        // Being ignored earlier doesn't bar Chitra for good: she can still become a member.
        join(c, club);
        QVERIFY(c.openHome(club));
        QVERIFY(b.openHome(club) && b.click("btn_menu") && b.click("btn_more_user"));
        // The owner's own row has no button to remove him.
        QVERIFY(!b.sees(of(b, "Btn_Del")));
        QVERIFY(b.click(of(c, "Btn_Del")) && b.agree());
        // Chitra has the club's home open when she is removed. The box comes first, and closing it
        // must take away both the home and the row in her list.
        QVERIFY(!c.box().isEmpty());
        c.pressBack();
        QVERIFY(!c.sees("ClubHomeLayer") && !c.sees(c.row(club)));
        b.pressBack();
        QVERIFY(b.click("btn_club_dismiss") && b.agree());
        QVERIFY(!b.sees("ClubHomeLayer") && !b.sees(b.row(club)));
        QVERIFY(hall().clubs().book().all().empty());
    }

    // He is removed while his request for chips is still open and he sits at the club's table. The
    // request must come to nothing, and leaving the table must lead to the lobby and not to the
    // home he came from.
    void whoIsRemovedAtATableGetsNoMoreChipsAndNoWayBackToTheHome()
    {
        hall().rooms().setBotsPerRoom(0);
        ClubPlayer a(hall(), "Amina"), b(hall(), "Bala");
        hall::Club &club = found(a.id);
        join(b, club);
        hall::Room &room = hall().rooms().open(a.id, {}, club.id);
        QVERIFY(b.openHome(club) && b.click(QString("table_%1").arg(room.number())));
        QVERIFY(passUntil([&] { return b.click("btn_sit_down3"); }) && b.click("lang_btn_bringin"));
        // The id is noted while the request is waiting. The removal settles it, and afterwards
        // there would be nothing to look it up by.
        const qint64 buyIn = club.waiting(b.id, room.number())->id;

        hall().clubs().remove(club, a.id, b.id);
        // Passing it now is answered as already dealt with, although no manager touched it, and no
        // chips arrive at the seat.
        QCOMPARE(hall().clubs().decide(club, a.id, buyIn, true), ClubResult::DealtWith);
        QCOMPARE(room.state().chipsOf(b.id), 0);

        settle();
        QVERIFY(b.agree() && leaveRoom(b));
        QVERIFY(passUntil([&] { return b.sees("LobbyClubLayer/list_empty"); }));
        // 0 means that no club's home is open. An old id left here would still name the club he
        // was removed from.
        QCOMPARE(b.app().getGameUser().clubs().CLUB_HOME_ID, 0);
    }

    void whoIsRemovedAtATableIsToldInTheLobby()
    {
        hall().rooms().setBotsPerRoom(0);
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        join(me, club);
        const hall::Room &room = hall().rooms().open(club.owner, {}, club.id);
        QVERIFY(me.openHome(club) && me.click(QString("table_%1").arg(room.number())));
        QVERIFY(passUntil([&] { return isAtTable(me); }, 3s));

        hall().clubs().remove(club, club.owner, me.id);
        // The app is restarted right after the removal, with no settle() between them. The news
        // therefore has to outlast the restart and a return to the table, and it is told once he
        // leaves the room.
        me.restart();
        // Longer than the 3 s above, since this wait covers a fresh start as well as the way back
        // to the table.
        QVERIFY(passUntil([&] { return isAtTable(me); }, 10s));
        QVERIFY(me.click("menu_btn") && me.click("lang_btn_exit_room"));
        QVERIFY(me.box().contains("Friday Circle"));
    }

    void whoSitsAtATableOfAClubThatClosesIsToldInTheLobby()
    {
        hall().rooms().setBotsPerRoom(0);
        ClubPlayer a(hall(), "Amina"), b(hall(), "Bala");
        hall::Club &club = found(a.id);
        join(b, club);
        const hall::Room &room = hall().rooms().open(a.id, {}, club.id);
        QVERIFY(b.openHome(club) && b.click(QString("table_%1").arg(room.number())));
        QVERIFY(passUntil([&] { return isAtTable(b); }, 3s));

        hall().clubs().dismiss(club, a.id);
        // The condition acts as well as checks: as long as the table is in front it presses back,
        // and it ends when the lobby shows a list without clubs. The box with the news is looked
        // at after that.
        QVERIFY(passUntil([&] {
            if (isAtTable(b))
                b.pressBack();
            return b.sees("LobbyClubLayer/list_empty");
        }));
        QVERIFY(b.box().contains("Friday Circle"));
    }

    void whoWasAwayIsToldOnceHowItStands_data()
    {
        // The column holds what happens after he is let in and while he is still away: 0 for
        // nothing more, otherwise the ClubEvent to bring about.
        QTest::addColumn<int>("afterwards");
        QTest::addColumn<bool>("restarted");
        QTest::addColumn<QString>("words");
        QTest::newRow("let in") << 0 << true << "Welcome to Friday Circle";
        // Without a restart the open lobby has to connect again by itself and still learn the
        // news.
        QTest::newRow("let in, with the lobby left open") << 0 << false << "Welcome to Friday Circle";
        QTest::newRow("let in and removed") << int(ClubEvent::Removed) << true << "You are no longer a member";
        QTest::newRow("let in and closed") << int(ClubEvent::Dismissed) << true << "was closed by its owner";
    }

    void whoWasAwayIsToldOnceHowItStands()
    {
        QFETCH(int, afterwards);
        QFETCH(bool, restarted);
        QFETCH(QString, words);
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        hall().clubs().apply(club, me.id);
        // New connections are refused before the open ones are closed. The other way round, the
        // app could be back before the decision is made, and he wouldn't have been away.
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        settle();

        hall().clubs().decide(club, club.owner, club.waiting(me.id, 0)->id, true);
        // The second event also falls in his absence. He should then be told how things stand at
        // the end, and not first be welcomed to a club he has already lost.
        if (afterwards == ClubEvent::Removed)
            hall().clubs().remove(club, club.owner, me.id);
        else if (afterwards == ClubEvent::Dismissed)
            hall().clubs().dismiss(club, club.owner);
        // The hall has to accept connections again before the restart, or the new start would run
        // into the refusal.
        hall().levers().refuseConnections(false);
        if (restarted)
            me.restart();
        QVERIFY(passUntil([&] { return !me.box().isEmpty(); }, 20s));
        QVERIFY2(me.box().contains(words), qPrintable(me.box()));
        // One box is all he gets: with it agreed to, none may follow for the earlier event.
        QVERIFY(me.agree() && me.box().isEmpty());

        // After another start the same news must not come again. The second that passes gives a
        // repeated box time to show up.
        me.restart();
        pass(1s);
        QVERIFY(me.sees("LobbyClubLayer") && me.box().isEmpty());
    }

    void aManagerWhoLeftComesBackAsAPlainMember()
    {
        ClubPlayer me(hall(), "Amina");
        const hall::UserId founder = newBot(), manager = newBot();
        hall::Club &club = found(founder);
        join(me, club);
        hall().clubs().admit(club, manager);
        hall().clubs().setManager(club, founder, manager, true);
        // This applicant comes while the founder still owns the club. The red number 1 checked
        // below shows that the new owner takes over what was already waiting.
        hall().clubs().apply(club, newBot());
        hall().clubs().handOver(club, founder, me.id);
        hall().clubs().leave(club, manager);
        hall().clubs().admit(club, manager);
        settle();

        QCOMPARE(me.app().getGameUser().clubs().getRedPointByType(club.id, RED_POINT_TYPE::APPLY), 1);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("Button_Admin"));
        // A button to add him means that he is offered as a candidate, so leaving has ended his
        // role and coming back didn't restore it.
        QVERIFY(me.sees(QString("member_%1/Btn_Add").arg(manager)));
    }

    void aManagerIsFoundByHisIdAppointedAndDismissed()
    {
        ClubPlayer me(hall(), "Amina");
        const hall::UserId founder = newBot();
        hall::Club &club = found(founder);
        const hall::UserId chosen = newBot();
        hall().clubs().admit(club, chosen);
        join(me, club);
        hall().clubs().handOver(club, club.owner, me.id);
        settle();
        const QString row = QString("member_%1").arg(chosen);
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("Button_Admin"));

        // The founder and the chosen one make 2 rows; the owner who looks isn't among them. "Bala"
        // is no number and "1" matches nobody, so both bring a toast and leave the 2 rows alone.
        // The chosen one's id narrows them to 1 without a toast.
        for (const auto &[words, rows, toast] : QList<std::tuple<QString, int, QString>>{
                 {"Bala", 2, "club_id_not_be_null"}, {"1", 2, "no_search_user"}, {QString::number(chosen), 1, {}}}) {
            QVERIFY(me.search(words));
            QCOMPARE(me.rowsIn("ClubMemberLayer/Panel_List"), rows);
            QVERIFY(toast.isEmpty() || me.reads(me.app().texts().text(toast)));
        }
        QVERIFY(!me.sees(QString("member_%1").arg(founder))); // its row is kept for later use
        QVERIFY(me.click(row + "/Btn_Add") && me.agree() && me.search(""));
        QVERIFY(club.mayStartGame(chosen));
        // The empty search lifts the filter. The chosen one is a manager now and has left the
        // candidates, so the founder's row is what remains.
        QCOMPARE(me.rowsIn("ClubMemberLayer/Panel_List"), 1);

        me.pressBack();
        QVERIFY(me.click("Panel_StartGame"));
        // The first press back closed the managers' page; this one closes the settings, and that
        // sends the flipped switch.
        me.pressBack();
        QVERIFY(club.isManager(chosen) && !club.mayStartGame(chosen));
        // The request for one switch must leave the other as it was.
        QVERIFY(club.terms.isListed);

        QVERIFY(me.click("btn_menu") && me.click("Button_Admin") && me.click("ClubMemberLayer/choice_1"));
        // Counted after the tab has opened, so the number already includes that click. Choosing
        // the open tab again must make no sound and must not double or drop its row.
        const qsizetype clicks = me.audio().timesPlayed(Sound::Click);
        QVERIFY(me.click("ClubMemberLayer/choice_1"));
        QCOMPARE(me.audio().timesPlayed(Sound::Click), clicks); // it is open already
        QCOMPARE(me.rowsIn("ClubMemberLayer/Panel_List"), 1);
        QVERIFY(me.click(row + "/Btn_Del") && me.agree());
        // Losing the role isn't losing the membership: he leaves the managers' tab and is back
        // among the candidates on the first one.
        QVERIFY(!club.isManager(chosen) && club.has(chosen));
        QCOMPARE(me.rowsIn("ClubMemberLayer/Panel_List"), 0);
        QVERIFY(me.click("ClubMemberLayer/choice_0") && me.sees(row + "/Btn_Add"));
    }

    void aDecisionThatGetsNoAnswerCanBeMadeAgain()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        join(me, club);
        hall().clubs().handOver(club, club.owner, me.id);
        const hall::UserId applicant = newBot();
        hall().clubs().apply(club, applicant);
        settle();
        QVERIFY(me.openHome(club) && me.click("btn_notice") && me.click("ClubNoticeLayer/choice_1"));
        // The log has no applications to decide, so the button must be gone there. Going back to
        // the first tab is needed before the click below can find it.
        QVERIFY(!me.sees("Button_Pass") && me.click("ClubNoticeLayer/choice_0"));

        // One request gets no answer. When the toast about the timeout has come, the button must
        // work again, and the hall sees the second request as the first decision.
        hall().levers().ignore(MSG_HANDLE_MEMBER_APPLY_REQ, 1);
        QVERIFY(me.click("Button_Pass"));
        QVERIFY(passUntil([&] { return me.reads(me.app().texts().text("time_out")); }, 7s));
        QVERIFY(me.click("Button_Pass") && club.has(applicant));
    }

    void aQuestionAndAFlippedSwitchGoWithTheirClub()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        join(me, club);
        hall().clubs().handOver(club, club.owner, me.id);
        settle();
        // The flipped switch would be sent when the page closes. Here the page closes because the
        // club itself is gone.
        QVERIFY(me.openHome(club) && me.click("btn_menu") && me.click("Panel_SearchClub"));
        QVERIFY(me.click("btn_club_dismiss") && me.agree());

        QVERIFY(!me.sees("ClubSettingLayer") && !me.sees("LBTipsLayer"));
        // The change must be dropped with the club: a request now would name one that no longer
        // exists.
        QCOMPARE(hall().levers().count(MSG_CLUB_UPDATE_REQ), 0);
    }

    void aManagerCannotRemoveTheOwnerAndLosesHisScreensWithHisRole()
    {
        ClubPlayer me(hall(), "Amina");
        hall::Club &club = found(newBot());
        const hall::UserId other = newBot();
        hall().clubs().admit(club, other);
        join(me, club);
        hall().clubs().setManager(club, club.owner, me.id, true);
        settle();
        QVERIFY(me.agree() && me.openHome(club) && me.click("btn_menu") && me.click("btn_more_user"));
        QVERIFY(!me.sees(QString("member_%1/Btn_Del").arg(club.owner)));

        // Emptying the list by hand tells nobody, so his screens still offer him what a manager
        // may do. He learns of it when the hall refuses the removal.
        club.managers.clear(); // and the push is lost
        QVERIFY(me.click(QString("member_%1/Btn_Del").arg(other)) && me.agree());
        QVERIFY(club.has(other) && !me.box().isEmpty());
        // Closing the box also closes the members' page and the home, both opened with a role he
        // no longer has.
        me.pressBack();
        QVERIFY(!me.sees("ClubMemberLayer") && !me.sees("ClubHomeLayer"));
    }

    void clubsTheirPeopleAndTheirRedNumbersOutliveARestartOfTheHall()
    {
        const QTemporaryDir folder;
        // Both halls get the same options. The folder is declared before them and outlives them,
        // so the second one reads what the first has left there.
        const hall::HallOptions options{.dataFolder = folder.path(), .bots = 4, .sampleClubs = true};
        size_t clubs = 0, rooms = 0;
        {
            // The inner block ends the first hall before the second opens the same folder. The
            // player is declared after the hall and therefore goes first.
            hall::Hall first(options);
            ClubPlayer me(first, "Amina");
            me.shot("club_page");
            QVERIFY(me.openHome(*first.clubs().book().all().front()));
            me.shot("club_sample_home");
            clubs = first.clubs().book().all().size();
            rooms = first.rooms().allRooms().size();

            hall::Club &own = *first.clubs().found(me.id, {.name = "Friday Circle"});
            // This replaces the whole membership and so resets the number of applications to 0.
            // The application has to come after it: it raises that number to 1, which gives the 1,
            // 2, 3 expected below.
            own.members[me.id] = {.newRecords = 2, .newLogEntries = 3};
            first.clubs().apply(own, first.accounts().createBot().id);
        }
        hall::Hall second(options);
        QCOMPARE(second.clubs().book().all().size(), clubs + 1);
        // The club founded last stands at the back and the sample club at the front, also after
        // loading.
        const hall::Club &own = *second.clubs().book().all().back();
        const auto &[joinedAt, newApplications, newRecords, newLogEntries] = own.members.at(own.owner);
        QCOMPARE(QList({newApplications, newRecords, newLogEntries}), QList({1, 2, 3}));
        QCOMPARE(second.rooms().allRooms().size(), rooms);
        const hall::Club &club = *second.clubs().book().all().front();
        // A set of name and head together: two members may share one of them but not both, or the
        // set would be smaller than the 65 members.
        std::set<std::pair<QString, QString>> looks;
        for (const auto &[id, membership] : club.members)
            looks.emplace(second.accounts().find(id)->name, second.accounts().find(id)->head);
        QCOMPARE(club.members.size(), 65);
        QCOMPARE(looks.size(), 65);
    }

    void nobodyWhoAppliesToTheFirstPersonsClubHasHisFace()
    {
        hall::Hall bots({.sampleClubs = true});
        ClubPlayer me(bots, "Amina");
        const hall::Club &own = *bots.clubs().found(me.id, {.name = "Friday Circle"});
        // Applications come in over time, so the faces are compared once three are there; on an
        // empty list the loop would prove nothing.
        QVERIFY(passUntil([&] { return own.applications.size() == 3; }));
        for (const hall::Application &application : own.applications)
            QVERIFY(bots.accounts().find(application.applicant)->head != bots.accounts().find(me.id)->head);
    }

    void theBotsTablesDontPileUpWhileNobodyComes()
    {
        hall::Hall bots({.bots = 4, .sampleClubs = true});
        const size_t rooms = bots.rooms().allRooms().size();
        pass(3h);
        // Tables may close and open in these three hours. What has to hold is their number, which
        // would grow if empty ones were left standing.
        QCOMPARE(bots.rooms().allRooms().size(), rooms);
    }

    void aPersonAloneGetsAHandInTheBotsClub()
    {
        hall::Hall bots({.bots = 4, .sampleClubs = true});
        ClubPlayer me(bots, "Amina");
        const hall::Club &club = *bots.clubs().book().all().front();
        // Kept in a variable because the search returns an iterator into it; with a temporary list
        // there would be nothing left to point to.
        const auto rooms = bots.rooms().openRooms();
        const auto room = std::ranges::find(rooms, club.id, [](hall::Room *one) { return one->state().clubId; });

        QVERIFY(me.openHome(club) && me.click(QString("table_%1").arg((*room)->number())));
        // Nobody presses a button to pass his chips here, so the club has to settle the buy-in by
        // itself.
        QVERIFY(passUntil([&] { return me.click("btn_sit_down3"); }) && me.click("lang_btn_bringin"));
        // The button to give up can be clicked when it is his turn in a hand, so this one click
        // shows that the bots have joined him and cards were dealt.
        QVERIFY(passUntil([&] { return me.click("fight_giveup_btn"); }, 5min));
    }
};

QTEST_MAIN(ClubLifeTest)
#include "ClubLifeTest.moc"
