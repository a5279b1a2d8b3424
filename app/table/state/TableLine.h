#pragma once

#include "protocol/Frame.h"

#include <optional>

class PartBase;
namespace google::protobuf {
class MessageLite;
}

/// The table's way to the server: who is asking, and what he can ask.
class TableLine {
public:
    explicit TableLine(PartBase &part) : m_part(part) {}
    void open(GameId gameId, qint64 playerIndex, bool isReplay = false);

    GameId gameId() const { return m_gameID; }
    qint64 getSelfPlayerIndex() const { return m_playerIndex; }
    /// The table shows a record: nothing is sent.
    bool isReplay() const { return m_replay; }
    /// There is a connection again, but no snapshot yet.
    bool isReturning() const { return m_returning; }
    void setReturning(bool returning) { m_returning = returning; }

    /// Something that the player does at his seat: an `operation` of RoomConfig.
    void sendOperation(int operation, std::optional<qint64> opValue = {});
    /// Something that he asks of the room: an `opid` of RoomConfig.
    void sendGameOperation(int opid, std::optional<qint64> opvalue = {}, std::optional<qint64> toPlayerIndex = {});
    /// For the table's game, unless another is named.
    void send(const google::protobuf::MessageLite &request, CommandId command, std::optional<GameId> gameId = {});

private:
    PartBase &m_part;
    GameId m_gameID = 0;
    qint64 m_playerIndex = 0;
    bool m_replay = false;
    bool m_returning = false;
};
