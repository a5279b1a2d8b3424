/*
 * Plays effects and one music track through the shared Mixer. An effect is loaded once and kept by
 * file; its channels are found again by its chunk. For music, m_track is what should play and
 * m_music is what is loaded now. When the mixer closes, keepPlace() saves the position and frees
 * the music, and the next open() that finds the track audible loads it again and goes on from
 * there.
 */
#include "device/sdl/MixerPlayer.h"

#include <chrono>

using namespace std::chrono_literals;

namespace {

constexpr int maxAtOnce = 4;
constexpr int shortestRepeatMs = 50; // five chips at the same instant would clip

} // namespace

MixerPlayer::MixerPlayer(Mixer &mixer, SoundSystem::PathOf pathOf) : m_mixer(mixer), m_pathOf(pathOf)
{
    connect(&mixer, &Mixer::closing, this, &MixerPlayer::keepPlace);
    connect(&m_musicWatch, &QTimer::timeout, this, &MixerPlayer::watchMusic);
    m_musicWatch.setInterval(5s);
}

void MixerPlayer::playEffect(const QString &file, bool looping)
{
    Effect &effect = m_effects[file];
    // A single sound at 0 ms silences a repeat at 30 ms, while one at 60 ms gets a second channel.
    // The timer is invalid until the first start.
    const bool justStarted = effect.sinceStart.isValid() && !effect.sinceStart.hasExpired(shortestRepeatMs);
    if (effect.looping || (justStarted && !looping))
        return;
    effect.looping = looping;
    // While paused a single sound is dropped, but a looping one is remembered and starts in
    // setPaused(false).
    if (!m_paused)
        start(file, effect);
}

void MixerPlayer::stopEffect(const QString &file)
{
    Effect &effect = m_effects[file];
    effect.looping = false;
    silence(effect);
}

void MixerPlayer::stopEffects()
{
    for (const auto &[file, effect] : m_effects)
        stopEffect(file);
}

void MixerPlayer::preloadEffect(const QString &file)
{
    if (open())
        load(file, m_effects[file]);
}

void MixerPlayer::setPaused(bool paused)
{
    if (std::exchange(m_paused, paused) == paused)
        return;
    for (auto &[file, effect] : m_effects) {
        if (paused)
            silence(effect);
        else if (effect.looping)
            start(file, effect);
    }
    followMusicState();
}

void MixerPlayer::setVolumes(double effects, double music)
{
    m_effectVolume = effects;
    m_musicVolume = music;
    // The volume belongs to the chunk, so channels already sounding follow at once: 0.5 becomes 64
    // of 128. Effects not loaded yet get theirs in load().
    for (const auto &[file, effect] : m_effects)
        Mix_VolumeChunk(effect.sound.get(), Mixer::level(effects));
    followMusicState();
}

bool MixerPlayer::open()
{
    const bool isOpen = m_mixer.open();
    if (isOpen && isMusicAudible())
        startTrack();
    return isOpen;
}

bool MixerPlayer::load(const QString &file, Effect &effect)
{
    if (!effect.sound) {
        effect.sound = Mixer::load(m_pathOf(file));
        Mix_VolumeChunk(effect.sound.get(), Mixer::level(m_effectVolume));
    }
    return effect.sound != nullptr;
}

void MixerPlayer::start(const QString &file, Effect &effect)
{
    // The mixer must be open before anything is loaded. A fifth channel of the same sound is
    // refused, and only a real start resets the timer.
    if (open() && load(file, effect) && m_mixer.channelsOf(effect.sound).size() < maxAtOnce
        && m_mixer.play(effect.sound, effect.looping))
        effect.sinceStart.start();
}

void MixerPlayer::silence(const Effect &effect) const
{
    for (int channel : m_mixer.channelsOf(effect.sound))
        Mix_HaltChannel(channel);
}

void MixerPlayer::setTrack(const Track &track)
{
    // startTrack() does nothing while music is loaded, so the old one has to go first.
    m_music.reset();
    m_track = track;
    followMusicState();
}

void MixerPlayer::startTrack()
{
    if (m_music)
        return;
    m_music = Mixer::loadMusic(m_pathOf(m_track.file));
    // Forgotten, or the watch would try the file again every 5 seconds.
    if (!m_music)
        m_track = {};
    Mix_VolumeMusic(Mixer::level(m_musicVolume));
    Mix_FadeInMusicPos(m_music.get(), m_track.looping ? -1 : 1, 0, m_track.position);
}

void MixerPlayer::keepPlace()
{
    if (!m_music)
        return;
    // Paused music counts as playing too, so a track paused at 42.5 s resumes there even if the
    // mixer has closed meanwhile.
    if (Mix_PlayingMusic())
        m_track.position = Mix_GetMusicPosition(m_music.get());
    else
        m_track = {}; // it was to play once
    m_music.reset();
}

/// Music that can't be heard isn't decoded either.
void MixerPlayer::followMusicState()
{
    if (isMusicAudible()) {
        open();
        Mix_VolumeMusic(Mixer::level(m_musicVolume));
        Mix_ResumeMusic();
        m_musicWatch.start();
    } else {
        Mix_PauseMusic();
        m_musicWatch.stop();
    }
}

/// After an outage it goes on by itself: he may have switched all other sounds off.
void MixerPlayer::watchMusic()
{
    if (m_music && !Mix_PlayingMusic())
        m_track = {}; // it was to play once
    followMusicState();
}
