/*
 * Turns clicks on seats into requests, and the server's answers into changes at the table. A click
 * itself changes no seat: players come and go with addPlayer(), removePlayer() or the snapshot in
 * a sit-down answer. Where the own seat is concerned, the buy-in is told as well.
 */
#include "table/Seating.h"

#include "kyd_game_message.pb.h"
#include "protocol/TableCommands.h"
#include "table/TableLog.h"
#include "table/TablePart.h"

using namespace RoomConfig;

Seating::Seating(TablePart &table) : m_table(table)
{
    table.messageGate().Register(TableCommands::MSG_PLAYER_ENTER_ROOM, this, &Seating::playerSitDownRsp);
    table.messageGate().Register(TableCommands::MSG_DISSOLVE_NOTIFY, this, &Seating::OnDissolveNotify);
}

bool Seating::canStandUp() const
{
    return m_table.seats()->playerStatus() != 0 && m_table.cards()->sendCardEnd();
}

void Seating::OnStandUpButtonClick()
{
    if (canStandUp())
        m_table.sendOperation(GAME_STAND_UP);
}

void Seating::addPlayer(const TablePlayer &player)
{
    TableSeats &seats = *m_table.seats();
    // Asked before the seat is overwritten. A repeated echo for the player who already sits there
    // updates him without the sound.
    const bool newcomer = seats.getPlayerInfo(player.tablepos).playerIndex != player.playerIndex;
    seats.addPlayer(player);
    if (newcomer && seats.at(player.tablepos))
        m_table.playSound(Sound::SitDown);
    if (seats.isOwn(player.tablepos))
        m_table.buyIn()->followOwnStatus();
}

void Seating::removePlayer(SeatNumber seat)
{
    // Has to be asked while he still has the seat; the removal below may change the answer.
    const bool own = m_table.seats()->isOwn(seat);
    m_table.cards()->removePlayerCard(seat);
    m_table.turn()->stopAt(seat);
    m_table.seats()->removePlayer(seat);
    if (own) {
        m_table.actionBar()->HideOperationButtons();
        m_table.buyIn()->stop();
    }
}

void Seating::OnClickSitDown(int place)
{
    m_table.click(Sound::None);
    if (!m_table.seats()->isSeated())
        m_table.sendOperation(GAME_SIT_DOWN, m_table.seats()->changeViewIdToTablePos(place));
}

void Seating::playerSitDownRsp(const game_pb::StartGameMsgAck &answer)
{
    // An answer without players is dropped even if it reports success, since load() would put it
    // in place of all that the table shows.
    if (answer.result() != SIT_DOWN_OK || answer.tableinfo().players().empty()) {
        qCInfo(lcTable) << "sit-down answer dropped, result" << answer.result();
        return;
    }
    m_table.load(answer.tableinfo());
    m_table.playSound(Sound::SitDown);
    m_table.buyIn()->followOwnStatus();
}

void Seating::OnDissolveNotify(const game_pb::PlayerGameOpertaionAck &notify)
{
    if (notify.opertaionid() != GAME_OPERATION_APPLY_CLOSE_VIP_ROOM) // that one is followed by the room's end
        removePlayer(notify.tablepos());
}
