#include "table/state/TableLine.h"

#include "kyd_game_message.pb.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/basics/TableMessages.h"
#include "table/state/ActionBar.h"

#include <QPointer>

using namespace TableCommands;

namespace {

constexpr int mostSilences = 2;

} // namespace

TableLine::TableLine(PartBase &part) : m_part(part)
{
    connect(&part.app().getNetManager(), &SocketManager::frameReceived, this, [this] {
        m_silence.stop();
        m_silences = 0;
    });
}

void TableLine::open(GameId gameId, qint64 playerIndex, bool isReplay)
{
    m_replay = isReplay;
    m_gameID = gameId;
    m_playerIndex = playerIndex;
}

void TableLine::setReturning(bool returning)
{
    if (std::exchange(m_returning, returning) != returning)
        emit returningChanged();
}

void TableLine::renew()
{
    m_silences = 0;
    if (!m_replay && m_part.app().getNetManager().isConnect())
        m_part.app().getNetManager().reconnect();
}

void TableLine::sendOperation(int operation, std::optional<qint64> opValue)
{
    game_pb::PlayerTableOperationMsg request;
    request.set_operation(operation);
    if (opValue)
        request.set_opvalue(*opValue);
    send(request, MSG_PLAYER_OPERATION_RESP);
}

/// One press may be lost. After the second that nothing follows, while heartbeats are answered, he is forgotten.
void TableLine::listenForAnswer()
{
    if (m_silence.isRunning() || m_returning)
        return;
    m_silence.once(ActionBar::answerTime, [this] {
        if (++m_silences < mostSilences)
            return;
        m_part.app().getNetManager().sendHeartbeat([line = QPointer(this), silences = m_silences] {
            if (line && line->m_silences == silences)
                line->renew();
        });
    });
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
    return !m_replay && m_part.sendProtoMsg(request, command, gameId.value_or(m_gameID));
}

void TableLine::sendWithSeq(const google::protobuf::MessageLite &request, CommandId command)
{
    if (SocketConfig::IS_SEQ && !m_replay)
        m_part.app().getNetManager().sendProtoMsgWithSeq(request, command, m_gameID);
    else
        send(request, command);
}
