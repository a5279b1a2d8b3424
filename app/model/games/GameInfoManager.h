#pragma once

#include <QJsonArray>
#include <QJsonObject>

class Settings;

/// A list of games that a server supplied, kept between runs with its version.
class GameInfoManager {
public:
    explicit GameInfoManager(Settings &settings) : m_settings(settings) {}

    void saveGameList(const QJsonArray &games, const QString &version);

    QJsonArray getGameList() const;
    QString getGameListVersion() const;
    /// Empty for a game that isn't in the list.
    QJsonObject getGameInfo(int gameId) const;

private:
    Settings &m_settings;
};
