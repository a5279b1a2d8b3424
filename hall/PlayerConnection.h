#pragma once

#include "hall/Accounts.h"
#include "model/Timer.h"
#include "protocol/Frame.h"

class QTcpSocket;

namespace hall {

/// What is wrong with the network between hall and clients; nothing, unless a test says so.
struct Wire {
    bool frozen = false;     ///< nothing is read, written or timed
    bool holding = false;    ///< what is written piles up, and leaves in one piece afterwards
    bool patient = false;    ///< silence doesn't end a connection
    qsizetype pieceSize = 0; ///< above 0: bytes leave in pieces of this size
};

/// One client's socket, as a stream of frames.
class PlayerConnection : public QObject {
    Q_OBJECT
public:
    static constexpr Milliseconds silenceLimit = 45s;

    PlayerConnection(QTcpSocket *socket, int number, QObject *parent);

    /// Counts the connections of this run, for the log.
    int number() const { return m_number; }
    /// Who is logged in here; 0 for nobody.
    UserId userId() const { return m_userId; }
    void setUserId(UserId id) { m_userId = id; }

    void send(CommandId command, GameId gameId, const QByteArray &body);
    void close(const QString &reason);
    bool isOpen() const { return m_open; }
    /// So many bytes wait for him to read.
    qsizetype unsent() const;

    void setWire(const Wire &wire);
    /// While it is set, the encoder makes the bytes of each frame that is sent.
    using Encoder = std::function<QByteArray(const Frame &)>;
    void setEncoder(Encoder encoder) { m_encoder = std::move(encoder); }
    void write(const QByteArray &bytes);

signals:
    void received(const Frame &frame);
    /// Never in the middle of a send.
    void closed(const QString &reason);

private:
    void read();
    void writePending();
    void watchSilence();

    QTcpSocket *m_socket;
    int m_number;
    UserId m_userId = 0;
    bool m_open = true;
    FrameReader m_reader;
    Timer m_silence;

    Wire m_wire;
    Encoder m_encoder;
    QByteArray m_pending;
    bool m_nextPieceIsDue = false;
};

} // namespace hall
