#pragma once

#include "shell/Days.h"

/// One room that the player has played in.
struct RoomRecord {
    QString key; ///< its number and day: another day's room may have the same number
    QString roomId;
    QString roomName;
    qint64 endTime = 0; ///< milliseconds since 1970; below 0 while the room runs
    qint64 score = 0;
    qint64 rate = 0;
    qint64 round = 0; ///< the room's hands
    qint64 bottom = 0;

    QDateTime end() const { return localTime(endTime < 0 ? Clock::secondsSinceEpoch() : endTime / 1000); }
    QVariantMap row() const
    {
        return {{"key", key},
                {"roomId", roomId},
                {"name", roomName},
                {"time", end().toString("HH:mm")},
                {"score", double(score)},
                {"rate", QString("%1%").arg(rate)},
                {"round", int(round)},
                {"bottom", double(bottom)}};
    }
};
