#pragma once

#include <QJsonObject>
#include <QMap>
#include <QObject>

struct sqlite3;

namespace hall {

/// What outlives the hall: a JSON object for each name, in one database that only its owner can read and only one hall
/// can use. All that is saved while one event is handled is one transaction. Without a path nothing is kept.
class DataFolder : public QObject {
public:
    explicit DataFolder(QString path);
    ~DataFolder() override;

    bool keepsAnything() const { return m_database; }
    /// Why it can't keep anything; empty if it can, or has no path.
    QString error() const { return m_error; }
    /// Of a file or folder beside the database; empty without a path.
    QString pathOf(const QString &name) const { return m_path.isEmpty() ? QString() : m_path + '/' + name; }

    /// Empty if nothing was saved under that name.
    QJsonObject load(const QString &name) const;
    void save(const QString &name, const QJsonObject &content);
    void remove(const QString &name) { save(name, {}); }
    /// Happens by itself after the event. For an answer that must not leave before its cause is stored.
    void commit();

private:
    /// Returns SQLite's result code. If only the index is damaged, all that was saved has then changed.
    int open();
    /// The first column of the first row; nothing after a failure.
    std::optional<QByteArray> run(const char *sql, const QByteArrayList &values = {}) const;

    QString m_path;
    QString m_error;
    sqlite3 *m_database = nullptr;
    QMap<QString, QJsonObject> m_changed;
};

} // namespace hall
