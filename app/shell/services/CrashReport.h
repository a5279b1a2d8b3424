#pragma once

#include <QString>

/// What a report of a crash should say beside the log. It is written into the log file, which the server can ask for.
class CrashReport {
public:
    enum class Level { Verbose, Debug, Info, Warn, Error };

    void setCrashLog(Level level, const QString &tag, const QString &text);
    /// These three pass over what is empty.
    void setCrashUserId(const QString &id);
    void setCrashKeyAndValue(const QString &key, const QString &value);
    void setCrashUserIdAndTag(const QString &version, const QString &tag);
};
