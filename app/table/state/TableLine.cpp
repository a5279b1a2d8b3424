/*
 * Builds the player's requests and passes them to the connection under the table's game id. The
 * two operation methods fill a message and hand it to send, which holds back everything in a
 * replay. Call open first, or requests go out with game id 0.
 */
#include "table/state/TableLine.h"

#include "kyd_game_message.pb.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/basics/TableMessages.h"

using namespace TableCommands;

void TableLine::open(GameId gameId, qint64 playerIndex, bool isReplay)
{
    m_replay = isReplay;
    m_gameID = gameId;
    m_playerIndex = playerIndex;
}

void TableLine::setReturning(bool returning)
{
    // Setting the same value again emits nothing.
    if (std::exchange(m_returning, returning) != returning)
        emit returningChanged();
}

void TableLine::sendOperation(int operation, std::optional<qint64> opValue)
{
    game_pb::PlayerTableOperationMsg request;
    request.set_operation(operation);
    // Tests whether there is a value, not what it is: a 0 is sent, a missing one leaves the field
    // unset.
    if (opValue)
        request.set_opvalue(*opValue);
    send(request, MSG_PLAYER_OPERATION_RESP);
}

void TableLine::sendGameOperation(int opid, std::optional<qint64> opvalue, std::optional<qint64> toPlayerIndex)
{
    game_pb::PlayerGameOpertaion request;
    request.set_opid(opid);
    if (opvalue)
        request.set_opvalue(*opvalue);
    if (toPlayerIndex)
        request.set_optoplayerindex(*toPlayerIndex);
    send(request, MSG_GAME_GAME_OPERTAION);
}

bool TableLine::send(const google::protobuf::MessageLite &request, CommandId command, std::optional<GameId> gameId)
{
    // In a replay the connection isn't even asked, and the result is false.
    return !m_replay && m_part.sendProtoMsg(request, command, gameId.value_or(m_gameID));
}

void TableLine::sendWithSeq(const google::protobuf::MessageLite &request, CommandId command)
{
    // A replay takes the other branch, where send drops the request. The result of send is lost
    // here, so the caller doesn't learn of a failure.
    if (SocketConfig::IS_SEQ && !m_replay)
        m_part.app().getNetManager().sendProtoMsgWithSeq(request, command, m_gameID);
    else
        send(request, command);
}
