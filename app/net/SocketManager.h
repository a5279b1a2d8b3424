#pragma once

#include "net/GameConnection.h"
#include "net/ListenerRegistry.h"
#include "net/TimeoutManager.h"

/// The client's only door to the game servers: it sends commands, hands those that arrive to their listeners, has
/// the requests timed and reports the state of the connection.
class SocketManager : public QObject {
    Q_OBJECT
public:
    using Handler = std::function<void(const Frame &)>;
    using MessageHandler = std::function<void(const google::protobuf::MessageLite &, const Frame &)>;

    static constexpr std::chrono::seconds HEART_SECONDS{15};
    static constexpr std::chrono::seconds APP_STORE_HEART_SECONDS{25};

    explicit SocketManager(QObject *parent = nullptr);

    /// Asked for the user id of each frame; without it, 0 is sent.
    void setUserIdSource(std::function<quint32()> source) { m_userId = std::move(source); }
    void setChannel(quint32 channel) { m_connection.setChannel(channel); }
    void setHeartSeconds(std::chrono::seconds interval) { m_connection.setHeartbeat(interval); }

    /// Leaves the servers it had and connects to these.
    void startNetwork(const QList<ServerEntry> &servers);
    /// Takes the hall's line list, unmasked, as further servers to fall back on.
    void processIpPortList(const QByteArray &lineList);
    /// Does nothing while connected or on the way there.
    void connectToServer() { m_connection.open(); }
    /// Is not reported by onNotify().
    void disconnectFromServer() { m_connection.close(); }
    void reconnect() { m_connection.reconnect("asked to reconnect"); }
    /// Servers ask for this after an error. Our frames are numbered by TCP alone, so there is nothing to renew.
    void refreshSeq() {}
    /// Connected, and the link check passed.
    bool isConnect() const { return m_connection.isChecked(); }
    /// Milliseconds since 1970.
    qint64 getServerTime() const { return m_connection.serverTime().count(); }
    /// To the server and back, as the heartbeat measures it.
    Milliseconds delay() const { return m_connection.delay(); }

    /// False if it was dropped, for want of a connection or a required field. Nothing is kept to be sent later: the
    /// request's wait starts all the same and reports it.
    bool sendProtoMsg(const google::protobuf::MessageLite &message, CommandId command, GameId gameId);
    bool sendMsg(const QByteArray &body, CommandId command, GameId gameId);
    /// For a request that must keep its place among the others. TCP sees to that, so it goes out like any other.
    bool sendProtoMsgWithSeq(const google::protobuf::MessageLite &message, CommandId command, GameId gameId)
    {
        return sendProtoMsg(message, command, gameId);
    }

    /// Its answer, of which `answered` hears, comes after those to all that was sent before. If none comes, the
    /// connection is given up ServerLink::heartbeatWait later.
    void sendHeartbeat(std::function<void()> answered) { m_connection.sendHeartbeat(std::move(answered)); }

    /// An owner has one listener for each command; without an owner it is the command's one global listener.
    void registerMsgListener(CommandId command, Handler handler, const void *owner = nullptr);
    /// The handler gets the body parsed as the prototype's type, valid until it returns. A body that doesn't parse
    /// reaches no listener at all and counts as no answer.
    void registerMsgListener(CommandId command, const google::protobuf::MessageLite &prototype, MessageHandler handler,
                             const void *owner = nullptr);
    template <typename Message>
    void registerMsgListener(CommandId command, std::function<void(const Message &, const Frame &)> handler,
                             const void *owner = nullptr);
    void unRegisterMsgListener(CommandId command, const void *owner = nullptr) { m_listeners.remove(command, owner); }
    /// Removes all listeners of an owner and ends its reservations.
    void clearMsgListener(const void *owner);
    /// The owners that listen to a command; null stands for the global listener.
    QList<const void *> isCmdListen(CommandId command) const { return m_listeners.owners(command); }

    /// Removes the global listeners of these commands and refuses new listeners of everybody but `owner`.
    void reserveCommands(const QList<CommandId> &commands, const void *owner);

    /// Ends the waits that the frame answers, then calls its listeners. The connection calls it; so may a replay.
    void onMessage(const Frame &frame);

    TimeoutManager &getTimeoutManager() { return m_timeouts; }

signals:
    void onNotify(NET_STATE code, const QString &msg);
    /// Every frame that onMessage() gets, before anything else is done with it.
    void frameReceived(const Frame &frame);
    /// Every frame handed in for sending, also one that was dropped for want of a connection.
    void frameSent(const Frame &frame);

private:
    QString getTimeStamp() const;

    std::function<quint32()> m_userId;
    ListenerRegistry m_listeners;
    TimeoutManager m_timeouts;
    GameConnection m_connection;
};

template <typename Message>
void SocketManager::registerMsgListener(CommandId command, std::function<void(const Message &, const Frame &)> handler,
                                        const void *owner)
{
    auto typed = [handler = std::move(handler)](const google::protobuf::MessageLite &message, const Frame &frame) {
        handler(static_cast<const Message &>(message), frame);
    };
    registerMsgListener(command, Message::default_instance(), std::move(typed), owner);
}
