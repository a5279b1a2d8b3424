/*
 * Checks how SocketManager hands a message to its listeners and how that ties in with waiting for
 * an answer. Each test gets a new manager and registers listeners that add their names to m_calls.
 * deliver() then passes one message straight to onMessage(), without a network, and returns the
 * names in the order of the calls. Tests about waiting first set up a timeout in which the command
 * request is ended by the command answer.
 */
#include "kyd_login_cmd.pb.h"
#include "net/SocketManager.h"
#include "protocol/Messages.h"

#include <QLoggingCategory>
#include <QTest>

using kyd_login_cmd_pb::LoginResp;

constexpr CommandId request = 0xf00001;
constexpr CommandId answer = 0xf00002;

class ListenersTest : public QObject {
    Q_OBJECT

    std::unique_ptr<SocketManager> m_net;
    QStringList m_calls;
    // Only the addresses of these two count: they stand for two different owners of listeners.
    const int m_first = 0;
    const int m_second = 0;

    SocketManager::Handler note(const QString &name)
    {
        return [this, name](const Frame &) { m_calls << name; };
    }

    /// Who is called for one answer.
    QString deliver(const QByteArray &body = {})
    {
        m_net->onMessage({answer, 0, 0, body});
        // Emptying the list here makes each delivery report its own calls only. Nothing of m_net
        // is touched any more, since a listener may have destroyed it.
        return std::exchange(m_calls, {}).join(' ');
    }

    static QByteArray loginOf(const char *name)
    {
        LoginResp login;
        login.set_playername(name);
        return *serialiseBody(login);
    }

    void sendTimedRequest()
    {
        // Has to come before sending, because sending is what starts the wait.
        m_net->getTimeoutManager().registerMsgTimeoutCfg(this, request, {answer}, false, {});
        m_net->sendMsg({}, request, 0);
    }

    bool isWaiting() { return m_net->getTimeoutManager().isWaiting(request); }

private slots:
    // Keeps the log quiet except for the listeners' category, whose info line about a command
    // without listeners is expected by a test below.
    void initTestCase() { QLoggingCategory::setFilterRules("velkora.*.info=false\nvelkora.net.listeners.info=true"); }
    void init() { m_net = std::make_unique<SocketManager>(); }

    void eachOwnerHasOneListenerBesideTheGlobalOne()
    {
        m_net->registerMsgListener(answer, note("global"));
        m_net->registerMsgListener(answer, note("old"), &m_first);
        m_net->registerMsgListener(request, note("other command"), &m_first);
        // 15728642 is 0xf00002 in decimal, the command answer. A second listener of the same owner
        // replaces the first, so "old" is not called again.
        QTest::ignoreMessage(QtWarningMsg, "register cmd listener 15728642 twice,it will recover old listener");
        m_net->registerMsgListener(answer, note("first"), &m_first);
        QCOMPARE(deliver(), "global first");
        QCOMPARE(m_net->isCmdListen(answer), (QList<const void *>{nullptr, &m_first}));

        // Neither removing for an owner that has no listener nor clearing the null owner may touch
        // the global listener.
        m_net->unRegisterMsgListener(answer, &m_second);
        m_net->clearMsgListener(nullptr);
        QCOMPARE(deliver(), "global first");
        m_net->clearMsgListener(&m_first);
        QCOMPARE(deliver(), "global");
        // Clearing an owner reaches across commands: its listener for request is gone too.
        QVERIFY(m_net->isCmdListen(request).isEmpty());
    }

    void aCommandWithoutListenersIsLoggedAndStillAnAnswer()
    {
        sendTimedRequest();
        QTest::ignoreMessage(QtInfoMsg, "cmd 15728642 have no register listener");
        deliver();
        QVERIFY(!isWaiting());
    }

    void aRemovedListenerIsSkippedAndANewOneWaitsForTheNextMessage()
    {
        // Changes the list while it is being walked: it removes itself and a listener whose turn
        // is still to come, and adds a new one. The removed one must be skipped in this same
        // delivery, and the new one must wait for the next.
        m_net->registerMsgListener(answer, [this](const Frame &) {
            m_net->unRegisterMsgListener(answer);
            m_net->clearMsgListener(&m_first);
            m_net->registerMsgListener(answer, note("new"), &m_second);
            m_calls << "remover";
        });
        m_net->registerMsgListener(answer, note("removed"), &m_first);
        QCOMPARE(deliver(), "remover");
        QCOMPARE(deliver(), "new");
    }

    void aListenerMayDestroyTheManager()
    {
        // The manager is gone when this returns, so onMessage() may not touch its members
        // afterwards or go on to the next listener.
        m_net->registerMsgListener(answer, [this](const Frame &) { m_net.reset(); });
        m_net->registerMsgListener(answer, note("too late"), &m_first);
        QCOMPARE(deliver(), "");
    }

    void aListenerThatAsksAgainStartsAFreshWait()
    {
        // The old wait has to end before the listeners are called; ended afterwards, it would take
        // the fresh one with it.
        m_net->registerMsgListener(answer, [this](const Frame &) { sendTimedRequest(); });
        sendTimedRequest();
        deliver();
        QVERIFY(isWaiting());
    }

    void aMessageHoldsNothingOfAnEarlierOrANestedOne()
    {
        m_net->registerMsgListener<LoginResp>(answer, [this](const LoginResp &login, const Frame &) {
            // The name is read only after the nested delivery, so a message object shared between
            // calls would give "inner inner". The empty body at the end must likewise not bring
            // back "outer".
            if (login.playername() == "outer")
                m_net->onMessage({answer, 0, 0, loginOf("inner")});
            m_calls << QString::fromStdString(login.playername());
        });
        QCOMPARE(deliver(loginOf("Asha")), "Asha");
        QCOMPARE(deliver(loginOf("outer")), "inner outer");
        QCOMPARE(deliver(), "");
    }

    void aDamagedBodyReachesNobodyAndIsNoAnswer()
    {
        m_net->registerMsgListener(answer, note("raw"));
        m_net->registerMsgListener<LoginResp>(
            answer, [this](const LoginResp &, const Frame &) { m_calls << "typed"; }, &m_first);
        sendTimedRequest();
        QTest::ignoreMessage(QtWarningMsg, "dropped a body that doesn't parse, cmd:0xf00002 size:2");
        // Both bytes say that more of the same number follows, so the body breaks off within its
        // first field. Even the raw listener gets nothing, and the wait goes on until a body that
        // parses arrives.
        QCOMPARE(deliver("\xff\xff"), "");
        QVERIFY(isWaiting());
        QCOMPARE(deliver(loginOf("Asha")), "raw typed");
        QVERIFY(!isWaiting());
    }

    void anIncompleteRequestIsReportedByItsWait()
    {
        m_net->getTimeoutManager().registerMsgTimeoutCfg(this, request, {answer}, false, {});
        QTest::ignoreMessage(QtWarningMsg, "refused an incomplete kyd_login_cmd_pb.LoginReq");
        // Required fields are missing, so nothing is sent, yet the wait starts; the caller hears
        // of the failure through the timeout.
        QVERIFY(!m_net->sendProtoMsg(kyd_login_cmd_pb::LoginReq(), request, 0));
        QVERIFY(isWaiting());
    }

    void aReservedCommandTakesNoOtherListeners()
    {
        m_net->registerMsgListener(answer, note("global"));
        m_net->registerMsgListener(answer, note("earlier"), this);
        // Reserving drops the global listener but keeps the one an owner already had. From then on
        // only the holder may add one, until clearing the holder's listeners gives the command
        // free again.
        m_net->reserveCommands({answer}, &m_first);
        m_net->registerMsgListener(answer, note("holder"), &m_first);
        m_net->registerMsgListener(answer, note("refused"), &m_second);
        QCOMPARE(deliver(), "earlier holder");

        m_net->clearMsgListener(&m_first);
        m_net->registerMsgListener(answer, note("later"), &m_second);
        QCOMPARE(deliver(), "earlier later");
    }

    void framesCanBeTappedBothWays()
    {
        connect(m_net.get(), &SocketManager::frameSent, note("sent"));
        connect(m_net.get(), &SocketManager::frameReceived, note("tap"));
        m_net->registerMsgListener(answer, note("listener"));
        // Runs outside deliver(), so "sent" is still in m_calls when the delivery adds its own
        // names. The tap comes before the listeners.
        m_net->sendMsg({}, request, 0);
        QCOMPARE(deliver(), "sent tap listener");
    }
};

QTEST_GUILESS_MAIN(ListenersTest)
#include "ListenersTest.moc"
