#pragma once

#include <QDir>

/// Qt looks for sound devices by calling the sound server, and complains on the console when there is none to call.
inline bool hasSoundServer()
{
    const auto isThere = [](const QString &folder) { return !folder.isEmpty() && QDir(folder).exists("pulse/native"); };
    return !qEnvironmentVariableIsEmpty("PULSE_SERVER") || isThere(qEnvironmentVariable("XDG_RUNTIME_DIR"))
           || isThere("/run");
}
