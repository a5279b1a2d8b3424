#pragma once

#include "hall/LogSink.h"
#include "hall/PlayerConnection.h"
#include "protocol/Messages.h"

#include <QHash>

class QTcpServer;

namespace hall {

using Message = google::protobuf::MessageLite;

/// Who sent a message, and the way back to him. Good only while its handler runs.
struct Request {
    PlayerConnection &connection;
    UserId userId; ///< the login on the connection, whatever frame and body claim
    GameId gameId;

    /// False if the body names somebody else as its sender; 0 names nobody.
    bool isFrom(qint64 named) const { return named == 0 || named == userId; }
    /// Under the game id of the request.
    void answer(CommandId command, const Message &message) const;
};

/// Leads each request to the service that handles it, and each message to wherever its receiver is connected.
class Switchboard : public QObject {
    Q_OBJECT
public:
    enum class Access { LoggedIn, Anybody };

    Switchboard(QTcpServer &server, LogSink log);

    /// One handler for each command. Requests without the needed login and bodies that don't parse never reach it.
    template <typename Body>
    void on(CommandId command, std::function<void(const Request &, const Body &)> handler,
            Access access = Access::LoggedIn)
    {
        const auto parseAndHandle = [handler](const Request &request, const Frame &frame) {
            const std::optional<Body> body = parseBody<Body>(frame);
            if (body)
                handler(request, *body);
            return body.has_value();
        };
        m_routes[command] = {parseAndHandle, access};
    }
    /// on(SocketConfig::REQ_LOGIN, this, &Entrance::onLogin)
    template <typename Service, typename Body>
    void on(CommandId command, Service *service, void (Service::*handler)(const Request &, const Body &),
            Access access = Access::LoggedIn)
    {
        on<Body>(command, std::bind_front(handler, service), access);
    }
    /// For a command without a body.
    void onEmpty(CommandId command, std::function<void(const Request &)> handler, Access access = Access::LoggedIn);

    /// Nothing is kept for a player who isn't connected, or for a bot.
    void send(UserId to, CommandId command, GameId gameId, const Message &message);
    void send(UserId to, CommandId command, GameId gameId, const QByteArray &body = {});
    bool isOnline(UserId id) const { return m_online.contains(id); }
    QList<UserId> onlinePlayers() const { return m_online.keys(); }

    /// The rooms say here who is in one.
    void setRoomCheck(std::function<bool(UserId)> isInRoom) { m_isInRoom = std::move(isInRoom); }
    bool isInRoom(UserId id) const { return m_isInRoom && m_isInRoom(id); }
    /// What a push to him carries: the card game's id while he is in a room, else the lobby's.
    GameId gameIdOf(UserId id) const;

    /// Makes the connection his, and his older one nobody's. `welcome` runs before playerOnline().
    void logIn(PlayerConnection &connection, UserId id, const std::function<void()> &welcome);
    void logOut(PlayerConnection &connection);
    PlayerConnection *connectionOf(UserId id) const { return m_online.value(id); }
    const QList<PlayerConnection *> &connections() const { return m_connections; }
    void log(const PlayerConnection &connection, const QString &event) const;

    /// Frames go to the interceptor instead of dispatch(); it passes on those that it likes.
    using Interceptor = std::function<void(PlayerConnection &, const Frame &)>;
    void setInterceptor(Interceptor interceptor) { m_interceptor = std::move(interceptor); }
    void dispatch(PlayerConnection &connection, const Frame &frame);

signals:
    void connectionOpened(hall::PlayerConnection *connection);
    /// After each login, also when he was online already.
    void playerOnline(hall::UserId id);
    /// His connection closed, or somebody else logged in on it.
    void playerOffline(hall::UserId id);

private:
    struct Route {
        std::function<bool(const Request &, const Frame &)> handle; ///< false: the body is damaged
        Access access;
    };

    void accept(QTcpSocket *socket);
    void receive(PlayerConnection &connection, const Frame &frame);

    LogSink m_log;
    QHash<CommandId, Route> m_routes;
    QList<PlayerConnection *> m_connections;
    QHash<UserId, PlayerConnection *> m_online;
    int m_accepted = 0;
    std::function<bool(UserId)> m_isInRoom;
    Interceptor m_interceptor;
};

} // namespace hall
