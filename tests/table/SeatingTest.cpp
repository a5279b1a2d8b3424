/*
 * Plays whole scenarios of a card room through test clients that click, read texts and check
 * panels, against a hall that holds the rooms and accounts. A scenario usually opens a room, seats
 * guests or bots, then lets time pass and compares what each client shows with what the server
 * side knows. The hall's levers ignore, delay or freeze traffic and count requests, so lost and
 * late answers can be told from prompt ones. Some scenarios push hand-made messages straight to
 * one client, to reach orders of events that the room itself would not easily produce.
 */
#include "AtTable.h"

#include "device/audio/AudioManager.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_poker_message.pb.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "net/SocketManager.h"
#include "panels/PanelGuest.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "support/RoomSteps.h"
#include "zhajinhua_message.pb.h"

#include <QClipboard>
#include <QTemporaryFile>

using namespace RoomConfig;
using namespace TableCommands;

/// From entering a room to its end: seats, chips, start, pause and the ways out.
class SeatingTest : public AtTable {
    Q_OBJECT

private slots:
    // Takes the long way in, through the lobby and the create-room dialog, where the other
    // scenarios open a room directly. Four bots fill the table, and the fixed seed keeps their
    // play repeatable.
    void aStrangerIsLedFromTheDoorToHandAfterHand()
    {
        hall().rooms().setBotsPerRoom(4);
        hall().rooms().seed(1);
        TestClient me(hall());
        // A button may appear only when his turn comes round, so the click is retried until it
        // succeeds or five minutes have gone by.
        const auto press = [&](const QString &button) { return passUntil([&] { return me.click(button); }, 5min); };
        me.reachLobby();
        QVERIFY(openCreateRoom(me) && me.click("start_now"));
        QVERIFY(passUntil([&] { return me.textOf("guidance") == "Choose a seat"; }));
        me.shot("visitor");

        // Sitting down opens the buy-in layer by itself. Going back from there closes only the
        // layer: he keeps the seat without chips, and bringin_btn opens the layer again.
        QVERIFY(me.click("btn_sit_down3"));
        QVERIFY(me.sees("BringInLayer"));
        me.pressBack();
        me.shot("needs_chips");
        QVERIFY(me.click("bringin_btn") && me.click("lang_btn_bringin"));
        QVERIFY(passUntil([&] { return me.textOf("headline") == "Ready to start"; }));
        me.shot("ready");

        QVERIFY(me.click("startgame_btn"));
        QCOMPARE(me.textOf("gamestate_tips"), "Game Start");
        // He looks at his cards and gives up each time, so every round also proves that the next
        // hand starts without the owner pressing start again.
        for (int hand = 0; hand < 3; ++hand)
            QVERIFY(press("btn_see_card") && press("fight_giveup_btn"));
    }

    // A seated client turns the table so that its own seat is shown at position 1, while a visitor
    // sees the real numbers. With five seats the position is (seat - own + 5) % 5 + 1: for b in
    // seat 4, Amina in seat 2 is at (2 - 4 + 5) % 5 + 1 = 4.
    void playersSeeEachOtherComeAndGo()
    {
        Guest a(hall(), "Amina"), watcher(hall(), "Wen");
        // The name carries markup and a format specifier, so the comparison below fails if a label
        // interprets it as either instead of showing it literally.
        PanelGuest b(hall(), "<b>%s</b>");
        hall::Room &room = openRoom(a.id);
        // The list type is spelled out because &a and &b are pointers to different classes, from
        // which no common element type could be deduced.
        for (Guest *guest : std::initializer_list<Guest *>{&a, &b, &watcher})
            guest->enter(room);
        QVERIFY(a.click("btn_sit_down2"));
        QVERIFY(b.click("btn_sit_down4"));
        QCOMPARE(a.at(3, "name"), "<b>%s</b>");
        QCOMPARE(b.at(4, "name"), "Amina");
        QCOMPARE(watcher.at(2, "name"), "Amina");
        QCOMPARE(a.at(3, "waiting"), "waiting");
        QCOMPARE(a.at(2, "name"), "");
        QVERIFY(!a.click("btn_sit_down2")); // he has a seat
        QVERIFY(watcher.click("btn_head_info4"));
        QVERIFY(watcher.isOpen(PanelId::PlayerCard));

        b.table().seating()->OnStandUpButtonClick();
        QCOMPARE(watcher.at(4, "name"), "Sit here");
        QVERIFY(!b.isOpen(PanelId::BringIn));
        // Position 2 in a view turned to seat 4 is seat 5, which is why the room is asked for
        // playerAt(5) next.
        QVERIFY(b.click("btn_sit_down2")); // the table is still turned to seat 4
        QCOMPARE(room.state().playerAt(5), b.id);

        // The layer has to be closed first, so that going back is aimed at the room and raises the
        // question. Cancelling keeps him at the table; only confirming leaves and frees seat 5 for
        // the others.
        QVERIFY(b.click("BringInLayer/close_btn"));
        b.pressBack();
        QCOMPARE(b.box(), "If you quit right now，will be seen as packed");
        QVERIFY(b.click("cancel_btn"));
        QCOMPARE(b.scene(), "TablePart");
        b.pressBack();
        QVERIFY(b.click("ok_btn"));
        QCOMPARE(b.scene(), "PlatformLobbyPart");
        QCOMPARE(watcher.at(5, "name"), "Sit here");

        watcher.pressBack(); // without a seat there is no question
        QCOMPARE(watcher.scene(), "PlatformLobbyPart");
        QVERIFY(!hall().rooms().roomOf(watcher.id));
    }

    // The client must treat the seat as given up from the moment of the request. The answer is
    // made to fail here, yet a second call sends nothing and going back leads to the lobby without
    // the question that a seated player gets.
    void standingUpCountsBeforeTheEcho()
    {
        Guest me(hall(), "Ishaan");
        me.settleIn(openRoom(me.id), 1);
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        me.table().seating()->OnStandUpButtonClick();
        me.table().seating()->OnStandUpButtonClick();
        settle();
        QCOMPARE(countRequests(GAME_STAND_UP), 1);
        me.pressBack();
        QCOMPARE(me.scene(), "PlatformLobbyPart");
    }

    // Two applications wait at the same time and are decided separately, so the answer to one must
    // leave the other untouched. The applicant, the owner and the account are each checked, since
    // the chips show up in all three.
    void theOwnerAgreesToOneAndRefusesAnother()
    {
        Guest owner(hall(), "Amina Abubakar"), b(hall(), "Bala"), c(hall(), "Chitra");
        hall::Room &room = openRoom(owner.id);
        owner.settleIn(room, 1);
        b.enter(room);
        c.enter(room);
        QVERIFY(b.click("btn_sit_down2"));
        QVERIFY(c.click("btn_sit_down3"));
        pass(2s);
        // Two seconds after sitting down 58 are left, so a seat without chips is held for 60
        // seconds. Position 1 is b's own seat in his turned view.
        QCOMPARE(b.at(1, "left_time_text"), "58");

        b.apply(300);
        c.apply(200);
        QCOMPARE(b.box(), "Applying Buy-in\nchecker Amina A..\nBuy-in 300 coin\nPlease wait");
        // Closing the box does not withdraw the application: the guidance goes on telling him that
        // he waits, and the owner's badge below still counts both.
        QVERIFY(c.click("ok_btn"));
        QCOMPARE(c.guidance(), "Waiting for the owner to agree");
        c.shot("applied");
        QVERIFY(owner.isOpen(PanelId::Approval));
        QCOMPARE(owner.item("menu_btn")->property("badge"), 2);
        owner.shot("applications");

        owner.table().incomingBuyIns()->adminOperateSeq(true, b.id);
        QCOMPARE(b.box(), "President agreed");
        QCOMPARE(b.chips(), "300");
        QVERIFY(!b.sees("left_time_text"));
        QCOMPARE(b.app().getGameUser().gold(), hall::Accounts::startingGold - 300);
        QCOMPARE(owner.at(2, "chips"), "300");
        QVERIFY(b.click("ok_btn"));
        QCOMPARE(b.box(), "");
        QCOMPARE(b.guidance(), "Waiting for the owner to start");

        owner.table().incomingBuyIns()->adminOperateSeq(false, c.id);
        // Before his first chips a refusal costs the seat, so he is told to choose one again. A
        // refused top-up, tested in the next scenario, leaves the seat alone.
        QCOMPARE(c.box(), "President refused");
        QCOMPARE(c.guidance(), "Choose a seat");
        QVERIFY(!owner.isOpen(PanelId::Approval));
        owner.table().incomingBuyIns()->OnRoomManageButtonClick();
        QCOMPARE(owner.box(), "Nothing");
    }

    // The client must not go on believing that an application is open once it has been refused,
    // even if echo, refusal and a new application cross on the way.
    void aTopUpIsCheckedAndItsRefusalCostsNoSeat()
    {
        Guest me(hall(), "Ishaan");
        const hall::UserId owner = hall().accounts().createBot().id;
        hall::Room &room = openRoom(owner);
        hall().rooms().enter(owner, room.number());
        me.settleIn(room, 1, 300);
        // The limit applies to the total: 300 + 701 = 1001 is turned down by the client before any
        // request goes out, while 300 + 700 = 1000 is just allowed.
        me.apply(701);
        QCOMPARE(me.box(), "Exceeding the upper limit");
        QCOMPARE(countRequests(GAME_BUY_IN), 0);
        me.apply(700);
        QCOMPARE(me.box(), "buy-in now，please waiting");
        room.answerBuyIn(owner, me.id, false);
        QCOMPARE(me.box(), "President refused");
        QCOMPARE(me.chips(), "300");

        {
            // Messages stay undelivered as long as this object lives, and the end of the block
            // lets them through. It needs a name, because a temporary would be gone at the end of
            // its own statement.
            const MessageGate::Hold hold = me.table().messageGate().Retain();
            me.apply(100);
            pass(1s);
            me.apply(200); // before he hears of the first
        }
        room.answerBuyIn(owner, me.id, false);
        settle();
        QCOMPARE(me.chips(), "300");

        // Both echoes take 5 seconds. The applications go out at 0 and 4 seconds, so the echoes
        // arrive at 5 and 9, which the loop reaches with steps of 1 and 4 seconds. Each refusal
        // therefore follows its own echo.
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 5s, 2);
        me.apply(100);
        pass(4s);
        me.apply(200);
        for (const Milliseconds untilArrival : {1s, 4s}) {
            pass(untilArrival);
            room.answerBuyIn(owner, me.id, false);
            settle();
        }
        QCOMPARE(me.chips(), "300");
        QVERIFY(!me.table().buyIn()->hasApplied());

        me.apply(100);
        {
            // The refusal of the 100 is still held back when he applies for 1, so the old answer
            // and the error for the new application reach him together. Neither may leave an
            // application open.
            const MessageGate::Hold hold = me.table().messageGate().Retain();
            room.answerBuyIn(owner, me.id, false);
            pass(1s);
            me.apply(1); // which an error refuses at once
        }
        settle();
        QVERIFY(!me.table().buyIn()->hasApplied());
    }

    // The owner's own top-up needs no approval, so the danger is a second press before the chips
    // arrive. The button therefore disappears while the request is under way.
    void whoNeedsNobodysYesBringsHisChipsOnlyOnce()
    {
        Guest me(hall(), "Ishaan");
        me.settleIn(openRoom(me.id), 1, 300);
        hall().levers().freeze();
        me.apply(200);
        QVERIFY(!me.sees("top_up_btn"));
        hall().levers().freeze(false);
        settle();
        QCOMPARE(me.chips(), "500");
        QVERIFY(me.sees("top_up_btn"));

        // The connection breaks right after the request, and the delayed answer keeps the return
        // visible for a while. The final 600 is 500 + 100; 700 would mean that the chips had been
        // brought twice.
        hall().levers().delay(SocketConfig::MSG_REQUEST_START_GAME, 1s, 1);
        me.apply(100);
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return me.table().line().isReturning(); }, 2s));
        QVERIFY(!me.sees("top_up_btn")); // nobody knows yet whether they have come
        QVERIFY(passUntil([&] { return me.sees("top_up_btn"); }, 2s));
        QCOMPARE(me.chips(), "600");
    }

    // The text follows what concerns him most: an open application is mentioned only when he has
    // no hand to play. With the minimum at 10 and a stake of 10, the first hand leaves him too
    // poor for the next.
    void whoAsksForMoreReadsThatHeWaitsForItOnceHeCannotPlay()
    {
        Guest me(hall(), "Ishaan");
        const hall::UserId owner = hall().accounts().createBot().id;
        hall::Room &room = openRoom(owner, {.minBuyIn = 10});
        hall().rooms().enter(owner, room.number());
        me.settleIn(room, 1, 10);
        addBot(room, "Meera", 2);
        addBot(room, "Tobias", 3);
        me.apply(100);
        QCOMPARE(me.guidance(), "Waiting for the owner to start");
        act(room, owner, GAME_START);
        pass(5s);
        QVERIFY(!me.reads("Waiting for the owner to agree"));
        act(room, me.id, GAME_PACK);
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
        room.answerBuyIn(owner, me.id, false);
        settle();
        QVERIFY(me.sees("top_up_btn")); // the seat is his while the hand runs
        me.apply(100);
        // Seat 1 has packed already, so this leaves seat 3 alone and ends the hand. The next one
        // runs without him, and his open application must keep the buy-in panel from appearing.
        act(room, room.state().playerAt(2), GAME_PACK);
        QVERIFY(passUntil([&] { return room.state().hand && me.table().hand()->isRunning(); }));
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
        QVERIFY(!me.isOpen(PanelId::BringIn));
        room.answerBuyIn(owner, me.id, true);
        settle();
        QVERIFY(!me.table().buyIn()->hasApplied());
    }

    // Chips granted during a hand are held back until it ends, so a player must not see them added
    // to the stack he is playing with.
    void chipsAgreedToInMidHandAreAnnounced()
    {
        Guest me(hall(), "Ishaan");
        const hall::UserId owner = hall().accounts().createBot().id;
        hall::Room &room = openRoom(owner);
        hall().rooms().enter(owner, room.number());
        me.settleIn(room, 1, 300);
        addBot(room, "Meera", 2);
        act(room, owner, GAME_START);
        pass(5s);
        me.apply(200);
        QVERIFY(!me.reads("You get your chips after this hand"));

        room.answerBuyIn(owner, me.id, true);
        settle();
        QCOMPARE(me.box(), "President agreed\nYou get your chips after this hand");
        me.shot("chips_follow");
        QCOMPARE(me.table().buyIn()->secondsLeft(), 0);
        // The hand has cost him 10 of his 300. The 200 are added only after it: 290 + 200 = 490.
        QCOMPARE(me.chips(), "290");
        act(room, me.id, GAME_PACK);
        QVERIFY(passUntil([&] { return me.chips() == "490"; }, 5s));
        QCOMPARE(me.audio().timesPlayed(Sound::BuyInAgreed), 2); // with the first chips
        QVERIFY(passUntil([&] { return me.table().hand()->isRunning(); }, 5s));
        QVERIFY(!me.reads("You get your chips after this hand")); // that is old now
    }

    // Qt Test calls this first and then runs the scenario of the same name once for each row, with
    // outcome taken from the column.
    void whoIsPromisedChipsNeedsNoOthersUntilTheNextHand_data()
    {
        QTest::addColumn<QString>("outcome");
        QTest::newRow("they come") << "chips";
        QTest::newRow("the table is cleared without them") << "nothing";
        QTest::newRow("he is refused after all") << "refusal";
        QTest::newRow("he is called for others") << "call";
    }
    // Between the promise and its fulfilment neither button for more chips may show, even if the
    // server's status asks him to buy in. What ends this state differs from row to row.
    void whoIsPromisedChipsNeedsNoOthersUntilTheNextHand()
    {
        QFETCH(QString, outcome);
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id, {.minBuyIn = 10});
        me.settleIn(room, 1, 15);
        addBot(room, "Meera", 2);
        addBot(room, "Tobias", 3);
        act(room, me.id, GAME_START);
        pass(5s);
        act(room, me.id, GAME_PACK);
        me.apply(100);
        QVERIFY(me.reads("You get your chips after this hand"));
        QVERIFY(!me.sees("top_up_btn"));

        // The result sets the buy-in flag and leaves him 5 chips, below the minimum of 10, which
        // would normally bring up the call for chips.
        hand_pb::GameOverNotify over; // of a server that calls him all the same
        game_pb::PlayerInfo &own = *over.add_players();
        own.set_playerindex(me.id);
        own.set_tablepos(1);
        own.set_status(GAME_SIT_DOWN | GAME_BUY_IN);
        own.set_currentchips(5);
        push(me, MSG_GAME_OVER_NOTIFY, over);
        pass(4s);
        QVERIFY(me.table().seats()->playerStatus() & GAME_BUY_IN);
        QVERIFY(!me.sees("bringin_btn") && !me.sees("top_up_btn"));

        if (outcome == "chips" || outcome == "call") {
            game_pb::PlayerTableOperationMsg echo;
            // Both rows carry the same player, seated and with 5 + 100 = 105 chips. Only the
            // operation differs, so it alone decides whether this counts as the delivery or as a
            // new call.
            echo.set_operation(outcome == "chips" ? GAME_SIT_DOWN : GAME_BUY_IN);
            *echo.mutable_player() = own;
            echo.mutable_player()->set_status(GAME_SIT_DOWN);
            echo.mutable_player()->set_currentchips(105);
            push(me, MSG_PLAYER_OPERATION_RESP, echo);
        } else if (outcome == "refusal") {
            game_pb::PlayerGameOpertaionAck refusal;
            refusal.set_opertaionid(GAME_OPERATION_ANSWER_BUY_IN);
            push(me, MSG_GAME_GAME_OPERTAION_RSP, refusal);
        } else {
            // Four seconds after the result the promise still holds; this one more second is
            // enough for it to lapse when nothing has come.
            pass(1s);
        }
        // The call for chips returns if the promise lapsed or the server called again. A delivery
        // leaves only the top-up, and after a refusal neither button remains.
        QCOMPARE(me.sees("bringin_btn"), outcome == "nothing" || outcome == "call");
        QCOMPARE(me.sees("top_up_btn"), outcome != "refusal"); // which costs him the seat
    }

    // The application is made while the hand is being settled, when the client has not yet been
    // told that he lost everything. The later result and an unrelated error must not wipe it out.
    void whoAppliesBeforeTheResultTellsHisLossWaitsAsWell()
    {
        Guest me(hall(), "Ishaan");
        const hall::UserId owner = hall().accounts().createBot().id;
        hall::Room &room = openRoom(owner, {.minBuyIn = 10});
        hall().rooms().enter(owner, room.number());
        me.settleIn(room, 2, 15);
        addBot(room, "Meera", 1);
        // The cards are fixed so that his pair in seat 2 loses to the flush in seat 1, and the
        // all-in leaves him with nothing.
        hall().rooms().giveNextDeal({{1, flush}, {2, pair}});
        act(room, owner, GAME_START);
        QVERIFY(me.awaitTurn());
        act(room, me.id, GAME_ALL_IN);
        QVERIFY(passUntil([&] { return me.table().hand()->isSettling(); }));
        me.apply(100);
        pass(10s);
        hall().notices().error(me.id, "About something else");
        settle();
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
    }

    void whoHasTooLittleGoldMayAskForLess()
    {
        Guest owner(hall(), "Amina");
        PanelGuest me(hall(), "Ishaan");
        // Adding the difference sets his gold to exactly 150, whatever the starting amount is.
        hall().accounts().addGold(me.id, 150 - hall::Accounts::startingGold);
        hall::Room &room = openRoom(owner.id);
        owner.enter(room);
        me.enter(room);
        QVERIFY(me.click("btn_sit_down2") && me.click("btn_bringin2") && me.click("lang_btn_bringin"));
        QCOMPARE(me.box(), "You don't have enough gold.");
        QVERIFY(me.click("ok_btn"));
        QCOMPARE(me.box(), "");

        // The first choice cost more than his 150. Reopened, the dialog offers an amount he can
        // pay without another choice, and the 100 chips at the end show which.
        QVERIFY(me.click("bringin_btn") && me.click("lang_btn_bringin"));
        room.answerBuyIn(owner.id, me.id, true);
        QCOMPARE(me.chips(), "100");
    }

    // An application without an answer must expire after applicationTime. If it stayed open, the
    // client would think he was still waiting and would not open the panel when the hand leaves
    // him below the minimum of 10.
    void aLostApplicationDoesNotHideTheNextCallForChips()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id, {.minBuyIn = 10});
        me.settleIn(room, 1, 10);
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        me.apply(100);
        pass(BuyInDesk::applicationTime);

        addBot(room, "Meera", 2);
        act(room, me.id, GAME_START);
        act(room, me.id, GAME_PACK);
        QVERIFY(passUntil([&] { return me.isOpen(PanelId::BringIn); }, 5s));
    }

    // The client has to sort out messages by seat and by role: an answer without an application,
    // an echo for others and a list meant for the owner must all pass without a dialog.
    void buyInMessagesOpenDialogsOnlyForWhomTheyAreMeant()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(hall().accounts().createBot().id);
        addBot(room, "Meera", 2);
        me.enter(room);
        game_pb::PlayerGameOpertaionAck forNobody;
        forNobody.set_opertaionid(GAME_OPERATION_ANSWER_BUY_IN);
        push(me, MSG_GAME_GAME_OPERTAION_RSP, forNobody);
        QCOMPARE(me.box(), "");
        QVERIFY(me.click("btn_sit_down1"));
        me.apply(100);

        game_pb::PlayerTableOperationMsg echo;
        echo.set_operation(GAME_BUY_IN);
        echo.set_opvalue(15);
        // Seat 1 is his own, seat 2 is Meera's and seat 9 lies beyond the five of the table, so it
        // must be ignored without harm.
        for (const int seat : {1, 2, 9}) {
            echo.set_playertablepos(seat);
            push(me, MSG_PLAYER_OPERATION_RESP, echo);
        }
        hand_pb::PlayerBuyInInfoResp list;
        list.add_playerbuyins()->set_playerindex(5);
        push(me, MSG_BUY_IN_INFO, list);
        game_pb::PlayerGameOpertaionAck other;
        other.set_opertaionid(1051 | 1064);
        push(me, MSG_GAME_GAME_OPERTAION_RSP, other);

        QVERIFY(!me.isOpen(PanelId::BringIn));
        QVERIFY(!me.isOpen(PanelId::Approval));
        QCOMPARE(me.at(1, "left_time_text"), "15");
        QCOMPARE(me.at(2, "waiting"), "waiting");

        hall().notices().error(me.id, "No.");
        QCOMPARE(me.box(), "No.");
        QVERIFY(!me.sees("bringin_btn")); // the application still waits
        // The echo gave him 15 seconds. After 18 the application has run out, and the button that
        // was hidden while it waited comes back.
        pass(18s);
        QVERIFY(me.sees("bringin_btn"));
    }

    // While a start is unanswered, neither a second click nor the space bar may send another.
    // After answerTime the button works again, and the accepted start then holds until a second
    // player sits down.
    void aRoomWaitsForItsSecondPlayerAndALostStartComesBack()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 1);
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(me.click("startgame_btn"));
        QVERIFY(me.click("startgame_btn"));
        me.type(" ");
        QCOMPARE(countRequests(GAME_START), 1);
        pass(ActionBar::answerTime);
        QVERIFY(me.reads("The server has not answered yet")); // it need not tell him that the game has started
        QVERIFY(me.click("startgame_btn"));
        QVERIFY(!me.sees("startgame_btn"));
        QCOMPARE(me.guidance(), "Two players are needed. Invite a friend.");
        me.shot("alone");
        addBot(room, "Meera", 3);
        QVERIFY(passUntil([&] { return me.cardsAt(3) == backs; }));
    }

    // An error counts as the answer to the start. It ends the wait at once, so no complaint about
    // a silent server may follow, and the next press sends a second request.
    void aRefusedStartCanBePressedAgainAtOnce()
    {
        Guest me(hall(), "Ishaan");
        me.settleIn(openRoom(me.id), 1);
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(me.click("startgame_btn"));
        hall().notices().error(me.id, "Not now");
        settle();
        pass(ActionBar::answerTime);
        QVERIFY(!me.reads("The server has not answered yet"));
        QVERIFY(me.click("ok_btn") && me.click("startgame_btn"));
        QCOMPARE(countRequests(GAME_START), 2);
    }

    // Pausing and disbanding both let the running hand finish, and the same button that starts the
    // game also resumes it.
    void theOwnerPausesResumesAndDisbands()
    {
        Guest owner(hall(), "Amina"), b(hall(), "Bala");
        hall::Room &room = openRoom(owner.id);
        owner.settleIn(room, 1);
        b.settleIn(room, 2);
        QVERIFY(owner.click("startgame_btn"));
        QVERIFY(b.awaitTurn());
        owner.table().commands()->OnPauseButtonClick();
        QCOMPARE(owner.box(), "Game Pause");
        // A dialog would cover the buttons he needs now, so he only gets the text, while the
        // owner, who is not in turn, gets the box.
        QCOMPARE(b.box(), ""); // it is his turn
        QVERIFY(b.reads("Game Pause") && owner.click("ok_btn"));
        b.shot("pause_in_turn");
        QVERIFY(b.click("fight_giveup_btn"));
        pass(10s);
        QCOMPARE(b.textOf("headline"), "Game Pause");
        QCOMPARE(b.guidance(), "The owner has paused the game");
        b.shot("paused");

        QVERIFY(owner.click("startgame_btn"));
        QVERIFY(owner.awaitTurn());
        owner.table().commands()->OnDissolveButtonClick();
        Guest late(hall(), "Chitra"); // for whom no hand will follow
        late.enter(room);
        QVERIFY(late.click("btn_sit_down3"));
        QCOMPARE(late.guidance(), "");
        QVERIFY(owner.isOpen(PanelId::Marquee) && owner.click("fight_giveup_btn")); // the hand is finished first
        QVERIFY(passUntil([&] { return b.isOpen(PanelId::RoomOver); }, 5s));
        // The counters are cleared here so that the zero below speaks only of leaving: once the
        // room is over, going back sends no operation.
        hall().levers().forgetRequests();
        b.pressBack();
        QCOMPARE(b.scene(), "PlatformLobbyPart");
        QCOMPARE(hall().levers().count(MSG_GAME_GAME_OPERTAION), 0);
    }

    // The bot's move hands the turn to him, and panels he opened for reading must then close by
    // themselves.
    void panelsOpenWithTheirAnswersAndMakeWayForTheOwnTurn()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 1);
        const hall::UserId bot = addBot(room, "Meera", 2);
        QVERIFY(me.click("startgame_btn"));
        pass(5s);
        QVERIFY(me.click("menu_btn") && me.click("record_btn") && me.click("btn_lash_record"));
        for (const char *panel : {PanelId::Menu, PanelId::RoomRecord, PanelId::LastHands})
            QVERIFY(me.isOpen(panel));
        act(room, bot, GAME_BLIND);
        for (const char *panel : {PanelId::Menu, PanelId::RoomRecord, PanelId::LastHands})
            QVERIFY(!me.isOpen(panel));

        // The new bot sits down without chips and applies for 100 during his turn. The owner's
        // panel is held back until he has made his move, and then opens.
        act(room, addBot(room, "Tobias", 3, 0), GAME_BUY_IN, 100);
        QVERIFY(!me.isOpen(PanelId::Approval));
        QVERIFY(me.click("fight_genzhu_btn"));
        QVERIFY(me.isOpen(PanelId::Approval));
    }

    // The same kind of notice is sent twice: under the lobby's game id it must not run here, but
    // from the room it must.
    void noticesRunOnlyIfTheyAreForTheTable()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.enter(room);
        kyd_gameconfig_pb::ScrollMsg notice;
        notice.set_msg("Hello");
        me.receive(SocketConfig::MSG_GAME_SEND_SCROLL_MES, notice, LOBBY_GAME_ID);
        QVERIFY(!me.isOpen(PanelId::Marquee));
        room.marquee("Hello");
        settle();
        QVERIFY(me.isOpen(PanelId::Marquee));

        // This push carries no text for the table; it makes the client fetch its messages, and
        // exactly one request may result.
        hall().notices().push(me.id, SocketConfig::MSG_NOTIFY_SEQ_TO_CLIENT_MSG);
        settle();
        QCOMPARE(countRequests(MAHJONG_OPERATION_GET_CLOSE_VIP_ROOM_MSG), 1);
    }

    // One guest has a fixed position, the other reads his from a file that is empty at first.
    // opengps is 0 when a position is known and 1 when it is not.
    void tellsThePositionAndWarnsOfNeighbours()
    {
        QTemporaryFile position;
        QVERIFY(position.open());
        Guest a(hall(), "Amina", {.position = "28.6,77.2"}),
            off(hall(), "Omar", {.position = '@' + position.fileName()});
        hall::Room &room = openRoom(a.id, {.checksLocation = true});
        const auto lastCheck = [&] {
            return hall().levers().last<zhajinhua_message_pb::CheckDistanceReq>(CHECKDISTANCEREQ);
        };
        a.enter(room);
        QCOMPARE(lastCheck().opengps(), 0);
        QCOMPARE(lastCheck().latitude(), 28.6);
        // This id is above 2,147,483,647, the largest signed 32-bit value, so it would arrive
        // changed if any step on the way stored it in such a type.
        off.app().getGameUser().update([](Account &account) { account.uid = 3'000'000'000; });
        off.enter(room);
        QCOMPARE(lastCheck().playerindex(), 3'000'000'000);
        QCOMPARE(lastCheck().opengps(), 1);
        position.write("28.6,77.3");
        // Without the flush the text could remain in the file object's buffer, and the client
        // would still find the file empty when the button makes it check again.
        position.flush();
        QVERIFY(off.click("gps_btn"));
        QCOMPARE(lastCheck().opengps(), 0);

        zhajinhua_message_pb::CheckDistanceResp tooClose;
        tooClose.set_retcode(1);
        push(a, CHECKDISTANCE_RESP, tooClose);
        QCOMPARE(a.table().distance()->property("warning"), true);
        QVERIFY(a.click("gps_btn"));
        QVERIFY(a.isOpen(PanelId::Distances));

        room.sit(a.id, 1);
        room.grantChips(a.id, 1000);
        settle();
        a.table().panels()->close(PanelId::BringIn);
        // Entering has already sent a check, so the count starts anew here; the return to a seat
        // must send exactly one.
        hall().levers().forgetRequests();
        room.welcome(a.id, MSG_REQUEST_START_GAME_ACK, SubGameConfig::GAME_ID); // he is back
        settle();
        QCOMPARE(hall().levers().count(CHECKDISTANCEREQ), 1);
    }

    // The volume is saved before entering, because the table must take up the stored value.
    // Silence means volume 0, not stopped music: the table's track still has to run.
    void mutedSoundStaysMuted()
    {
        Guest me(hall(), "Ishaan");
        me.app().getAudioModule().setVolume(0);
        me.app().getAudioModule().saveVolume();
        me.enter(openRoom(me.id));
        QCOMPARE(me.audio().effectVolume, 0.0);
        QVERIFY(me.audio().isPlaying(Music::Table));
    }

    void sharesTheRoomsNumber()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.enter(room);
        QVERIFY(me.click("btn_share"));
        // The notice says that the copying is done, so the clipboard is read only after it has
        // appeared.
        QVERIFY(passUntil([&] { return me.reads("The link is copied"); }));
        QVERIFY(QGuiApplication::clipboard()->text().contains(
            QString("Pin %1,Minimum buy-in 100Xplayer").arg(room.number())));
    }
};

// Supplies main, which runs the private slots in the order of their declaration. The moc file has
// to be included below because a class with Q_OBJECT is defined in this source file and not in a
// header.
QTEST_MAIN(SeatingTest)
#include "SeatingTest.moc"
