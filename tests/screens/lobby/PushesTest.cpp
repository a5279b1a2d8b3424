#include "Heard.h"
#include "device/NativeBridge.h"
#include "device/social/ChatApp.h"
#include "kyd_cc_adapter_message.pb.h"
#include "kyd_data_center_message.pb.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/Log.h"
#include "model/WholeFile.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "model/setup/HttpConfig.h"
#include "protocol/MsgDef.h"
#include "protocol/SocketConfig.h"
#include "screens/lobby/BroadcastPart.h"
#include "screens/lobby/LobbyWeb.h"
#include "screens/lobby/MatchRecommendDelegate.h"
#include "screens/lobby/PlatformLobbyPart.h"
#include "shell/PartConfig.h"
#include "shell/Stage.h"
#include "shell/View.h"
#include "shell/services/RedPointCenter.h"
#include "shell/services/ShareCache.h"
#include "support/ScreenTest.h"

#include <QLoggingCategory>
#include <QQuickItem>

using namespace SocketConfig;
using hall::WebPaths::goods;

/// What the servers tell a player who stands in the lobby.
class PushesTest : public ScreenTest {
    Q_OBJECT

    const Account &account() { return m_client->app().getGameUser().account(); }
    Marquee &marquee() { return *m_client->part<BroadcastPart>()->marquee(); }

    void push(CommandId command, const hall::Message &message)
    {
        hall().notices().push(m_id, command, message);
        settle();
    }
    void pushConfig(int type, const QStringList &texts)
    {
        kyd_gameconfig_pb::GetGameConfigRsp config;
        config.set_type(type);
        for (const QString &text : texts)
            config.add_msg(text.toStdString());
        push(MSG_GET_GAME_CONFIG_RSP, config);
    }
    void pushAgent(int agent)
    {
        kyd_data_center_message_pb::FirstBindAgentPushMsg binding;
        binding.set_recommenderid(agent);
        push(FIRST_BIND_AGENT_PUSH_MSG, binding);
    }
    void announce(const QString &text, int loops = 1)
    {
        hall().notices().marquee(m_id, text, loops);
        settle();
    }

    std::unique_ptr<TestClient> m_client;
    quint32 m_id = 0;

private slots:
    void init()
    {
        ScreenTest::init();
        m_client = std::make_unique<TestClient>(hall());
        m_client->app().partConfig().add<PartBase>("EnterSubGamePart");
        m_id = m_client->reachLobby();
        QVERIFY(waitFor([this] { return account().purchaseGoldData.has_value(); }));
    }
    void cleanup()
    {
        m_client.reset();
        ScreenTest::cleanup();
    }

    void noticesRunInTurnForATimeThatGoesWithTheirLength()
    {
        const std::pair<QString, Milliseconds> notices[] = {
            {"Welcome!", 8s}, {"Welcome!!", 8300ms}, {"", 8s}, {"नमस्ते दोस्त", 9200ms}, {"🂡🂡🂡🂡🂡🂡🂡🂡🂡", 8300ms}};
        QVERIFY(!m_client->sees("bc_panel"));
        for (const auto &[text, time] : notices)
            announce(text);
        for (const auto &[text, time] : notices) {
            pass(time - 1ms);
            QVERIFY(m_client->sees("bc_panel"));
            QCOMPARE(m_client->textOf("msg_text"), text);
            pass(1ms);
        }
        QVERIFY(!m_client->sees("bc_panel"));
    }

    void aTextColourOutlastsItsNoticeAndHidesTheBell()
    {
        announce("Hi", 2);
        QVERIFY(m_client->sees("bc_panel/bell"));
        QVERIFY(QMetaObject::invokeMethod(m_client->part<BroadcastPart>()->view(), "setTextDefColor",
                                          Q_ARG(QColor, QColor(Qt::red))));
        pass(8s);
        QCOMPARE(m_client->item("msg_text")->property("color").value<QColor>(), QColor(Qt::red));
        QVERIFY(m_client->sees("msg_text") && !m_client->sees("bc_panel/bell"));
    }

    void eachRunStartsAtTheRightEdge()
    {
        m_client->app().stage().setMotion(1);
        announce("Hi", 2);
        QVERIFY(waitFor([this] { return m_client->sees("msg_text"); }));
        const QQuickItem *words = m_client->item("msg_text");
        QVERIFY(waitFor([words] { return words->x() < words->parentItem()->width() - 40; }));
        Clock::advance(8s);
        QCOMPARE(words->x(), words->parentItem()->width());
    }

    void aNoticeRepeatsAsAskedWithinBounds_data()
    {
        QTest::addColumn<int>("loops");
        QTest::addColumn<int>("runs");
        QTest::newRow("negative") << -1 << 0;
        QTest::newRow("none") << 0 << 0;
        QTest::newRow("three") << 3 << 3;
        QTest::newRow("endless") << std::numeric_limits<int>::max() << 101;
    }
    void aNoticeRepeatsAsAskedWithinBounds()
    {
        QFETCH(int, loops);
        QFETCH(int, runs);
        announce("Hi", loops);
        int seen = 0;
        for (; marquee().isRunning(); ++seen)
            pass(8s);
        QCOMPARE(seen, runs);
    }

    void theOldestWaitingNoticeGivesWay()
    {
        announce("running");
        announce("oldest");
        announce("newest", Marquee::MAX_CACHE);
        QCOMPARE(marquee().text(), "running");
        pass(8s);
        QCOMPARE(marquee().text(), "newest");
    }

    void aNoticeForTheTableIsDropped()
    {
        kyd_gameconfig_pb::ScrollMsg notice;
        notice.set_loopnum(1);
        hall().switchboard().send(m_id, MSG_GAME_SEND_SCROLL_MES, SubGameConfig::GAME_ID, notice);
        QVERIFY(!m_client->sees("bc_panel"));
    }

    void balancesAreStoredAndAReminderIsShown()
    {
        kyd_game_message_pb::UpdatePlayerPropertyMsg update;
        update.set_gold(11);
        update.set_bluediamond(12);
        update.set_brokenmoney(13);
        for (const int type : {1, 2, 3}) {
            auto &content = *update.add_content();
            content.set_type(type);
            content.set_value(type * 100);
        }
        push(MsgDef::MSG_GAME_UPDATE_PLAYER_PROPERTY, update);
        const Account &now = account();
        QCOMPARE(QList({now.gold, now.blueDiamond, now.brokenMoney, now.luckyStar, now.coupon}),
                 QList<qint64>({11, 12, 13, 100, 200}));
        QVERIFY(!m_client->sees("LBTipsLayer"));

        hall().notices().balance(m_id, "A gift for you");
        QVERIFY(m_client->reads("A gift for you"));
    }

    void aLoginElsewhereEndsThisOne()
    {
        TestClient other(hall(), {.deviceId = m_client->app().bridge().getDeviceInfo().imei});
        QCOMPARE(other.logIn(), m_id);
        QVERIFY(waitFor([this] { return m_client->reads("Account login in other places"); }));
        m_client->pressBack();
        QVERIFY(m_client->click("ok_btn"));
        QCOMPARE(m_client->scene(), "LoginPart");
        pass(30s);
        QVERIFY(!other.sees("LBTipsLayer"));
    }

    void onlyARoomOfTheCardGameIsEntered_data()
    {
        constexpr qint64 game = SubGameConfig::GAME_ID;
        QTest::addColumn<int>("result");
        QTest::addColumn<qint64>("gameId"); // -1: none is sent
        QTest::addColumn<int>("entries");
        QTest::addColumn<bool>("complains");
        QTest::newRow("seated") << 0 << game << 1 << false;
        QTest::newRow("no room") << 0 << 0LL << 0 << false;
        QTest::newRow("failed") << 1 << game << 0 << true;
        QTest::newRow("no game") << 0 << -1LL << 0 << false;
        QTest::newRow("unknown game") << 0 << 77LL << 0 << true;
        QTest::newRow("beyond 32 bits") << 0 << game + (1LL << 32) << 0 << true;
    }
    void onlyARoomOfTheCardGameIsEntered()
    {
        QFETCH(int, result);
        QFETCH(qint64, gameId);
        const Heard reconnects(*m_client, EventLobby::EVENT_LOBBY_RECONNECT_SUBGAME);
        kyd_roomProxy_pb::CheckPlayerRoomRsp room;
        room.set_result(result);
        if (gameId >= 0)
            room.set_gameid(gameId);
        push(MSG_EXIST_ROOM_PUSH_ACK, room);
        QTEST(reconnects.count(), "entries");
        QTEST(m_client->reads("Network Errors"), "complains");
    }

    void theGoodsAreFetchedAgainForANewAgent()
    {
        QCOMPARE(hall().webLevers().last(goods).query, QVariantMap({{"gid", "526080"},
                                                                    {"uid", QString::number(m_id)},
                                                                    {"version", "2"},
                                                                    {"type", "6"},
                                                                    {"channel_id", "220266496"},
                                                                    {"system", "1"}}));
        hall().webLevers().replyWith(goods, {.body = R"({"err_code":0,"list":[7]})"});
        pushAgent(5);
        pushAgent(5);
        QVERIFY(m_client->awaitWebReplies());
        QCOMPARE(hall().webLevers().count(goods), 2);
        QCOMPARE(account().purchaseGoldData, QJsonArray{7});

        int agent = 5;
        for (const char *body : {"<html>", R"({"err_code":3,"list":[]})", R"({"list":[]})", R"({"err_code":0})"}) {
            hall().webLevers().replyWith(goods, {.body = body});
            pushAgent(++agent);
            QVERIFY(m_client->awaitWebReplies());
            QCOMPARE(account().purchaseGoldData, QJsonArray{7});
        }
    }

    void purchasesMoveOnlyToAPlainHost()
    {
        const auto base = [this] { return m_client->app().httpConfig().url(HttpConfig::PURCHASECONFIG); };
        for (const QStringList &texts : {QStringList(), {"only one"}, {"", "me@evil.example/"}}) {
            QVERIFY(m_client->awaitWebReplies()); // a newer request for the goods ends the one before
            for (const int type : {4, 7, 8, 9, 99})
                pushConfig(type, texts);
            QCOMPARE(base(), hall().webAddress());
        }
        QVERIFY(m_client->awaitWebReplies());
        QCOMPARE(hall().webLevers().count(goods), 4);

        pushConfig(HjLobbyPart::PurchaseHost, {"", "127.0.0.1:1"});
        QCOMPARE(base(), "https://127.0.0.1:1");
    }

    void theNoticeRequestWaitsUnderTheSpinner()
    {
        m_client->part<PlatformLobbyPart>()->gongGaoConfigReq();
        QVERIFY(m_client->sees("LBLoadingLayer"));
        QCOMPARE(hall().levers().last<kyd_gameconfig_pb::GetGameConfigReq>(MSG_GET_GAME_CONFIG_REQ).type(), 7);
        pushConfig(HjLobbyPart::NoticeConfig, {});
        QVERIFY(!m_client->sees("LBLoadingLayer"));
    }

    void aShareReplySharesThePoster()
    {
        const QString file = m_client->dataFolder() + "/share_lobby.jpg";
        pushConfig(HjLobbyPart::ShareToChat, {});
        pass(900ms);
        pushConfig(HjLobbyPart::ShareToFriends, {}); // takes the place of the first
        pass(900ms);
        QVERIFY(m_client->app().bridge().chatApp().getShareType().isEmpty());
        pass(100ms);
        QVERIFY(!QImage(file).isNull());
        QVERIFY(!m_client->app().bridge().chatApp().getShareType().isEmpty());
    }

    void onlyTheShareOfARedPacketIsRemembered()
    {
        MyApp &app = m_client->app();
        app.bridge().chatApp().shareToWxCirleOfFriend({});
        QVERIFY(!app.getShareRedPacketState());
        app.bridge().chatApp().shareRedPacketToWxCirleOfFriend({});
        QVERIFY(app.getShareRedPacketState());
    }

    void aCachedRedPacketKeepsNothingOfTheOneBefore()
    {
        ShareCache &cache = m_client->app().shareCache();
        cache.setRedPacket({{"packetId", 1}, {"shareCode", "old"}});
        cache.setRedPacket({{"packetId", 2}, {"playerName", "Asha"}, {"token", "secret"}});
        QCOMPARE(cache.getRedPacket(), (QVariantMap{{"packetId", 2}, {"playerName", "Asha"}}));
        cache.clearRedPacket();
        QVERIFY(cache.getRedPacket().isEmpty());
    }

    void onlyAGoodRecommendationIsHandedOn()
    {
        QList<QJsonObject> shown;
        const MatchRecommendDelegate delegate(*m_client->app().getCurrentPart(),
                                              [&shown](const QJsonObject &info) { shown << info; });
        for (const auto &[status, body] : {std::pair{500, R"({"id":1})"}, {200, "<html>"}, {200, R"({"id":3})"}}) {
            hall().webLevers().replyWith("/match/recommend", {.status = status, .body = body});
            delegate.requestRecommendInfo();
            QVERIFY(m_client->awaitWebReplies());
        }
        QCOMPARE(shown, (QList{QJsonObject{{"id", 3}}}));
    }

    void shareListsAndWeatherGoIntoTheAccount()
    {
        hall::WebLevers &web = hall().webLevers();
        web.replyWith("/qrcode/qrcodeconfig", {.body = R"({"code":0,"data":[{"channel_id":18939904,"imgurl":"q"}]})"});
        web.replyWith("/imgconfig/shareconfig", {.body = R"({"code":0,"data":["p"]})"});
        web.replyWith("/v3/weather/weatherInfo", {.body = R"({"status":"1"})"});
        for (const auto request :
             {LobbyWeb::requestShareQrConfig, LobbyWeb::requestSharePhotoUrl, LobbyWeb::getWeatherInfo})
            request(*m_client->app().getCurrentPart());

        QVERIFY(m_client->awaitWebReplies());
        QCOMPARE(account().shareQrConfig.value("18939904"), "q");
        QCOMPARE(account().sharePhotoUrl, QJsonValue(QJsonArray{"p"}));
        QVERIFY(account().weatherData);
        QVERIFY(web.last("/qrcode/qrcodeconfig").body.contains(hall().deployment().shareConfigSign.toUtf8()));

        web.replyWith("/share/info", {.body = R"({"code":0,"gold":5})"});
        int reward = 0;
        LobbyWeb::requestShareConfig(*m_client->app().getCurrentPart(),
                                     [&](const QJsonObject &reply) { reward = reply["gold"].toInt(); });
        QVERIFY(m_client->awaitWebReplies());
        QCOMPARE(reward, 5);
        QCOMPARE(web.last("/share/info").body, web.last("/qrcode/qrcodeconfig").body);
    }

    void badgesAreRaisedClearedAndGoAtLogout()
    {
        GameUser &user = m_client->app().getGameUser();
        hall().notices().redPoint(m_id, hall::Notices::Feedback, 5);
        hall().notices().redPoint(m_id, hall::Notices::Mail, 2);
        settle();
        QCOMPARE(user.getRedPointNumber(RED_TYPE::FEEDBACK), 1);

        kyd_cc_adapter_message_pb::PushAllRedPointMsg unknown;
        for (int type = 0; type < 10'000; ++type)
            unknown.add_pushredpointmsg()->set_redpointtype(4 + type);
        push(SERVER_PUSH_RED_POINT_CMD, unknown);
        QCOMPARE(account().redPoints.size(), 2);

        hall().levers().delay(CLOSE_RED_POINT_REQ_CMD, 1s);
        m_client->app().redPoints().sendCloseRedPointReq(RED_TYPE::FEEDBACK, LOBBY_GAME_ID);
        QVERIFY(m_client->sees("LBLoadingLayer"));
        pass(1s);
        QVERIFY(!m_client->sees("LBLoadingLayer"));
        QCOMPARE(user.getRedPointNumber(RED_TYPE::FEEDBACK), 0);
        QCOMPARE(user.getRedPointNumber(RED_TYPE::MAIL_BOX), 1);

        m_client->app().logoutAccount();
        QCOMPARE(user.getRedPointNumber(RED_TYPE::MAIL_BOX), 0);
        QVERIFY(!account().purchaseGoldData);
    }

    void theWebViewKeyWordIsKeptAndNeverLogged()
    {
        QLoggingCategory::setFilterRules("velkora.*=true");
        Log::start(m_client->dataFolder());
        kyd_game_message_pb::PostMessageMsgAck post;
        for (const auto &[operation, word] : {std::pair(102, "secret word"), std::pair(101, "secret, but no key")}) {
            post.set_opertaionid(operation);
            post.set_nickname(word);
            push(MsgDef::MSG_POST_USER_INFO_ACK, post);
        }
        const QString log = Log::filePath();
        Log::stop();

        QCOMPARE(m_client->app().getKeyWordForWebViewXor(), "secret word");
        const QByteArray lines = readWholeFile(log);
        QVERIFY(lines.contains("operation 102") && !lines.contains("secret"));
    }
};

QTEST_MAIN(PushesTest)
#include "PushesTest.moc"
