// Server messages handled a second, from the socket's bytes to a listener, against bare parsing of the same bodies.

#include "kyd_poker_message.pb.h"
#include "link.pb.h"
#include "net/SocketManager.h"
#include "protocol/Messages.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QLoggingCategory>
#include <QTcpServer>
#include <QTcpSocket>
#include <QThread>
#include <cstdio>

using kyd_poker_message_pb::PlayerOprtNotify;

namespace {

constexpr int messageCount = 300'000;
constexpr int seats = 5;

/// What the table gets most: one action, with the rules for five players.
QByteArray actionBody()
{
    PlayerOprtNotify action;
    action.set_pos(1);
    action.mutable_betresult()->set_betsum(120);
    for (int seat = 1; seat <= seats; ++seat) {
        auto *rule = action.add_oprtrulearray();
        rule->set_playerid(100'000 + seat);
        rule->set_pos(seat);
        rule->set_allowgiveupcard(1);
        rule->mutable_betrule()->set_flowbet(20);
    }
    return *serialiseBody(action);
}

double perSecond(const QElapsedTimer &watch)
{
    // 300,000 messages in 1.5 s make 200,000 a second.
    return messageCount / std::chrono::duration<double>(std::chrono::nanoseconds(watch.nsecsElapsed())).count();
}

double bareRate(const QByteArray &body)
{
    PlayerOprtNotify action;
    QElapsedTimer watch;
    watch.start();
    // One message serves all rounds: ParseFromArray() clears it first but keeps memory for reuse,
    // so the loop measures parsing more than allocation.
    for (int count = 0; count < messageCount; ++count)
        action.ParseFromArray(body.constData(), int(body.size()));
    return perSecond(watch);
}

/// Accepts the link and then writes all messages as fast as they are taken.
void serve(QTcpServer &server, const QByteArray &body)
{
    link_pb::LinkCheckAck verdict;
    verdict.set_accepted(true);
    const Frame accepted{SocketConfig::MSG_LINK_VALIDATION_ACK, 0, 0, *serialiseBody(verdict)};
    const Frame action{TableCommands::MSG_PLAYER_OPERATION_NOTIFY, 0, 0, body};
    // The whole stream is put together here, before any client connects, so that encoding isn't
    // measured. The server is also the context, so the write happens on the thread that it is
    // moved to later.
    QObject::connect(&server, &QTcpServer::newConnection, &server,
                     [&server, stream = accepted.encode() + action.encode().repeated(messageCount)] {
                         server.nextPendingConnection()->write(stream);
                     });
}

/// 0 if not all messages arrive.
double handledRate(quint16 port)
{
    SocketManager net;
    QEventLoop loop;
    QElapsedTimer watch;
    int handled = 0;
    net.registerMsgListener<PlayerOprtNotify>(TableCommands::MSG_PLAYER_OPERATION_NOTIFY, [&](auto &, auto &) {
        if (++handled == messageCount)
            loop.quit();
    });
    QObject::connect(&net, &SocketManager::onNotify, [&](NET_STATE state) {
        // Timing starts when the link is accepted, which leaves connecting and the check out.
        // CONNECT_SUC is let pass; any other state ends the loop, and if messages are still
        // missing then, the rate is 0.
        if (state == NET_STATE::CONNECT_CHECK_OK)
            watch.start();
        else if (state != NET_STATE::CONNECT_SUC)
            loop.quit();
    });
    net.startNetwork({{"127.0.0.1", port}});
    loop.exec();
    return handled == messageCount ? perSecond(watch) : 0;
}

} // namespace

int main(int argc, char **argv)
{
    const QCoreApplication application(argc, argv);
    QLoggingCategory::setFilterRules("velkora.*.info=false");
    const QByteArray body = actionBody();

    QThread serverThread;
    // Without a parent, since an object that has one can't be moved to another thread. It listens
    // before the move, so that the port can be read here.
    auto *server = new QTcpServer;
    server->listen(QHostAddress::LocalHost);
    const quint16 port = server->serverPort();
    serve(*server, body);
    server->moveToThread(&serverThread);
    // Qt still carries out deferred deletions when a thread finishes, so the server is deleted on
    // its own thread.
    QObject::connect(&serverThread, &QThread::finished, server, &QObject::deleteLater);
    serverThread.start();

    // Measured first, while the server thread has nothing to do: it starts writing when
    // handledRate() connects.
    const double bare = bareRate(body);
    const double handled = handledRate(port);
    serverThread.quit();
    serverThread.wait();

    std::printf("messages a second: %.0f handled, %.0f parsed bare, ratio %.2f (aim: 0.5 or more)\n", handled, bare,
                handled / bare);
    // Fails only if messages are missing; a ratio below the aim is printed but doesn't count as a
    // failure.
    return handled > 0 ? 0 : 1;
}
