#include "shell/services/ConnectionWatch.h"

#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/games/LobbyRoomConfig.h"
#include "net/SocketManager.h"
#include "net/TimeoutManager.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcWatch, "velkora.app.connection")

using kyd_game_message_pb::ErrorMsg;

ConnectionWatch::ConnectionWatch(PartBase &root) : m_root(root), m_app(root.app())
{
    SocketManager &net = m_app.getNetManager();
    connect(&net, &SocketManager::onNotify, this, &ConnectionWatch::onNotify);
    connect(&net.getTimeoutManager(), &TimeoutManager::timedOut, this, &ConnectionWatch::onTimedOut);
    connect(&net.getTimeoutManager(), &TimeoutManager::spinnerWanted, this,
            [this](bool wanted) { setShown(m_requestSpinner, "LBLoadingPart", wanted); });
    net.registerMsgListener<ErrorMsg>(
        SocketConfig::MSG_SERVER_ERROR, [this](const ErrorMsg &error, const Frame &) { onServerErrorMsg(error); },
        this);
}

ConnectionWatch::~ConnectionWatch()
{
    m_app.getNetManager().clearMsgListener(this);
}

void ConnectionWatch::start(const QList<ServerEntry> &servers)
{
    setShown(m_connectSpinner, "LBLoadingPart", true);
    SocketManager &net = m_app.getNetManager();
    if (m_app.switches().ISAPPSTORE)
        net.setHeartSeconds(SocketManager::APP_STORE_HEART_SECONDS);
    net.startNetwork(servers);
}

void ConnectionWatch::onEnterBackground()
{
    qCInfo(lcWatch, "APP_ENTER_BACKGROUND_EVENT");
    if (m_app.switches().IOS_BACK_DELAY)
        return;
    m_app.getNetManager().disconnectFromServer();
    m_closedForBackground = true;
}

void ConnectionWatch::onEnterForeground()
{
    qCInfo(lcWatch, "APP_ENTER_FOREGROUND_EVENT");
    if (std::exchange(m_closedForBackground, false))
        connectAgain();
}

void ConnectionWatch::connectAgain()
{
    setShown(m_connectSpinner, "LBLoadingPart", true);
    m_app.getNetManager().connectToServer();
}

void ConnectionWatch::onNotify(NET_STATE state)
{
    if (state == NET_STATE::CONNECT_SUC)
        return; // of no use before the server has confirmed it

    setShown(m_connectSpinner, "LBLoadingPart", false);
    setShown(m_overlay, "LoadingOfflinePart", state == NET_STATE::CONNECT_RECONNECT);
    if (m_failureBox)
        m_failureBox->deactivate();

    if (state == NET_STATE::CONNECT_CHECK_OK)
        onCheckOk();
    else if (state == NET_STATE::CONNECT_FAIL)
        showFailure();
}

void ConnectionWatch::onCheckOk()
{
    if (std::exchange(m_updateStarted, true))
        emit m_app.socketCheckOk();
    else
        m_root.openPart("UpdatePart"); // it leads on to the login
}

void ConnectionWatch::showFailure()
{
    // The root's, not the scene's: it is the only way on, whatever becomes of the screen under it.
    m_failureBox = m_root.openPart("LBTipsPart", Tips{.info_txt = m_root.text("connection_failure"),
                                                      .mid_btn_text = m_root.text("try_again"),
                                                      .mid_click = [this] { connectAgain(); },
                                                      .disableBackEvent = true});
}

void ConnectionWatch::onTimedOut(CommandId request)
{
    if (m_app.switches().ENV_VALUE == int(Environment::Test))
        m_app.showToast(m_root.text("time_out") + ":0x" + QString::number(request, 16));
}

void ConnectionWatch::onServerErrorMsg(const ErrorMsg &error)
{
    const QString message = QString::fromStdString(error.errormsg()).left(longestNotice);
    qCInfo(lcWatch) << "server error of type" << error.errortype() << message;

    const auto type = ErrorTypeDef(error.errortype());
    if (type == ErrorTypeDef::E_SHOWMSG)
        (m_app.getCurrentPart() ? *m_app.getCurrentPart() : m_root).showServerError(message);
    else if (type == ErrorTypeDef::E_RECONNECT && m_app.getGameUser().uid() != 0)
        leaveTable();
    else if (type == ErrorTypeDef::E_RECONNECT)
        emit m_app.socketCheckOk();
}

void ConnectionWatch::leaveTable()
{
    kyd_game_message_pb::PlayerGameOpertaion leave;
    leave.set_opid(LobbyRoomConfig::GAME_OPERATION_PLAYER_LEFT_TABLE);
    m_root.sendProtoMsg(leave, SocketConfig::MSG_GAME_OPERATION, LOBBY_GAME_ID);
    m_app.getNetManager().refreshSeq();
    m_app.enterLobby();
}

void ConnectionWatch::setShown(QPointer<PartBase> &overlay, const char *partId, bool shown)
{
    if (shown && !isOpen(overlay))
        overlay = m_root.openPart(partId);
    else if (!shown && isOpen(overlay))
        overlay->deactivate();
}
