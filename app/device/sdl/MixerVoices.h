#pragma once

#include "device/audio/SoundSystem.h"
#include "device/sdl/Mixer.h"

#include <map>

/// Voices on the thread of the Mixer. There `finished` is called too, which mustn't come back here.
class MixerVoices : public AudioVoices {
public:
    MixerVoices(Mixer &mixer, SoundSystem::PathOf pathOf);

    std::optional<VoiceId> play(const QString &file, bool loop, double volume, Finished finished) override;
    void stop(VoiceId id) override { m_voices.erase(id); }
    void setPaused(VoiceId id, bool paused) override;
    void setVolume(VoiceId id, double volume) override;
    bool isPlaying(VoiceId id) const override;

private:
    struct Voice {
        Mixer::Chunk sound;
        Finished finished;
        bool paused = false;
    };

    void endSilentVoices();

    Mixer &m_mixer;
    const SoundSystem::PathOf m_pathOf;
    std::map<VoiceId, Voice> m_voices;
    VoiceId m_lastId = 0;
    QTimer m_check;
};
