#include "hall/Ports.h"

#include "hall/Later.h"

#include <QRandomGenerator>

namespace hall {
namespace {

/// Below the ports that connections get: one could take that of a hall which is closed for a while.
quint16 anyPort()
{
    return quint16(QRandomGenerator::global()->bounded(10'000, 32'767));
}

} // namespace

Ports::Ports(quint16 gamePort)
{
    for (QTcpServer *server : {&m_game, &m_web}) {
        // Qt stops accepting once there are no descriptors left.
        QObject::connect(server, &QTcpServer::acceptError, server, [server] {
            Later::run(1s, server, [server] {
                if (server->isListening())
                    server->resumeAccepting();
            });
        });
    }
    constexpr int attemptsAtAnyPort = 100;
    int attempts = gamePort == 0 ? attemptsAtAnyPort : 1;
    while (attempts-- > 0 && !openBoth(gamePort == 0 ? anyPort() : gamePort))
        m_game.close();
}

void Ports::setGamePortOpen(bool open)
{
    if (!open)
        m_game.close();
    else if (!m_game.isListening())
        listen(m_game, m_gamePort);
}

bool Ports::openBoth(quint16 gamePort)
{
    if (!listen(m_game, gamePort))
        return false;
    m_gamePort = m_game.serverPort();
    return listen(m_web, webPort());
}

bool Ports::listen(QTcpServer &server, quint16 port)
{
    m_error.clear();
    if (!server.listen(QHostAddress::LocalHost, port))
        m_error = QString("can't listen on %1:%2: %3").arg(host()).arg(port).arg(server.errorString());
    return server.isListening();
}

} // namespace hall
