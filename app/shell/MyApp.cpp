/*
 * Builds the services once, connects them to each other, and moves the player between screens,
 * which are Parts under a single root Part. A new scene reports to setCurrentPart() during its own
 * activation, and the one before it is ended there. Part lookup and texts both follow a sub-game
 * layer, which has to be right while a scene is built and again while the old one is torn down.
 * Dialogs, toasts and the loading box also pass through here, to be attached to the current scene
 * or to the root.
 */
#include "shell/MyApp.h"

#include "device/Device.h"
#include "device/audio/AudioManager.h"
#include "device/social/ChatApp.h"
#include "device/storage/StorageModule.h"
#include "device/storage/UpdateStore.h"
#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/setup/Deployment.h"
#include "model/setup/HttpConfig.h"
#include "model/setup/StartOptions.h"
#include "model/texts/LangUtil.h"
#include "net/HttpManager.h"
#include "net/PictureLoader.h"
#include "net/SocketManager.h"
#include "shell/PartBase.h"
#include "shell/PartConfig.h"
#include "shell/Stage.h"
#include "shell/services/ConnectionWatch.h"
#include "shell/services/CrashReport.h"
#include "shell/services/MailCenter.h"
#include "shell/services/RedPointCenter.h"
#include "shell/services/ShareCache.h"
#include "shell/shop/ShopManager.h"

#include <QGuiApplication>
#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcApp, "velkora.app")

namespace {
constexpr Milliseconds timeInBackground = 30s;
}

/// In the order in which they are made: each may use those above it.
struct MyApp::Services {
    // `updates` needs `settings`, `assets` comes out of `updates`, and `texts`, `audio` and
    // `stage` take `assets`, so moving a member below can hand an unfinished object to another.
    // `audio` and `storage` move their pieces out of `device`, which has to be made before both.
    // `http` gets the member `deployment`, which lives as long as it does, and not the parameter.
    Services(const StartOptions &options, const Deployment &deployment, const DeviceMaker &makeDevice)
        : deployment(deployment), httpConfig(deployment), settings(options.dataFolder),
          updates(options.dataFolder, settings, deployment.updatePublicKey),
          assets(options.packageAlone ? Assets() : updates.assets()), texts(deployment.environment, assets),
          user(settings), device(makeDevice(options, settings)), http(this->deployment),
          audio(settings, std::move(device.audio), assets), storage(options.dataFolder, std::move(device.keyStore)),
          partConfig(deployment.environment == Environment::Test), stage(texts, assets)
    {
    }

    const Deployment deployment;
    HttpConfig httpConfig;
    Switches switches;
    Settings settings;
    UpdateStore updates;
    const Assets assets;
    LangUtil texts;
    GameUser user;
    Device device;
    SocketManager net;
    HttpManager http;
    PictureLoader pictures;
    AudioManager audio;
    StorageModule storage;
    CrashReport crashReport;
    ShareCache shareCache;
    EventManager events;
    PartConfig partConfig;
    Stage stage;
};

// The services come before the root, because Parts reach them through the app. Members are
// destroyed in reverse order, so the shop, the mail center, the red points and the root all go
// before the services.
MyApp::MyApp(const StartOptions &options, const Deployment &deployment, const DeviceMaker &makeDevice)
    : m_dataFolder(options.dataFolder), m_services(std::make_unique<Services>(options, deployment, makeDevice)),
      m_root(std::make_unique<PartBase>(*this))
{
    // A start with the package alone takes no files from an update, so it reports the built-in
    // version too.
    m_appVersion = options.packageAlone ? APP_VERSION : updates().version();
    switches().QUICK_START_SUB_GAME = !options.checkUpdates;
    switches().pickServers = options.pickServers;
    switches().ENV_VALUE = int(deployment.environment);
    switches().AUTO_TEST_RESTORE_GAME_SUPPORT = options.tools.contains("replay");
    // Has to come before getDefaultType(), so that a language from the start options is the
    // default that is read there.
    if (!options.language.isEmpty())
        LangUtil::setDefaultType(settings(), options.language);
    texts().setLangType(texts().getDefaultType(settings()));
    crashReport().setCrashUserId(settings().value(enUserData::KEY_USER_ID).toString());
    crashReport().setCrashUserIdAndTag(appVersion(), "Lobby");
    // Passed as a function, not as a value: login and logout change the user long after this line.
    getNetManager().setUserIdSource([this] { return quint32(getGameUser().uid()); });
    bridge().setNetDelaySource([this] { return getNetManager().delay(); });

    // Connected before the first layout can open, so that its failure is reported as well.
    connect(&stage(), &Stage::layoutFailed, this, &MyApp::onScriptError);
    // A Part refuses to set up under an owner that isn't active, so the root goes first.
    m_root->activate();
    m_connection = new ConnectionWatch(m_root.get());
    m_connection->activate();
    m_redPoints = std::make_unique<RedPointCenter>(*this);
    m_shop = std::make_unique<ShopManager>(*this, *m_services->device.store);
    listenToDevice();
}

MyApp::~MyApp()
{
    // Closes the whole tree of Parts while everything they may use still exists. Left to the
    // member destructors, the root would close only after the shop, the mail center and the red
    // points were gone.
    m_root->deactivate();
    stage().clear(); // while the Parts that the layouts are bound to are still there
}

// clang-format off
const Deployment &MyApp::deployment() const { return m_services->deployment; }
HttpConfig &MyApp::httpConfig() { return m_services->httpConfig; }
Switches &MyApp::switches() { return m_services->switches; }
Settings &MyApp::settings() { return m_services->settings; }
UpdateStore &MyApp::updates() { return m_services->updates; }
const Assets &MyApp::assets() const { return m_services->assets; }
LangUtil &MyApp::texts() { return m_services->texts; }
GameUser &MyApp::getGameUser() { return m_services->user; }
SocketManager &MyApp::getNetManager() { return m_services->net; }
HttpManager &MyApp::http() { return m_services->http; }
PictureLoader &MyApp::pictures() { return m_services->pictures; }
NativeBridge &MyApp::bridge() { return *m_services->device.bridge; }
SocialNetwork &MyApp::social() { return *m_services->device.social; }
AudioManager &MyApp::getAudioModule() { return m_services->audio; }
StorageModule &MyApp::getStorageModule() { return m_services->storage; }
CrashReport &MyApp::crashReport() { return m_services->crashReport; }
ShareCache &MyApp::shareCache() { return m_services->shareCache; }
EventManager &MyApp::events() { return m_services->events; }
PartConfig &MyApp::partConfig() { return m_services->partConfig; }
Stage &MyApp::stage() { return m_services->stage; }
// clang-format on

MailCenter &MyApp::mailCenter()
{
    if (!m_mailCenter)
        m_mailCenter = std::make_unique<MailCenter>(getNetManager(), getGameUser());
    return *m_mailCenter;
}

bool MyApp::startConnectNet()
{
    // An unknown id or a failed setup gives a null Part, which becomes false here.
    return m_root->openPart("LaunchScreenPart");
}

void MyApp::startNetwork(const QList<ServerEntry> &iplist)
{
    const auto &lists = deployment().serverLists;
    // An environment without a list of its own gets Production's. Either one is used only if the
    // caller passed no servers.
    const auto usual = lists.value(Environment(switches().ENV_VALUE), lists.value(Environment::Production));
    m_connection->start(iplist.isEmpty() ? usual : iplist);
}

void MyApp::run()
{
    crashReport().setCrashLog(CrashReport::Level::Warn, "MyApp", "run......");
    // Taken off before the login Part is looked up and built, since a logout can come straight
    // from a table.
    setSubGameLayer(false);
    stopReconnectPart();
    // addPart() returns the login Part that was made earlier, and activate() on an active one
    // would only pass it new data without building its layout again.
    if (PartBase *login = m_root->addPart("LoginPart")) {
        login->deactivate(); // where it shows already, it is built anew: the language may be another
        login->activate();
    }
    initAutoTest();
}

void MyApp::startReconnectPart()
{
    // A single ReconnectPart is kept on the root, so a repeated start refreshes it and doesn't
    // stack another.
    if (PartBase *controller = m_root->addPart("ReconnectPart"))
        controller->activate();
}

void MyApp::stopReconnectPart()
{
    // addPart() would make a Part here just to stop it.
    if (PartBase *controller = m_root->getPart("ReconnectPart"))
        controller->deactivate();
}

void MyApp::enterLobby(const LobbyData &data)
{
    setSubGameLayer(false);
    crashReport().setCrashUserIdAndTag(appVersion(), "Lobby");
    m_root->openPart(PartConfig::MainLobby, data);
}

bool MyApp::enterTable(const TableData &data)
{
    // The layer has to be on before TablePart is looked up and its layout built. If the table
    // can't open, setCurrentPart() was not reached and the earlier scene still shows, so the layer
    // comes off again.
    setSubGameLayer(true);
    const bool entered = m_root->openPart("TablePart", data);
    if (!entered)
        setSubGameLayer(false);
    return entered;
}

void MyApp::exitSubGame(SUB_GAME_EXIT_TYPE exitType)
{
    qCInfo(lcApp, "exitSubGame exitType:%d", int(exitType));
    if (exitType == SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT)
        logoutAccount();
    else
        enterLobby();
}

void MyApp::logoutAccount()
{
    // The payment is cancelled while the account is still filled in. Account and token are gone
    // and the settings flushed before run() brings up the login screen, which therefore can't pick
    // up the old user.
    shop().billing().cancelPay();
    getGameUser().clear();
    getStorageModule().setString(enUserData::ASSETS_TOKEN, "");
    settings().flush();
    run();
}

void MyApp::changeLang(const QString &type, bool isLogout)
{
    texts().setLangType(type);
    if (isLogout)
        logoutAccount();
}

void MyApp::restart(Restart how)
{
    qCInfo(lcApp, "restart");
    // Flushed before the signal, because its receiver may replace the application.
    settings().flush();
    emit restartWanted(how);
}

void MyApp::endToScript(int status)
{
    qCInfo(lcApp, "endToScript");
    getNetManager().disconnectFromServer();
    settings().flush();
    emit ended(status);
}

PartBase *MyApp::createPart(const QString &partId, PartBase *owner)
{
    // The new Part isn't active yet. It is a QObject child of `owner`, which deletes it and
    // mustn't be null, since the PartBase constructor reads the app from it.
    if (const PartConfig::Factory factory = partConfig().find(partId))
        return factory(owner);
    qCWarning(lcApp, "please define part:%s on part config ", qPrintable(partId));
    return nullptr;
}

PartBase *MyApp::getCurrentPart() const
{
    // A closed scene can linger until its deleteLater() is carried out; until then it counts as no
    // scene.
    return isOpen(m_current) ? m_current.data() : nullptr;
}

bool MyApp::isInLobby() const
{
    return getCurrentPart() && getCurrentPart()->getPartId() == "PlatformLobbyPart";
}

void MyApp::setCurrentPart(PartBase *scene)
{
    qCInfo(lcApp).noquote() << "enterScene" << scene->getPartId();
    // The new scene is entered first, so whatever runs while the old one closes already meets the
    // new one as current.
    const QPointer<PartBase> before = std::exchange(m_current, scene);
    // From lobby to table, enterTable() has set the layer to true: it is remembered for the table,
    // the lobby closes under its own false, and then true is set again.
    const bool layer = partConfig().hasSubGameLayer();
    // The old scene goes under the layer that it came with: its layout may still ask for a text.
    setSubGameLayer(std::exchange(m_layerOfCurrent, layer));
    // PartBase::restart() brings the same scene here a second time, and it mustn't be ended by its
    // own setup.
    if (before && before != scene)
        before->deactivate();
    setSubGameLayer(layer);
    emit sceneEntered(scene);
}

PartBase *MyApp::showTips(const Tips &tips, PartBase *owner)
{
    // The root takes the box while no scene is open.
    if (!owner)
        owner = getCurrentPart() ? getCurrentPart() : m_root.get();
    PartBase *box = owner->openPart("LBTipsPart", tips);
    // A box with a handler for OK stays out of the count below: closing it to make room would drop
    // the question it asks.
    if (tips.left_click || tips.mid_click)
        return box;

    constexpr int mostNotices = 8; // a server may send any number
    // Closed boxes leave the list before it is counted. With eight still open, the new one makes
    // nine and the oldest is closed. It is taken off the list before deactivate() runs, since that
    // may lead back here.
    m_notices.removeIf([](const QPointer<PartBase> &notice) { return !isOpen(notice); });
    m_notices << box;
    if (m_notices.size() > mostNotices)
        m_notices.takeFirst()->deactivate(); // which may end the scene, and the new box with it
    return isOpen(box) ? box : nullptr;
}

void MyApp::showToast(const QString &content, std::optional<QPointF> position, ToastLength length)
{
    // One ToastPart on the root serves all toasts, so they outlast a change of scene, and a new
    // text goes to the toast that is showing.
    if (PartBase *toast = m_root->addPart("ToastPart"))
        toast->activate(ToastData{content.left(longestNotice), length, position});
}

void MyApp::showLoading()
{
    // Calls aren't counted: while a box is open, further ones do nothing, and a single
    // hideLoading() closes it.
    if (getCurrentPart() && !isOpen(m_loading))
        m_loading = getCurrentPart()->openPart("LBLoadingPart");
}

void MyApp::hideLoading()
{
    if (m_loading)
        m_loading->deactivate();
}

void MyApp::onClick(const QString &screen, const QString &callback)
{
    qCInfo(lcApp).noquote().nospace() << screen << " click event:" << callback;
    emit clicked(screen, callback);
}

void MyApp::onEnterBackground()
{
    getAudioModule().setInBackground(true);
    m_connection->onEnterBackground();
}

void MyApp::onEnterForeground()
{
    getAudioModule().setInBackground(false);
    m_connection->onEnterForeground();
}

void MyApp::stayConnectedInBackground()
{
    // The exchange sets the switch and tells whether it was set before, so repeated calls don't
    // send the time to the bridge again.
    if (!std::exchange(switches().IOS_BACK_DELAY, true))
        bridge().setBackDelayTime(timeInBackground);
}

void MyApp::processMsgPostUserInfoAck(const kyd_game_message_pb::PostMessageMsgAck &post)
{
    qCInfo(lcApp) << "web view post, operation" << post.opertaionid();
    // For this operation the nickname field carries the key; others leave the stored key as it is.
    // The log line above names only the operation for that reason.
    if (post.opertaionid() == int(WEBVIEW::POST_MESSAGE_OPERATION_OPEN_WEBVIEW))
        setKeyWordForWebViewXor(QString::fromStdString(post.nickname()));
}

void MyApp::listenToDevice()
{
    // A window that only lost the focus is not in the background.
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        // A hidden state is passed over too; only suspension counts as background.
        if (state == Qt::ApplicationSuspended)
            onEnterBackground();
        else if (state == Qt::ApplicationActive)
            onEnterForeground();
    });
    connect(&bridge(), &NativeBridge::orientationChanged, this, [this](Orientation orientation) {
        crashReport().setCrashLog(CrashReport::Level::Warn, "changeAutoScale",
                                  orientation == Orientation::Landscape ? "landscape" : "portrait");
    });
    connect(&bridge().chatApp(), &ChatApp::redPacketShared, this, [this] { setShareRedPacketState(true); });
}

void MyApp::initAutoTest()
{
    // Without the switch the tool isn't even created. run() comes here after every logout, and
    // addPart() then finds the same tool again.
    if (PartBase *tool = switches().AUTO_TEST_RESTORE_GAME_SUPPORT ? m_root->addPart("RestoreManager") : nullptr)
        tool->activate();
}

void MyApp::setSubGameLayer(bool laid)
{
    // Both change together, or a Part of one layer would be shown with the texts of the other.
    partConfig().setSubGameLayer(laid);
    texts().setSubGameLayer(laid);
}
