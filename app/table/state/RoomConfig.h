#pragma once

#include "protocol/TableOperations.h"

#include <QtGlobal>
#include <algorithm>

/// The server's number of a seat, 1 to 5; 0 is none. Where it is drawn is its place: see TableSeats.
using SeatNumber = qint64;

/// The constants of the card game.
namespace RoomConfig {

using namespace TableOperations;

inline constexpr int OwnerSeat = 1; ///< the place at the bottom of the screen
inline constexpr int TableSeatNum = 5;
inline constexpr int HandCards = 3;
inline constexpr int PlayersForAHand = 2;

/// An amount from the server, cut to a range in which sums and multiples can't overflow.
constexpr qint64 chipsFrom(qint64 amount)
{
    constexpr qint64 most = 1'000'000'000'000'000;
    return std::clamp(amount, -most, most);
}

} // namespace RoomConfig
