#include "hall/DataFolder.h"

#include <QDir>
#include <QJsonDocument>
#include <QLoggingCategory>
#include <QSaveFile>

namespace hall {

namespace {
Q_LOGGING_CATEGORY(dataLog, "velkora.hall.data")
}

QJsonObject DataFolder::load(const QString &name) const
{
    QFile file(fileOf(name));
    if (m_path.isEmpty() || !file.open(QIODevice::ReadOnly))
        return {};
    const QJsonDocument document = QJsonDocument::fromJson(file.readAll());
    if (!document.isObject()) {
        const QString aside = file.fileName() + ".damaged";
        qCWarning(dataLog) << "starting without a damaged file, which is kept as" << aside;
        QFile::remove(aside);
        file.rename(aside);
    }
    return document.object();
}

void DataFolder::save(const QString &name, const QJsonObject &content) const
{
    if (m_path.isEmpty())
        return;
    QSaveFile file(fileOf(name));
    const bool saved = QDir().mkpath(m_path) && file.open(QIODevice::WriteOnly)
                       && file.setPermissions(QFile::ReadOwner | QFile::WriteOwner)
                       && file.write(QJsonDocument(content).toJson()) >= 0 && file.commit();
    if (!saved)
        qCWarning(dataLog) << "can't save" << file.fileName() << file.errorString();
}

} // namespace hall
