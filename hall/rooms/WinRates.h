#pragma once

#include "hall/rooms/RoomState.h"

namespace hall {

/// The share of his hands that each player has won, in whole percent, over all rooms.
class WinRates {
public:
    void count(const HandRecord &hand);

    int ever(UserId id) const { return since(id, std::chrono::days::min()); }
    int lastSevenDays(UserId id) const;

private:
    struct Tally {
        int played = 0;
        int won = 0;
    };

    int since(UserId id, std::chrono::days firstDay) const;

    std::map<UserId, std::map<std::chrono::days, Tally>> m_tallies;
};

} // namespace hall
