#pragma once

#include "hall/Switchboard.h"
#include "hall/rooms/RoomServices.h"
#include "model/games/SubGameConfig.h"

namespace hall {

class RoomView;

/// Carries a room's messages to those in it, each made for its receiver.
class Announcer {
public:
    Announcer(const RoomState &room, RoomServices &services) : m_room(room), m_services(services) {}

    RoomView viewOf(UserId receiver) const;
    /// Everybody in the room who is connected, but for one.
    std::vector<UserId> audience(UserId except = 0) const;

    void send(UserId to, CommandId command, const Message &message, GameId gameId = SubGameConfig::GAME_ID) const;
    void sendToAll(CommandId command, const Message &message, UserId except = 0) const;
    /// Tells him why his request isn't carried out.
    void refuse(UserId to, const QString &reason) const;
    /// Tells `receivers` of an operation that concerns `about`.
    void echo(const std::vector<UserId> &receivers, int operation, const Member &about, qint64 value = 0) const;
    /// The whole room, and behind it the buttons and the clock of a running hand.
    void snapshot(UserId to, int result, CommandId command, GameId gameId) const;

private:
    const RoomState &m_room;
    RoomServices &m_services;
};

} // namespace hall
