/*
 * Works out the hints for the player afresh from the state of the table whenever QML reads them:
 * the next button, a line of text and a caption. It keeps no copy of that state, so the signals
 * joined in the constructor are what makes QML read again. In each getter the order of the tests
 * is the order of importance, and the first that fits wins.
 */
#include "table/flow/Guidance.h"

#include "shell/PartBase.h"
#include "table/basics/TableFormat.h"
#include "table/flow/BuyInDesk.h"
#include "table/flow/HandCourse.h"
#include "table/state/TableState.h"

using namespace RoomConfig;

Guidance::Guidance(const PartBase &part, const TableState &state, const HandCourse &hand, const BuyInDesk &buyIn)
    : m_part(part), m_state(state), m_hand(hand), m_buyIn(buyIn)
{
    connect(&state.room, &TableRoom::changed, this, &Guidance::changed);
    connect(&buyIn, &BuyInDesk::changed, this, &Guidance::changed); // and with it the players and the line
    connect(&state.turn, &TurnClock::changed, this, &Guidance::changed);
    connect(&state.actionBar, &ActionBar::changed, this, &Guidance::changed);
    connect(&hand, &HandCourse::phaseChanged, this, &Guidance::changed);
    // The lambda remembers in `shown` the step of the last change. std::exchange stores the new
    // step before the right side of && reads it, so only a direct change from BringIn to Start
    // gets here; None to Start doesn't.
    connect(this, &Guidance::changed, this, [this, shown = Step::None]() mutable {
        if (std::exchange(shown, step()) == Step::BringIn && shown == Step::Start)
            m_part.rest("startgame_btn"); // it takes the other's place
    });
}

Guidance::Step Guidance::step() const
{
    const TableRoom &room = m_state.room;
    if (room.hasEnded() || m_state.line.isReturning())
        return Step::None;
    // An application that is on its way or waits takes this button away, but doesn't end the
    // search: a creator may still be offered Start.
    if (m_buyIn.isNeeded() && !m_buyIn.hasApplied() && !m_state.actionBar.isShown())
        return Step::BringIn;
    // A room that hasn't started can be started at once, but a paused one only when the last hand
    // has left the table.
    if (room.creatorOrAdmin() && (!room.isStarted() || (room.isPaused() && m_hand.isIdle())))
        return Step::Start;
    return Step::None;
}

QString Guidance::line() const
{
    const TableSeats &seats = m_state.seats;
    if (m_state.room.hasEnded())
        return {};
    if (m_state.line.isReturning())
        return m_part.text("reconnecting");
    if (!seats.isSeated())
        return m_part.text(seats.player_list().size() < TableSeatNum ? "choose_seat" : "you_watch");
    if (m_hand.isSettling())
        return {}; // he reads who has won
    if (m_buyIn.isNeeded() && m_buyIn.hasApplied())
        return m_part.text("wait_for_approval");
    // Both need what was tested above: lineInHand() reads his own seat without a check, so he must
    // be seated.
    return m_hand.isRunning() ? lineInHand() : lineBetweenHands();
}

QString Guidance::caption() const
{
    const TableRoom &room = m_state.room;
    if (room.hasEnded())
        return m_part.text("game_over");
    if (room.isPaused())
        return m_part.text("game_pause");
    if (isShortOfPlayers())
        return m_part.text("wait_other_player_join");
    return m_part.text(room.isStarted() ? "wait_other_player_ready" : "ready_to_start");
}

std::optional<Guidance::ReadyCount> Guidance::UpdateGameTips() const
{
    if (!m_hand.readyState())
        return {};
    const QList<TablePlayer> players = m_state.seats.player_list();
    // Compares the whole status, not one flag in it: who carries a further flag besides
    // GAME_SIT_DOWN isn't counted as ready.
    return ReadyCount{std::ranges::count(players, GAME_SIT_DOWN, &TablePlayer::status), players.size()};
}

QString Guidance::lineInHand() const
{
    const TableSeat &own = *m_state.seats.at(m_state.seats.ownSeat());
    // No stake and not in play means that he sits this hand out. With fewer chips than the room's
    // bottom he isn't promised the next one either, and the line stays empty.
    if (own.stake() == 0 && !own.player().has(GAME_JOIN_PLAY))
        return own.chips() >= m_state.room.bottom() ? m_part.text("wait_next_game_start") : QString();
    if (own.hasLost())
        return m_part.text("you_lost");
    // There is no actor while nobody's turn runs. In his own turn the name is skipped, too, and
    // the last line decides.
    if (const TableSeat *actor = m_state.seats.at(m_state.turn.seat()); actor && !actor->isOwn())
        return m_part.text("is_playing", {ConvertString(actor->name(), lineNameWidth)});
    return own.hasPacked() ? m_part.text("you_packed") : QString();
}

QString Guidance::lineBetweenHands() const
{
    if (m_state.room.isPaused())
        return m_part.text("wait_for_resume");
    if (isShortOfPlayers())
        return m_part.text("player_count_not_enough");
    if (!m_state.room.isStarted())
        return m_part.text("wait_for_start");
    return {};
}

bool Guidance::isShortOfPlayers() const
{
    const TableSeats &seats = m_state.seats;
    // Before the start nothing need have told him that the others have got their chips.
    return (m_state.room.isStarted() ? seats.countWithChips() : seats.player_list().size()) < PlayersForAHand;
}
