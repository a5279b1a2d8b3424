#pragma once

#include "protocol/Frame.h"

#include <memory>

namespace kyd_game_message_pb {
class TableInfo;
}

// What the big stages are activated with.

struct LobbyData {
    std::optional<GameId> reconnect_flag; ///< the game in whose room the player still sits
    int reconnect_roomtype = 0;
};

/// Of "CreateRoomPart".
struct CreateRoomData {
    qint64 clubId = 0; ///< 0 for a private room
};

struct TableData {
    GameId gameId = 0;
    std::shared_ptr<const kyd_game_message_pb::TableInfo> tableinfo;
    std::optional<qint64> replayedFor; ///< in a replay, the player through whose eyes it is seen
};
