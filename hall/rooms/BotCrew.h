#pragma once

#include "hall/rooms/RoomServices.h"
#include "model/Timer.h"

namespace hall {

class Room;
class Rooms;

/// The bots that play by themselves in one room: when they come and go, bring chips and take their turns. They keep
/// people company and never take their place.
class BotCrew : public QObject {
public:
    BotCrew(Room &room, Rooms &rooms, RoomServices &services);

private:
    void reviewSoon();
    void review();
    std::vector<UserId> bots() const;
    UserId firstToGiveWay() const;
    bool isPerson(UserId id) const;
    int seatsForBots() const;
    bool isOneMoreWelcome() const;
    void host();
    void arrive();
    void bringChips(UserId bot);
    void planMove();
    void move();
    bool hurries() const;
    Milliseconds hesitation(Milliseconds least);

    Room &m_room;
    const RoomState &m_state;
    Rooms &m_rooms;
    RoomServices &m_services;
    Timer m_review;
    Timer m_arrival;
    Timer m_hosting;
    Timer m_move;
    UserId m_thinker = 0;
};

} // namespace hall
