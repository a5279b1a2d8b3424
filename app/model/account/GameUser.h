#pragma once

#include "model/account/Account.h"
#include "model/account/ClubDataManager.h"

#include <QObject>

#include <functional>

class Settings;

/// The player record: the one Account that all screens read, and follow by its signals.
class GameUser : public QObject {
    Q_OBJECT
    Q_PROPERTY(qint64 uid READ uid NOTIFY profileChanged)
    Q_PROPERTY(QString name READ name NOTIFY profileChanged)
    Q_PROPERTY(QString photo READ photo NOTIFY profileChanged)
    Q_PROPERTY(int sex READ sex NOTIFY profileChanged)
    Q_PROPERTY(qint64 gold READ gold NOTIFY goldChanged)

public:
    explicit GameUser(Settings &settings) : m_settings(settings) {}

    const Account &account() const { return m_account; }
    ClubDataManager &clubs() { return m_clubs; }
    qint64 uid() const { return m_account.uid; } ///< 0 while nobody is logged in
    QString name() const { return m_account.name; }
    QString shownName() const { return uid() ? name() : "xxx"; } ///< with a stand-in while nobody is logged in
    QString photo() const { return m_account.photo; }
    int sex() const { return m_account.sex; }
    qint64 gold() const { return m_account.gold; }
    int getAdressCode() const { return m_account.addressCode ? m_account.addressCode : m_account.defaultCode; }
    std::optional<GameInfo> getGameInfo(int gameId) const;
    int getRedPointNumber(RED_TYPE type) const { return m_account.redPoints.value(type); }

    /// Changes any fields at once, then signals what differs: `user.update([&](Account &a) { a.name = name; })`.
    void update(const std::function<void(Account &)> &change);
    void setGold(qint64 gold);
    void updateRedPointNumber(RED_TYPE type, int count);
    /// The logout: drops the account and its location codes.
    void clear();

    /// The three location codes used last, the oldest first. They are kept between runs.
    QList<int> getHistoryAdress() const;
    void setHistoryAdress(int code);

    /// Kept on this device for each player. Without a player it reads false and can't be set.
    bool isLocationTurorialsed() const;
    bool setLocationTurorialsed(bool done);

signals:
    void profileChanged();
    void goldChanged();
    void goodsChanged();
    void redPointChanged(RED_TYPE type, int count);
    void changed(); ///< any field; comes last

private:
    void replace(Account account);
    void storeHistory(const QList<int> &codes);
    QString tutorialKey() const;

    Settings &m_settings;
    Account m_account;
    ClubDataManager m_clubs;
};
