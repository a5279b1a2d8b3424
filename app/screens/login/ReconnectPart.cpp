#include "screens/login/ReconnectPart.h"

#include "device/storage/StorageModule.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_login_cmd.pb.h"
#include "model/account/GameUser.h"
#include "model/setup/Deployment.h"
#include "model/texts/LangUtil.h"
#include "net/EnterSubGame.h"
#include "net/HttpManager.h"
#include "net/SocketManager.h"
#include "protocol/LineList.h"
#include "protocol/Messages.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableOperations.h"
#include "screens/login/SilenceWatch.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "shell/services/CrashReport.h"
#include "shell/shop/ShopManager.h"

using namespace SocketConfig;
using kyd_game_message_pb::PlayerGameOpertaion;
using kyd_game_message_pb::StartGameMsgAck;
using kyd_gameconfig_pb::QueryGameIplistRsp;
using kyd_login_cmd_pb::LoginResp;

namespace {

constexpr char uploadRemark[] = "客户端主动日志上报"; // "a log sent by the client": the log server files it by this

} // namespace

ReconnectPart::ReconnectPart(PartBase *owner) : PartBase(owner), m_silenceWatch(new SilenceWatch(this))
{
    listen<LoginResp>(ACK_LOGIN, &ReconnectPart::ackHjLogin);
    listen<StartGameMsgAck>(MSG_REQUEST_START_GAME_ACK, &ReconnectPart::ackStartGame);
    listen<StartGameMsgAck>(ACK_ENTER_TABLE, &ReconnectPart::ackStartGame);
    listen(MSG_LOGIC_SERVER_FAKE_DEATH, &ReconnectPart::ackServerError);
    listen(MSG_GAME_OTHERLOGIN_ACK, &ReconnectPart::onOtherLogin);
    listen<QueryGameIplistRsp>(MSG_GET_IP_LIST_CONFIG_RSP, &ReconnectPart::msgGetIpListConfigRsp);
    listen(NOTIF_LOG_UPLOAD, &ReconnectPart::onUploadFile);

    expectAnswer(REQ_LOGIN, {ACK_LOGIN}, Wait::Quietly);
    expectAnswer(MSG_REQUEST_START_GAME, {MSG_REQUEST_START_GAME_ACK, MSG_LOGIC_SERVER_FAKE_DEATH, ACK_ENTER_TABLE},
                 Wait::Quietly);
}

void ReconnectPart::onActivate()
{
    m_lastLeave.reset();
    m_seatedIn = 0;
    setStutas(CONNECTED);

    SocketManager &net = app().getNetManager();
    net.reserveCommands({ACK_LOGIN, MSG_LOGIC_SERVER_FAKE_DEATH}, this);
    connect(&net, &SocketManager::frameSent, whileActive(), [this](const Frame &frame) { onSent(frame); });
    connect(&app(), &MyApp::socketCheckOk, whileActive(), [this] { onSocketCheckOk(); });
    connect(&app(), &MyApp::sceneEntered, whileActive(), [this] { onSetCurrentScene(); });
}

void ReconnectPart::onDeactivate()
{
    m_pause.stop();
}

/// A refusal of the table in words counts when it comes twice in a row: the first may have been about something else.
void ReconnectPart::onReqTimeout(CommandId request)
{
    if (m_status == WAIT_HJ_LOGIN && request == REQ_LOGIN)
        wasToldWhy() ? logInAnew(storedToken(app())) : requestHjLogin();
    else if (m_status == WAIT_SUB_GAME && request == MSG_REQUEST_START_GAME)
        m_pause.once(std::exchange(m_tableRefused, wasToldWhy()) ? pauseAfterWords() : 0s, [this] {
            if (m_status == WAIT_SUB_GAME)
                requestStartGame();
        });
}

void ReconnectPart::onSent(const Frame &frame)
{
    if (frame.command != MSG_GAME_OPERATION)
        return;
    const auto operation = parseBody<PlayerGameOpertaion>(frame);
    if (operation && operation->opid() == TableOperations::GAME_OPERATION_PLAYER_LEFT_TABLE)
        m_lastLeave = frame;
}

void ReconnectPart::setStutas(STATUS_RECONNECT status)
{
    qCInfo(lcLogin) << "reconnect status" << int(m_status) << "->" << int(status);
    m_status = status;
    if (status == CONNECTED || status == WAIT_SUB_GAME)
        m_silenceWatch->activate();
    else
        m_silenceWatch->deactivate();
}

void ReconnectPart::onSocketCheckOk()
{
    if (m_status == DISCONNECT)
        return;
    const bool wasRefused = app().getNetManager().getTimeoutManager().wasToldWhy(m_loginAskedAt);
    if (m_status == WAIT_HJ_LOGIN && wasRefused) // in words, and then the server has hung up
        return logInAnew(storedToken(app()));
    setStutas(WAIT_HJ_LOGIN);
    requestHjLogin();
}

void ReconnectPart::requestHjLogin()
{
    m_loginAskedAt = Clock::now();
    sendProtoMsg(loginRequest(app(), LoginType::Token, storedToken(app())), REQ_LOGIN, LOBBY_GAME_ID);
}

void ReconnectPart::ackHjLogin(const LoginResp &answer)
{
    const bool isIn = answer.result() == MsgResult::LOGIN_OK;
    const bool isHis = answer.userid() == app().getGameUser().uid();
    if (m_status != WAIT_HJ_LOGIN) {
        if (isIn && isHis)
            keepToken(app(), answer); // he had asked twice, and the first answer's token may be void by now
        else if (isIn && answer.userid() != 0 && m_status == CONNECTED)
            logInAnew(QString::fromStdString(answer.usertoken())); // of two logins, the connection is the later one's
        return;
    }
    if (!isIn)
        return returnLoginScene(app().texts().getServerError(int(answer.result())));

    if (m_busyBox)
        m_busyBox->deactivate();
    if (answer.userid() != 0) // the result alone says no more than that he is in
        acceptLogin(app(), answer);
    SocketManager &net = app().getNetManager();
    net.sendHeartbeat([&net, now = Clock::now()] { net.getTimeoutManager().forgetOwed(now); });
    sendEvent(EventLobby::EVENT_LOBBY_GOLD_UPDATE);
    app().crashReport().setCrashKeyAndValue("uid", QString::number(app().getGameUser().uid()));
    m_tableRefused = false;
    m_seatedIn = GameId(std::max<qint64>(answer.playerinfo().gameid(), 0)); // some servers say -1 for no room
    requestStartGame();
    settleSeat();
    sendEvent(EventLobby::EVENT_LOBBY_LOGGED_IN_AGAIN);
}

/// Nobody stays in the lobby while he still sits in a room and doesn't know.
void ReconnectPart::settleSeat()
{
    if (m_seatedIn == 0 || !app().isInLobby())
        return;
    if (!m_lastLeave)
        return sendEvent(EventLobby::EVENT_LOBBY_STILL_SEATED, m_seatedIn);

    // He has quit, but on a lost connection, or before the login, the server didn't hear of it.
    const Frame leave = *m_lastLeave;
    app().getNetManager().sendMsg(leave.body, leave.command, leave.gameId);
}

/// The login screen takes over, with that token and its buttons.
void ReconnectPart::logInAnew(const QString &token)
{
    app().shop().billing().cancelPay();
    app().getGameUser().clear();
    app().getStorageModule().setString(enUserData::ASSETS_TOKEN, token);
    app().run();
}

/// Asks for the table that is on the screen. In the lobby there is nothing left to wait for.
void ReconnectPart::requestStartGame()
{
    if (app().isInLobby())
        return setStutas(CONNECTED);

    setStutas(WAIT_SUB_GAME);
    EnterSubGame(app().getNetManager(), GAME_ID).sendReconnectReq();
}

void ReconnectPart::ackStartGame(const StartGameMsgAck &answer)
{
    if (m_status == WAIT_SUB_GAME)
        setStutas(CONNECTED); // the table reads the answer, which he may have quit without
    else if (answer.result() != MsgResult::SIT_DOWN_OK)
        m_lastLeave.reset(); // requests are answered in order: the server has had it
}

void ReconnectPart::ackServerError()
{
    if (m_status != WAIT_HJ_LOGIN && m_status != WAIT_SUB_GAME)
        return sendEvent(EventLobby::EVENT_LOBBY_SERVER_BUSY);

    // The table is given up, but not the login: without it the lobby would get no answer either.
    if (m_status == WAIT_SUB_GAME)
        setStutas(CONNECTED);
    if (isOpen(m_busyBox))
        return;
    m_busyBox = showTips(
        {.info_txt = text("server_is_busy"), .mid_click = [this] { returnHjLobbyScene(); }, .disableBackEvent = true});
    if (!m_busyBox)
        returnHjLobbyScene();
}

/// The scene tells the player, with a box that leads to the login screen.
void ReconnectPart::onOtherLogin()
{
    setStutas(DISCONNECT);
}

void ReconnectPart::onSetCurrentScene()
{
    if (m_status == DISCONNECT) // that box has gone with its scene, and the new one is of no use without a login
        schedulerFuncOnce(0ms, [this] { returnLoginScene(text("other_login_tips")); });
}

void ReconnectPart::msgGetIpListConfigRsp(const QueryGameIplistRsp &answer)
{
    const Deployment &deployment = app().deployment();
    app().getNetManager().processIpPortList(
        LineList::unmask(QByteArray::fromStdString(answer.ipportlist()), deployment.lineMask1, deployment.lineMask2));
}

void ReconnectPart::onUploadFile()
{
    app().http().UpLoadLogFile(quint32(app().getGameUser().uid()), uploadRemark);
}

void ReconnectPart::returnHjLobbyScene()
{
    if (app().isInLobby())
        return;
    app().exitSubGame(SUB_GAME_EXIT_TYPE::RETURN_LOBBY);
    if (m_status == CONNECTED) // otherwise the login will tell
        settleSeat();
}

void ReconnectPart::returnLoginScene(const QString &reason)
{
    app().exitSubGame(SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT);
    tellAtLogin(app(), reason);
}
