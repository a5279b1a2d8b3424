#include "table/panels/distances/PlayerDistances.h"

#include "table/basics/TableFormat.h"
#include "zhajinhua_message.pb.h"

namespace {

constexpr int nameWidth = 10;

} // namespace

PlayerDistances PlayerDistances::of(const zhajinhua_message_pb::ShowPlayerDistanceResp &answer)
{
    if (answer.retcode() != 0)
        return {};
    QList<Player> players;
    for (const auto &one : answer.playergps()) {
        players.append({one.playerindex(), ConvertString(QString::fromStdString(one.playername()), nameWidth),
                        QString::fromStdString(one.headimgurl()), one.opengps()});
    }
    QList<Pair> pairs;
    for (const auto &pair : answer.playerdistance()) {
        const auto a = std::ranges::find(players, pair.playerindexa(), &Player::playerIndex);
        const auto b = std::ranges::find(players, pair.playerindexb(), &Player::playerIndex);
        if (a != players.end() && b != players.end())
            pairs.append({*a, *b, pair.distance(), pair.distance() < answer.limitdis()});
    }
    return {players, pairs};
}
