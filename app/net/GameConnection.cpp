#include "net/GameConnection.h"

#include <QLoggingCategory>
#include <QPointer>

namespace {

Q_LOGGING_CATEGORY(logConnection, "velkora.net.connection")

/// A link was of use if it stood for so long and carried anything.
constexpr Milliseconds leastUse = 10s;
/// After so long without any server it is an outage, and no weak spot on the player's way.
constexpr Milliseconds outage = 10s;
/// No clock shows a later one, and the time that passes until the next word of it must still fit.
constexpr Milliseconds latestTime = Milliseconds::max() / 2;

QString addressOf(const ServerEntry &server)
{
    return server.host + u':' + QString::number(server.port);
}

} // namespace

GameConnection::GameConnection(ServerLink::Options options) : m_options(std::move(options)) {}

void GameConnection::setServers(const QList<ServerEntry> &servers)
{
    m_servers = servers;
    m_lines.clear();
    m_lastGood.reset();
}

void GameConnection::open()
{
    if (m_link || !m_attempts.empty() || m_giveUp.isRunning())
        return;
    m_untried = candidates();
    if (m_untried.isEmpty())
        return fail("no server is known");
    dialNext();
}

void GameConnection::close()
{
    if (m_link && m_link->hasCarried() && m_link->age() >= leastUse)
        m_uselessLinks = 0;
    m_link.reset();
    m_attempts.clear();
    m_untried.clear();
    m_nextDial.stop();
    m_giveUp.stop();
}

void GameConnection::reconnect(const QString &reason)
{
    if (m_giveUp.isRunning())
        return;
    const Milliseconds age = m_link ? m_link->age() : slowPace;
    if (m_link)
        ++m_uselessLinks; // unless close() finds that it was of use
    close();
    m_giveUp.once(reconnectSpan, [this] { fail("no server came back"); });
    if (areLinksUseless() && age < slowPace)
        m_nextDial.once(slowPace - age, [this] { dialNext(); });
    else
        dialNext();
    emit stateChanged(NET_STATE::CONNECT_RECONNECT, reason);
}

bool GameConnection::send(const Frame &frame)
{
    if (isChecked())
        m_link->send(frame);
    return isChecked();
}

/// The one that was there last comes first, unless its links are of no use: then those behind it do.
QList<ServerEntry> GameConnection::candidates() const
{
    QList<ServerEntry> servers;
    for (const ServerEntry &server : m_servers + m_lines) {
        if (!servers.contains(server))
            servers.append(server);
    }
    if (m_lastGood) {
        if (!servers.contains(*m_lastGood))
            servers.append(*m_lastGood);
        const auto last = std::ranges::find(servers, *m_lastGood);
        areLinksUseless() ? std::rotate(servers.begin(), last + 1, servers.end())
                          : std::rotate(servers.begin(), last, last + 1);
    }
    return servers;
}

Milliseconds GameConnection::pace() const
{
    const bool isOutage = m_giveUp.isRunning() && m_giveUp.remaining() <= reconnectSpan - outage;
    return isOutage && m_untried.isEmpty() ? slowPace : dialPace;
}

void GameConnection::dialNext()
{
    if (m_untried.isEmpty() && m_giveUp.isRunning())
        m_untried = candidates();
    if (m_untried.isEmpty())
        return;

    ServerLink *link = m_attempts.emplace_back(ServerLink::dial(m_untried.takeFirst(), m_options)).get();
    connect(link, &ServerLink::checked, this, [this, link] { onChecked(link); });
    connect(link, &ServerLink::ended, this, [this, link](const QString &reason) { onEnded(link, reason); });
    connect(link, &ServerLink::serverTimeTold, this, [this](Milliseconds time) {
        if (time > 0ms && time < latestTime)
            m_clockOffset = time - Clock::sinceEpoch();
    });
    m_nextDial.once(pace(), [this] { dialNext(); });
}

void GameConnection::onChecked(ServerLink *link)
{
    ServerLink::Pointer winner = std::move(*std::ranges::find(m_attempts, link, &ServerLink::Pointer::get));
    close();
    m_link = std::move(winner);
    m_lastGood = link->server();

    const QString address = addressOf(link->server());
    const QPointer<ServerLink> alive(link);
    emit stateChanged(NET_STATE::CONNECT_SUC, address);
    if (alive && link->isChecked()) // a listener may have closed or destroyed this connection
        emit stateChanged(NET_STATE::CONNECT_CHECK_OK, address);
}

void GameConnection::onEnded(ServerLink *link, const QString &reason)
{
    qCInfo(logConnection).noquote() << addressOf(link->server()) << "ended:" << reason;
    if (link == m_link.get())
        return reconnect(reason);

    std::erase_if(m_attempts, [link](const ServerLink::Pointer &attempt) { return attempt.get() == link; });
    if (!m_untried.isEmpty())
        dialNext();
    else if (m_attempts.empty() && !m_giveUp.isRunning())
        fail(reason);
}

void GameConnection::fail(const QString &reason)
{
    close();
    emit stateChanged(NET_STATE::CONNECT_FAIL, reason);
}
