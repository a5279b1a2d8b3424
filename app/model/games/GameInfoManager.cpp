/*
 * Stores the list as JSON text beside its version, both in the settings. Nothing is cached here: a
 * lookup by id parses the whole text again.
 */
#include "model/games/GameInfoManager.h"

#include "model/account/Settings.h"

#include <QJsonDocument>
#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(logGames, "velkora.games")

constexpr char LIST_KEY[] = "GAME_LIST_KEY";
constexpr char VERSION_KEY[] = "GAME_LIST_VERSION_KEY";
constexpr char FIRST_VERSION[] = "1.0.0";

} // namespace

void GameInfoManager::saveGameList(const QJsonArray &games, const QString &version)
{
    m_settings.setValue(LIST_KEY, QString::fromUtf8(QJsonDocument(games).toJson(QJsonDocument::Compact)));
    m_settings.setValue(VERSION_KEY, version);
    // Writes list and version out at once instead of at the next idle moment.
    m_settings.flush();
    qCInfo(logGames) << "##GameInfoManager.saveGameList## saveGameList success";
}

QJsonArray GameInfoManager::getGameList() const
{
    // Before the first save the text is empty, doesn't parse, and so yields an empty array.
    return QJsonDocument::fromJson(m_settings.value(LIST_KEY).toString().toUtf8()).array();
}

QString GameInfoManager::getGameListVersion() const
{
    // Until a list has been saved, the version reads as 1.0.0.
    return m_settings.value(VERSION_KEY, FIRST_VERSION).toString();
}

QJsonObject GameInfoManager::getGameInfo(int gameId) const
{
    for (const QJsonValue game : getGameList()) {
        if (game["subGameId"].toVariant().toInt() == gameId) // the id may come as a text
            return game.toObject();
    }
    qCInfo(logGames) << "##GameInfoManager.getGameList## get gameInfo error" << gameId;
    return {};
}
