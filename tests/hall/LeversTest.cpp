/*
 * Sets levers on a running hall that make it ignore, delay, refuse, damage or hold back traffic,
 * and checks what a client on a real socket then sees. Before each test, init() builds a new hall
 * with one guest already logged in. The clock is stopped, so a delay passes only when a test
 * advances it. A test sets a lever directly on the hall, sends requests through the client, and
 * then counts frames, which leaves them in the inbox, or takes them out.
 */
#include "HallClient.h"
#include "kyd_game_message.pb.h"
#include "model/games/SubGameConfig.h"

#include <QTest>

using namespace hall;
using namespace SocketConfig;

class LeversTest : public QObject {
    Q_OBJECT

    static constexpr CommandId request = CHECK_UID_IN_GRAY_REQ;
    static constexpr CommandId answer = CHECK_UID_IN_GRAY_RSP;

    Levers &levers() { return m_hall->levers(); }

    std::optional<Hall> m_hall;
    std::optional<HallClient> m_client;

private slots:
    void init()
    {
        Clock::setStopped(true);
        // The inner emplace runs first, so the old hall is gone before the old client is replaced.
        // At the very end the order is reversed: m_client is declared after m_hall and so is
        // destroyed before it.
        m_client.emplace(m_hall.emplace());
        m_client->logInAsGuest("phone");
    }

    void ignoresAsOftenAsToldAndCountsAll()
    {
        levers().ignore(request, 2);
        for (int sent = 0; sent < 3; ++sent)
            m_client->send(request);
        QCOMPARE(m_client->count(answer), 1);
        QCOMPARE(levers().count(request), 3);

        // Without a number the lever holds until release(), so the next request is answered again
        // and the total rises from 1 to 2.
        levers().ignore(request);
        levers().release(request);
        m_client->send(request);
        QCOMPARE(m_client->count(answer), 2);
    }

    void answersLateUnlessTheConnectionHasGone()
    {
        levers().delay(request, 7s);
        m_client->send(request);
        // The request must have reached the hall before the clock moves, or the seven seconds
        // would be counted from a later moment.
        m_client->sync();
        Clock::advance(6999ms);
        QCOMPARE(m_client->count(answer), 0);
        Clock::advance(1ms);
        QCOMPARE(m_client->count(answer), 1);

        // Replays the login body that init() sent, then closes the connection while the answer is
        // still held back. When the second is over, the late login must not put anybody online.
        levers().delay(REQ_LOGIN, 1s);
        m_client->send(REQ_LOGIN, GAME_ID, levers().lastFrame(REQ_LOGIN).body);
        m_client->sync();
        levers().closeConnections();
        Clock::advance(1s);
        QVERIFY(m_hall->switchboard().onlinePlayers().isEmpty());
    }

    void aRefusalCarriesNothingOut()
    {
        levers().refuseLogin(MsgResult::WRONG_PASSWORD, 1);
        QCOMPARE(m_client->logInAsGuest("other").result(), MsgResult::WRONG_PASSWORD);
        // A refused request is still recorded, yet firstlogin is 1 on the next try, so the refusal
        // created no account.
        QCOMPARE(levers().last<kyd_login_cmd_pb::LoginReq>(REQ_LOGIN).principal(), "other");
        QCOMPARE(m_client->logInAsGuest("other").firstlogin(), 1);
    }

    void aRefusalComesWhereTheAnswerWould()
    {
        // One command is sent under two game ids and is answered under two different commands; the
        // refusal must follow the same choice.
        levers().refuse(MSG_REQUEST_START_GAME, MsgResult::VIP_TABLE_IS_FULL);
        m_client->send(MSG_REQUEST_START_GAME, GAME_ID);
        m_client->send(MSG_REQUEST_START_GAME, SubGameConfig::GAME_ID);
        for (const CommandId command : {ACK_ENTER_TABLE, MSG_REQUEST_START_GAME_ACK})
            QCOMPARE(m_client->take<kyd_game_message_pb::StartGameMsgAck>(command).result(),
                     MsgResult::VIP_TABLE_IS_FULL);
    }

    void spoilsOnlyTheAnswerItWasToldTo()
    {
        levers().damageAnswer(request);
        m_client->send(request);
        // Taking the damaged frame out keeps it from being counted below, where the 2 comes from
        // answerTwice() alone.
        QVERIFY(!parseBody<kyd_game_message_pb::ErrorMsg>(m_client->takeFrame(answer)));

        levers().answerTwice(request);
        m_client->send(request);
        QCOMPARE(m_client->count(answer), 2);

        levers().sayBusy(request);
        m_client->send(request);
        QCOMPARE(m_client->count(MSG_LOGIC_SERVER_FAKE_DEATH), 1);
        QCOMPARE(m_client->count(answer), 2);
    }

    void anExpiredTokenIsRefusedButTheAccountStays()
    {
        const auto first = m_client->logInAsGuest("phone");
        levers().expireToken(first.userid());
        QCOMPARE(m_client->logIn(Entrance::TokenLogin, first.usertoken().c_str()).result(), MsgResult::USERID_ERROR);
        QCOMPARE(m_client->logInAsGuest("phone").userid(), first.userid());
    }

    void refusesNewConnectionsOnly()
    {
        levers().refuseConnections();
        QVERIFY(!HallClient(*m_hall).isConnected());
        m_client->sync();
        levers().refuseConnections(false);
        HallClient(*m_hall).sync();
    }

    void nothingPassesUntilTheThaw()
    {
        levers().freeze();
        // A push is held back as well as an answer: this notice and the heartbeat's answer both
        // arrive only after the thaw.
        m_hall->notices().askForLog(m_client->userId());
        HallClient late(*m_hall);
        late.send(MSG_HEART_BEATING);
        QVERIFY(runUntil([&] { return m_hall->switchboard().connections().size() == 2; }));
        // Ten minutes would be long enough to drop a silent client, yet both are still connected
        // after the thaw. The callback lets socket events be handled while the clock moves.
        Clock::advance(10min, [] { QCoreApplication::processEvents(); });
        QCoreApplication::processEvents();
        QVERIFY(late.inbox().isEmpty() && m_client->inbox().isEmpty());

        levers().freeze(false);
        late.takeFrame(MSG_HEART_BEATING_ACK);
        m_client->takeFrame(NOTIF_LOG_UPLOAD);
    }

    void toleratesSilence()
    {
        levers().tolerateSilence();
        Clock::advance(1h);
        m_client->sync();
    }

    void splitsAndJoinsFrames()
    {
        QTcpSocket socket;
        socket.connectToHost(QHostAddress::LocalHost, m_hall->port());
        QVERIFY(runUntil([&] { return m_hall->switchboard().connections().size() == 2; }));
        QByteArrayList pieces;
        connect(&socket, &QTcpSocket::readyRead, this, [&] { pieces << socket.readAll(); });

        levers().joinFrames([&] {
            levers().sendBytes("one");
            // Gives the first bytes a chance to leave on their own; they must still arrive
            // together with the second, in a single read.
            QCoreApplication::processEvents();
            levers().sendBytes("two");
        });
        QVERIFY(runUntil([&] { return !pieces.isEmpty(); }));
        QCOMPARE(std::exchange(pieces, {}), {"onetwo"});

        levers().splitFrames(1);
        levers().sendBytes("in many pieces");
        QVERIFY(runUntil([&] { return pieces.join() == "in many pieces"; }));
        QVERIFY(pieces.size() > 1);
    }

    void sendsAnOversizedFrame()
    {
        levers().sendOversizedFrame();
        QVERIFY(runUntil([&] { return m_client->isBroken(); }));
    }
};

QTEST_GUILESS_MAIN(LeversTest)
#include "LeversTest.moc"
