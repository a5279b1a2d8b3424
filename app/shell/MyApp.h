#pragma once

#include "model/setup/Constants.h"
#include "model/setup/ServerEntry.h"
#include "shell/Notices.h"
#include "shell/SceneData.h"

#include <QObject>
#include <QPointer>

class Assets;
class AudioManager;
class ConnectionWatch;
class CrashReport;
class EventManager;
class GameUser;
class HttpConfig;
class HttpManager;
class LangUtil;
class MailCenter;
class NativeBridge;
class PartBase;
class PartConfig;
class PictureLoader;
class RedPointCenter;
class Settings;
class ShareCache;
class ShopManager;
class SocialNetwork;
class SocketManager;
class Stage;
class StorageModule;
class UpdateStore;
struct Deployment;
struct Device;
struct StartOptions;
namespace kyd_game_message_pb {
class PostMessageMsgAck;
}

/// The application: owns the services and the scenes, and moves the player between launch, login, lobby and table.
class MyApp : public QObject {
    Q_OBJECT

public:
    using DeviceMaker = std::function<Device(const StartOptions &, Settings &)>;
    enum class Restart { FromTheTop, PastThePicker };

    MyApp(const StartOptions &options, const Deployment &deployment, const DeviceMaker &makeDevice);
    ~MyApp() override;

    // Services
    const Deployment &deployment() const;
    HttpConfig &httpConfig();
    Switches &switches();
    QString dataFolder() const { return m_dataFolder; }
    Settings &settings();
    UpdateStore &updates();
    const Assets &assets() const; ///< as they were at the start: an update shows only after a restart
    LangUtil &texts();
    GameUser &getGameUser();
    SocketManager &getNetManager();
    HttpManager &http();
    PictureLoader &pictures();
    NativeBridge &bridge();
    SocialNetwork &social();
    AudioManager &getAudioModule();
    StorageModule &getStorageModule();
    CrashReport &crashReport();
    RedPointCenter &redPoints() { return *m_redPoints; }
    MailCenter &mailCenter(); ///< made when it is first asked for
    ShopManager &shop() { return *m_shop; }
    EventManager &events();
    PartConfig &partConfig();
    Stage &stage();

    // The stages, in the order a player passes them
    bool startConnectNet();                                   ///< shows the launch screen; false if it can't be built
    void startNetwork(const QList<ServerEntry> &iplist = {}); ///< without a list: the servers of ENV_VALUE
    void run();                                               ///< shows the login screen
    void startReconnectPart();
    void stopReconnectPart();
    void enterLobby(const LobbyData &data = {});
    bool enterTable(const TableData &data);
    void exitSubGame(SUB_GAME_EXIT_TYPE exitType = SUB_GAME_EXIT_TYPE::RETURN_LOBBY);
    void logoutAccount();
    void changeLang(const QString &type, bool isLogout);
    void restart(Restart how = Restart::FromTheTop); ///< soon after, another application takes the place of this one
    void endToScript(int status = 0);                ///< ends the program

    // Parts
    PartBase &rootPart() { return *m_root; } ///< the owner of the scenes
    PartBase *createPart(const QString &partId, PartBase *owner);
    PartBase *getCurrentPart() const;
    bool isInLobby() const;
    /// Makes `scene` the current one and ends the one before it.
    void setCurrentPart(PartBase *scene);

    // Over any screen
    /// Goes with the current scene, unless it has another owner.
    PartBase *showTips(const Tips &tips, PartBase *owner = nullptr);
    void showToast(const QString &content, std::optional<QPointF> position = {},
                   ToastLength length = ToastLength::LENGTH_QUICK);
    void showLoading();
    void hideLoading();

    // From outside
    void onClick(const QString &screen, const QString &callback);
    /// A fault of the client's own: in a layout, or an exception that was caught. The test tools hear of it.
    void onScriptError(const QString &errorMsg) { emit scriptError(errorMsg); }
    void onEnterBackground();
    void onEnterForeground();
    /// For screens other than the table, from which the player may go to another app for a while.
    void stayConnectedInBackground();
    void processMsgPostUserInfoAck(const kyd_game_message_pb::PostMessageMsgAck &post);
    /// Of the hot update, where there is one; else APP_VERSION.
    QString appVersion() const { return m_appVersion; }
    void setAppVersion(const QString &version) { m_appVersion = version; }

    /// The key for the data of web views, which the server hands out. It must never be logged.
    QString getKeyWordForWebViewXor() const { return m_webViewKeyWord; }
    void setKeyWordForWebViewXor(const QString &word) { m_webViewKeyWord = word; }
    /// A red packet has been shared to the chat app in this run.
    bool getShareRedPacketState() const { return m_redPacketShared; }
    void setShareRedPacketState(bool shared) { m_redPacketShared = shared; }
    ShareCache &shareCache();

signals:
    /// There is a usable connection, on which nobody is logged in yet.
    void socketCheckOk();
    void sceneEntered(PartBase *scene);
    void clicked(const QString &screen, const QString &callback);
    void scriptError(const QString &errorMsg);
    void restartWanted(MyApp::Restart how);
    void ended(int status);

private:
    struct Services;

    void listenToDevice();
    void initAutoTest();
    void setSubGameLayer(bool laid);

    QString m_dataFolder;
    std::unique_ptr<Services> m_services;
    std::unique_ptr<PartBase> m_root;
    ConnectionWatch *m_connection = nullptr; ///< a child of the root
    std::unique_ptr<RedPointCenter> m_redPoints;
    std::unique_ptr<MailCenter> m_mailCenter;
    QString m_appVersion;
    std::unique_ptr<ShopManager> m_shop;
    QString m_webViewKeyWord;
    bool m_redPacketShared = false;
    QPointer<PartBase> m_current;
    bool m_layerOfCurrent = false;
    QPointer<PartBase> m_loading;
    QList<QPointer<PartBase>> m_notices; ///< the boxes that ask nothing
};
