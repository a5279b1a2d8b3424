#pragma once

#include "hall/Switchboard.h"

namespace kyd_game_message_pb {
class PlayerGameOpertaion;
class PlayerTableOperationMsg;
class TalkingInGameMsg;
} // namespace kyd_game_message_pb
namespace zhajinhua_message_pb {
class CheckDistanceReq;
class ShowPlayerDistanceReq;
} // namespace zhajinhua_message_pb

namespace hall {

class Room;
class Rooms;
struct RoomServices;

/// Leads what a client sends from a table to the room that its player is in.
class TableRequests {
public:
    TableRequests(Rooms &rooms, RoomServices &services);

private:
    void onTableOperation(const Request &request, const kyd_game_message_pb::PlayerTableOperationMsg &operation);
    void onRoomOperation(const Request &request, const kyd_game_message_pb::PlayerGameOpertaion &operation);
    void onPosition(const Request &request, const zhajinhua_message_pb::CheckDistanceReq &check);
    void onDistances(const Request &request, const zhajinhua_message_pb::ShowPlayerDistanceReq &query);
    void onTalk(const Request &request, const kyd_game_message_pb::TalkingInGameMsg &said);

    /// Tells him if he is in none.
    Room *roomOfSender(const Request &request) const;

    Rooms &m_rooms;
    RoomServices &m_services;
};

} // namespace hall
