/*
 * Turns the server's reports of looks, bets, packs and compares into cards, sounds, tips and pot
 * figures. Each action is first shown and then passes the turn, which hands the new rules to
 * HandCourse or suspends play when the hand has ended. Steps that take time run through
 * HandCourse's delays, and their lambdas carry a hold on the gate, so that later messages wait
 * until the figures are written. Both handlers ask goOn() before they show anything.
 */
#include "table/flow/HandActions.h"

#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"
#include "shell/PartBase.h"
#include "table/basics/TableFormat.h"
#include "table/basics/TableLog.h"
#include "table/flow/HandCourse.h"
#include "table/flow/MessageGate.h"
#include "table/state/TableState.h"

using namespace RoomConfig;

namespace {

constexpr Milliseconds sideShowTime = 3s;

} // namespace

HandActions::HandActions(PartBase &part, MessageGate &gate, TableState &state, HandCourse &hand)
    : m_part(part), m_gate(gate), m_state(state), m_hand(hand)
{
    gate.Register(TableCommands::MSG_SHOW_RESP, this, &HandActions::OnShowResponse);
    gate.Register(TableCommands::MSG_PLAYER_OPERATION_NOTIFY, this, &HandActions::OnCardOperationNotify);
}

void HandActions::OnPlayerGiveup(SeatNumber seat)
{
    m_state.cards.OnGiveUpCard(seat);
    endTurnsOf(seat);
}

void HandActions::OnShowResponse(const hand_pb::RespShowCard &answer)
{
    const auto &hand = answer.playercard();
    const TableSeat *seat = m_state.seats.at(hand.playerpos());
    // goOn() comes last because it may begin a hand whose start wasn't seen; a refused answer or
    // one for an empty seat mustn't do that. The See button is told of its answer in this case as
    // well, or it would go on waiting.
    if (answer.result() != CardsGiven || !seat || seat->isOut() || !m_hand.goOn()) {
        m_state.actionBar.onAnswer(ActionBar::Button::See);
        return;
    }
    m_state.cards.OnOpenCard(hand.playerpos(), {hand.cardarray().begin(), hand.cardarray().end()}, hand.cardtype());
    m_state.cards.showHadSeenFlag(hand.playerpos(), true);
    if (m_state.seats.isOwn(hand.playerpos()))
        m_state.actionBar.hideSeeCardBtn();
    m_part.playSound(Sound::CardsSee);
    // The gate stays held while the card flips. The lambda is mutable so that it can give up its
    // hold before its own end.
    m_hand.performWithDelay(CardPart::flipTime, [this, hold = m_gate.Retain()]() mutable {
        hold.reset(); // first: the new prices are waiting
        m_state.actionBar.onAnswer(ActionBar::Button::See);
    });
}

void HandActions::OnCardOperationNotify(const Notify &notify)
{
    // The order matters here, too: a report without effect is dropped before goOn() could begin a
    // hand because of it.
    if (isWithoutEffect(notify) || !m_hand.goOn()) {
        qCInfo(lcTable) << "action" << Qt::hex << notify.opttype() << "dropped";
        return;
    }
    switch (notify.opttype()) {
    case GAME_BLIND:
    case GAME_CHAAL:
    case GAME_PUT_IN:
        onBet(notify);
        break;
    case GAME_ALL_IN:
        onAllIn(notify);
        break;
    case GAME_PACK:
        onPack(notify);
        break;
    case GAME_SHOW:
        onShow(notify);
        break;
    case GAME_SIDE_SHOW:
        return onSideShow(notify); // it passes the turn when it is over
    case GAME_AUTO_SHOW:
        onAutoShow();
        break;
    }
    // A type that the switch doesn't know still passes the turn, so the round and the rules keep
    // up with the server.
    passTurn(notify);
}

void HandActions::passTurn(const Notify &notify)
{
    m_state.pot.showCurrentRoundNum(notify.lunshu());
    // After the last action there are no rules to apply; suspend() takes away the buttons and the
    // clock until the settlement comes.
    if (notify.result() == HandEnds)
        m_hand.suspend();
    else
        m_hand.UpdateOperation(decodeRules(notify, m_gate.waited()));
}

void HandActions::onBet(const Notify &notify)
{
    m_state.voices.playAction(notify.pos(), notify.opttype());
    m_state.pot.OnBet(notify.betresult());
}

void HandActions::onAllIn(const Notify &notify)
{
    m_state.tip.showGameStepTips(m_part.text("allin_show_card", {nameAt(notify.pos())}));
    // The turn passes at once, but the bet reaches the pot only when the tip is over. Just the bet
    // is copied, as `notify` won't live that long.
    m_hand.performWithDelay(StepTip::duration,
                            [this, bet = notify.betresult(), hold = m_gate.Retain()] { m_state.pot.OnBet(bet); });
}

void HandActions::onPack(const Notify &notify)
{
    const SeatNumber winner = notify.compareresult().winerpos();
    // An all-in player who lost his compare is reported as a pack as well. These two results tell
    // him from one who gave up by himself.
    const bool beaten = notify.result() == AllInLost || notify.result() == AllInLostAndHandEnds;
    if (beaten)
        onBeaten(notify.pos(), notify.result() == AllInLostAndHandEnds);
    else
        OnPlayerGiveup(notify.pos());
    m_part.playSound(Sound::CardsFold);
    m_state.voices.playPack(notify.pos(), notify.random());

    if (notify.result() == HandEnds)
        tellIfOwnWin(winner);
    if (beaten)
        m_state.tip.showGameStepTips(m_part.text("allin_show_card", {nameAt(notify.pos())}));
    // The tip about the all-in shows at this moment, and there is one tip for the table. The news
    // of the win waits until the first has had its time.
    if (notify.result() == AllInLostAndHandEnds)
        m_hand.performWithDelay(StepTip::duration, [this, winner, hold = m_gate.Retain()] { tellIfOwnWin(winner); });
}

void HandActions::onShow(const Notify &notify)
{
    m_part.playSound(Sound::CardsShow);
    m_state.tip.showGameStepTips(m_part.text("show_card", {nameAt(notify.pos())}));
    beginCompare(notify);
}

void HandActions::onSideShow(const Notify &notify)
{
    const QString winner = nameAt(notify.compareresult().winerpos());
    const QString loser = nameAt(notify.compareresult().loserpos());
    m_part.playSound(Sound::SideShow);
    m_state.voices.playAction(notify.pos(), GAME_SIDE_SHOW);
    m_state.tip.showGameStepTips(
        m_part.text("side_show", {ConvertString(loser, shortNameWidth), ConvertString(winner, shortNameWidth)}));
    beginCompare(notify);
    // This delay starts together with the one in beginCompare(). It has to outlast
    // StepTip::duration, so that stepTipsCallBack() has paid the bet and marked the loser before
    // the turn passes. `notify` and the winner's name are copied for that later moment.
    m_hand.performWithDelay(sideShowTime, [this, notify, winner, hold = m_gate.Retain()] {
        m_state.tip.showGameStepTips(m_part.text("side_show_end", {winner}));
        passTurn(notify);
    });
}

void HandActions::onAutoShow()
{
    m_part.playSound(Sound::CardsShow);
    m_state.tip.showGameStepTips(m_part.text("round_over_compare_card"));
}

/// Where that ends the hand, the settlement first turns his cards, and then tells that he has lost.
void HandActions::onBeaten(SeatNumber seat, bool handEnds)
{
    if (!handEnds) {
        m_state.cards.removePlayerCard(seat);
        m_state.seats.changePlay(seat, [](SeatPlay &play) { play.lost = true; });
    }
    // His turn ends in either case; only the cards and the mark of the loser are left to the
    // settlement.
    endTurnsOf(seat);
}

void HandActions::endTurnsOf(SeatNumber seat)
{
    m_state.turn.stopAt(seat);
    if (m_state.seats.isOwn(seat))
        m_state.actionBar.HideOperationButtons();
}

void HandActions::beginCompare(const Notify &notify)
{
    m_state.turn.HideOperationProgress();
    m_state.actionBar.UpdatePlayerOperation({});
    for (const SeatNumber seat : {notify.compareresult().winerpos(), notify.compareresult().loserpos()})
        m_state.seats.changePlay(seat, [](SeatPlay &play) { play.compares = true; });
    // With loser 3 and winner 0, the loop above has marked seat 3 alone. This marks every seat
    // that holds cards instead, so the picture doesn't tell who loses.
    if (notify.compareresult().winerpos() == 0) // the loser alone would be given away
        m_state.seats.changeEveryPlay([](SeatPlay &play) { play.compares = !play.cards.isEmpty(); });
    m_hand.performWithDelay(StepTip::duration, [this, notify, hold = m_gate.Retain()] { stepTipsCallBack(notify); });
}

/// The compare is decided, and paid for.
void HandActions::stepTipsCallBack(const Notify &notify)
{
    TableSeats &seats = m_state.seats;
    const SeatNumber loser = notify.compareresult().loserpos();
    // Clears all seats and not just the two named, since beginCompare() may have marked everyone
    // with cards.
    seats.changeEveryPlay([](SeatPlay &play) { play.compares = false; });
    m_state.pot.OnBet(notify.betresult());
    onBeaten(loser, notify.result() == HandEnds);
    if (seats.isOwn(loser))
        m_part.playSound(Sound::CompareLost);
    else if (seats.isOwn(notify.compareresult().winerpos()))
        m_part.playSound(Sound::CompareWon);
}

void HandActions::tellIfOwnWin(SeatNumber winner)
{
    if (m_state.seats.isOwn(winner))
        m_state.tip.showGameStepTips(m_part.text("win_by_others_packed"));
}

QString HandActions::nameAt(SeatNumber seat) const
{
    return m_state.seats.getPlayerInfo(seat).name;
}
