/*
 * Plays the table's asking panels by taps and drags, then checks both what a guest sees and what
 * the room has stored. The tests open a room in the hall, bring in one or more PanelGuest objects
 * and bots, and mix the guests' clicks with act() calls for moves made without a panel. Time moves
 * on by pass() and passUntil(), so countdowns can be checked to the second. The order of steps
 * matters: many tests place an event just before or after a turn, a settlement or another message,
 * and check that no dialog appears or vanishes at the wrong moment.
 */
#include "PanelGuest.h"
#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"

using namespace RoomConfig;
using namespace TableCommands;

/// Bring-in, approval, menu and the room's result.
class DialogsTest : public AtTable {
    Q_OBJECT

    static QString chosen(PanelGuest &guest) { return guest.textOf("lang_lb_need_bringin_coin"); }
    // The slider's value is the index of a stop and not an amount: 200 is stop 1 and 1,000 is stop
    // 4.
    static int stop(PanelGuest &guest) { return guest.item("Slider_bringin_value")->property("value").toInt(); }
    static bool choose(PanelGuest &guest, const QString &line)
    {
        // The menu button is pressed only while `order_bg` is not on show, so this also works with
        // the menu already open. One failed click makes the whole call false.
        return (guest.sees("order_bg") || guest.click("menu_btn")) && guest.click(line);
    }

private slots:
    void iconsAndSliderChooseTheAmount()
    {
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        QVERIFY(asha.click("btn_sit_down1"));
        QCOMPARE(chosen(asha), "Buy-in 100");
        QVERIFY(asha.isChecked("btn_bringin1"));
        QCOMPARE(asha.textOf("lang_lb_my_money"), "my coin:100,000");
        pass(12s);
        // The seat is kept for 60 s from sitting down: 60 − 12 = 48.
        QCOMPARE(asha.textOf("seat_kept"), "Seat kept for 48 s");

        QVERIFY(asha.click("btn_bringin3"));
        QCOMPARE(chosen(asha), "Buy-in 1,000");
        QCOMPARE(stop(asha), 4);

        asha.drag(asha.pointIn("Slider_bringin_value", 0.94, 0.6), asha.pointIn("Slider_bringin_value", 0.55, 0.6));
        // With the finger still down the text keeps the old amount; only lift() settles on the new
        // stop.
        QCOMPARE(chosen(asha), "Buy-in 1,000");
        asha.lift();
        QCOMPARE(chosen(asha), "Buy-in 300");
        // 300 lies between the icons for 200 and 1,000, and the upper one stays checked. An icon
        // thus covers more than its own amount.
        QVERIFY(asha.isChecked("btn_bringin3"));

        QVERIFY(asha.click("btn_bringin2"));
        QCOMPARE(stop(asha), 1);
        QVERIFY(asha.isChecked("btn_bringin2") && !asha.isChecked("btn_bringin3"));
        QVERIFY(asha.click("lang_btn_bringin"));
        QVERIFY(!asha.sees("BringInLayer"));
        QCOMPARE(asha.chips(), "200");
        QCOMPARE(asha.audio().timesPlayed(Sound::BuyInAsked), 1);
    }

    void theCallForChipsDisturbsNobodyWhoIsChoosingAndTellsTheTimeRight()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id, {.minBuyIn = 10});
        asha.settleIn(room, 2, 15);
        addBot(room, "Ben", 1);
        // Ben's flush beats Asha's pair, so she loses a hand that she began with 15 chips and is
        // asked to buy in again.
        hall().rooms().giveNextDeal({{1, flush}, {2, pair}});
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn() && asha.click("fight_genzhu_btn"));
        // She opens the dialog herself before the hall's call has come, so it shows no countdown
        // yet.
        QVERIFY(passUntil([&] { return asha.click("bringin_btn"); }));
        QVERIFY(asha.click("btn_bringin3") && !asha.sees("seat_kept"));

        QVERIFY(passUntil([&] { return asha.sees("seat_kept"); })); // the settlement has held the call back
        // The call adds its countdown to the open dialog and must leave her choice of 1,000 alone.
        QCOMPARE(chosen(asha), "Buy-in 1,000");
        // The call was held back, so part of the time may be gone when it shows. The test
        // therefore takes the seconds that the dialog itself claims, stops one short of them and
        // then steps over the end: she must lose the seat exactly there.
        pass(std::chrono::seconds(asha.table().buyIn()->secondsLeft() - 1));
        QVERIFY(asha.table().seats()->isSeated());
        pass(1s);
        QVERIFY(!asha.table().seats()->isSeated());
    }

    void aYesThatOvertakesASecondApplicationSavesTheSeat()
    {
        PanelGuest asha(hall(), "Asha");
        // Somebody else owns the room, so Asha's buy-in has to wait for his yes.
        const hall::UserId owner = hall().accounts().createBot().id;
        hall::Room &room = openRoom(owner);
        hall().rooms().enter(owner, room.number());
        asha.enter(room);
        QVERIFY(asha.click("btn_sit_down1"));
        asha.apply(100);
        pass(1s);
        const int calls = asha.audio().timesPlayed(Sound::BuyInNeeded);
        // Applies for 200 past the dialog, while the 100 are still unanswered. No settle() stands
        // between this and the owner's answer, so his yes is still for the 100.
        asha.table().buyIn()->OnOpenBringInPay(200);
        room.answerBuyIn(owner, asha.id, true);
        settle();
        // The yes pays out the first application, and the second stays open at 200. As she has
        // chips now, neither the dialog nor its sound may call for more.
        QCOMPARE(asha.chips(), "100");
        QCOMPARE(room.appliedFor(asha.id), 200);
        QCOMPARE(asha.audio().timesPlayed(Sound::BuyInNeeded), calls);
        QVERIFY(!asha.sees("BringInLayer"));
        QVERIFY(asha.click("ok_btn") && asha.click("top_up_btn"));
        QVERIFY(asha.sees("BringInLayer") && !asha.sees("seat_kept"));
        // A second has passed since the first application, so a count begun there would read 59.
        // 60 shows that the second one has a count of its own.
        QCOMPARE(asha.at(1, "left_time_text"), "60");
    }

    void anAmountOverTheLimitIsRefusedAfterTheDialogHasClosed()
    {
        PanelGuest asha(hall(), "Asha");
        asha.settleIn(openRoom(asha.id, {.maxBuyIn = 200}), 1, 100);
        // The room's limit also caps the icons: the third stands for 200 here, not for 1,000.
        QVERIFY(asha.click("top_up_btn") && asha.click("btn_bringin3"));
        QVERIFY(asha.isChecked("btn_bringin2")); // the same amount
        QVERIFY(asha.click("lang_btn_bringin"));
        QVERIFY(!asha.sees("BringInLayer"));
        // 200 alone would fit the limit, but with the 100 she holds it makes 300. The refusal
        // comes without a request to the hall.
        QCOMPARE(asha.box(), "Exceeding the upper limit");
        QCOMPARE(countRequests(GAME_BUY_IN), 0);

        QVERIFY(asha.click("ok_btn") && asha.click("top_up_btn"));
        // The refused amount is not remembered; the dialog starts at 100 again.
        QCOMPARE(chosen(asha), "Buy-in 100");
    }

    void theOwnerAgreesToOneAndRefusesAnother()
    {
        PanelGuest asha(hall(), "Asha"), ben(hall(), "Ben"), chitra(hall(), "Chitra");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        ben.enter(room);
        chitra.enter(room);

        QVERIFY(ben.click("btn_sit_down2") && ben.click("btn_bringin3") && ben.click("lang_btn_bringin"));
        QCOMPARE(asha.textOf("apply_player_name"), "Ben");
        QCOMPARE(asha.textOf("apply_player_id"), QString("ID: %1").arg(ben.id));
        QCOMPARE(asha.textOf("lang_lb_want_to_buy"), "Want to buy-in 1,000 coins");
        QVERIFY(!asha.sees("btn_right"));
        QVERIFY(!chitra.sees("RoomManageLayer"));

        QVERIFY(chitra.click("btn_sit_down3") && chitra.click("lang_btn_bringin"));
        QCOMPARE(asha.textOf("page_txt"), "1/2");
        QVERIFY(!asha.click("btn_left"));
        QVERIFY(asha.click("btn_right"));
        QCOMPARE(asha.textOf("apply_player_name"), "Chitra");
        QVERIFY(asha.click("btn_refuse"));
        QCOMPARE(chitra.box(), "President refused");

        // The answered application leaves the list, and the panel turns to the one that remains.
        QCOMPARE(asha.textOf("apply_player_name"), "Ben");
        QVERIFY(asha.click("btn_agree"));
        QCOMPARE(ben.box(), "President agreed");
        QCOMPARE(ben.chips(), "1,000");
        QVERIFY(!asha.sees("RoomManageLayer"));
        QCOMPARE(asha.item("menu_btn")->property("badge"), 0);
    }

    // A list can arrive behind the owner's own dialog in two ways: sent because somebody applies,
    // or asked for earlier and still outstanding.
    void anApplicationWaitsUntilTheOwnerHasBroughtHisOwnChips_data()
    {
        QTest::addColumn<bool>("hasAsked");
        QTest::newRow("it comes by itself") << false;
        QTest::newRow("the list that he has asked for is late") << true;
    }
    void anApplicationWaitsUntilTheOwnerHasBroughtHisOwnChips()
    {
        QFETCH(bool, hasAsked);
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1, 100);
        if (hasAsked) {
            // The hall drops the next operation, so her request for the list is still unanswered
            // when the top-up dialog opens.
            hall().levers().ignore(MSG_GAME_GAME_OPERTAION, 1);
            QVERIFY(choose(asha, "lang_btn_room_management"));
        }
        QVERIFY(asha.click("top_up_btn"));
        const hall::UserId ben = addApplicant(room, "Ben", 2, 100);
        // The list has to wait, or it would cover the dialog in which she is choosing.
        QVERIFY(!asha.sees("RoomManageLayer"));
        QVERIFY(asha.click("lang_btn_bringin"));
        QCOMPARE(asha.chips(), "200");
        // Closing her own dialog lets the waiting panel in, so `btn_agree` is there without
        // another click.
        QVERIFY(asha.click("btn_agree"));
        QCOMPARE(room.state().chipsOf(ben), 100);
    }

    void aNewListStaysWithTheApplicantOnShow()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addApplicant(room, "Ben", 2, 100);
        const hall::UserId chitra = addApplicant(room, "Chitra", 3, 200);
        QVERIFY(asha.click("btn_right"));

        // Chitra is on page 2 of 2. Dev comes in behind her, which makes it 2 of 3, and when Ben
        // leaves she moves up to 1 of 2. The panel must follow the person and not the page number,
        // or the owner would answer the wrong applicant.
        addApplicant(room, "Dev", 4, 300);
        QCOMPARE(asha.textOf("page_txt"), "2/3");
        room.leave(ben);
        QCOMPARE(asha.textOf("page_txt"), "1/2");
        QCOMPARE(asha.textOf("apply_player_name"), "Chitra");
        QVERIFY(asha.click("btn_agree"));
        QCOMPARE(room.state().chipsOf(chitra), 200);
        QCOMPARE(asha.textOf("apply_player_name"), "Dev");
    }

    void theOwnerReadsWhatIsAskedForNowAlsoWhileAHandIsSettled()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addBot(room, "Ben", 2);
        act(room, asha.id, GAME_START);
        pass(5s);
        const hall::UserId chitra = addApplicant(room, "Chitra", 3, 900);
        // The new application replaces the old one: the owner must read 100, neither the first 900
        // nor the sum of 1,000.
        act(room, chitra, GAME_BUY_IN, 100);
        QCOMPARE(asha.textOf("lang_lb_want_to_buy"), "Want to buy-in 100 coins");
        act(room, ben, GAME_PACK);
        QVERIFY(asha.table().hand()->isSettling());
        act(room, chitra, GAME_BUY_IN, 900);
        // The settlement holds back a call for chips, but a changed amount must show at once.
        // Otherwise the owner would agree to a sum that is no longer asked for.
        QCOMPARE(asha.textOf("lang_lb_want_to_buy"), "Want to buy-in 900 coins");
    }

    void whomTheOwnerHasAnsweredIsInNoOlderList()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addApplicant(room, "Ben", 2, 100);
        const hall::UserId chitra = addBot(room, "Chitra", 3, 0);
        hall().accounts().addGold(chitra, 200);
        // With the hall frozen, her answer and Chitra's application are both under way, so the
        // list that reports Chitra may still name Ben.
        hall().levers().freeze();
        QVERIFY(asha.click("btn_agree"));
        act(room, chitra, GAME_BUY_IN, 200); // crosses the answer
        hall().levers().freeze(false);
        settle();
        QCOMPARE(room.state().chipsOf(ben), 100);
        // Ben has been answered, so an older list must not bring him back.
        QCOMPARE(asha.table().incomingBuyIns()->count(), 1);
        QCOMPARE(asha.textOf("apply_player_name"), "Chitra");

        pass(1s);
        // He is not shut out for good: a fresh application counts again and makes a second page.
        act(room, ben, GAME_BUY_IN, 100); // for more
        QCOMPARE(asha.textOf("page_txt"), "1/2");
    }

    void theRedSpotMeansThatApplicationsWait()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addApplicant(room, "Ben", 2, 100);
        QVERIFY(asha.click("RoomManageLayer/close_btn"));
        act(room, ben, GAME_BUY_IN, 100); // once more
        QVERIFY(asha.click("RoomManageLayer/close_btn"));
        // The badge counts applicants and not applications: Ben has asked twice, and it says 1.
        QCOMPARE(asha.item("menu_btn")->property("badge"), 1);

        QVERIFY(asha.click("menu_btn") && asha.sees("redSpotFlagInside"));
        QVERIFY(asha.click("lang_btn_room_management") && asha.click("btn_agree"));
        QVERIFY(asha.click("menu_btn") && !asha.sees("redSpotFlagInside"));
        QVERIFY(asha.click("lang_btn_room_management"));
        QCOMPARE(asha.box(), "Nothing");
    }

    void aListAskedForBeforeTheOwnTurnComesAfterIt()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const hall::UserId ben = addBot(room, "Ben", 2);
        act(room, asha.id, GAME_START);
        const hall::UserId chitra = addApplicant(room, "Chitra", 3, 100);
        pass(5s);
        // Chitra's application has opened the panel by itself. It has to go first, so that below
        // only the list asked for can bring it back.
        QVERIFY(asha.click("RoomManageLayer/close_btn"));
        hall().levers().ignore(MSG_GAME_GAME_OPERTAION, 1);
        QVERIFY(choose(asha, "lang_btn_room_management"));
        // Ben's move gives Asha the turn while her request is still unanswered.
        act(room, ben, GAME_BLIND);

        hand_pb::PlayerBuyInInfoResp list;
        list.add_playerbuyins()->set_playerindex(chitra);
        push(asha, MSG_BUY_IN_INFO, list);
        QVERIFY(!asha.sees("RoomManageLayer"));
        // The list was held back during her turn and appears as soon as she has played.
        QVERIFY(asha.click("fight_genzhu_btn") && asha.sees("RoomManageLayer"));
    }

    void aListThatHeHasClosedInHisTurnStaysClosed()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 2);
        addBot(room, "Ben", 1);
        act(room, asha.id, GAME_START);
        QVERIFY(asha.awaitTurn());
        addApplicant(room, "Chitra", 3, 100);
        QVERIFY(!asha.sees("RoomManageLayer"));
        // Opening the list herself settles what was waiting, so the end of her turn must not open
        // it a second time.
        QVERIFY(choose(asha, "lang_btn_room_management") && asha.click("RoomManageLayer/close_btn"));
        QVERIFY(asha.click("fight_genzhu_btn"));
        QVERIFY(!asha.sees("RoomManageLayer"));
    }

    void onlyTheOwnerManagesTheRoom()
    {
        PanelGuest asha(hall(), "Asha"), ben(hall(), "Ben");
        hall::Room &room = openRoom(asha.id);
        // Asha owns the room without sitting, and Ben sits without owning it, so each line shows
        // on which of the two it depends.
        asha.enter(room);
        ben.settleIn(room, 2);
        QVERIFY(asha.click("menu_btn") && ben.click("menu_btn"));
        for (const char *line : {"lang_btn_room_management", "lang_btn_pause", "lang_btn_disband_room"})
            QVERIFY2(asha.sees(line) && !ben.sees(line), line);

        QVERIFY(!asha.click("lang_btn_standup")); // she has no seat
        QVERIFY(ben.click("lang_btn_standup"));
        QVERIFY(!ben.sees("order_bg"));
        QCOMPARE(room.state().playerAt(2), 0U);

        asha.tap(asha.pointIn("TableScene", 0.5, 0.95));
        QVERIFY(!asha.sees("order_bg"));
    }

    void thePauseLineFollowsTheRoom()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        act(room, asha.id, GAME_START);
        QVERIFY(choose(asha, "lang_btn_pause"));
        QCOMPARE(asha.box(), "Game Pause");
        // The menu has stayed open under the notice, and its pause line has turned into the start
        // line.
        QVERIFY(asha.click("ok_btn") && asha.click("lang_btn_start"));
        QVERIFY(!room.state().isPaused && asha.sees("lang_btn_pause"));

        act(room, asha.id, GAME_PAUSE); // not by this menu
        // The line follows the room's state and not the last click in this menu.
        QVERIFY(asha.sees("lang_btn_start") && !asha.sees("lang_btn_pause"));
    }

    void aPauseTakesNoOtherNoticeAway()
    {
        PanelGuest asha(hall(), "Asha"), ben(hall(), "Ben");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        ben.enter(room);
        room.sit(ben.id, 2);
        ben.apply(100);
        act(room, asha.id, GAME_START);
        room.answerBuyIn(asha.id, ben.id, false);
        // Pausing and resuming must neither replace the refusal on Ben's screen nor close it in
        // place of the pause's own notice.
        for (const int operation : {GAME_PAUSE, GAME_START}) {
            act(room, asha.id, operation);
            QCOMPARE(ben.box(), "President refused");
        }
        QVERIFY(ben.reads("Game Pause") && ben.click("ok_btn"));
        act(room, asha.id, GAME_PAUSE);
        QCOMPARE(ben.box(), "Game Pause");
        // GAME_START also ends a pause, and then takes away the notice that the pause has put up.
        act(room, asha.id, GAME_START);
        QCOMPARE(ben.box(), "");
    }

    void theSwitchesMuteAndAreKept()
    {
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        // This line switches the music and `lang_btn_room_voice` the effects, each without
        // touching the other.
        QVERIFY(choose(asha, "lang_btn_room_sound"));
        QCOMPARE(asha.audio().musicVolume, 0);
        QVERIFY(asha.audio().effectVolume > 0);

        asha.tap(asha.pointIn("lang_btn_room_voice", 0.85, 0.5)); // on the switch itself
        QCOMPARE(asha.audio().effectVolume, 0);
        // Turns the effects on again, so that one switch is on and the other off at the restart.
        // Two equal values could not show that each is kept separately.
        QVERIFY(asha.click("lang_btn_room_voice"));
        asha.restart();
        QCOMPARE(asha.audio().effectVolume, 1);
        QCOMPARE(asha.audio().musicVolume, 0);
    }

    void theRuleLineSaysThatItIsNotOpen()
    {
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        QVERIFY(choose(asha, "lang_btn_game_rule"));
        QCOMPARE(asha.box(), "Functions are not open");
        QVERIFY(asha.click("ok_btn") && asha.sees("order_bg"));
    }

    void quitAsksWhoeverSits()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        QVERIFY(choose(asha, "lang_btn_exit_room") && asha.click("cancel_btn"));
        QCOMPARE(asha.scene(), "TablePart");
        QVERIFY(asha.click("lang_btn_exit_room") && asha.item("ok_btn")->property("danger").toBool());
        QVERIFY(asha.click("ok_btn"));
        QCOMPARE(asha.scene(), "PlatformLobbyPart");
        QVERIFY(!room.state().member(asha.id));
    }

    void disbandingShowsEverybodyTheResultAndTheWayOut()
    {
        PanelGuest asha(hall(), "Asha"), ben(hall(), "Ben");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        ben.settleIn(room, 2);
        act(room, asha.id, GAME_START);
        QVERIFY(passUntil([&] { return room.state().actor() != 0; }));
        act(room, ben.id, GAME_PACK);
        QVERIFY(passUntil([&] { return !room.state().records.empty(); }));

        ben.pressBack();
        // The question stays unanswered, so the result finds it open and has to clear it away, as
        // it does with Asha's menu.
        QCOMPARE(ben.box(), "If you quit right now，will be seen as packed");
        QVERIFY(choose(asha, "lang_btn_disband_room"));
        QVERIFY(passUntil([&] { return asha.sees("VipOverLayer") && ben.sees("VipOverLayer"); }));
        QCOMPARE(ben.rows("result_panel", {"number_text", "name_txt", "score_txt"}),
                 QStringList({"No.1 Asha +10", "No.2 Ben −10"}));
        QVERIFY(!asha.sees("order_bg"));
        QCOMPARE(ben.box(), "");

        QVERIFY(asha.click("back_btn"));
        ben.pressBack();
        QCOMPARE(asha.scene(), "PlatformLobbyPart");
        QCOMPARE(ben.scene(), "PlatformLobbyPart");
    }

    void aLongResultScrollsToItsLastRow_data()
    {
        QTest::addColumn<int>("players");
        QTest::newRow("eight") << 8;
        QTest::newRow("twelve") << 12;
    }
    void aLongResultScrollsToItsLastRow()
    {
        QFETCH(int, players);
        PanelGuest asha(hall(), "Asha");
        asha.enter(openRoom(asha.id));
        hand_pb::EndCountDataNotify end;
        // The score equals the row number, so the last of 12 rows must read +12. A list sorted
        // with the highest score first would fail here.
        for (int number = 1; number <= players; ++number)
            end.add_pcontdataarray()->set_score(number);
        push(asha, MSG_GAMEEND_NOTIFY, end);
        // The same notice once more must replace the rows and not add to them.
        push(asha, MSG_GAMEEND_NOTIFY, end);
        QCOMPARE(asha.item("result_list")->property("count"), players);

        asha.drag(asha.pointIn("result_list", 0.5, 0.95), asha.pointIn("result_list", 0.5, 0.05));
        asha.lift();
        const QString last = QString("result_panel%1").arg(players);
        QCOMPARE(asha.textOf(last + "/score_txt"), QString("+%1").arg(players));
        // A point near the row's lower end must not lie below the list's lower edge, or the last
        // row would still be cut after scrolling.
        QVERIFY(asha.pointIn(last, 0.5, 0.9).y() <= asha.pointIn("result_list", 0.5, 1).y());
        QVERIFY(asha.click("back_btn"));
        QCOMPARE(asha.scene(), "PlatformLobbyPart");
    }
};

QTEST_MAIN(DialogsTest)
#include "DialogsTest.moc"
