#pragma once

#include "hall/rooms/RoomState.h"

class TestClient;

/// Where a screen differs from the running hand, as its player may know it: names, chips, stakes, cards, the pot,
/// whose turn it is, and his buttons with their prices. One line for each difference.
QStringList differences(TestClient &screen, hall::UserId player, const hall::RoomState &room,
                        const hall::Accounts &accounts);
