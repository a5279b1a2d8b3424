#pragma once

#include <QHash>
#include <QString>

/// Where a shipped file lies, such as "pictures/emblem.svg": in the folder "assets" beside the program or above it.
QString assetPath(const QString &file);

/// The texts, pictures, sounds and layouts of one client: the package's, with those of its update laid over them.
class Assets {
public:
    /// The package alone.
    Assets() = default;
    /// From a name such as "pictures/emblem.svg" to the place of the update's file.
    explicit Assets(QHash<QString, QString> updated) : m_updated(std::move(updated)) {}

    bool hasUpdate() const { return !m_updated.isEmpty(); }
    /// Empty where the package's file holds.
    QString updated(const QString &file) const { return m_updated.value(file); }
    QString path(const QString &file) const { return m_updated.contains(file) ? updated(file) : assetPath(file); }

private:
    QHash<QString, QString> m_updated;
};
