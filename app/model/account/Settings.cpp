#include "model/account/Settings.h"

#include <QDir>
#include <QLoggingCategory>

namespace {
Q_LOGGING_CATEGORY(logSettings, "velkora.settings")

/// Others have no business in the folder: what lies there opens the player's account.
QDir madePrivate(const QString &folder)
{
    QDir().mkpath(folder);
    QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    return folder;
}
} // namespace

Settings::Settings(const QString &dataFolder)
    : m_file(madePrivate(dataFolder).filePath("settings.ini"), QSettings::IniFormat)
{
}

void Settings::setValue(const QString &key, const QVariant &value)
{
    if (m_file.value(key) != value) // else the file would be written anew, which waits for the disk
        m_file.setValue(key, value);
}

void Settings::flush()
{
    m_file.sync();
    if (m_file.status() == QSettings::AccessError)
        qCWarning(logSettings) << "can't write" << m_file.fileName();
}
