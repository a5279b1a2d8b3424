#pragma once

#include "protocol/Frame.h"
#include "shell/Notices.h"

class MyApp;

/// The question to a player who still sits in a room of that game. His yes takes him back there.
Tips wayBackOffer(MyApp &app, GameId gameId);
