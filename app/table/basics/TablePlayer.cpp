/*
 * Copies a player message into the table's own TablePlayer, with both chip amounts cut to a range
 * in which sums can't overflow.
 */
#include "table/basics/TablePlayer.h"

#include "kyd_game_message.pb.h"

TablePlayer decodePlayer(const game_pb::PlayerInfo &info)
{
    // An empty or non-numeric uid converts to 0, and then the message's playerindex serves as the
    // id.
    const qint64 uid = QString::fromStdString(info.uid()).toLongLong();
    return {.playerIndex = uid != 0 ? uid : info.playerindex(),
            .name = QString::fromStdString(info.name()),
            .headImgUrl = QString::fromStdString(info.headimgurl()),
            .sex = int(info.sex()),
            .tablepos = info.tablepos(),
            .status = info.status(),
            .currentChips = RoomConfig::chipsFrom(info.currentchips()),
            .roundChips = RoomConfig::chipsFrom(info.roundchips()),
            .cards = {info.cards().begin(), info.cards().end()},
            .careerRate = QString::fromStdString(info.careerrate()),
            .sevenRate = QString::fromStdString(info.sevenrate()),
            .playerType = info.playertype()};
}
