/*
 * Logs the player in and sends him on to the lobby. On activation and on each new connection
 * checkAccount() looks for a usable token: with one it sends a login, without one it shows the
 * buttons. Every login leaves through requestLogin(), which counts it in m_unanswered, and
 * onLoginAck() takes it off again. A good answer fills the account and opens the lobby; a bad one
 * lets the token rest. While m_tokenRests runs, usableToken() is empty, which keeps automatic
 * logins away and the buttons in reach.
 */
#include "screens/login/LoginPart.h"

#include "device/NativeBridge.h"
#include "device/audio/AudioManager.h"
#include "device/social/SocialNetwork.h"
#include "device/social/VoiceChat.h"
#include "device/storage/StorageModule.h"
#include "kyd_data_center_message.pb.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_login_cmd.pb.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"
#include "shell/services/CrashReport.h"

using namespace SocketConfig;
using kyd_data_center_message_pb::FirstBindAgentPushMsg;
using kyd_login_cmd_pb::LoginResp;

namespace {

constexpr int silentRetries = 3;
constexpr int mostHangUps = 4;
constexpr Milliseconds tokenRest = 60s;
constexpr Milliseconds longestAbsence = 1h;

} // namespace

LoginPart::LoginPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Login/LoginScene", Place::Scene);
    listen<LoginResp>(ACK_LOGIN, &LoginPart::onLoginAck);
    listen<kyd_game_message_pb::ErrorMsg>(MSG_SERVER_ERROR, &LoginPart::onServerErrorMsg);
    listen<FirstBindAgentPushMsg>(FIRST_BIND_AGENT_PUSH_MSG, &LoginPart::onFirstBindAgentPushMsg);
    expectAnswer(REQ_LOGIN, {ACK_LOGIN}, Wait::WithSpinner);
}

QString LoginPart::version() const
{
    return QString("%1(%2)").arg(app().appVersion(), APP_CHANNEL_NAME);
}

void LoginPart::backEvent()
{
    showTips({.info_txt = text("is_exit_game_tips"), .left_click = [this] { app().endToScript(); }});
}

bool LoginPart::getAgreement() const
{
    return app().settings().value(enUserData::AGREEMENT).toBool();
}

void LoginPart::setAgreement(bool bAgree)
{
    app().settings().setValue(enUserData::AGREEMENT, bAgree);
    app().settings().flush();
}

void LoginPart::onGuestLoginClick()
{
    click();
    requestLogin(LoginType::Guest, app().bridge().getDeviceInfo().imei);
}

void LoginPart::onSocialLoginClick()
{
    click();
    // Nothing may put him into his old account meanwhile, nor a late answer.
    m_tokenRests.once(longestAbsence, [] {});
    // At 0, onLoginAck() drops whatever still comes in for a request sent before this press.
    m_unanswered = 0;
    app().social().login(whileActive(), [this](const SocialLogin &outcome) {
        if (outcome.succeeded())
            return requestLogin(LoginType::Social, outcome.userId, outcome.token);
        // The hour gives way to the usual rest of 60 seconds, after which the stored token may be
        // tried. No request was sent on this path, so none has erased it.
        restToken([this] { tryAgain(); });
        qCInfo(lcLogin) << "social login failed, type" << outcome.type;
        if (!outcome.errorMsg.isEmpty())
            tellAtLogin(app(), outcome.errorMsg);
        else
            tellAtLogin(app(),
                        text(outcome.result == SocialLogin::Result::Refused ? "login_refused" : "login_cancelled"));
    });
}

void LoginPart::prepare(const std::any &)
{
    setLoginBtnState(usableToken().isEmpty());
}

void LoginPart::onActivate()
{
    // The count of time-outs is not set back here, and a rest that is running goes on.
    m_unanswered = m_hangUps = 0;
    app().bridge().changeActivityOrientation(Orientation::Portrait);
    app().stayConnectedInBackground(); // the social network's app comes to the front
    connect(&app(), &MyApp::socketCheckOk, whileActive(), [this] { onNewConnection(); });
    // A connection that was ready before the line above gave a signal nobody heard, so the account
    // is checked at once.
    checkAccount();
}

void LoginPart::onReqTimeout(CommandId)
{
    if (!app().getNetManager().isConnect())
        return; // the player is told of that already, and the next connection checks the account
    // The player has had his explanation, so this time-out is neither announced nor counted.
    if (wasToldWhy())
        return;

    const bool canRetry = !usableToken().isEmpty(); // else he has to press again
    // The counts 1 to 3 lead to a quiet retry or a toast, and the fourth opens the box. So does
    // each later one, as the count is not set back.
    if (++m_reqTimeoutCount > silentRetries) {
        m_timeoutBox = showTips({.info_txt = text("net_error"),
                                 .mid_btn_text = canRetry ? text("try_again") : QString(),
                                 .mid_click = [this] { checkAccount(); },
                                 .disableBackEvent = true});
    } else if (canRetry) {
        checkAccount();
    } else {
        tellAtLogin(app(), text("net_error"));
    }
}

void LoginPart::onNewConnection()
{
    // Requests left over from the old connection mean that it closed without answering them. The
    // fourth such connection in a row brings the count to 4 and rests the token; one that left
    // nothing open sets it back to 0. The open requests are forgotten, since their answers can't
    // arrive on the new connection.
    m_hangUps = std::exchange(m_unanswered, 0) > 0 ? m_hangUps + 1 : 0;
    if (m_hangUps >= mostHangUps)
        restToken([this] { tryAgain(); });
    // If the token has just been put to rest, this sends nothing and leaves the buttons shown.
    checkAccount();
}

void LoginPart::checkAccount()
{
    // The box may still be open when a new connection brings the check. The QPointer is null once
    // the box has been destroyed.
    if (m_timeoutBox)
        m_timeoutBox->deactivate();
    const QString token = usableToken();
    setLoginBtnState(token.isEmpty());
    if (!token.isEmpty())
        requestLogin(LoginType::Token, token);
}

QString LoginPart::usableToken() const
{
    // Resting only hides the token; it stays in the storage and can be used again afterwards.
    return m_tokenRests.isRunning() ? QString() : storedToken(app());
}

/// Sent again on each new connection, it would only be refused again, and he could press neither button.
void LoginPart::restToken(Timer::Action then)
{
    m_tokenRests.once(tokenRest, std::move(then));
    setLoginBtnState(true);
}

/// Nobody has said that the token is bad.
void LoginPart::tryAgain()
{
    // The rest may end after the screen has closed or while the line is down. In the second case
    // onNewConnection() makes the check later.
    if (isActivate() && app().getNetManager().isConnect())
        checkAccount();
}

void LoginPart::setLoginBtnState(bool shown)
{
    // The exchange yields the former state, so QML hears of real changes only.
    if (std::exchange(m_buttonsShown, shown) != shown)
        emit buttonsShownChanged();
}

void LoginPart::requestLogin(LoginType type, const QString &principal, const QString &thirdPartyPrincipal)
{
    qCInfo(lcLogin) << "login of type" << int(type);
    app().getAudioModule().StopMusic();
    kyd_login_cmd_pb::LoginReq request = loginRequest(app(), type, principal);
    request.set_equipmentname(app().bridge().getDeviceInfo().deviceName.toStdString());
    if (!thirdPartyPrincipal.isEmpty())
        request.set_thirdpartyprincipal(thirdPartyPrincipal.toStdString());
    // Only a request that went out counts. Otherwise the next connection would take it for a
    // hang-up.
    if (sendProtoMsg(request, REQ_LOGIN, LOBBY_GAME_ID))
        ++m_unanswered;
    if (type != LoginType::Token) // who asks for another account must not land in the stored one after a time-out
        app().getStorageModule().setString(enUserData::ASSETS_TOKEN, "");
}

void LoginPart::onLoginAck(const LoginResp &answer)
{
    app().hideLoading();
    ++app().switches().LOGIN_FLAG;
    // The count is tested before it is lowered, so it can't fall below 0.
    if (m_unanswered == 0 || isForAnother(ACK_LOGIN))
        return; // a late one for the player who has logged out since
    --m_unanswered;

    if (answer.result() != MsgResult::LOGIN_OK) {
        qCInfo(lcLogin) << "login refused:" << answer.result();
        tellAtLogin(app(), app().texts().getServerError(int(answer.result())));
        // The empty action means that nothing is sent when the 60 seconds are over. A new
        // connection after that does try a stored token again.
        return restToken([] {});
    }
    // A rest still running could otherwise end in another login after this one has succeeded.
    m_tokenRests.stop();
    // The order matters: acceptLogin() sets the uid that announcePlayer() reads, and loginOver()
    // leaves for the lobby once the record is filled.
    acceptLogin(app(), answer);
    fillAccount(answer);
    rememberRegion(answer);
    announcePlayer();
    loginOver(answer);
}

/// Words refuse a login that waits. If they were about something else, its answer still lets him in.
void LoginPart::onServerErrorMsg(const kyd_game_message_pb::ErrorMsg &error)
{
    const bool isWaiting = app().getNetManager().getTimeoutManager().isWaiting(REQ_LOGIN);
    if (isWaiting && ErrorTypeDef(error.errortype()) == ErrorTypeDef::E_SHOWMSG)
        restToken([this] { tryAgain(); });
}

void LoginPart::onFirstBindAgentPushMsg(const FirstBindAgentPushMsg &push)
{
    app().getGameUser().update([&push](Account &account) { account.recommenderId = push.recommenderid(); });
}

void LoginPart::fillAccount(const LoginResp &answer)
{
    app().getGameUser().update([&answer](Account &account) {
        account.addressCode = int(answer.addresscode());
        account.defaultCode = int(answer.defaultcode());
        account.phoneNumber = QString::fromStdString(answer.playerinfo().mobilephone());
        account.isMobilePhoneLogin = answer.ismobilephonelogin() != 0;
        account.isModifiedName = answer.ismodifiedname() != 0;
        // Only 1 counts here, whereas the two flags above take anything but 0.
        account.firstLogin = answer.firstlogin() == 1;
        account.GUIDE_NEED = answer.guidestatus() < GUIDE_FINISH_STATUS;
        account.brokenMoney = answer.brokenmoney();
        account.coupon = answer.coupon();
        account.luckyStar = answer.luckystar();
        account.agentFlag = int(answer.playerinfo().agentflag());
        if (account.recommenderId == 0) // an agent that was pushed ahead of the answer is the newer one
            account.recommenderId = answer.playerinfo().recommenderid();
    });
}

void LoginPart::rememberRegion(const LoginResp &answer)
{
    // A code of 0 leaves the one from an earlier login in the settings.
    if (answer.addresscode() != 0)
        app().settings().setValue(enUserData::ADDRESS_CODE, int(answer.addresscode()));
    GameUser &user = app().getGameUser();
    user.setHistoryAdress(user.getAdressCode());
}

/// Tells the crash reporter and the phone's voice service who is playing.
void LoginPart::announcePlayer()
{
    const QString userId = QString::number(app().getGameUser().uid());
    app().crashReport().setCrashUserId(userId);
    app().bridge().startRegisterXGPush(userId);
    // For uid 42 the account is the lobby's id followed by _42. The returned code is only logged,
    // so a failure doesn't hold up the login.
    const int code = app().bridge().voice().setAppInfo(QString::number(LOBBY_GAME_ID) + '_' + userId);
    qCInfo(lcLogin) << "voice account:" << code;
}

void LoginPart::loginOver(const LoginResp &answer)
{
    app().startReconnectPart(); // it outlives this screen, and takes the line list
    sendProtoMsg(kyd_gameconfig_pb::QueryGameIplistReq(), MSG_GET_IP_LIST_CONFIG_REQ, GAME_ID);

    LobbyData lobby;
    // With 0 or a negative id there is no room to return to, and the reconnect fields keep their
    // defaults.
    if (answer.playerinfo().gameid() > 0) {
        lobby.reconnect_flag = GameId(answer.playerinfo().gameid());
        lobby.reconnect_roomtype = int(answer.playerinfo().roomtype());
    }
    app().enterLobby(lobby);
}
