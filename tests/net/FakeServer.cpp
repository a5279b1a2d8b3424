/*
 * Accepts local connections, cuts their bytes into frames, records each frame and, unless isSilent
 * is set, answers link checks and heartbeats. Each connection has its own FrameReader, while the
 * received list, the switches and the time stamp are shared. The connection whose link check was
 * answered last becomes the target of write() and hangUp(), so neither may be called before such
 * an answer.
 */
#include "FakeServer.h"

#include "link.pb.h"
#include "protocol/Messages.h"
#include "protocol/MsgDef.h"

FakeServer::FakeServer(std::unique_ptr<QTcpServer> listener) : m_listener(std::move(listener))
{
    restart();
    // The first listen asks for port 0, which lets the system pick a free one. Keeping it lets
    // restart() come back where entry() points.
    m_port = m_listener->serverPort();
    QObject::connect(m_listener.get(), &QTcpServer::pendingConnectionAvailable,
                     [this] { serve(m_listener->nextPendingConnection()); });
}

void FakeServer::stop()
{
    m_listener->close();
    qDeleteAll(m_listener->findChildren<QTcpSocket *>(Qt::FindDirectChildrenOnly));
}

void FakeServer::serve(QTcpSocket *socket)
{
    // The reader lives as long as the connection, since a frame may arrive split over several
    // readyRead signals.
    QObject::connect(socket, &QTcpSocket::readyRead, [this, socket, reader = FrameReader()]() mutable {
        reader.append(socket->readAll());
        while (const auto frame = reader.next()) {
            received.append(*frame);
            if (!isSilent)
                answer(socket, *frame);
        }
    });
}

void FakeServer::answer(QTcpSocket *socket, const Frame &request)
{
    const auto send = [&](CommandId command, auto message) {
        message.set_servertime(time);
        socket->write(Frame{command, request.gameId, 0, *serialiseBody(message)}.encode());
    };
    if (request.command == MsgDef::MSG_LINK_VALIDATION) {
        link_pb::LinkCheckAck verdict;
        verdict.set_accepted(acceptsLinks);
        send(MsgDef::MSG_LINK_VALIDATION_ACK, verdict);
        m_checked = socket;
    } else if (request.command == MsgDef::MSG_HEART_BEATING) {
        send(MsgDef::MSG_HEART_BEATING_ACK, link_pb::HeartbeatAck());
    }
}
