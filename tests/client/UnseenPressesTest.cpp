/*
 * Checks that a press doesn't count on a button that has just come, or has just changed its
 * meaning, under the player's finger. Such a button rests first; the tests touch it during the
 * rest, move the time on and touch it again. Player sends the touches and gathers the clicks that
 * the client reports, and heard() hands them over. A spot is usually noted before the change,
 * because the second touch has to land where the first one was aimed.
 */
#include "hall/web/WebPaths.h"
#include "protocol/TableCommands.h"
#include "table/dormant/dialogs/TipsPart.h"
#include "table/panels/PanelGuest.h"

using namespace RoomConfig;
using namespace hall::WebPaths;

namespace {

constexpr qreal motion = 0.002; // over at once; but what is new rests until the Clock moves
// A rest of 500 ms shrinks with this motion to 500 * 0.002 = 1 ms. Tests that measure a rest set
// the motion to 1.
constexpr Milliseconds untilSeen = 1ms;

/// Touches the screen with several fingers, and notes which buttons have told of it.
class Player : public PanelGuest {
public:
    Player(hall::Hall &hall, const QString &name) : PanelGuest(hall, name)
    {
        app().stage().setMotion(motion);
        // The connection hangs on m_context, which goes before the base class does, so a click
        // during the teardown finds no m_heard that is gone already.
        QObject::connect(&app(), &MyApp::clicked, &m_context,
                         [this](const QString &, const QString &slot) { m_heard << slot; });
    }

    // Fails to follow the button afterwards: the point stays where the button was when it was
    // asked for.
    QPoint middleOf(const QString &path) { return pointIn(path, 0.5, 0.5); }
    void press(QPoint point, int finger = 0)
    {
        // A touch event tells of the whole screen, so the fingers that stay down are named in it
        // as stationary.
        for (const int other : m_down.keys())
            m_fingers.stationary(other);
        m_fingers.press(finger, point).commit();
        m_down[finger] = point;
        settle();
    }
    void lift(int finger = 0)
    {
        // take() removes the finger before the loop, so that it isn't reported as released and
        // stationary at once. It is lifted where it was put down.
        m_fingers.release(finger, m_down.take(finger));
        for (const int other : m_down.keys())
            m_fingers.stationary(other);
        m_fingers.commit();
        settle();
    }
    void touch(QPoint point, int finger = 0)
    {
        press(point, finger);
        lift(finger);
    }
    // Empties the list too, so a call tells only of the clicks since the last one. Tests also call
    // it just to forget what came before.
    QStringList heard() { return std::exchange(m_heard, {}); }

private:
    // With false the sequence sends nothing when it is destroyed; events go out only by commit().
    QTest::QTouchEventSequence m_fingers{QTest::touchEvent(&app().stage(), screen(), false)};
    QMap<int, QPoint> m_down;
    QObject m_context;
    QStringList m_heard;

    static QPointingDevice *screen()
    {
        // One device serves all the players in the process, since it is made on the first call and
        // kept.
        static QPointingDevice *const device = QTest::createTouchDevice();
        return device;
    }
};

} // namespace

/// Nobody agrees to what he hasn't seen. All other tests run without motion, and so without these rests.
class UnseenPressesTest : public AtTable {
    Q_OBJECT

    using Moves = QList<std::pair<hall::Seat, int>>; ///< the operation of each

private slots:
    // Mouse and finger reach the buttons by different events, so both are tried.
    void aSecondTapAgreesToNobodyElseAndPressesNothingUnderTheDialog_data()
    {
        QTest::addColumn<bool>("hasMouse");
        QTest::newRow("mouse") << true;
        QTest::newRow("finger") << false;
    }
    // Two applicants wait in one box, and "See" lies under its button. Taps in pairs on one spot
    // go through four meanings: no box yet, Ben, Chitra, and the table again.
    void aSecondTapAgreesToNobodyElseAndPressesNothingUnderTheDialog()
    {
        QFETCH(bool, hasMouse);
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        addBot(room, "Meera", 2);
        act(room, asha.id, GAME_START);
        pass(untilSeen);
        // Ends the own turn before anybody applies, as the box stays away during it.
        QVERIFY(asha.awaitTurn() && asha.click("fight_genzhu_btn"));
        const hall::UserId ben = addApplicant(room, "Ben", 3, 100);
        const hall::UserId chitra = addApplicant(room, "Chitra", 4, 200);

        // Keeps its last value once the box is gone, so the last taps fall on what was under the
        // button.
        QPoint agree;
        const auto tapTwice = [&] {
            if (asha.sees("btn_agree"))
                agree = asha.pointIn("btn_agree", 0.15, 0.1); // "See" lies under it
            for (int tap = 0; tap < 2; ++tap)
                hasMouse ? asha.tap(agree) : asha.touch(agree);
        };
        asha.heard();
        tapTwice(); // he was aiming at the table
        QCOMPARE(asha.heard(), QStringList());
        pass(untilSeen);
        // The first tap agrees to Ben. The button then means Chitra and rests, so the second tap
        // does nothing.
        tapTwice();
        QCOMPARE(room.state().chipsOf(ben), 100);
        QCOMPARE(room.state().chipsOf(chitra), 0);
        pass(untilSeen);
        // Again only the first tap counts. It closes the box, and the second must not reach "See"
        // beneath.
        tapTwice();
        QCOMPARE(room.state().chipsOf(chitra), 200);
        QCOMPARE(asha.heard(), QStringList({"OnClickAgree", "OnClickAgree"}));
        pass(untilSeen);
        tapTwice();
        QCOMPARE(asha.heard(), QStringList("OnSeeCardClick"));
    }

    // The question changes between press and lift, first in its amount and then in its person. The
    // lift must not agree to the new one.
    void aFingerThatIsDownAgreesToNobodyElse()
    {
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addApplicant(room, "Ben", 2, 100);
        const hall::UserId chitra = addApplicant(room, "Chitra", 3, 200);
        pass(untilSeen);
        asha.press(asha.middleOf("btn_agree"));
        addApplicant(room, "Dev", 4, 300); // who only makes the list longer
        // A longer list doesn't change the question under the finger, so the press stays valid.
        QVERIFY(asha.item("btn_agree")->property("down").toBool());
        hall().accounts().addGold(ben, 900);
        act(room, ben, GAME_BUY_IN, 900);
        asha.lift();
        // The press was for 100 chips and the lift came at 900, so nothing is agreed.
        QCOMPARE(room.state().chipsOf(ben), 0);
        QCOMPARE(asha.textOf("lang_lb_want_to_buy"), "Want to buy-in 900 coins");
        pass(untilSeen);
        asha.press(asha.middleOf("btn_agree"));
        QVERIFY(asha.item("btn_agree")->property("down").toBool());
        room.leave(ben);
        settle();
        // The button comes up by itself as soon as Ben is gone, so the lift has nothing to
        // release.
        QVERIFY(!asha.item("btn_agree")->property("down").toBool());
        asha.lift();
        QCOMPARE(room.state().chipsOf(chitra), 0);
        QCOMPARE(asha.textOf("apply_player_name"), "Chitra");
    }

    // Both taps of a pair land on one spot, and the count of clicks shows that only the first did
    // something.
    void aSecondTapReachesNeitherTheKeypadNorTheLobby()
    {
        Player asha(hall(), "Asha");
        asha.reachLobby();
        pass(untilSeen);
        QVERIFY(asha.click("btn_main"));
        const QPoint join = asha.middleOf("join_room_btn");
        const QPoint more = asha.middleOf("btn_more");
        const auto tapTwice = [&](QPoint point) {
            asha.heard();
            asha.touch(point);
            asha.touch(point);
            return asha.heard().size();
        };
        // The first tap opens the keypad, and the second falls on the keypad that now lies there.
        QCOMPARE(tapTwice(join), 1);
        QVERIFY(asha.sees("JoinRoomLayer"));
        // No time has passed, yet this digit counts: away from the press that opened the keypad it
        // isn't held back.
        asha.touch(asha.middleOf("button_number_0")); // far from there
        QCOMPARE(asha.textOf("text_number_1"), "0");
        pass(untilSeen);
        // The tap closes the keypad by its surroundings. The button for more lies under that spot
        // and must not open on the second tap.
        QCOMPARE(tapTwice(more), 1); // beside the keypad, which closes it
        QVERIFY(!asha.sees("JoinRoomLayer") && !asha.sees("Panel_Shop"));
        pass(untilSeen);
        asha.touch(more);
        QVERIFY(asha.sees("Panel_Shop"));

        QVERIFY(asha.click("Panel_Shop"));
        pass(untilSeen);
        asha.pressBack();
        asha.touch(asha.middleOf("Panel_Setting")); // at once: he has gone back himself
        QVERIFY(asha.sees("SettingLayer"));
        asha.pressBack();

        QVERIFY(asha.click("btn_club"));
        QCOMPARE(tapTwice(asha.middleOf("Button_Add")), 1);
        QVERIFY(asha.sees("Panel_Tips_Bg"));
        pass(untilSeen);
        // The same with a dialog that is closed by its mask, over the club.
        QCOMPARE(tapTwice(asha.middleOf("Button_Mask")), 1);
        QVERIFY(!asha.sees("Panel_Tips_Bg"));
    }

    // A page and a dialog come in differently, so each has a row.
    void whatHeOpensHimselfCountsSoonButForTheSpotOfThatPress_data()
    {
        QTest::addColumn<QString>("opener");
        QTest::addColumn<QString>("next");
        QTest::newRow("a page") << QString("create_room_btn") << QString("Panel_Minimum/btn_add");
        QTest::newRow("a dialog") << QString("join_room_btn") << QString("button_number_7");
    }
    // What he opens himself may be pressed after 150 ms, but the spot of the opening press rests
    // longer, since a second tap would land there.
    void whatHeOpensHimselfCountsSoonButForTheSpotOfThatPress()
    {
        QFETCH(QString, opener);
        QFETCH(QString, next);
        Player asha(hall(), "Asha");
        asha.reachLobby();
        pass(untilSeen);
        QVERIFY(asha.click("btn_main"));
        const QPoint spot = asha.middleOf(opener);
        QVERIFY(asha.click(opener));
        // The layer is opened once beforehand to learn where its button comes to lie.
        const QPoint there = asha.middleOf(next);
        asha.pressBack();
        pass(untilSeen);

        asha.app().stage().setMotion(1);
        asha.touch(spot);
        // The button has to have reached its place, or the touch below would miss it and prove
        // nothing.
        QVERIFY(waitFor([&] { return asha.sees(next) && asha.middleOf(next) == there; }));
        pass(149ms);
        asha.heard();
        asha.touch(there);
        QCOMPARE(asha.heard(), QStringList());
        // 149 + 1 = 150 ms: the spot of the opening press still rests, while the button elsewhere
        // counts.
        pass(1ms);
        asha.touch(spot);
        QCOMPARE(asha.heard(), QStringList());
        asha.touch(there);
        QCOMPARE(asha.heard().size(), 1);
    }

    // Two pages lie over each other with their arrows on the same spot. Going back is exempt from
    // the rest, so both taps count and close a page each.
    void goesBackTwiceAtOnce()
    {
        Player asha(hall(), "Asha");
        asha.reachLobby();
        for (const char *page : {"MyProfilePart", "SettingPart"})
            QVERIFY(asha.app().getCurrentPart()->openPart(page));
        settle();
        pass(untilSeen);
        const QPoint arrow = asha.middleOf("back_btn");
        asha.heard();
        asha.touch(arrow);
        asha.touch(arrow);
        QCOMPARE(asha.heard(), QStringList({"onCloseClick", "onCloseClick"}));
    }

    // A held key repeats by itself. Only its first press may agree, however long it is held and
    // whatever the button has come to mean.
    void aKeyThatIsHeldDownAgreesOnceAndPressesNothingElse()
    {
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        // Gives the focus to a table button first, so that there is something a held key could
        // wrongly press once the box is gone.
        asha.item("menu_btn")->forceActiveFocus();
        const hall::UserId ben = addApplicant(room, "Ben", 2, 100);
        const hall::UserId chitra = addApplicant(room, "Chitra", 3, 200);
        const auto hold = [&] {
            Stage &window = asha.app().stage();
            QTest::simulateEvent(&window, true, Qt::Key_Space, {}, " ", false);
            for (int repeat = 0; repeat < 3; ++repeat) {
                pass(untilSeen);
                // A repeat is a release and a press, both marked as such. The time moves on before
                // it, so it isn't merely the rest that keeps it from counting.
                QTest::simulateEvent(&window, false, Qt::Key_Space, {}, " ", true);
                QTest::simulateEvent(&window, true, Qt::Key_Space, {}, " ", true);
            }
            QTest::simulateEvent(&window, false, Qt::Key_Space, {}, " ", false);
            settle();
        };
        asha.heard();
        asha.item("btn_agree")->forceActiveFocus();
        hold();
        QCOMPARE(room.state().chipsOf(ben), 100);
        hold(); // the button has another meaning now
        QCOMPARE(room.state().chipsOf(chitra), 0);
        // With the focus set anew the key agrees to Chitra.
        asha.item("btn_agree")->forceActiveFocus();
        hold();
        QCOMPARE(room.state().chipsOf(chitra), 200);
        // The box is gone now, and no table button may answer to the key.
        hold();
        QCOMPARE(asha.heard(), QStringList({"OnClickAgree", "OnClickAgree"}));
    }

    // Pause and start take turns on one spot, so a double tap would undo itself.
    void aSecondTapNeitherUndoesAPauseNorPausesAgain()
    {
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 2);
        addBot(room, "Meera", 1);
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn() && asha.click("menu_btn")); // in his turn no box covers the menu
        for (const auto &[name, other] :
             {std::pair("lang_btn_pause", "lang_btn_start"), {"lang_btn_start", "lang_btn_pause"}}) {
            // The first round pauses and the second starts again. After each second tap the button
            // must still show what the first one brought.
            pass(untilSeen);
            const QPoint button = asha.middleOf(name);
            asha.touch(button);
            QVERIFY(asha.sees(other));
            asha.touch(button);
            QVERIFY(asha.sees(other));
        }
    }

    // Moves in before lead up to the button's first meaning, those in change to its second. When
    // seat 3 packs, two players are left and the side show becomes a show; a look at the cards
    // changes the price; and after moves by seats 2, 3 and 1 the turn is Asha's again.
    void aButtonRestsWhenItComesToMeanSomethingElse_data()
    {
        QTest::addColumn<QString>("button");
        QTest::addColumn<Moves>("before");
        QTest::addColumn<Moves>("change");
        QTest::newRow("side show, show") << "fight_bipai_btn" << Moves{{2, GAME_SEE}, {1, GAME_SEE}}
                                         << Moves{{3, GAME_PACK}};
        QTest::newRow("another price") << "fight_genzhu_btn" << Moves() << Moves{{2, GAME_SEE}};
        QTest::newRow("another turn") << "fight_genzhu_btn" << Moves()
                                      << Moves{{2, GAME_BLIND}, {3, GAME_PUT_IN}, {1, GAME_PACK}};
    }
    // The button stays in its place and only its meaning changes, so a rest tied to a button's
    // appearance wouldn't be enough.
    void aButtonRestsWhenItComesToMeanSomethingElse()
    {
        QFETCH(QString, button);
        QFETCH(Moves, before);
        QFETCH(Moves, change);
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 2);
        addBot(room, "Meera", 1);
        addBot(room, "Tobias", 3);
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn());
        const auto make = [&](const Moves &moves) {
            for (const auto &[seat, operation] : moves)
                act(room, room.state().playerAt(seat), operation);
            // Lets the cards that a move may have turned finish turning before the buttons are
            // used.
            pass(CardPart::flipTime);
        };
        make(before);
        // Lets the rests from the moves so far run out, so that what is left comes from the change
        // alone.
        pass(1s);
        asha.app().stage().setMotion(1);
        const QPoint spot = asha.middleOf(button);
        make(change);
        asha.heard();
        asha.touch(spot);
        QCOMPARE(asha.heard(), QStringList());
        pass(500ms);
        asha.touch(spot);
        QCOMPARE(asha.heard().size(), 1);
    }

    // The look is his own press on another button, but it turns the bet into all in, so the bet
    // rests nevertheless.
    void allInRestsWhenALookBringsIt()
    {
        Player asha(hall(), "Asha");
        // The low minimum lets him sit down with 20 chips, too few for the bet after a look.
        hall::Room &room = openRoom(asha.id, {.minBuyIn = 10});
        asha.settleIn(room, 1, 20);
        addBot(room, "Meera", 2);
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn());
        pass(untilSeen);
        asha.app().stage().setMotion(1);
        const QPoint bet = asha.middleOf("fight_genzhu_btn");
        QVERIFY(asha.click("btn_see_card"));
        pass(CardPart::flipTime);
        QCOMPARE(asha.buttons(), "Pack, All in 20");
        asha.heard();
        asha.touch(bet);
        QCOMPARE(asha.heard(), QStringList());
        pass(500ms);
        asha.touch(bet);
        QCOMPARE(asha.heard(), QStringList("OnBetButtonClick"));
    }

    // The chips come from the hall without a press of his, and the start button takes the place of
    // the one for bringing chips.
    void startRestsWhereBringInWas()
    {
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.enter(room);
        pass(untilSeen);
        QVERIFY(asha.click("btn_sit_down1"));
        // Leaves the dialog but keeps the seat, so the button for bringing chips is shown.
        asha.pressBack();
        pass(untilSeen);
        const QPoint spot = asha.middleOf("bringin_btn");
        room.grantChips(asha.id, 1000);
        settle();
        QVERIFY(asha.sees("startgame_btn"));
        asha.heard();
        asha.touch(spot);
        QCOMPARE(asha.heard(), QStringList());
        pass(untilSeen);
        asha.touch(spot);
        QCOMPARE(asha.heard(), QStringList("OnStartGameButtonClick"));
    }

    // The page opens at once, but its disband button comes only with the distances, a second later
    // and without a press.
    void disbandRestsWhenItComesWithTheDistances()
    {
        Player asha(hall(), "Asha");
        asha.enter(openRoom(asha.id, {.checksLocation = true}));
        pass(untilSeen);
        hall().levers().delay(TableCommands::MSG_SHOW_PLAYER_DISTANCE, 1s);
        QVERIFY(asha.click("gps_btn") && !asha.sees("dissove2_btn"));
        pass(1s);
        const QPoint disband = asha.middleOf("dissove2_btn");
        asha.heard();
        asha.touch(disband);
        QCOMPARE(asha.heard(), QStringList());
        pass(untilSeen);
        asha.touch(disband);
        QCOMPARE(asha.heard(), QStringList("DissolveClick"));
    }

    // The click on OK raises another question in the same box. Since okdeactivate is false the box
    // stays, and the same button now answers the new question.
    void aSecondTapAnswersNoQuestionThatTheFirstHasRaised()
    {
        Player asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        pass(untilSeen);
        QPointer<TipsPart> box;
        // Runs inside the click on the first question. It holds box by reference because the box
        // is made only below.
        const auto raise = [&box] { box->setInfo({.left_click = [] {}, .okdeactivate = false}); };
        box = qobject_cast<TipsPart *>(
            asha.table().openPart(PanelId::TipBox, TipsInfo{.left_click = raise, .okdeactivate = false}));
        settle();
        pass(untilSeen);
        const QPoint ok = asha.middleOf("ok_btn_2");
        asha.heard();
        asha.touch(ok);
        asha.touch(ok);
        QCOMPARE(asha.heard(), QStringList("OnOKButtonClick"));
    }

    // The bet button counts as soon as the turn has come, so that no time of it is lost. What lay
    // under the menu rests, because a tap meant for the menu could still land there.
    void theOwnTurnCountsFromItsFirstMomentButWhereAPanelLay()
    {
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        addBot(room, "Meera", 5);
        pass(untilSeen);
        const QPoint head = asha.middleOf("btn_head_info5");
        QVERIFY(asha.click("menu_btn"));
        act(room, asha.id, GAME_START);
        asha.app().stage().setMotion(1);
        QVERIFY(asha.awaitTurn());
        // This touch closes the menu and must not also open the player's details beneath it.
        asha.touch(head);
        QVERIFY(!asha.sees("TableMenuNode") && !asha.sees("SmallUserInfoLayer"));
        asha.heard();
        asha.touch(asha.middleOf("fight_genzhu_btn"));
        QCOMPARE(asha.heard(), QStringList("OnBetButtonClick"));
        pass(500ms);
        asha.touch(head);
        QVERIFY(asha.sees("SmallUserInfoLayer"));
    }

    // One button means "Try again" and then "Buy", so it alone rests; the goods beside it can be
    // chosen at once.
    void onlyBuyRestsWhenTheOffersCome()
    {
        Player asha(hall(), "Asha");
        QVERIFY(asha.awaitWebReplies());
        asha.enter(openRoom(asha.id));
        pass(untilSeen);
        hall().webLevers().failWithStatus(goods, 500);
        QVERIFY(asha.click("btn_store") && asha.awaitWebReplies());
        QCOMPARE(asha.textOf("lang_btn_recharge"), "Try again");
        asha.shot("no_offers");
        pass(untilSeen);
        hall().webLevers().release(goods);
        QVERIFY(asha.click("lang_btn_recharge") && asha.awaitWebReplies());
        QCOMPARE(asha.textOf("lang_btn_recharge"), "Buy");

        const int orders = hall().webLevers().count(androidOrder);
        const QPoint buy = asha.middleOf("lang_btn_recharge");
        // Falls into the rest. The unchanged count of orders below shows that nothing was bought.
        asha.touch(buy);
        asha.touch(asha.middleOf("btn_goods3"));
        QVERIFY(asha.isChecked("btn_goods3") && asha.awaitWebReplies());
        QCOMPARE(hall().webLevers().count(androidOrder), orders);
        pass(untilSeen);
        asha.touch(buy);
        QVERIFY(asha.awaitWebReplies());
        QCOMPARE(hall().webLevers().count(androidOrder), orders + 1);
    }

    // The rows are first shown from an earlier list. A second later the price on the same spot
    // becomes 99, which he hasn't seen yet.
    void theShopsRowsRestWhenOthersComeAndAfterEachOrder()
    {
        Player asha(hall(), "Asha");
        asha.reachLobby();
        pass(untilSeen);
        QVERIFY(asha.awaitWebReplies() && asha.click("btn_more"));
        pass(untilSeen);
        const int asked = hall().webLevers().count(goods);
        hall().webLevers().replyWith(goods, {.body = R"({"err_code":0,"list":[{"id":1,"price":99}]})", .delay = 1s});
        QVERIFY(asha.click("Panel_Shop") && waitFor([&] { return hall().webLevers().count(goods) > asked; }));
        const QPoint price = asha.middleOf("good_1/price_btn");
        pass(1s);
        QVERIFY(asha.awaitWebReplies() && asha.reads("₹ 99"));
        asha.heard();
        asha.touch(price);
        QCOMPARE(asha.heard(), QStringList());
        pass(untilSeen);
        asha.touch(price);
        QCOMPARE(asha.heard(), QStringList("buyCoin"));
        QVERIFY(asha.awaitWebReplies());
        // The end of the order makes the row rest again, so a late second tap doesn't buy twice.
        asha.touch(price); // the order has ended meanwhile
        QCOMPARE(asha.heard(), QStringList());
    }

    // The rest is counted from the press that closes the sheet, not from its opening, and a press
    // during the rest doesn't lengthen it.
    void aSideSheetLeavesItsRestFromThePressThatClosesIt()
    {
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        addBot(room, "Meera", 2);
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn());
        const QPoint pack = asha.middleOf("fight_giveup_btn"); // beside the sheet
        asha.app().stage().setMotion(1);
        QVERIFY(asha.click("btn_lash_record"));
        // The sheet itself has to be done resting, or the touch beside it wouldn't close it.
        pass(500ms);
        asha.touch(pack);
        QCOMPARE(asha.heard().last(), "CloseClick");
        // 499 ms after the closing press the button still rests; at 500 ms it counts.
        pass(499ms);
        asha.touch(pack);
        QCOMPARE(asha.heard(), QStringList());
        pass(1ms);
        asha.touch(pack);
        QCOMPARE(asha.heard(), QStringList("OnGiveupButtonClick"));
    }

    // One finger holds a button while another opens the menu. The button comes up at once, and the
    // first finger's lift opens nothing.
    void aButtonUnderAFingerComesUpWhenAnotherOpensAPage()
    {
        Player asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        pass(untilSeen);
        asha.press(asha.middleOf("record_btn"));
        QVERIFY(asha.item("record_btn")->property("down").toBool());
        asha.touch(asha.middleOf("menu_btn"), 1);
        QVERIFY(asha.isOpen(PanelId::Menu));
        QVERIFY(!asha.item("record_btn")->property("down").toBool());
        asha.lift();
        QVERIFY(!asha.isOpen(PanelId::RoomRecord));
    }

    // A question and a lost connection leave a rest behind them. The spinner doesn't, so the table
    // answers at once when it goes.
    void noFingerReachesWhatLiesUnderAModalLayer_data()
    {
        QTest::addColumn<QString>("layer");
        QTest::addColumn<bool>("leavesRest");
        QTest::newRow("a question") << "LBTipsPart" << true;
        QTest::newRow("the spinner") << "LBLoadingPart" << false;
        QTest::newRow("a lost connection") << "LoadingOfflinePart" << true;
    }
    // Tries a finger that was down before the layer came, and one that comes down while another
    // already rests on the layer.
    void noFingerReachesWhatLiesUnderAModalLayer()
    {
        QFETCH(QString, layer);
        QFETCH(bool, leavesRest);
        Player asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        addBot(room, "Meera", 2);
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn());
        pass(untilSeen);
        const QPoint bet = asha.middleOf("fight_genzhu_btn");
        const QPoint cloth = asha.pointIn("TableScene", 0.5, 0.02);
        asha.heard();

        asha.press(bet, 2); // which is still down when the layer comes
        QPointer<PartBase> cover = asha.table().openPart(layer);
        settle();
        asha.lift(2);
        pass(untilSeen);
        // One finger lies on an empty part of the cloth while a second one touches the bet, since
        // a layer that stops only the first would let the second through.
        asha.press(cloth);
        asha.touch(bet, 1);
        asha.lift();
        QCOMPARE(asha.heard(), QStringList());

        cover->deactivate();
        // Without a rest this touch would count, so the spinner's row goes straight to the last
        // one.
        if (leavesRest) {
            asha.touch(bet);
            QCOMPARE(asha.heard(), QStringList());
            pass(untilSeen);
        }
        asha.touch(bet);
        QCOMPARE(asha.heard(), QStringList("OnBetButtonClick"));
    }
};

QTEST_MAIN(UnseenPressesTest)
#include "UnseenPressesTest.moc"
