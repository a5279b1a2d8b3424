/*
 * Stands in for the loudspeaker: each override only updates plain fields, which a test reads
 * afterwards to see what the program asked for. Effects are kept as a growing log beside the loops
 * still running, whereas music is a single current file that the next one replaces.
 */
#pragma once

#include "device/audio/AudioOutput.h"
#include "device/audio/SoundFiles.h"

#include <algorithm>

/// A loudspeaker that writes down what it is told.
class RecordedAudio : public AudioOutput {
public:
    QStringList effects; ///< every one that was started, in order
    QStringList loops;   ///< those looping now
    QString music;       ///< empty when there is none
    int musicStarts = 0;
    bool musicLoops = false;
    QStringList preloaded;
    bool paused = false;
    double effectVolume = 0;
    double musicVolume = 0;

    qsizetype timesPlayed(Sound sound) const
    {
        // Counts in the log of starts, so a later stop doesn't lower the number and a sound
        // started twice counts twice.
        return std::ranges::count_if(effects,
                                     [=](const QString &file) { return SoundFiles::of(sound).contains(file); });
    }
    bool isPlaying(Music track) const { return music == SoundFiles::of(track); }

    void playEffect(const QString &file, bool looping) override
    {
        effects.append(file);
        if (looping)
            loops.append(file);
    }
    void stopEffect(const QString &file) override { loops.removeAll(file); }
    void stopEffects() override { loops.clear(); }
    void preloadEffect(const QString &file) override { preloaded.append(file); }
    void playMusic(const QString &file) override
    {
        music = file;
        musicLoops = true;
        ++musicStarts;
    }
    void playMusicOnce(const QString &file) override
    {
        // Has to come first: playMusic() sets musicLoops to true, and it counts the start.
        playMusic(file);
        musicLoops = false;
    }
    // Leaves musicLoops as it was, so that flag tells something only while `music` isn't empty.
    void stopMusic() override { music.clear(); }
    void setPaused(bool isPaused) override { paused = isPaused; }
    void setVolumes(double ofEffects, double ofMusic) override
    {
        effectVolume = ofEffects;
        musicVolume = ofMusic;
    }
};
