#include "hall/web/Purchases.h"

#include "hall/web/WebPaths.h"

#include <QCryptographicHash>
#include <QJsonDocument>

namespace hall {

namespace {

constexpr auto fileName = "purchases";

struct Good {
    int id;
    const char *productId; ///< what the phone's store calls it
    int gold;
    double price;
};

constexpr Good goods[] = {{1, "gold_10000", 10'000, 1},
                          {2, "gold_55000", 55'000, 5},
                          {3, "gold_120000", 120'000, 9.5},
                          {4, "gold_260000", 260'000, 20},
                          {5, "gold_700000", 700'000, 50}};

WebReply listGoods(const WebRequest &)
{
    QJsonArray list;
    for (const Good &good : goods)
        list.append(
            QJsonObject{{"id", good.id}, {"product_id", good.productId}, {"num", good.gold}, {"price", good.price}});
    return WebReply::json({{"err_code", WebReply::Done}, {"list", list}});
}

} // namespace

Purchases::Purchases(WebServer &server, Accounts &accounts, DataFolder &data, QString signingKey)
    : m_accounts(accounts), m_data(data), m_signingKey(std::move(signingKey))
{
    const QJsonObject stored = data.load(fileName);
    m_orders = stored["orders"].toArray();
    m_receipts = stored["receipts"].toArray();

    server.get(WebPaths::goods, listGoods);
    server.post(WebPaths::androidOrder, guarded(&Purchases::order));
    server.post(WebPaths::iosOrder, guarded(&Purchases::order));
    server.post(WebPaths::purchaseCheck, guarded(&Purchases::check));
}

WebServer::Handler Purchases::guarded(PlayerHandler handler)
{
    return [this, handler](const WebRequest &request) {
        if (!request.isSignedWith(m_signingKey))
            return WebReply::failure(WebReply::WrongSignature, "wrong signature");
        const Account *player = m_accounts.find(request.query["uid"].toUInt());
        if (!player)
            return WebReply::failure(WebReply::UnknownPlayer, "unknown player");
        return (this->*handler)(request, player->id);
    };
}

WebReply Purchases::order(const WebRequest &request, UserId player)
{
    const Good *good = std::ranges::find(goods, request.query["product_id"].toInt(), &Good::id);
    if (good == std::end(goods))
        return WebReply::failure(WebReply::WrongContent, "unknown good");
    const QString orderId = QString("order-%1").arg(m_orders.size() + 1);
    m_orders.append(QJsonObject{{"id", orderId}, {"player", qint64(player)}, {"good", good->id}});
    save();
    return WebReply::json({{"err_code", WebReply::Done}, {"order_id", orderId}});
}

// There is no store here whose signature could be verified: a receipt counts if it has one and names a good.
WebReply Purchases::check(const WebRequest &request, UserId player)
{
    const QJsonDocument body = QJsonDocument::fromJson(request.body);
    const QByteArray receipt = body["signed_data"].toString().toUtf8();
    const QString productId = QJsonDocument::fromJson(receipt)["productId"].toString();
    const Good *good = std::ranges::find(goods, productId, &Good::productId);
    if (body["signature"].toString().isEmpty() || good == std::end(goods))
        return WebReply::failure(WebReply::WrongContent, "not a receipt for one of the goods");

    const QString digest = QCryptographicHash::hash(receipt, QCryptographicHash::Sha256).toHex();
    if (!m_receipts.contains(digest)) {
        m_receipts.append(digest);
        save();
        m_accounts.addGold(player, good->gold);
    }
    return WebReply::json({{"err_code", WebReply::Done}});
}

void Purchases::save() const
{
    m_data.save(fileName, {{"orders", m_orders}, {"receipts", m_receipts}});
}

} // namespace hall
