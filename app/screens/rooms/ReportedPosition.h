#pragma once

#include "device/NativeBridge.h"

/// What the servers take for a coordinate that isn't known.
inline constexpr double noCoordinate = -999;

/// Where the device is, or `noCoordinate` twice.
inline Position reportedPosition(const NativeBridge &bridge)
{
    const Position position = bridge.isProvideGPSEnabled() ? bridge.getPosition() : Position();
    return position.isKnown() ? position : Position{noCoordinate, noCoordinate};
}
