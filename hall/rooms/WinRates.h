#pragma once

#include "hall/rooms/RoomState.h"

namespace hall {

/// Of one player's hands.
struct WinTally {
    int played = 0;
    int won = 0;

    void count(const Contender &hand);
    /// In whole percent.
    int rate() const { return played > 0 ? qRound(100.0 * won / played) : 0; }
};

/// The share of his hands that each player has won, in whole percent, over all rooms.
class WinRates {
public:
    void count(const HandRecord &hand);

    int ever(UserId id) const { return since(id, std::chrono::days::min()); }
    int lastSevenDays(UserId id) const;

private:
    int since(UserId id, std::chrono::days firstDay) const;

    std::map<UserId, std::map<std::chrono::days, WinTally>> m_tallies;
};

} // namespace hall
