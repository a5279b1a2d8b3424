#include "screens/login/SilenceWatch.h"

#include "model/games/SubGameConfig.h"
#include "net/EnterSubGame.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

using namespace SocketConfig;

namespace {

constexpr Milliseconds patience = 60s;
constexpr Milliseconds lastPatience = 25s;

} // namespace

SilenceWatch::SilenceWatch(PartBase *owner) : PartBase(owner)
{
    listen(EventLobby::EVENT_LOBBY_SEAT_DENIED, &SilenceWatch::comeAnew);
}

void SilenceWatch::onActivate()
{
    SocketManager &net = app().getNetManager();
    connect(&net, &SocketManager::frameReceived, whileActive(), [this](const Frame &frame) {
        if (isSignOfLife(frame.command))
            startAnew();
    });
    for (const auto overdue : {&TimeoutManager::timedOut, &TimeoutManager::givenUp})
        connect(&net.getTimeoutManager(), overdue, whileActive(), [this] { awaitSignOfLife(); });
    connect(&app(), &MyApp::sceneEntered, whileActive(), [this] { startAnew(); });
    startAnew();
}

void SilenceWatch::onDeactivate()
{
    m_patience.stop();
}

/// In the lobby each service may have forgotten him by itself, and only an answer about his seat proves anything. At a
/// table all does that comes, but for texts: a gateway may send them to anybody.
bool SilenceWatch::isSignOfLife(CommandId command) const
{
    if (app().isInLobby())
        return command == MSG_REQUEST_START_GAME_ACK || command == MSG_LOGIC_SERVER_FAKE_DEATH;
    return command != MSG_SERVER_ERROR && command != MSG_GAME_SEND_SCROLL_MES;
}

/// At a table something must come without a request, too: somebody acts there, or loses his turn, every 30 s.
void SilenceWatch::startAnew()
{
    m_patience.stop();
    if (!app().isInLobby())
        awaitSignOfLife();
}

void SilenceWatch::awaitSignOfLife()
{
    if (!m_patience.isRunning())
        m_patience.once(patience, [this] { askForSeat(); });
}

/// Whoever is known gets an answer to this one, wherever he is.
void SilenceWatch::askForSeat()
{
    EnterSubGame(app().getNetManager(), SubGameConfig::GAME_ID).sendReconnectReq();
    m_patience.once(lastPatience, [this] { comeAnew(); });
}

/// Without a connection he is on his way back already, or the application is in the background.
void SilenceWatch::comeAnew()
{
    if (app().getNetManager().isConnect())
        app().getNetManager().reconnect();
}
