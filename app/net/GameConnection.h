#pragma once

#include "model/setup/Constants.h"
#include "net/ServerLink.h"

#include <vector>

/// Keeps one checked link to one of the servers, and gets a new one when it is lost.
///
/// Servers are dialled in turn: the next as soon as one fails or has had `dialPace` to itself. Slow attempts run on
/// beside the newer ones and the first to pass its check wins, so a silent server holds nobody up. One that is coming
/// up, or drops its players at their login, has everybody at its door: there the client takes its time.
class GameConnection : public QObject {
    Q_OBJECT
public:
    static constexpr Milliseconds dialPace = 500ms;
    /// Between two rounds through the servers, once none has been there for a while, and between two useless links.
    static constexpr Milliseconds slowPace = 2s;
    /// How long a lost connection is sought before it counts as failed.
    static constexpr Milliseconds reconnectSpan = 60s;

    explicit GameConnection(ServerLink::Options options);

    /// Both hold from the next link on.
    void setChannel(quint32 channel) { m_options.channel = channel; }
    void setHeartbeat(Milliseconds interval) { m_options.heartbeat = interval; }
    void setServers(const QList<ServerEntry> &servers);
    /// Further servers to fall back on.
    void setLines(const QList<ServerEntry> &lines) { m_lines = lines; }

    /// Tries every server once, unless a link stands or is being sought.
    void open();
    /// Without a report.
    void close();
    /// As if the link had been lost.
    void reconnect(const QString &reason);

    bool isChecked() const { return m_link && m_link->isChecked(); }
    /// False, and the frame is dropped, without a checked link.
    bool send(const Frame &frame);
    void sendHeartbeat(std::function<void()> answered)
    {
        if (isChecked())
            m_link->sendHeartbeat(std::move(answered));
    }
    /// Since 1970; the device's own time until a server has told its.
    Milliseconds serverTime() const { return Clock::sinceEpoch() + m_clockOffset; }
    /// Without a link it is as long as a link may ever take.
    Milliseconds delay() const { return isChecked() ? m_link->delay() : ServerLink::heartbeatWait; }

signals:
    void stateChanged(NET_STATE state, const QString &text);

private:
    QList<ServerEntry> candidates() const;
    bool areLinksUseless() const { return m_uselessLinks > 1; }
    Milliseconds pace() const;
    void dialNext();
    void onChecked(ServerLink *link);
    void onEnded(ServerLink *link, const QString &reason);
    void fail(const QString &reason);

    ServerLink::Options m_options;
    QList<ServerEntry> m_servers;
    QList<ServerEntry> m_lines;
    std::optional<ServerEntry> m_lastGood;

    ServerLink::Pointer m_link;
    int m_uselessLinks = 0; ///< in a row
    Milliseconds m_clockOffset{0};

    QList<ServerEntry> m_untried;
    std::vector<ServerLink::Pointer> m_attempts;
    Timer m_nextDial;
    Timer m_giveUp; ///< runs exactly while reconnecting
};
