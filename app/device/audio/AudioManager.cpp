/*
 * Chooses the file for a sound, voice line, cue or track, prefers an update's copy of it, and
 * hands it to the AudioOutput. Three flags, for pause, background and recording, together decide
 * whether the output is paused. Volumes and ratios are kept apart and multiplied only on their way
 * out, so a ratio can change without touching the player's setting.
 */
#include "device/audio/AudioManager.h"

#include "device/audio/ResourceConfig.h"
#include "device/audio/SoundFiles.h"
#include "model/account/Settings.h"

#include <QFileInfo>
#include <QLoggingCategory>
#include <QRandomGenerator>
#include <cmath>

namespace {

Q_LOGGING_CATEGORY(lcAudio, "velkora.audio")

constexpr char effectVolumeKey[] = "EffectVolume";
constexpr char musicVolumeKey[] = "MusicVolume";

double inRange(double volume)
{
    // NaN needs its own case, since std::clamp() would let it through.
    return std::isnan(volume) ? 0 : std::clamp(volume, 0.0, 1.0);
}

double storedVolume(const Settings &settings, const QString &key, double fallback)
{
    bool isNumber = false;
    const double volume = settings.value(key).toDouble(&isNumber);
    // A missing or unreadable value gives the fallback; a stored 1.7 gives 1.
    return isNumber ? inRange(volume) : fallback;
}

} // namespace

AudioManager::AudioManager(Settings &settings, std::unique_ptr<AudioOutput> output, Assets assets)
    : m_settings(settings), m_output(std::move(output)), m_assets(std::move(assets))
{
    restoreVolumes({});
}

void AudioManager::playSound(Sound sound)
{
    if (sound != Sound::None)
        playOnce(nextFileOf(sound));
}

void AudioManager::loopSound(Sound sound)
{
    // Unlike playOnce(), this doesn't ask for silence or volume: a loop begun during a pause is
    // still handed to the output.
    if (sound != Sound::None)
        m_output->playEffect(updatedOr(nextFileOf(sound)), true);
}

void AudioManager::stopSound(Sound sound)
{
    // Which variant was started isn't recorded per sound, so each of its files is stopped, under
    // the same name that updatedOr() gave at the start.
    for (const QString &file : SoundFiles::of(sound))
        m_output->stopEffect(updatedOr(file));
}

void AudioManager::playVoice(Speaker speaker, const QString &line)
{
    if (const QString file = SoundFiles::of(speaker, line); !file.isEmpty())
        playOnce(file);
}

void AudioManager::playCue(const QString &name)
{
    const Cue cue = ResourceConfig().value(name);
    if (!QFileInfo(SoundFiles::path(updatedOr(cue.file))).isFile()) {
        qCInfo(lcAudio) << "no sound for the cue" << name << cue.file;
    } else if (cue.channel == Cue::Channel::Effect) {
        playOnce(cue.file);
    } else if (cue.channel == Cue::Channel::Music) {
        loopTrack(cue.file);
    } else {
        // No looping track remains, so isMusicPlaying() turns false and a later playMusic() of the
        // former track starts it again.
        m_track.clear();
        m_output->playMusicOnce(updatedOr(cue.file));
    }
}

void AudioManager::StopAllSound()
{
    m_output->stopEffects();
}

void AudioManager::deactivate()
{
    StopMusic();
    StopAllSound();
}

int AudioManager::initProgress(const QMap<QString, QString> &paths)
{
    // Steps count from 1 and the keys are sorted. With "MUSIC_A" and "SOUND_B", step 1 loads
    // nothing and returns 2, step 2 preloads the second and returns 3. Past the end the key is
    // empty and only the count goes on.
    const QString key = paths.keys().value(m_initIndex - 1);
    if (const QString path = paths.value(key); key.startsWith("SOUND") && !path.isEmpty())
        m_output->preloadEffect(updatedOr(path));
    return ++m_initIndex;
}

void AudioManager::playMusic(Music music)
{
    loopTrack(SoundFiles::of(music));
}

void AudioManager::StopMusic()
{
    // Without this, loopTrack() would take the same track for one that still plays and not start
    // it.
    m_track.clear();
    m_output->stopMusic();
}

void AudioManager::pause()
{
    m_paused = true;
    m_output->setPaused(true);
}

void AudioManager::resume()
{
    m_paused = false;
    // Ends only the pause: in the background or during a recording the output stays paused.
    m_output->setPaused(isSilent());
}

void AudioManager::autoResume(double seconds)
{
    // Pauses only if the timer took the request, so that a resume() is sure to be due.
    if (m_timedPause.start(seconds, [this] { resume(); }))
        pause();
}

void AudioManager::setInBackground(bool inBackground)
{
    m_inBackground = inBackground;
    m_output->setPaused(isSilent());
}

void AudioManager::setRecording(bool recording)
{
    m_recording = recording;
    m_output->setPaused(isSilent());
}

void AudioManager::setVolume(double volume)
{
    m_effectVolume = inRange(volume);
    applyVolumes();
}

void AudioManager::setMusic(double volume)
{
    m_musicVolume = inRange(volume);
    applyVolumes();
}

void AudioManager::saveVolume()
{
    m_settings.setValue(effectVolumeKey, m_effectVolume);
    m_settings.setValue(musicVolumeKey, m_musicVolume);
    m_settings.flush();
}

void AudioManager::restoreGameVolumes(quint32 gameId)
{
    // Game 12 reads "EffectVolume_12" and "MusicVolume_12".
    restoreVolumes('_' + QString::number(gameId));
}

void AudioManager::setRatio(double ratio)
{
    m_effectRatio = inRange(ratio);
    applyVolumes();
}

void AudioManager::setMusciRatio(double ratio)
{
    m_musicRatio = inRange(ratio);
    applyVolumes();
}

/// The whole path of an update's sound, else the name of the shipped one.
QString AudioManager::updatedOr(const QString &file) const
{
    const QString updated = m_assets.updated("sounds/" + file);
    return updated.isEmpty() ? file : updated;
}

QString AudioManager::nextFileOf(Sound sound)
{
    QStringList files = SoundFiles::of(sound);
    if (files.size() == 1)
        return files.first();
    // Leaves out the variant picked last, so that it isn't heard twice running: after b, the files
    // a, b and c leave a or c. The memory is shared by all sounds with several files.
    files.removeOne(m_lastVariant);
    m_lastVariant = files[QRandomGenerator::global()->bounded(files.size())];
    return m_lastVariant;
}

void AudioManager::playOnce(const QString &file)
{
    // Looks at the volume without its ratio: at ratio 0 an effect still starts, unheard, and can
    // become audible when the ratio rises.
    if (!isSilent() && m_effectVolume > 0)
        m_output->playEffect(updatedOr(file), false);
}

void AudioManager::loopTrack(const QString &file)
{
    // Compares the plain name, before updatedOr(), and stores the new one in the same step. A
    // pause doesn't hold the track back.
    if (std::exchange(m_track, file) != file)
        m_output->playMusic(updatedOr(file));
}

void AudioManager::restoreVolumes(const QString &keySuffix)
{
    // The fallback is the volume in force, so either value may be missing without changing it.
    m_effectVolume = storedVolume(m_settings, effectVolumeKey + keySuffix, m_effectVolume);
    m_musicVolume = storedVolume(m_settings, musicVolumeKey + keySuffix, m_musicVolume);
    applyVolumes();
}

void AudioManager::applyVolumes()
{
    // A volume of 0.6 at ratio 0.5 goes out as 0.3; as both factors lie within 0 and 1, so does
    // the product.
    m_output->setVolumes(m_effectVolume * m_effectRatio, m_musicVolume * m_musicRatio);
}
