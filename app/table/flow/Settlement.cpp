/*
 * Plays the end of a hand from one game-over message. The cards turn at once; paying out, showing
 * the results, preparing the next hand and clearing the table follow as delayed steps of the
 * HandCourse. The winners are worked out once, on arrival, and handed to the later steps, so
 * chips, sounds and headline agree. The headline and amount stay until the HandCourse reports that
 * the table is cleared.
 */
#include "table/flow/Settlement.h"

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

// All from the arrival of the notify
constexpr Milliseconds payTime = 800ms;
constexpr Milliseconds shortHold = 800ms;
constexpr Milliseconds usualHold = 2500ms;
constexpr Milliseconds noNextHandTime = 5s;

/// Who takes chips from the pot, but no more than he had put in, has won only if he shares it with an equal hand.
bool hasWon(const hand_pb::GameOverNotify &notify, SeatNumber seat)
{
    const auto gainsNothing = [seat](const auto &outcome) {
        return outcome.playerpos() == seat && outcome.endsum() <= 0;
    };
    // A seat with an endsum of -50 has won only if winnerposarray names it. With an endsum of 20,
    // or with no entry in overdataarray at all, it has won either way.
    return std::ranges::count(notify.winnerposarray(), seat) > 0
           || std::ranges::none_of(notify.overdataarray(), gainsNothing);
}

} // namespace

Settlement::Settlement(PartBase &part, MessageGate &gate, TableState &state, HandCourse &hand)
    : m_part(part), m_gate(gate), m_state(state), m_hand(hand)
{
    gate.Register(TableCommands::MSG_GAME_OVER_NOTIFY, this, &Settlement::OnGameOverNotify);
    connect(&hand, &HandCourse::cleared, this, &Settlement::clear);
}

void Settlement::clear()
{
    m_headline.clear();
    m_amount = 0;
    emit changed();
}

void Settlement::OnGameOverNotify(const hand_pb::GameOverNotify &notify)
{
    // A repeated message during a settlement would schedule every step a second time and pay the
    // pot out twice.
    if (notify.players().empty() || m_hand.isSettling()) {
        qCInfo(lcTable, "empty or repeated settlement dropped");
        return;
    }
    QList<TablePlayer> paid = decodePlayers(notify.players());
    // Keeps those who get chips, took part in the hand and have a valid position. This still
    // includes losers who only get chips back, which is why the winners are filtered separately.
    paid.removeIf([](const TablePlayer &player) {
        return player.roundChips <= 0 || !player.has(GAME_JOIN_PLAY) || !isSeatOrPlace(player.tablepos);
    });
    QList<TablePlayer> winners = paid;
    winners.removeIf([&](const TablePlayer &player) { return !hasWon(notify, player.tablepos); });

    m_hand.beginSettlement();
    turnCards(notify);

    // With result 1 the chips fly at 800 ms, the results show at 800 ms plus flightTime, and the
    // cards are made ready at 2500 ms. With result 2 these become 0, flightTime and 800 ms.
    // Clearing is set for 5 s in both cases.
    const bool isShort = notify.result() > 1;
    const Milliseconds pay = isShort ? 0ms : payTime; // or the next hand would come before the result
    m_hand.performWithDelay(pay, [this, paid, winners] { payOut(paid, winners); });
    // The message and the lists are captured by value, because this handler has returned by the
    // time the steps run.
    m_hand.performWithDelay(pay + TablePot::flightTime, [this, notify, winners] { showResults(notify, winners); });
    // What Retain() returns lives inside the closure, so it is kept at least until this step has
    // run.
    m_hand.performWithDelay(isShort ? shortHold : usualHold,
                            [this, hold = m_gate.Retain()] { m_state.cards.OnNextGame(); });
    m_hand.performWithDelay(noNextHandTime, [this] { m_hand.clearTable(); });
}

void Settlement::turnCards(const hand_pb::GameOverNotify &notify)
{
    for (const auto &hand : notify.playercard()) {
        const TableSeat *seat = m_state.seats.at(hand.playerpos());
        if (!seat || seat->cards().isEmpty())
            continue;
        // Read before OnOpenCard() changes it, so that a hand which already lay open makes no
        // sound again.
        const bool wasOpen = seat->isOpen();
        m_state.cards.OnOpenCard(hand.playerpos(), {hand.cardarray().begin(), hand.cardarray().end()}, hand.cardtype());
        if (seat->isOpen() && !wasOpen)
            m_part.playSound(Sound::CardTurn);
    }
}

/// What nobody had matched flies back to its owner, who may have lost.
void Settlement::payOut(const QList<TablePlayer> &paid, const QList<TablePlayer> &winners)
{
    // Everybody who gets chips back sees them fly, but only winners are heard, with one sound for
    // each.
    for (const TablePlayer &player : paid)
        m_state.pot.getBet(player.tablepos, player.roundChips);
    for (const TablePlayer &winner : winners)
        m_part.playSound(m_state.seats.isOwn(winner.tablepos) ? Sound::PotWon : Sound::ChipsGather);
}

/// Until now the seats show their old chips, and nobody is asked for new ones: that would tell who has won.
void Settlement::showResults(const hand_pb::GameOverNotify &notify, const QList<TablePlayer> &winners)
{
    TableSeats &seats = m_state.seats;
    seats.changeEveryPlay([](SeatPlay &play) { play.stake = 0; });
    for (const TablePlayer &player : decodePlayers(notify.players())) {
        // The seat may have been left or taken by somebody else since the message came; the
        // playerIndex tells.
        if (!seats.isAt(player.tablepos, player.playerIndex))
            continue;
        seats.changePlayer(player.tablepos, [&player](TablePlayer &seated) {
            seated.status = player.status;
            seated.currentChips = player.currentChips;
        });
    }

    for (const auto &outcome : notify.overdataarray()) {
        // An outcome without a player index is matched by its seat alone.
        if (outcome.playerindex() == 0 || seats.isAt(outcome.playerpos(), outcome.playerindex()))
            seats.changePlay(outcome.playerpos(), [&](SeatPlay &play) { play.result = outcome.endsum(); });
    }
    m_amount = 0;
    for (const TablePlayer &winner : winners) {
        m_amount = chipsFrom(m_amount + winner.roundChips);
        // Overwrites the endsum set above, so this loop has to come second. Two winners of 300 and
        // 200 show those amounts at their seats; a single winner of 500 shows 0 there, and his
        // chips appear only in m_amount.
        seats.changePlay(winner.tablepos, [&](SeatPlay &play) {
            play.won = true;
            play.result = winners.size() > 1 ? winner.roundChips : 0; // what one alone takes stands in the middle
        });
    }
    // Needs the `won` flags from the loop above. Whoever has not won and still holds cards becomes
    // a loser, earlier losers remain so, and a winner's mark is taken away.
    seats.changeEveryPlay([](SeatPlay &play) { play.lost = !play.won && (play.lost || !play.cards.isEmpty()); });
    m_headline = headlineFor(winners);
    m_state.pot.ShowTotalBet(0);
    emit changed();
}

QString Settlement::headlineFor(const QList<TablePlayer> &winners) const
{
    if (winners.isEmpty())
        return {};
    if (winners.size() > 1)
        return m_part.text("pot_shared");
    if (m_state.seats.isOwn(winners[0].tablepos))
        return m_part.text("you_win");
    return m_part.text("name_wins",
                       {ConvertString(m_state.seats.getPlayerInfo(winners[0].tablepos).name, lineNameWidth)});
}
