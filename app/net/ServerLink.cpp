/*
 * Leads one connection from dialling through the link check to its close. The constructor dials;
 * once the socket is connected, or encrypted for a TLS server, sendLinkCheck() goes out, and an
 * accepted answer starts the heartbeats and opens the way for other frames to the receiver.
 * m_deadline guards whichever step or heartbeat is due. Failures meet in end(), which closes the
 * link at once and reports it later from the event loop.
 */
#include "net/ServerLink.h"

#include "link.pb.h"
#include "protocol/Messages.h"
#include "protocol/SocketConfig.h"

#include <QNetworkProxy>
#include <QPointer>
#include <QSslSocket>

namespace {
/// Bytes taken in at a time: a flood neither fills the memory nor keeps the event loop from the screen.
constexpr qint64 readPortion = 64 * 1024;
} // namespace

void ServerLink::Discard::operator()(ServerLink *link) const
{
    // Cut off first, so that an ended() still queued reaches nobody.
    link->disconnect();
    link->close();
    link->deleteLater();
}

ServerLink::Pointer ServerLink::dial(const ServerEntry &server, const Options &options)
{
    return Pointer(new ServerLink(server, options));
}

ServerLink::ServerLink(const ServerEntry &server, const Options &options)
    : m_server(server), m_options(options), m_socket(server.needsTls() ? new QSslSocket(this) : new QTcpSocket(this))
{
    connect(m_socket, &QTcpSocket::readyRead, this, &ServerLink::read);
    connect(m_socket, &QTcpSocket::errorOccurred, this, [this] { end(m_socket->errorString()); });
    awaitNextStep();
    open();
}

Milliseconds ServerLink::delay() const
{
    // With a last delay of 40 ms and a question that has been open for 3 s, this gives 3 s; after
    // only 10 ms it still gives 40.
    return m_askedAt ? std::max(m_delay, Clock::now() - *m_askedAt) : m_delay;
}

void ServerLink::send(const Frame &frame)
{
    m_socket->write(frame.encode());
    m_socket->flush();
}

void ServerLink::awaitNextStep()
{
    m_deadline.once(checkWait, [this] { end("no answer to the link check"); });
}

void ServerLink::open()
{
    m_socket->setReadBufferSize(readPortion);
    m_socket->setProxy(QNetworkProxy::NoProxy);
    if (auto *secure = qobject_cast<QSslSocket *>(m_socket)) {
        connect(secure, &QSslSocket::connected, this, &ServerLink::awaitNextStep);
        // For TLS, being connected isn't enough: the link check must wait until the handshake is
        // done.
        connect(secure, &QSslSocket::encrypted, this, &ServerLink::sendLinkCheck);
        secure->setPeerVerifyMode(QSslSocket::VerifyPeer);
        secure->connectToHostEncrypted(m_server.host, m_server.port);
    } else {
        connect(m_socket, &QTcpSocket::connected, this, &ServerLink::sendLinkCheck);
        m_socket->connectToHost(m_server.host, m_server.port);
    }
}

void ServerLink::sendLinkCheck()
{
    awaitNextStep();
    // Set here and not in open(), since the option needs a socket that already exists.
    m_socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    link_pb::LinkCheckReq request;
    request.set_version(m_options.version);
    request.set_channel(m_options.channel);
    m_askedAt = Clock::now();
    send({SocketConfig::MSG_LINK_VALIDATION, SocketConfig::GAME_ID, 0, *serialiseBody(request)});
}

void ServerLink::sendHeartbeat(std::function<void()> answered)
{
    // An empty callback takes its place as well, because answers are matched to heartbeats by
    // order alone.
    m_unanswered.push_back(std::move(answered));
    // A running deadline isn't extended, so further heartbeats can't hide that an earlier one got
    // no answer.
    if (!m_deadline.isRunning())
        m_deadline.once(heartbeatWait, [this] { end("no answer to the heartbeat"); });
    m_askedAt = m_askedAt.value_or(Clock::now());
    send({SocketConfig::MSG_HEART_BEATING, SocketConfig::GAME_ID});
}

void ServerLink::read()
{
    m_reader.append(m_socket->readAll());

    // A receiver may close or destroy the link while frames are left, so both are checked before
    // each frame, and `alive` first. An incomplete frame stays in m_reader until more bytes come.
    const QPointer<ServerLink> alive(this);
    while (alive && m_state != State::Closed) {
        if (const std::optional<Frame> frame = m_reader.next())
            take(*frame);
        else if (m_reader.isBroken())
            end("oversized frame");
        else
            break;
    }
}

void ServerLink::take(const Frame &frame)
{
    // Any whole frame shows that the link lives. Bytes alone don't: a cut frame swallows all that follow it.
    if (isChecked())
        m_deadline.stop();

    if (frame.command == SocketConfig::MSG_LINK_VALIDATION_ACK)
        onLinkCheckAck(frame);
    else if (frame.command == SocketConfig::MSG_HEART_BEATING_ACK)
        onHeartbeatAck(frame);
    else if (isChecked()) {
        m_hasCarried = true;
        m_options.receiver(frame);
    }
}

void ServerLink::onLinkCheckAck(const Frame &frame)
{
    // A repeated answer must not reset the link's age or start the heartbeat anew.
    if (isChecked())
        return;
    const auto answer = parseBody<link_pb::LinkCheckAck>(frame);
    if (!answer || !answer->accepted())
        return end("the link check was refused");

    // The state changes before the signals, so that their listeners already find the link checked
    // and may send.
    m_state = State::Checked;
    m_checkedAt = Clock::now();
    measureDelay();
    m_deadline.stop();
    m_heartbeat.every(m_options.heartbeat, [this] { sendHeartbeat(); });
    if (answer->has_servertime())
        emit serverTimeTold(Milliseconds(answer->servertime()));
    emit checked();
}

void ServerLink::onHeartbeatAck(const Frame &frame)
{
    measureDelay();
    const auto answer = parseBody<link_pb::HeartbeatAck>(frame);
    if (answer && answer->has_servertime())
        emit serverTimeTold(Milliseconds(answer->servertime()));
    if (m_unanswered.empty())
        return;
    // Taken off the queue before the call, as the callback may send another heartbeat.
    const std::function<void()> answered = std::move(m_unanswered.front());
    m_unanswered.pop_front();
    if (answered)
        answered();
}

void ServerLink::measureDelay()
{
    // Emptied with the first answer. With heartbeats at 0 s and 3 s and answers at 4 s and 5 s,
    // the delay is 4 s, and the second answer leaves it alone.
    if (const auto askedAt = std::exchange(m_askedAt, {}))
        m_delay = Clock::now() - *askedAt;
}

void ServerLink::end(const QString &reason)
{
    // Only the first reason is reported.
    if (m_state == State::Closed)
        return;
    close();
    QMetaObject::invokeMethod(
        this, [this, reason] { emit ended(reason); }, Qt::QueuedConnection);
}

void ServerLink::close()
{
    m_state = State::Closed;
    m_heartbeat.stop();
    m_deadline.stop();
    // The abort below must not come back as another error.
    m_socket->disconnect(this);
    // The socket may be in the middle of its own signal, so it is shut from the event loop.
    QMetaObject::invokeMethod(m_socket, &QTcpSocket::abort, Qt::QueuedConnection);
}
