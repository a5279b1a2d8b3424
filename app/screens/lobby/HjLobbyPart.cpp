/*
 * Turns the server's pushes and answers into account changes, events, tips and shop requests.
 * onActivate brings the device back to the lobby's settings, starts the music, sends the
 * CheckUidInGray question and has the shop fetch its purchase config. Configs of all kinds are
 * asked for through sendGetConfigReq and come back in onGetConfigRsp, where the type in the answer
 * decides what is done. Account data is changed through GameUser::update.
 */
#include "screens/lobby/HjLobbyPart.h"

#include "device/NativeBridge.h"
#include "device/audio/AudioManager.h"
#include "device/social/VoiceChat.h"
#include "kyd_data_center_message.pb.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/games/SubGameConfig.h"
#include "model/setup/AnalyticsEventConfig.h"
#include "model/setup/HttpConfig.h"
#include "protocol/MsgDef.h"
#include "protocol/SocketConfig.h"
#include "screens/lobby/LBWebViewPart.h"
#include "screens/lobby/LobbyShare.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "shell/View.h"
#include "shell/shop/ShopManager.h"

#include <QLoggingCategory>

using namespace EventLobby;
using namespace kyd_gameconfig_pb;
using namespace SocketConfig;
using kyd_data_center_message_pb::FirstBindAgentPushMsg;
using kyd_game_message_pb::PostMessageMsgAck;
using kyd_game_message_pb::UpdatePlayerPropertyMsg;
using kyd_roomProxy_pb::CheckPlayerRoomRsp;

namespace {

Q_LOGGING_CATEGORY(lcLobby, "velkora.lobby")

constexpr Milliseconds musicDelay = 200ms;
constexpr auto inputHeightKey = "fixInputHeight";
constexpr qreal inputShareOfScreen = 5.0 / 12;

// The numbers are the server's content types; Coupon is 2. Other types are passed over.
enum ContentType { LuckyStar = 1, Coupon };

} // namespace

HjLobbyPart::HjLobbyPart(PartBase *owner) : PartBase(owner)
{
    listen<UpdatePlayerPropertyMsg>(MsgDef::MSG_GAME_UPDATE_PLAYER_PROPERTY, &HjLobbyPart::onUpdatePlayerPropertyAck);
    listen<CheckPlayerRoomRsp>(MSG_EXIST_ROOM_PUSH_ACK, &HjLobbyPart::onPlayerInRoomMsg);
    listen(MsgDef::MSG_GAME_OTHERLOGIN_ACK, &HjLobbyPart::onOtherLogin);
    listen<FirstBindAgentPushMsg>(FIRST_BIND_AGENT_PUSH_MSG, &HjLobbyPart::onFirstBindAgentPushMsg);
    listen<CheckUidInGrayRsp>(CHECK_UID_IN_GRAY_RSP, &HjLobbyPart::onCheckUidInGrayRsp);
    listen<GetGameConfigRsp>(MSG_GET_GAME_CONFIG_RSP, &HjLobbyPart::onGetConfigRsp);
    listen<PostMessageMsgAck>(MsgDef::MSG_POST_USER_INFO_ACK, &HjLobbyPart::onPostUserInfoAck);
}

// Defined where the message types are complete, as the unique_ptr member needs the whole type to
// delete it.
HjLobbyPart::~HjLobbyPart() = default;

void HjLobbyPart::sendGetConfigReq(ConfigType type)
{
    GetGameConfigReq request;
    request.set_type(type);
    sendProtoMsg(request, MSG_GET_GAME_CONFIG_REQ, LOBBY_GAME_ID);
}

void HjLobbyPart::gongGaoConfigReq()
{
    // Taken away again by the NoticeConfig answer in onGetConfigRsp.
    app().showLoading();
    sendGetConfigReq(NoticeConfig);
}

void HjLobbyPart::reportGameLogin(GameId gameId)
{
    app().bridge().analyticsEvent(AnalyticsEventConfig::GAME_LOGIN_SUCCESS, {{"gameid", gameId}, {"num", 1}});
}

void HjLobbyPart::onActivate()
{
    resetDevice();
    app().getAudioModule().StopMusic();
    schedulerFuncOnce(musicDelay, [this] { app().getAudioModule().playMusic(Music::Lobby); });

    sendProtoMsg(CheckUidInGrayReq(), CHECK_UID_IN_GRAY_REQ, LOBBY_GAME_ID);
    app().shop().requestPurchaseConfig(); // now, so that the shop never waits for a slow network
    app().shop().resume();
}

void HjLobbyPart::returnToRoom(qint64 gameId)
{
    if (gameId < 1)
        return; // he sits in no room
    // The range is checked before the cast: 4294967301 would otherwise shrink to 5 and could open
    // another game.
    if (std::in_range<int>(gameId) && SubGameConfig::getGameDataByGameId(int(gameId)))
        sendEvent(EVENT_LOBBY_RECONNECT_SUBGAME, ReconnectConf{.subGameId = GameId(gameId), .noLoading = true});
    else
        showToast(text("net_error"));
}

/// Undoes what a table may have set.
void HjLobbyPart::resetDevice()
{
    app().stayConnectedInBackground();
    NativeBridge &bridge = app().bridge();
    bridge.changeActivityOrientation(Orientation::Portrait);
    bridge.resetGPS();
    bridge.voice().setMode(VoiceChat::Mode::RealTime);

    // Worked out once and then kept: a stored height other than 0 isn't touched. A view 1000 high
    // gives 417, as the share is rounded up.
    if (app().settings().value(inputHeightKey).toInt() == 0)
        app().settings().setValue(inputHeightKey, qCeil(view()->height() * inputShareOfScreen));
}

void HjLobbyPart::onUpdatePlayerPropertyAck(const UpdatePlayerPropertyMsg &update)
{
    app().getGameUser().update([&update](Account &account) {
        // The message carries whole amounts, which replace the old values; star and coupon keep
        // theirs if content doesn't name them.
        account.blueDiamond = update.bluediamond();
        account.gold = update.gold();
        account.brokenMoney = update.brokenmoney();
        for (const auto &content : update.content()) {
            if (content.type() == LuckyStar)
                account.luckyStar = content.value();
            else if (content.type() == Coupon)
                account.coupon = content.value();
        }
    });
    // Sent after the update, so that whoever listens reads the new amounts.
    sendEvent(EVENT_LOBBY_GOLD_UPDATE);
    if (!update.remindmsg().empty())
        showTips(QString::fromStdString(update.remindmsg()));
}

void HjLobbyPart::onPlayerInRoomMsg(const CheckPlayerRoomRsp &room)
{
    // A result of 0 only says that the question was answered; the game id decides whether there is
    // a room.
    if (room.result() == 0)
        returnToRoom(room.gameid());
    else
        showToast(text("net_error"));
}

void HjLobbyPart::onOtherLogin()
{
    // With the back event disabled, the button is the way out, and it logs the account out.
    showTips({.info_txt = text("other_login_tips"),
              .mid_click = [this] { app().exitSubGame(SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT); },
              .disableBackEvent = true});
}

void HjLobbyPart::onFirstBindAgentPushMsg(const FirstBindAgentPushMsg &push)
{
    GameUser &user = app().getGameUser();
    // A repeated push changes nothing and spares the shop another price request.
    if (push.recommenderid() == user.account().recommenderId)
        return;
    user.update([&push](Account &account) { account.recommenderId = push.recommenderid(); });
    app().shop().requestPurchaseConfig(); // an agent's players have prices of their own
}

void HjLobbyPart::onCheckUidInGrayRsp(const CheckUidInGrayRsp &answer)
{
    // Keeps a copy, since the message belongs to the caller; a later answer replaces the earlier
    // one.
    m_checkUidInGrayRsp = std::make_unique<CheckUidInGrayRsp>(answer);
}

void HjLobbyPart::onGetConfigRsp(const GetGameConfigRsp &config)
{
    // The address is the second text; with fewer than two it is empty rather than a read past the
    // end.
    const QString address = config.msg_size() > 1 ? QString::fromStdString(config.msg(1)) : QString();
    switch (config.type()) {
    case AgentPage:
        // The page may be missing or refuse to activate; the address is loaded only once it is up.
        if (auto *page = getPart<LBWebViewPart>("LBWebViewPart"); page && page->activate())
            page->loadURL(address);
        break;
    case ShareToChat:
    case ShareToFriends:
        unScheduler(m_share); // several at once are one
        m_share = shareLobbyPicture(*this);
        break;
    case NoticeConfig:
        app().hideLoading();
        break;
    case PurchaseHost:
        if (!app().httpConfig().setPurchaseHost(address))
            qCInfo(lcLobby, "the purchase host stays: the server named no plain host");
        // Asked for whether or not the host was taken; a refused one leaves the old host in use.
        app().shop().requestPurchaseConfig();
        break;
    case AgentCheckAddress:
        m_agentCheckAddress = address;
        break;
    }
}

void HjLobbyPart::onPostUserInfoAck(const PostMessageMsgAck &post)
{
    app().processMsgPostUserInfoAck(post);
}
