#pragma once

#include "model/account/Settings.h"
#include "table/basics/GameVerInfo.h"

/// Notes the highest version of the card game that has run on this device. It is never lowered.
inline void checkGameVersion(Settings &settings)
{
    constexpr char key[] = "DUVVersion";
    if (settings.value(key, 0).toInt() >= GameVerInfo::getGameVersionNumber())
        return;
    settings.setValue(key, GameVerInfo::getGameVersionNumber());
    settings.flush();
}
