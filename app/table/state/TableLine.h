#pragma once

#include "model/Timer.h"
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
    explicit TableLine(PartBase &part);
    void open(GameId gameId, qint64 playerIndex, bool isReplay = false);

    GameId gameId() const { return m_gameID; }
    qint64 getSelfPlayerIndex() const { return m_playerIndex; }
    /// The table shows a record: nothing is sent.
    bool isReplay() const { return m_replay; }
    /// There is a connection again, but no snapshot yet.
    bool isReturning() const { return m_returning; }
    void setReturning(bool returning);
    /// The server has forgotten him, though the line stands: a gateway may keep it while that one is restarted. Only a
    /// new connection brings a login.
    void renew();

    /// Something that the player does at his seat: an `operation` of RoomConfig.
    void sendOperation(int operation, std::optional<qint64> opValue = {});
    /// After one that every server answers: so it is noticed if the server has forgotten him.
    void listenForAnswer();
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
    Timer m_silence;    ///< since he has pressed something
    int m_silences = 0; ///< in a row
};
