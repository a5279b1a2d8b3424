#pragma once

#include "hall/rooms/Announcer.h"

namespace kyd_poker_message_pb {
class PlayerOprtNotify;
}

namespace hall {

/// Runs the hands of one room: deals, lets the players act in their turn and time, leaves the clients a gap to show
/// each step, and settles.
class Dealer : public QObject {
    Q_OBJECT
public:
    Dealer(RoomState &room, RoomServices &services, const Announcer &announcer);

    /// Does nothing with fewer than two players who have chips, or if only bots would see the hand.
    void deal();
    /// A look, a pack, a bet or a compare. What the rules don't allow him now is dropped.
    void act(UserId id, int operation);
    void switchAutomaticFollow(Member &member);
    /// Takes him out of the hand at once. A compare that he is part of is first played to its end.
    void withdraw(UserId id);
    /// Forgets the running hand; the stakes stay with those who put them in.
    void voidHand();

signals:
    void acted();
    void settled();

private:
    using Notify = kyd_poker_message_pb::PlayerOprtNotify;

    bool isPresent(const Member &member) const;
    std::vector<Contender> playersReady() const;
    void handOutCards(std::vector<Contender> &players);

    void perform(const Contender &contender, int operation);
    void look(const Contender &contender);
    void pack(const Contender &contender);
    void bet(const Contender &contender, int operation, void (Betting::*move)(), Milliseconds gap = 0ms);
    void compare(const Contender &contender, int operation);
    void resolveAllIn();
    void compareAll();
    void settle();
    void followAutomatically();

    Notify noticeOf(int operation, const Contender *contender) const;
    void announce(Notify notice, Milliseconds gap);
    void timeTurn(Milliseconds gap);
    void timeAutomaticFollow();
    void endGap();
    const Contender *stillIn(UserId id) const;

    RoomState &m_room;
    RoomServices &m_services;
    const Announcer &m_announcer;

    UserId m_actor = 0;
    Timer m_deadline;
    Timer m_automaticFollow;
    Timer m_gap;
    std::vector<std::pair<UserId, int>> m_heldBack; ///< actions that came in during the gap
};

} // namespace hall
