/*
 * Declares voices that are told apart by id, each with its file, its wishes for volume and pause,
 * and the player of its current round. The wishes are kept beside the player because a looping
 * voice gets a new one each round.
 */
#pragma once

#include "device/audio/SoundSystem.h"

#include <QObject>
#include <map>
#include <memory>

class QMediaPlayer;

/// Voices through Qt Multimedia, a player for each. None starts while the system has no sound device.
class MultimediaVoices : public QObject, public AudioVoices {
public:
    explicit MultimediaVoices(SoundSystem::PathOf pathOf);
    // Defined where QMediaPlayer is complete, which its unique_ptr needs.
    ~MultimediaVoices() override;

    std::optional<VoiceId> play(const QString &file, bool loop, double volume, Finished finished) override;
    void stop(VoiceId id) override;
    void setPaused(VoiceId id, bool paused) override;
    void setVolume(VoiceId id, double volume) override;
    bool isPlaying(VoiceId id) const override;

private:
    struct Voice {
        QString file;
        bool loop = false;
        double volume = 1;
        Finished finished;
        bool paused = false;
        std::unique_ptr<QMediaPlayer> player;

        void steerPlayer() const;
    };

    void startRound(VoiceId id);
    void followPlayer(VoiceId id);

    const SoundSystem::PathOf m_pathOf;
    std::map<VoiceId, Voice> m_voices;
    VoiceId m_lastId = 0;
};
