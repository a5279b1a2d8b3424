#pragma once

#include <QJsonObject>

namespace hall {

/// What outlives the hall: one JSON file for each name, readable by its owner only. Without a path nothing is kept.
class DataFolder {
public:
    explicit DataFolder(QString path) : m_path(std::move(path)) {}

    bool keepsAnything() const { return !m_path.isEmpty(); }
    /// Empty if nothing was saved under that name. A damaged file is set aside, so that no save overwrites it.
    QJsonObject load(const QString &name) const;
    /// Replaces the file whole or not at all.
    void save(const QString &name, const QJsonObject &content) const;

private:
    QString fileOf(const QString &name) const { return m_path + '/' + name + ".json"; }

    QString m_path;
};

} // namespace hall
