#pragma once

#include <QMap>
#include <QString>

/// What a named cue plays.
struct Cue {
    enum class Channel { Effect, Music, MusicOnce };

    QString key;  ///< "SOUND_GOLDSHARK_PANDA"
    QString file; ///< in the sounds folder; one under "cues/" isn't shipped
    Channel channel = Channel::Effect;
};

/// The cues of all games of the hall, by name. A cue borrows one of our sounds where one fits; the others are named
/// after their keys, such as "cues/sound_goldshark_panda.wav", and are heard as soon as that file is there.
const QMap<QString, Cue> &ResourceConfig();
