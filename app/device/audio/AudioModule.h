#pragma once

#include "device/audio/AudioAdapter.h"
#include "device/audio/TimedPause.h"

#include <QHash>
#include <QPointer>
#include <QSet>
#include <memory>

class StorageModule;

/// Plays files on two voices, music and effects, each with a volume and a mute that are kept in the encrypted store.
/// The client's own screens use AudioManager.
class AudioModule {
public:
    AudioModule(StorageModule &storage, std::unique_ptr<AudioVoices> voices);

    /// Loads the settings and gives them to the voices.
    void activate();
    void deactivate();
    void loadSetting();

    void playMusic(const QString &file, bool loop = true);
    void stopMusic() { m_music.stop(); }
    void StopMusic() { stopMusic(); }
    bool isMusicPlaying() const { return m_music.isPlaying(); }

    /// Takes the effects voice over: volume, mute, pause and stop act on the latest effect only.
    std::optional<VoiceId> playSound(const QString &file, bool loop = false);
    /// Any id from playSound() stops the latest effect, once.
    void stopSound(VoiceId id);
    /// The latest effect, until it has finished.
    std::optional<VoiceId> currentSound() const { return m_currentSound; }
    /// No text has a sound.
    void playTextSound([[maybe_unused]] int textId) {}

    /// Nothing starts until resume().
    void pause();
    void resume();
    void autoResume(double seconds);

    /// The volumes of the effects and of the music.
    double getVolume() const { return m_soundVolume; }
    double getMusic() const { return m_musicVolume; }
    void setVolume(double volume);
    void setMusic(double volume);
    /// They are stored as they are set.
    void saveVolume() {}

    bool isSoundMuted() const { return m_soundMuted; }
    bool isMusicMuted() const { return m_musicMuted; }
    void setSoundMute(bool muted);
    void setMusicMute(bool muted);

    // Kept for a caller; nothing here reads them.
    double getRatio() const { return m_ratio; }
    double getMusciRatio() const { return m_musicRatio; }
    bool getSoundState() const { return m_soundState; }
    bool getMusicState() const { return m_musicState; }
    void setRatio(double ratio) { m_ratio = ratio; }
    void setMusciRatio(double ratio) { m_musicRatio = ratio; }
    void setSoundState(bool state) { m_soundState = state; }
    void setMusicState(bool state) { m_musicState = state; }

    void registerPartAudio(const QString &partId, QObject *audio) { m_partAudio[partId] = audio; }
    void unRegisterPartAudio(const QString &partId) { m_partAudio.remove(partId); }
    QObject *getPartAudio(const QString &partId) const;

private:
    double storedNumber(const QString &key, double fallback) const;

    StorageModule &m_storage;
    std::unique_ptr<AudioVoices> m_voices;
    AudioAdapter m_music;
    AudioAdapter m_sound;
    QSet<VoiceId> m_sounds;
    std::optional<VoiceId> m_currentSound;

    bool m_paused = false;
    TimedPause m_timedPause;
    double m_soundVolume = 1;
    double m_musicVolume = 1;
    bool m_soundMuted = false;
    bool m_musicMuted = false;

    double m_ratio = 1;
    double m_musicRatio = 1;
    bool m_soundState = false;
    bool m_musicState = false;
    QHash<QString, QPointer<QObject>> m_partAudio;
};
