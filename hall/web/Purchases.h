#pragma once

#include "hall/Accounts.h"
#include "hall/web/WebServer.h"

#include <QJsonArray>

namespace hall {

/// Sells gold, and offers diamonds: the goods list, orders, and the check of what the phone's store says was paid.
class Purchases {
public:
    Purchases(WebServer &server, Accounts &accounts, DataFolder &data, const QString &signingKey,
              const QString &diamondKey);

private:
    WebReply order(const WebRequest &request, UserId player);
    WebReply check(const WebRequest &request, UserId player);
    void save() const;

    Accounts &m_accounts;
    DataFolder &m_data;
    QJsonArray m_orders;
};

} // namespace hall
