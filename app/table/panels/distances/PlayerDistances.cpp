/*
 * Turns the server's answer into plain players and pairs, in the order in which they were sent.
 * The players are read first, because a pair names its two by index only and is filled with copies
 * from that list.
 */
#include "table/panels/distances/PlayerDistances.h"

#include "table/basics/TableFormat.h"
#include "zhajinhua_message.pb.h"

namespace {

constexpr int nameWidth = 10;
// More than any table has, but a server may send any number.
constexpr qsizetype mostPlayers = 50;
constexpr qsizetype mostPairs = 500;

} // namespace

PlayerDistances PlayerDistances::of(const zhajinhua_message_pb::ShowPlayerDistanceResp &answer)
{
    if (answer.retcode() != 0)
        return {};
    QList<Player> players;
    for (const auto &one : answer.playergps()) {
        if (players.size() == mostPlayers)
            break;
        players.append({one.playerindex(), ConvertString(QString::fromStdString(one.playername()), nameWidth),
                        QString::fromStdString(one.headimgurl()), one.opengps()});
    }
    QList<Pair> pairs;
    for (const auto &pair : answer.playerdistance()) {
        // The limit counts the pairs that were kept, so those left out below don't use it up.
        if (pairs.size() == mostPairs)
            break;
        const auto a = std::ranges::find(players, pair.playerindexa(), &Player::playerIndex);
        const auto b = std::ranges::find(players, pair.playerindexb(), &Player::playerIndex);
        // A player cut off by mostPlayers counts as not listed too. The limit itself isn't too
        // close: with a limit of 100, 99 is flagged and 100 is not.
        if (a != players.end() && b != players.end())
            pairs.append({*a, *b, pair.distance(), pair.distance() < answer.limitdis()});
    }
    return {players, pairs};
}
