#pragma once

#include "model/Clock.h"

namespace hall {

/// How much time the rooms leave for clients to show what happens. Deadlines are the same at every pace.
struct Pace {
    bool leavesGaps = true; ///< for the deal, a look and a compare, and for bots to think
    Milliseconds betweenHands = 4s;

    /// Some time must pass between hands, or bots would play for ever while a test turns the clock.
    static Pace withoutGaps() { return {false, 100ms}; }
    Milliseconds gap(Milliseconds length) const { return leavesGaps ? length : 0ms; }
};

} // namespace hall
