#pragma once

#include "device/NativeBridge.h"
#include "device/StoreBilling.h"
#include "device/audio/AudioOutput.h"
#include "device/social/SocialNetwork.h"
#include "device/storage/KeyStore.h"

#include <memory>

class Settings;
struct StartOptions;

/// All that differs from one kind of device to another. Nothing in it reaches for the system before it is used, so a
/// test may replace any member.
struct Device {
    std::unique_ptr<NativeBridge> bridge;
    std::unique_ptr<SocialNetwork> social;
    std::unique_ptr<AudioOutput> audio;
    std::unique_ptr<KeyStore> keyStore;
    std::unique_ptr<StoreBilling> store;
};

/// Defined once for each platform, in the file that the build chooses.
Device makeDevice(const StartOptions &options, Settings &settings);
