#pragma once

#include "device/audio/SoundSystem.h"

/// Loads the plug-in at the first call, on any thread. Null if it is missing.
SoundSystem *loadSoundSystem();
/// The same, but null without a sound server too: Qt would look for one and complain on the console.
SoundSystem *usableSoundSystem();
