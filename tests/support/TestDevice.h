#pragma once

#include "RecordedAudio.h"
#include "device/Device.h"
#include "device/storage/FileKeyStore.h"
#include "model/setup/StartOptions.h"

/// The desktop's device without its keyring and its loudspeaker: `audio` is a RecordedAudio.
inline Device makeTestDevice(const StartOptions &options, Settings &settings)
{
    Device device = makeDevice(options, settings);
    device.audio = std::make_unique<RecordedAudio>();
    device.keyStore = std::make_unique<FileKeyStore>(options.dataFolder);
    return device;
}
