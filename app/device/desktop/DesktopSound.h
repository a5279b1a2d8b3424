#pragma once

#include "device/audio/SoundSystem.h"

/// Loads the plug-in at the first call, on any thread. Null if it is missing.
SoundSystem *loadSoundSystem();
/// The same, but null without a sound server too: then nothing needs to be loaded.
SoundSystem *usableSoundSystem();
