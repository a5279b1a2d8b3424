/*
 * Feeds recorded messages to the socket manager's onMessage, for a replayed table to take. deliver
 * first handles the messages that change the scene, then passes on those that isShown accepts, as
 * long as a replayed table is open. m_steering is set during such changes, so that RestoreGamePart
 * can tell them from the tester's own.
 */
#include "tools/replay/play/ReplayTable.h"

#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "net/SocketManager.h"
#include "protocol/Messages.h"
#include "protocol/MsgDef.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "table/TablePart.h"

#include <QScopedValueRollback>

using namespace TableCommands;

namespace {

constexpr CommandId shownCommands[] = {
    // Snapshots
    MSG_PLAYER_ENTER_ROOM,
    MSG_REQUEST_START_GAME_ACK,
    // The hand
    MSG_PREPAREGAME_NOTIFY,
    MSG_GAME_START_NOTIFY,
    MSG_SENDCARD_NOTIFY,
    MSG_PLAYER_OPERATION_NOTIFY,
    MSG_SHOW_RESP,
    MSG_AUTO_COMPARE_RESULT_NOTIFY,
    MSG_GAME_OVER_NOTIFY,
    // The room
    MSG_ENTER_TABLE_NOTIFY,
    MSG_PLAYER_OPERATION_RESP,
    MSG_GAME_GAME_OPERTAION_RSP,
    MSG_BUY_IN_INFO,
    MSG_DISSOLVE_NOTIFY,
    MSG_GAMEEND_NOTIFY,
    SocketConfig::MSG_GAME_VIP_ROOM_CLOSE,
    // Panels
    MSG_GET_ROOMRECORD_RESP,
    MSG_GET_GAMERECORD_RESP,
    MSG_SHOW_PLAYER_DISTANCE_RESP,
    CHECKDISTANCE_RESP,
    SocketConfig::MSG_GAME_SEND_SCROLL_MES,
};

bool isShown(const Frame &frame)
{
    // Server errors pass by their type, not by the list; one whose body cannot be parsed is held
    // back.
    if (frame.command != SocketConfig::MSG_SERVER_ERROR)
        return std::ranges::count(shownCommands, frame.command) > 0;
    const auto error = parseBody<game_pb::ErrorMsg>(frame);
    return error && error->errortype() == int(ErrorTypeDef::E_SHOWMSG);
}

} // namespace

void ReplayTable::deliver(const TableRecord::Message &message, qint64 player)
{
    if (message.cmd == MsgDef::MSG_GET_GAME_LIST_CONFIG_RSP) // the player had gone back to the lobby
        return returnLobby();

    // Puts the former value back on every way out, so a nested scope cannot clear the flag too
    // early.
    const QScopedValueRollback steering(m_steering, true);
    const Frame frame{message.cmd, message.gameId, 0, message.body};
    if (frame.command == MSG_REQUEST_START_GAME_ACK && table())
        table()->awaitReconnectAck(); // an open table takes the snapshot of a return by itself
    else if (frame.command == MSG_PLAYER_ENTER_ROOM || frame.command == MSG_REQUEST_START_GAME_ACK)
        openOnSnapshot(frame, player);
    // The table is asked for anew, because the snapshot may just have opened it, and then the same
    // frame goes to it.
    if (table() && isShown(frame))
        m_app.getNetManager().onMessage(frame);
}

bool ReplayTable::isAtRest() const
{
    // With no table nothing can be pending, so a record whose last messages fall in the lobby can
    // end at once.
    return !table() || !table()->messageGate().Lock();
}

void ReplayTable::returnLobby()
{
    const QScopedValueRollback steering(m_steering, true);
    if (table())
        table()->commands()->returnLobby();
}

/// Never one that is played at.
TablePart *ReplayTable::table() const
{
    auto *current = qobject_cast<TablePart *>(m_app.getCurrentPart());
    return current && current->line().isReplay() ? current : nullptr;
}

void ReplayTable::openOnSnapshot(const Frame &frame, qint64 player)
{
    const auto answer = parseBody<game_pb::StartGameMsgAck>(frame);
    // A refused or incomplete snapshot opens no table, and deliver drops its frames while none is
    // open.
    if (!answer || answer->result() != 0 || !answer->has_tableinfo())
        return;
    // The table info is copied, since the parsed answer ends with this call.
    m_app.enterTable({.gameId = SubGameConfig::GAME_ID,
                      .tableinfo = std::make_shared<game_pb::TableInfo>(answer->tableinfo()),
                      .replayedFor = player != 0 ? player : m_app.getGameUser().uid()});
}
