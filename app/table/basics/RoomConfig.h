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
inline constexpr int DownSeat = 2;  ///< this place and the next lie on the right, and speak to the left
inline constexpr int FrontSeat = 3;
inline constexpr int TableSeatNum = 5;
inline constexpr int TotalSeat = TableSeatNum; ///< places
inline constexpr int HandCards = 3;
inline constexpr int PlayersForAHand = 2;
inline constexpr int WaitTime = 15;        ///< seconds of a countdown that is given none
inline constexpr int LobbyOrientation = 0; ///< 1 would be landscape

// Results that only the card game's room answers carry
inline constexpr int CAN_CREATE_VIP_ROOM = 1115;
inline constexpr int GOLDBAR_ERROR = 4006;
inline constexpr int AGENT_ROOM_CLOSE = 4008;
inline constexpr int CREATE_VIP_ROOM_OUT_LIMIT = 4009;
inline constexpr int GPS_CLOSE = 4014;

/// Whether the table has a seat, or a place, of that number.
constexpr bool isSeatOrPlace(qint64 number)
{
    return number >= 1 && number <= TableSeatNum;
}

/// An amount from the server, cut to a range in which sums and multiples can't overflow.
constexpr qint64 chipsFrom(qint64 amount)
{
    constexpr qint64 most = 1'000'000'000'000'000;
    return std::clamp(amount, -most, most);
}

} // namespace RoomConfig
