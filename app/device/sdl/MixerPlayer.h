#pragma once

#include "device/audio/SoundSystem.h"
#include "device/sdl/Mixer.h"

#include <QElapsedTimer>
#include <map>

/// Effects and music, on the thread of the Mixer.
class MixerPlayer : public QObject, public AudioOutput {
public:
    MixerPlayer(Mixer &mixer, SoundSystem::PathOf pathOf);

    /// False while there is no loudspeaker. With it the music goes on too.
    bool open();

    void playEffect(const QString &file, bool looping) override;
    void stopEffect(const QString &file) override;
    void stopEffects() override;
    void preloadEffect(const QString &file) override;
    void playMusic(const QString &file) override { setTrack({file, true}); }
    void playMusicOnce(const QString &file) override { setTrack({file, false}); }
    void stopMusic() override { setTrack({}); }
    void setPaused(bool paused) override;
    void setVolumes(double effects, double music) override;

private:
    struct Effect {
        Mixer::Chunk sound;
        QElapsedTimer sinceStart;
        bool looping = false;
    };
    struct Track {
        QString file; ///< empty when there is none
        bool looping = false;
        double position = 0; ///< where it goes on, in seconds
    };

    bool load(const QString &file, Effect &effect);
    void start(const QString &file, Effect &effect);
    void silence(const Effect &effect) const;
    void setTrack(const Track &track);
    void startTrack();
    void keepPlace();
    void followMusicState();
    void watchMusic();
    bool isMusicAudible() const { return !m_track.file.isEmpty() && !m_paused && m_musicVolume > 0; }

    Mixer &m_mixer;
    const SoundSystem::PathOf m_pathOf;
    std::map<QString, Effect> m_effects;
    Track m_track;
    Mixer::Music m_music; ///< the track while the mixer is open
    QTimer m_musicWatch{this};
    double m_effectVolume = 0;
    double m_musicVolume = 0;
    bool m_paused = false;
};
