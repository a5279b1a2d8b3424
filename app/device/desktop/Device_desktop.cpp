/*
 * Puts together the desktop's device from its separate services, giving each the start options it
 * needs. Sound is optional: without a server or plug-in the player's factory returns null.
 */
#include "device/Device.h"

#include "device/audio/SoundFiles.h"
#include "device/audio/ThreadedAudio.h"
#include "device/desktop/DesktopBridge.h"
#include "device/desktop/DesktopSocialNetwork.h"
#include "device/desktop/DesktopSound.h"
#include "device/desktop/DesktopStore.h"
#include "device/desktop/KeyringKeyStore.h"
#include "model/setup/StartOptions.h"

Device makeDevice(const StartOptions &options, Settings &settings)
{
    auto bridge = std::make_unique<DesktopBridge>(options, settings);
    // Takes the id from the bridge, so it must come after the bridge is made and before it is
    // moved away below.
    auto social = std::make_unique<DesktopSocialNetwork>(options.social, bridge->getDeviceInfo().imei);
    auto audio = std::make_unique<ThreadedAudio>([] {
        SoundSystem *const sound = usableSoundSystem();
        return sound ? sound->openPlayer(SoundFiles::path) : nullptr;
    });
    return {std::move(bridge), std::move(social), std::move(audio),
            std::make_unique<KeyringKeyStore>(options.dataFolder),
            std::make_unique<DesktopStore>(options.store, options.dataFolder)};
}
