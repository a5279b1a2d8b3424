#pragma once

#include <QJsonObject>

class Settings;

/// The versions of the downloaded games by their ids, as the settings keep them.
class GameVersionList {
public:
    explicit GameVersionList(Settings &settings) : m_settings(settings) {}

    QJsonObject getLocalGameVersionList() const;
    void saveLocalGameVerisonList(const QJsonObject &list);

    /// Empty for a game that isn't listed.
    QString getFromLocalGameVersionList(qint64 gameId) const;
    void addToLocalGameVersionList(qint64 gameId, const QString &version);
    void removeFromLocalGameVersionList(qint64 gameId);

private:
    Settings &m_settings;
};
