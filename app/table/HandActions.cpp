/*
 * Plays out on the table what the server reports of the players' actions. Echoes of seating,
 * buy-in and room operations are handed to the member in charge, while the moves of a hand change
 * cards, pot and tips here and end in passTurn(). Steps that take time run through
 * performWithDelay(), and several of their callbacks own a hold on the message gate, which is
 * released with the callback. Looks and moves that arrive while no hand is running are dropped.
 */
#include "table/HandActions.h"

#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"
#include "table/TableFormat.h"
#include "table/TableLog.h"
#include "table/TablePart.h"

using namespace RoomConfig;

namespace {

// The `result` of a notify
constexpr int handEnds = 2;
constexpr int allInLost = 4;
constexpr int allInLostAndHandEnds = 5;

constexpr int cardsGiven = 1; // the `result` of a look
constexpr Milliseconds sideShowTime = 3s;

} // namespace

HandActions::HandActions(TablePart &table) : m_table(table)
{
    MessageGate &gate = table.messageGate();
    gate.Register(TableCommands::MSG_PLAYER_OPERATION_RESP, this, &HandActions::playerOperationRsp);
    gate.Register(TableCommands::MSG_SHOW_RESP, this, &HandActions::OnShowResponse);
    gate.Register(TableCommands::MSG_PLAYER_OPERATION_NOTIFY, this, &HandActions::OnCardOperationNotify);
}

void HandActions::playerOperationRsp(const game_pb::PlayerTableOperationMsg &echo)
{
    // The seat inside the player record is preferred; the separate field serves echoes that lack
    // it.
    const SeatNumber seat = echo.player().has_tablepos() ? echo.player().tablepos() : echo.playertablepos();
    switch (echo.operation()) {
    case GAME_STAND_UP:
        return m_table.seating()->removePlayer(seat);
    case GAME_SIT_DOWN:
        return m_table.seating()->addPlayer(decodePlayer(echo.player()));
    case GAME_BUY_IN:
        return m_table.buyIn()->onBuyInEcho(seat, echo.opvalue());
    case GAME_PAUSE:
        return m_table.room()->onPaused();
    case GAME_START:
        return m_table.room()->onStarted();
    case GAME_SEE:
        return m_table.cards()->showHadSeenFlag(seat, true);
    case GAME_PACK:
        return OnPlayerGiveup(seat);
    // The echo of another player's setting is ignored, since the button belongs to the own seat.
    // An opvalue of 1 means switched on.
    case GAME_AUTO_FOLLOW:
        if (m_table.seats()->isOwn(seat))
            m_table.actionBar()->ShowAutoOrCancelButton(echo.opvalue() == 1);
    }
}

void HandActions::OnShowResponse(const hand_pb::RespShowCard &answer)
{
    const auto &hand = answer.playercard();
    // The answer to a look may arrive after the hand is over, when there are no cards left to
    // turn.
    if (answer.result() != cardsGiven || !m_table.hand()->isRunning())
        return;
    m_table.cards()->OnOpenCard(hand.playerpos(), {hand.cardarray().begin(), hand.cardarray().end()}, hand.cardtype());
    m_table.cards()->showHadSeenFlag(hand.playerpos(), true);
    if (m_table.seats()->isOwn(hand.playerpos()))
        m_table.actionBar()->hideSeeCardBtn();
    m_table.playSound(Sound::CardsSee);
    // The callback is empty on purpose: it exists to own the hold on the message gate for as long
    // as the cards take to flip.
    m_table.hand()->performWithDelay(CardPart::flipTime, [hold = m_table.messageGate().Retain()] {});
}

void HandActions::OnCardOperationNotify(const Notify &notify)
{
    if (notify.opttype() == 0 || !m_table.hand()->isRunning()) {
        qCInfo(lcTable) << "action" << Qt::hex << notify.opttype() << "dropped";
        return;
    }
    // Only the side show returns here, because its own callback passes the turn later. The other
    // moves go on to passTurn() at once, even those whose bet is booked after a delay, and so does
    // a type without a case.
    switch (notify.opttype()) {
    case GAME_SIDE_SHOW:
        return onSideShow(notify); // it passes the turn when it is over
    case GAME_PACK:
        onPack(notify);
        break;
    case GAME_BLIND:
    case GAME_CHAAL:
    case GAME_PUT_IN:
        onBet(notify);
        break;
    case GAME_ALL_IN:
        onAllIn(notify);
        break;
    case GAME_SHOW:
        onShow(notify);
        break;
    case GAME_AUTO_SHOW:
        onAutoShow();
        break;
    }
    passTurn(notify);
}

// The result tells a real pack from a lost all-in compare. With 2 the player gives up and the
// winner is told at once. With 4 he is beaten and the all-in tip appears. With 5 he is beaten too,
// and the winner is told after that tip.
void HandActions::onPack(const Notify &notify)
{
    const SeatNumber winner = notify.compareresult().winerpos();
    const bool beaten = notify.result() == allInLost || notify.result() == allInLostAndHandEnds;
    if (beaten)
        onBeaten(notify.pos(), notify.result() == allInLostAndHandEnds);
    else
        OnPlayerGiveup(notify.pos());
    m_table.playSound(Sound::CardsFold);
    m_table.voices().PlayGiveUpAudio(notify.pos(), notify.random());

    if (notify.result() == handEnds)
        tellIfOwnWin(winner);
    if (beaten)
        m_table.tip()->showGameStepTips(m_table.text("allin_show_card", {nameAt(notify.pos())}));
    // The delay gives the all-in tip its time before the tip about the win follows.
    if (notify.result() == allInLostAndHandEnds)
        m_table.hand()->performWithDelay(StepTip::duration, [this, winner] { tellIfOwnWin(winner); });
}

void HandActions::onBet(const Notify &notify)
{
    m_table.voices().playAction(notify.pos(), notify.opttype());
    m_table.pot()->OnBet(notify.betresult());
}

void HandActions::onAllIn(const Notify &notify)
{
    m_table.tip()->showGameStepTips(m_table.text("allin_show_card", {nameAt(notify.pos())}));
    // The bet is copied into the callback, since notify is a reference and may be gone when the
    // tip ends.
    m_table.hand()->performWithDelay(
        StepTip::duration,
        [this, bet = notify.betresult(), hold = m_table.messageGate().Retain()] { m_table.pot()->OnBet(bet); });
}

void HandActions::onShow(const Notify &notify)
{
    m_table.playSound(Sound::CardsShow);
    m_table.tip()->showGameStepTips(m_table.text("show_card", {nameAt(notify.pos())}));
    beginCompare(notify);
}

void HandActions::onSideShow(const Notify &notify)
{
    const QString winner = nameAt(notify.compareresult().winerpos());
    const QString loser = nameAt(notify.compareresult().loserpos());
    m_table.playSound(Sound::SideShow);
    m_table.voices().playAction(notify.pos(), GAME_SIDE_SHOW);
    m_table.tip()->showGameStepTips(
        m_table.text("side_show", {ConvertString(loser, shortNameWidth), ConvertString(winner, shortNameWidth)}));
    beginCompare(notify);
    // Two callbacks are pending now: that of beginCompare(), which marks the loser and books the
    // bet, and this one, which passes the turn. The turn must pass last, so sideShowTime has to
    // leave room for the compare.
    m_table.hand()->performWithDelay(sideShowTime, [this, notify, winner, hold = m_table.messageGate().Retain()] {
        m_table.tip()->showGameStepTips(m_table.text("side_show_end", {winner}));
        passTurn(notify);
    });
}

void HandActions::onAutoShow()
{
    m_table.playSound(Sound::CardsShow);
    m_table.tip()->showGameStepTips(m_table.text("round_over_compare_card"));
}

void HandActions::OnPlayerGiveup(SeatNumber seat)
{
    m_table.cards()->OnGiveUpCard(seat);
    endTurnsOf(seat);
}

/// If that was the last compare his cards stay, to be turned with the winner's.
void HandActions::onBeaten(SeatNumber seat, bool endsHand)
{
    if (!endsHand)
        m_table.cards()->removePlayerCard(seat);
    m_table.seats()->changePlay(seat, [](SeatPlay &play) { play.lost = true; });
    endTurnsOf(seat);
}

void HandActions::endTurnsOf(SeatNumber seat)
{
    m_table.turn()->stopAt(seat);
    if (m_table.seats()->isOwn(seat))
        m_table.actionBar()->HideOperationButtons();
}

void HandActions::beginCompare(const Notify &notify)
{
    // The running turn is suspended first, so that it doesn't go on during the compare. Both seats
    // stay marked until stepTipsCallBack() clears the marks.
    m_table.hand()->suspend();
    for (const SeatNumber seat : {notify.compareresult().winerpos(), notify.compareresult().loserpos()})
        m_table.seats()->changePlay(seat, [](SeatPlay &play) { play.compares = true; });
    m_table.hand()->performWithDelay(
        StepTip::duration, [this, notify, hold = m_table.messageGate().Retain()] { stepTipsCallBack(notify); });
}

/// The compare is decided, and paid for.
void HandActions::stepTipsCallBack(const Notify &notify)
{
    TableSeats &seats = *m_table.seats();
    const SeatNumber loser = notify.compareresult().loserpos();
    seats.changeEveryPlay([](SeatPlay &play) { play.compares = false; });
    m_table.pot()->OnBet(notify.betresult());
    // A show ends the hand, so the loser's cards stay on the table; after a side show they are
    // removed. The sounds below are for the two who compared, and other players hear neither.
    onBeaten(loser, notify.opttype() == GAME_SHOW);
    if (seats.isOwn(loser))
        m_table.playSound(Sound::CompareLost);
    else if (seats.isOwn(notify.compareresult().winerpos()))
        m_table.playSound(Sound::CompareWon);
}

void HandActions::tellIfOwnWin(SeatNumber winner)
{
    if (m_table.seats()->isOwn(winner))
        m_table.tip()->showGameStepTips(m_table.text("win_by_others_packed"));
}

void HandActions::passTurn(const Notify &notify)
{
    m_table.pot()->showCurrentRoundNum(notify.lunshu());
    // When the hand ends there is no next player, so the hand is suspended instead of being given
    // the rules for another move.
    if (notify.result() == handEnds)
        m_table.hand()->suspend();
    else
        m_table.hand()->UpdateOperation(decodeRules(notify, m_table.messageGate().waited()));
}

QString HandActions::nameAt(SeatNumber seat) const
{
    return m_table.seats()->getPlayerInfo(seat).name;
}
