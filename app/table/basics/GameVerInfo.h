#pragma once

#include <QString>

/// The version of the card game, which is not that of the app.
namespace GameVerInfo {

inline constexpr char HALL_VERSION[] = "1.0.0.0";

inline constexpr int MAIN_VERSION_NUMBER = 1;
inline constexpr int SUB_VERSION_NUMBER = 0;
inline constexpr int REVISION_NUMBER = 0;
inline constexpr int BUILD_NUMBER = 56;

inline QString getGameVersionString()
{
    return QString::asprintf("%d.%d.%d.%d", MAIN_VERSION_NUMBER, SUB_VERSION_NUMBER, REVISION_NUMBER, BUILD_NUMBER);
}

/// Two digits for each of the first three numbers and four for the build, so that it orders like the versions.
constexpr int getGameVersionNumber()
{
    return ((MAIN_VERSION_NUMBER * 100 + SUB_VERSION_NUMBER) * 100 + REVISION_NUMBER) * 10'000 + BUILD_NUMBER;
}

} // namespace GameVerInfo
