#pragma once

#include <QString>

/// Where a shipped file lies, such as "pictures/emblem.svg": in the folder "assets" beside the program or above it.
QString assetPath(const QString &file);
