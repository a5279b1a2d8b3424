#pragma once

#include "hall/rooms/Pace.h"
#include "hall/rooms/ThreeCards.h"
#include "hall/rooms/WinRates.h"

namespace hall {

class ClubBook;
class Notices;
class Switchboard;

/// Cards for some seats; the others get theirs from the rest of the deck.
using Deal = std::map<Seat, ThreeCards>;

/// What all rooms of a hall share.
struct RoomServices {
    Switchboard &switchboard;
    Accounts &accounts;
    Notices &notices;

    ClubBook &clubs;
    Pace pace;
    bool isPlain = false; ///< see Rooms::leaveOutExtras()
    /// Everybody sees the room numbers that it draws, and must not learn the cards from them.
    QRandomGenerator random = *QRandomGenerator::system();
    Deal nextDeal;
    WinRates winRates;

    const Account &account(UserId id) const { return *accounts.find(id); }
    /// Both ends included.
    qint64 draw(qint64 least, qint64 most) { return std::uniform_int_distribution(least, most)(random); }
};

} // namespace hall
