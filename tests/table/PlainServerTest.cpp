/*
 * Plays a table's client against a hall inside the test and compares what the player sees with
 * what he should see when the hall tells him little, late or nothing. Game sets up three players
 * with a hand begun. From there a test moves players in the hall through act() and make(), pushes
 * hand-made messages to the client, or cuts the line with beAway() and lets the client rebuild its
 * state from a real or a prepared snapshot. The levers that ignore, delay or replace answers must
 * be set before the step they are meant for. Results need time to reach the client, which settle()
 * and pass() give.
 */
#include "AtTable.h"
#include "kyd_game_message.pb.h"
#include "kyd_poker_message.pb.h"
#include "model/games/SubGameConfig.h"
#include "protocol/MsgResult.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"

using namespace RoomConfig;
using namespace TableCommands;

/// At the table of a server that does no more than it must. The player sits at seat 2 and acts first.
class PlainServerTest : public AtTable {
    Q_OBJECT

    using Moves = QList<std::pair<hall::Seat, int>>; ///< the operation of each

    // After it seat 2 is on turn again, and the rows that use it in aShortCutCostsNoTurn expect
    // Show among his buttons.
    static inline const Moves sideShow{
        {2, GAME_BLIND}, {3, GAME_SEE}, {3, GAME_CHAAL}, {1, GAME_SEE}, {1, GAME_SIDE_SHOW}};

    // With owns he has made the room and can start and pause it himself; otherwise a bot has,
    // which enters but takes no seat. The stake is 10, so once the antes are in, 500 chips have
    // become 490 and the pot is 30.
    struct Game {
        Game(PlainServerTest &test, bool owns, hall::Chips chips = 500)
            : me(test.hall(), "Ishaan"),
              room(test.openRoom(owns ? me.id : test.hall().accounts().createBot().id, {.minBuyIn = 10})),
              owner(room.state().creator)
        {
            test.hall().rooms().leaveOutExtras();
            test.hall().rooms().enter(owner, room.number());
            me.settleIn(room, 2, chips);
            meera = test.addBot(room, "Meera", 1);
            tobias = test.addBot(room, "Tobias", 3);
            test.act(room, owner, GAME_START);
            // A QVERIFY would only leave the constructor and let the test run on without a turn.
            if (!me.awaitTurn())
                qFatal("his turn doesn't come");
        }

        // The first three members are built in this order, since room may need me.id and owner is
        // read from the room.
        Guest me;
        hall::Room &room;
        const hall::UserId owner;
        hall::UserId meera = 0;
        hall::UserId tobias = 0;
    };

    // Works in the hall, even for his own seat, so the client hears of such a move without having
    // asked for it. The player is looked up by seat before each move, so the seat must be taken at
    // that moment.
    void make(const Game &game, const Moves &moves)
    {
        for (const auto &[seat, operation] : moves)
            act(game.room, game.room.state().playerAt(seat), operation);
    }

    /// The line breaks, `meanwhile` happens, and he is back.
    [[nodiscard]] bool beAway(const std::function<void()> &meanwhile)
    {
        // Refusing comes before closing, or the client could be back at once. The old requests are
        // forgotten after that, so a count above 0 below means the new attempt.
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        hall().levers().forgetRequests();
        settle();
        meanwhile();
        hall().levers().refuseConnections(false);
        // True as soon as the client has asked for a snapshot, not when it has one. A test that
        // delays the answer can thus still act before it arrives.
        return passUntil([&] { return hall().levers().count(MSG_REQUEST_START_GAME) > 0; }, 2s);
    }

    /// The answer to a return, with no more than who sits where and has what.
    static game_pb::StartGameMsgAck seating(const Game &game, RoomPhase phase, qint64 status)
    {
        game_pb::StartGameMsgAck answer;
        answer.mutable_tableinfo()->set_tablestate(int(phase));
        answer.mutable_tableinfo()->set_tablepos(2);
        // Chips and stakes are read now, so the moves must have been made before; a test may then
        // alter single records. Everybody gets the same status, even who has packed.
        for (const hall::Member &member : game.room.state().members) {
            game_pb::PlayerInfo &player = *answer.mutable_tableinfo()->add_players();
            player.set_playerindex(member.id);
            player.set_tablepos(member.seat);
            player.set_status(status);
            const hall::Contender *contender = game.room.state().contenderOf(member);
            player.set_currentchips(game.room.state().chipsOf(member.id));
            player.set_roundchips(contender ? contender->putIn : 0);
        }
        return answer;
    }
    // The seat must be in the answer, as the record found is used directly.
    static game_pb::PlayerInfo &playerAt(game_pb::StartGameMsgAck &answer, hall::Seat seat)
    {
        return *std::ranges::find(*answer.mutable_tableinfo()->mutable_players(), seat, &game_pb::PlayerInfo::tablepos);
    }
    [[nodiscard]] bool comeBackTo(const game_pb::StartGameMsgAck &answer)
    {
        // Replaces the hall's own snapshot, so it must be set before the line breaks.
        hall().levers().answerWith(MSG_REQUEST_START_GAME, MSG_REQUEST_START_GAME_ACK, answer);
        return beAway([] {});
    }

    /// The answer to a sit-down, with his own record alone.
    static game_pb::StartGameMsgAck seatGiven(const Guest &me, int playerType = 0)
    {
        // Names neither the room nor its terms, so the client must keep what it knew of them.
        game_pb::StartGameMsgAck answer;
        answer.set_result(MsgResult::SIT_DOWN_OK);
        game_pb::PlayerInfo &own = *answer.mutable_tableinfo()->add_players();
        own.set_playerindex(me.id);
        own.set_tablepos(3);
        own.set_status(GAME_SIT_DOWN);
        own.set_currentchips(500);
        own.set_playertype(playerType);
        return answer;
    }

    /// To the player's application.
    void answerApplication(const Guest &me, bool agreed)
    {
        game_pb::PlayerGameOpertaionAck answer;
        answer.set_opertaionid(GAME_OPERATION_ANSWER_BUY_IN);
        answer.set_opvalue(agreed);
        answer.set_gold(agreed ? 100 : 0);
        push(me, MSG_GAME_GAME_OPERTAION_RSP, answer);
    }

    /// At seat 2: he is called for chips, or his application waits.
    void hearOfChips(const Guest &me, qint64 status = 0)
    {
        // A call for chips and the echo of an application look the same; the client must tell them
        // apart by what it has done and heard before. opvalue is the time in seconds.
        game_pb::PlayerTableOperationMsg echo;
        echo.set_operation(GAME_BUY_IN);
        echo.set_playertablepos(2);
        echo.set_opvalue(60);
        if (status != 0)
            echo.mutable_player()->set_status(status);
        push(me, MSG_PLAYER_OPERATION_RESP, echo);
    }

private slots:
    void aLookAndARefusalEndTheWait()
    {
        Game game(*this, true);
        QCOMPARE(game.me.textOf("base_score_txt"), "Stake 10  ·  Round 1");
        QVERIFY(game.me.click("btn_see_card"));
        QCOMPARE(game.me.buttons(), "Pack, Blind, Raise"); // the old prices would be wrong
        QVERIFY(!game.me.click("fight_jiazhu_btn"));
        // Until the cards have been turned the raise can't be pressed.
        pass(CardPart::flipTime);
        // The raise gets no answer, so the buttons would go on waiting if the error didn't end it.
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(game.me.click("fight_jiazhu_btn"));
        hall().notices().error(game.me.id, "Not now");
        settle();
        QVERIFY(game.me.click("fight_genzhu_btn"));
        pass(4s);
        // 30 of antes and 20 for the call, which costs twice the stake after a look. The raise has
        // left nothing behind.
        QCOMPARE(game.me.pot(), "50");
        QVERIFY(!game.me.reads("The server has not answered yet"));
    }

    void aTopUpCountsDownAndItsRefusalLeavesTheButtons()
    {
        Game game(*this, false);
        game.me.apply(200);
        QCOMPARE(game.me.table().buyIn()->secondsLeft(), 60);
        QVERIFY(!game.me.sees("left_time_text")); // he would take it for his turn's
        QVERIFY(!game.me.isOpen(PanelId::BringIn));
        // An error and a record of his seat arrive while he waits; neither may end the
        // application.
        hall().notices().error(game.me.id, "About something else");
        game_pb::PlayerTableOperationMsg seatTaken;
        seatTaken.set_operation(GAME_SIT_DOWN);
        seatTaken.mutable_player()->set_playerindex(game.me.id);
        seatTaken.mutable_player()->set_tablepos(2);
        seatTaken.mutable_player()->set_status(GAME_SIT_DOWN | GAME_BUY_IN);
        seatTaken.mutable_player()->set_currentchips(490);
        push(game.me, MSG_PLAYER_OPERATION_RESP, seatTaken);
        QVERIFY(game.me.table().buyIn()->hasApplied());

        game.room.answerBuyIn(game.owner, game.me.id, false);
        settle();
        QCOMPARE(game.me.table().buyIn()->secondsLeft(), 0);
        // With the refusal the count is gone and the turn is still his: he calls, and 490 become
        // 480.
        QVERIFY(!game.me.sees("bringin_btn") && game.me.click("fight_genzhu_btn"));
        QCOMPARE(game.me.chips(), "480");
    }

    void aWishForMoreMadeOnTheWayBackIsNoCallForChips()
    {
        Game game(*this, false);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        // Puts his application between the request for the snapshot and its arrival: the snapshot
        // is delayed by 1 s, the echo by 2 s. The echo must then be known as his own, or the
        // dialog would open although an application is running.
        hall().levers().delay(MSG_REQUEST_START_GAME, 1s, 1);
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 2s, 1);
        QVERIFY(beAway([] {}));
        game.me.apply(200);
        pass(3s);
        QVERIFY(!game.me.isOpen(PanelId::BringIn));
        QVERIFY(game.me.table().buyIn()->hasApplied() && !game.me.table().buyIn()->isNeeded());
        game.room.answerBuyIn(game.owner, game.me.id, false);
        settle();
        // The refusal leaves him in the hand, with the buttons of somebody who isn't on turn.
        QCOMPARE(game.me.guidance(), "Tobias is playing");
        QCOMPARE(game.me.buttons(), "Pack, See");
    }

    void hisRecordDoesNotTellACallForChipsFromAnApplication_data()
    {
        QTest::addColumn<qint64>("called");  // his status then; 0 is an echo without a record
        QTest::addColumn<qint64>("playing"); // and when he asks for more
        constexpr qint64 seated = GAME_SIT_DOWN;
        constexpr qint64 inHand = GAME_SIT_DOWN | GAME_JOIN_PLAY;
        QTest::newRow("its bit is for a call") << (seated | GAME_BUY_IN) << inHand;
        QTest::newRow("for an application") << seated << (inHand | GAME_BUY_IN);
        QTest::newRow("for both") << (seated | GAME_BUY_IN) << (inHand | GAME_BUY_IN);
        QTest::newRow("for neither") << seated << inHand;
        QTest::newRow("without a record") << qint64(0) << qint64(0);
    }
    void hisRecordDoesNotTellACallForChipsFromAnApplication()
    {
        QFETCH(qint64, called);
        QFETCH(qint64, playing);
        // The ante takes all of his 10 chips, so there is a reason to call him while he is still
        // in the hand.
        Game game(*this, false, 10);
        Guest &me = game.me;
        const auto hear = [&](qint64 status) { hearOfChips(me, status); };
        const auto apply = [&](qint64 status, bool agreed) {
            hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, agreed ? 0 : 1); // or it would call him by itself
            me.apply(100);
            hear(status);
            QVERIFY(!me.isOpen(PanelId::BringIn));
            QCOMPARE(me.guidance(), me.table().turn()->isOwn() ? "" : "Waiting for the owner to agree");
            answerApplication(me, agreed);
        };
        apply(playing, false);
        // He is still in the hand, so a refusal costs him no more than the application. Later,
        // when he has been called, the same refusal takes his seat.
        QVERIFY(me.table().seats()->isSeated());
        apply(playing, true);
        // The 100 come from the pushed answer alone; the hall hasn't given them.
        QCOMPARE(me.chips(), "100");

        make(game, {{2, GAME_PACK}, {3, GAME_PACK}}); // all that he had
        pass(3s);
        // The same message as before, but now no application is waiting, so it is a call.
        hear(called);
        QVERIFY(me.isOpen(PanelId::BringIn));
        hand_pb::GameStartNotify next; // without him
        game_pb::PlayerInfo &own = *next.add_playerarray();
        own.set_playerindex(me.id);
        own.set_tablepos(2);
        own.set_status(called | GAME_SIT_DOWN);
        // A hand that begins without him must not take the call back.
        push(me, MSG_GAME_START_NOTIFY, next);
        QVERIFY(me.sees("bringin_btn"));
        apply(called, false);
        QCOMPARE(me.guidance(), "Choose a seat");

        act(game.room, me.id, GAME_STAND_UP);
        // Buttons go by place, not by seat: Meera has seat 1, and the messages here go on naming
        // seat 2.
        QVERIFY(me.click("ok_btn") && me.click("btn_sit_down1"));
        hear(called);
        apply(called, true);
        QCOMPARE(me.chips(), "100");
    }

    void whoIsBeatenMayBeCalledBeforeTheSettlement()
    {
        // Has to come before Game, which starts the hand that gets these cards.
        hall().rooms().giveNextDeal({{1, flush}, {2, pair}, {3, low}});
        Game game(*this, false, 20);
        make(game, {{2, GAME_ALL_IN}});
        pass(5s);
        QVERIFY(game.room.state().hand && game.me.isOpen(PanelId::BringIn));
        // 58 of 60 seconds are left, so the call is about 2 s old: it came during the 5 s above,
        // with the hand not yet settled.
        QCOMPARE(game.me.table().buyIn()->secondsLeft(), 58);
    }

    void whoMayStillWinIsCalledWithTheResult_data()
    {
        QTest::addColumn<bool>("wins");
        QTest::newRow("he loses") << false;
        QTest::newRow("he wins, and needs none") << true;
    }
    void whoMayStillWinIsCalledWithTheResult()
    {
        QFETCH(bool, wins);
        hall().rooms().giveNextDeal({{1, wins ? low : flush}, {2, pair}});
        Game game(*this, false, 20);
        Guest &me = game.me;
        // Refused and done with before the call comes, so the call must not pass for its echo.
        me.apply(100);
        game.room.answerBuyIn(game.owner, me.id, false);
        // Only Meera is left against him, so the all-in decides the hand.
        make(game, {{3, GAME_PACK}, {2, GAME_ALL_IN}});
        hearOfChips(me);
        const auto isCalled = [&] { return me.sees("bringin_btn") || me.sees("left_time_text"); };
        // Stops at whichever comes first, so a call shown before the settlement would be caught on
        // the next line.
        QVERIFY(passUntil([&] { return isCalled() || me.table().hand()->isSettling(); }));
        QVERIFY(!isCalled());
        pass(1200ms);
        // The call that was kept back counts only if he has lost, since the winner has chips
        // again.
        QCOMPARE(isCalled(), !wins);
        QVERIFY(!me.isOpen(PanelId::BringIn)); // he is reading the result
    }

    void aCallForChipsNeedNotBeRepeatedAfterACut()
    {
        Game game(*this, false, 10);
        make(game, {{2, GAME_PACK}, {3, GAME_PACK}});
        pass(3s);
        hearOfChips(game.me);
        // His application is lost, and the snapshot carries no bit for a buy-in. What remains is
        // the call heard before the cut, so the client has to remember it.
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        game.me.apply(100);
        QVERIFY(comeBackTo(seating(game, RoomPhase::Settlement, GAME_SIT_DOWN)));
        QVERIFY(game.me.isOpen(PanelId::BringIn) && game.me.sees("left_time_text"));
    }

    void whoHasTheAnteMayBeCalledToo()
    {
        Game game(*this, true);
        make(game, {{2, GAME_PACK}});
        hearOfChips(game.me);
        // He still has 490 chips; the dialog must follow the call and not his purse.
        QVERIFY(game.me.isOpen(PanelId::BringIn));
        QCOMPARE(game.me.at(1, "left_time_text"), "60");
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        game.me.apply(100);
        QVERIFY(!game.me.sees("top_up_btn"));
        // The error ends the application, so the next message is a call again and brings the
        // button back.
        hall().notices().error(game.me.id, "Not now");
        hearOfChips(game.me);
        QVERIFY(game.me.sees("top_up_btn"));
    }

    void anApplicationMayWaitWithoutALimit()
    {
        Game game(*this, false, 15);
        make(game, {{2, GAME_PACK}});
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        game.me.apply(100);
        game_pb::PlayerTableOperationMsg echo;
        // opvalue is left at 0, which means no limit and not a time that has run out.
        echo.set_operation(GAME_BUY_IN);
        echo.set_playertablepos(2);
        push(game.me, MSG_PLAYER_OPERATION_RESP, echo);
        pass(10s);
        QCOMPARE(game.me.guidance(), "Waiting for the owner to agree");
    }

    void whoWasCalledByHisRecordAloneStillWaitsAfterACut()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(hall().accounts().createBot().id);
        hall().rooms().leaveOutExtras();
        me.enter(room);
        QVERIFY(me.click("btn_sit_down2") && me.isOpen(PanelId::BringIn));
        me.apply(100);
        QVERIFY(beAway([] {}));
        // The hall keeps the application over the cut, so the client must go on waiting and not
        // ask him a second time.
        QCOMPARE(room.appliedFor(me.id), 100);
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
    }

    void theAnswerToASitDownMayNameTheRoomButNotItsTerms()
    {
        Game game(*this, false);
        game_pb::StartGameMsgAck answer;
        answer.set_result(MsgResult::SIT_DOWN_OK);
        // The room's number could make this look like a full snapshot, though it brings neither
        // limits nor creator. What counts is his record, which says that he needs chips.
        answer.mutable_tableinfo()->set_viptableid(game.room.number());
        answer.mutable_tableinfo()->set_tablepos(2);
        game_pb::PlayerInfo &own = *answer.mutable_tableinfo()->add_players();
        own.set_playerindex(game.me.id);
        own.set_tablepos(2);
        own.set_status(GAME_SIT_DOWN | GAME_BUY_IN);
        // He has to be out of his seat first, so that the answer seats him anew.
        make(game, {{2, GAME_STAND_UP}});
        push(game.me, MSG_PLAYER_ENTER_ROOM, answer);
        QVERIFY(game.me.isOpen(PanelId::BringIn));
    }

    void whoSitsDownKeepsHisRightsAndTheRoomGoesOn()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        hall().rooms().leaveOutExtras();
        me.enter(room);
        push(me, MSG_PLAYER_ENTER_ROOM, seatGiven(me));
        // The answer names no creator, yet he must still be able to start his room.
        QVERIFY(me.sees("startgame_btn"));
        QCOMPARE(me.chips(), "500"); // at the bottom
        QCOMPARE(me.textOf("this_room_name"), "Friday evening");
    }

    void anOwnerWhoWasNotListedAtFirstGetsHisRights_data()
    {
        QTest::addColumn<bool>("isCreator");
        QTest::addColumn<int>("playerType"); // in the answer to his sit-down
        QTest::addColumn<bool>("mayStart");
        // Either sign will do: the creator's id in the table's data or type 1 in his own record.
        // With neither he gets no start button.
        QTest::newRow("he has made the room") << true << 0 << true;
        QTest::newRow("his record says so") << false << 1 << true;
        QTest::newRow("somebody else") << false << 0 << false;
    }
    void anOwnerWhoWasNotListedAtFirstGetsHisRights()
    {
        QFETCH(bool, isCreator);
        QFETCH(int, playerType);
        Guest me(hall(), "Ishaan");
        // Lists no players, so he comes in as an onlooker, and at first even the creator has no
        // start button.
        const auto first = std::make_shared<game_pb::TableInfo>();
        first->set_viptableid(123456);
        first->set_tablestate(int(RoomPhase::Waiting));
        first->set_creatorid(isCreator ? me.id : me.id + 1);
        first->set_maxbuyin(1000);
        me.app().enterTable({SubGameConfig::GAME_ID, first});
        settle();
        QVERIFY(!me.sees("startgame_btn"));

        push(me, MSG_PLAYER_ENTER_ROOM, seatGiven(me, playerType));
        QTEST(me.sees("startgame_btn"), "mayStart");
    }

    void theEchoOfASitDownDoesNotEndTheCallForChips()
    {
        Guest me(hall(), "Ishaan");
        hall().rooms().leaveOutExtras();
        me.enter(openRoom(me.id));
        QVERIFY(me.click("btn_sit_down3") && me.isOpen(PanelId::BringIn));
        game_pb::PlayerTableOperationMsg echo;
        echo.set_operation(GAME_SIT_DOWN);
        echo.mutable_player()->set_playerindex(me.id);
        echo.mutable_player()->set_tablepos(3);
        // The bit for a buy-in isn't set, which must not be read as no chips being needed.
        echo.mutable_player()->set_status(GAME_SIT_DOWN);
        push(me, MSG_PLAYER_OPERATION_RESP, echo);
        QVERIFY(me.table().buyIn()->isNeeded()); // or the dialog would close
    }

    void theEchoOfASitDownTellsWhetherAnotherStillWaits()
    {
        Game game(*this, false);
        game_pb::PlayerTableOperationMsg echo;
        echo.set_operation(GAME_SIT_DOWN);
        echo.mutable_player()->set_playerindex(game.meera);
        echo.mutable_player()->set_tablepos(1);
        for (const int status : {GAME_SIT_DOWN | GAME_BUY_IN, int(GAME_SIT_DOWN)}) {
            echo.mutable_player()->set_status(status);
            push(game.me, MSG_PLAYER_OPERATION_RESP, echo);
            // Seen from seat 2, Meera's seat 1 is place (1 - 2 + 5) % 5 + 1 = 5. The two rounds
            // show that the mark is set and then taken back.
            QCOMPARE(game.me.at(5, "waiting"), status & GAME_BUY_IN ? "waiting" : "");
        }
    }

    void aRefusedStandUpLeavesHimInHisSeat_data()
    {
        QTest::addColumn<bool>("inWords");
        QTest::newRow("in words") << true;
        QTest::newRow("he may still pack") << false;
    }
    void aRefusedStandUpLeavesHimInHisSeat()
    {
        QFETCH(bool, inWords);
        Game game(*this, false);
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        // The client gives up the seat at once, without waiting for the hall. As the answer
        // doesn't come, one of two signs has to put him back: an error, or, after Tobias has
        // packed, the news that he may still act himself.
        game.me.table().seating()->OnStandUpButtonClick();
        QVERIFY(!game.me.table().seats()->isSeated());
        if (inWords)
            hall().notices().error(game.me.id, "Not now");
        else
            act(game.room, game.tobias, GAME_PACK);
        settle();
        QCOMPARE(game.me.chips(), "490");
        QVERIFY(game.me.table().seating()->canStandUp());
    }

    void whoIsCalledForChipsAfterARefusalStillSits()
    {
        Guest me(hall(), "Ishaan");
        me.enter(openRoom(hall().accounts().createBot().id));
        QVERIFY(me.click("btn_sit_down2"));
        me.apply(100);
        answerApplication(me, false);
        QCOMPARE(me.guidance(), "Choose a seat");
        // To the client the seat is gone, but a call for seat 2 shows that he is still counted
        // there.
        hearOfChips(me);
        QVERIFY(me.isOpen(PanelId::BringIn));
        me.apply(100);
        answerApplication(me, true);
        QCOMPARE(me.chips(), "100");
        QVERIFY(me.table().seating()->canStandUp() && me.table().buyIn()->getBringinStatus());
    }

    void anApplicationEndsWithItsSeat()
    {
        Game game(*this, false);
        // Lasts until he has applied, left and sat down elsewhere. What then arrives about the old
        // application must not count for the new seat, where he needs chips again.
        hall().levers().freeze();
        game.me.apply(200);
        game.me.table().seating()->OnStandUpButtonClick();
        QVERIFY(game.me.click("btn_sit_down3"));
        hall().levers().freeze(false);
        pass(1s);
        QVERIFY(game.me.table().seats()->isSeated() && game.me.isOpen(PanelId::BringIn));
    }

    void theOwnerIsAskedAboutWhoAppliesAroundACut_data()
    {
        QTest::addColumn<Moves>("before");
        QTest::newRow("during a hand") << Moves{{2, GAME_BLIND}};
        QTest::newRow("during a pause") << Moves{{2, GAME_PAUSE}, {2, GAME_PACK}, {3, GAME_PACK}};
    }
    void theOwnerIsAskedAboutWhoAppliesAroundACut()
    {
        QFETCH(Moves, before);
        Game game(*this, true);
        make(game, before);
        pass(8s);
        const hall::UserId wen = addApplicant(game.room, "Wen", 4, 100);
        hall().levers().freeze();
        game.me.table().incomingBuyIns()->adminOperateSeq(true, wen); // is lost with the line
        // Leaves a second in which Wen can change the application before the snapshot is there.
        hall().levers().delay(MSG_REQUEST_START_GAME, 1s, 1);
        QVERIFY(beAway([&] { hall().levers().freeze(false); }));
        QVERIFY(!game.me.isOpen(PanelId::Approval));
        act(game.room, wen, GAME_BUY_IN, 150);
        pass(2s); // the snapshot tells nothing of it
        // One entry and not two: the new wish replaces the one from before the cut.
        QCOMPARE(game.me.table().incomingBuyIns()->count(), 1);
        QVERIFY(game.me.isOpen(PanelId::Approval));
    }

    void whatAnApplicantHasWithdrawnMeanwhileIsNotAskedFor()
    {
        Game game(*this, true);
        const hall::UserId wen = addApplicant(game.room, "Wen", 4, 100); // to be asked about after his turn
        QVERIFY(beAway([&] {
            game.room.leave(wen);
            // His turn no longer holds the question back, so if Wen were still remembered, the
            // dialog would open.
            make(game, {{2, GAME_PACK}});
        }));
        QVERIFY(!game.me.isOpen(PanelId::Approval));
    }

    void afterAReturnThePotIsRightOrNotShown()
    {
        Game game(*this, true);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        QVERIFY(beAway([] {}));
        pass(1s);
        // 30 of antes and his call of 10. Nobody has bet meanwhile, so the pot can be kept.
        QCOMPARE(game.me.pot(), "40");

        // Tobias has raised unheard, so the client can't know the pot or the stake and must show
        // neither.
        QVERIFY(beAway([&] { act(game.room, game.tobias, GAME_PUT_IN); }));
        QVERIFY(!game.me.sees("chouma_all_txt") && !game.me.sees("base_score_txt"));
        act(game.room, game.meera, GAME_BLIND);
        pass(1s);
        // Meera's bet settles it: 40, then 20 from Tobias and 20 from her make 80, and a blind
        // call now costs 20.
        QCOMPARE(game.me.pot(), "80");
        QCOMPARE(game.me.buttons(), "Pack, Blind 20, Raise 40, See");
        QCOMPARE(hall().levers().count(MSG_GAME_GAME_OPERTAION), 0); // the list of buy-ins is the menu's to ask for
    }

    void aShortCutCostsNoTurn_data()
    {
        QTest::addColumn<Moves>("before"); // the cut
        QTest::addColumn<Moves>("during");
        QTest::addColumn<Moves>("after"); // it, but before the snapshot
        QTest::addColumn<QString>("buttons");
        const Moves none;
        // A whole round in which he and Meera look and Tobias doesn't; it ends with seat 2 on turn
        // again.
        const Moves looks{{2, GAME_SEE}, {2, GAME_CHAAL}, {3, GAME_BLIND}, {1, GAME_SEE}, {1, GAME_CHAAL}};
        const Moves newHand{{2, GAME_PACK}, {3, GAME_PACK}};
        const Moves firstBets{{3, GAME_BLIND}, {1, GAME_BLIND}};
        QTest::newRow("the own turn") << none << none << none << "Pack, Blind 10, Raise 20, See";
        QTest::newRow("after a look") << Moves{{2, GAME_SEE}} << none << none << "Pack, Blind, Raise";
        QTest::newRow("another's turn") << Moves{{2, GAME_BLIND}} << none << none << "Pack, See";
        QTest::newRow("not shown yet") << sideShow << none << none << "Pack, Blind 10, Raise 20, Show, See";
        QTest::newRow("heard on the way back") << none << none << sideShow << "Pack, Blind 10, Raise 20, Show, See";
        QTest::newRow("of a new hand") << none << newHand << firstBets << "Pack, Blind 10, Raise 20, See";
        QTest::newRow("somebody packs") << looks << Moves{{3, GAME_PACK}} << none << "Pack, Chaal 20, Raise 40";
    }
    void aShortCutCostsNoTurn()
    {
        QFETCH(Moves, before);
        QFETCH(Moves, during);
        QFETCH(Moves, after);
        QFETCH(QString, buttons);
        Game game(*this, true);
        // The next hand follows at once, so 100 ms are enough for it to begin during the cut.
        hall().rooms().setPace(hall::Pace::withoutGaps());
        make(game, before);
        hall().levers().delay(MSG_REQUEST_START_GAME, 1s, 1);
        QVERIFY(beAway([&] {
            make(game, during);
            pass(100ms); // a new hand begins
        }));
        // beAway() has returned but the snapshot is still a second off, so these moves reach the
        // client first and must survive it.
        make(game, after);
        pass(1s);
        QCOMPARE(game.me.buttons(), buttons);
        // 0 is the back of a card: his cards lie open just in the rows where he looked before the
        // cut.
        QCOMPARE(!game.me.cardsAt(1).contains(0), before.contains({2, GAME_SEE}));
        // The time goes on with the turn: the cut has neither lost it nor used it up.
        QVERIFY(game.me.table().turn()->secondsLeft() >= 20 && game.me.table().turn()->secondsLeft() < 30);
    }

    void aSecondCutOnTheWayBackCostsNoTurn()
    {
        Game game(*this, true);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        // For the first return only. The second cut comes before this snapshot does, so the client
        // has to carry what it knows over both.
        hall().levers().delay(MSG_REQUEST_START_GAME, 1s, 1);
        QVERIFY(beAway([&] { make(game, {{3, GAME_BLIND}}); }));
        make(game, {{1, GAME_BLIND}}); // all that he hears of the round
        QVERIFY(beAway([] {}));
        pass(1s);
        QCOMPARE(game.me.buttons(), "Pack, Blind 10, Raise 20, See");
        // Antes of 30 and three bets of 10, of which the one by Tobias was made unheard.
        QCOMPARE(game.me.pot(), "60");
    }

    void aTurnOfAnEarlierHandIsNotTakenForThisOnes_data()
    {
        QTest::addColumn<int>("firstBet"); // Meera's
        QTest::addColumn<int>("lastBet");
        QTest::addColumn<bool>("isQuick");
        // Meera has 10 + 10 = 20 in when he looks, and 10 + 20 = 30 two hands later. The amounts
        // would fit one hand that went on; the time that has passed doesn't.
        QTest::newRow("nobody has less in, but a minute is over") << GAME_BLIND << GAME_PUT_IN << false;
        // Here it is 30 first and 20 later. A stake doesn't shrink within a hand, so this must be
        // another one.
        QTest::newRow("after seconds, but with less in") << GAME_PUT_IN << GAME_BLIND << true;
    }
    void aTurnOfAnEarlierHandIsNotTakenForThisOnes()
    {
        QFETCH(int, firstBet);
        QFETCH(int, lastBet);
        QFETCH(bool, isQuick);
        Game game(*this, true);
        hall().rooms().setPace(hall::Pace::withoutGaps());
        // With two players the deal alternates, so hand 4 has the same dealer as hand 2 and can't
        // be told from it by that.
        act(game.room, game.tobias, GAME_STAND_UP);
        make(game, {{2, GAME_PACK}});
        const auto comesTo = [&](size_t hand) {
            const hall::RoomState &room = game.room.state();
            // Hand 2, for example, is running when one hand is on record and somebody is on turn.
            return passUntil([&] { return room.records.size() + 1 == hand && room.actor() != 0; }, 40s);
        };
        QVERIFY(comesTo(2));
        make(game, {{1, firstBet}, {2, GAME_SEE}});
        pass(6s);
        QVERIFY(game.me.buttons().contains("Show"));
        QVERIFY(beAway([&] {
            for (const int next : {3, 4}) { // in which he is the dealer again
                // A pack ends the hand at once. Without it the hand goes on until the hall ends
                // it, within the 40 s that comesTo() allows.
                if (isQuick)
                    make(game, {{1, GAME_PACK}});
                QVERIFY(comesTo(next));
            }
            make(game, {{1, lastBet}});
        }));
        // Neither the old turn nor the cards that he had looked at may come back.
        QCOMPARE(game.me.buttons(), "");
        QCOMPARE(game.me.cardsAt(1), backs);
    }

    void hisCardsAreKeptForTheirHandOnly_data()
    {
        QTest::addColumn<hall::Seat>("seat");
        QTest::addColumn<int>("more"); // chips there when he is back
        QTest::addColumn<int>("moreIn");
        QTest::addColumn<bool>("isSame");
        // Before the cut each player has 480 chips and 20 in. Here seat 3 comes back with 470 and
        // 30: what left the chips went into the stake, so it is the same hand.
        QTest::newRow("somebody has bet") << 3 << -10 << 10 << true;
        // 980 is within the highest buy-in of 1000, so seat 3 may have bought the chips, and they
        // prove no win.
        QTest::newRow("who has packed has brought chips") << 3 << 500 << 0 << true;
        // 10 chips have gone without being in the stake, so a hand must have ended in between.
        QTest::newRow("he was packed, and the same player deals again") << 2 << -10 << 0 << false;
        QTest::newRow("somebody else has lost the hand") << 3 << -10 << 0 << false;
        // Unlike seat 3's, a gain of his own that he hasn't applied for can't be a purchase.
        QTest::newRow("he has won it") << 2 << 30 << 0 << false;
        // The stake has gone back to the chips, which doesn't happen while a hand goes on.
        QTest::newRow("the hand was made void") << 2 << 10 << -10 << false;
    }
    void hisCardsAreKeptForTheirHandOnly()
    {
        QFETCH(hall::Seat, seat);
        QFETCH(int, more);
        QFETCH(int, moreIn);
        QFETCH(bool, isSame);
        Game game(*this, true);
        make(game, {{2, GAME_BLIND}, {3, GAME_BLIND}, {1, GAME_BLIND}, {2, GAME_SEE}});
        game_pb::StartGameMsgAck answer = seating(game, RoomPhase::Hand, GAME_SIT_DOWN | GAME_JOIN_PLAY);
        game_pb::PlayerInfo &player = playerAt(answer, seat);
        player.set_currentchips(player.currentchips() + more);
        player.set_roundchips(player.roundchips() + moreIn);
        QVERIFY(comeBackTo(answer));
        QCOMPARE(game.me.cardsAt(1) != backs, isSame);
    }

    void aPauseMayStopTheHandAtOnce()
    {
        Game game(*this, false);
        constexpr qint64 inHand = GAME_SIT_DOWN | GAME_JOIN_PLAY;
        // Uses up 20 s of his turn, so the counts above 25 below show that its time has begun
        // anew.
        pass(20s);
        QVERIFY(comeBackTo(seating(game, RoomPhase::Paused, inHand)));
        QCOMPARE(game.me.buttons(), "Pack, Blind 10, Raise 20, See");
        QVERIFY(game.me.table().turn()->secondsLeft() > 25); // his time stands still
        game_pb::PlayerTableOperationMsg start;
        start.set_operation(GAME_START);
        push(game.me, MSG_PLAYER_OPERATION_RESP, start);
        QVERIFY(comeBackTo(seating(game, RoomPhase::Hand, inHand)));
        QCOMPARE(game.me.buttons(), "Pack, Blind 10, Raise 20, See");
        QVERIFY(game.me.table().turn()->secondsLeft() > 25);
    }

    void aPauseAfterTheHandIsNoHand()
    {
        Game game(*this, true);
        game_pb::StartGameMsgAck answer = seating(game, RoomPhase::Paused, GAME_SIT_DOWN | GAME_JOIN_PLAY);
        // 1010 is above the highest buy-in of 1000, so she can't have bought it. That has to
        // outweigh the status, which still has everybody playing.
        playerAt(answer, 1).set_currentchips(1010); // she has won, but the stakes still lie there
        QVERIFY(comeBackTo(answer));
        QCOMPARE(game.me.buttons(), "");
        QVERIFY(game.me.sees("startgame_btn"));
    }

    void whoIsOutMayStillCountAsPlaying_data()
    {
        QTest::addColumn<Moves>("before"); // the cut
        QTest::addColumn<int>("bet");      // meanwhile, at seat 1
        QTest::addColumn<QString>("buttons");
        // In the answer everybody counts as playing, so the client must remember who had packed
        // before the cut.
        QTest::newRow("another has packed") << Moves{{2, GAME_BLIND}, {3, GAME_PACK}} << 0 << "Pack, See";
        QTest::newRow("he himself has packed") << Moves{{2, GAME_PACK}} << 0 << "";
        // The turn goes from 2 to 3 to 1, so 10 more in at seat 1 means that he has acted already.
        QTest::newRow("somebody has bet, so his turn is over") << Moves() << 10 << "";
    }
    void whoIsOutMayStillCountAsPlaying()
    {
        QFETCH(Moves, before);
        QFETCH(int, bet);
        QFETCH(QString, buttons);
        Game game(*this, false);
        make(game, before);
        game_pb::StartGameMsgAck answer = seating(game, RoomPhase::Hand, GAME_SIT_DOWN | GAME_JOIN_PLAY);
        // The bet moves from her chips to her stake; the sum stays the same, as it must within one
        // hand.
        playerAt(answer, 1).set_currentchips(playerAt(answer, 1).currentchips() - bet);
        playerAt(answer, 1).set_roundchips(playerAt(answer, 1).roundchips() + bet);
        QVERIFY(comeBackTo(answer));
        QCOMPARE(game.me.buttons(), buttons);
        for (const int place : {1, 2}) {
            // Places 1 and 2 are seats 2 and 3, as he sits at seat 2.
            const bool hasPacked = before.contains({place + 1, GAME_PACK});
            QCOMPARE(game.me.at(place, "player_state_img"), hasPacked ? "Packed" : "");
            QCOMPARE(game.me.cardsAt(place), hasPacked ? QList<int>() : backs);
        }
    }

    void whoHasPackedIsInTheNextHand_data()
    {
        QTest::addColumn<bool>("hasAnotherWon");
        QTest::newRow("somebody has won since") << true;
        QTest::newRow("he may pack again") << false;
    }
    void whoHasPackedIsInTheNextHand()
    {
        QFETCH(bool, hasAnotherWon);
        Game game(*this, false);
        make(game, {{2, GAME_BLIND}, {3, GAME_PACK}});
        game_pb::StartGameMsgAck answer = seating(game, RoomPhase::Hand, GAME_SIT_DOWN | GAME_JOIN_PLAY);
        if (hasAnotherWon) {
            // More than the highest buy-in of 1000, so a hand was won, and Tobias's pack belongs
            // to that one.
            playerAt(answer, 1).set_currentchips(1500); // and the losers have filled up
        } else {
            hand_pb::PlayerOprtNotify notify;
            notify.set_opttype(GAME_SEE);
            // Leave to pack makes sense only for somebody with cards, so seat 3 must have been
            // dealt in again. The client hears this before the cut.
            notify.add_oprtrulearray()->set_pos(3);
            notify.mutable_oprtrulearray(0)->set_allowgiveupcard(1);
            push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        }
        QVERIFY(comeBackTo(answer));
        QCOMPARE(game.me.cardsAt(2), backs);
    }

    void theAnswerToACompareChangesNothing()
    {
        Game game(*this, true);
        hand_pb::PlayerOprtNotify notify;
        // Carries no rule for any seat, which must not be read as nobody being on turn.
        notify.set_opttype(5);
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QVERIFY(game.me.table().turn()->isOwn());
        QCOMPARE(game.me.textOf("base_score_txt"), "Stake 10  ·  Round 1");
        QVERIFY(beAway([] {}));
        QCOMPARE(game.me.buttons(), "Pack, Blind 10, Raise 20, See");
    }

    void aPackMayBeToldByAnEcho()
    {
        Game game(*this, true);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        QVERIFY(game.me.sees("place2/waitline_progress"));
        // Only the echo is sent, with no new rules after it, so the pack must be shown from this
        // message alone.
        game_pb::PlayerTableOperationMsg echo;
        echo.set_operation(GAME_PACK);
        echo.set_playertablepos(3);
        push(game.me, MSG_PLAYER_OPERATION_RESP, echo);
        QCOMPARE(game.me.at(2, "player_state_img"), "Packed");
        QCOMPARE(game.me.cardsAt(2), QList<int>());
        QVERIFY(!game.me.sees("place2/waitline_progress"));
        QCOMPARE(game.me.buttons(), "Pack, See");
    }

    void aLookDuringTheDealOutlastsIt()
    {
        Game game(*this, true);
        hall().rooms().setPace(hall::Pace::withoutGaps());
        make(game, {{1, GAME_PACK}, {3, GAME_PACK}});
        QVERIFY(passUntil([&] { return game.me.table().cards()->isDealing(); }));
        // The look arrives while cards are still being dealt, and the rest of the deal must not
        // undo it: afterwards See is no longer offered.
        act(game.room, game.me.id, GAME_SEE);
        pass(5s);
        QCOMPARE(game.me.buttons(), "Pack");
    }

    void aSeatTakenBetweenHandsCostsNoTurn()
    {
        Game game(*this, true);
        hall().rooms().setPace(hall::Pace::withoutGaps());
        // He is the last one left and gets up at once, so that he sits down again while the
        // settlement is still shown.
        make(game, {{1, GAME_PACK}, {3, GAME_PACK}, {2, GAME_STAND_UP}});
        act(game.room, game.me.id, GAME_SIT_DOWN, 2);
        game.room.grantChips(game.me.id, 500);
        pass(10s); // the next hand was dealt while the settlement held the answer back
        // Somebody else is on turn, but he has been dealt in.
        QCOMPARE(game.me.buttons(), "Pack, See");
        QVERIFY(beAway([] {}));
        pass(1s);
        QCOMPARE(game.me.buttons(), "Pack, See");
    }

    void aPauseToComeOutlastsASnapshot_data()
    {
        QTest::addColumn<bool>("byHim"); // of which only the others hear
        QTest::addColumn<Moves>("before");
        QTest::addColumn<Moves>("during"); // the cut
        QTest::addColumn<bool>("bySitting");
        const Moves none;
        const Moves lastPacks{{2, GAME_PACK}, {3, GAME_PACK}};
        QTest::newRow("he is back") << true << none << none << false;
        QTest::newRow("he is back before it was shown") << false << sideShow << none << false;
        QTest::newRow("he is back in the settlement") << false << none << lastPacks << false;
        QTest::newRow("he has paused, and the same") << true << none << lastPacks << false;
        QTest::newRow("he sits down") << true << none << none << true;
    }
    void aPauseToComeOutlastsASnapshot()
    {
        QFETCH(bool, byHim);
        QFETCH(Moves, before);
        QFETCH(Moves, during);
        QFETCH(bool, bySitting);
        // The pause takes effect when the hand is over. In his own room he orders it himself;
        // otherwise the bot does.
        Game game(*this, byHim);
        make(game, before);
        if (byHim)
            game.me.table().commands()->OnPauseButtonClick();
        else
            act(game.room, game.owner, GAME_PAUSE);
        settle();
        if (bySitting) {
            // The hand goes on without him. The answer about his new seat must leave both the
            // coming pause and the room's limit as they were.
            act(game.room, game.me.id, GAME_STAND_UP);
            act(game.room, game.me.id, GAME_SIT_DOWN, 5);
            QCOMPARE(game.me.table().room()->maxBuyIn(), 1000); // the answer doesn't tell
        } else {
            QVERIFY(beAway([&] { make(game, during); }));
            act(game.room, game.me.id, GAME_PACK);
        }
        act(game.room, game.tobias, GAME_PACK);
        pass(10s);
        QCOMPARE(game.me.textOf("headline"), "Game Pause");
        QCOMPARE(game.me.sees("startgame_btn"), byHim && !bySitting); // else he must bring chips first
    }

    void aPauseOutlastsAHandThatHadBegunBehindTheResult()
    {
        Game game(*this, true);
        hall().rooms().setPace(hall::Pace::withoutGaps());
        make(game, {{2, GAME_PACK}, {3, GAME_PACK}});
        pass(1500ms);
        // Both at once: the hall plays the next hand while the client still shows the last result.
        QVERIFY(game.room.state().hand && game.me.table().hand()->isSettling());
        // Pressed during the result, but the next hand has begun and is played out first. The
        // client must keep the pause in mind until that one is over.
        game.me.table().commands()->OnPauseButtonClick();
        pass(5s);
        make(game, {{1, GAME_PACK}, {3, GAME_PACK}});
        pass(10s);
        QVERIFY(game.me.sees("startgame_btn"));
    }

    void theSnapshotDecidesAboutAPause()
    {
        Game game(*this, true);
        // The pause and the packs that end the hand go unheard, and so does the start later on.
        // Each time the snapshot has to correct what the client believed before the cut.
        QVERIFY(beAway([&] {
            for (const auto &[id, operation] :
                 {std::pair(game.owner, GAME_PAUSE), {game.tobias, GAME_PACK}, {game.meera, GAME_PACK}})
                act(game.room, id, operation);
            pass(5s); // until then it says that the hand is settled
        }));
        QVERIFY(game.me.sees("startgame_btn"));
        QVERIFY(beAway([&] { act(game.room, game.owner, GAME_START); }));
        QVERIFY(!game.me.sees("startgame_btn") && !game.me.table().room()->isPaused());
    }

    void aCallForChipsMayComeBeforeTheSeatAndARefusalAfterIt()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(hall().accounts().createBot().id);
        hall().rooms().leaveOutExtras();
        me.enter(room);
        game_pb::PlayerTableOperationMsg call;
        call.set_operation(GAME_BUY_IN);
        call.set_playertablepos(3);
        call.mutable_player()->set_tablepos(0); // the same as none
        call.set_opvalue(15);
        // He has no seat yet, so the call is kept without a dialog until he takes seat 3.
        push(me, MSG_PLAYER_OPERATION_RESP, call);
        QVERIFY(!me.isOpen(PanelId::BringIn));
        QVERIFY(me.click("btn_sit_down3"));
        QVERIFY(me.isOpen(PanelId::BringIn));
        push(me, MSG_PLAYER_OPERATION_RESP, call);
        QCOMPARE(me.at(1, "left_time_text"), "15");
        pass(15s);
        QCOMPARE(me.at(1, "left_time_text"), "0");
        // The 0 stays for a moment before the count disappears.
        pass(1s);
        QVERIFY(!me.sees("left_time_text"));

        me.apply(100);
        game_pb::PlayerTableOperationMsg seatFreed;
        seatFreed.set_operation(GAME_STAND_UP);
        seatFreed.set_playertablepos(3);
        // The seat goes first and the refusal follows; he must still be told of it.
        push(me, MSG_PLAYER_OPERATION_RESP, seatFreed);
        game_pb::PlayerGameOpertaionAck refusal;
        // Neither opvalue nor gold is set, which makes this a refusal.
        refusal.set_opertaionid(GAME_OPERATION_ANSWER_BUY_IN);
        push(me, MSG_GAME_GAME_OPERTAION_RSP, refusal);
        QCOMPARE(me.box(), "President refused");
    }

    void aLateOrRefusedLookChangesNothing_data()
    {
        QTest::addColumn<Moves>("before");
        QTest::addColumn<int>("result");
        QTest::addColumn<QString>("buttons");
        QTest::newRow("refused") << Moves() << 0 << "Pack, Blind 10, Raise 20, See";
        QTest::newRow("after his pack") << Moves{{2, GAME_PACK}} << 1 << "";
        QTest::newRow("after the hand") << Moves{{1, GAME_PACK}, {3, GAME_PACK}} << 1 << "";
    }
    void aLateOrRefusedLookChangesNothing()
    {
        QFETCH(Moves, before);
        QFETCH(int, result);
        QFETCH(QString, buttons);
        Game game(*this, true);
        // Leaves his look unanswered, so that the answer made below is the first he gets.
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(game.me.click("btn_see_card"));
        // Keeps the next hand from starting, so in the row that ends this one he stays without
        // cards and is offered the start.
        game.me.table().commands()->OnPauseButtonClick();
        make(game, before);
        pass(before.size() > 1 ? 10s : 0s);

        hand_pb::RespShowCard answer;
        answer.set_result(result);
        answer.mutable_playercard()->set_playerpos(2);
        // The cards are sent even with result 0, so the client has to go by the result and not by
        // whether there are cards.
        for (const hall::Card card : pair)
            answer.mutable_playercard()->add_cardarray(card);
        push(game.me, MSG_SHOW_RESP, answer);
        QCOMPARE(game.me.buttons(), buttons);
        // The request is over in each row, even where its cards were dropped; otherwise the
        // buttons would go on waiting.
        QCOMPARE(game.me.table().actionBar()->asked(), ActionBar::Button::None);
        QCOMPARE(game.me.cardsAt(1), buttons.isEmpty() ? QList<int>() : backs);
        QCOMPARE(game.me.sees("startgame_btn"), before.size() > 1);
    }

    void theSettlementNeedNotNameThePlayers()
    {
        Game game(*this, false);
        make(game, {{2, GAME_PACK}, {3, GAME_PACK}});
        pass(1200ms);
        // The names have to come from the seats that the client already knows.
        QCOMPARE(game.me.textOf("headline"), "Meera wins");
        QCOMPARE(game.me.at(2, "name"), "Tobias");
        // Her 490 and the pot of 30.
        QCOMPARE(game.me.table().seats()->getPlayerInfo(1).currentChips, 1020);
    }

    void aShowMayNameItsLoserAlone()
    {
        Game game(*this, false);
        make(game, {{2, GAME_BLIND}, {3, GAME_PACK}, {1, GAME_SHOW}});
        // Places 1 and 5 are seats 2 and 1, the two in the show. If the message names one of them,
        // the other is whoever hasn't packed.
        QVERIFY(game.me.sees("place1/waitline_progress") && game.me.sees("place5/waitline_progress"));
        QVERIFY(!game.me.sees("place2/waitline_progress"));
    }

    void nobodyNeedTellThatOthersHaveTheirChips()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(hall().accounts().createBot().id);
        hall().rooms().leaveOutExtras();
        me.settleIn(room, 2);
        QCOMPARE(me.guidance(), "Two players are needed. Invite a friend.");
        addBot(room, "Meera", 3);
        // Nothing tells him that Meera has her chips, so her seat must be enough to count her as
        // the second player.
        QCOMPARE(me.guidance(), "Waiting for the owner to start");
    }

    void theButtonsFollowTheirOwnFlags()
    {
        Game game(*this, true);
        hand_pb::PlayerOprtNotify notify;
        notify.set_opttype(GAME_SEE);
        // Stays part of the message, so each step below changes the flags left by the step before
        // and pushes the whole again.
        hand_pb::PlayerOprtRule &own = *notify.add_oprtrulearray();
        own.set_pos(2);
        own.set_allowseecard(1); // he has gone all in blind
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QCOMPARE(game.me.buttons(), "See");

        own.set_allowgiveupcard(1);
        own.set_allowaddbet(1);
        for (const int price : {20, 40}) {
            hand_pb::AddBetSelect &raise = *own.mutable_betrule()->add_addbetselect();
            raise.set_score(price);
            raise.set_status(1);
        }
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QCOMPARE(game.me.buttons(), "Pack, Raise, See"); // the server will choose

        own.clear_allowseecard();
        own.clear_allowaddbet();
        own.set_isoprter(1);
        own.set_allowfolwbet(1);
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(game.me.click("fight_genzhu_btn")); // which he can't pay any more

        // The call just pressed is no longer allowed, so its wait must end and the other buttons
        // return.
        own.clear_allowfolwbet();
        own.set_allowallin(1);
        // More than he has, so the button names his 490 and not the 800.
        own.mutable_betrule()->set_flowbet(800); // what a call would cost
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QCOMPARE(game.me.buttons(), "Pack, All in 490");

        // One button serves for both, and its words tell what is allowed.
        own.set_allowcomparecard(1);
        own.set_allowshowcard(1);
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QCOMPARE(game.me.buttons(), "Pack, All in 490, Show\nSide show");
        game.me.shot("show_and_side_show");
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(game.me.click("fight_bipai_btn")); // for a show
        // A pressed button waits as long as its own flag stands. Clearing the compare leaves the
        // show waiting; clearing the show below ends that wait and frees the button.
        own.clear_allowcomparecard();
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QCOMPARE(game.me.buttons(), "Pack, All in 490"); // it still waits
        own.clear_allowshowcard();
        own.set_allowcomparecard(1);
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QCOMPARE(game.me.buttons(), "Pack, All in 490, Side show");
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        QVERIFY(game.me.click("fight_bipai_btn"));
        // The same rule for a side show: with its flag gone the wait ends, and another button can
        // be pressed.
        own.clear_allowcomparecard(); // the other has packed
        push(game.me, MSG_PLAYER_OPERATION_NOTIFY, notify);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        QCOMPARE(game.me.at(1, "cards_tag"), ""); // he hasn't looked
    }

    void theSnapshotMayComeBehindAnEmptyAnswer()
    {
        Game game(*this, false);
        // The first request gets an empty answer of another kind. The client must not take it for
        // a table with nobody at it, but wait for the snapshot that welcome() sends.
        hall().levers().answerWith(MSG_REQUEST_START_GAME, MSG_PLAYER_ENTER_ROOM, game_pb::StartGameMsgAck(), 1);
        QVERIFY(beAway([] {}));
        game.room.welcome(game.me.id, MSG_REQUEST_START_GAME_ACK, SubGameConfig::GAME_ID);
        settle();
        QVERIFY(game.me.click("fight_genzhu_btn"));
    }

    void aReturnMayBeAnsweredLikeASitDownAndAHandGoesOnInAnyState()
    {
        Game game(*this, true);
        // Says that the room is paused and that nobody is in a hand, although one is under way. He
        // must still be able to bet when his turn comes.
        game_pb::StartGameMsgAck answer = seating(game, RoomPhase::Paused, GAME_SIT_DOWN);
        answer.set_result(MsgResult::SIT_DOWN_OK);
        hall().levers().answerWith(MSG_REQUEST_START_GAME, MSG_PLAYER_ENTER_ROOM, answer);
        QVERIFY(beAway([] {}));
        QVERIFY(!game.me.table().line().isReturning());
        act(game.room, game.tobias, GAME_PACK);
        // Keeps his bet unanswered for a second, so that the repeated answer arrives in between.
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 1s, 1);
        QVERIFY(game.me.click("fight_genzhu_btn"));
        push(game.me, MSG_PLAYER_ENTER_ROOM, answer); // to a repeated request
        // The same answer again must not withdraw the bet that he has just asked for.
        QCOMPARE(game.me.table().actionBar()->asked(), ActionBar::Button::Bet);
        pass(2s);
        // 30 of antes and his 10, counted once.
        QCOMPARE(game.me.pot(), "40");
    }
};

QTEST_MAIN(PlainServerTest)
#include "PlainServerTest.moc"
