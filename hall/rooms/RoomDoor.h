/*
 * Declares the object that registers itself for the requests around entering a room and keeps
 * nothing but references to the rooms and the shared services.
 */
#pragma once

#include "hall/Switchboard.h"
#include "hall/rooms/RoomTerms.h"

namespace kyd_game_message_pb {
// Declared only, so that whoever includes this header needn't read the generated protobuf headers.
class ReqStartGame;
class RequestMyTableListMsg;
} // namespace kyd_game_message_pb
namespace kyd_newCreateTable_pb {
class NewCreateVipRoomMsg;
}
namespace kyd_roomProxy_pb {
class QueryRoomGameIDRequest;
} // namespace kyd_roomProxy_pb

namespace hall {

class Rooms;
struct RoomServices;

/// Answers the requests that lead into a room: probe, ask, enter, create, the look-ups and the watched tables.
class RoomDoor {
public:
    RoomDoor(Rooms &rooms, RoomServices &services);

private:
    void onProbe(const Request &request);
    void onJoin(const Request &request, const kyd_game_message_pb::ReqStartGame &join);
    void onCreate(const Request &request, const kyd_newCreateTable_pb::NewCreateVipRoomMsg &create);
    void onOwnRoomQuery(const Request &request);
    void onGameQuery(const Request &request, const kyd_roomProxy_pb::QueryRoomGameIDRequest &query);
    void onWatchedTables(const Request &request, const kyd_game_message_pb::RequestMyTableListMsg &filter);

    // Opens the room without taking the creator into it.
    void openForClub(const Request &request, const RoomTerms &terms, qint64 clubId);
    // Tells whether he could enter, without letting him in.
    void ask(const Request &request, RoomNumber number);
    // On success the room itself answers, through Room::welcome().
    void enter(const Request &request, RoomNumber number);

    // Both are borrowed and must outlive this object.
    Rooms &m_rooms;
    RoomServices &m_services;
};

} // namespace hall
