#pragma once

#include "hall/Hall.h"
#include "kyd_login_cmd.pb.h"
#include "protocol/SocketConfig.h"

#include <QTcpSocket>

/// A bare connection to a hall: sends frames and keeps those that come in until the test takes them.
class HallClient {
public:
    explicit HallClient(quint16 port);
    explicit HallClient(const hall::Hall &hall) : HallClient(hall.port()) {}

    kyd_login_cmd_pb::LoginResp logIn(int type, const QString &principal, const QString &accessToken = {});
    kyd_login_cmd_pb::LoginResp logInAsGuest(const QString &deviceId);
    /// Of the last login that was accepted.
    hall::UserId userId() const { return m_userId; }

    void send(CommandId command, GameId gameId, const hall::Message &message);
    void send(CommandId command, GameId gameId = SocketConfig::GAME_ID, const QByteArray &body = {});
    void sendBytes(const QByteArray &bytes);

    /// Waits for the oldest frame of that command and takes it out. If none comes, the test fails.
    Frame takeFrame(CommandId command);
    template <typename Body>
    Body take(CommandId command)
    {
        return parseBody<Body>(takeFrame(command)).value_or(Body());
    }

    /// A heartbeat there and back: the hall has then handled all that was sent, and all that it sent has arrived.
    void sync();
    /// How many frames of that command wait to be taken, after a sync().
    int count(CommandId command);
    /// What has arrived and wasn't taken, oldest first.
    QList<Frame> &inbox() { return m_inbox; }

    bool isConnected() const { return m_socket.state() == QAbstractSocket::ConnectedState; }
    bool isBroken() const { return m_reader.isBroken(); }
    void disconnect() { m_socket.abort(); }
    /// For good: what the hall sends now stays with the hall.
    void stopReading()
    {
        m_socket.setReadBufferSize(1);
        m_socket.blockSignals(true);
    }

private:
    int waiting(CommandId command) const { return int(std::ranges::count(m_inbox, command, &Frame::command)); }

    FrameReader m_reader;
    QList<Frame> m_inbox;
    hall::UserId m_userId = 0;
    QTcpSocket m_socket;
};

/// Runs the event loop until the condition holds, without a pause between its turns; false after ten seconds.
[[nodiscard]] bool runUntil(const std::function<bool()> &condition);
