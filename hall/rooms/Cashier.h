#pragma once

#include "hall/rooms/Announcer.h"

namespace hall {

/// Turns gold into chips and back in one room: calls for chips, and sees to the applications for them.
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
    void apply(Member &member, Chips chips, Approval approval);
    void answer(UserId manager, UserId applicant, bool agreed);
    void sendApplications(UserId manager) const;

    /// Ends whatever he was asked or has applied for.
    void forget(Member &member);
    /// The chips of all who have no seat become gold again.
    void payOutUnseated();

signals:
    void applicationsChanged();
    void answered(hall::UserId manager, hall::UserId applicant, hall::Chips chips, bool agreed);
    void chipsBrought();
    /// He is out of chips, and was refused or has let the time pass.
    void seatForfeited(hall::UserId id);

private:
    void callForChips(Member &member);
    void startClock(UserId id);
    void tellTimeLeft(const Member &member) const;
    QString objectionTo(const Member &member, Chips chips) const;
    void agree(Member &member);
    void carryOut(Member &member, bool isTold);
    void turnDown(Member &member);
    Chips close(Member &member);
    void tellApplicant(UserId id, bool agreed) const;
    void tellManagers(UserId except = 0);

    RoomState &m_room;
    RoomServices &m_services;
    const Announcer &m_announcer;
    std::map<UserId, Timer> m_deadlines; ///< of those who were called for chips or wait for a yes
};

} // namespace hall
