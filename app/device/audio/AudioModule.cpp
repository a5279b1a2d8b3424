/*
 * Checks each request to play against the pause flag and the disk, then hands it to one of two
 * adapters that share one set of voices. Volumes and mutes live in fields that loadSetting() fills
 * from the store and the setters write back. activate() passes on the volumes only; the mutes
 * reach an adapter just before it plays, so activate() must come before the first sound for stored
 * values to count.
 */
#include "device/audio/AudioModule.h"

#include "device/audio/SoundFiles.h"
#include "device/storage/StorageModule.h"
#include "model/setup/Constants.h"

#include <QFileInfo>
#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcAudioModule, "velkora.audio")

using namespace enUserData;

namespace {

bool exists(const QString &file)
{
    return QFileInfo(SoundFiles::path(file)).isFile();
}

} // namespace

AudioModule::AudioModule(StorageModule &storage, std::unique_ptr<AudioVoices> voices)
    : m_storage(storage), m_voices(std::move(voices)), m_music(*m_voices), m_sound(*m_voices)
{
}

void AudioModule::activate()
{
    loadSetting();
    m_music.setVolume(m_musicVolume);
    m_sound.setVolume(m_soundVolume);
}

void AudioModule::deactivate()
{
    m_music.stop();
    m_sound.stop();
}

void AudioModule::loadSetting()
{
    m_soundMuted = storedNumber(KEY_SOUND_MUTE, 0) > 0;
    m_musicMuted = storedNumber(KEY_MUSIC_MUTE, 0) > 0;
    m_musicVolume = storedNumber(KEY_CUR_MUSIC, 1);
    m_soundVolume = storedNumber(KEY_CUR_SOUND, 1);
}

void AudioModule::playMusic(const QString &file, bool loop)
{
    // A request made during a pause is dropped, not queued, so resume() won't start it later.
    if (m_paused)
        return;
    if (!exists(file)) {
        qCWarning(lcAudioModule, "AudioModule:playMusic - 音乐文件不存在：%s", qUtf8Printable(file));
        return;
    }
    m_music.stop();
    m_music.setMute(m_musicMuted);
    m_music.play(file, loop);
}

std::optional<VoiceId> AudioModule::playSound(const QString &file, bool loop)
{
    if (m_paused)
        return {};
    if (!exists(file)) {
        qCWarning(lcAudioModule, "AudioModule:playSound - 没有声音文件：%s", qUtf8Printable(file));
        return {};
    }
    m_sound.setMute(m_soundMuted);
    // An older effect may report its end after a newer one has begun, so the id is compared before
    // the current one is cleared. If play() gives nothing, m_currentSound stays as it was.
    const std::optional<VoiceId> id = m_sound.play(file, loop, [this](VoiceId finished) {
        if (m_currentSound == finished)
            m_currentSound.reset();
    });
    if (id) {
        m_sounds << *id;
        m_currentSound = id;
    }
    return id;
}

void AudioModule::stopSound(VoiceId id)
{
    // remove() is true only the first time for an id, so a repeated or unknown id leaves the
    // effects voice alone.
    if (m_sounds.remove(id))
        m_sound.release();
}

void AudioModule::pause()
{
    m_paused = true;
    m_music.pause();
    m_sound.pause();
}

void AudioModule::resume()
{
    m_paused = false;
    m_music.resume();
    m_sound.resume();
}

void AudioModule::autoResume(double seconds)
{
    // With 4 s left of a timed pause, a request for 3 s changes nothing, while one for 6 s sets
    // the timer to 6 s and pauses again.
    if (m_timedPause.start(seconds, [this] { resume(); }))
        pause();
}

void AudioModule::setVolume(double volume)
{
    m_soundVolume = volume;
    m_sound.setVolume(volume);
    m_storage.setGlobalItem(KEY_CUR_SOUND, QString::number(volume));
}

void AudioModule::setMusic(double volume)
{
    m_musicVolume = volume;
    m_music.setVolume(volume);
    m_storage.setGlobalItem(KEY_CUR_MUSIC, QString::number(volume));
}

void AudioModule::setSoundMute(bool muted)
{
    // The exchange stores the new value and compares the old one, so an unchanged mute costs no
    // write to the store.
    if (std::exchange(m_soundMuted, muted) == muted)
        return;
    m_sound.setMute(muted);
    m_storage.setGlobalItem(KEY_SOUND_MUTE, muted ? "1" : "0");
}

void AudioModule::setMusicMute(bool muted)
{
    if (std::exchange(m_musicMuted, muted) == muted)
        return;
    m_music.setMute(muted);
    m_storage.setGlobalItem(KEY_MUSIC_MUTE, muted ? "1" : "0");
}

QObject *AudioModule::getPartAudio(const QString &partId) const
{
    QObject *audio = m_partAudio.value(partId);
    if (!audio)
        qCWarning(lcAudioModule, "AudioModule:getPartAudio - 没有找到文件, partDef = %s", qUtf8Printable(partId));
    return audio;
}

double AudioModule::storedNumber(const QString &key, double fallback) const
{
    bool isNumber = false;
    // A missing key becomes an empty string, which isn't a number and so gives the fallback. A
    // stored "0" is a number and stays 0, so silence survives a restart.
    const double number = m_storage.getGlobalItem(key).value_or(QString()).toDouble(&isNumber);
    return isNumber ? number : fallback;
}
