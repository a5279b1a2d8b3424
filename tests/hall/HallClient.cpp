/*
 * Speaks the hall's frame protocol over a real local socket on behalf of the tests. Whatever
 * arrives is cut into frames and kept in one inbox, from which frames are taken by command, so a
 * test may ask for them in another order than they came. The waiting calls turn the event loop
 * through runUntil(), which lets the frames in.
 */
#include "HallClient.h"

#include <QTest>
#include <QTimer>

using namespace SocketConfig;
using kyd_login_cmd_pb::LoginResp;

HallClient::HallClient(quint16 port)
{
    QObject::connect(&m_socket, &QTcpSocket::readyRead, [this] {
        m_reader.append(m_socket.readAll());
        while (const auto frame = m_reader.next())
            m_inbox.append(*frame);
    });
    m_socket.connectToHost(QHostAddress::LocalHost, port);
    if (m_socket.waitForConnected())
        m_socket.setSocketOption(QAbstractSocket::LowDelayOption, 1);
}

LoginResp HallClient::logIn(int type, const QString &principal, const QString &accessToken)
{
    kyd_login_cmd_pb::LoginReq login;
    login.set_type(type);
    login.set_principal(principal.toStdString());
    login.set_thirdpartyprincipal(accessToken.toStdString());
    send(REQ_LOGIN, GAME_ID, login);
    const auto answer = take<LoginResp>(ACK_LOGIN);
    // A refused login keeps the earlier id, under which later frames go out.
    if (answer.result() == MsgResult::LOGIN_OK)
        m_userId = answer.userid();
    return answer;
}

LoginResp HallClient::logInAsGuest(const QString &deviceId)
{
    return logIn(hall::Entrance::GuestLogin, deviceId);
}

void HallClient::send(CommandId command, GameId gameId, const hall::Message &message)
{
    send(command, gameId, serialiseBody(message).value());
}

void HallClient::send(CommandId command, GameId gameId, const QByteArray &body)
{
    sendBytes(Frame{command, gameId, m_userId, body}.encode());
}

void HallClient::sendBytes(const QByteArray &bytes)
{
    m_socket.write(bytes);
    m_socket.flush();
}

Frame HallClient::takeFrame(CommandId command)
{
    // After a first failure it gives up at once instead of waiting ten seconds for each further
    // frame. A lost connection ends the wait too, but a frame that came before is still taken.
    if (QTest::currentTestFailed() || !runUntil([&] { return waiting(command) > 0 || !isConnected(); })
        || waiting(command) == 0) {
        QTest::qFail(qPrintable(QString::asprintf("0x%06x didn't come", command)), __FILE__, __LINE__);
        return {};
    }
    return m_inbox.takeAt(std::ranges::find(m_inbox, command, &Frame::command) - m_inbox.begin());
}

void HallClient::sync()
{
    send(MSG_HEART_BEATING);
    takeFrame(MSG_HEART_BEATING_ACK);
}

int HallClient::count(CommandId command)
{
    sync();
    return waiting(command);
}

bool runUntil(const std::function<bool()> &condition)
{
    QTimer patience; // real time: the Clock may be stopped
    patience.setSingleShot(true);
    patience.start(10s);
    // This sleeps until an event comes; the timer running out is one too, so the sleep can't
    // outlast it.
    while (!condition() && patience.isActive())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    return condition();
}
