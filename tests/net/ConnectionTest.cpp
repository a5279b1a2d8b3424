/*
 * Drives SocketManager over real sockets against fake servers in the same process, while the clock
 * that its timeouts go by stands still. Before each test a new server and manager are made, and
 * two listeners record the reported states and the bodies of news frames. A test waits in real
 * time for the network's answers and turns the clock by hand for timeouts. It then compares the
 * exact row of states that its disturbance has led to.
 */
#include "FakeServer.h"
#include "link.pb.h"
#include "net/SocketManager.h"
#include "protocol/LineList.h"
#include "protocol/Messages.h"
#include "protocol/MsgDef.h"

#include <QLoggingCategory>
#include <QProcess>
#include <QRandomGenerator>
#include <QSslKey>
#include <QSslServer>
#include <QTemporaryDir>
#include <QTest>

using enum NET_STATE;
using namespace MsgDef;
using States = QList<NET_STATE>;

constexpr CommandId news = 0x501;
constexpr CommandId bet = 0x502;

class ConnectionTest : public QObject {
    Q_OBJECT

    std::unique_ptr<FakeServer> m_server;
    std::unique_ptr<SocketManager> m_net;
    States m_states;
    QString m_text;
    QByteArrayList m_news;

    /// Waits until these states have been reported since the last call.
    bool reports(const States &expected)
    {
        // Compares the whole list, so one state too many fails as well. The list is emptied once
        // enough states are there, even if they are the wrong ones.
        return QTest::qWaitFor([&] { return m_states.size() >= expected.size(); })
               && std::exchange(m_states, {}) == expected;
    }

    bool connects() { return reports({CONNECT_SUC, CONNECT_CHECK_OK}); }

    bool start()
    {
        m_net->startNetwork({m_server->entry()});
        return connects();
    }

    /// Everything that the server has written so far has been handled when this returns.
    bool roundTrip()
    {
        // The ping works as a marker: frames arrive in order, so when it is there everything
        // written before it has been handled. It is removed again, so that m_news holds only what
        // the test itself sent.
        m_server->write(Frame{news, 0, 0, "ping"}.encode());
        return QTest::qWaitFor([&] { return m_news.removeOne("ping"); });
    }

    static void pass(Milliseconds span)
    {
        Clock::advance(span, [] { QCoreApplication::processEvents(); });
    }

    /// Turns the clock in small steps until a connection stands, and tells how long that took.
    Milliseconds timeToConnect()
    {
        const Milliseconds start = Clock::now();
        // Each round gives the sockets up to 300 ms of real time before the clock moves on by 250
        // ms. Without a connection the loop ends at 5 s, so a result below that means that one
        // stands.
        while (!QTest::qWaitFor([&] { return m_net->isConnect(); }, 300) && Clock::now() - start < 5s)
            pass(250ms);
        return Clock::now() - start;
    }

    static std::optional<QSslConfiguration> makeCertificate()
    {
        const QTemporaryDir folder;
        QFile key(folder.filePath("key")), certificate(folder.filePath("certificate"));
        // The certificate is signed by its own key and names two addresses but not localhost,
        // which the TLS test relies on. Without the program there are no files to open and the
        // result is empty.
        QProcess::execute("openssl",
                          {"req", "-x509", "-newkey", "ec", "-pkeyopt", "ec_paramgen_curve:prime256v1", "-nodes",
                           "-subj", "/CN=test", "-addext", "subjectAltName=IP:127.0.0.1,IP:0.0.0.0", "-keyout",
                           key.fileName(), "-out", certificate.fileName()});
        if (!key.open(QFile::ReadOnly) || !certificate.open(QFile::ReadOnly))
            return std::nullopt;
        QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
        configuration.setPrivateKey(QSslKey(&key, QSsl::Ec));
        configuration.setLocalCertificate(QSslCertificate(&certificate));
        configuration.setPeerVerifyMode(QSslSocket::VerifyNone);
        return configuration;
    }

private slots:
    void initTestCase() { QLoggingCategory::setFilterRules("velkora.*=false"); }

    void init()
    {
        Clock::setStopped(true);
        m_states.clear();
        m_news.clear();
        m_server = std::make_unique<FakeServer>();
        m_net = std::make_unique<SocketManager>();
        m_net->registerMsgListener(news, [this](const Frame &frame) { m_news << frame.body; });
        connect(m_net.get(), &SocketManager::onNotify, [this](NET_STATE code, const QString &text) {
            m_states << code;
            m_text = text;
        });
    }

    // The manager goes while its server still stands. After a test that has destroyed it already
    // this does nothing.
    void cleanup() { m_net.reset(); }

    void checksTheLinkAndThenCarriesFrames()
    {
        m_net->setChannel(42);
        QVERIFY(start());
        QCOMPARE(m_text, QString("127.0.0.1:%1").arg(m_server->entry().port));
        const auto check = parseBody<link_pb::LinkCheckReq>(m_server->received.takeFirst()).value();
        QCOMPARE(check.version(), 700u);
        QCOMPARE(check.channel(), 42u);

        // The id source is set between the two frames, so the first carries user 0 and the second
        // 77. connectToServer() on a standing connection must change nothing: no second link check
        // arrives between them.
        QVERIFY(m_net->sendMsg("before", bet, 9));
        m_net->setUserIdSource([] { return 77; });
        m_net->connectToServer();
        QVERIFY(m_net->sendMsg("after", bet, 9));
        QTRY_COMPARE(m_server->received.size(), 2);
        QCOMPARE(m_server->received[0].encode(), (Frame{bet, 9, 0, "before"}.encode()));
        QCOMPARE(m_server->received[1].encode(), (Frame{bet, 9, 77, "after"}.encode()));
    }

    void theLargestFrameArrivesEvenIfTheServerHangsUpBehindIt()
    {
        QVERIFY(start());
        const QByteArray body(Frame::maxBodySize, 'x');
        m_server->write(Frame{news, 0, 0, body}.encode());
        // The end of the connection comes right behind the data, so the client has to read all
        // that is buffered before it acts on the loss.
        m_server->hangUp();
        QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK}));
        QVERIFY(m_news == QByteArrayList{body});
    }

    void aFirstConnectionFailsWithoutWaitingAndCanBeTriedAgain()
    {
        FakeServer refusing;
        refusing.acceptsLinks = false;
        m_server->stop();
        m_net->startNetwork({m_server->entry(), refusing.entry()});
        // The clock isn't turned here: one dead and one refusing server are enough to fail at
        // once, after a single check at the second.
        QVERIFY(reports({CONNECT_FAIL}));
        QCOMPARE(refusing.count(MSG_LINK_VALIDATION), 1);

        QVERIFY(m_server->restart());
        m_net->connectToServer();
        QVERIFY(connects());
    }

    void aSilentServerIsGivenUp()
    {
        m_server->isSilent = true;
        m_net->startNetwork({m_server->entry()});
        Clock::advance(ServerLink::checkWait - 1ms); // a slow line: dialling and check have that long each
        QTRY_COMPARE(m_server->count(MSG_LINK_VALIDATION), 1);
        QVERIFY(!m_net->sendMsg("", bet, 0));
        pass(ServerLink::checkWait - 1ms);
        QVERIFY(m_states.isEmpty());
        pass(1ms);
        QVERIFY(reports({CONNECT_FAIL}));
    }

    void aSilentServerDoesNotHoldUpTheNext()
    {
        FakeServer silent;
        silent.isSilent = true;
        m_net->startNetwork({silent.entry(), m_server->entry()});
        // After this span the next server is dialled although the first hasn't failed yet.
        pass(GameConnection::dialPace);
        QVERIFY(connects());
    }

    void aLostConnectionIsReportedOnceAndFoundAgainQuickly_data()
    {
        QTest::addColumn<bool>("refusing");
        QTest::newRow("the server is gone") << true;
        QTest::newRow("the line swallows everything") << false;
    }

    void aLostConnectionIsReportedOnceAndFoundAgainQuickly()
    {
        QFETCH(bool, refusing);
        QVERIFY(start());
        m_server->isSilent = true;
        // A stopped server refuses new connections at once; one that has hung up but is silent
        // still takes them and answers nothing, so each try must run into its timeout.
        refusing ? m_server->stop() : m_server->hangUp();
        QVERIFY(reports({CONNECT_RECONNECT}));
        QVERIFY(!m_net->sendMsg("too late", bet, 0));
        // Less than the minute after which reconnecting ends. The pauses between tries must still
        // be short by then, as the 2 s below demand.
        pass(50s);

        m_server->isSilent = false;
        QVERIFY(!refusing || m_server->restart());
        QVERIFY(timeToConnect() <= 2s);
        QVERIFY(connects());
        QVERIFY(m_net->sendMsg("in time", bet, 0));
        // One frame, not two: the one refused during the loss isn't kept and sent later.
        QTRY_COMPARE(m_server->count(bet), 1);
        QCOMPARE(m_server->received.last().body, "in time");
    }

    void reconnectingEndsAfterAMinute()
    {
        QVERIFY(start());
        m_server->stop();
        QVERIFY(reports({CONNECT_RECONNECT}));
        pass(59s);
        QVERIFY(m_states.isEmpty());
        pass(5min);
        QVERIFY(reports({CONNECT_FAIL}));
    }

    void fallsBackOnTheLineList()
    {
        QVERIFY(start());
        FakeServer other;
        m_net->processIpPortList("nonsense\n" + LineList::format({other.entry()}));
        m_server->stop();
        QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK}));
        QCOMPARE(other.count(MSG_LINK_VALIDATION), 1);
    }

    void heartbeatsTellTheTimeAndNoticeAFrozenServer()
    {
        m_server->time = 1'000'000;
        QVERIFY(start());
        pass(14s);
        // Between answers the time runs on with the client's clock: 1'000'000 plus 14 s makes
        // 1'014'000 ms.
        QCOMPARE(m_net->getServerTime(), 1'014'000);

        m_server->time = 5'000'000;
        pass(1s);
        QTRY_COMPARE(m_net->getServerTime(), 5'000'000);
        m_server->isSilent = true;
        // One beat goes out and stays unanswered; the link is given up exactly when the wait is
        // over, not 1 ms sooner.
        pass(SocketManager::HEART_SECONDS + ServerLink::heartbeatWait - 1ms);
        QVERIFY(m_net->isConnect());
        pass(1ms);
        QVERIFY(reports({CONNECT_RECONNECT}));
    }

    void aTimeThatCantBeReckonedWithIsNotTaken()
    {
        // Any time added to the largest number would overflow, so the client keeps to its own
        // clock.
        m_server->time = std::numeric_limits<qint64>::max();
        QVERIFY(start());
        QCOMPARE(m_net->getServerTime(), Clock::sinceEpoch().count());
    }

    void aBrokenStreamIsLeftForANewConnection_data()
    {
        QTest::addColumn<bool>("oversized");
        QTest::newRow("oversized frame") << true;
        QTest::newRow("cut frame") << false;
    }

    void aBrokenStreamIsLeftForANewConnection()
    {
        QFETCH(bool, oversized);
        QVERIFY(start());
        // The bool adds one byte to the largest allowed body. That size is refused from the first
        // 100 bytes alone; with the allowed size the client waits for the rest, so the server has
        // to hang up.
        const Frame broken{news, 0, 0, QByteArray(Frame::maxBodySize + oversized, 'x')};
        m_server->write(Frame{news, 0, 0, "whole"}.encode() + broken.encode().first(100));
        if (!oversized)
            m_server->hangUp();
        QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK}));
        QVERIFY(roundTrip());
        QCOMPARE(m_news, QByteArrayList{"whole"});
    }

    void aCutFrameThatSwallowsTheHeartbeatsIsNoticed()
    {
        QVERIFY(start());
        // The frame announces 100'000 bytes but breaks off after 100, so the answers to heartbeats
        // are taken for the rest of its body. Bytes keep coming, yet no whole frame does, and that
        // must count as silence.
        m_server->write(Frame{news, 0, 0, QByteArray(100'000, 'x')}.encode().first(100));
        pass(SocketManager::HEART_SECONDS);
        QTRY_COMPARE(m_server->count(MsgDef::MSG_HEART_BEATING), 1);
        for (auto waited = 0s; waited < ServerLink::heartbeatWait; ++waited) {
            QCoreApplication::processEvents(); // the answer arrives in time
            pass(1s);
        }
        QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK}));
        QVERIFY(roundTrip());
    }

    void aServerInTroubleIsNotHammered_data()
    {
        QTest::addColumn<bool>("passesTheCheck");
        QTest::newRow("drops the players at their login") << true;
        QTest::newRow("its gateway accepts and drops") << false;
    }

    void aServerInTroubleIsNotHammered()
    {
        QFETCH(bool, passesTheCheck);
        connect(m_net.get(), &SocketManager::onNotify, [this](NET_STATE code) {
            if (code == CONNECT_CHECK_OK)
                m_server->hangUp();
        });
        QVERIFY(start());
        m_server->acceptsLinks = passesTheCheck;
        m_server->received.clear();
        for (auto waited = 0ms; waited < 50s; waited += 250ms) {
            QTest::qWait(2); // for the answers
            pass(250ms);
        }
        const qsizetype links = m_server->count(MSG_LINK_VALIDATION);
        // The loop makes 200 rounds in 50 s of clock time. At most 45 checks means less than one
        // try a second, at least 5 that it hasn't stopped trying.
        QVERIFY2(links >= 5 && links <= 45, qPrintable(QString::number(links)));

        m_server->acceptsLinks = true;
        // Nothing calls connectToServer() after this, so disconnect() must lead to a new try by
        // itself, and within 5 s.
        m_net->disconnect();
        QVERIFY(timeToConnect() < 5s);
    }

    void aWeakLineIsDialledAgainAtOnce()
    {
        QVERIFY(start());
        for (int loss = 0; loss < 5; ++loss) {
            // Unlike a link dropped right after its check, one that carried a frame and lasted 4 s
            // is dialled again with no pause, five times in a row.
            QVERIFY(roundTrip());
            pass(4s);
            m_server->hangUp();
            QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK})); // no time has passed
        }
    }

    void aServerThatNeverSaysAWordGivesWayToTheNext()
    {
        FakeServer next;
        m_net->startNetwork({m_server->entry(), next.entry()});
        QVERIFY(connects());
        pass(12s);
        m_server->hangUp();
        QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK}));
        pass(12s);
        m_server->hangUp();
        QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK}));
        // The first loss leads back to the first server, or the second hangUp() would have had no
        // link to end. Only the second loss moves on to the next.
        QCOMPARE(next.count(MSG_LINK_VALIDATION), 1);
    }

    void aServerThatGreetsAndHangsUpGivesWayToTheNext()
    {
        FakeServer next;
        m_net->startNetwork({m_server->entry(), next.entry()});
        QVERIFY(connects());
        for (int loss = 0; loss < 2; ++loss) {
            QVERIFY(roundTrip());
            pass(4s);
            m_server->hangUp();
            QVERIFY(reports({CONNECT_RECONNECT, CONNECT_SUC, CONNECT_CHECK_OK}));
        }
        QCOMPARE(next.count(MSG_LINK_VALIDATION), 1);
    }

    void ofSeveralServersTheOneThatDropsEveryLinkComesLast()
    {
        FakeServer alsoBad, good;
        connect(m_net.get(), &SocketManager::onNotify, [&](NET_STATE code) {
            // Until alsoBad has received anything the link is with m_server. Afterwards only
            // alsoBad hangs up, so a return to m_server would stand and keep good from being
            // reached.
            if (code == CONNECT_CHECK_OK && good.received.isEmpty())
                (alsoBad.received.isEmpty() ? *m_server : alsoBad).hangUp();
        });
        m_net->startNetwork({m_server->entry(), alsoBad.entry(), good.entry()});
        const auto isIn = [&] { return m_net->isConnect() && !good.received.isEmpty(); };
        for (auto waited = 0s; waited < 10s && !QTest::qWaitFor(isIn, 100); ++waited)
            pass(1s);
        QVERIFY(isIn());
        QCOMPARE(m_server->count(MSG_LINK_VALIDATION), 2);
    }

    void tenThousandJunkFramesLeaveItUsable()
    {
        QVERIFY(start());
        m_net->registerMsgListener<link_pb::LinkCheckReq>(bet, [](const auto &, const Frame &) {});
        QRandomGenerator random(1);
        // The frames are well formed and only their content is junk, so none may cost the
        // connection, whether a listener parses it, the client handles it itself or the command is
        // unknown.
        const CommandId commands[] = {bet, MSG_HEART_BEATING_ACK, MSG_LINK_VALIDATION_ACK, 0xdead};
        for (int index = 0; index < 10'000; ++index) {
            QByteArray body(random.bounded(60), 0);
            std::ranges::generate(body, [&] { return char(random()); });
            m_server->write(Frame{commands[index % 4], random(), random(), body}.encode());
        }
        QVERIFY(roundTrip());
        QVERIFY(m_net->isConnect());
        QVERIFY(m_states.isEmpty());
    }

    void aHandlerMayEndEverythingInTheMiddleOfABatch_data()
    {
        QTest::addColumn<bool>("destroying");
        QTest::newRow("disconnects") << false;
        QTest::newRow("destroys the manager") << true;
    }

    void aHandlerMayEndEverythingInTheMiddleOfABatch()
    {
        QFETCH(bool, destroying);
        QVERIFY(start());
        m_net->registerMsgListener(bet, [&](const Frame &) {
            // This frame must still reach the server although the connection ends right behind it.
            m_net->sendMsg("goodbye", bet, 0);
            destroying ? m_net.reset() : m_net->disconnectFromServer();
        });
        // Both frames go out in one write, so that news waits behind the frame being handled. It
        // must not be delivered any more, not even by a manager that is gone.
        m_server->write(Frame{bet}.encode() + Frame{news}.encode());
        QTRY_COMPARE(m_server->count(bet), 1);
        pass(2min);
        QVERIFY(m_news.isEmpty());
        QVERIFY(m_states.isEmpty());
    }

    void nothingGoesInTheClearToAnotherMachine()
    {
        // This address reaches the fake server too, but is not the loopback address.
        m_net->startNetwork({{"0.0.0.0", m_server->entry().port}});
        QTest::qWait(100); // for what it might send
        pass(ServerLink::checkWait);
        // To another machine the client speaks TLS, which this server doesn't, so the connection
        // can't stand.
        QVERIFY(reports({CONNECT_FAIL}));
        QVERIFY(m_server->received.isEmpty());
    }

    void aTlsServerMustShowATrustedCertificateForItsName()
    {
        const auto identity = makeCertificate();
        if (!identity)
            QSKIP("the program openssl is needed to make a certificate");
        auto listener = std::make_unique<QSslServer>();
        listener->setSslConfiguration(*identity);
        m_server = std::make_unique<FakeServer>(std::move(listener));
        const quint16 port = m_server->entry().port;

        // The address fits the certificate, but nobody vouches for it yet.
        m_net->startNetwork({{"127.0.0.1", port, ServerEntry::Address, true}});
        QVERIFY(reports({CONNECT_FAIL}));

        QSslConfiguration trusting = QSslConfiguration::defaultConfiguration();
        trusting.addCaCertificate(identity->localCertificate());
        // The default belongs to the whole process: from here on new connections trust this
        // certificate.
        QSslConfiguration::setDefaultConfiguration(trusting);
        // Trusted now, but the certificate doesn't name localhost.
        m_net->startNetwork({{"localhost", port, ServerEntry::DomainName, true}});
        QVERIFY(reports({CONNECT_FAIL}));
        QVERIFY(m_server->received.isEmpty());

        // The second counts as another machine, which needs no mark for TLS.
        for (const ServerEntry &entry :
             {ServerEntry{"127.0.0.1", port, ServerEntry::Address, true}, {"0.0.0.0", port}}) {
            m_net->startNetwork({entry});
            QVERIFY(connects());
            // The largest frame spans several TLS records, so it must be put together again before
            // the ping behind it can be read.
            m_server->write(Frame{news, 0, 0, QByteArray(Frame::maxBodySize, 'x')}.encode());
            QVERIFY(roundTrip());
        }
    }
};

QTEST_GUILESS_MAIN(ConnectionTest)
#include "ConnectionTest.moc"
