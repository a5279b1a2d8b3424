#include "screens/lobby/LobbyQuickPart.h"

LobbyQuickPart::LobbyQuickPart(PartBase *owner) : LobbyPage(owner, "Lobby/LobbyQuickLayer") {}

void LobbyQuickPart::onCreateRoomClick()
{
    click();
    openPart("CreateRoomPart");
}

void LobbyQuickPart::onJoinRoomClick()
{
    click(Sound::None); // the keypad has an opening sound of its own
    openPart("JoinRoomPart");
}
