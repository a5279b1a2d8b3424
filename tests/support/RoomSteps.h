#pragma once

#include "support/TestClient.h"

namespace kyd_game_message_pb {
class StartGameMsgAck;
}

// From any page of the lobby into a room and back, through the dialogs that a player uses.

/// These two go by the Quick page. False if the dialog hasn't opened.
[[nodiscard]] bool openCreateRoom(TestClient &client);
[[nodiscard]] bool openKeypad(TestClient &client);
/// Presses these keys of the open keypad.
[[nodiscard]] bool dial(TestClient &client, const QString &digits);

/// Starts a room with the options that the dialog opens on. Its number; 0 if he isn't at its table now.
[[nodiscard]] qint64 createRoom(TestClient &client, hall::Hall &hall);
/// False if he isn't at a table now.
[[nodiscard]] bool joinRoom(TestClient &client, qint64 number);
/// By the table's menu. False if he isn't back in the lobby.
[[nodiscard]] bool leaveRoom(TestClient &client);
[[nodiscard]] bool isAtTable(TestClient &client);

/// The server's yes to the question whether he may enter that room.
kyd_game_message_pb::StartGameMsgAck mayEnter(qint64 number);
