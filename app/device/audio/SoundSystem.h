#pragma once

#include "device/audio/AudioOutput.h"
#include "device/audio/AudioVoices.h"
#include "device/audio/Headset.h"

#include <QtPlugin>
#include <memory>

/// The way to the real loudspeaker and microphone. It comes as a plug-in, so that no start waits for its libraries.
class SoundSystem {
public:
    /// Where a named sound lies on the disk.
    using PathOf = QString (*)(const QString &file);

    virtual ~SoundSystem() = default;

    /// Waits for the sound server. Where that has no loudspeaker, all is silent until it has one.
    virtual std::unique_ptr<AudioOutput> openPlayer(PathOf pathOf) = 0;
    virtual std::unique_ptr<AudioVoices> makeVoices(PathOf pathOf) = 0;
    virtual std::unique_ptr<Headset> makeHeadset() = 0;
};

Q_DECLARE_INTERFACE(SoundSystem, "velkora.SoundSystem")
