#pragma once

#include <QList>
#include <QString>

namespace zhajinhua_message_pb {
class ShowPlayerDistanceResp;
}

/// What the server knows of where the players are.
struct PlayerDistances {
    struct Player {
        qint64 playerIndex = 0;
        QString name; ///< shortened: two share a line
        QString headImgUrl;
        qint64 openGps = 0;

        bool isLocated() const { return openGps == 0; }
        bool hasLocationOff() const { return openGps == 1; }
    };
    struct Pair {
        Player a;
        Player b;
        qint64 distance = 0;
        bool tooClose = false; ///< by the server's limit
    };

    /// Nothing from an answer that reports a failure. A pair with a player who isn't listed is left out.
    static PlayerDistances of(const zhajinhua_message_pb::ShowPlayerDistanceResp &answer);

    QList<Player> players;
    QList<Pair> pairs;
};
