#include "device/Device.h"

#include "device/audio/MultimediaPlayer.h"
#include "device/audio/ThreadedAudio.h"
#include "device/desktop/DesktopBridge.h"
#include "device/desktop/DesktopSocialNetwork.h"
#include "device/desktop/DesktopStore.h"
#include "device/desktop/KeyringKeyStore.h"
#include "device/desktop/SoundServer.h"
#include "model/setup/StartOptions.h"

Device makeDevice(const StartOptions &options, Settings &settings)
{
    auto bridge = std::make_unique<DesktopBridge>(options, settings);
    auto social = std::make_unique<DesktopSocialNetwork>(options.social, bridge->getDeviceInfo().imei);
    auto audio = std::make_unique<ThreadedAudio>([] { return hasSoundServer() ? MultimediaPlayer::open() : nullptr; });
    return {std::move(bridge), std::move(social), std::move(audio),
            std::make_unique<KeyringKeyStore>(options.dataFolder),
            std::make_unique<DesktopStore>(options.store, options.dataFolder)};
}
