#pragma once

namespace hall {

class Rooms;
struct RoomServices;

/// Answers a player's questions about his past, from what the rooms remember.
void serveCareer(const Rooms &rooms, RoomServices &services);

} // namespace hall
