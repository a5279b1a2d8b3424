#pragma once

#include "device/NativeBridge.h"

#include <array>

namespace kyd_game_message_pb {
class GetPlayersGpsInfoAck;
}

/// Where the players of a table for four are, by place, and how near they may be to each other.
struct SeatDistances {
    static constexpr int seatCount = 4;
    /// The places of the pairs 1 to 6.
    static constexpr std::array<std::pair<int, int>, 6> pairs{{{1, 2}, {1, 3}, {1, 4}, {2, 3}, {2, 4}, {3, 4}}};

    static SeatDistances of(const kyd_game_message_pb::GetPlayersGpsInfoAck &answer);

    bool isLocated(int place) const;
    /// In metres with one decimal, for a pair from 1 to 6. Nothing unless both are located.
    std::optional<double> distanceOf(int pair) const;

    std::array<Position, seatCount> positions;
    qint64 limit = 0; ///< metres
};
