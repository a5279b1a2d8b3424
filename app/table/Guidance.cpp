/*
 * Works out what the player should do next, the hint line and the caption from the state of the
 * table. None of it is stored: step(), line() and caption() decide anew on each call, and
 * changed() tells when to call them again. Their tests stand in order of precedence, so the first
 * that holds hides those below it.
 */
#include "table/Guidance.h"

#include "table/TableFormat.h"
#include "table/TablePart.h"

using namespace RoomConfig;

Guidance::Guidance(TablePart &table) : m_table(table)
{
    // What the functions below read has to announce its changes here, or an outdated text would
    // stay on the screen.
    connect(table.room(), &TableRoom::changed, this, &Guidance::changed);
    connect(table.buyIn(), &BuyInDesk::changed, this, &Guidance::changed); // and with it the players
    connect(table.turn(), &TurnClock::changed, this, &Guidance::changed);
    connect(table.actionBar(), &ActionBar::changed, this, &Guidance::changed);
    connect(table.hand(), &HandCourse::phaseChanged, this, &Guidance::changed);
    connect(table.settlement(), &Settlement::changed, this, &Guidance::changed);
}

Guidance::Step Guidance::step() const
{
    const TableRoom &room = *m_table.room();
    if (room.hasEnded() || m_table.isReturning())
        return Step::None;
    // Once the player has applied, this step goes away, while line() still tells him to wait for
    // the approval.
    if (m_table.buyIn()->isNeeded() && !m_table.buyIn()->hasApplied())
        return Step::BringIn;
    // A pause during a running hand doesn't offer the start yet; that comes when the hand is idle.
    if (room.creatorOrAdmin() && (!room.isStarted() || (room.isPaused() && m_table.hand()->isIdle())))
        return Step::Start;
    return Step::None;
}

QString Guidance::line() const
{
    const TableSeats &seats = *m_table.seats();
    if (m_table.room()->hasEnded())
        return {};
    if (m_table.isReturning())
        return m_table.text("reconnecting");
    if (!seats.isSeated())
        return m_table.text(seats.player_list().size() < TableSeatNum ? "choose_seat" : "you_watch");
    // This precedes the question whether a hand is running, so a needed buy-in is shown during a
    // hand as well.
    if (m_table.buyIn()->isNeeded())
        return m_table.text("wait_for_approval");
    return m_table.hand()->isRunning() ? lineInHand() : lineBetweenHands();
}

QString Guidance::caption() const
{
    const TableRoom &room = *m_table.room();
    if (room.hasEnded())
        return m_table.text("game_over");
    if (room.isPaused())
        return m_table.text("game_pause");
    if (isShortOfPlayers())
        return m_table.text("wait_other_player_join");
    return m_table.text(room.isStarted() ? "next_hand_soon" : "ready_to_start");
}

QString Guidance::lineInHand() const
{
    // line() has returned already if the player has no seat, which is why the own seat is
    // dereferenced without a check.
    const TableSeat &own = *m_table.seats()->at(m_table.seats()->ownSeat());
    if (own.stake() == 0 && !own.player().has(GAME_JOIN_PLAY))
        return m_table.text("wait_next_game_start");
    if (own.hasLost())
        return m_table.text("you_lost");
    // at() may give null when no seat has the turn. Then, as on the player's own turn, the line is
    // empty unless he has packed.
    if (const TableSeat *actor = m_table.seats()->at(m_table.turn()->seat()); actor && !actor->isOwn())
        return m_table.text("is_playing", {ConvertString(actor->name(), lineNameWidth)});
    return own.hasPacked() ? m_table.text("you_packed") : QString();
}

QString Guidance::lineBetweenHands() const
{
    if (m_table.room()->isPaused())
        return m_table.text("wait_for_resume");
    if (isShortOfPlayers())
        return m_table.text("player_count_not_enough");
    if (!m_table.room()->isStarted())
        return m_table.text("wait_for_start");
    // At 5 the line names five seconds; at 0 or below it stays empty.
    const int seconds = m_table.settlement()->secondsToNextHand();
    return seconds > 0 ? m_table.text("next_hand", {seconds}) : QString();
}

bool Guidance::isShortOfPlayers() const
{
    return m_table.seats()->countWithChips() < PlayersForAHand;
}
