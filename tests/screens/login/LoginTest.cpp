#include "StandIns.h"
#include "device/NativeBridge.h"
#include "device/social/SocialNetwork.h"
#include "device/storage/StorageModule.h"
#include "kyd_data_center_message.pb.h"
#include "kyd_game_message.pb.h"
#include "kyd_login_cmd.pb.h"
#include "model/Log.h"
#include "model/WholeFile.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "screens/login/LoginPart.h"
#include "shell/PartConfig.h"
#include "support/ScreenTest.h"

#include <QDirIterator>
#include <QLoggingCategory>
#include <QSignalSpy>

using namespace SocketConfig;
using kyd_login_cmd_pb::LoginReq;
using kyd_login_cmd_pb::LoginResp;

namespace {

constexpr Milliseconds timeOut = TimeoutManager::TIMEOUT_SECONDS;
const QString lobby = "PlatformLobbyPart";
const QString maintenance = "Maintenance until six";

QString tokenOf(TestClient &client)
{
    return client.app().getStorageModule().getString(enUserData::ASSETS_TOKEN);
}

/// The screen before the login stays for a moment.
void leaveLaunch(TestClient &client)
{
    QVERIFY(passUntil([&] { return client.scene() != "UpdatePart"; }));
}

void start(TestClient &client)
{
    client.start();
    leaveLaunch(client);
}

void restart(TestClient &client)
{
    client.restart();
    leaveLaunch(client);
}

LoginResp goodAnswer()
{
    LoginResp answer;
    answer.set_result(MsgResult::LOGIN_OK);
    answer.set_userid(77);
    answer.set_usertoken("a-secret-token");
    return answer;
}

/// The player is in the app of the social network, and stays there.
class Absence : public QObject {
    bool eventFilter(QObject *, QEvent *event) override { return event->type() == QEvent::MetaCall; }
};

} // namespace

class LoginTest : public ScreenTest {
    Q_OBJECT

    LoginReq lastLogin() { return hall().levers().last<LoginReq>(REQ_LOGIN); }
    int logins() { return hall().levers().count(REQ_LOGIN); }

    /// Starts a client anew that has been in before, after `misbehave` has pulled the hall's levers.
    void comeBack(TestClient &client, const std::function<void()> &misbehave)
    {
        client.logIn();
        hall().levers().forgetRequests();
        misbehave();
        restart(client);
    }

private slots:
    void ofTwoLoginsTheLaterOneOwnsTheLobby()
    {
        TestClient client(hall());
        start(client);
        hall().levers().freeze();
        QVERIFY(client.click("guest_btn"));
        pass(timeOut + 1s);
        QVERIFY(client.click("social_btn"));
        hall().levers().freeze(false);
        pass(1s);
        QCOMPARE(client.scene(), lobby);
        QCOMPARE(hall().accounts().ids().size(), 2);
        QCOMPARE(hall().switchboard().onlinePlayers(), QList{quint32(client.app().getGameUser().uid())});
    }

    void theDeviceIdIsKeptSecretAndOutlastsTheSettings()
    {
        TestClient client(hall());
        QLoggingCategory::setFilterRules({});
        Log::start(client.dataFolder());
        const quint32 id = client.logIn();
        const QByteArray log = readWholeFile(Log::filePath());
        Log::stop();
        QVERIFY(log.contains("imei") && !log.contains(client.app().bridge().getDeviceInfo().imei.toUtf8()));
        QVERIFY(!QFileInfo(client.dataFolder()).permissions().testAnyFlags(QFile::ExeGroup | QFile::ExeOther));

        client.app().logoutAccount();
        QVERIFY(writeWholeFile(client.dataFolder() + "/settings.ini", "garbage"));
        QCOMPARE(TestClient(hall(), {.dataFolder = client.dataFolder()}).logIn(), id);
    }

    void showsBothWaysInAndWaits_data()
    {
        QTest::addColumn<QString>("language");
        for (const QString &language : LangUtil::shipped())
            QTest::newRow(qPrintable(language)) << language;
    }

    void showsBothWaysInAndWaits()
    {
        QFETCH(QString, language);
        TestClient client(hall(), {.language = language});
        start(client);
        QCOMPARE(client.scene(), "LoginPart");
        QVERIFY(client.sees("social_btn"));
        QVERIFY(client.sees("guest_btn"));
        QCOMPARE(client.textOf("proj_version"), APP_VERSION + QString("(all)"));
        QCOMPARE(logins(), 0);
        client.shot("login-" + language);
    }

    void aGuestGetsInAndIsKnownAtTheNextStart()
    {
        TestClient client(hall(), {.deviceId = "phone-1"});
        start(client);
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
        QCOMPARE(lastLogin().type(), 3);
        QCOMPARE(lastLogin().principal(), "phone-1");
        QCOMPARE(lastLogin().machinecode(), "phone-1");
        QVERIFY(!lastLogin().equipmentname().empty());
        QCOMPARE(lastLogin().ostype(), "windows");

        const hall::Account &account = *hall().accounts().findByIdentity("guest:phone-1");
        QCOMPARE(client.app().getGameUser().name(), account.name);
        QCOMPARE(client.app().getGameUser().gold(), account.gold);
        QCOMPARE(hall().levers().lastFrame(MSG_GET_IP_LIST_CONFIG_REQ).userId, account.id);

        restart(client);
        QCOMPARE(client.scene(), lobby);
        QCOMPARE(logins(), 2);
        QCOMPARE(lastLogin().type(), 2);
        QCOMPARE(lastLogin().principal(), account.token.toStdString());
    }

    void guestsWithoutADeviceIdKeepAnAccountEach()
    {
        TestClient first(hall());
        TestClient second(hall());
        const hall::UserId id = first.logIn();
        QVERIFY(second.logIn() != id);

        first.app().logoutAccount();
        restart(first);
        QVERIFY(first.click("guest_btn"));
        QCOMPARE(first.app().getGameUser().uid(), id);
    }

    void aWrongTokenBringsTheToastAndTheButtons()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().expireToken(client.app().getGameUser().uid()); });
        QVERIFY(client.reads(client.app().texts().getServerError(MsgResult::USERID_ERROR)));
        client.shot("login-refused");
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void whoIsKeptOutMayPressAButton_data()
    {
        QTest::addColumn<QString>("answer");
        QTest::addColumn<bool>("hangsUp");
        QTest::addColumn<int>("tries");
        QTest::newRow("refused, and the line closed") << "code" << true << 1;
        QTest::newRow("refused in words") << "words" << false << 1;
        QTest::newRow("in words, and the line closed") << "words" << true << 1;
        QTest::newRow("hung up on without an answer") << "none" << true << 4;
    }

    void whoIsKeptOutMayPressAButton()
    {
        QFETCH(QString, answer);
        QFETCH(bool, hangsUp);
        QFETCH(int, tries);
        TestClient client(hall());
        comeBack(client, [&] {
            if (answer == "code")
                hall().levers().refuseLogin(MsgResult::USERID_ERROR);
            else if (answer == "words")
                hall().levers().answerWithError(REQ_LOGIN, maintenance);
            else
                hall().levers().ignore(REQ_LOGIN);
            if (hangsUp)
                hall().levers().hangUpAfter(REQ_LOGIN);
        });
        pass(50s);
        QCOMPARE(logins(), tries);
        QCOMPARE(client.box(), answer == "words" ? maintenance : "");
        if (answer == "words")
            QVERIFY(client.click("ok_btn"));
        QCOMPARE(client.box(), "");
        QVERIFY(!client.reads("Network Errors"));

        hall().levers().release(REQ_LOGIN);
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void aRefusedTokenIsTriedAgainAMinuteLater()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().refuseLogin(MsgResult::CMD_EXE_FAILED, 1); });
        pass(1min);
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return client.scene() == lobby; }, 2s));
    }

    void whoWasOnlyHungUpOnIsLetInByItself()
    {
        TestClient client(hall());
        comeBack(client, [&] {
            hall().levers().ignore(REQ_LOGIN, 4);
            hall().levers().hangUpAfter(REQ_LOGIN);
        });
        pass(30s);
        QVERIFY(client.sees("guest_btn"));
        hall().levers().release(REQ_LOGIN);
        QVERIFY(passUntil([&] { return client.scene() == lobby; }, 40s));
    }

    void theButtonsComeBackHoweverOftenHeIsHungUpOn()
    {
        TestClient client(hall());
        comeBack(client, [&] {
            hall().levers().ignore(REQ_LOGIN);
            hall().levers().hangUpAfter(REQ_LOGIN);
        });
        pass(5min);
        hall().levers().release(REQ_LOGIN);
        QVERIFY(passUntil([&] { return client.sees("guest_btn"); }, 10s));
        (void)client.click("LBTipsLayer/ok_btn");
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void whoIsAwayToLogInElsewhereIsNotPutIntoHisOldAccount()
    {
        TestClient client(hall());
        comeBack(client, [&] {
            hall().levers().ignore(REQ_LOGIN, 4);
            hall().levers().hangUpAfter(REQ_LOGIN);
        });
        pass(30s);
        hall().levers().release(REQ_LOGIN);
        hall().levers().forgetRequests();
        Absence absence;
        client.app().social().installEventFilter(&absence);
        QVERIFY(client.click("social_btn"));
        pass(2min);
        hall().levers().closeConnections();
        pass(2min);
        QCOMPARE(client.scene(), "LoginPart");
        QCOMPARE(logins(), 0);
    }

    void aSlowAnswerLetsHimIn_data()
    {
        QTest::addColumn<bool>("readsNews");
        QTest::newRow("nothing else is said") << false;
        QTest::newRow("there is other news") << true;
    }

    void aSlowAnswerLetsHimIn()
    {
        QFETCH(bool, readsNews);
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().delay(REQ_LOGIN, 20s); });
        if (readsNews)
            client.receive(MSG_SERVER_ERROR, hall::Notices::errorMessage("A tournament begins at eight."));
        pass(20s);
        QCOMPARE(client.scene(), lobby);
    }

    void aServerThatWantsHimAnewIsNotFlooded()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().answerWithError(REQ_LOGIN, {}, hall::Notices::BackToLobby); });
        pass(1min);
        QVERIFY2(logins() <= 20, qPrintable(QString::number(logins())));
        hall().levers().release(REQ_LOGIN);
        QVERIFY(passUntil([&] { return client.scene() == lobby || client.click("guest_btn"); }, 10s));
        QCOMPARE(client.scene(), lobby);
    }

    void socialLogin_data()
    {
        QTest::addColumn<QString>("answer");
        QTest::addColumn<QString>("toast");
        QTest::newRow("success") << "success"
                                 << "";
        QTest::newRow("refused") << "refuse"
                                 << "refused";
        QTest::newRow("cancelled") << "cancel"
                                   << "cancelled";
    }

    void socialLogin()
    {
        QFETCH(QString, answer);
        QFETCH(QString, toast);
        TestClient client(hall(), {.social = answer});
        start(client);
        QVERIFY(client.click("social_btn"));
        pass(100ms);
        if (toast.isEmpty()) {
            QCOMPARE(client.scene(), lobby);
            QCOMPARE(lastLogin().type(), 15);
            QVERIFY(!lastLogin().thirdpartyprincipal().empty());
        } else {
            QVERIFY(client.reads(toast));
            QVERIFY(client.sees("guest_btn"));
            QCOMPARE(logins(), 0);
        }
    }

    void theAnswerReachesAccountAndLobbyButNoSecretAFile()
    {
        LoginResp answer = goodAnswer();
        answer.set_headimg("https://127.0.0.1:1/https.png");
        answer.set_defaultcode(1100);
        answer.set_guidestatus(1);
        answer.mutable_playerinfo()->set_mobilephone("5550123456");
        answer.mutable_playerinfo()->set_recommenderid(5);
        answer.mutable_playerinfo()->set_gameid(SubGameConfig::GAME_ID);
        answer.mutable_playerinfo()->set_roomtype(2002);
        hall().levers().answerWith(REQ_LOGIN, ACK_LOGIN, answer);

        TestClient client(hall());
        client.app().partConfig().add<BareLobby>(PartConfig::MainLobby);
        start(client);
        kyd_data_center_message_pb::FirstBindAgentPushMsg push;
        push.set_recommenderid(9);
        client.receive(FIRST_BIND_AGENT_PUSH_MSG, push);
        QVERIFY(client.click("guest_btn"));

        const GameUser &user = client.app().getGameUser();
        QCOMPARE(user.photo(), "https://127.0.0.1:1/https.png");
        QCOMPARE(user.account().recommenderId, 9);
        QCOMPARE(user.getHistoryAdress(), QList<int>{1100});
        QVERIFY(user.account().GUIDE_NEED);
        QCOMPARE(client.part<BareLobby>()->data.reconnect_flag, GameId(SubGameConfig::GAME_ID));
        QCOMPARE(client.part<BareLobby>()->data.reconnect_roomtype, 2002);

        QCOMPARE(tokenOf(client), "a-secret-token");
        for (QDirIterator files(client.dataFolder(), QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
            const QString file = files.next();
            const QByteArray bytes = readWholeFile(file);
            QVERIFY2(!bytes.contains("a-secret-token") && !bytes.contains("5550123456"), qPrintable(file));
        }
    }

    void anAnswerWithFieldsMissingReadsAsDefaults()
    {
        TestClient client(hall());
        client.app().partConfig().add<BareLobby>(PartConfig::MainLobby);
        start(client);
        hall().levers().answerWith(REQ_LOGIN, ACK_LOGIN, LoginResp());
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), "LoginPart");

        LoginResp bare;
        bare.set_result(MsgResult::LOGIN_OK);
        hall().levers().answerWith(REQ_LOGIN, ACK_LOGIN, bare);
        QVERIFY(client.click("guest_btn"));
        QVERIFY(!client.part<BareLobby>()->data.reconnect_flag);
        restart(client);
        QVERIFY(client.sees("guest_btn"));
    }

    void aDamagedAnswerCountsAsNone()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().damageAnswer(REQ_LOGIN, 1); });
        QCOMPARE(client.scene(), "LoginPart");
        pass(timeOut);
        QCOMPARE(client.scene(), lobby);
    }

    void threeTimeOutsRetrySilentlyAndTheFourthAsks()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().ignore(REQ_LOGIN); });
        pass(3 * timeOut + 1s);
        QCOMPARE(logins(), 4);
        QVERIFY(!client.reads("Network Errors"));
        QVERIFY(!client.sees("guest_btn"));
        client.shot("login-waiting");

        pass(3 * timeOut);
        QCOMPARE(logins(), 4);
        client.pressBack();
        QVERIFY(client.reads("Network Errors"));
        client.shot("login-no-answer");

        hall().levers().release(REQ_LOGIN);
        QVERIFY(client.click("ok_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void anUnansweredGuestIsToldAndMayPressAgain()
    {
        hall().levers().ignore(REQ_LOGIN, 1);
        TestClient client(hall());
        start(client);
        QVERIFY(client.click("guest_btn"));
        QVERIFY(client.click("guest_btn")); // lands on the spinner
        QCOMPARE(logins(), 1);
        pass(timeOut);
        QVERIFY(client.reads("Network Errors"));
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void anUnansweredPressDoesNotLeadToTheStoredAccount()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().refuseLogin(MsgResult::CMD_EXE_FAILED, 1); });
        hall().levers().ignore(REQ_LOGIN, 1);
        QVERIFY(client.click("social_btn"));
        pass(timeOut);
        QCOMPARE(client.scene(), "LoginPart");
        QVERIFY(client.click("social_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void theAnswerToAReconnectIsNotTakenForTheNextLogin()
    {
        TestClient client(hall());
        const quint32 before = client.logIn();
        hall().levers().delay(REQ_LOGIN, 2s);
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return logins() == 2; }));
        pass(1s);
        client.app().logoutAccount();
        QVERIFY(client.click("social_btn"));
        QVERIFY(passUntil([&] { return client.scene() == lobby; }));
        QVERIFY(client.app().getGameUser().uid() != before);
    }

    void lateAnswersOpenOneLobbyAndNoneAfterALogout()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().delay(REQ_LOGIN, 2 * timeOut + 1s); });
        QSignalSpy scenes(&client.app(), &MyApp::sceneEntered);
        pass(3 * timeOut + 1s); // three requests, two answers
        QCOMPARE(client.scene(), lobby);
        QCOMPARE(scenes.count(), 1);

        client.app().logoutAccount();
        pass(timeOut);
        QCOMPARE(client.app().switches().LOGIN_FLAG, 2); // the third has come to the login screen
        QCOMPARE(client.scene(), "LoginPart");
        QCOMPARE(tokenOf(client), "");
    }

    void aFreshConnectionAsksAgainAndOpensOneLobby()
    {
        TestClient client(hall());
        comeBack(client, [&] { hall().levers().ignore(REQ_LOGIN, 1); });
        QSignalSpy scenes(&client.app(), &MyApp::sceneEntered);
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return client.scene() == lobby; }, timeOut - 1s));
        pass(2 * timeOut);
        QCOMPARE(logins(), 2);
        QCOMPARE(scenes.count(), 1);
    }

    void neitherAServerErrorNorAnotherListenerHidesTheAnswer()
    {
        TestClient client(hall());
        start(client);
        client.app().getNetManager().registerMsgListener(ACK_LOGIN, [](const Frame &) {});
        kyd_game_message_pb::ErrorMsg error;
        error.set_errortype(int(ErrorTypeDef::E_RECONNECT));
        client.receive(MSG_SERVER_ERROR, error);
        QCOMPARE(client.scene(), "LoginPart");
        QVERIFY(client.click("guest_btn"));
        QCOMPARE(client.scene(), lobby);
    }

    void theBackKeyAsksBeforeQuitting()
    {
        TestClient client(hall());
        start(client);
        QSignalSpy ended(&client.app(), &MyApp::ended);
        client.pressBack();
        QVERIFY(client.reads("Whether to quit the game?"));
        client.shot("login-quit");
        client.pressBack();
        QVERIFY(!client.sees("ok_btn"));
        QCOMPARE(ended.count(), 0);

        client.pressBack();
        QVERIFY(client.click("ok_btn"));
        QCOMPARE(ended.count(), 1);
    }

    void olderLoginTypesGoOutUnderTheirNewNumbers()
    {
        TestClient client(hall());
        for (const auto &[given, sent] : {std::pair{1, 6}, {4, 7}, {11, 13}, {5, 5}, {6, 6}, {12, 12}, {99, 99}})
            QCOMPARE(int(loginRequest(client.app(), LoginType(given), "who").type()), sent);
    }

    void theAgreementOutlastsARestart()
    {
        TestClient client(hall());
        start(client);
        for (const bool agrees : {true, false}) {
            QCOMPARE(client.part<LoginPart>()->getAgreement(), !agrees);
            client.part<LoginPart>()->setAgreement(agrees);
            restart(client);
            QCOMPARE(client.part<LoginPart>()->getAgreement(), agrees);
        }
    }
};

QTEST_MAIN(LoginTest)
#include "LoginTest.moc"
