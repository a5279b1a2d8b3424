/*
 * Answers the web requests around buying: lists what can be bought, takes orders for gold and
 * credits them once a receipt comes in. The constructor loads the stored orders and binds the
 * paths; order() and check() are reached through forKnownPlayers(). Both work on the same array of
 * orders, which save() writes as a whole after a change. A good's id links the list, the order and
 * the receipt.
 */
#include "hall/web/Purchases.h"

#include "hall/web/SignedRequests.h"
#include "hall/web/WebPaths.h"
#include "model/games/SubGameConfig.h"

#include <QJsonDocument>

namespace hall {

namespace {

constexpr auto storedName = "purchases";

struct Good {
    int id;
    const char *productId; ///< what the phone's store calls it
    int gold;
    double price;
};

// Stored orders refer to these ids, so an id must keep its meaning. 0 has to stay unused: check()
// gets it for an order it can't find.
constexpr Good goods[] = {{1, "gold_10000", 10'000, 1},
                          {2, "gold_55000", 55'000, 5},
                          {3, "gold_120000", 120'000, 9.5},
                          {4, "gold_260000", 260'000, 20},
                          {5, "gold_700000", 700'000, 50}};

WebReply listDiamonds()
{
    QJsonArray list;
    for (const int diamonds : {6, 18, 30, 68})
        list.append(QJsonObject{{"id", diamonds}, {"num", diamonds}, {"desc", "Diamonds"}, {"price", diamonds}});
    return WebReply::json({{"err_code", WebReply::Done}, {"referrer_id", 0}, {"list", list}});
}

WebReply averagePrices(const WebRequest &)
{
    return WebReply::json({{"err_code", WebReply::Done}, {"data", QJsonArray{5, 6}}});
}

/// Nothing comes of it: this machine has no such payment.
WebReply orderDiamonds(const QString &key, const WebRequest &request)
{
    if (!request.isSignedWith(key))
        return WebReply::failure(WebReply::WrongSignature, "wrong signature");
    return {.contentType = "text/plain", .body = "order of " + request.query["rid"].toByteArray()};
}

WebReply listGoods(const WebRequest &request)
{
    if (request.query["gid"].toInt() == SubGameConfig::GAME_ID)
        return listDiamonds();
    QJsonArray list;
    for (const Good &good : goods)
        list.append(
            QJsonObject{{"id", good.id}, {"product_id", good.productId}, {"num", good.gold}, {"price", good.price}});
    return WebReply::json({{"err_code", WebReply::Done}, {"list", list}});
}

} // namespace

Purchases::Purchases(WebServer &server, Accounts &accounts, DataFolder &data, const QString &signingKey,
                     const QString &diamondKey)
    : m_accounts(accounts), m_data(data)
{
    const QJsonObject stored = data.load(storedName);
    m_orders = stored["orders"].toArray();

    server.get(WebPaths::goods, listGoods);
    server.get(WebPaths::diamondPrices, averagePrices);
    for (const char *path : WebPaths::diamondOrders)
        server.get(path, std::bind_front(orderDiamonds, diamondKey));
    const auto guarded = [&](auto handler) {
        return forKnownPlayers(accounts, signingKey, SignedPart::Query, std::bind_front(handler, this));
    };
    server.post(WebPaths::androidOrder, guarded(&Purchases::order));
    server.post(WebPaths::iosOrder, guarded(&Purchases::order));
    server.post(WebPaths::purchaseCheck, guarded(&Purchases::check));
}

WebReply Purchases::order(const WebRequest &request, UserId player)
{
    // Despite its name, product_id carries the number here: "gold_10000" would read as 0 and be
    // refused.
    const Good *good = std::ranges::find(goods, request.query["product_id"].toInt(), &Good::id);
    if (good == std::end(goods))
        return WebReply::failure(WebReply::WrongContent, "unknown good");
    // Orders are never removed from the array, so its size gives a fresh number: after two orders
    // comes order-3.
    const QString orderId = QString("order-%1").arg(m_orders.size() + 1);
    m_orders.append(QJsonObject{{"id", orderId}, {"player", qint64(player)}, {"good", good->id}});
    save();
    return WebReply::json({{"err_code", WebReply::Done}, {"order_id", orderId}});
}

// There is no store here whose signature could be verified: a receipt counts if it has one and names its order.
// The gold goes to who has placed that order, whoever is logged in on his device now.
WebReply Purchases::check(const WebRequest &request, UserId)
{
    const QJsonDocument body = QJsonDocument::fromJson(request.body);
    // The receipt is JSON inside a JSON string. Where either can't be parsed, no order is found
    // below.
    const QJsonDocument receipt = QJsonDocument::fromJson(body["signed_data"].toString().toUtf8());
    const auto stored = std::find_if(m_orders.begin(), m_orders.end(),
                                     [&](const QJsonValue &one) { return one["id"] == receipt["orderId"]; });
    QJsonObject order = stored == m_orders.end() ? QJsonObject() : stored->toObject();
    // An unknown order is an empty object, whose good reads as 0 and so is not in the list. That
    // has to be tested before its productId is compared.
    const Good *good = std::ranges::find(goods, order.value("good").toInt(), &Good::id);
    if (body["signature"].toString().isEmpty() || good == std::end(goods) || receipt["productId"] != good->productId)
        return WebReply::failure(WebReply::WrongContent, "not the receipt of an order");

    // A receipt that comes again is answered as done but gives no gold again: good 2 brings 55,000
    // once.
    if (!order.value("isPaid").toBool()) {
        // This object is a copy, so it goes back into the array before save() writes it.
        order["isPaid"] = true;
        *stored = order;
        m_accounts.addGold(UserId(order.value("player").toInteger()), good->gold);
        save();
    }
    return WebReply::json({{"err_code", WebReply::Done}});
}

void Purchases::save() const
{
    m_data.save(storedName, {{"orders", m_orders}});
    m_data.commit();
}

} // namespace hall
