#pragma once

#include "hall/Accounts.h"

#include <chrono>

namespace hall {

using Chips = qint64;
using RoomNumber = qint64;

/// 1 to seatCount, in the order of play.
using Seat = int;
inline constexpr Seat noSeat = 0;
inline constexpr int seatCount = 5;

/// What the creator of a room has chosen.
struct RoomTerms {
    QString name = "Table";
    Chips ante = 10;
    std::chrono::minutes duration{30}; ///< from the first hand
    Chips minBuyIn = 100;
    Chips maxBuyIn = 1000;
    int roundLimit = 0; ///< betting rounds until all compare; 0 none
    bool checksLocation = false;
    int capacity = 20; ///< players and onlookers

    bool operator==(const RoomTerms &) const = default;
};

} // namespace hall
