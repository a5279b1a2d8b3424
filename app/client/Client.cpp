#include "client/Client.h"

#include "client/Folders.h"
#include "model/setup/StartOptions.h"
#include "shell/Stage.h"
#include "tools/TestTools.h"
#include "ui/PictureFolder.h"
#include "ui/Ui.h"

#include <QFontDatabase>
#include <QIcon>
#include <QThreadPool>

namespace {

constexpr Milliseconds startIsOver = 1s;

/// Qt's painter shares out each fill of 100 lines or more among the global pool. At a phone's size waking all of its
/// threads costs more than the filling.
void paintOnOneThread()
{
    QThreadPool::globalInstance()->setMaxThreadCount(1);
}

} // namespace

Client::Client(const StartOptions &options, const Deployment &deployment, const MyApp::DeviceMaker &makeDevice)
    : m_app(options, deployment, makeDevice)
{
    static std::once_flag registered;
    std::call_once(registered, registerQmlTypes);
    paintOnOneThread();
    registerParts(m_app.partConfig());
    installUi(m_app.stage().engine(), m_pictures);
    TestTools::install(m_app, options);
    m_app.stage().setIcon(QIcon(PictureFolder::path("appicon.svg")));
    if (options.windowSize.isValid())
        m_app.stage().resize(options.windowSize);
}

bool Client::start()
{
    if (!m_app.startConnectNet())
        return false;
    m_app.stage().show();
    prepareWayToLobby();
    m_idle.once(startIsOver, [this] { prepareWayToTable(); });
    return true;
}

/// While the launch screen shows and the server is called.
void Client::prepareWayToLobby()
{
    m_fonts = std::async(std::launch::async, [] { QFontDatabase::families(); });
    Stage &stage = m_app.stage();
    const auto preload = [&stage] {
        stage.preload({"Launch/UpdateScene", "Login/LoginScene", "Lobby/PlatformLobbyScene", "Lobby/LobbyQuickLayer",
                       "Lobby/AdLayer"});
    };
    QObject::connect(&stage, &Stage::frameSwapped, &stage, preload,
                     Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
}

/// While the player looks at the lobby.
void Client::prepareWayToTable()
{
    m_app.stage().preload({"Rooms/CreateRoomLayer", "Rooms/JoinRoomLayer", "Table/TableScene"});
}
