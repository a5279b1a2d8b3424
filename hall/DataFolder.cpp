#include "hall/DataFolder.h"

#include <QDir>
#include <QJsonDocument>
#include <QLoggingCategory>
#include <sqlite3.h>

namespace hall {

namespace {

Q_LOGGING_CATEGORY(dataLog, "velkora.hall.data")

constexpr auto fileName = "hall.db";

} // namespace

DataFolder::DataFolder(QString path) : m_path(std::move(path))
{
    if (m_path.isEmpty() || open())
        return;
    const QString aside = pathOf(fileName) + ".damaged";
    qCWarning(dataLog) << "starting without a damaged file, which is kept as" << aside;
    QFile::remove(aside);
    QFile::rename(pathOf(fileName), aside);
    if (!open())
        qCWarning(dataLog) << "can't keep anything in" << m_path;
}

DataFolder::~DataFolder()
{
    commit();
    sqlite3_close(m_database);
}

QJsonObject DataFolder::load(const QString &name) const
{
    if (!m_database || m_changed.contains(name))
        return m_changed.value(name);
    return QJsonDocument::fromJson(run("SELECT json FROM kept WHERE name = ?", {name.toUtf8()}).value_or("")).object();
}

void DataFolder::save(const QString &name, const QJsonObject &content)
{
    if (!m_database)
        return;
    QMetaObject::invokeMethod(this, &DataFolder::commit, Qt::QueuedConnection);
    m_changed[name] = content;
}

void DataFolder::commit()
{
    if (m_changed.isEmpty())
        return;
    bool good = run("BEGIN").has_value();
    for (const auto &[name, content] : m_changed.asKeyValueRange()) {
        const QByteArray json = QJsonDocument(content).toJson(QJsonDocument::Compact);
        good = good && run("INSERT OR REPLACE INTO kept VALUES (?, ?)", {name.toUtf8(), json});
    }
    if (good && run("COMMIT"))
        return m_changed.clear();
    qCWarning(dataLog) << "can't save:" << sqlite3_errmsg(m_database);
    run("ROLLBACK"); // what has changed stays for the next try
}

bool DataFolder::open()
{
    QFile file(pathOf(fileName));
    const bool opened = QDir().mkpath(m_path) && file.open(QIODevice::Append, QFile::ReadOwner | QFile::WriteOwner)
                        && (file.close(), sqlite3_open(qUtf8Printable(file.fileName()), &m_database) == SQLITE_OK)
                        && run("PRAGMA synchronous = OFF") // it must outlast a kill, not a power cut
                        && run("CREATE TABLE IF NOT EXISTS kept (name TEXT PRIMARY KEY, json TEXT)");
    if (!opened)
        sqlite3_close(std::exchange(m_database, nullptr));
    return opened;
}

std::optional<QByteArray> DataFolder::run(const char *sql, const QByteArrayList &values) const
{
    sqlite3_stmt *statement = nullptr;
    const auto release = qScopeGuard([&statement] { sqlite3_finalize(statement); });
    if (sqlite3_prepare_v2(m_database, sql, -1, &statement, nullptr) != SQLITE_OK)
        return {};
    for (int index = 0; index < values.size(); ++index)
        sqlite3_bind_text(statement, index + 1, values[index].constData(), int(values[index].size()), SQLITE_STATIC);
    const int code = sqlite3_step(statement);
    if (code == SQLITE_ROW)
        return QByteArray(reinterpret_cast<const char *>(sqlite3_column_text(statement, 0)));
    return code == SQLITE_DONE ? std::optional(QByteArray()) : std::nullopt;
}

} // namespace hall
