#pragma once

#include <QString>

/// The loudspeaker: any number of effects at once, and one looping track of music. Files are named from the sounds
/// folder, such as "effects/click.wav". No call waits for the sound system.
class AudioOutput {
public:
    virtual ~AudioOutput() = default;

    virtual void playEffect(const QString &file, bool looping) = 0;
    virtual void stopEffect(const QString &file) = 0;
    virtual void stopEffects() = 0;
    /// Loads it, so that it starts at once. Music needs no such thing: it is read while it plays.
    virtual void preloadEffect(const QString &file) = 0;

    virtual void playMusic(const QString &file) = 0;
    /// In place of the looping track, and silence after it.
    virtual void playMusicOnce(const QString &file) = 0;
    virtual void stopMusic() = 0;

    /// Holds the music and the looping effects, also those started meanwhile; other effects end.
    virtual void setPaused(bool paused) = 0;
    /// From 0 to 1.
    virtual void setVolumes(double effects, double music) = 0;
};
