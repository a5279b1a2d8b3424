/*
 * Adds the room parts to the config in one call. Their headers are needed here because add takes
 * the classes as template arguments.
 */
#include "screens/rooms/RoomsParts.h"

#include "screens/rooms/CreateRoomPart.h"
#include "screens/rooms/EnterSubGamePart.h"
#include "screens/rooms/JoinRoomPart.h"
#include "screens/rooms/LBGpsTipsPart.h"
#include "screens/rooms/LobbyWatchPart.h"
#include "screens/rooms/WatchTableFilterPart.h"
#include "shell/PartConfig.h"

void addRoomsParts(PartConfig &config)
{
    config.add<CreateRoomPart, EnterSubGamePart, JoinRoomPart, LBGpsTipsPart, LobbyWatchPart, WatchTableFilterPart>();
}
