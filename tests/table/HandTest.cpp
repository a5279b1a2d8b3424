/*
 * Plays hands of a card game against a hall that the test holds itself, and checks what the
 * players' tables show, sound and send. Apart from longNamesAndLargeAmountsFit, the tests build a
 * Game, which opens a room, seats Ishaan and some bots and fixes the next cards. The hand then
 * moves on through at(), which acts in the room for whoever holds a seat, or through clicks on a
 * guest's own buttons, while pass() and passUntil() let time go by. Pace, levers and cards belong
 * to the hall and have to be set before the step they are to affect. Qt Test runs the private
 * slots, and a slot ending in _data supplies the rows that its namesake fetches.
 */
#include "AtTable.h"

#include "kyd_poker_message.pb.h"
#include "model/account/GameUser.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "table/panels/menu/TableMenuPart.h"

#include <QQuickItem>

#include <span>

using namespace RoomConfig;
using namespace TableCommands;

/// The course of a hand. The player sits at seat 2 and acts first; Meera at seat 1 is the banker.
class HandTest : public AtTable {
    Q_OBJECT

    struct Game {
        // Leaves a room that is ready to start: Ishaan at seat 2 with the given chips, and the
        // first so many bots of the cast. A different deal has to be given after this constructor
        // and before start(), since the constructor gives one itself.
        Game(HandTest &test, int bots, hall::Chips chips = 1000, const hall::RoomTerms &terms = {.name = "Friday"})
            : me(test.hall(), "Ishaan"), room(test.openRoom(me.id, terms))
        {
            me.settleIn(room, 2, chips);
            // The span takes the first entries of the cast, so bots may be 0 to 4. With 2 it seats
            // Meera and Tobias. Whoever needs Tobias without Meera, or with few chips, adds him by
            // hand.
            const std::pair<const char *, int> cast[] = {{"Meera", 1}, {"Tobias", 3}, {"Amina", 4}, {"Harpreet", 5}};
            for (const auto &[name, seat] : std::span(cast, bots))
                test.addBot(room, name, seat);
            // In these tests the flush beats the pair and the pair beats the low cards. So Ishaan
            // loses to Meera and wins against Tobias unless a test gives other cards.
            test.hall().rooms().giveNextDeal({{1, flush}, {2, pair}, {3, low}});
        }
        void start() { at(2, GAME_START); }
        // Looks up who holds the seat at the moment of the call, so somebody has to sit there. It
        // goes straight to the room without a button of the client, and it reports no refusal: a
        // test has to check the effect.
        void at(hall::Seat seat, int operation)
        {
            room.operate(room.state().playerAt(seat), operation);
            settle();
        }

        // Has to stay declared before the room, because members are initialised in this order and
        // the room is opened with the id of this guest.
        Guest me;
        hall::Room &room;
    };

private slots:
    // Follows the first seconds of a hand: no buttons while the cards are dealt, then those of the
    // own turn, then what is left once the turn has passed on.
    void buttonsComeWithTheEndOfTheDeal()
    {
        Game game(*this, 4);
        Guest &me = game.me;
        game.start();
        // He may still leave his seat just after the start. Once the deal is under way, checked a
        // few lines below, he may not.
        QVERIFY(me.table().seating()->canStandUp());
        me.shot("game_start");
        pass(StepTip::duration + 1s);
        QCOMPARE(me.buttons(), "");
        QVERIFY(!me.table().seating()->canStandUp());
        me.shot("dealing");
        pass(1250ms);
        QCOMPARE(me.buttons(), "Pack, Blind 10, Raise 20, See");
        QCOMPARE(me.audio().timesPlayed(Sound::YourTurn), 1);
        me.shot("blind");

        QVERIFY(me.click("btn_see_card"));
        QCOMPARE(me.cardsAt(1), codes(pair));
        pass(CardPart::flipTime);
        QCOMPARE(me.at(1, "cards_tag"), "Pair");
        // Looking at the cards belongs to the same turn, so the call to play must not sound a
        // second time.
        QCOMPARE(me.audio().timesPlayed(Sound::YourTurn), 1);
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(me.buttons(), "Pack");
        QCOMPARE(me.guidance(), "Tobias is playing");
        // Places are counted from the viewer's own seat, which is place 1. Ishaan sits at seat 2,
        // so Tobias at seat 3 is at place 2, Amina at seat 4 at place 3, Harpreet at seat 5 at
        // place 4 and Meera at seat 1 at place 5.
        QVERIFY(me.sees("place2/waitline_progress"));
        // Seats 4 and 5 act although it is Tobias's turn: looking and packing don't wait for one's
        // turn.
        game.at(4, GAME_SEE);
        game.at(5, GAME_PACK);
        pass(8s);
        QCOMPARE(me.at(3, "cards_tag"), "Seen");
        QCOMPARE(me.at(4, "player_state_img"), "Packed");
        me.shot("other_acts");
    }

    // The voice follows the sex in the account of whoever acts, not that of the listener: Ishaan's
    // client plays a woman for seat 2 and a man for seat 3.
    void playersSpeakInTheirOwnVoices()
    {
        Game game(*this, 2);
        const auto heard = [&](Speaker speaker, const QString &line) {
            return game.me.audio().effects.contains(SoundFiles::of(speaker, line));
        };
        // Changed before the start, so that the first call of the hand already has the right
        // voice.
        for (const auto &[seat, sex] : {std::pair(2, hall::Account::Woman), std::pair(3, hall::Account::Man)})
            hall().accounts().change(game.room.state().playerAt(seat), [&](auto &account) { account.sex = sex; });
        game.start();
        QVERIFY(game.me.awaitTurn());
        game.at(2, GAME_PUT_IN);
        game.at(3, GAME_PACK);
        QVERIFY(heard(Speaker::Woman, "begin") && heard(Speaker::Woman, "raise"));
        // Comparing the two results with != demands that exactly one of the two lines was played,
        // whichever was picked.
        QVERIFY(heard(Speaker::Man, "pack-line-1") != heard(Speaker::Man, "pack-line-2"));
        // The plain word comes after the spoken line and not together with it, hence the second
        // look 1300 ms later.
        QVERIFY(!heard(Speaker::Man, "pack"));
        pass(1300ms);
        QVERIFY(heard(Speaker::Man, "pack"));
    }

    // The first deal stays silent in the effects counted here. The pack at seat 2 ends that hand,
    // and the count then comes from the second deal alone.
    void eachDealIsHeardButForTheFirst()
    {
        Game game(*this, 1);
        game.start();
        QVERIFY(game.me.awaitTurn());
        QCOMPARE(game.me.audio().timesPlayed(Sound::CardDeal), 0);
        game.at(2, GAME_PACK);
        // Pack and See without a price are the buttons of somebody who hasn't looked and isn't to
        // act, so the second deal is over and the turn is Meera's.
        QVERIFY(passUntil([&] { return game.me.buttons() == "Pack, See"; }));
        pass(100ms);
        QCOMPARE(game.me.audio().timesPlayed(Sound::CardDeal), 4); // once more as it ends
    }

    void theServersNumberPicksTheLine()
    {
        Game game(*this, 1);
        // Here 2 makes a woman and 1 a man. The case of seat 4, where no player is listed, expects
        // the man's voice.
        game.me.table().seats()->changePlayer(1, [](TablePlayer &player) { player.sex = 2; });
        game.me.table().seats()->changePlayer(2, [](TablePlayer &player) { player.sex = 1; });
        const struct {
            void (TableVoices::*play)(SeatNumber, qint64);
            SeatNumber seat;
            qint64 random;
            const char *line;
        } cases[] = {
            {&TableVoices::PlayGiveUpAudio, 2, 7, "man-pack-line-2"},
            {&TableVoices::PlayFightAudio, 2, 0, "man-compare-line-1"},
            {&TableVoices::PlayBetAudio, 2, -1, "man-call-line-3"},
            {&TableVoices::PlayBetAudio, 4, 4, "man-call-line-2"}, // nobody is listed there
            {&TableVoices::PlayAddAudio, 1, 2, "woman-raise-line-1"},
            {&TableVoices::PlayShowAudio, 1, -3, "woman-look-line-2"},
        };
        for (const auto &one : cases) {
            // Emptied for each case, so that the comparison below also catches a second sound
            // played along with the right one.
            game.me.audio().effects.clear();
            (game.me.table().voices().*one.play)(one.seat, one.random);
            QCOMPARE(game.me.audio().effects, QStringList(QString("voices/%1.wav").arg(one.line)));
        }
    }

    // Before the first hand the guidance counts the seated players. Once the hand runs there is
    // nothing to count, and a visitor can no longer do from the menu what he could before.
    void countsWhoIsReadyUntilTheFirstHand()
    {
        Game game(*this, 1);
        // Tobias has a seat but no chips, so he counts among the 3 but not among the 2 who are
        // ready. Amina has only entered the room and counts in neither number.
        addBot(game.room, "Tobias", 3, 0);
        Guest visitor(hall(), "Amina");
        visitor.enter(game.room);
        TablePart &table = game.me.table();
        table.seats()->changePlayer(1, [](TablePlayer &player) { player.status = GAME_SIT_DOWN; });
        table.seats()->changePlayer(2, [](TablePlayer &player) { player.status = GAME_SIT_DOWN; });
        QCOMPARE(table.guidance()->UpdateGameTips(), (Guidance::ReadyCount{.ready = 2, .all = 3}));
        QVERIFY(!TableMenuPart(&table).isOnMenuDownButtonClick());
        QVERIFY(TableMenuPart(&visitor.table()).isOnMenuDownButtonClick());
        game.start();
        QVERIFY(!table.guidance()->UpdateGameTips());
        QVERIFY(!TableMenuPart(&visitor.table()).isOnMenuDownButtonClick());
    }

    // A press locks the bar until its answer comes. When that takes longer than answerTime the
    // player is told so, and pressing again must still not send the bet a second time at once.
    void aPressWaitsForItsAnswerButNotForEver()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        // Drops a single answer, so the one to a later attempt can get through.
        hall().levers().ignore(MSG_PLAYER_OPERATION_RESP, 1);
        // The second press on the same button is accepted but sends nothing, as the count below
        // shows. Another button is refused while the first one waits.
        QVERIFY(me.click("fight_genzhu_btn") && me.click("fight_genzhu_btn"));
        QVERIFY(!me.click("fight_giveup_btn"));
        QVERIFY(me.item("fight_genzhu_btn")->property("waiting").toBool() && !me.sees("add_coin_num"));
        me.shot("asked");
        QCOMPARE(countRequests(GAME_BLIND), 1);
        pass(ActionBar::answerTime);
        QVERIFY(me.reads("The server has not answered yet"));
        me.shot("unanswered");
        QVERIFY(me.click("fight_genzhu_btn")); // the answer may only be late
        QCOMPARE(countRequests(GAME_BLIND), 1);
        // The condition presses anew at each try and reads the chips only when the press was
        // taken. 1000 less the ante of 10 and one blind bet of 10 is 980, so the bet was paid once
        // however often he pressed.
        QVERIFY(passUntil([&] { return me.click("fight_genzhu_btn") && me.chips() == "980"; }, 9s));

        // Calls the handler directly, past the state of the button, to show that the bar itself
        // refuses to send a raise when it isn't his turn.
        me.table().actionBar()->OnAddButtonClick(); // out of turn
        settle();
        QCOMPARE(countRequests(GAME_PUT_IN), 0);
    }

    // An answer that comes after 5 seconds counts as the answer to the press: the bar stays locked
    // until then, and one request leads to one payment.
    void aLateAnswerIsNoLostPress()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        hall().levers().freeze();
        QVERIFY(me.click("fight_genzhu_btn"));
        pass(5s);
        QVERIFY(!me.click("fight_giveup_btn"));
        hall().levers().freeze(false);
        QVERIFY(waitFor([&] { return me.chips() == "980"; }));
        QCOMPARE(countRequests(GAME_BLIND), 1);
    }

    // One row for each button of the bar that sends an operation here, since the rule has to hold
    // for a look as well as for a bet.
    void onlyItsAnswerEndsAPress_data()
    {
        QTest::addColumn<QString>("button");
        for (const char *button :
             {"fight_genzhu_btn", "fight_jiazhu_btn", "btn_see_card", "fight_auto_btn", "fight_giveup_btn"})
            QTest::newRow(button) << button;
    }
    // What other players do meanwhile also changes the table, but it must not unlock the button
    // that was pressed. Two such moves arrive within the second by which the answer is delayed.
    void onlyItsAnswerEndsAPress()
    {
        QFETCH(QString, button);
        Game game(*this, 3);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 1s, 1);
        QVERIFY(me.click(button));
        game.at(3, GAME_SEE);
        pass(500ms);
        game.at(4, GAME_PACK);
        QVERIFY(me.item(button)->property("waiting").toBool());
        // The two waits of 500 ms make up the delay of 1 s. The time for turning cards is added
        // for the row of btn_see_card, whose press ends with the cards face up.
        pass(500ms + CardPart::flipTime);
        QCOMPARE(me.table().actionBar()->asked(), ActionBar::Button::None);
    }

    // Ishaan asks to see his cards while the turn is elsewhere, and a side show between Meera and
    // Tobias starts before the answer is there. Neither the wait for the side show nor the turn
    // that follows may end or fail his press.
    void aLookOnItsWayOutlastsASideShow()
    {
        Game game(*this, 2);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        // The first pair settles the element type, so the others can be written as plain braces.
        for (const auto &[seat, operation] : {std::pair(2, GAME_BLIND), {3, GAME_SEE}, {1, GAME_SEE}})
            game.at(seat, operation);
        pass(1s);
        game.at(3, GAME_CHAAL);
        // The answer is timed to come 100 ms after the 3 s that pass below, when the side show is
        // over and the turn is already his.
        hall().levers().delay(MSG_PLAYER_OPERATION_RESP, 3100ms, 1);
        QVERIFY(me.click("btn_see_card"));
        game.at(1, GAME_SIDE_SHOW);
        pass(3s);
        QVERIFY(!me.reads("The server has not answered yet"));
        // Tobias has lost the side show, which leaves two players and so offers Show. See is
        // missing because that press still waits for its answer.
        QCOMPARE(me.buttons(), "Pack, Blind 10, Raise 20, Show");
        QVERIFY(!me.click("fight_genzhu_btn")); // its price is about to change
        pass(100ms + CardPart::flipTime);
        // Having seen his cards he pays double: the blind bet of 10 becomes a chaal of 20, the
        // raise of 20 becomes 40.
        QCOMPARE(me.buttons(), "Pack, Chaal 20, Raise 40, Show");
        QVERIFY(me.click("fight_genzhu_btn"));
    }

    // Between the press on See and the cards lying open, the bet buttons lose their prices and
    // refuse a press. Otherwise a finger aiming at 10 could pay 20.
    void noPriceChangesUnderTheFingerThatHasLooked()
    {
        // Of the 30 chips the ante takes 10. The 20 left cover a blind bet with some to spare, but
        // as the price of seen cards they are just all he has, so the buttons turn into All in 20.
        Game game(*this, 1, 30, {.minBuyIn = 10});
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        QCOMPARE(me.buttons(), "Pack, Blind 10, Raise 20, Show, See");
        QVERIFY(me.click("btn_see_card"));
        QCOMPARE(me.buttons(), "Pack, Blind, Raise, Show");
        QVERIFY(!me.click("fight_genzhu_btn"));
        pass(CardPart::flipTime);
        QCOMPARE(me.buttons(), "Pack, All in 20");
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(countRequests(GAME_ALL_IN), 1);
    }

    // A turn lasts 30 seconds: after 26 the warning shows 4 and its sound loops. At 31 he has been
    // packed without a press, and the loop has to be stopped along with the turn.
    void timeRunsOutWithAWarning()
    {
        Game game(*this, 2);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        pass(26s);
        QCOMPARE(me.textOf("hurry"), "4");
        QCOMPARE(me.audio().loops.size(), 1);
        me.shot("hurry");
        pass(5s);
        QCOMPARE(me.at(1, "player_state_img"), "Packed");
        QCOMPARE(me.buttons(), "");
        QVERIFY(me.audio().loops.isEmpty());
    }

    // While the gate is held, the message that gives him the turn waits behind it. The clock must
    // count from when the turn came and not from the release: 30 less the 7 seconds held leaves
    // 23.
    void timeBehindTheGateCountsAgainstTheTurn()
    {
        Game game(*this, 1);
        game.start();
        QVERIFY(game.me.awaitTurn());
        game.at(2, GAME_BLIND);
        MessageGate::Hold hold = game.me.table().messageGate().Retain();
        game.at(1, GAME_BLIND);
        pass(7s);
        hold.reset();
        QVERIFY(game.me.table().turn()->isOwn());
        QCOMPARE(game.me.table().turn()->secondsLeft(), 23);
    }

    // Following automatically places the blind bet without a further press: two antes and one bet
    // make 30. It belongs to one hand and must not play for him in the next.
    void automaticFollowBetsAndEndsWithTheHand()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        QVERIFY(me.click("fight_auto_btn"));
        QVERIFY(passUntil([&] { return me.pot() == "30"; }));
        game.at(1, GAME_PACK);
        QCOMPARE(me.tip(), "You have win by \nothers packed");
        QVERIFY(passUntil([&] { return me.textOf("headline") == "You win"; }));
        QCOMPARE(me.guidance(), "");  // only the server knows when the next hand comes
        game.at(2, GAME_AUTO_FOLLOW); // a press that came too late
        QVERIFY(passUntil([&] { return me.table().actionBar()->isShown(); }));
        QVERIFY(me.sees("fight_auto_btn"));
        // This gives Ishaan the turn in the second hand. Were he still following, his bet would be
        // placed within the 5 seconds and the turn would be gone.
        game.at(1, GAME_BLIND);
        pass(5s);
        QVERIFY(me.table().turn()->isOwn());
    }

    // The ante and one automatic bet leave 5 of 25 chips, too few for the next bet of 10. Going
    // all in is left to the player, so now the call sounds, and the open menu closes to give him
    // the table.
    void whoFollowsAutomaticallyIsCalledWhenOnlyAllInIsLeft()
    {
        Game game(*this, 1, 25, {.minBuyIn = 10});
        Guest &me = game.me;
        game.start();
        game.at(2, GAME_AUTO_FOLLOW);
        QVERIFY(passUntil([&] { return me.pot() == "30"; }));
        QCOMPARE(me.audio().timesPlayed(Sound::YourTurn), 0);
        QVERIFY(me.click("menu_btn"));
        game.at(1, GAME_BLIND);
        QCOMPARE(me.audio().timesPlayed(Sound::YourTurn), 1);
        QVERIFY(!me.isOpen(PanelId::Menu));
    }

    // Two bets follow with no time between them, so their chips are in the air together. Both must
    // sound, and both must reach the pot: 20 of antes and 20 of bets.
    void everyBetIsHeardHoweverFastTheyCome()
    {
        Game game(*this, 1);
        game.start();
        QVERIFY(game.me.awaitTurn());
        game.at(2, GAME_BLIND);
        game.at(1, GAME_BLIND);
        pass(TablePot::flightTime);
        QCOMPARE(game.me.audio().timesPlayed(Sound::ChipThrow), 2);
        QCOMPARE(game.me.pot(), "40");
    }

    // Ishaan's pair loses against Meera's flush. The buttons go at once, the result shows after
    // 2.5 seconds, and the words on who has won half a second later, when Tobias has the turn.
    void aSideShowHoldsTheTableUntilItIsDecided()
    {
        Game game(*this, 2);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        game.at(1, GAME_SEE);
        game.at(2, GAME_SEE);
        pass(1s);
        // With three players left this button asks for a side show. With two it shows the cards,
        // as in anApplicationStepsAsideForTheOwnersTurnAndForAShowdown.
        QVERIFY(me.click("fight_bipai_btn"));
        QCOMPARE(me.tip(), "Ishaan and Meera \nbeing Side Show");
        QCOMPARE(me.buttons(), "");
        me.shot("side_show");
        QVERIFY(me.click("record_btn") && me.isOpen(PanelId::RoomRecord)); // needn't wait for it
        pass(2500ms);
        QCOMPARE(me.cardsAt(1), QList<int>());
        QCOMPARE(me.audio().timesPlayed(Sound::CompareLost), 1);
        // Three antes of 10, and 20 that the side show cost him with seen cards.
        QCOMPARE(me.pot(), "50");
        QCOMPARE(me.guidance(), "Your cards were beaten");
        QCOMPARE(me.at(1, "player_state_img"), "Lost");
        pass(500ms);
        QCOMPARE(me.tip(), "Meera has won the side show！");
        QVERIFY(me.sees("place2/waitline_progress"));
        me.shot("side_show_lost");
    }

    // Tobias has 5 chips left after the ante, goes all in with the low cards and is out. The hand
    // goes on, and Ishaan must have the turn as soon as Meera has bet, with nothing of the
    // showdown still in the way.
    void whoIsNextAfterALostAllInCanActAtOnce()
    {
        Game game(*this, 1, 1000, {.minBuyIn = 10});
        Guest &me = game.me;
        addBot(game.room, "Tobias", 3, 15);
        game.start();
        QVERIFY(me.awaitTurn() && me.click("fight_genzhu_btn"));
        game.at(3, GAME_ALL_IN);
        pass(3s);
        game.at(1, GAME_BLIND);
        QVERIFY(me.table().turn()->isOwn());
    }

    // His press puts the last 5 chips in, and the pair loses to Meera's flush while Tobias plays
    // on. He has to be marked as beaten, not as packed.
    void whoLosesAllInWhileOthersPlayOnHasNotPacked()
    {
        Game game(*this, 2, 15, {.minBuyIn = 10});
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn() && me.click("fight_genzhu_btn"));
        pass(4s);
        QCOMPARE(me.at(1, "player_state_img"), "Lost");
        QCOMPARE(me.guidance(), "Your cards were beaten");
    }

    // The chips choose what he can afford: 25 leave 5 after the ante and a show for 10, 15 leave 5
    // after the ante for going all in. The last column is how long the cards stay closed, which is
    // longer when the all in is lost.
    void theCardsTurnBeforeAnythingTellsWhoHasWon_data()
    {
        QTest::addColumn<int>("operation");
        QTest::addColumn<hall::Chips>("chips");
        QTest::addColumn<bool>("wins");
        QTest::addColumn<Milliseconds>("after");
        // Qt Test wants values of exactly the column's type, hence the LL on the chips.
        QTest::newRow("show won") << GAME_SHOW << 25LL << true << StepTip::duration;
        QTest::newRow("show lost") << GAME_SHOW << 25LL << false << StepTip::duration;
        QTest::newRow("all in won") << GAME_ALL_IN << 15LL << true << 3000ms;
        QTest::newRow("all in lost") << GAME_ALL_IN << 15LL << false << 3000ms + StepTip::duration;
    }
    // Nothing on the table may give the winner away before the cards are open and have been
    // readable for a while. The checks stand 1 ms before the cards turn, at that moment, 800 ms
    // later and after the chips have flown.
    void theCardsTurnBeforeAnythingTellsWhoHasWon()
    {
        QFETCH(int, operation);
        QFETCH(hall::Chips, chips);
        QFETCH(bool, wins);
        QFETCH(Milliseconds, after);
        Game game(*this, 1, chips, {.minBuyIn = 10});
        Guest &me = game.me;
        const hall::ThreeCards other = wins ? low : flush;
        // Replaces the deal given by the Game. Meera gets low cards when Ishaan is to win and the
        // flush when he is to lose.
        hall().rooms().giveNextDeal({{1, other}, {2, pair}});
        game.start();
        QVERIFY(me.awaitTurn());
        game.at(2, operation);
        const auto areOpen = [&] { return me.cardsAt(1) == codes(pair) && me.cardsAt(5) == codes(other); };
        // Anything that would betray the outcome: a mark on a player, the button for buying chips,
        // a line of guidance, or Meera's chips moving from the 990 that the ante left her.
        const auto isTold = [&] {
            return me.sees("player_state_img") || me.sees("bringin_btn") || !me.guidance().isEmpty()
                   || me.at(5, "chips") != "990";
        };
        pass(after - 1ms);
        QVERIFY(!isTold());
        pass(1ms);
        QVERIFY(areOpen() && !isTold());
        pass(800ms);
        QVERIFY(areOpen() && !isTold());
        QCOMPARE(me.chips(), operation == GAME_SHOW ? "5" : "0");
        pass(TablePot::flightTime);
        QCOMPARE(me.textOf("headline"), wins ? "You win" : "Meera wins");
        QCOMPARE(me.at(wins ? 5 : 1, "player_state_img"), "Lost");
        QVERIFY(areOpen());
        QCOMPARE(me.sees("bringin_btn"), !wins);
        QCOMPARE(me.guidance(), "");
        QCOMPARE(me.audio().timesPlayed(Sound::ChipThrow), 1);
    }

    // Both ways lead to a comparison of cards: a show by Meera, or her blind bet when it uses up
    // the single round allowed.
    void whoIsBeatenAtTheEndIsMarkedUntilTheNextHand_data()
    {
        QTest::addColumn<int>("operation");
        QTest::newRow("show") << int(GAME_SHOW);
        QTest::newRow("rounds used up") << int(GAME_BLIND);
    }
    // Three ends stand side by side: Ishaan is beaten, Tobias has packed and Meera, at place 5,
    // wins and bears no mark. The marks last until the next hand runs.
    void whoIsBeatenAtTheEndIsMarkedUntilTheNextHand()
    {
        QFETCH(int, operation);
        Game game(*this, 2, 1000, {.roundLimit = 1});
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        game.at(2, GAME_BLIND);
        game.at(3, GAME_PACK);
        game.at(1, operation);
        QVERIFY(passUntil([&] { return me.textOf("headline") == "Meera wins"; }));
        QCOMPARE(me.at(1, "player_state_img"), "Lost");
        QCOMPARE(me.at(2, "player_state_img"), "Packed");
        QVERIFY(!me.sees("place5/player_state_img"));
        QCOMPARE(me.cardsAt(1), codes(pair));
        me.shot("show_lost");
        QVERIFY(passUntil([&] { return me.table().hand()->isRunning(); }));
        QVERIFY(!me.sees("player_state_img"));
    }

    // The start of a hand that follows right on a result is held back for 800 ms so that the
    // result can be read. Other news, here the changed gold, has to pass meanwhile.
    void aPromptNextHandStillLetsTheResultShow()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        hand_pb::GameOverNotify over; // of a hand that he hasn't seen begin
        over.set_result(2);
        game_pb::PlayerInfo &winner = *over.add_players();
        winner.set_playerindex(me.id);
        winner.set_tablepos(2);
        winner.set_status(GAME_SIT_DOWN | GAME_JOIN_PLAY);
        // The largest amount the type can hold, which the display of the result has to cope with.
        winner.set_roundchips(std::numeric_limits<qint64>::max());
        push(me, MSG_GAME_OVER_NOTIFY, over);
        game.start();
        hall().accounts().addGold(me.id, 7);
        pass(790ms);
        QCOMPARE(me.textOf("headline"), "You win");
        QCOMPARE(me.app().getGameUser().gold(), hall().accounts().find(me.id)->gold); // not held at the gate
        pass(10ms);
        QVERIFY(me.table().hand()->isRunning());
    }

    // When the room is closed during a settlement, the table finishes showing who won the hand
    // before the panel with the room's result opens.
    void theRoomsResultWaitsForThatOfItsLastHand()
    {
        Game game(*this, 1);
        game.start();
        QVERIFY(game.me.awaitTurn());
        game.at(2, GAME_PACK);
        game.room.disband(game.me.id);
        settle();
        QVERIFY(game.me.table().hand()->isSettling() && !game.me.isOpen(PanelId::RoomOver));
        QVERIFY(passUntil([&] { return game.me.isOpen(PanelId::RoomOver); }, 3s));
    }

    // The notify of the room's end is pushed without any content while an application is pending.
    // The panel for approval has to stay closed.
    void noApplicationCoversTheRoomsResult()
    {
        Game game(*this, 1);
        game.start();
        QVERIFY(game.me.awaitTurn());
        addApplicant(game.room, "Tobias", 3, 100);
        push(game.me, MSG_GAMEEND_NOTIFY, hand_pb::EndCountDataNotify());
        QVERIFY(!game.me.isOpen(PanelId::Approval));
    }

    // Seat 3 changes hands and Ishaan stands up before the hand is settled. The settlement must
    // neither put him back on his seat nor show Amina the loss of the Tobias who sat there before
    // her.
    void theSettlementSeatsNobodyAndBlamesNobodyForTheLossOfAnother()
    {
        Game game(*this, 2);
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        game.room.leave(game.room.state().playerAt(3));
        addBot(game.room, "Amina", 3);
        me.table().seating()->OnStandUpButtonClick();
        settle();
        QVERIFY(passUntil([&] { return me.textOf("headline") == "Meera wins"; }, 2s));
        QVERIFY(!me.table().seats()->isSeated());
        QCOMPARE(me.at(2, "name"), "Amina");
        // Ishaan has stood up but still reads his own loss at place 1. The places haven't turned
        // either: seat 3 is still place 2.
        QVERIFY(!me.sees("place2/win_coin_num") && me.sees("place1/win_coin_num"));
    }

    // During the deal a refusal comes in a box. When the turn begins the box gives way, and its
    // words stay readable in a form that leaves the buttons free.
    void aRefusalNeverCoversTheOwnTurn()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        game.start();
        game.room.sit(me.id, 3);
        QCOMPARE(me.box(), "You already have a seat.");
        QVERIFY(me.awaitTurn());
        QCOMPARE(me.box(), "");
        QVERIFY(me.reads("You already have a seat.")); // it may have come just before
        pass(10s);
        game.room.sit(me.id, 3);
        // The same refusal in the middle of the turn: the words appear and the bet can still be
        // pressed.
        QVERIFY(me.reads("You already have a seat.") && me.click("fight_genzhu_btn"));
        QCOMPARE(me.chips(), "980");
    }

    // Ishaan opened the room, so applications for chips come to him. The panel waits through the
    // deal, his own turn and the showdown, and opens when somebody else is to act.
    void anApplicationStepsAsideForTheOwnersTurnAndForAShowdown()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        game.start();
        act(game.room, addBot(game.room, "Tobias", 3, 0), GAME_BUY_IN, 100);
        QVERIFY(!me.isOpen(PanelId::Approval)); // the cards are dealt
        QVERIFY(me.awaitTurn());
        QVERIFY(!me.isOpen(PanelId::Approval));
        QVERIFY(me.click("fight_genzhu_btn"));
        QVERIFY(me.isOpen(PanelId::Approval));
        game.at(1, GAME_BLIND);
        QVERIFY(me.awaitTurn() && me.click("fight_bipai_btn")); // nor does it cover how the hand ends
        QCOMPARE(me.tip(), "Showing By Ishaan");
        QVERIFY(!me.isOpen(PanelId::Approval));
        QVERIFY(passUntil([&] { return me.textOf("headline") == "Meera wins"; }));
        QVERIFY(!me.isOpen(PanelId::Approval));
        // It comes back in the next hand, after the deal, when Meera has the turn.
        QVERIFY(passUntil([&] { return me.isOpen(PanelId::Approval); }));
        QCOMPARE(me.table().turn()->seat(), 1);
    }

    // Here the panel is already open when Meera calls for the show. It has to close for that, and
    // must come back by itself in the next hand, since the application is still undecided.
    void anOpenApplicationStepsAsideForAShowOfTheOwnersCards()
    {
        Game game(*this, 1);
        game.start();
        QVERIFY(game.me.awaitTurn() && game.me.click("fight_genzhu_btn"));
        addApplicant(game.room, "Tobias", 3, 100);
        QVERIFY(game.me.isOpen(PanelId::Approval));
        game.at(1, GAME_SHOW);
        QVERIFY(!game.me.isOpen(PanelId::Approval));
        QVERIFY(passUntil([&] { return game.me.isOpen(PanelId::Approval); }, 20s));
        QVERIFY(game.me.table().hand()->isRunning());
    }

    // Meera leaves a second after the show was called. Her low cards must still be laid open at
    // place 5, because they explain why Ishaan wins.
    void aCalledBluffIsShownThoughItsPlayerGoes()
    {
        Game game(*this, 1);
        hall().rooms().giveNextDeal({{1, low}, {2, pair}});
        game.start();
        QVERIFY(game.me.awaitTurn());
        game.at(2, GAME_SHOW);
        pass(1s);
        game.room.leave(game.room.state().playerAt(1));
        QVERIFY(passUntil([&] { return game.me.textOf("headline") == "You win"; }));
        QCOMPARE(game.me.cardsAt(5), codes(low));
    }

    void whoLosesAllInSeesWhyAndIsAskedForChips_data()
    {
        QTest::addColumn<bool>("gaps");
        QTest::newRow("at the usual pace") << true;
        QTest::newRow("without gaps") << false;
    }
    // The order must hold at both paces: first the result with both hands open, then the panel for
    // new chips. Without gaps the messages follow on each other's heels, so the client itself has
    // to keep them apart.
    void whoLosesAllInSeesWhyAndIsAskedForChips()
    {
        QFETCH(bool, gaps);
        hall().rooms().setPace(gaps ? hall::Pace() : hall::Pace::withoutGaps());
        Game game(*this, 1, 15, {.minBuyIn = 10});
        Guest &me = game.me;
        game.start();
        QVERIFY(me.awaitTurn());
        QCOMPARE(me.buttons(), "Pack, All in 5, See");
        QVERIFY(me.click("fight_genzhu_btn"));
        QCOMPARE(me.tip(), "ALL in showing By Ishaan");
        QVERIFY(passUntil([&] { return me.textOf("headline") == "Meera wins"; }));
        // Two antes of 10 and the last 5 of Ishaan, who has thus lost 15 altogether.
        QCOMPARE(me.pot(), "25");
        QCOMPARE(me.cardsAt(1), codes(pair));
        QCOMPARE(me.cardsAt(5), codes(flush));
        QCOMPARE(me.at(1, "win_coin_num"), "−15");
        me.shot("all_in_lost");
        QVERIFY(passUntil([&] { return me.isOpen(PanelId::BringIn); }));
        pass(5s);
        QCOMPARE(me.textOf("headline"), "Waiting for players");
    }

    // Nobody sits at seat 1 here, and Tobias makes the first move. His all in with the low cards
    // leaves Ishaan alone in the hand.
    void whoBeatsTheLastOneAllInReadsThatHeHasWon()
    {
        Game game(*this, 0, 1000, {.minBuyIn = 10});
        addBot(game.room, "Tobias", 3, 15);
        game.start();
        game.at(3, GAME_ALL_IN);
        QVERIFY(passUntil([&] { return game.me.tip() == "You have win by \nothers packed"; }));
        QVERIFY(passUntil([&] { return game.me.textOf("headline") == "You win"; }));
        QCOMPARE(game.me.guidance(), ""); // though now he needs another player
    }

    // Tobias has the best cards but only 35 chips, so he can win 35 from each of the three, which
    // is 105. What the others paid beyond that is decided between them and goes to Ishaan's pair.
    void eachOfSeveralWinnersShowsWhatHeTakes()
    {
        Game game(*this, 1, 1000, {.minBuyIn = 10});
        Guest &me = game.me;
        addBot(game.room, "Tobias", 3, 35);
        hall().rooms().giveNextDeal({{1, low}, {2, pair}, {3, flush}});
        game.start();
        QVERIFY(me.awaitTurn());
        for (const int seat : {1, 2}) {
            game.at(seat, GAME_SEE);
            pass(1s);
        }
        // Antes of 10 come first. Ishaan raises the stake to 20 and pays 40 with seen cards,
        // Tobias pays 20 blind, Meera raises it to 40 and pays 80. Then Ishaan pays 80 and Tobias
        // his last 5: 130, 90 and 35, together 255.
        for (const auto &[seat, operation] : {std::pair(2, GAME_PUT_IN), {3, GAME_BLIND}, {1, GAME_PUT_IN}})
            game.at(seat, operation);
        game.at(2, GAME_CHAAL);
        game.at(3, GAME_ALL_IN);
        QVERIFY(passUntil([&] { return me.textOf("headline") == "The pot is shared"; }));
        QCOMPARE(me.pot(), "255");
        QCOMPARE(me.at(2, "win_coin_num"), "+105");
        // The side pot holds 95 of Ishaan's chips and 55 of Meera's.
        QCOMPARE(me.at(1, "win_coin_num"), "+150"); // the side pot
        QCOMPARE(me.at(5, "win_coin_num"), "−90");
        me.shot("side_pot");
    }

    // Meera has put in 30, the ante and a blind raise of 20, but Ishaan could match only 25. The 5
    // beyond that belong to no pot: it shows 50, and she loses 25.
    void whatNobodyMatchedIsNotWon()
    {
        Game game(*this, 1, 25, {.minBuyIn = 10});
        Guest &me = game.me;
        hall().rooms().giveNextDeal({{1, low}, {2, pair}});
        game.start();
        QVERIFY(me.awaitTurn());
        game.at(2, GAME_BLIND);
        game.at(1, GAME_PUT_IN);
        game.at(2, GAME_ALL_IN);
        QVERIFY(passUntil([&] { return me.textOf("headline") == "You win"; }));
        QCOMPARE(me.pot(), "50");
        QCOMPARE(me.at(5, "win_coin_num"), "−25");
        QCOMPARE(me.at(5, "player_state_img"), "Lost");
    }

    // The cards given to Meera count as equal to the pair. Ishaan pays 10 and 20, she pays 10 and
    // 10, and each takes 25 of the 50. He is left with 1000 - 30 + 25 = 995.
    void equalHandsShareThePotWhenTheRoundsAreUsedUp()
    {
        Game game(*this, 1, 1000, {.roundLimit = 1});
        Guest &me = game.me;
        hall().rooms().giveNextDeal({{1, {0x0b, 0x1b, 0x24}}, {2, pair}});
        game.start();
        QVERIFY(me.awaitTurn());
        game.at(2, GAME_SEE);
        pass(1s);
        game.at(2, GAME_CHAAL);
        game.at(1, GAME_BLIND);
        QVERIFY(passUntil([&] { return me.tip() == "All rounds ended Showing to determine the victory"; }));
        me.shot("rounds_used_up");
        QVERIFY(passUntil([&] { return me.textOf("headline") == "The pot is shared"; }));
        QVERIFY(me.sees("place1/waitline_progress") && me.sees("place5/waitline_progress"));
        QCOMPARE(me.chips(), "995"); // he has paid double
    }

    // Somebody who comes in the middle of a hand has to find it as it stands: pot, closed cards,
    // marks and whose turn it is. Taking a seat then doesn't bring him into that hand.
    void aWatcherFollowsTheHandAndSitsDownInIt()
    {
        Game game(*this, 2);
        game.start();
        QVERIFY(game.me.awaitTurn());
        game.at(2, GAME_SEE);
        pass(1s);
        game.at(2, GAME_CHAAL);
        game.at(1, GAME_SEE);

        Guest late(hall(), "Wen");
        late.enter(game.room);
        QCOMPARE(late.pot(), "50");
        // Without a seat of his own the places carry the numbers of the seats, so place 2 is
        // Ishaan. Ishaan has looked, but a watcher still sees the backs.
        QCOMPARE(late.cardsAt(2), backs);
        QCOMPARE(late.at(1, "name"), "Meera");
        QCOMPARE(late.at(1, "cards_tag"), "Seen");
        QVERIFY(late.sees("place3/waitline_progress"));
        QCOMPARE(late.buttons(), "");
        late.shot("watching");

        QVERIFY(late.click("btn_sit_down5"));
        game.room.grantChips(late.id, 500);
        // Wen now sits at seat 5, which turns the table: seat 5 is place 1, Meera's seat 1 is
        // place 2 and Ishaan's seat 2 is place 3. The 30 are Ishaan's ante and his chaal.
        QCOMPARE(late.at(3, "pay_coin_num"), "30");
        QCOMPARE(late.cardsAt(3), backs);
        QCOMPARE(late.cardsAt(1), QList<int>());
        QCOMPARE(late.guidance(), "You play from the next hand on");

        game.room.leave(game.room.state().playerAt(1));
        QVERIFY(!late.sees("place2/player_state_img") && !late.sees("place2/pay_coin_num"));
        QCOMPARE(late.cardsAt(2), QList<int>());
    }

    // Without gaps the room takes these moves while the client is still dealing. When the deal
    // ends it must not give Tobias his cards back, close Ishaan's, or offer the buttons of a turn
    // that has passed.
    void whatHappensDuringTheDealIsNotUndoneByItsEnd()
    {
        hall().rooms().setPace(hall::Pace::withoutGaps());
        Game game(*this, 2);
        Guest &me = game.me;
        game.start();
        game.at(2, GAME_SEE);
        game.at(2, GAME_CHAAL);
        game.at(3, GAME_PACK);
        pass(5s);
        QCOMPARE(me.cardsAt(1), codes(pair));
        QCOMPARE(me.cardsAt(2), QList<int>());
        QCOMPARE(me.buttons(), "Pack");
        QCOMPARE(me.guidance(), "Meera is playing");
        QCOMPARE(me.pot(), "50");
    }

    // The show ends the hand while its cards are still being dealt. Neither those cards nor the
    // buttons, payments or pot may turn up in the following hand.
    void aHandThatEndsDuringItsDealLeavesNothingInTheNext()
    {
        hall().rooms().setPace(hall::Pace::withoutGaps());
        Game game(*this, 1);
        Guest &me = game.me;
        game.start();
        game.at(2, GAME_SHOW);
        pass(3500ms);
        QCOMPARE(me.textOf("headline"), "Meera wins");
        QCOMPARE(me.buttons(), "");
        pass(8s);
        QCOMPARE(me.pot(), "20");
        QCOMPARE(me.cardsAt(1), backs);
        QCOMPARE(me.cardsAt(5), backs);
        QCOMPARE(me.at(1, "pay_coin_num"), "10");
        // The first hand cost the ante and 10 for the show, the second has taken its ante of 10 so
        // far.
        QCOMPARE(me.chips(), "970");
    }

    // Four kinds of message must leave the table as it is: a repeated one, an unreadable one, an
    // empty one and one about a seat that nobody has. The comparison is over the texts shown
    // before and after.
    void badAndRepeatedMessagesChangeNothing()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        QHash<CommandId, Frame> last;
        // Keeps the latest frame of each command, so that the real messages of this hand can be
        // sent again below.
        connect(&me.app().getNetManager(), &SocketManager::frameReceived, &me.table(),
                [&](const Frame &frame) { last[frame.command] = frame; });
        game.start();
        QVERIFY(me.awaitTurn());
        game.at(2, GAME_BLIND);
        game.at(1, GAME_BLIND);
        pass(1s);
        const QStringList before = me.texts();

        hall().notices().push(me.id, MSG_PLAYER_OPERATION_NOTIFY, last[MSG_PLAYER_OPERATION_NOTIFY].body);
        // In these bytes the continuation bit is set throughout, so the first field number never
        // ends and protobuf fails to parse them. This goes to the commands that pass through the
        // gate.
        for (const CommandId command : me.table().messageGate().commands())
            hall().notices().push(me.id, command, QByteArray("\xff\xff\xff"));
        // An empty body, by contrast, does parse and gives a message with its fields at their
        // defaults, so the handlers themselves have to cope with missing content.
        for (const CommandId command :
             {MSG_ENTER_TABLE_NOTIFY, MSG_PREPAREGAME_NOTIFY, MSG_AUTO_COMPARE_RESULT_NOTIFY, MSG_GAME_START_NOTIFY,
              MSG_SENDCARD_NOTIFY, MSG_SHOW_RESP, MSG_PLAYER_OPERATION_NOTIFY, MSG_PLAYER_OPERATION_RESP,
              MSG_PLAYER_ENTER_ROOM, MSG_DISSOLVE_NOTIFY, MSG_GAME_OVER_NOTIFY, MSG_REQUEST_START_GAME_ACK})
            hall().notices().push(me.id, command);
        hand_pb::PlayerOprtNotify nowhere;
        nowhere.set_opttype(GAME_BLIND);
        nowhere.set_pos(9);
        nowhere.set_lunshu(2);
        nowhere.mutable_betresult()->set_playerpos(9);
        nowhere.add_oprtrulearray()->set_pos(9);
        nowhere.mutable_oprtrulearray(0)->set_isoprter(1);
        push(me, MSG_PLAYER_OPERATION_NOTIFY, nowhere);
        pass(1s);
        QCOMPARE(me.texts(), before);

        // The hand now ends in the regular way, and the same result arrives twice. The chips must
        // be gathered once, and the next hand must begin with its two antes in the pot.
        game.at(2, GAME_PACK);
        hall().notices().push(me.id, MSG_GAME_OVER_NOTIFY, last[MSG_GAME_OVER_NOTIFY].body);
        pass(8s);
        QCOMPARE(me.audio().timesPlayed(Sound::ChipsGather), 1);
        QCOMPARE(me.pot(), "20");
    }

    // Even without the notify of a start, dealt cards open a hand. What comes during the deal
    // waits for its end: Tobias's place still offers the seat until the three cards have landed.
    void aDealNotifyHoldsWhatFollows()
    {
        Game game(*this, 1);
        Guest &me = game.me;
        hand_pb::SendCardNotify deal;
        auto &hand = *deal.add_playercard();
        hand.set_playerpos(2);
        hand.mutable_cardarray()->Add(pair.begin(), pair.end());
        push(me, MSG_SENDCARD_NOTIFY, deal);
        QVERIFY(me.table().hand()->isRunning()); // without the notify of its start
        addBot(game.room, "Tobias", 3);
        QVERIFY(me.sees("btn_sit_down2"));
        pass(3 * CardPart::DEAL_CARD_INTERVAL + CardPart::landingTime);
        QCOMPARE(me.cardsAt(1), codes(pair));
        QCOMPARE(me.at(2, "name"), "Tobias");
    }

    // The rows vary the language, where words differ in length, and the height of the window.
    void longNamesAndLargeAmountsFit_data()
    {
        QTest::addColumn<QString>("language");
        QTest::addColumn<QSize>("size");
        QTest::newRow("english") << "en" << QSize(720, 1280);
        QTest::newRow("hindi") << "in-2" << QSize(720, 1280);
        QTest::newRow("tamil") << "in-1" << QSize(720, 1280);
        QTest::newRow("tall") << "en" << QSize(720, 1600);
    }
    // Takes a room with long names and huge amounts through a whole hand and asks at each stage
    // which texts don't fit their place. This test builds its own room, since it needs its own
    // language, window and terms.
    void longNamesAndLargeAmountsFit()
    {
        QFETCH(QString, language);
        QFETCH(QSize, size);
        constexpr hall::Chips fortune = 999'999'999;
        Guest me(hall(), "Ishaan", {.language = language, .windowSize = size});
        // The gold has to be there before settleIn, which brings the same amount to the table.
        hall().accounts().addGold(me.id, fortune);
        const QString name = "Venkatanarasimharajuvaripeta W";
        hall::Room &room = openRoom(me.id, {.name = name, .ante = 55'555'555, .minBuyIn = 100, .maxBuyIn = fortune});
        // Takes a picture and returns the texts that overflow. The tag of the row goes into the
        // picture's name, so that the rows don't overwrite each other's.
        const auto look = [&](const QString &moment) {
            me.shot(moment + '_' + QTest::currentDataTag());
            return me.overflowingTexts();
        };
        me.settleIn(room, 2, fortune);
        QCOMPARE(look("long_alone"), QStringList());
        const hall::UserId banker = addBot(room, name, 1, fortune);
        for (const int seat : {3, 4, 5})
            addBot(room, seat == 4 ? "हर्षिता देशपांडे कुलकर्णी" : name, seat, fortune);
        hall().rooms().giveNextDeal({{1, flush}, {2, pair}});
        QCOMPARE(look("long_ready"), QStringList());

        act(room, me.id, GAME_START);
        QVERIFY(me.awaitTurn());
        QCOMPARE(look("long_blind"), QStringList());
        act(room, banker, GAME_SEE);
        act(room, me.id, GAME_SEE);
        pass(1s);
        QCOMPARE(look("long_turn"), QStringList());
        // Leaves Ishaan and the banker alone, so that the banker's show after the next bet can end
        // the hand.
        for (const int seat : {3, 4, 5})
            act(room, room.state().playerAt(seat), GAME_PACK);
        act(room, me.id, GAME_CHAAL);
        QCOMPARE(look("long_other"), QStringList());
        act(room, banker, GAME_SHOW);
        QCOMPARE(look("long_show"), QStringList());
        QVERIFY(passUntil([&] { return me.sees("headline"); }));
        QCOMPARE(look("long_result"), QStringList());
    }
};

// The class with Q_OBJECT stands in a source file and not in a header, so the code that moc makes
// for it has to be included here, after the class.
QTEST_MAIN(HandTest)
#include "HandTest.moc"
