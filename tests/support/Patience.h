#pragma once

#include "model/Clock.h"

// How a screen test waits. The Clock stands still in it, so nothing here depends on the speed of the machine.

/// Handles events until all that was sent, posted or closed has arrived and is dealt with.
void settle();
/// Turns the Clock, settling after each timer that fires.
void pass(Milliseconds span);
/// For what takes real time, such as a web request. The Clock doesn't move.
[[nodiscard]] bool waitFor(const std::function<bool()> &condition);
/// Turns the Clock in small steps until the condition holds; false if it doesn't within `limit`.
[[nodiscard]] bool passUntil(const std::function<bool()> &condition, Milliseconds limit = 60s);
