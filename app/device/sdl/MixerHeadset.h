#pragma once

#include "device/audio/Headset.h"
#include "device/sdl/Mixer.h"

/// Records by SDL itself and plays through the Mixer, on its thread.
class MixerHeadset : public Headset {
public:
    explicit MixerHeadset(Mixer &mixer) : m_mixer(mixer) {}
    ~MixerHeadset() override { closeMicrophone(); }

    bool hasMicrophone() override;
    void startRecording() override;
    void stopRecording(Recorded recorded) override;
    void play(const QByteArray &samples) override;
    void stopPlaying() override { m_message.reset(); }

private:
    void closeMicrophone();

    Mixer &m_mixer;
    Mixer::Chunk m_message;
    std::optional<SdlAudio> m_audio; ///< while it records
    SDL_AudioDeviceID m_microphone = 0;
};
