/*
 * Takes in sockets, turns their frames into calls of registered handlers, and sends messages to
 * players by id. A frame passes from receive() to the interceptor or straight to dispatch(), which
 * checks the route and the login before the handler runs. The login is kept twice, as the user id
 * on the connection and as the entry in m_online. logIn() and logOut() change both, so that sends
 * by id and the login check agree.
 */
#include "hall/Switchboard.h"

#include "model/games/SubGameConfig.h"
#include "protocol/SocketConfig.h"

#include <QTcpServer>
#include <QTcpSocket>

namespace hall {

namespace {

QString describe(const Frame &frame)
{
    return QString::asprintf("0x%06x, %lld bytes", frame.command, qint64(frame.body.size()));
}

} // namespace

void Request::answer(CommandId command, const Message &message) const
{
    if (const auto body = serialiseBody(message))
        connection.send(command, gameId, *body);
}

Switchboard::Switchboard(QTcpServer &server, LogSink log) : m_log(std::move(log))
{
    connect(&server, &QTcpServer::newConnection, this, [this, &server] {
        // One signal may stand for several waiting sockets, so the queue is emptied each time.
        while (QTcpSocket *socket = server.nextPendingConnection())
            accept(socket);
    });
}

void Switchboard::onEmpty(CommandId command, std::function<void(const Request &)> handler, Access access)
{
    const auto handle = [handler](const Request &request, const Frame &) {
        handler(request);
        // With no body to parse, dispatch() can't call the frame damaged; bytes that came along
        // are ignored.
        return true;
    };
    m_routes[command] = {handle, access};
}

void Switchboard::send(UserId to, CommandId command, GameId gameId, const Message &message)
{
    if (const auto body = serialiseBody(message))
        send(to, command, gameId, *body);
}

void Switchboard::send(UserId to, CommandId command, GameId gameId, const QByteArray &body)
{
    if (PlayerConnection *connection = connectionOf(to))
        connection->send(command, gameId, body);
}

GameId Switchboard::gameIdOf(UserId id) const
{
    return isInRoom(id) ? SubGameConfig::GAME_ID : SocketConfig::GAME_ID;
}

void Switchboard::logIn(PlayerConnection &connection, UserId id, const std::function<void()> &welcome)
{
    if (connection.userId() != id) {
        // If player 7 was on this connection and 9 logs in, 7 goes offline here, before the id is
        // overwritten.
        logOut(connection);
        if (PlayerConnection *older = connectionOf(id)) {
            log(*older, "logged in elsewhere");
            older->send(SocketConfig::MSG_GAME_OTHERLOGIN_ACK, gameIdOf(id), {});
            // Not logOut(): the player stays online, so playerOffline() must not be emitted. With
            // id 0, the older connection also can't remove the new entry from m_online when it
            // closes later.
            older->setUserId(0);
        }
    }
    connection.setUserId(id);
    // Set before `welcome`, so that what it sends by player id already reaches the new connection.
    m_online[id] = &connection;
    welcome();
    emit playerOnline(id);
}

void Switchboard::log(const PlayerConnection &connection, const QString &event) const
{
    const QString player = connection.userId() ? QString(", player %1").arg(connection.userId()) : QString();
    m_log(QString("connection %1%2: %3").arg(QString::number(connection.number()), player, event));
}

void Switchboard::dispatch(PlayerConnection &connection, const Frame &frame)
{
    const auto drop = [&](const char *reason) { log(connection, "dropped " + describe(frame) + ": " + reason); };
    const auto route = m_routes.constFind(frame.command);
    if (route == m_routes.constEnd())
        drop("unknown command");
    else if (route->access == Access::LoggedIn && connection.userId() == 0)
        drop("not logged in");
    else if (!route->handle({connection, connection.userId(), frame.gameId}, frame))
        drop("damaged body");
}

void Switchboard::accept(QTcpSocket *socket)
{
    auto *connection = new PlayerConnection(socket, ++m_accepted, this);
    m_connections.append(connection);
    connect(connection, &PlayerConnection::received, this,
            [this, connection](const Frame &frame) { receive(*connection, frame); });
    connect(connection, &PlayerConnection::closed, this, [this, connection](const QString &reason) {
        log(*connection, "closed " + reason);
        m_connections.removeOne(connection);
        // Deletion waits for the event loop, since this runs within the connection's own signal
        // and logOut() still needs it.
        connection->deleteLater();
        logOut(*connection);
    });
    log(*connection, "opened");
    emit connectionOpened(connection);
}

void Switchboard::receive(PlayerConnection &connection, const Frame &frame)
{
    log(connection, "request " + describe(frame));
    if (m_interceptor)
        m_interceptor(connection, frame);
    else
        dispatch(connection, frame);
}

void Switchboard::logOut(PlayerConnection &connection)
{
    const UserId id = connection.userId();
    connection.setUserId(0);
    if (m_online.remove(id))
        emit playerOffline(id);
}

} // namespace hall
