/*
 * Holds the account and turns each change of it into signals. Changes are made on a copy by
 * update(), or by clear() with an empty account, and both end in replace(), which compares old and
 * new, passes the uid on to the clubs and signals only what differs. The location codes and the
 * tutorial flag live in Settings instead, so they cause no signal here.
 */
#include "model/account/GameUser.h"

#include "model/account/Settings.h"
#include "model/setup/Constants.h"

#include <algorithm>

namespace {

constexpr int HISTORY_LENGTH = 3;

QString historyKey(int index)
{
    return "historyAdcode" + QString::number(index + 1);
}

// Ties references instead of copying, so the result is good only while the account lives.
auto profileOf(const Account &account)
{
    return std::tie(account.uid, account.name, account.photo, account.sex);
}

} // namespace

std::optional<GameInfo> GameUser::getGameInfo(int gameId) const
{
    const auto game = std::ranges::find(m_account.gameList, gameId, &GameInfo::subGameId);
    return game == m_account.gameList.end() ? std::nullopt : std::optional(*game);
}

void GameUser::update(const std::function<void(Account &)> &change)
{
    // The copy lets replace() see what changed; until then account() still gives the old values.
    Account account = m_account;
    change(account);
    replace(std::move(account));
}

void GameUser::setGold(qint64 gold)
{
    update([gold](Account &account) { account.gold = gold; });
}

void GameUser::updateRedPointNumber(RED_TYPE type, int count)
{
    update([=](Account &account) { account.redPoints[type] = count; });
}

// The tutorial flag stays, as it is stored under the player's uid.
void GameUser::clear()
{
    storeHistory({});
    m_settings.remove(enUserData::ADDRESS_CODE);
    replace({});
}

QList<int> GameUser::getHistoryAdress() const
{
    QList<int> codes;
    while (codes.size() < HISTORY_LENGTH) {
        const int code = m_settings.value(historyKey(codes.size())).toInt();
        if (code == 0)
            break;
        codes << code;
    }
    return codes;
}

void GameUser::setHistoryAdress(int code)
{
    if (code == 0) // no place, and the mark for the end of the stored list
        return;
    QList<int> codes = getHistoryAdress();
    // A code used again moves to the newest place: 1, 2, 3 and then 2 gives 1, 3, 2. A new 4 would
    // push out the 1 instead.
    codes.removeOne(code);
    codes << code;
    if (codes.size() > HISTORY_LENGTH)
        codes.removeFirst();
    storeHistory(codes);
}

bool GameUser::isLocationTurorialsed() const
{
    return uid() != 0 && m_settings.value(tutorialKey()).toBool();
}

bool GameUser::setLocationTurorialsed(bool done)
{
    if (uid() == 0)
        return false;
    m_settings.setValue(tutorialKey(), done);
    return true;
}

void GameUser::replace(Account account)
{
    if (account == m_account)
        return;
    // The new account and the clubs' player are in place before this class signals, so whoever
    // follows reads the new state.
    const Account before = std::exchange(m_account, std::move(account));
    m_clubs.setPlayer(m_account.uid);
    if (profileOf(before) != profileOf(m_account))
        emit profileChanged();
    if (before.gold != m_account.gold)
        emit goldChanged();
    if (before.purchaseGoldData != m_account.purchaseGoldData)
        emit goodsChanged();

    // Takes the kinds of both accounts, so that one missing from the new account is signalled too,
    // with a count of 0.
    QMap<RED_TYPE, int> badges = before.redPoints;
    badges.insert(m_account.redPoints);
    for (const RED_TYPE type : badges.keys()) {
        if (before.redPoints.value(type) != getRedPointNumber(type))
            emit redPointChanged(type, getRedPointNumber(type));
    }
    emit changed();
}

void GameUser::storeHistory(const QList<int> &codes)
{
    for (int index = 0; index < HISTORY_LENGTH; ++index) {
        // Leftover places are removed, since getHistoryAdress() reads on until it meets an empty
        // one.
        if (index < codes.size())
            m_settings.setValue(historyKey(index), codes[index]);
        else
            m_settings.remove(historyKey(index));
    }
}

QString GameUser::tutorialKey() const
{
    return QString::number(uid()) + "_turorialsed";
}
