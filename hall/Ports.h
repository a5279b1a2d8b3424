#pragma once

#include <QTcpServer>

namespace hall {

/// The two listening sockets on the loopback address: the game port, and the web port right after it.
class Ports {
public:
    /// With 0, any two free neighbours.
    explicit Ports(quint16 gamePort);

    /// Why they couldn't be opened; empty if they are.
    QString error() const { return m_error; }
    quint16 gamePort() const { return m_gamePort; }
    quint16 webPort() const { return m_gamePort + 1; }
    static QString host() { return QHostAddress(QHostAddress::LocalHost).toString(); }

    QTcpServer &game() { return m_game; }
    QTcpServer &web() { return m_web; }
    /// While the game port is closed, new connections are refused; those that exist go on.
    void setGamePortOpen(bool open);

private:
    bool openBoth(quint16 gamePort);
    bool listen(QTcpServer &server, quint16 port);

    QTcpServer m_game;
    QTcpServer m_web;
    quint16 m_gamePort = 0;
    QString m_error;
};

} // namespace hall
