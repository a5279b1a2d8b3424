#include "screens/launch/UpdatePart.h"

#include "device/NativeBridge.h"
#include "device/storage/StorageModule.h"
#include "model/account/Settings.h"
#include "net/SocketManager.h"
#include "shell/CrashReport.h"
#include "shell/MyApp.h"

#include <QCryptographicHash>
#include <QDir>

namespace {

/// Tells devices apart in crash reports. The id itself would open a guest's account.
QString digestOf(const QString &deviceId)
{
    constexpr int digits = 12;
    return QCryptographicHash::hash(deviceId.toUtf8(), QCryptographicHash::Sha256).toHex().left(digits);
}

} // namespace

UpdatePart::UpdatePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Launch/UpdateScene", Place::Scene);
    const DeviceInfo device = app().bridge().getDeviceInfo();
    app().getNetManager().setChannel(device.channel);
    app().crashReport().setCrashKeyAndValue("imei", digestOf(device.imei));
}

void UpdatePart::onActivate()
{
    checkHotUpdateVersion();
    schedulerFuncOnce(timeToDraw / 2, [this] { openStore(); });
    schedulerFuncOnce(timeToDraw, [this] { app().run(); });
}

void UpdatePart::checkHotUpdateVersion()
{
    Settings &settings = app().settings();
    const QString key = "local_hotupdate_ver_" + QString::number(LOBBY_GAME_ID);
    // The version is stored last, so that a clearing that failed is tried again at the next start.
    if (settings.value(key).toString() != APP_VERSION && QDir(app().updateFolder()).removeRecursively())
        settings.setValue(key, APP_VERSION);
}

/// The first reading is the slow one: it falls into the wait here, and the login finds the store open.
void UpdatePart::openStore()
{
    app().getStorageModule().getString(enUserData::ASSETS_TOKEN);
}
