#pragma once

#include "device/audio/SoundSystem.h"

#include <QElapsedTimer>
#include <QObject>
#include <QUrl>
#include <functional>
#include <map>
#include <memory>

class QMediaPlayer;
class QSoundEffect;

/// Plays through Qt Multimedia. Its calls can take long, so it lives on the thread of a ThreadedAudio.
class MultimediaPlayer : public QObject, public AudioOutput {
public:
    explicit MultimediaPlayer(SoundSystem::PathOf pathOf);
    ~MultimediaPlayer() override;

    void playEffect(const QString &file, bool looping) override;
    void stopEffect(const QString &file) override;
    void stopEffects() override;
    void preloadEffect(const QString &file) override;
    void playMusic(const QString &file) override;
    void playMusicOnce(const QString &file) override;
    void stopMusic() override;
    void setPaused(bool paused) override;
    void setVolumes(double effects, double music) override;

private:
    /// One file, with a channel for each time that it sounds at once.
    struct Effect {
        std::vector<std::unique_ptr<QSoundEffect>> channels;
        QElapsedTimer sinceStart;
        bool looping = false;

        void silence();
    };

    QUrl urlOf(const QString &file) const { return QUrl::fromLocalFile(m_pathOf(file)); }
    void start(const QString &file, Effect &effect);
    void startMusic(const QString &file, std::function<void()> atEnd);
    void followMusicState();

    const SoundSystem::PathOf m_pathOf;
    std::map<QString, Effect> m_effects;
    std::unique_ptr<QMediaPlayer> m_music;
    double m_effectVolume = 0;
    double m_musicVolume = 0;
    bool m_paused = false;
};
