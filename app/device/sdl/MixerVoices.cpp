/*
 * Plays each voice from a chunk of its own, so that volume, pause and end can be told apart even
 * for voices of the same file. A timer looks for voices without a channel, reports them as
 * finished and removes them; it runs only from a successful play() until a check finds no voices
 * left. Erasing a voice frees its chunk, which silences it without a report.
 */
#include "device/sdl/MixerVoices.h"

MixerVoices::MixerVoices(Mixer &mixer, SoundSystem::PathOf pathOf) : m_mixer(mixer), m_pathOf(pathOf)
{
    // SDL tells of an end too, but on the thread that mixes, which mustn't wait for anybody.
    m_check.setInterval(20);
    m_check.callOnTimeout([this] { endSilentVoices(); });
}

std::optional<VoiceId> MixerVoices::play(const QString &file, bool loop, double volume, Finished finished)
{
    Mixer::Chunk sound = m_mixer.open() ? Mixer::load(m_pathOf(file)) : nullptr;
    Mix_VolumeChunk(sound.get(), Mixer::level(volume));
    if (!sound || !m_mixer.play(sound, loop))
        return {};
    m_voices[++m_lastId] = {std::move(sound), std::move(finished)};
    m_check.start();
    return m_lastId;
}

void MixerVoices::setPaused(VoiceId id, bool paused)
{
    const auto voice = m_voices.find(id);
    if (voice == m_voices.end())
        return;
    voice->second.paused = paused;
    // A paused channel still counts as one of the voice's, so the check doesn't take a pause for
    // the end.
    for (int channel : m_mixer.channelsOf(voice->second.sound))
        paused ? Mix_Pause(channel) : Mix_Resume(channel);
}

void MixerVoices::setVolume(VoiceId id, double volume)
{
    if (const auto voice = m_voices.find(id); voice != m_voices.end())
        Mix_VolumeChunk(voice->second.sound.get(), Mixer::level(volume));
}

bool MixerVoices::isPlaying(VoiceId id) const
{
    return m_voices.contains(id) && !m_voices.at(id).paused;
}

void MixerVoices::endSilentVoices()
{
    std::erase_if(m_voices, [this](const auto &each) {
        const auto &[id, voice] = each;
        // A closed mixer has no channels, so losing the sound server ends the voices as well,
        // looping ones included.
        const bool hasEnded = m_mixer.channelsOf(voice.sound).isEmpty();
        if (hasEnded)
            voice.finished(id);
        return hasEnded;
    });
    if (m_voices.empty())
        m_check.stop();
}
