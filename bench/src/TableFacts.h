#pragma once

#include "hall/rooms/RoomState.h"

class TestClient;

/// What the hall's messages have told the player. The rest may be missing on his screen.
struct Told {
    bool turn = true;   ///< who acts, and what he himself may do
    bool looks = true;  ///< what a look has changed about that, and about the prices
    bool extras = true; ///< all that a server needn't say
};

/// Where a screen differs from the running hand, as its player may know it: names, chips, stakes, cards, the pot,
/// whose turn it is, his buttons with their prices, and what he waits for. One line for each difference.
QStringList differences(TestClient &screen, hall::UserId player, const hall::RoomState &room,
                        const hall::Accounts &accounts, const Told &told = {});
