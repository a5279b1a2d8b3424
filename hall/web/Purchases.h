#pragma once

#include "hall/Accounts.h"
#include "hall/web/WebServer.h"

#include <QJsonArray>

namespace hall {

/// Sells gold, and offers diamonds: the goods list, orders, and the check of what the phone's store says was paid.
class Purchases {
public:
    Purchases(WebServer &server, Accounts &accounts, DataFolder &data, QString signingKey, QString diamondKey);

private:
    using PlayerHandler = WebReply (Purchases::*)(const WebRequest &, UserId);
    /// Lets only signed requests of known players through.
    WebServer::Handler guarded(PlayerHandler handler);
    WebReply order(const WebRequest &request, UserId player);
    WebReply check(const WebRequest &request, UserId player);
    void save() const;

    Accounts &m_accounts;
    DataFolder &m_data;
    QString m_signingKey;
    QJsonArray m_orders;
};

} // namespace hall
