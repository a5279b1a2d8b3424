#include "device/Device.h"

#include "device/audio/MultimediaPlayer.h"
#include "device/audio/ThreadedAudio.h"
#include "device/desktop/DesktopBridge.h"
#include "device/desktop/DesktopSocialNetwork.h"
#include "device/desktop/KeyringKeyStore.h"
#include "model/setup/StartOptions.h"

#include <QDir>

namespace {

/// Qt looks for sound devices by calling the sound server, and complains on the console when there is none to call.
bool hasSoundServer()
{
    const auto isThere = [](const QString &folder) { return !folder.isEmpty() && QDir(folder).exists("pulse/native"); };
    return !qEnvironmentVariableIsEmpty("PULSE_SERVER") || isThere(qEnvironmentVariable("XDG_RUNTIME_DIR"))
           || isThere("/run");
}

} // namespace

Device makeDevice(const StartOptions &options, Settings &settings)
{
    auto bridge = std::make_unique<DesktopBridge>(options, settings);
    auto social = std::make_unique<DesktopSocialNetwork>(options.social, bridge->getDeviceInfo().imei);
    auto audio = std::make_unique<ThreadedAudio>([] { return hasSoundServer() ? MultimediaPlayer::open() : nullptr; });
    return {std::move(bridge), std::move(social), std::move(audio),
            std::make_unique<KeyringKeyStore>(options.dataFolder)};
}
