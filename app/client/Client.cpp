#include "client/Client.h"

#include "client/Folders.h"
#include "model/texts/LangDifferences.h"
#include "shell/Stage.h"
#include "tools/TestTools.h"
#include "ui/PictureFolder.h"
#include "ui/Ui.h"

#include <QFontDatabase>
#include <QIcon>
#include <QThreadPool>
#include <QTimer>

namespace {

constexpr Milliseconds startIsOver = 1s;
constexpr Milliseconds headStart = 5ms; // the answer of a server nearby shouldn't wait behind the loading of layouts

/// Qt's painter shares out each fill of 100 lines or more among the global pool. At a phone's size waking all of its
/// threads costs more than the filling.
void paintOnOneThread()
{
    QThreadPool::globalInstance()->setMaxThreadCount(1);
}

} // namespace

Client::Client(const StartOptions &options, const Deployment &deployment, const MyApp::DeviceMaker &makeDevice)
    : m_options(options), m_deployment(deployment), m_makeDevice(makeDevice)
{
    static std::once_flag registered;
    std::call_once(registered, registerQmlTypes);
    paintOnOneThread();
    if (!options.updateKey.isEmpty())
        m_deployment.updatePublicKey = options.updateKey;
    makeApp();
    if (options.windowSize.isValid())
        m_app->stage().resize(options.windowSize);
}

void Client::makeApp()
{
    m_app.emplace(m_options, m_deployment, m_makeDevice);
    connect(&app(), &MyApp::ended, this, &Client::ended);
    connect(&app(), &MyApp::restartWanted, this, &Client::restart, Qt::QueuedConnection);
    printLangConfigDifferent(m_app->texts(), m_app->assets());
    connect(
        &app().stage(), &Stage::wayBlocked, this, [this] { fallBackOnPackage(MyApp::Restart::PastThePicker); },
        Qt::QueuedConnection);
    registerParts(m_app->partConfig());
    installUi(m_app->stage().engine(), m_app->pictures());
    TestTools::install(app(), m_options);
    m_app->stage().setIcon(QIcon(PictureFolder::path(m_app->assets(), "appicon.svg")));
}

/// The new window takes the place of the old one.
void Client::remakeApp()
{
    const QRect geometry = m_app->stage().geometry();
    const qreal motion = m_app->stage().motion();
    m_idle.stop();
    makeApp();
    m_app->stage().setGeometry(geometry);
    m_app->stage().setMotion(motion);
}

void Client::restart(MyApp::Restart how)
{
    m_options.packageAlone = false;
    startAnew(how);
}

/// An update's layout may compile and still not be built. Without the update the player gets in, and gets the next.
bool Client::fallBackOnPackage(MyApp::Restart how)
{
    if (!m_app->assets().hasUpdate())
        return false;
    m_options.packageAlone = true;
    startAnew(how);
    return true;
}

void Client::startAnew(MyApp::Restart how)
{
    const bool picks = m_options.pickServers;
    m_options.pickServers = picks && how != MyApp::Restart::PastThePicker;
    remakeApp();
    m_options.pickServers = picks;
    if (!start())
        emit ended(EXIT_FAILURE);
}

bool Client::start()
{
    if (!m_app->startConnectNet())
        return fallBackOnPackage(MyApp::Restart::FromTheTop);
    m_app->stage().show();
    prepareWayToLobby();
    m_idle.once(startIsOver, [this] { prepareWayToTable(); });
    return true;
}

/// While the launch screen shows and the server is called.
void Client::prepareWayToLobby()
{
    m_fonts = std::async(std::launch::async, [] { QFontDatabase::families(); });
    Stage &stage = m_app->stage();
    const auto preload = [&stage] {
        stage.preload({"Launch/UpdateScene", "Login/LoginScene", "Lobby/PlatformLobbyScene", "Clubs/LobbyClubLayer",
                       "Lobby/AdLayer"});
    };
    QObject::connect(
        &stage, &Stage::frameSwapped, &stage, [&stage, preload] { QTimer::singleShot(headStart, &stage, preload); },
        Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
}

/// While the player looks at the lobby.
void Client::prepareWayToTable()
{
    m_app->stage().preload({"Lobby/LobbyQuickLayer", "Clubs/ClubHomeLayer", "Rooms/CreateRoomLayer",
                            "Rooms/JoinRoomLayer", "Table/TableScene"});
    m_app->stage().hold("Table/LargePictures");
}
