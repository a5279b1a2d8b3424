#pragma once

#include "hall/rooms/RoomState.h"

namespace hall {

/// In a room that checks locations, players keep at least so many metres apart.
inline constexpr int leastDistance = 100;

struct Distance {
    UserId from = 0;
    UserId to = 0;
    int metres = 0;

    bool isTooClose() const { return metres < leastDistance; }
};

/// Nothing for coordinates that aren't on the globe, which is how a client says that it doesn't know.
std::optional<Account::Position> positionAt(double latitude, double longitude);
/// Where a bot says it is: a kilometre or more from every other.
Account::Position homeOfBot(UserId bot);
/// Each pair of those in the room once, as far as both positions are known.
std::vector<Distance> distancesIn(const RoomState &room, const Accounts &accounts);
bool isCloseToSomebodyIn(const RoomState &room, UserId newcomer, const Accounts &accounts);

} // namespace hall
