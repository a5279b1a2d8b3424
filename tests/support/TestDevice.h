#pragma once

#include "FileHeadset.h"
#include "RecordedAudio.h"
#include "device/Device.h"
#include "device/desktop/DesktopVoiceChat.h"
#include "device/storage/FileKeyStore.h"
#include "model/setup/StartOptions.h"

/// The desktop's device without its keyring and its loudspeaker: `audio` is a RecordedAudio, and the voice
/// service has a FileHeadset.
inline Device makeTestDevice(const StartOptions &options, Settings &settings)
{
    Device device = makeDevice(options, settings);
    device.audio = std::make_unique<RecordedAudio>();
    device.keyStore = std::make_unique<FileKeyStore>(options.dataFolder);
    static_cast<DesktopVoiceChat &>(device.bridge->voice())
        .setHeadset(std::make_unique<FileHeadset>(options.dataFolder));
    return device;
}
