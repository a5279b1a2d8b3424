#pragma once

/// What client and hall call the kind of room and the steps into it.
namespace RoomEntry {

inline constexpr int privateRoomType = 2002;

// The `tableid` of a ReqStartGame
inline constexpr char askToEnter[] = "ask_enter_room";
inline constexpr char enter[] = "enter_room";

} // namespace RoomEntry
