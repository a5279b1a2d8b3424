/*
 * Writes crash details as tagged lines into one log category; the user id and the version go
 * through setCrashKeyAndValue().
 */
#include "shell/services/CrashReport.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcCrash, "velkora.crash")

void CrashReport::setCrashLog(Level level, const QString &tag, const QString &text)
{
    // The level is only printed as a number, at info severity throughout: Error appears as [4].
    qCInfo(lcCrash, "[%d] %s: %s", int(level), qUtf8Printable(tag), qUtf8Printable(text));
}

void CrashReport::setCrashUserId(const QString &id)
{
    setCrashKeyAndValue("user", id);
}

void CrashReport::setCrashKeyAndValue(const QString &key, const QString &value)
{
    if (!key.isEmpty() && !value.isEmpty())
        setCrashLog(Level::Info, key, value);
}

void CrashReport::setCrashUserIdAndTag(const QString &version, const QString &tag)
{
    setCrashKeyAndValue("CrashUploadVersion", version);
    setCrashKeyAndValue("CrashUploadTag", tag);
}
