#pragma once

#include "protocol/Frame.h"

#include <QObject>
#include <optional>

class PartBase;
namespace google::protobuf {
class MessageLite;
}

/// The table's way to the server: who is asking, and what he can ask.
class TableLine : public QObject {
    Q_OBJECT

public:
    explicit TableLine(PartBase &part) : m_part(part) {}
    void open(GameId gameId, qint64 playerIndex, bool isReplay = false);

    GameId gameId() const { return m_gameID; }
    qint64 getSelfPlayerIndex() const { return m_playerIndex; }
    /// The table shows a record: nothing is sent.
    bool isReplay() const { return m_replay; }
    /// There is a connection again, but no snapshot yet.
    bool isReturning() const { return m_returning; }
    void setReturning(bool returning);

    /// Something that the player does at his seat: an `operation` of RoomConfig.
    void sendOperation(int operation, std::optional<qint64> opValue = {});
    /// Something that he asks of the room: an `opid` of RoomConfig.
    void sendGameOperation(int opid, std::optional<qint64> opvalue = {}, std::optional<qint64> toPlayerIndex = {});
    /// For the table's game, unless another is named. False in a replay, and without a connection.
    bool send(const google::protobuf::MessageLite &request, CommandId command, std::optional<GameId> gameId = {});
    /// With a sequence number, where the server counts them.
    void sendWithSeq(const google::protobuf::MessageLite &request, CommandId command);

signals:
    void returningChanged();

private:
    PartBase &m_part;
    GameId m_gameID = 0;
    qint64 m_playerIndex = 0;
    bool m_replay = false;
    bool m_returning = false;
};
