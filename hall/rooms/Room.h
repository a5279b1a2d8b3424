#pragma once

#include "hall/rooms/Cashier.h"
#include "hall/rooms/Dealer.h"

namespace hall {

class RoomStore;

/// One room: its people and seats, and its life from the opening to the end. Clients, bots and tests all go through
/// these functions, which check the rights of `id` and tell him of a refusal.
class Room : public QObject {
    Q_OBJECT
public:
    Room(RoomState state, RoomServices &services, RoomStore &store);

    const RoomState &state() const { return m_state; }
    RoomNumber number() const { return m_state.number; }
    std::vector<UserId> applicants() const { return m_state.applicants(); }
    Chips appliedFor(UserId id) const { return m_state.appliedFor(id); }

    /// Shows the table to somebody who has entered or is back, and tells him what it doesn't show.
    void welcome(UserId id, CommandId command, GameId gameId);
    /// A table operation, such as GAME_START or GAME_BLIND; `value` is the seat to sit on or the chips to bring.
    void operate(UserId id, int operation, qint64 value = 0);
    void sit(UserId id, qint64 seat);
    /// Needs nobody's yes.
    void grantChips(UserId id, Chips chips);
    void answerBuyIn(UserId id, UserId applicant, bool agreed);
    /// Sends him the room record, the last hands or the list of buy-ins.
    void showPanel(UserId id, int opid);
    /// Starts or resumes the game. A club's manager needn't be in the room.
    void start(UserId id);
    void leave(UserId id);
    /// Ends the room, after the running hand: nobody takes back what he is about to lose.
    void disband(UserId id);

    /// The same, as its time is over.
    void endTime();
    /// At once. The stakes of a running hand go back.
    void end();
    void marquee(const QString &text, int loops = 1, UserId sender = 0);

signals:
    /// Emitted in the middle of a step: react later, from a timer.
    void changed();
    void buyInAnswered(hall::UserId manager, hall::UserId applicant, hall::Chips chips, bool agreed);

private:
    friend class Rooms;
    void admit(UserId id, bool playsByItself);

    bool waitsForBotsSeat(const Member &member) const;
    bool checkManager(UserId id) const;
    void pause(const Member &member);
    void standUp(UserId id);
    Member vacateSeat(UserId id);
    void rest();
    void proceed();
    void watchTime();
    void commit();

    RoomState m_state;
    RoomServices &m_services;
    RoomStore &m_store;
    Announcer m_announcer;
    Cashier m_cashier;
    Dealer m_dealer;
    Timer m_betweenHands;
    Timer m_closingTime;
};

} // namespace hall
