#include "net/GameConnection.h"

#include <QLoggingCategory>
#include <QPointer>

namespace {

Q_LOGGING_CATEGORY(logConnection, "velkora.net.connection")

/// A server that drops so many links in a row right after their check is no longer redialled without a pause.
constexpr int maxBriefLinks = 10;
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
    close();
    m_giveUp.once(reconnectSpan, [this] { fail("no server came back"); });
    m_briefLinks = Clock::now() - m_checkedAt < dialPace ? m_briefLinks + 1 : 0;
    if (m_briefLinks > maxBriefLinks)
        m_nextDial.once(dialPace, [this] { dialNext(); });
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

QList<ServerEntry> GameConnection::candidates() const
{
    QList<ServerEntry> servers;
    if (m_lastGood)
        servers.append(*m_lastGood);
    for (const ServerEntry &server : m_servers + m_lines) {
        if (!servers.contains(server))
            servers.append(server);
    }
    return servers;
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
    m_nextDial.once(dialPace, [this] { dialNext(); });
}

void GameConnection::onChecked(ServerLink *link)
{
    ServerLink::Pointer winner = std::move(*std::ranges::find(m_attempts, link, &ServerLink::Pointer::get));
    close();
    m_link = std::move(winner);
    m_lastGood = link->server();
    m_checkedAt = Clock::now();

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
