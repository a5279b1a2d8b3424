#pragma once

#include "hall/rooms/Betting.h"

namespace hall {

/// The operation that the actor of `hand` chooses if he is a bot. It knows what a person in its seat would know, and
/// has a temper of its own that follows from its id.
int chooseBotMove(const Betting &hand, QRandomGenerator &random);

} // namespace hall
