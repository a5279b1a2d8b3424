#pragma once

#include "model/setup/ServerEntry.h"
#include "protocol/Frame.h"

#include <QPointer>
#include <QTcpServer>
#include <QTcpSocket>
#include <memory>

/// As little of a game server as a connection needs: it answers link checks and heartbeats and notes what it gets.
class FakeServer {
public:
    explicit FakeServer(std::unique_ptr<QTcpServer> listener = std::make_unique<QTcpServer>());
    ~FakeServer() { stop(); }

    ServerEntry entry() const { return {"127.0.0.1", m_port}; }
    void stop();
    /// On the port it had.
    bool restart() { return m_listener->listen(QHostAddress::LocalHost, m_port); }

    /// To the connection whose link check was answered last.
    void write(const QByteArray &bytes) { m_checked->write(bytes); }
    void hangUp() { m_checked->disconnectFromHost(); }
    qsizetype count(CommandId command) const { return std::ranges::count(received, command, &Frame::command); }

    bool isSilent = false;
    bool acceptsLinks = true;
    qint64 time = 0;
    QList<Frame> received;

private:
    void serve(QTcpSocket *socket);
    void answer(QTcpSocket *socket, const Frame &request);

    std::unique_ptr<QTcpServer> m_listener;
    quint16 m_port = 0;
    QPointer<QTcpSocket> m_checked;
};
