#pragma once

#include "hall/DataFolder.h"
#include "model/setup/Constants.h"

#include <QObject>
#include <map>
#include <optional>

namespace hall {

using UserId = quint32;

struct Account {
    enum Sex { Man = 1, Woman = 2 };
    struct Position {
        double latitude = 0;
        double longitude = 0;
    };

    UserId id = 0;
    QString name;
    QString head; ///< the address of a picture; empty for the client's own face
    int sex = Man;
    qint64 gold = 0;
    std::optional<Position> position; ///< the last one known

    QString identity; ///< who owns it, such as "guest:" and a device id; empty for a bot
    QString token;
    bool hasLoggedIn = false;
    int guideStatus = GUIDE_FINISH_STATUS; ///< below that, the new-player guide is due

    bool isBot() const { return identity.isEmpty(); }
};

/// Everybody the hall knows. Each change is stored at once; a reference to an account is good as long as this object.
class Accounts : public QObject {
    Q_OBJECT
public:
    static constexpr qint64 startingGold = 100'000;

    /// `webAddress` is where the hall serves its head pictures, such as "http://127.0.0.1:9105".
    Accounts(DataFolder &data, QString webAddress);

    /// Both come with a name, a head that fits it and the starting gold.
    const Account &create(const QString &identity);
    const Account &createBot() { return create({}); }

    /// People who come from now on are led by the new-player guide.
    void guideNewcomers() { m_guidesNewcomers = true; }

    const Account *find(UserId id) const;
    const Account *findByIdentity(const QString &identity) const;
    const Account *findByToken(const QString &token) const;
    /// In the order in which they were made.
    QList<UserId> ids() const;

    /// Takes gold if `amount` is negative. False, and nothing changes, if he hasn't that much or is unknown.
    bool addGold(UserId id, qint64 amount);
    void change(UserId id, const std::function<void(Account &)> &edit);
    /// The token that he holds is worth nothing from now on.
    void renewToken(UserId id);
    /// Before an answer that would be worthless if a kill undid its cause.
    void storeNow() { m_data.commit(); }

signals:
    /// The hall tells the player of it by itself.
    void goldChanged(hall::UserId id);

private:
    const Account *findBy(QString Account::*field, const QString &value) const;
    void save() const;

    DataFolder &m_data;
    QString m_webAddress;
    bool m_guidesNewcomers = false;
    std::map<UserId, Account> m_accounts;
};

} // namespace hall
