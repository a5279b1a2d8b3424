/*
 * Adds the lobby's Part classes to the given PartConfig. PlatformLobbyPart goes in by itself with
 * PartConfig::MainLobby, the others together without such a value. Some Parts that these open by
 * name, such as CreateRoomPart, aren't in the list.
 */
#include "screens/lobby/LobbyParts.h"

#include "screens/lobby/AdPart.h"
#include "screens/lobby/BroadcastPart.h"
#include "screens/lobby/LBWebViewPart.h"
#include "screens/lobby/LobbyMorePart.h"
#include "screens/lobby/LobbyQuickPart.h"
#include "screens/lobby/MoreGamePart.h"
#include "screens/lobby/MyProfilePart.h"
#include "screens/lobby/PlatformLobbyPart.h"
#include "screens/lobby/SettingPart.h"
#include "screens/lobby/shop/ShopPart.h"
#include "shell/PartConfig.h"

void addLobbyParts(PartConfig &config)
{
    config.add<PlatformLobbyPart>(PartConfig::MainLobby);
    config.add<AdPart, BroadcastPart, LobbyQuickPart, LobbyMorePart, LBWebViewPart, MoreGamePart, MyProfilePart,
               SettingPart, ShopPart>();
}
