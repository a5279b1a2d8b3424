#pragma once

#include "hall/clubs/Club.h"
#include "hall/rooms/Betting.h"
#include "model/Clock.h"
#include "protocol/TableOperations.h"

#include <set>

namespace hall {

/// Somebody in a room, seated or looking on.
struct Member {
    UserId id = 0;
    Seat seat = noSeat;
    bool playsByItself = false;        ///< a bot that no test steers
    bool isDealtIn = false;            ///< in the running hand, and on his seat ever since
    bool followsAutomatically = false; ///< until the hand ends
    bool hasVoidHand = false;          ///< a restart has ended his hand, and he hasn't been told
    bool isCalled = false;             ///< for chips: without them he loses his seat
    Chips applied = 0;                 ///< he has asked for these chips, and hasn't got them
    Milliseconds appliedAt{0};         ///< since 1970
    bool isPromised = false;           ///< what he has applied for: he gets it after his hand
    int handsMissed = 0;               ///< dealt to him in a row while he wasn't connected

    bool isSeated() const { return seat != noSeat; }
    bool waitsForYes() const { return applied > 0 && !isPromised; }
};

/// The chips of somebody who has brought some. What he puts in during a hand stays here until the settlement, so a
/// hand is made void by forgetting it.
struct Purse {
    Chips broughtIn = 0;
    Chips takenOut = 0;
    Chips chips = 0;

    Chips score() const { return chips + takenOut - broughtIn; }
};

struct HandRecord {
    Milliseconds endedAt{0}; ///< since 1970
    std::vector<Contender> contenders;

    Chips pot() const { return potOf(contenders); }
    /// Null if he wasn't dealt in.
    const Contender *find(UserId id) const;
};

using TableOperations::RoomPhase;

/// Everything that is known of a room. Room, Cashier and Dealer change it; all others only read.
struct RoomState {
    RoomNumber number = 0;
    RoomTerms terms;
    UserId creator = 0;
    ClubId clubId = 0;          ///< 0 for a private room
    const Club *club = nullptr; ///< found by Rooms
    Milliseconds openedAt{0};   ///< since 1970
    Milliseconds startedAt{0};  ///< of the first hand; 0 before it
    bool isStarted = false;
    bool isPaused = false;
    bool isOver = false;
    Milliseconds endsAt{0}; ///< since 1970

    std::vector<Member> members;
    std::set<UserId> visitors; ///< all who have ever entered
    std::map<UserId, Purse> purses;
    std::vector<HandRecord> records;

    Seat banker = noSeat; ///< none before the first hand
    std::optional<Betting> hand;
    Milliseconds turnOpensAt{0}; ///< when the actor's client shows his buttons
    bool isSettling = false;     ///< the pause after a hand

    RoomPhase phase() const;
    /// The whole duration until the first hand is dealt.
    Milliseconds timeLeft() const;
    /// The room ends, after the running hand.
    bool isTimeOver() const { return Clock::sinceEpoch() >= endsAt; }
    bool isManager(UserId id) const { return club ? club->isManager(id) : id == creator; }
    std::vector<std::pair<UserId, Purse>> bestFirst() const;

    Member *member(UserId id);
    const Member *member(UserId id) const;
    /// 0 for a free seat.
    UserId playerAt(Seat seat) const;
    std::vector<Seat> freeSeats() const;
    int countSeated() const { return seatCount - int(freeSeats().size()); }

    /// His part in the running hand, if he has one.
    const Contender *contenderOf(const Member &member) const;
    /// Who is to act; 0 for nobody.
    UserId actor() const { return hand && hand->actor() ? hand->actor()->id : 0; }
    Chips pot() const { return hand ? hand->pot() : 0; }
    /// In front of him, without what he has put into the pot.
    Chips chipsOf(UserId id) const;
    bool mustBringChips(const Member &member) const;
    /// What he waits for a yes to; 0 for nothing.
    Chips appliedFor(UserId id) const;
    /// The end of his last hand; 0 if he was never dealt in.
    Milliseconds lastPlayedBy(UserId id) const;
    /// Who waits for a yes, oldest first.
    std::vector<UserId> applicants() const;
};

inline constexpr Milliseconds timeToStart = 1h; ///< for the first hand of a room, from when somebody last entered
inline constexpr Milliseconds turnTime = 30s;

} // namespace hall
