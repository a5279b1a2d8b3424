/*
 * Carries frames over a TCP socket in both directions. Incoming bytes pass through the frame
 * reader and leave as received(); outgoing ones gather in m_pending, from where writePending()
 * moves them on as far as the Wire allows. Each end, whoever causes it, goes through close().
 */
#include "hall/PlayerConnection.h"

#include <QTcpSocket>

namespace hall {

namespace {

constexpr qsizetype readAtOnce = 64 * 1024; // then the others have their turn
constexpr qsizetype mostUnsent = 16 * 1024 * 1024;

} // namespace

PlayerConnection::PlayerConnection(QTcpSocket *socket, int number, QObject *parent)
    : QObject(parent), m_socket(socket), m_number(number)
{
    socket->setParent(this);
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    // With this bound, a frozen connection leaves further bytes to the system, and TCP slows the
    // sender down.
    socket->setReadBufferSize(readAtOnce);
    connect(socket, &QTcpSocket::readyRead, this, &PlayerConnection::read);
    // Queued, because a lost connection can show during a write, and closed() mustn't come in the
    // middle of a send.
    connect(
        socket, &QTcpSocket::disconnected, this, [this] { close("by the client"); }, Qt::QueuedConnection);
    watchSilence();
}

void PlayerConnection::send(CommandId command, GameId gameId, const QByteArray &body)
{
    const Frame frame{command, gameId, m_userId, body};
    write(m_encoder ? m_encoder(frame) : frame.encode());
}

void PlayerConnection::close(const QString &reason)
{
    // Only the first call gets through, so closed() is emitted once and with the first reason,
    // even though abort() causes a disconnect itself.
    if (!std::exchange(m_open, false))
        return;
    m_silence.stop();
    m_socket->abort();
    emit closed(reason);
}

qsizetype PlayerConnection::unsent() const
{
    return m_pending.size() + m_socket->bytesToWrite();
}

void PlayerConnection::setWire(const Wire &wire)
{
    m_wire = wire;
    watchSilence();
    writePending();
    // Bytes that came during a freeze may not be announced again, so they are fetched here.
    read();
}

void PlayerConnection::write(const QByteArray &bytes)
{
    // Looks at what waits already, so a single write may pass the limit; the next one is dropped.
    if (unsent() > mostUnsent) {
        QMetaObject::invokeMethod(
            this, [this] { close("with too much unread"); }, Qt::QueuedConnection);
        return;
    }
    m_pending += bytes;
    writePending();
}

void PlayerConnection::read()
{
    if (m_wire.frozen || !m_open || m_socket->bytesAvailable() == 0)
        return;
    // Any bytes count as a sign of life, even part of a frame.
    watchSilence();
    m_reader.append(m_socket->readAll());
    // A receiver may close the connection on a frame; those behind it are then not delivered.
    for (auto frame = m_reader.next(); frame && m_open; frame = m_reader.next())
        emit received(*frame);
    if (m_reader.isBroken())
        close("after an oversized frame");
}

void PlayerConnection::writePending()
{
    if (m_pending.isEmpty() || m_wire.frozen || m_wire.holding || m_nextPieceIsDue
        || m_socket->state() != QAbstractSocket::ConnectedState)
        return;
    // With a piece size of 4, 10 bytes leave as 4, 4 and 2.
    const QByteArray piece = m_wire.pieceSize > 0 ? m_pending.left(m_wire.pieceSize) : m_pending;
    m_pending.remove(0, piece.size());
    m_socket->write(piece);
    m_socket->flush();
    if (m_pending.isEmpty())
        return;

    // One piece for each turn of the event loop: a client in the same process then reads each by itself.
    m_nextPieceIsDue = true;
    const auto writeNextPiece = [this] {
        m_nextPieceIsDue = false;
        writePending();
    };
    QMetaObject::invokeMethod(this, writeNextPiece, Qt::QueuedConnection);
}

void PlayerConnection::watchSilence()
{
    if (m_wire.frozen || m_wire.patient || !m_open)
        return m_silence.stop();
    m_silence.once(silenceLimit, [this] { close("after a long silence"); });
}

} // namespace hall
