/*
 * Opens settings.ini in the data folder; flush() writes it out and reads the status afterwards, as
 * sync() itself returns no result.
 */
#include "model/Settings.h"

#include <QDir>
#include <QLoggingCategory>

namespace {
Q_LOGGING_CATEGORY(logSettings, "velkora.settings")
}

Settings::Settings(const QString &dataFolder) : m_file(QDir(dataFolder).filePath("settings.ini"), QSettings::IniFormat)
{
}

void Settings::flush()
{
    m_file.sync();
    if (m_file.status() == QSettings::AccessError)
        qCWarning(logSettings) << "can't write" << m_file.fileName();
}
