/*
 * Leads a new player through the guide to his first club and checks what each way out of it leaves
 * behind. Where he is to be guided, the hall is told so before the client is made, because its
 * constructor already logs in. follow() and reachForm() take him along the lit places up to the
 * filled form; a test then founds the club, breaks off, restarts, or loses an answer or the club.
 * Gold and status are read from the hall, pages and buttons from the client.
 */
#include "ClubsFixture.h"

#include "hall/clubs/ClubNews.h"
#include "kyd_data_center_message.pb.h"
#include "model/account/GameUser.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"
#include "shell/Stage.h"

using namespace ClubCommands;

class GuideTest : public ClubsFixture {
    Q_OBJECT

    static constexpr qint64 start = hall::Accounts::startingGold;

    qint64 goldOf(const ClubPlayer &player) { return hall().accounts().find(player.id)->gold; }

    /// Touches the lit place, which must lie over that item and be free of the guide's words and of the club's bell.
    [[nodiscard]] static bool follow(ClubPlayer &me, const QString &lit)
    {
        // In scene coordinates, because the boxes compared may belong to items with different
        // parents.
        const auto boxOf = [&me](const QString &name) {
            return me.item(name)->mapRectToScene(me.item(name)->boundingRect());
        };
        if (!waitFor([&] { return me.sees("GuideLayer/hole") && me.sees(lit); }))
            return false;
        me.shot(QString("guide_%1_%2").arg(lit, QTest::currentDataTag()));
        if (me.sees("btn_notice") && boxOf("hole").intersects(boxOf("btn_notice")))
            return false;
        const QRectF words = boxOf("Panel_Text");
        // The click stands last in the chain, so a hole in the wrong place fails without being
        // pressed. It goes to the hole and not to the lit item, as a finger would.
        const bool touched = boxOf("hole").contains(boxOf(lit).center()) && !boxOf("hole").intersects(words)
                             && QRectF(me.app().stage().contentItem()->boundingRect()).contains(words)
                             && me.click("hole");
        pass(100ms);
        return touched;
    }

    // Leaves him on the form with the name typed and nothing sent, so that each test decides what
    // btn_create meets.
    [[nodiscard]] static bool reachForm(ClubPlayer &me)
    {
        return waitFor([&] { return me.click("Button_ShowMe"); }) && follow(me, "Button_Add")
               && follow(me, "Panel_Tips_Bg") && me.enterName("Friday Circle");
    }

private slots:
    void leadsToAClubAndTwoRewards_data()
    {
        QTest::addColumn<QString>("language");
        QTest::addColumn<QSize>("window");
        QTest::newRow("en") << "en" << QSize(360, 640);
        QTest::newRow("hi") << "in-2" << QSize(360, 800);
        // The same words with 160 pixels less height. follow() fails if they then run into the
        // hole or off the window.
        QTest::newRow("hi_short") << "in-2" << QSize(360, 640);
    }

    void leadsToAClubAndTwoRewards()
    {
        QFETCH(QString, language);
        QFETCH(QSize, window);
        const auto named = [](const char *step) { return QString("guide_%1_%2").arg(step, QTest::currentDataTag()); };
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina", {.language = language});
        me.app().stage().resize(window);
        me.shot(named("start"));
        (void)me.click("btn_more");
        // Neither the button above nor back may get him past the first step; the next line looks
        // for the shop and for a message box.
        me.pressBack();
        QVERIFY(me.sees("Button_ShowMe") && !me.sees("Panel_Shop") && !me.sees("LBTipsLayer"));

        QVERIFY(reachForm(me));
        me.shot(named("form"));
        // Back must do nothing while the guide holds him on the form, or btn_create would be gone
        // in the next line. The room's page and the settings are tried in the same way below.
        me.pressBack();
        QVERIFY(me.click("btn_create"));
        QVERIFY(me.textOf("GuideRewardLayer/text_coin").contains("1000"));
        me.shot(named("reward"));
        QVERIFY(me.click("GuideRewardLayer/ok_btn"));

        QVERIFY(follow(me, "club_1") && follow(me, "btn_create_game"));
        me.shot(named("room"));
        me.pressBack();
        QVERIFY(me.click("start_now"));
        QVERIFY(follow(me, "btn_menu"));
        me.shot(named("settings"));
        me.pressBack();
        QVERIFY(me.click("btn_share") && me.click("GuideRewardLayer/ok_btn"));
        QCOMPARE(hall().accounts().find(me.id)->guideStatus, GUIDE_FINISH_STATUS);
        // The first reward is 1000, so the way from there to the share has to bring more than
        // another 4000.
        QVERIFY(goldOf(me) > start + 5000);

        // The guide is over, so back works again and takes him out of the club, and the shop that
        // was shut at the start opens.
        me.pressBack();
        me.pressBack();
        QVERIFY(!me.sees("ClubHomeLayer") && me.click("btn_more") && me.sees("Panel_Shop"));
    }

    // The second finger keeps the touch going while the first is lifted, set down and lifted
    // again. If the dark part kept hold of either, the last touch, on the lit place, would be
    // lost.
    void twoFingersOnTheDarkLeaveTheLitPlaceAlive()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        QVERIFY(waitFor([&] { return me.click("Button_ShowMe"); }));
        QVERIFY(waitFor([&] { return me.sees("GuideLayer/hole"); }));
        const QPoint dark(20, 20);
        const QPoint lit = me.item("hole")->mapToScene(me.item("hole")->boundingRect().center()).toPoint();
        auto fingers = QTest::touchEvent(&me.app().stage(), QTest::createTouchDevice(), false);
        fingers.press(0, dark).commit();
        fingers.stationary(0).press(1, dark * 2).commit();
        fingers.release(0, dark).stationary(1).commit();
        fingers.press(0, dark).stationary(1).commit();
        fingers.release(0, dark).stationary(1).commit();
        fingers.release(1, dark * 2).commit();
        fingers.press(0, lit).commit();
        fingers.release(0, lit).commit();
        pass(100ms);
        QVERIFY(me.sees("Panel_Tips_Bg"));
    }

    void skippingEndsItForGoodWithoutAReward()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        QVERIFY(waitFor([&] { return me.click("Button_Quit"); }));
        QVERIFY(!me.sees("GuideLayer") && !me.sees("GuideRewardLayer"));

        me.restart();
        me.reachLobby();
        pass(1s);
        QVERIFY(!me.sees("GuideLayer"));
        QCOMPARE(goldOf(me), start);
    }

    // He is cut off with the reward still on the screen. The club exists by then, so the guide
    // goes on at its row without showing the reward again, and his gold is one reward above the
    // start, not two.
    void goesOnFromHisClubAfterAKillAndRewardsOnce()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        QVERIFY(reachForm(me) && me.click("btn_create"));

        me.restart();
        me.reachLobby();
        pass(1s);
        QVERIFY(!me.sees("GuideRewardLayer") && follow(me, "club_1"));
        QCOMPARE(goldOf(me), start + 1000);
    }

    void aClubThatIsNotFoundedLeavesAWayOut_data()
    {
        QTest::addColumn<bool>("refused");
        QTest::newRow("refused") << true;
        QTest::newRow("unanswered") << false;
    }

    void aClubThatIsNotFoundedLeavesAWayOut()
    {
        QFETCH(bool, refused);
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        if (refused)
            hall().levers().refuse(MSG_CLUB_CREATE_REQ, ClubResult::BadName);
        else
            hall().levers().ignore(MSG_CLUB_CREATE_REQ);

        QVERIFY(reachForm(me) && me.click("btn_create"));
        // Covers the unanswered case, where the client has to give up waiting by itself. Only then
        // can back and Button_Quit be expected to free him.
        pass(7s);
        me.pressBack();
        QVERIFY(waitFor([&] { return me.click("Button_Quit"); }));
        QVERIFY(me.click("btn_more") && me.sees("Panel_Shop"));
    }

    void aLateBeginningIsNotBlockedByWhatHeOpenedMeanwhile_data()
    {
        QTest::addColumn<QStringList>("way");
        QTest::addColumn<QString>("screen");
        QTest::newRow("the form for a club") << QStringList{"Button_Add", "create_btn"} << "CreateClubLayer";
        QTest::newRow("another page's") << QStringList{"btn_more", "Panel_Setting"} << "SettingLayer";
    }

    // The guide waits for the club list, which the hall withholds at first. Meanwhile he joins
    // another player's club and opens a page. When the list arrives, the guide must clear that
    // page away, not be drawn into the club, and still reward him for founding one of his own.
    void aLateBeginningIsNotBlockedByWhatHeOpenedMeanwhile()
    {
        QFETCH(QStringList, way);
        QFETCH(QString, screen);
        hall().accounts().guideNewcomers();
        hall().levers().ignore(TE_CLUB_QUERYlIST_REQ);
        ClubPlayer me(hall(), "Amina");
        pass(7s);
        me.pressBack(); // the adverts, which the spinner has kept open
        hall::Club &club = found(newBot());
        join(me, club);
        me.app().getGameUser().clubs().CLUB_HOME_ID = club.id; // he has played there
        QVERIFY(me.click(way[0]) && me.click(way[1]) && me.sees(screen));

        hall().levers().release(TE_CLUB_QUERYlIST_REQ);
        pass(7s);
        QVERIFY(me.sees("Button_ShowMe") && !me.sees(screen) && !me.sees("ClubHomeLayer"));
        QVERIFY(reachForm(me) && me.click("btn_create"));
        QCOMPARE(goldOf(me), start + 1000);
    }

    void aClubWhoseAnswerWasLostIsRewardedWithTheNextList()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        // Only the answer is spoilt: the hall has founded the club, while the form still stands
        // open. The new connection below fetches the list, and the club in it closes the form and
        // brings the reward.
        hall().levers().damageAnswer(MSG_CLUB_CREATE_REQ);
        QVERIFY(reachForm(me) && me.click("btn_create") && me.sees("CreateClubLayer"));

        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return me.click("GuideRewardLayer/ok_btn"); }));
        QVERIFY(!me.sees("CreateClubLayer") && follow(me, "club_1"));
    }

    void aClubThatIsNoLongerHisLeadsBackToTheFirstStep()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        QVERIFY(reachForm(me) && me.click("btn_create") && me.click("GuideRewardLayer/ok_btn"));

        // The first club in the book has the id 1, on which the row name club_1 rests as well.
        hall::Club &club = *hall().clubs().book().find(1);
        const hall::UserId heir = newBot();
        hall().clubs().admit(club, heir);
        hall().clubs().handOver(club, me.id, heir);
        settle();
        // Clears however many message boxes the change has brought; agree() is false once none is
        // left.
        while (me.agree()) {
        }

        // The row can still be touched, but must lead to the first step and not into the club that
        // has passed to the heir.
        QVERIFY(follow(me, "club_1"));
        QVERIFY(!me.sees("ClubHomeLayer"));
        QVERIFY(waitFor([&] { return me.click("Button_Quit"); }));
        QVERIFY(me.click("btn_more") && me.sees("Panel_Shop"));
    }

    void aClubThatTheServerClosesLeadsBackToTheFirstStep()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        QVERIFY(reachForm(me) && me.click("btn_create") && me.click("GuideRewardLayer/ok_btn"));

        // Only the event is sent. The test takes nothing from him in the book, so what follows
        // rests on the message alone.
        hall().clubs().news().tellEvent(me.id, ClubEvent::OwnerLostRight, *hall().clubs().book().find(1));
        settle();
        QVERIFY(me.agree());
        QVERIFY(waitFor([&] { return me.click("Button_Quit"); }));
    }

    void aNewLobbyEndsTheWayToTheFirstClub()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        QVERIFY(reachForm(me));
        // A lobby entered anew drops the guide. The form that he then opens by hand closes with
        // back, which the guided one refuses.
        me.app().enterLobby();
        settle();
        QVERIFY(me.click("Button_Add") && me.click("create_btn") && me.sees("CreateClubLayer"));
        me.pressBack();
        QVERIFY(!me.sees("CreateClubLayer"));
    }

    void aDoubleTapOnTheMenuDoesNotShare()
    {
        hall().accounts().guideNewcomers();
        ClubPlayer me(hall(), "Amina");
        QVERIFY(reachForm(me) && me.click("btn_create") && me.click("GuideRewardLayer/ok_btn"));
        QVERIFY(follow(me, "club_1") && follow(me, "btn_create_game"));
        QVERIFY(waitFor([&] { return me.click("start_now"); }));

        me.app().stage().setMotion(6);
        QVERIFY(follow(me, "btn_menu"));
        // The second tap has to fall as soon as the button can be hit, so this waits only until
        // its right edge lies inside the window. That tap arrives, but must not count as sharing:
        // he still needs the guide.
        QVERIFY(waitFor([&] {
            const QQuickItem *share = me.item("btn_share");
            return share && share->mapToScene(share->boundingRect().bottomRight()).x() < me.app().stage().width();
        }));
        QVERIFY(me.click("btn_share"));
        QVERIFY(me.app().getGameUser().account().GUIDE_NEED);
    }

    // No newcomer is guided here. The answer goes straight through the switchboard with 500 gold
    // in it, and the client must drop it because it has asked for nothing.
    void anAnswerThatNobodyAskedForIsNoReward()
    {
        ClubPlayer me(hall(), "Amina");
        kyd_data_center_message_pb::GuideStepRsp answer;
        answer.set_result(0);
        answer.set_goldnum(500);
        hall().switchboard().send(me.id, SocketConfig::MSG_GUIDE_STEP_ACK, LOBBY_GAME_ID, answer);
        settle();
        QVERIFY(!me.sees("GuideRewardLayer"));
    }
};

QTEST_MAIN(GuideTest)
#include "GuideTest.moc"
