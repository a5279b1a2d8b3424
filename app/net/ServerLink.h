#pragma once

#include "model/Timer.h"
#include "model/setup/ServerEntry.h"
#include "protocol/Frame.h"

#include <QObject>
#include <deque>
#include <memory>

class QTcpSocket;

/// One socket to one server, from dialling over the link check and the heartbeats to its end. It is never used twice.
class ServerLink : public QObject {
    Q_OBJECT
public:
    struct Options {
        quint32 version = 0;
        quint32 channel = 0;
        Milliseconds heartbeat{0};
        /// Gets every frame of the checked link, but for the link's own.
        std::function<void(const Frame &)> receiver;
    };

    /// Silences and closes a link at once and deletes it later, so that it may be dropped while it hands out frames.
    struct Discard {
        void operator()(ServerLink *link) const;
    };
    using Pointer = std::unique_ptr<ServerLink, Discard>;

    /// How long a server has for each step: to accept the connection, to encrypt it and to answer the link check.
    static constexpr Milliseconds checkWait = 5s;
    /// How long a server may stay silent after a heartbeat.
    static constexpr Milliseconds heartbeatWait = 6s;

    static Pointer dial(const ServerEntry &server, const Options &options);

    const ServerEntry &server() const { return m_server; }
    bool isChecked() const { return m_state == State::Checked; }
    /// Since the check.
    Milliseconds age() const { return Clock::now() - m_checkedAt; }
    /// More than the link's own frames.
    bool hasCarried() const { return m_hasCarried; }
    /// How long the latest heartbeat took there and back, or the link check before the first. One that is overdue
    /// counts with the time that it has taken so far.
    Milliseconds delay() const;
    void send(const Frame &frame);
    /// `answered` hears when this very one has been answered.
    void sendHeartbeat(std::function<void()> answered = {});

signals:
    void checked();
    void serverTimeTold(Milliseconds sinceEpoch);
    /// Comes from the event loop, never from inside dial() or send().
    void ended(const QString &reason);

private:
    enum class State { Dialling, Checked, Closed };

    ServerLink(const ServerEntry &server, const Options &options);
    void awaitNextStep();
    void open();
    void sendLinkCheck();
    void read();
    void take(const Frame &frame);
    void onLinkCheckAck(const Frame &frame);
    void onHeartbeatAck(const Frame &frame);
    void measureDelay();
    void end(const QString &reason);
    void close();

    const ServerEntry m_server;
    const Options m_options;
    State m_state = State::Dialling;
    Milliseconds m_checkedAt{0};
    bool m_hasCarried = false;
    QTcpSocket *m_socket;
    FrameReader m_reader;
    Timer m_heartbeat;
    std::deque<std::function<void()>> m_unanswered; ///< for each heartbeat, oldest first: who hears of its answer
    Timer m_deadline;
    std::optional<Milliseconds> m_askedAt; ///< while an answer to check or heartbeat is due
    Milliseconds m_delay{0};
};
