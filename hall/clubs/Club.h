#pragma once

#include "hall/Accounts.h"
#include "hall/rooms/RoomTerms.h"
#include "model/Clock.h"

#include <set>

namespace hall {

using ClubId = qint64;
using Seconds = std::chrono::seconds;

inline Seconds secondsNow()
{
    return Seconds(Clock::secondsSinceEpoch());
}

struct Membership {
    Seconds joinedAt{0};
    // What a manager hasn't looked at yet
    int newApplications = 0;
    int newRecords = 0;
    int newLogEntries = 0;
};

/// To join, or with a room, to bring chips there.
struct Application {
    enum State { Waiting, Passed, Ignored, Lapsed };

    qint64 id = 0;
    UserId applicant = 0;
    Seconds madeAt{0};
    RoomNumber room = 0;
    Chips chips = 0;
    State state = Waiting;
    Seconds decidedAt{0};

    bool isWaiting() const { return state == Waiting; }
    void decide(State verdict)
    {
        state = verdict;
        decidedAt = secondsNow();
    }
};

struct LogEntry {
    enum Event { Joined = 1, Left, Removed, MadeManager, BoughtIn, NoManager, MadeOwner };

    Event event = Joined;
    UserId player = 0;
    Seconds at{0};
    UserId by = 0;
    Chips chips = 0;
};

/// What its owner may change.
struct ClubTerms {
    QString name;
    QString summary;
    QString icon = "1";
    bool managersCreate = true;
    bool managersStart = true;
    bool isListed = true;
};

struct Club {
    ClubId id = 0;
    ClubTerms terms;
    UserId owner = 0; ///< 0 once it is dismissed
    std::set<UserId> managers;
    std::map<UserId, Membership> members; ///< the owner too
    std::vector<Application> applications;
    std::vector<LogEntry> log;
    bool isSample = false;
    std::set<UserId> invited; ///< all whom a sample club has once made members unasked

    /// The one that players see.
    QString number() const { return QString::number(200'000 + id); }
    bool has(UserId player) const { return members.contains(player); }
    /// The owner is one too.
    bool isManager(UserId player) const { return player == owner || managers.contains(player); }
    bool mayCreateRoom(UserId player) const { return player == owner || (isManager(player) && terms.managersCreate); }
    bool mayStartGame(UserId player) const { return player == owner || (isManager(player) && terms.managersStart); }
    /// Null if none waits. `room` is 0 for the one to join.
    Application *waiting(UserId applicant, RoomNumber room)
    {
        const auto found = std::ranges::find_if(applications, [=](const Application &one) {
            return one.isWaiting() && one.applicant == applicant && one.room == room;
        });
        return found == applications.end() ? nullptr : &*found;
    }
};

} // namespace hall
