#pragma once

#include "table/basics/RoomConfig.h"
#include "table/basics/TableMessages.h"

#include <QList>
#include <QString>

/// What the table knows of one player.
struct TablePlayer {
    qint64 playerIndex = 0; ///< his user id
    QString name;
    QString headImgUrl;
    int sex = 0;
    SeatNumber tablepos = 0;
    qint64 status = 0; ///< bits of RoomConfig
    qint64 currentChips = 0;
    qint64 roundChips = 0; ///< put in during this hand; in a settlement, taken from the pot
    QList<int> cards;
    QString careerRate;
    QString sevenRate;
    qint64 playerType = 0; ///< above 0: the room's creator or an administrator

    bool has(int statusBit) const { return status & statusBit; }
};

TablePlayer decodePlayer(const game_pb::PlayerInfo &info);

template <typename PlayerInfos>
QList<TablePlayer> decodePlayers(const PlayerInfos &infos)
{
    QList<TablePlayer> players;
    for (const game_pb::PlayerInfo &info : infos)
        players << decodePlayer(info);
    return players;
}
