/*
 * Ties the connection, the listeners and the request timing together. sendMsg() hands a frame to
 * the connection and then tells m_timeouts whether it left, so that a dropped request is timed
 * too. Arriving frames come from the connection to onMessage(), which announces them and lets the
 * registry parse them, end the waits they answer and call the listeners, in this order.
 */
#include "net/SocketManager.h"

#include "protocol/LineList.h"
#include "protocol/Messages.h"

#include <QDateTime>
#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(logSocket, "velkora.net")
Q_LOGGING_CATEGORY(logFrames, "velkora.net.frames")

} // namespace

// The receiver uses m_listeners and m_timeouts. m_connection is declared after them, so it is
// built last and destroyed first.
SocketManager::SocketManager(QObject *parent)
    : QObject(parent), m_connection({.version = APP_CMD_VERSION,
                                     .channel = APP_CHANNEL_ID,
                                     .heartbeat = HEART_SECONDS,
                                     .receiver = [this](const Frame &frame) { onMessage(frame); }})
{
    connect(&m_connection, &GameConnection::stateChanged, this, [this](NET_STATE code, const QString &msg) {
        qCInfo(logSocket, "socket onNotify code:%d, msg:%s", int(code), qUtf8Printable(msg));
        // Before onNotify(), because its listeners may send at once, and those requests are owed
        // an answer on the new connection.
        if (code == NET_STATE::CONNECT_SUC)
            m_timeouts.forgetOwed();
        emit onNotify(code, msg);
    });
}

void SocketManager::startNetwork(const QList<ServerEntry> &servers)
{
    qCInfo(logSocket).noquote() << "servers:" << LineList::format(servers).trimmed().replace('\n', ", ");
    // Closed first, since open() does nothing on a connection that is already up.
    m_connection.close();
    m_connection.setServers(servers);
    m_connection.open();
}

void SocketManager::processIpPortList(const QByteArray &lineList)
{
    // A list without a single usable line leaves the present lines as they are.
    if (const QList<ServerEntry> lines = LineList::parse(lineList); !lines.isEmpty())
        m_connection.setLines(lines);
}

bool SocketManager::sendProtoMsg(const google::protobuf::MessageLite &message, CommandId command, GameId gameId)
{
    if (const std::optional<QByteArray> body = serialiseBody(message))
        return sendMsg(*body, command, gameId);
    // No frame exists here, so frameSent() stays silent, but the request still runs into its
    // timeout.
    m_timeouts.onMsgReq(command, false);
    return false;
}

bool SocketManager::sendMsg(const QByteArray &body, CommandId command, GameId gameId)
{
    const Frame frame{command, gameId, m_userId ? m_userId() : 0, body};
    const bool isSent = m_connection.send(frame);
    qCInfo(logFrames, "SocketManager:sendMsg size:%d,cmd:0x%x,uid: %u appId:%u%s", int(body.size()), command,
           frame.userId, gameId, isSent ? "" : " dropped: no connection");
    m_timeouts.onMsgReq(command, isSent);
    emit frameSent(frame);
    return isSent;
}

void SocketManager::registerMsgListener(CommandId command, Handler handler, const void *owner)
{
    m_listeners.add(command, owner, nullptr,
                    [handler = std::move(handler)](const auto *, const Frame &frame) { handler(frame); });
}

void SocketManager::registerMsgListener(CommandId command, const google::protobuf::MessageLite &prototype,
                                        MessageHandler handler, const void *owner)
{
    // The prototype makes the registry pass a parsed message, so the pointer may be dereferenced
    // here, unlike in the overload above.
    m_listeners.add(
        command, owner, &prototype,
        [handler = std::move(handler)](const auto *message, const Frame &frame) { handler(*message, frame); });
}

void SocketManager::clearMsgListener(const void *owner)
{
    // Null stands for the global owner, so going on would remove the global listeners of all
    // commands.
    if (!owner)
        return;
    m_listeners.removeAll(owner);
    m_listeners.release(owner);
}

void SocketManager::reserveCommands(const QList<CommandId> &commands, const void *owner)
{
    for (const CommandId command : commands)
        m_listeners.reserve(command, owner);
}

void SocketManager::onMessage(const Frame &frame)
{
    qCInfo(logFrames, "SocketManager:onMessage,size:%d,cmd:0x%x,appID:%u,time:%s", int(frame.body.size()),
           frame.command, frame.gameId, qUtf8Printable(getTimeStamp()));
    emit frameReceived(frame);
    // The waits end after the parsing but before the listeners. A listener that sends the same
    // request again thus starts a new wait, which this frame can't end.
    m_listeners.dispatch(frame, [this, &frame] { m_timeouts.onMsgAck(frame.command); });
}

QString SocketManager::getTimeStamp() const
{
    return QDateTime::fromMSecsSinceEpoch(getServerTime()).toString(u"yyyy-MM-dd HH:mm:ss");
}
