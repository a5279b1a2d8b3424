/*
 * Keeps the versions of games as one JSON object, written as compact text under a single settings
 * key. A change reads the whole object, alters one entry and writes everything back; no copy is
 * held in between.
 */
#include "model/update/GameVersionList.h"

#include "model/account/Settings.h"
#include "model/setup/Constants.h"

#include <QJsonDocument>
#include <QLoggingCategory>

namespace {
Q_LOGGING_CATEGORY(logVersions, "velkora.update.versions")
}

QJsonObject GameVersionList::getLocalGameVersionList() const
{
    // A missing or unreadable setting parses to an empty object, so the first game needs no
    // special case.
    return QJsonDocument::fromJson(m_settings.value(GAME_VERSION_LIST_KEY).toString().toUtf8()).object();
}

void GameVersionList::saveLocalGameVerisonList(const QJsonObject &list)
{
    m_settings.setValue(GAME_VERSION_LIST_KEY, QString::fromUtf8(QJsonDocument(list).toJson(QJsonDocument::Compact)));
    m_settings.flush();
}

QString GameVersionList::getFromLocalGameVersionList(qint64 gameId) const
{
    return getLocalGameVersionList().value(QString::number(gameId)).toString();
}

void GameVersionList::addToLocalGameVersionList(qint64 gameId, const QString &version)
{
    QJsonObject list = getLocalGameVersionList();
    // An id that isn't listed gives an undefined value, which equals no text, so a new game goes
    // on to be stored.
    if (list.value(QString::number(gameId)) == version) {
        qCWarning(logVersions) << "game" << gameId << "is listed with version" << version << "already";
        return;
    }
    list[QString::number(gameId)] = version;
    saveLocalGameVerisonList(list);
}

void GameVersionList::removeFromLocalGameVersionList(qint64 gameId)
{
    QJsonObject list = getLocalGameVersionList();
    list.remove(QString::number(gameId));
    saveLocalGameVerisonList(list);
}
