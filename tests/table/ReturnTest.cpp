/*
 * Plays a client against a test hall and checks what is on the screen after the line, the app or
 * the server's memory of the player fails. Most tests build a table with startHand or
 * startWithLastChips, disturb it through the hall's levers, and compare panels, chips and request
 * counts afterwards. The usual path is cutTheLine, something that happens while he is away, then
 * mendTheLine, which waits for the client's own MSG_REQUEST_START_GAME; the answer to it is the
 * snapshot that restores the table. The waits passed to pass and passUntil are part of what is
 * tested, so changing one can move a step to the other side of a timeout.
 */
#include "kyd_game_message.pb.h"
#include "kyd_poker_message.pb.h"
#include "model/games/SubGameConfig.h"
#include "panels/PanelGuest.h"
#include "protocol/MsgDef.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "support/RoomSteps.h"

using namespace RoomConfig;
using namespace TableCommands;

/// Back at the table after a lost connection, and thrown out of it. Login, lobby and panels are the real ones.
class ReturnTest : public AtTable {
    Q_OBJECT

    /// By the lobby's keypad.
    hall::Room &join(Guest &me)
    {
        hall::Room &room = openRoom(me.id);
        me.reachLobby();
        // A helper that returns a value can't use QVERIFY, which expands to a plain return, so a
        // failure here stops the whole run.
        if (!joinRoom(me, room.number()))
            qFatal("the table didn't open");
        return room;
    }
    /// The player at seat 2 acts first, against Meera and Tobias.
    hall::Room &startHand(Guest &me)
    {
        // Many numbers below follow from this start. Each of the three pays 10 into the pot, so it
        // holds 30 and he has 990. A blind bet of 10 then leaves 980, a chaal of 20 after seeing
        // his cards leaves 970. The panels count places from his own seat: seat 2 is place 1,
        // Tobias at seat 3 is place 2, Meera at seat 1 is place 5.
        hall::Room &room = join(me);
        room.sit(me.id, 2);
        room.grantChips(me.id, 1000);
        addBot(room, "Meera", 1);
        addBot(room, "Tobias", 3);
        // Has to be set before GAME_START, which uses it up as the next deal. The hands are tied
        // to seats, so he gets the pair that inTheOwnTurn looks for.
        hall().rooms().giveNextDeal({{1, flush}, {2, pair}, {3, low}});
        act(room, me.id, GAME_START);
        return room;
    }
    /// His last chips are in the pot, in somebody else's room.
    hall::Room &startWithLastChips(Guest &me, int others = 1)
    {
        const hall::UserId owner = hall().accounts().createBot().id;
        // The minimum is lowered to 10 so that he can sit down with exactly what the start of a
        // hand costs. From then on he has nothing left unless he wins the pot.
        hall::Room &room = openRoom(owner, {.minBuyIn = 10});
        hall().rooms().enter(owner, room.number());
        me.settleIn(room, 1, 10);
        // He holds seat 1, so the bots begin at 2. With one other, his packing ends the hand and
        // the settlement follows; with two, seats 2 and 3 play on without him.
        for (int seat = 2; seat < 2 + others; ++seat)
            addBot(room, "Meera", hall::Seat(seat));
        act(room, owner, GAME_START);
        pass(5s);
        return room;
    }
    void cutTheLine()
    {
        // Refusing comes before closing, or the client could be connected again at once. The
        // requests are forgotten last, so that whatever is counted later was sent after the cut.
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        hall().levers().forgetRequests();
        settle();
    }
    [[nodiscard]] bool mendTheLine()
    {
        // True once the hall has counted a request for the table, which shows that the client came
        // back by itself. The count must have been cleared before, by cutTheLine or by hand, or an
        // old request would satisfy it at once. The answer may still be outstanding: tests that
        // delay or ignore it rely on that.
        hall().levers().refuseConnections(false);
        return passUntil([&] { return hall().levers().count(MSG_REQUEST_START_GAME) > 0; }, 2s);
    }

private slots:
    void aFloodOfOtherLoginsEndsAtTheLoginScreen()
    {
        // Qt reports a failed connect only as a warning. This turns such a warning into a failure
        // of this test, so the repeated messages can't leave broken connections behind unnoticed.
        QTest::failOnWarning(QRegularExpression("QObject::connect"));
        PanelGuest me(hall(), "Amina");
        me.enter(openRoom(me.id));
        // The first message already leads away from the table. The other eight find the client on
        // its way out or at the login screen, and must not disturb it.
        for (int count = 0; count < 9; ++count)
            hall().switchboard().send(me.id, MsgDef::MSG_GAME_OTHERLOGIN_ACK, SubGameConfig::GAME_ID);
        settle();
        QCOMPARE(me.scene(), "LoginPart");
    }

    void inTheOwnTurn()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn());
        QVERIFY(me.click("btn_see_card"));
        pass(5s);
        cutTheLine();
        // Happens while he is cut off, so he can know of it only from the snapshot.
        act(room, room.state().playerAt(3), GAME_PACK);
        pass(3s);
        QVERIFY(mendTheLine());

        QCOMPARE(me.cardsAt(1), codes(pair));
        QCOMPARE(me.at(1, "cards_tag"), "Pair");
        QCOMPARE(me.cardsAt(5), backs);
        QCOMPARE(me.at(2, "player_state_img"), "Packed");
        QCOMPARE(me.pot(), "30");
        // The price shows that the snapshot knows he has seen his cards: chaal is 20, where a
        // blind player would be offered 10.
        QCOMPARE(me.buttons(), "Pack, Chaal 20, Raise 40, Show");
        // The clock goes on instead of starting anew. About 8 seconds have passed, 5 before the
        // cut and 3 after it, so 20 to 23 left fits a turn of roughly 30.
        QVERIFY(me.table().turn()->secondsLeft() >= 20 && me.table().turn()->secondsLeft() <= 23);
        me.shot("back");
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(me.chips(), "970");
    }

    void duringTheDeal()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        // Long enough for the tip to be over and for the deal to have begun, but not for the cards
        // to have arrived.
        pass(StepTip::duration + 300ms);
        cutTheLine();
        QVERIFY(mendTheLine());
        pass(3s);
        // The three places in use, his own included: the interrupted deal must end with
        // everybody's cards on the table, face down.
        for (const int place : {1, 2, 5})
            QCOMPARE(me.cardsAt(place), backs);
        QCOMPARE(me.buttons(), "Pack, Blind 10, Raise 20, See");
    }

    void duringTheSettlement()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn());
        // With both others out he wins the pot, and the settlement holds the message gate. Lock()
        // being true below makes sure that the cut really falls into it.
        act(room, room.state().playerAt(1), GAME_PACK);
        act(room, room.state().playerAt(3), GAME_PACK);
        QVERIFY(me.table().messageGate().Lock());
        hand_pb::SendCardNotify waits; // and is old when he is back
        // Addressed to his own seat and pushed while the gate is held, so it has to wait. If it
        // were still played after the return, it would act on a table that the snapshot has
        // already replaced.
        waits.add_playercard()->set_playerpos(2);
        waits.mutable_playercard(0)->add_cardarray(0);
        push(me, MSG_SENDCARD_NOTIFY, waits);
        cutTheLine();
        QVERIFY(mendTheLine());
        QVERIFY(!me.table().messageGate().Lock());
        // 990 and the pot of 30 make 1,020. The next hand, seen further down, has not yet taken
        // its 10.
        QCOMPARE(me.chips(), "1,020");
        QCOMPARE(me.textOf("headline"), "Waiting for the others");
        // The next hand reaches him as usual, which shows that nothing left from the old
        // settlement blocks the messages. The buttons are those of a player who is waiting for his
        // turn.
        QVERIFY(passUntil([&] { return me.buttons() == "Pack, See"; }));
        QCOMPARE(me.pot(), "30");
    }

    void afterAHallThatWentSilent()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        QVERIFY(me.awaitTurn());
        // Nothing is closed here, so the client has to conclude from the silence alone that the
        // line is dead.
        hall().levers().freeze();
        QVERIFY(passUntil([&] { return me.sees("LoadingOfflineLayer"); }, 25s));
        // There was no cutTheLine to clear the counts, and mendTheLine would otherwise be content
        // with a request from before the freeze.
        hall().levers().forgetRequests();
        hall().levers().freeze(false);
        QVERIFY(mendTheLine());
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(me.chips(), "980");
    }

    void aPressWithoutAnAnswerFindsASilentHallSooner()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        QVERIFY(me.awaitTurn());
        hall().levers().freeze();
        QVERIFY(me.click("fight_genzhu_btn"));
        // The limit is 10 seconds, against 25 in afterAHallThatWentSilent: a press that stays
        // unanswered is a reason to doubt the line earlier.
        QVERIFY(passUntil([&] { return me.sees("LoadingOfflineLayer"); }, 10s));
    }

    void noBetIsMadeBeforeTheTableIsKnownAgain()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn() && me.click("menu_btn"));
        // Only the first answer is held back, for 7 seconds. With the request at 0, the client
        // asks again and is answered before 6; he bets at 6, the late first answer arrives at 7,
        // and the answer to the bet at 8. The checks at 7.5 and 8 lie on either side of that last
        // one.
        hall().levers().delay(MSG_REQUEST_START_GAME, 7s, 1);
        cutTheLine();
        QVERIFY(mendTheLine());
        QCOMPARE(me.buttons(), "");
        QCOMPARE(me.guidance(), "Connecting again");
        act(room, room.state().playerAt(3), GAME_PACK); // its rules must not bring the buttons back
        QCOMPARE(me.buttons(), "");

        pass(6s); // it is asked for again
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 2s, 1);
        QVERIFY(me.click("fight_genzhu_btn"));
        pass(1500ms); // the first answer comes after all, and doesn't know of the bet
        // At 7.5 the old snapshot has come in and still shows his turn as open. Were the buttons
        // to return with it, he could act a second time while his bet is on its way.
        QVERIFY(!me.click("fight_giveup_btn"));
        pass(500ms);
        QCOMPARE(me.chips(), "980");
    }

    void fromTheBackgroundIntoALaterHand()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn());
        me.app().onEnterBackground();
        settle();
        // Both packs give him the pot, and the 8 seconds that follow are enough for another hand
        // to start. He comes back into a hand whose beginning he has missed.
        act(room, room.state().playerAt(1), GAME_PACK);
        act(room, room.state().playerAt(3), GAME_PACK);
        pass(8s);
        QCOMPARE(me.chips(), "990"); // nothing has reached him

        me.app().onEnterForeground();
        // 990 and the 30 he won make 1,020, less 10 for the new hand: 1,010. The old hand's result
        // and the new one's start are both in the figure.
        QVERIFY(passUntil([&] { return me.chips() == "1,010"; }, 2s));
        QCOMPARE(me.pot(), "30");
        QVERIFY(me.click("btn_see_card"));
        // A card that is still face down has the code 0, so the wait ends when all of his are
        // known.
        QVERIFY(passUntil([&] { return !me.cardsAt(1).contains(0); }, 2s));
    }

    void fromTheBackgroundWithoutANetwork()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        QVERIFY(me.awaitTurn());
        me.app().onEnterBackground();
        cutTheLine();
        me.app().onEnterForeground();
        // The app is in front again but can't connect. For these 9 seconds it has to keep trying
        // without a message box, and his turn is still open when the line is mended.
        pass(9s);
        QCOMPARE(me.box(), "");
        QVERIFY(mendTheLine());
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(me.chips(), "980");
    }

    void aServerThatHasForgottenHimIsNoticed_data()
    {
        QTest::addColumn<QString>("doing");
        for (const char *doing :
             {"plays", "sits down", "brings chips", "starts the game", "watches", "waits for a hand"})
            QTest::newRow(doing) << doing;
    }
    void aServerThatHasForgottenHimIsNoticed()
    {
        QFETCH(QString, doing);
        PanelGuest me(hall(), "Ishaan");
        // The six rows need different tables. Here he is in a hand; once both others pack, he has
        // no turn and nothing to press.
        if (doing == "plays" || doing == "waits for a hand") {
            hall::Room &room = startHand(me);
            QVERIFY(me.awaitTurn());
            if (doing != "plays") {
                act(room, room.state().playerAt(1), GAME_PACK);
                act(room, room.state().playerAt(3), GAME_PACK);
            }
        } else if (doing == "starts the game") {
            me.settleIn(openRoom(me.id), 1);
        } else {
            // Somebody else owns this room, and two bots keep the hand going. Without chips he can
            // ask for some, or stand up and then either sit down again or just watch.
            hall::Room &room = startWithLastChips(me, 2);
            if (doing != "brings chips")
                act(room, me.id, GAME_STAND_UP);
        }
        hall().levers().forgetLogins();
        hall().levers().forgetRequests();
        // Does nothing for "watches" and "waits for a hand": there the client has to notice
        // without any press from him.
        const auto press = [&] {
            if (doing == "plays")
                QVERIFY(me.click("fight_genzhu_btn"));
            else if (doing == "sits down")
                me.table().seating()->OnClickSitDown(4);
            else if (doing == "brings chips")
                me.apply(100);
            else if (doing == "starts the game")
                QVERIFY(me.click("startgame_btn"));
        };
        press();
        pass(30s);
        press(); // which doesn't make it any later
        pass(30s);
        // After a minute without an answer the client still must not have tried a new login by
        // link validation. The second press, at 30 seconds, must not start the waiting over, which
        // the limit of another 30 seconds checks.
        QCOMPARE(hall().levers().count(MsgDef::MSG_LINK_VALIDATION), 0); // it might only be slow
        QVERIFY(passUntil([&] { return hall().switchboard().isOnline(me.id); }, 30s));
        // Exactly one, so the client came back with a single attempt and didn't repeat it while it
        // was under way.
        QCOMPARE(hall().levers().count(MsgDef::MSG_LINK_VALIDATION), 1);
    }

    void whoIsForgottenComesBackWhateverTheServerSays_data()
    {
        QTest::addColumn<QString>("what");
        QTest::newRow("texts for everybody") << "texts";
        QTest::newRow("that he is in no room") << "in no room";
    }
    void whoIsForgottenComesBackWhateverTheServerSays()
    {
        QFETCH(QString, what);
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        hall().levers().forgetLogins();
        if (what == "in no room") {
            // Until he is logged in again, his requests for the table are refused with 1103. A
            // client that believed this would leave for the lobby, though the room still has his
            // seat. The refusal is lifted as soon as the hall reports him online.
            hall().levers().refuse(MSG_REQUEST_START_GAME, 1103);
            connect(&hall().switchboard(), &hall::Switchboard::playerOnline, &me.app(),
                    [this] { hall().levers().release(MSG_REQUEST_START_GAME); });
        }
        // Each try lets 20 seconds pass, and in the "texts" row sends a scroll message first. Such
        // a message proves that the line works, but not that the server still knows him, so it
        // must not put off his return for ever.
        const auto isBack = [&] {
            if (what == "texts")
                hall().levers().sendBytes(
                    Frame{SocketConfig::MSG_GAME_SEND_SCROLL_MES, SubGameConfig::GAME_ID}.encode());
            pass(20s);
            return hall().switchboard().isOnline(me.id);
        };
        QVERIFY(passUntil(isBack, 100s));
        QCOMPARE(me.scene(), "TablePart");
        QVERIFY(!me.table().line().isReturning());
    }

    void aSlowServerGetsHisBetOnce()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        QVERIFY(me.awaitTurn());
        // Every answer to a move takes 11 seconds, long enough for him to press again if the
        // client let him.
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 11s);
        hall().levers().forgetRequests();
        // Presses whenever the button can be pressed, and stops once a press goes with 980 chips.
        // The result is ignored, since the client may rightly refuse each further press; the
        // checks below decide.
        const auto pressAgain = [&] { return me.click("fight_genzhu_btn") && me.chips() == "980"; };
        (void)passUntil(pressAgain, 20s);
        QCOMPARE(me.chips(), "980");
        QCOMPARE(countRequests(GAME_BLIND), 1); // another might count in a turn that he hasn't seen
        QCOMPARE(hall().levers().count(MsgDef::MSG_LINK_VALIDATION), 0);
    }

    void aQuietTableKeepsItsLine()
    {
        PanelGuest me(hall(), "Ishaan");
        me.settleIn(openRoom(me.id), 1);
        hall().levers().forgetRequests();
        pass(10min);
        QVERIFY(me.sees("startgame_btn"));
        QCOMPARE(hall().levers().count(MsgDef::MSG_LINK_VALIDATION), 0);
        // Asking for the table now and then is allowed, about once a minute at most over these 10
        // minutes, but a quiet table is no reason to log in again.
        QVERIFY(hall().levers().count(MSG_REQUEST_START_GAME) <= 10);
    }

    void aSnapshotThatNobodyWaitsForLeavesOpenWhatHeHasOpened()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = openRoom(hall().accounts().createBot().id);
        me.settleIn(room, 1, 300);
        QVERIFY(me.click("menu_btn"));
        // Sends him a full snapshot for which he hasn't asked.
        room.welcome(me.id, MSG_REQUEST_START_GAME_ACK, SubGameConfig::GAME_ID);
        settle();
        QVERIFY(me.isOpen(PanelId::Menu));

        me.pressBack();
        QVERIFY(me.click("top_up_btn"));
        room.welcome(me.id, MSG_REQUEST_START_GAME_ACK, SubGameConfig::GAME_ID);
        settle();
        QVERIFY(me.isOpen(PanelId::BringIn)); // he is choosing more chips

        game_pb::StartGameMsgAck answer;
        // A reference into the message, so each change to it below goes out with the next push. No
        // seat has been set yet, and the first push therefore shows him as standing.
        game_pb::PlayerInfo &own = *answer.mutable_tableinfo()->add_players();
        own.set_playerindex(me.id);
        push(me, MSG_REQUEST_START_GAME_ACK, answer);
        QVERIFY(!me.isOpen(PanelId::BringIn)); // he has no seat to bring them to

        own.set_tablepos(1);
        own.set_status(GAME_SIT_DOWN | GAME_BUY_IN);
        push(me, MSG_REQUEST_START_GAME_ACK, answer);
        QVERIFY(me.isOpen(PanelId::BringIn)); // which calls him
        own.set_status(GAME_SIT_DOWN);
        own.set_currentchips(300);
        push(me, MSG_REQUEST_START_GAME_ACK, answer);
        QVERIFY(!me.isOpen(PanelId::BringIn)); // they have come

        QVERIFY(me.click("top_up_btn"));
        own.set_status(GAME_SIT_DOWN | GAME_BUY_IN);
        own.set_currentchips(0);
        // The snapshot calls for chips and he applies. The notice that follows is an error, but
        // not an answer to his application, so the client must go on waiting for the owner.
        push(me, MSG_REQUEST_START_GAME_ACK, answer);
        me.apply(100);
        hall().notices().error(me.id, "About something else");
        settle();
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
    }

    void anApplicationEndsWithASnapshotThatShowsItsChips()
    {
        Guest me(hall(), "Ishaan");
        hall::Room &room = openRoom(hall().accounts().createBot().id);
        me.enter(room);
        room.sit(me.id, 1);
        settle();
        me.apply(100);
        game_pb::StartGameMsgAck answer; // the owner's yes has been lost
        game_pb::PlayerInfo &own = *answer.mutable_tableinfo()->add_players();
        own.set_playerindex(me.id);
        own.set_tablepos(1);
        own.set_status(GAME_SIT_DOWN);
        // The same amount that he applied for, and no GAME_BUY_IN in the status: the chips are
        // there, so nothing is left to wait for.
        own.set_currentchips(100);
        push(me, MSG_REQUEST_START_GAME_ACK, answer);
        QVERIFY(!me.table().buyIn()->hasApplied());
    }

    void aRoomThatIsGoneIsLeft_data()
    {
        QTest::addColumn<bool>("isSeated");
        QTest::addColumn<CommandId>("answer");
        for (const CommandId answer : {MSG_PLAYER_ENTER_ROOM, MSG_REQUEST_START_GAME_ACK}) {
            // The refusal may come under either of two commands, and the client has to understand
            // both. Seated or watching makes four rows.
            QTest::addRow("his seat has gone with it, by %x", answer) << true << answer;
            QTest::addRow("who only watches may count as being nowhere, by %x", answer) << false << answer;
        }
    }
    void aRoomThatIsGoneIsLeft()
    {
        QFETCH(bool, isSeated);
        QFETCH(CommandId, answer);
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        isSeated ? me.settleIn(room, 1) : me.enter(room);
        game_pb::StartGameMsgAck inNoRoom;
        inNoRoom.set_result(1103);
        // The line is never cut here. The client learns of it from the requests that it sends
        // while all seems well, and 2 minutes leave time for several of them.
        hall().levers().answerWith(MSG_REQUEST_START_GAME, answer, inNoRoom);
        pass(2min);
        // A player with a seat can't be nowhere, so the answer means that his room is gone. For a
        // spectator it proves nothing, and he stays without a message.
        QCOMPARE(me.scene(), isSeated ? "PlatformLobbyPart" : "TablePart");
        QCOMPARE(me.box(), isSeated ? "You are no longer in the room. It may have closed." : "");
    }

    void aReturnRefusedInWordsRestsForAMinute()
    {
        const QString words = "Tables open at six";
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        // Stands until the end of the test, so every further request brings the same words back.
        hall().levers().answerWithError(MSG_REQUEST_START_GAME, words);
        cutTheLine();
        QVERIFY(mendTheLine());
        QVERIFY(me.box() == words && me.click("ok_btn"));
        QVERIFY(passUntil([&] { return me.box() == words; }, 7s) && me.click("ok_btn")); // it might have been news
        // After the second refusal the client keeps quiet for nearly a minute, or he would be
        // closing boxes all the time. The next wait of 10 seconds makes sure that it does try
        // again.
        QVERIFY(!passUntil([&] { return !me.box().isEmpty(); }, 59s));
        QVERIFY(passUntil([&] { return me.box() == words; }, 10s) && me.click("ok_btn"));
        // The refusals must not hold him there: he can still leave by himself.
        QVERIFY(leaveRoom(me));
    }

    void newsDoNotKeepHimFromHisTable()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        // One request is lost. The notice that arrives instead is an error in form, but it must
        // not be taken for the answer, or the client would stop asking; 7 seconds are enough for
        // the next request.
        hall().levers().ignore(MSG_REQUEST_START_GAME, 1);
        cutTheLine();
        QVERIFY(mendTheLine());
        hall().notices().error(me.id, "A tournament begins at eight.");
        pass(7s);
        QVERIFY(!me.buttons().isEmpty());
    }

    void whoComesBackWhileTheRoomsAreRestartedIsLetInAfterwards()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        hall().levers().ignore(MSG_REQUEST_START_GAME);
        cutTheLine();
        QVERIFY(mendTheLine());
        // Six notices, 5 seconds apart, while every request is ignored. None of them may end the
        // return, and afterwards the guidance still says that it is connecting.
        for (auto waited = 0s; waited < 30s; waited += 5s) {
            hall().notices().error(me.id, "The tables open again in a moment.");
            pass(5s);
        }
        QCOMPARE(me.guidance(), "Connecting again");
        hall().levers().release(MSG_REQUEST_START_GAME);
        QVERIFY(passUntil([&] { return !me.table().line().isReturning(); }, 1min));
    }

    void theRoomsResultOutlastsALostLine()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me).end();
        QVERIFY(passUntil([&] { return me.sees("VipOverLayer"); }));
        // The result is already open when the line goes. Coming back to a room that has ended must
        // neither close it nor put the message about the closed room over it.
        cutTheLine();
        QVERIFY(mendTheLine());
        QVERIFY(me.click("VipOverLayer/back_btn"));
        QCOMPARE(me.scene(), "PlatformLobbyPart");
        QCOMPARE(me.box(), "");
    }

    void toARoomThatHasClosed()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        cutTheLine();
        // He is away when the room ends and never gets its result, so unlike in
        // theRoomsResultOutlastsALostLine he is told with a message box.
        room.end();
        QVERIFY(mendTheLine());
        QCOMPARE(me.scene(), "PlatformLobbyPart");
        QCOMPARE(me.box(), "You are no longer in the room. It may have closed.");
        QVERIFY(me.click("ok_btn"));
        // Nothing of the old room may be left that would keep him from opening a new one.
        QVERIFY(createRoom(me, hall()) != 0);
    }

    void aReturnMayBeRefusedOnTheOtherCommand()
    {
        PanelGuest me(hall(), "Ishaan");
        me.enter(openRoom(me.id));
        game_pb::StartGameMsgAck refusal;
        refusal.set_result(1103);
        // He only watches, as in two rows of aRoomThatIsGoneIsLeft, but this refusal answers a
        // return after a cut, and so it does lead to the lobby.
        hall().levers().answerWith(MSG_REQUEST_START_GAME, MSG_PLAYER_ENTER_ROOM, refusal, 1);
        cutTheLine();
        QVERIFY(mendTheLine());
        QCOMPARE(me.scene(), "PlatformLobbyPart");
    }

    void anApplicationIsOverUnlessItStillWaits_data()
    {
        QTest::addColumn<hall::Chips>("held");
        QTest::addColumn<bool>("arrives");
        QTest::addColumn<bool>("agreed"); // while he is away
        QTest::addColumn<bool>("isAsked");
        QTest::addColumn<bool>("waits");
        // The values follow the order of the columns. Only the first three are fetched by the
        // test; QTEST looks up "isAsked" and "waits" by name.
        QTest::newRow("still waits") << hall::Chips(0) << true << false << false << true;
        QTest::newRow("was lost") << hall::Chips(0) << false << false << true << false;
        QTest::newRow("a top-up that was agreed to") << hall::Chips(300) << true << true << false << false;
    }
    void anApplicationIsOverUnlessItStillWaits()
    {
        QFETCH(hall::Chips, held);
        QFETCH(bool, arrives);
        QFETCH(bool, agreed);
        PanelGuest me(hall(), "Ishaan");
        const hall::UserId owner = hall().accounts().createBot().id;
        hall::Room &room = openRoom(owner);
        hall().rooms().enter(owner, room.number());
        me.enter(room);
        room.sit(me.id, 1);
        if (held > 0)
            room.grantChips(me.id, held);
        settle();
        // With 0 nothing is ignored and the application reaches the room; with 1 it is lost on the
        // way.
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, arrives ? 0 : 1);
        me.apply(100);
        cutTheLine();
        // The owner agrees during the cut, so the client can learn only from the snapshot that its
        // application is over.
        if (agreed)
            room.answerBuyIn(owner, me.id, true);
        QVERIFY(mendTheLine());
        QTEST(me.sees("BringInLayer"), "isAsked");
        QTEST(me.table().buyIn()->hasApplied(), "waits");
        // Only a player without chips is under time to bring some. Whoever holds 300 and wanted a
        // top-up keeps his seat in any case.
        QCOMPARE(me.table().buyIn()->secondsLeft() > 0, held == 0);
    }

    void whoHasLostAllIsAskedForChips_data()
    {
        QTest::addColumn<Milliseconds>("sinceLoss"); // when he asks
        QTest::addColumn<bool>("wasRefused");
        QTest::addColumn<bool>("hearsNextHand"); // before the snapshot
        QTest::newRow("his request was lost before he was called") << Milliseconds(1s) << false << false;
        QTest::newRow("the same, once he had read the result") << Milliseconds(2s) << false << false;
        QTest::newRow("he was called while it was on its way, and it was lost") << Milliseconds(0s) << false << false;
        QTest::newRow("what he had asked for was refused meanwhile") << Milliseconds(0s) << true << false;
        QTest::newRow("the same, and the game has gone on without him") << Milliseconds(0s) << true << true;
    }
    void whoHasLostAllIsAskedForChips()
    {
        QFETCH(Milliseconds, sinceLoss);
        QFETCH(bool, wasRefused);
        QFETCH(bool, hearsNextHand);
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startWithLastChips(me);
        if (wasRefused) {
            // The refusal falls into the cut and he never hears it. Packing then costs him his
            // last chips, so after the return he must be asked afresh instead of waiting for an
            // answer that was given long ago.
            me.apply(100);
            cutTheLine();
            room.answerBuyIn(room.state().creator, me.id, false);
            act(room, me.id, GAME_PACK);
        } else {
            // Above 0 the loss comes first and he applies 1 or 2 seconds into the settlement. At 0
            // he applies first and packs right afterwards, so the call for chips meets an
            // application already on its way.
            if (sinceLoss > 0s)
                act(room, me.id, GAME_PACK);
            pass(sinceLoss); // the call waits behind the settlement
            hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
            me.apply(100);
            if (sinceLoss == 0s)
                act(room, me.id, GAME_PACK);
            pass(4s);
            cutTheLine();
        }
        if (hearsNextHand) {
            // Together with Meera this makes two players with chips, enough for a hand without
            // him. The snapshot is held back for 5 seconds, so the news of that hand reach him
            // first and must not hide that he needs chips.
            addBot(room, "Tobias", 3);
            hall().levers().delay(MSG_REQUEST_START_GAME, 5s, 1);
        }
        QVERIFY(mendTheLine());
        pass(hearsNextHand ? 5s : 0s);
        QVERIFY(me.sees("BringInLayer"));
    }

    void anApplicationThatWaitsOutlastsACallAndACut()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startWithLastChips(me);
        me.apply(100);
        pass(25s);
        // The loss would normally bring up the call for chips. As his application is with the
        // owner already, the client keeps showing that it waits, before the cut and after it.
        act(room, me.id, GAME_PACK); // which leaves him without chips
        pass(45s);
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
        cutTheLine();
        QVERIFY(mendTheLine());
        QCOMPARE(room.appliedFor(me.id), 100);
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
        QVERIFY(!me.sees("BringInLayer"));
    }

    void whoHasAppliedIsNotAskedAgainWhileTheOthersPlay_data()
    {
        QTest::addColumn<bool>("isOut"); // when he applies
        QTest::newRow("he has packed") << true;
        QTest::newRow("he packs before he hears that it waits") << false;
    }
    void whoHasAppliedIsNotAskedAgainWhileTheOthersPlay()
    {
        QFETCH(bool, isOut);
        PanelGuest me(hall(), "Ishaan");
        // Two others, so the hand goes on after he has packed. The last check needs a running
        // hand.
        hall::Room &room = startWithLastChips(me, 2);
        if (isOut)
            act(room, me.id, GAME_PACK);
        // The confirmation takes a second. In the second row he packs within it, when the client
        // doesn't know yet whether his application has arrived.
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 1s, 1);
        me.apply(100);
        if (!isOut)
            act(room, me.id, GAME_PACK);
        pass(1s);
        hall().notices().error(me.id, "About something else");
        settle();
        QCOMPARE(me.guidance(), "Waiting for the owner to agree");
        cutTheLine();
        QVERIFY(mendTheLine());
        QVERIFY(room.state().hand && !me.sees("BringInLayer") && !me.sees("bringin_btn"));
    }

    void whoHasHandedOverHisClubNoLongerStartsItsTables()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Club &club = *hall().clubs().found(me.id, {.name = "Friday Circle"});
        const hall::UserId heir = hall().accounts().createBot().id;
        hall().clubs().admit(club, heir);
        // He opened the room himself, but for the club. That the button disappears after the
        // handover shows that the right to start goes with the club and not with whoever opened
        // the table.
        me.settleIn(hall().rooms().open(me.id, {}, club.id), 1);
        QVERIFY(me.sees("startgame_btn"));
        cutTheLine();
        hall().clubs().handOver(club, me.id, heir);
        QVERIFY(mendTheLine());
        QVERIFY(!me.sees("startgame_btn"));
    }

    void theOwnerLearnsOfApplicationsThatCameMeanwhile()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 1);
        cutTheLine();
        // The bot sits down without chips and applies for 100 during the cut. The owner gets no
        // message of it, so the approval panel has to open from what he receives on his return.
        act(room, addBot(room, "Meera", 2, 0), GAME_BUY_IN, 100);
        QVERIFY(mendTheLine());
        QVERIFY(me.isOpen(PanelId::Approval));
    }

    void theRedSpotGoesWithAnApplicationThatEndedMeanwhile()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = openRoom(me.id);
        me.settleIn(room, 1);
        const hall::UserId meera = addBot(room, "Meera", 2, 0);
        act(room, meera, GAME_BUY_IN, 100);
        QCOMPARE(me.table().incomingBuyIns()->count(), 1);
        cutTheLine();
        // With her, her application leaves the room. The count he had before the cut must be
        // replaced and not added to.
        room.leave(meera);

        QVERIFY(mendTheLine());
        QCOMPARE(me.table().incomingBuyIns()->count(), 0);
    }

    void aSnapshotWithoutPlayersEndsTheWaitForIt()
    {
        PanelGuest me(hall(), "Ishaan");
        me.settleIn(openRoom(me.id), 1);
        // Once only, and with the result 0, which is no refusal. The client has to take this bare
        // answer as the end of its return and show the table it already had.
        hall().levers().refuse(MSG_REQUEST_START_GAME, 0, 1);
        cutTheLine();

        QVERIFY(mendTheLine());
        QVERIFY(me.sees("startgame_btn"));
    }

    void aClientStartedAnewIsBackInItsHand()
    {
        PanelGuest me(hall(), "Ishaan");
        startHand(me);
        QVERIFY(me.awaitTurn());
        me.restart();
        QVERIFY(passUntil([&] { return me.scene() == "TablePart"; }, 10s));
        // The new client has kept nothing of the hand, so the turn and its prices come from the
        // server: he hasn't seen his cards and may still bet 10 blind.
        QCOMPARE(me.buttons(), "Pack, Blind 10, Raise 20, See");
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(me.chips(), "980");
    }

    void whoMustBringChipsSeesHisTimeAgain()
    {
        PanelGuest me(hall(), "Ishaan");
        join(me).sit(me.id, 2);
        pass(20s);
        me.restart();
        QVERIFY(passUntil([&] { return me.sees("seat_kept"); }, 10s));
        me.shot("seat_kept_again");
        // Goes by the time that the restarted client shows. If it said 40, he would still be
        // seated after 39 seconds and lose the seat with the next one; a countdown begun anew
        // would show 20 seconds too many and fail at the first check.
        pass(std::chrono::seconds(me.table().buyIn()->secondsLeft() - 1));
        QVERIFY(me.table().seats()->isSeated());
        pass(1s);
        QVERIFY(!me.table().seats()->isSeated());
    }

    void whoFindsTheSeatsTakenByBotsIsToldThatOneWillGo()
    {
        PanelGuest me(hall(), "Ishaan"), late(hall(), "Wen");
        hall::Room &room = startHand(me);
        // Fills every seat that is still free, so that Wen finds none. Only she is told that a bot
        // will make room; the player who is already seated sees no such text.
        for (const hall::Seat seat : room.state().freeSeats())
            room.sit(hall().rooms().admitBot(room), seat);
        late.reachLobby();
        QVERIFY(joinRoom(late, room.number()));
        QCOMPARE(late.textOf("msg_text"), "[Velkora] Seat free after this hand · इस बाज़ी के बाद सीट");
        QVERIFY(!me.sees("msg_text"));
        late.shot("bot_will_go");
    }

    void aSecondLoginLeadsToTheLoginScreen_data()
    {
        QTest::addColumn<bool>("byKey");
        QTest::newRow("button") << false;
        QTest::newRow("back key") << true;
    }
    void aSecondLoginLeadsToTheLoginScreen()
    {
        QFETCH(bool, byKey);
        PanelGuest me(hall(), "Ishaan", {.deviceId = "one phone"});
        startHand(me);
        QVERIFY(me.awaitTurn());
        // The same device id leads to the same account, as the next check confirms, and this login
        // pushes the first client out.
        TestClient second(hall(), {.deviceId = "one phone"});
        QCOMPARE(second.logIn(), me.id);
        QCOMPARE(me.box(), "Account login in other places, you have been offline");
        // The second client's login is forgotten here, so the count at the end can only come from
        // the first one. Going to the background and back is a usual reason to reconnect, but here
        // it would throw the other device out in turn.
        hall().levers().forgetRequests();
        me.app().onEnterBackground();
        me.app().onEnterForeground();
        pass(1s);
        if (byKey)
            me.pressBack();
        else
            QVERIFY(me.click("ok_btn"));
        pass(20s);
        QCOMPARE(me.scene(), "LoginPart");
        QCOMPARE(hall().levers().count(SocketConfig::REQ_LOGIN), 0);
        // About 21 seconds of his turn are gone by now, so it is still open on the second device,
        // where the blind bet takes him from 990 to 980.
        QVERIFY(second.click("fight_genzhu_btn")); // the hand goes on there
        QCOMPARE(second.textOf("left_coin_num"), "980");
    }

    void aTableReplacedFromOutsideLeavesNothingRunning()
    {
        PanelGuest me(hall(), "Ishaan");
        hall::Room &room = startHand(me);
        QVERIFY(me.awaitTurn());
        // Late in a turn of roughly 30 seconds. Had anything of the table survived, its time would
        // run out within the 20 seconds waited below and be heard.
        pass(26s);
        act(room, me.id, GAME_SEE); // holds the gate, and the rules wait behind it
        // A QPointer becomes null when its object is destroyed, so the check below proves that the
        // table is really deleted and not just hidden.
        const QPointer<TablePart> table = &me.table();
        hall().notices().error(me.id, "", hall::Notices::BackToLobby);
        settle();
        QVERIFY(!table);
        QVERIFY(!room.state().member(me.id));
        QVERIFY(me.audio().loops.isEmpty());
        // Forgets the sounds made up to here, so that any found at the end must have been started
        // after the table was gone.
        me.audio().effects.clear();
        pass(20s);
        QCOMPARE(me.scene(), "PlatformLobbyPart");
        QCOMPARE(me.audio().effects, QStringList());
    }
};

// The class with Q_OBJECT stands in a .cpp file, so its moc output has to be included here, after
// the class is complete.
QTEST_MAIN(ReturnTest)
#include "ReturnTest.moc"
