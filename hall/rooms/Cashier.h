#pragma once

#include "hall/rooms/Announcer.h"

#include <list>

namespace hall {

/// Turns gold into chips and back in one room, and keeps the applications that wait for the owner's yes.
class Cashier : public QObject {
    Q_OBJECT
public:
    static constexpr std::chrono::seconds buyInTime{60};
    enum class Approval { Needed, Given };

    Cashier(RoomState &room, RoomServices &services, const Announcer &announcer);

    /// Carries out what was agreed during a hand, and asks those who are short of chips to bring some.
    void serveSeats();
    /// Asks those who are out of the running hand, and short of chips, before it is settled.
    void callLosers();
    /// Tells somebody who is back how long his seat is still kept, if he must bring chips.
    void remind(const Member &member);
    void apply(const Member &member, Chips chips, Approval approval);
    void answer(UserId manager, UserId applicant, bool agreed);
    /// Who waits for a yes, oldest first.
    std::vector<UserId> applicants() const;
    /// What he waits for a yes to; 0 for nothing.
    Chips appliedFor(UserId id) const;
    void sendApplications(UserId manager) const;

    /// Ends whatever he was asked or has applied for.
    void forget(UserId id);
    /// The chips of all who have no seat become gold again.
    void payOutUnseated();

signals:
    void applicationsChanged();
    void answered(hall::UserId manager, hall::UserId applicant, hall::Chips chips, bool agreed);
    void chipsBrought();
    /// He is out of chips, and was refused or has let the time pass.
    void seatForfeited(hall::UserId id);

private:
    /// From the moment he is asked or applies until he has his chips.
    struct Wait {
        UserId id = 0;
        bool wasAsked = false;
        bool isAgreed = false;
        Timer deadline;
    };

    Wait *find(UserId id);
    Wait &startClock(UserId id);
    Chips close(UserId id);
    void tellTimeLeft(const Member &member, const Wait &wait) const;
    void ask(const Member &member);
    QString objectionTo(const Member &member, Chips chips);
    void agree(Wait &wait);
    void carryOut(UserId id, bool isTold);
    void turnDown(UserId id);
    void tellApplicant(UserId id, bool agreed) const;
    void tellManagers(UserId except = 0);

    RoomState &m_room;
    RoomServices &m_services;
    const Announcer &m_announcer;
    std::list<Wait> m_waits;
};

} // namespace hall
