/*
 * Sends the player's own requests to sit down and stand up, and applies to the shared table state
 * what the server reports about anybody's seat. A request does not fill or empty a seat by itself;
 * that happens in addPlayer() and removePlayer(), or through the snapshot passed on with satDown.
 * When the own seat is affected, the buy-in desk is brought into line afterwards.
 */
#include "table/flow/Seating.h"

#include "kyd_game_message.pb.h"
#include "protocol/MsgResult.h"
#include "protocol/TableCommands.h"
#include "shell/PartBase.h"
#include "table/basics/TableLog.h"
#include "table/flow/BuyInDesk.h"
#include "table/flow/MessageGate.h"
#include "table/state/TableState.h"

using namespace RoomConfig;

Seating::Seating(PartBase &part, MessageGate &gate, TableState &state, BuyInDesk &buyIn)
    : m_part(part), m_state(state), m_buyIn(buyIn)
{
    gate.Register(TableCommands::MSG_PLAYER_ENTER_ROOM, this, &Seating::playerSitDownRsp);
    gate.Register(TableCommands::MSG_DISSOLVE_NOTIFY, this, &Seating::OnDissolveNotify);
}

bool Seating::canStandUp() const
{
    return m_state.seats.playerStatus() != 0 && !m_state.cards.isDealing();
}

void Seating::OnStandUpButtonClick()
{
    if (!canStandUp())
        return;
    m_state.line.sendOperation(GAME_STAND_UP);
    m_state.seats.setStandingUp(true);
}

void Seating::addPlayer(TablePlayer player)
{
    TableSeats &seats = m_state.seats;
    // Must be worked out before the seat is filled. The same playerIndex at the same seat is a
    // mere update and stays silent; another index there counts as a newcomer.
    const bool newcomer = !seats.isAt(player.tablepos, player.playerIndex);
    if (!newcomer && seats.isOwn(player.tablepos) && player.currentChips == 0)
        player.status |= seats.getPlayerInfo(player.tablepos).status & GAME_BUY_IN; // which he still needs
    seats.addPlayer(player);
    if (newcomer && seats.at(player.tablepos))
        m_part.playSound(Sound::SitDown);
    if (seats.isOwn(player.tablepos) && !m_buyIn.hasApplied()) // else he waits for his answer
        m_buyIn.followOwnStatus();
}

void Seating::removePlayer(SeatNumber seat)
{
    // Asked before the seat is emptied, since the answer may depend on who sits there.
    const bool own = m_state.seats.isOwn(seat);
    m_state.cards.removePlayerCard(seat);
    m_state.turn.stopAt(seat);
    m_state.seats.removePlayer(seat);
    if (own) {
        m_state.actionBar.HideOperationButtons();
        m_buyIn.close();
    }
}

void Seating::OnClickSitDown(int place)
{
    m_part.click(Sound::None);
    // `place` is a position on the screen and has to be turned into the server's seat number
    // first.
    if (!m_state.seats.isSeated())
        m_state.line.sendOperation(GAME_SIT_DOWN, m_state.seats.changeViewIdToTablePos(place));
}

void Seating::playerSitDownRsp(const game_pb::StartGameMsgAck &answer)
{
    if (answer.result() != MsgResult::SIT_DOWN_OK || answer.tableinfo().players().empty()) {
        qCInfo(lcTable) << "sit-down answer dropped, result" << answer.result();
        return;
    }
    if (m_state.actionBar.asked() != ActionBar::Button::None)
        return; // a repeated request's second answer after a return
    emit satDown(answer.tableinfo());
    m_part.playSound(Sound::SitDown);
    m_buyIn.followOwnStatus();
}

// Frees a single seat, whatever the operation was, except for the request to close the room.
void Seating::OnDissolveNotify(const game_pb::PlayerGameOpertaionAck &notify)
{
    if (notify.opertaionid() != GAME_OPERATION_APPLY_CLOSE_VIP_ROOM) // that one is followed by the room's end
        removePlayer(notify.tablepos());
}
