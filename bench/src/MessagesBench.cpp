// Server messages handled a second, from the socket's bytes to a Part's handler, against bare parsing of the same
// bodies.

#include "Figures.h"
#include "kyd_poker_message.pb.h"
#include "link.pb.h"
#include "model/setup/Assets.h"
#include "model/setup/Deployment.h"
#include "net/SocketManager.h"
#include "protocol/Messages.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "support/TestDevice.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>
#include <QThread>
#include <cstdio>

using kyd_poker_message_pb::PlayerOprtNotify;

namespace {

constexpr int messageCount = 300'000;
// An odd number, so the median is a measured run: the fourth of the seven in order.
constexpr int runs = 7;
constexpr int seats = 5;

/// What the table gets most: one action, with the rules for five players.
QByteArray actionBody()
{
    PlayerOprtNotify action;
    action.set_pos(1);
    action.mutable_betresult()->set_betsum(120);
    // Positions count from 1, so the players are 100001 to 100005. `CountingPart` checks for this
    // same number of rules.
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
    // The division is done in floating point: 300,000 messages in half a second make 600,000.
    return messageCount / std::chrono::duration<double>(std::chrono::nanoseconds(watch.nsecsElapsed())).count();
}

double bareRate(const QByteArray &body)
{
    // One message object serves for all rounds. Each parse clears it first but can reuse its
    // memory, so this rate is a demanding yardstick.
    PlayerOprtNotify action;
    QElapsedTimer watch;
    watch.start();
    for (int count = 0; count < messageCount; ++count)
        action.ParseFromArray(body.constData(), int(body.size()));
    return perSecond(watch);
}

/// Accepts the link and then writes all messages as fast as they are taken.
void serve(QTcpServer &server, const QByteArray &body)
{
    link_pb::LinkCheckAck verdict;
    verdict.set_accepted(true);
    // This frame leads the stream, so the client learns that its link is accepted before the first
    // action reaches it.
    const Frame accepted{SocketConfig::MSG_LINK_VALIDATION_ACK, 0, 0, *serialiseBody(verdict)};
    const Frame action{TableCommands::MSG_PLAYER_OPERATION_NOTIFY, 0, 0, body};
    // The stream is encoded once, when the lambda is made, and each later connection gets the same
    // bytes. So no encoding falls into the measured time. With the server as context, the lambda
    // runs in the thread to which the server is moved.
    QObject::connect(&server, &QTcpServer::newConnection, &server,
                     [&server, stream = accepted.encode() + action.encode().repeated(messageCount)] {
                         server.nextPendingConnection()->write(stream);
                     });
}

/// Listens as every screen does, and ends the loop at the last message.
class CountingPart : public PartBase {
public:
    CountingPart(PartBase *owner, QEventLoop &loop) : PartBase(owner), m_loop(loop)
    {
        listen<PlayerOprtNotify>(TableCommands::MSG_PLAYER_OPERATION_NOTIFY, &CountingPart::onAction);
    }
    bool hasAll() const { return m_handled == messageCount; }

private:
    void onAction(const PlayerOprtNotify &action)
    {
        // Adds 1 only if all five rules have come through. A message that was parsed incompletely
        // leaves the count short, and `hasAll` stays false.
        m_handled += action.oprtrulearray_size() == seats;
        if (hasAll())
            m_loop.quit();
    }

    QEventLoop &m_loop;
    int m_handled = 0;
};

double handledRate(quint16 port)
{
    // Declared before the app and so destroyed after it: the folder outlives its user. Each run
    // starts with an empty one.
    const QTemporaryDir data;
    QString error;
    const auto deployment = Deployment::read(assetPath("settings/development.ini"), Environment::Production, &error);
    require(deployment.has_value(), error);
    MyApp app({.dataFolder = data.path()}, *deployment, makeTestDevice);

    QEventLoop loop;
    CountingPart part(&app.rootPart(), loop);
    part.activate();

    QElapsedTimer watch;
    SocketManager &net = app.getNetManager();
    // This drops every receiver of the signal, so it has to come before the connection below,
    // which it would otherwise remove too.
    QObject::disconnect(&net, &SocketManager::onNotify, nullptr, nullptr); // no screens follow the connection here
    // The watch starts when the link has been checked, which keeps connecting out of the rate.
    // `CONNECT_SUC` is passed over as a step on the way. Any other state ends the loop early, and
    // the check after it then reports the missing messages.
    QObject::connect(&net, &SocketManager::onNotify, &loop, [&](NET_STATE state) {
        if (state == NET_STATE::CONNECT_CHECK_OK)
            watch.start();
        else if (state != NET_STATE::CONNECT_SUC)
            loop.quit();
    });
    net.startNetwork({{"127.0.0.1", port}});
    loop.exec();
    require(part.hasAll(), "not all messages have arrived");
    return perSecond(watch);
}

} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    quietenLog();
    const QByteArray body = actionBody();

    QThread serverThread;
    auto *server = new QTcpServer;
    // Without a port given, the system picks a free one, which can be read once the server
    // listens.
    server->listen(QHostAddress::LocalHost);
    const quint16 port = server->serverPort();
    serve(*server, body);
    // The server writes from a thread of its own, so that its work doesn't hold up the event loop
    // in which the client is measured. Only an object without a parent can be moved like this.
    server->moveToThread(&serverThread);
    // The server must be deleted in the thread it lives in. Deletions that are deferred at
    // `finished` are still carried out there.
    QObject::connect(&serverThread, &QThread::finished, server, &QObject::deleteLater);
    serverThread.start();

    QList<double> bareRates, handledRates;
    for (int run = 0; run < runs; ++run) {
        // The two kinds of run alternate, so a machine that grows slower or faster affects both
        // medians alike.
        bareRates << bareRate(body);
        handledRates << handledRate(port);
    }
    serverThread.quit();
    // A QThread must not be destroyed while it runs, so the end of the thread is awaited here.
    serverThread.wait();

    const double bare = percentile(bareRates, 0.5);
    const double handled = percentile(handledRates, 0.5);
    std::printf("messages: %.0f a second handled, %.0f parsed bare, ratio %.2f (aim: 0.5 or more)\n", handled, bare,
                handled / bare);
}
