/*
 * Drives a client against a hall that the test controls, breaks or stalls the line between them,
 * and checks what the player sees and what the hall was asked. Typically a test logs in, sets a
 * lever such as ignore, delay or sayBusy, calls interrupt, lets time pass, and then compares
 * request counts, scene and token. The levers have to be set before interrupt, because the client
 * logs in again as part of coming back. interrupt clears the hall's record of requests just before
 * the cut, so counts read afterwards start from zero.
 */
#include "StandIns.h"
#include "device/storage/StorageModule.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_login_cmd.pb.h"
#include "model/Log.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "protocol/LineList.h"
#include "protocol/SocketConfig.h"
#include "shell/EventLobby.h"
#include "shell/PartConfig.h"
#include "shell/Stage.h"
#include "shell/View.h"
#include "support/ScreenTest.h"

#include <QLoggingCategory>
#include <QScopeGuard>

using namespace SocketConfig;
using kyd_game_message_pb::ReqStartGame;
using kyd_game_message_pb::StartGameMsgAck;
using kyd_login_cmd_pb::LoginReq;

namespace {

// Taken from the client's own constant, so that waits written as multiples of it, such as 15 *
// timeOut, follow when it changes.
constexpr Milliseconds timeOut = TimeoutManager::TIMEOUT_SECONDS;
const QString lobby = "PlatformLobbyPart";
const QString overlay = "LoadingOfflineLayer";

void sitAtATable(TestClient &client)
{
    client.app().partConfig().addToSubGame<BareTable>("TablePart");
    client.app().enterTable({});
    settle();
}

QString tokenOf(TestClient &client)
{
    return client.app().getStorageModule().getString(enUserData::ASSETS_TOKEN);
}

/// Parts, items and listeners: what a lost connection could leave behind.
QList<qsizetype> belongings(TestClient &client)
{
    // Both lists that are compared have to be taken at rest, or something still opening or closing
    // would count as a leftover.
    settle();
    // The order is fixed: parts, views, then the listeners of the three commands below. A
    // difference reported at index 3, for example, is a listener of MSG_REQUEST_START_GAME_ACK.
    QList<qsizetype> counts{client.countParts(), client.app().stage().findChildren<View *>().size()};
    for (const CommandId command : {ACK_LOGIN, MSG_REQUEST_START_GAME_ACK, MSG_GET_IP_LIST_CONFIG_RSP})
        counts << client.app().getNetManager().isCmdListen(command).size();
    return counts;
}

} // namespace

class ReconnectTest : public ScreenTest {
    Q_OBJECT

    hall::Levers &levers() { return hall().levers(); }

    /// Cuts the connection and waits for the next one.
    [[nodiscard]] bool interrupt(TestClient &client)
    {
        bool isBack = false;
        // As the context of the connection it ends the subscription when the method returns.
        // Without it a later signal would write to isBack after that variable is gone.
        const QObject whileWaiting;
        connect(&client.app(), &MyApp::socketCheckOk, &whileWaiting, [&] { isBack = true; });
        // Has to come before the cut. Cleared afterwards, the record could lose the login that the
        // client sends on the new line.
        levers().forgetRequests();
        levers().closeConnections();
        // True means that the line is back, not that the player is logged in:
        // anUnansweredLoginIsRepeated gets true here while the hall ignores his logins. The result
        // has to be checked, since the wait can also end without a connection.
        return passUntil([&] { return isBack; });
    }

    // Takes the list as plain text and masks it with the two masks of the hall's deployment, the
    // form in which it travels. It settles at the end, so that several lists sent in a row are
    // handled one after the other.
    void sendLines(hall::UserId to, const QByteArray &text)
    {
        const Deployment &deployment = hall().deployment();
        kyd_gameconfig_pb::QueryGameIplistRsp lines;
        lines.set_ipportlist(LineList::mask(text, deployment.lineMask1, deployment.lineMask2).toStdString());
        hall().notices().push(to, MSG_GET_IP_LIST_CONFIG_RSP, lines);
        settle();
    }

private slots:
    void theLobbyComesBackWithAFreshBalance()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        // Kept as a pointer, since a lobby that was closed and opened again would have the same
        // name but be another object.
        const PartBase *sameLobby = client.app().getCurrentPart();
        // Refusing has to start before the cut, or the client could be back before the overlay is
        // looked for.
        levers().refuseConnections();
        levers().closeConnections();
        pass(1s);
        QVERIFY(client.sees(overlay));
        client.shot("reconnecting");

        // The gold is added while the client is cut off, so the new balance can only reach it with
        // what it receives after the reconnection.
        hall().accounts().addGold(id, 234);
        levers().forgetRequests();
        client.pressBack();
        // Sending without a line fails at once. The count of 0 further down shows that the message
        // is not kept and sent later either.
        QVERIFY(!client.app().getNetManager().sendMsg({}, MSG_ENTER_VIP_ROOM, GAME_ID));
        levers().refuseConnections(false);
        QVERIFY(passUntil([&] { return !client.sees(overlay); }));
        // Leaves time for a wrongly repeated login or a late error box to turn up before the
        // counts are read.
        pass(2 * timeOut);

        QCOMPARE(client.app().getCurrentPart(), sameLobby);
        QCOMPARE(client.app().getGameUser().gold(), hall::Accounts::startingGold + 234);
        QVERIFY(!client.sees("ok_btn"));
        QCOMPARE(levers().count(REQ_LOGIN), 1);
        QCOMPARE(levers().last<LoginReq>(REQ_LOGIN).type(), 2);
        QVERIFY(!levers().last<LoginReq>(REQ_LOGIN).has_equipmentname());
        QCOMPARE(levers().count(MSG_ENTER_VIP_ROOM), 0);
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 0);
    }

    // The test closes no connection here, so the client has to find out by itself that the hall
    // has gone silent.
    void aFrozenHallIsNoticed()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        levers().freeze();
        QVERIFY(passUntil([&] { return client.sees(overlay); }));
        levers().freeze(false);
        // Both are awaited, because the missing overlay alone does not tell that the hall has the
        // player back.
        QVERIFY(passUntil([&] { return !client.sees(overlay) && hall().switchboard().isOnline(id); }));
    }

    void twentyLossesLeaveNothingBehind()
    {
        hall().webLevers().ignore(hall::WebPaths::adverts); // their popup would open at any moment
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        // Taken after the login, so that what a logged-in client holds anyway is part of the
        // baseline.
        const QList<qsizetype> before = belongings(client);
        for (int loss = 0; loss < 20; ++loss) {
            QVERIFY(interrupt(client));
            // interrupt clears the record each time, so the count stays at 1 in all twenty rounds.
            // A handler left over from an earlier loss could show up here as a second login.
            QCOMPARE(levers().count(REQ_LOGIN), 1);
        }
        QVERIFY(hall().switchboard().isOnline(id));
        QCOMPARE(belongings(client), before);
    }

    void anUnansweredLoginIsRepeated()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        levers().ignore(REQ_LOGIN, 14);
        QVERIFY(interrupt(client));
        // The first login goes out with the new line and a repeat follows each timeOut, so numbers
        // 1 to 14 are ignored and number 15 leaves after about 14 * timeOut. The last interval
        // lets its answer arrive.
        pass(15 * timeOut);
        QCOMPARE(levers().count(REQ_LOGIN), 15);
        // One link validation against fifteen logins: the repeats use the same line instead of
        // opening a new one.
        QCOMPARE(levers().count(MSG_LINK_VALIDATION), 1);
        QVERIFY(hall().switchboard().isOnline(id));
        QVERIFY(!client.sees("ok_btn"));
    }

    void anIdleLobbyAsksNothing()
    {
        TestClient client(hall());
        client.reachLobby();
        pass(1s);
        // What the lobby asks for while it opens is not the subject, so the record is cleared
        // after the first second.
        levers().forgetRequests();
        pass(5min);
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 0);
    }

    void aRefusedLoginLeadsToTheButtons()
    {
        TestClient client(hall());
        // The token expires only after a successful login, so it is the login after the cut that
        // meets the refusal.
        levers().expireToken(client.logIn());
        QVERIFY(interrupt(client));
        QVERIFY(client.reads(client.app().texts().getServerError(MsgResult::USERID_ERROR)));
        client.shot("reconnect-refused");
        // The refused token has to be gone from the storage, or the client would go on offering
        // it.
        QCOMPARE(tokenOf(client), "");
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void aLoginRefusedInWordsLeadsToTheButtons_data()
    {
        QTest::addColumn<bool>("hangsUp");
        QTest::newRow("the line stays") << false;
        QTest::newRow("the line is closed") << true;
    }

    void aLoginRefusedInWordsLeadsToTheButtons()
    {
        QFETCH(bool, hangsUp);
        const QString words = "Maintenance until six";
        TestClient client(hall());
        client.reachLobby();
        levers().answerWithError(REQ_LOGIN, words);
        if (hangsUp)
            levers().hangUpAfter(REQ_LOGIN);
        QVERIFY(interrupt(client));
        pass(50s);
        // Unlike a login without an answer, one refused in words must not be repeated at every
        // timeout. Two are allowed, which leaves room for one more attempt when the hall hangs up.
        QVERIFY(levers().count(REQ_LOGIN) <= 2);
        // Each refused login may have brought its own box with the same words, so they are closed
        // until none is left.
        while (client.box() == words)
            QVERIFY(client.click("ok_btn"));
        // The guest button needs a login as well, which would get the same error if the lever were
        // still set.
        levers().release(REQ_LOGIN);
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void newsDuringTheLoginLeaveHimWhereHeIs()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        sitAtATable(client);
        // Opens a gap between the new line and the answer to the login. The announcement below
        // falls into these 5 s and must not be taken for a refusal of the login, although it comes
        // as MSG_SERVER_ERROR.
        levers().delay(REQ_LOGIN, 5s);
        QVERIFY(interrupt(client));
        client.receive(MSG_SERVER_ERROR, hall::Notices::errorMessage("A tournament begins at eight."));
        pass(10s);
        QCOMPARE(client.scene(), "BareTable");
        QVERIFY(hall().switchboard().isOnline(id));
    }

    void aSlowLoginLeavesHimWhereHeIs()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        levers().delay(REQ_LOGIN, 20s);
        QVERIFY(interrupt(client));
        pass(20s);
        QVERIFY(hall().switchboard().isOnline(id));
        // A second validation would mean that the client had lost patience and opened another line
        // while the answer was still on its way.
        QCOMPARE(levers().count(MSG_LINK_VALIDATION), 1);
    }

    void anAnswerWithoutAPlayerLeavesHimAsHeWas()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        const QString token = tokenOf(client);
        // Only the result is set. The absent id, name, gold and token must not be copied over the
        // player's values as zeros and empty strings.
        kyd_login_cmd_pb::LoginResp isIn;
        isIn.set_result(MsgResult::LOGIN_OK);
        levers().answerWith(REQ_LOGIN, ACK_LOGIN, isIn);
        QVERIFY(interrupt(client));
        const Account &player = client.app().getGameUser().account();
        QCOMPARE(player.uid, id);
        QCOMPARE(player.name, hall().accounts().find(id)->name);
        QCOMPARE(player.gold, hall::Accounts::startingGold);
        QCOMPARE(tokenOf(client), token);
    }

    void whoIsToComeAnewLogsInAgain()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        levers().forgetLogins();
        // Handed straight to the client, as the hall has just forgotten its logins. The connection
        // stays up, so the new login has to be prompted by the message and not by a reconnection.
        client.receive(MSG_SERVER_ERROR, hall::Notices::errorMessage({}, hall::Notices::BackToLobby));
        QVERIFY(passUntil([&] { return hall().switchboard().isOnline(id); }, 2s));
        QCOMPARE(client.scene(), lobby);

        sitAtATable(client); // where he is wanted again at once
        hall().notices().error(id, {}, hall::Notices::BackToLobby);
        settle();
        QCOMPARE(client.scene(), lobby);
    }

    void anAnswerWithoutATokenLeavesThePlayerHis()
    {
        TestClient client(hall());
        kyd_login_cmd_pb::LoginResp answer;
        answer.set_result(MsgResult::LOGIN_OK);
        answer.set_userid(client.logIn());
        const QString token = tokenOf(client);
        // The same player has to come first, because the other round clears the token. The id
        // grows by !isSamePlayer: by 0 in the first round, which keeps the token, and by 1 in the
        // second, which drops it.
        for (const bool isSamePlayer : {true, false}) {
            answer.set_userid(answer.userid() + !isSamePlayer);
            levers().answerWith(REQ_LOGIN, ACK_LOGIN, answer);
            QVERIFY(interrupt(client));
            QCOMPARE(tokenOf(client), isSamePlayer ? token : "");
        }
    }

    void theWayBackIsOfferedToWhoSitsInARoom_data()
    {
        QTest::addColumn<qint64>("game");
        QTest::addColumn<bool>("isOffered");
        QTest::newRow("in a room") << qint64(SubGameConfig::GAME_ID) << true;
        QTest::newRow("0 for none") << qint64(0) << false;
        QTest::newRow("-1 for none") << qint64(-1) << false;
    }

    void theWayBackIsOfferedToWhoSitsInARoom()
    {
        QFETCH(qint64, game);
        QFETCH(bool, isOffered);
        TestClient client(hall());
        kyd_login_cmd_pb::LoginResp answer;
        answer.set_result(MsgResult::LOGIN_OK);
        answer.set_userid(client.reachLobby());
        answer.mutable_playerinfo()->set_gameid(game);
        levers().answerWith(REQ_LOGIN, ACK_LOGIN, answer);
        QVERIFY(interrupt(client));
        // Where no way back is offered, the expected text is empty, so a box with any other
        // message fails the test too.
        QCOMPARE(client.box(), isOffered ? client.app().texts().text("club_in_other_table_tips") : QString());
    }

    // The rows describe a login answer that arrives unasked when the player is already in. It
    // replaces his token only if it succeeded, names him and carries a token; each of the last
    // three rows breaks one of these conditions.
    void theLatestTokenOfThePlayerIsKept_data()
    {
        QTest::addColumn<int>("result");
        QTest::addColumn<bool>("isHis");
        QTest::addColumn<QString>("token");
        QTest::addColumn<bool>("isKept");
        QTest::newRow("he had asked twice") << int(MsgResult::LOGIN_OK) << true << "later" << true;
        QTest::newRow("without a token") << int(MsgResult::LOGIN_OK) << true << "" << false;
        QTest::newRow("refused") << int(MsgResult::CMD_EXE_FAILED) << true << "later" << false;
        QTest::newRow("somebody else's") << int(MsgResult::LOGIN_OK) << false << "later" << false;
    }

    void theLatestTokenOfThePlayerIsKept()
    {
        QFETCH(int, result);
        QFETCH(bool, isHis);
        QFETCH(QString, token);
        QFETCH(bool, isKept);
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        sitAtATable(client);
        levers().ignore(MSG_REQUEST_START_GAME);
        QVERIFY(interrupt(client));
        // Read after the reconnection, since that login may have brought a new token, and it is
        // the current one that the pushed answer might replace.
        const QString before = tokenOf(client);

        kyd_login_cmd_pb::LoginResp answer;
        answer.set_result(result);
        answer.set_userid(isHis ? id : id + 1);
        answer.set_usertoken(token.toStdString());
        hall().notices().push(id, ACK_LOGIN, answer);
        settle();
        // The second cut makes the client log in with whatever token it holds, and the hall sees
        // it as the principal: "later" in the first row, the earlier token in the others.
        QVERIFY(interrupt(client));
        QCOMPARE(levers().last<LoginReq>(REQ_LOGIN).principal().c_str(), isKept ? token : before);
    }

    void aRepeatedLoginMayBeAnsweredByItsResultAlone()
    {
        TestClient client(hall());
        kyd_login_cmd_pb::LoginResp isIn;
        isIn.set_result(MsgResult::LOGIN_OK);
        // The player is already in the lobby, and an answer without his id must not be read as the
        // login of somebody else, which would take him out of it.
        hall().notices().push(client.reachLobby(), ACK_LOGIN, isIn);
        settle();
        QCOMPARE(client.scene(), lobby);
    }

    void theTableIsAskedForUntilItIsAnswered()
    {
        TestClient client(hall());
        client.logIn();
        sitAtATable(client);
        levers().ignore(MSG_REQUEST_START_GAME);
        QVERIFY(interrupt(client));
        // One request follows the reconnection and a second comes after one timeOut, hence 2. The
        // third is the first to be answered, so the count then stays at 3 however long the test
        // waits.
        pass(timeOut);
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 2);
        QCOMPARE(levers().lastFrame(MSG_REQUEST_START_GAME).gameId, GAME_ID);
        const auto request = levers().last<ReqStartGame>(MSG_REQUEST_START_GAME);
        // The text form lists the fields that are set, so an additional or a dropped field fails
        // here as well as a changed value.
        QCOMPARE(request.ShortDebugString(), R"(gametype: 1 roomid: 2002 psw: "1" supportReadyBeforePlaying: 2)");

        levers().answerWith(MSG_REQUEST_START_GAME, ACK_ENTER_TABLE, StartGameMsgAck());
        pass(3 * timeOut);
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 3);
    }

    void aBusyServerLeadsFromTheTableToTheLobby()
    {
        TestClient client(hall());
        client.logIn();
        sitAtATable(client);
        levers().sayBusy(MSG_REQUEST_START_GAME, 1);
        QVERIFY(interrupt(client));
        // A busy answer ends the asking for a table: the count below is still 1 after two
        // timeouts, whereas the login is tried again.
        pass(2 * timeOut);
        // The back key must not close the message, since only its button leads on to the lobby.
        client.pressBack();
        QVERIFY(client.reads("Server Busy"));
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 1);
        QVERIFY(client.click("ok_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void aBusyServerIsAskedForTheLoginAgain()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        // The first two logins are turned away and the third, after about two timeouts, gets in.
        // The message may stand only once meanwhile and has to vanish without a click.
        levers().sayBusy(REQ_LOGIN, 2);
        QVERIFY(interrupt(client));
        pass(timeOut);
        QCOMPARE(client.texts().count("Server Busy"), 1);
        pass(timeOut);
        QVERIFY(hall().switchboard().isOnline(id));
        QVERIFY(!client.reads("Server Busy"));
    }

    void aBusyAnswerForSomebodyElseIsPassedOn()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        int passedOn = 0;
        client.app().events().registEventListener(EventLobby::EVENT_LOBBY_SERVER_BUSY.name, this,
                                                  [&](const std::any &) { ++passedOn; });
        // The client handles this command itself and turns it into the event above. A listener
        // registered for it must not be called, so this one fails the test if it is.
        client.app().getNetManager().registerMsgListener(MSG_LOGIC_SERVER_FAKE_DEATH,
                                                         [](const Frame &) { QFAIL("the command is reserved"); });
        hall().notices().push(id, MSG_LOGIC_SERVER_FAKE_DEATH);
        settle();
        QCOMPARE(passedOn, 1);
    }

    void aSecondDeviceThrowsTheFirstOutForGood()
    {
        // The shared device id makes both clients log in to the same account, which the comparison
        // of the ids confirms.
        TestClient first(hall(), {.deviceId = "shared"});
        TestClient second(hall(), {.deviceId = "shared"});
        const hall::UserId id = first.logIn();
        QCOMPARE(second.logIn(), id);
        const QString thrownOut = "Account login in other places, you have been offline";
        QVERIFY(first.reads(thrownOut));
        first.shot("logged-in-elsewhere");

        // The cut hits both clients. The first gets a line again, or interrupt would fail, but
        // must not log in on it, as that would throw out the second in turn.
        QVERIFY(interrupt(first));
        pass(2min);
        QCOMPARE(levers().count(REQ_LOGIN), 1); // the second one's
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 0);

        QVERIFY(first.click("ok_btn"));
        pass(2 * timeOut);
        QCOMPARE(first.scene(), "LoginPart");
        QCOMPARE(levers().count(REQ_LOGIN), 1);
        QVERIFY(!second.reads(thrownOut));

        QVERIFY(first.click("guest_btn")); // when he asks for it, he is in again and kept in
        QVERIFY(interrupt(first));
        QVERIFY(hall().switchboard().isOnline(id));
    }

    void whoIsThrownOutEndsAtTheLoginAlsoIfTheSceneChanges()
    {
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        sitAtATable(client);
        hall().notices().push(id, MSG_GAME_OTHERLOGIN_ACK);
        settle();
        // Leaves the table before the message is confirmed. That would normally end in the lobby,
        // but being thrown out has to win over the change of scene.
        client.app().exitSubGame();
        pass(1ms);
        QCOMPARE(client.scene(), "LoginPart");
        QVERIFY(client.reads(client.app().texts().text("other_login_tips")));
    }

    void theLineListIsTheFallbackAndOutlastsBadOnes()
    {
        hall::Hall other;
        TestClient client(hall());
        const hall::UserId id = client.logIn();
        // The middle line is the only usable one and names the second hall. The unreadable line
        // before it must not spoil the list.
        sendLines(id, "nonsense\n127.0.0.1 " + QByteArray::number(other.port()) + " 0\n");
        sendLines(id, "");
        // Port 99999 is above the highest possible one, 65535, and the two bytes after it are not
        // valid UTF-8. Neither this list nor the empty one may displace the good line.
        sendLines(id, "127.0.0.1 99999 0\n\xff\xfe");

        // With its own hall refusing, the client can only come back through the line from the
        // list, so interrupt succeeds only if that was kept.
        levers().refuseConnections();
        QVERIFY(interrupt(client));
        QCOMPARE(other.levers().count(REQ_LOGIN), 1);
    }

    void theLogGoesToTheHallWhenAskedForAndHoldsNoToken()
    {
        TestClient client(hall());
        QLoggingCategory::setFilterRules("velkora.*=true");
        Log::start(client.dataFolder());
        // A failed QVERIFY returns from the test at once, and the guard stops the log on that way
        // out too.
        const auto stopLog = qScopeGuard(Log::stop);
        const hall::UserId id = client.logIn();
        QVERIFY(interrupt(client));

        hall().notices().askForLog(id);
        const auto &upload = hall().logUploads().last(); // the hall takes only a signed, whole gzip file
        QVERIFY(waitFor([&] { return upload.has_value(); }));
        QCOMPARE(upload->userId, id);
        QCOMPARE(upload->remark, "客户端主动日志上报");
        QVERIFY(upload->text.contains("logged in as " + QByteArray::number(id)));
        // Checked with all velkora categories switched on and after two logins, so the more
        // talkative messages are covered as well.
        QVERIFY(!upload->text.contains(hall().accounts().find(id)->token.toUtf8()));
    }
};

QTEST_MAIN(ReconnectTest)
#include "ReconnectTest.moc"
