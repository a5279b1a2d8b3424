/*
 * Records from the default microphone into SDL's queue and plays a recorded message through the
 * Mixer as a WAV file in memory.
 */
#include "device/sdl/MixerHeadset.h"

#include "device/audio/VoiceClip.h"

bool MixerHeadset::hasMicrophone()
{
    const SdlAudio audio; // without it SDL knows of none
    return SDL_GetNumAudioDevices(true) > 0;
}

void MixerHeadset::startRecording()
{
    constexpr Uint16 samplesAtOnce = 512;
    const SDL_AudioSpec format{
        .freq = VoiceClip::sampleRate, .format = AUDIO_S16LSB, .channels = 1, .samples = samplesAtOnce};
    // This gives up the old recording's hold on SDL first; otherwise the mixer couldn't end a
    // connection whose server is gone.
    closeMicrophone();
    m_mixer.open(); // renews a connection that has outlived its server
    m_audio.emplace();
    // Without a callback SDL queues what it records, for stopRecording() to fetch. The device
    // opens paused.
    m_microphone = SDL_OpenAudioDevice(nullptr, true, &format, nullptr, 0);
    SDL_PauseAudioDevice(m_microphone, false);
}

void MixerHeadset::stopRecording(Recorded recorded)
{
    QByteArray samples(SDL_GetQueuedAudioSize(m_microphone), Qt::Uninitialized);
    SDL_DequeueAudio(m_microphone, samples.data(), Uint32(samples.size()));
    // Only after the queue is read, as closing discards it.
    closeMicrophone();
    recorded(samples);
}

void MixerHeadset::play(const QByteArray &samples)
{
    const QByteArray clip = VoiceClip::fromSamples(samples);
    m_message.reset();
    if (m_mixer.open())
        m_message.reset(Mix_LoadWAV_RW(SDL_RWFromConstMem(clip.constData(), int(clip.size())), true));
    m_mixer.play(m_message, false);
}

void MixerHeadset::closeMicrophone()
{
    // The 0 left behind makes a second call harmless.
    SDL_CloseAudioDevice(std::exchange(m_microphone, 0));
    m_audio.reset();
}
