#include "shell/services/ConnectionWatch.h"

#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/games/LobbyRoomConfig.h"
#include "net/SocketManager.h"
#include "net/TimeoutManager.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcWatch, "velkora.app.connection")

using kyd_game_message_pb::ErrorMsg;

ConnectionWatch::ConnectionWatch(PartBase *root) : PartBase(root)
{
    listen<ErrorMsg>(SocketConfig::MSG_SERVER_ERROR, &ConnectionWatch::onServerErrorMsg);
    connect(&app(), &MyApp::clicked, this, [this](const QString &screen) {
        if (screen != "LBTipsLayer") // where he has only read them
            m_wordsRead.stop();
    });
    SocketManager &net = app().getNetManager();
    connect(&net, &SocketManager::onNotify, this, &ConnectionWatch::onNotify);
    connect(&net.getTimeoutManager(), &TimeoutManager::timedOut, this, &ConnectionWatch::onTimedOut);
    connect(&net.getTimeoutManager(), &TimeoutManager::spinnerWanted, this,
            [this](bool wanted) { setShown(m_requestSpinner, "LBLoadingPart", wanted); });
}

void ConnectionWatch::start(const QList<ServerEntry> &servers)
{
    setShown(m_connectSpinner, "LBLoadingPart", true);
    SocketManager &net = app().getNetManager();
    if (app().switches().ISAPPSTORE)
        net.setHeartSeconds(SocketManager::APP_STORE_HEART_SECONDS);
    net.startNetwork(servers);
}

void ConnectionWatch::onEnterBackground()
{
    qCInfo(lcWatch, "APP_ENTER_BACKGROUND_EVENT");
    if (app().switches().IOS_BACK_DELAY)
        return;
    app().getNetManager().disconnectFromServer();
    m_closedForBackground = true;
}

void ConnectionWatch::onEnterForeground()
{
    qCInfo(lcWatch, "APP_ENTER_FOREGROUND_EVENT");
    if (!std::exchange(m_closedForBackground, false))
        return;
    if (m_updateStarted)
        app().getNetManager().reconnect(); // as after any loss
    else
        connectAgain();
}

void ConnectionWatch::connectAgain()
{
    setShown(m_connectSpinner, "LBLoadingPart", true);
    app().getNetManager().connectToServer();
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
        emit app().socketCheckOk();
    else
        app().rootPart().openPart("UpdatePart"); // it leads on to the login
}

void ConnectionWatch::showFailure()
{
    // Not the scene's: it is the only way on, whatever becomes of the screen under it. But a developer who has just
    // picked the servers may go back to pick others.
    m_failureBox = openPart("LBTipsPart", Tips{.info_txt = text("connection_failure"),
                                               .mid_btn_text = text("try_again"),
                                               .mid_click = [this] { connectAgain(); },
                                               .disableBackEvent = m_updateStarted || !app().switches().pickServers});
}

void ConnectionWatch::onTimedOut(CommandId request)
{
    if (app().switches().ENV_VALUE == int(Environment::Test) && !wasToldWhy())
        app().showToast(text("time_out") + ":0x" + QString::number(request, 16));
}

void ConnectionWatch::onServerErrorMsg(const ErrorMsg &error)
{
    const QString message = QString::fromStdString(error.errormsg()).left(longestNotice);
    qCInfo(lcWatch) << "server error of type" << error.errortype() << message.left(longestInLog);

    const auto type = ErrorTypeDef(error.errortype());
    if (type == ErrorTypeDef::E_RECONNECT)
        return comeAnew();
    if (type != ErrorTypeDef::E_SHOWMSG)
        return;
    app().getNetManager().getTimeoutManager().onWords();
    const bool isRepeated = std::exchange(m_lastWords, message) == message && m_wordsRead.isRunning();
    m_wordsRead.once(2min, [] {});
    if (isRepeated && app().isInLobby())
        return; // a page has only asked anew
    if (app().getGameUser().uid() == 0)
        app().showTips({.info_txt = message}, this); // the scenes before the lobby may pass before he has read it
    else
        (app().getCurrentPart() ? *app().getCurrentPart() : *this).showServerError(message);
}

/// The server may not know him any more: only a new connection brings a login. But one that answers each question so
/// would never let him do anything in the lobby.
void ConnectionWatch::comeAnew()
{
    if (app().isInLobby()) {
        if (m_cameAnew.isRunning())
            return;
        m_cameAnew.once(2min, [] {});
    }
    if (app().getGameUser().uid() != 0) {
        kyd_game_message_pb::PlayerGameOpertaion leave;
        leave.set_opid(LobbyRoomConfig::GAME_OPERATION_PLAYER_LEFT_TABLE);
        sendProtoMsg(leave, SocketConfig::MSG_GAME_OPERATION, LOBBY_GAME_ID);
        app().getNetManager().refreshSeq();
        app().enterLobby();
    }
    app().getNetManager().reconnect();
}

void ConnectionWatch::setShown(QPointer<PartBase> &overlay, const char *partId, bool shown)
{
    if (shown && !isOpen(overlay))
        overlay = openPart(partId);
    else if (!shown && isOpen(overlay))
        overlay->deactivate();
}
