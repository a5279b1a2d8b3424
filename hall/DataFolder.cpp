#include "hall/DataFolder.h"

#include <QDir>
#include <QJsonDocument>
#include <QLoggingCategory>
#include <sqlite3.h>

namespace hall {

namespace {

Q_LOGGING_CATEGORY(dataLog, "velkora.hall.data")

constexpr auto fileName = "hall.db";
constexpr int patienceMs = 2000; // another hall may just be ending

// It must outlast a kill, not a power cut. The lock stays until the database is closed or the hall is killed.
constexpr auto setUp = "PRAGMA synchronous = OFF;"
                       "BEGIN EXCLUSIVE;"
                       "PRAGMA locking_mode = EXCLUSIVE;"
                       "CREATE TABLE IF NOT EXISTS kept (name TEXT PRIMARY KEY, json TEXT);"
                       "PRAGMA user_version = 1;" // a write, which fails on a full disk
                       "COMMIT";

using Rows = QMap<QString, QJsonObject>;

// These two are called for each row of a check. Where they don't return 0, it ends with SQLITE_ABORT.

int readRow(void *rows, int, char **row, char **)
{
    const QString name = row[0];
    const QJsonObject content = QJsonDocument::fromJson(row[1]).object();
    if (rows)
        static_cast<Rows *>(rows)->insert(name, content);
    return content.isEmpty() && !name.startsWith("room-"); // a room may be lost alone, the rest hangs together
}

int readVerdict(void *, int, char **row, char **)
{
    return qstrcmp(row[0], "ok");
}

bool isDamage(int result)
{
    return result == SQLITE_NOTADB || result == SQLITE_CORRUPT || result == SQLITE_ABORT;
}

} // namespace

DataFolder::DataFolder(QString path) : m_path(std::move(path))
{
    if (m_path.isEmpty())
        return;
    int result = open();
    if (isDamage(result)) {
        const QString aside = pathOf(fileName) + ".damaged";
        qCWarning(dataLog) << "starting" << (m_changed.isEmpty() ? "without" : "with the content of")
                           << "a damaged file, which is kept as" << aside;
        QFile::remove(aside);
        QFile::rename(pathOf(fileName), aside);
        result = open();
        commit();
    }
    if (result != SQLITE_OK)
        m_error = QString("can't keep anything in %1: %2")
                      .arg(m_path, result == SQLITE_BUSY ? "another hall is using it" : sqlite3_errstr(result));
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
        good = good
               && (content.isEmpty() ? run("DELETE FROM kept WHERE name = ?", {name.toUtf8()})
                                     : run("INSERT OR REPLACE INTO kept VALUES (?, ?)", {name.toUtf8(), json}));
    }
    if (good && run("COMMIT"))
        return m_changed.clear();
    qCWarning(dataLog) << "can't save:" << sqlite3_errmsg(m_database);
    run("ROLLBACK"); // what has changed stays for the next try
}

int DataFolder::open()
{
    QFile file(pathOf(fileName));
    if (!QDir().mkpath(m_path) || !file.open(QIODevice::Append, QFile::ReadOwner | QFile::WriteOwner))
        return SQLITE_CANTOPEN;
    file.close();
    int result = sqlite3_open(qUtf8Printable(file.fileName()), &m_database);
    sqlite3_busy_timeout(m_database, patienceMs);
    if (result == SQLITE_OK)
        result = sqlite3_exec(m_database, setUp, nullptr, nullptr, nullptr);
    // But for the photos, which are most of the file and may be lost alone.
    constexpr auto all = "SELECT name, json FROM kept NOT INDEXED WHERE name NOT GLOB 'feedback-picture-*'";
    if (result == SQLITE_OK)
        result = sqlite3_exec(m_database, all, readRow, nullptr, nullptr);
    if (result == SQLITE_OK) {
        result = sqlite3_exec(m_database, "PRAGMA integrity_check(1)", readVerdict, nullptr, nullptr);
        if (isDamage(result)) // of the index or a photo alone: the rows go into a new file
            sqlite3_exec(m_database, all, readRow, &m_changed, nullptr);
    }
    if (result != SQLITE_OK)
        sqlite3_close(std::exchange(m_database, nullptr));
    return result;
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
