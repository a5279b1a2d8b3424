#pragma once

#include <QString>
#include <functional>
#include <optional>

using VoiceId = int;

/// A loudspeaker on which each playing file is a voice that can be steered by itself. Files are named as for
/// AudioOutput. The id of a voice that has ended is ignored.
class AudioVoices {
public:
    using Finished = std::function<void(VoiceId)>;

    virtual ~AudioVoices() = default;

    /// Nothing if it can't start. `finished` is for a voice that ends by itself.
    virtual std::optional<VoiceId> play(const QString &file, bool loop, double volume, Finished finished) = 0;
    virtual void stop(VoiceId id) = 0;
    virtual void setPaused(VoiceId id, bool paused) = 0;
    virtual void setVolume(VoiceId id, double volume) = 0;
    virtual bool isPlaying(VoiceId id) const = 0;
};
