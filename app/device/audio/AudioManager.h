#pragma once

#include "device/audio/AudioOutput.h"
#include "device/audio/Sound.h"
#include "device/audio/TimedPause.h"
#include "model/setup/Assets.h"
#include "model/setup/AudioResourceConfig.h"

#include <memory>

class Settings;

/// All that the client plays: effects, voice lines and music, at two volumes that are kept between runs.
class AudioManager {
public:
    static constexpr double defaultVolume = 0.6;

    AudioManager(Settings &settings, std::unique_ptr<AudioOutput> output, Assets assets = {});

    void playSound(Sound sound);
    /// Until it is stopped.
    void loopSound(Sound sound);
    void stopSound(Sound sound);
    /// `line` as in the file names of `ui/sounds/voices`: "blind", "side-show", "pack-line-1", "chat-3".
    void playVoice(Speaker speaker, const QString &line);
    /// A cue of ResourceConfig(), such as "clickbtn". One whose file isn't there is logged and changes nothing.
    void playCue(const QString &name);
    void StopAllSound();
    /// Music and effects. Nothing calls it.
    void deactivate();
    /// One step of preloading, to be called once for each of `paths`. Gives the number of the next step; the first
    /// is 1.
    int initProgress(const QMap<QString, QString> &paths = AudioResourceConfig());

    /// Loops, in place of the track before. The track that is already playing plays on.
    void playMusic(Music music);
    void StopMusic();
    /// A looping track; what a cue plays only once doesn't count.
    bool isMusicPlaying() const { return !m_track.isEmpty() && !isSilent(); }

    /// Nothing is heard until resume(); effects asked for meanwhile are dropped.
    void pause();
    void resume();
    /// Pauses for the length of a voice clip, in whole seconds. A longer pause that is still running stands.
    void autoResume(double seconds);
    /// Nothing is heard from the background either. The return ends no pause, and no pause's end is heard there.
    void setInBackground(bool inBackground);
    /// Nor while a message is recorded, whatever pause begins or ends meanwhile.
    void setRecording(bool recording);

    /// The volumes of the effects and of the music, from 0 to 1. Only saveVolume() keeps them.
    double getVolume() const { return m_effectVolume; }
    double getMusic() const { return m_musicVolume; }
    void setVolume(double volume);
    void setMusic(double volume);
    void saveVolume();
    /// Takes the volumes that are stored for one game. Where it has none, the app's stay.
    void restoreGameVolumes(quint32 gameId);

    /// Two flags for a game's own use. What is heard depends on the volumes alone.
    bool getSoundState() const { return m_soundState; }
    bool getMusicState() const { return m_musicState; }
    void setSoundState(bool state) { m_soundState = state; }
    void setMusicState(bool state) { m_musicState = state; }

    /// Factors on the two volumes that turn the game down while a microphone is open. They are never saved.
    double getRatio() const { return m_effectRatio; }
    double getMusciRatio() const { return m_musicRatio; }
    void setRatio(double ratio);
    void setMusciRatio(double ratio);

private:
    bool isSilent() const { return m_paused || m_inBackground || m_recording; }
    QString updatedOr(const QString &file) const;
    QString nextFileOf(Sound sound);
    void playOnce(const QString &file);
    void loopTrack(const QString &file);
    void restoreVolumes(const QString &keySuffix);
    void applyVolumes();

    Settings &m_settings;
    std::unique_ptr<AudioOutput> m_output;
    Assets m_assets;
    double m_effectVolume = defaultVolume;
    double m_musicVolume = defaultVolume;
    double m_effectRatio = 1;
    double m_musicRatio = 1;
    bool m_soundState = false;
    bool m_musicState = false;
    int m_initIndex = 1;
    QString m_track;
    QString m_lastVariant;
    bool m_paused = false;
    bool m_inBackground = false;
    bool m_recording = false;
    TimedPause m_timedPause;
};
