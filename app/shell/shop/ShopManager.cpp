/*
 * Takes a coin purchase from the list of goods to its consumption by the store. requestOrder()
 * gets an order number from the purchase service, payFromSdk() starts the store's purchase with
 * it, and the finished purchase comes back by signal into m_openOrders. checkGoogleOrder() then
 * has the service check it, and a yes lets the store consume it, after which the consumed() signal
 * takes it off the list. Purchases left open from earlier join the same path through
 * openOrdersListed(). Replies come later than the calls, so the handlers compare the account or
 * the purchase again before they act.
 */
#include "shell/shop/ShopManager.h"

#include "device/StoreBilling.h"
#include "model/Clock.h"
#include "model/account/GameUser.h"
#include "model/setup/Deployment.h"
#include "model/setup/HttpConfig.h"
#include "model/texts/Format.h"
#include "model/texts/LangUtil.h"
#include "net/HttpManager.h"
#include "net/WebQuery.h"
#include "shell/MyApp.h"

#include <QJsonDocument>
#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(lcShop, "velkora.shop")

constexpr int goodsVersion = 2;
constexpr int payType = 6;
constexpr int mostGoods = 100;
constexpr Milliseconds coinsUsuallyTake = 2s;
constexpr Milliseconds checkPause = 30s;

bool isIos()
{
    return QSysInfo::productType() == "ios";
}

int systemCode()
{
    return isIos() ? 2 : 1;
}

/// A service may send an id or a price as a number or as a text.
QString textOf(const QJsonValue &value)
{
    // Null, a missing key, a bool or an object gives an empty text. listOf() turns that into the
    // price "0", and payFromSdk() takes it as no order.
    return value.isString() || value.isDouble() ? plainText(value.toVariant()) : QString();
}

} // namespace

QList<Good> Good::listOf(const QJsonArray &goods)
{
    QList<Good> list;
    for (const QJsonValue &good : goods) {
        const QString price = textOf(good["price"]).left(20);
        // The way through QVariant accepts both 500 and "500" as 500.0. A text that is no number
        // gives 0.
        list << Good{textOf(good["id"]), textOf(good["product_id"]), good["num"].toVariant().toDouble(),
                     price.isEmpty() ? "0" : price};
    }
    // A list of 250 goods is cut to its first 100; a shorter one is returned whole.
    return list.mid(0, mostGoods);
}

ShopManager::ShopManager(MyApp &app, StoreBilling &store) : m_app(app), m_billing(store)
{
    // These three reports keep m_openOrders in step with the store: the first replaces the list,
    // the second adds or overwrites one entry, the third removes one.
    connect(&m_billing, &GooglePayBridge::openOrdersListed, this, &ShopManager::checkGoogleHistoryOrder);
    connect(&m_billing, &GooglePayBridge::purchased, this, &ShopManager::insertGoogleOrder);
    connect(&m_billing, &GooglePayBridge::consumed, this, &ShopManager::removeGoogleOrder);
}

void ShopManager::resume()
{
    if (m_billing.store().isSetupComplete())
        checkGoogleHistoryOrderAgain();
    else
        m_billing.store().setup();
}

void ShopManager::requestPurchaseConfig()
{
    const WebQuery query{{"gid", LOBBY_GAME_ID},         {"uid", uid()},
                         {"version", goodsVersion},      {"type", payType},
                         {"channel_id", APP_CHANNEL_ID}, {"system", systemCode()}};
    // The uid is captured when asking, because another account may be signed in by the time the
    // reply comes. Its Account must not get this list.
    const auto read = [this, asker = uid()](int status, const QByteArray &body) {
        // This comes before the early return, so that isListing() ends after a bad reply too.
        m_listing.reset();
        emit listingChanged();
        const QJsonObject reply = HttpManager::jsonOf(status, body);
        // A reply without err_code is refused as well: the missing value is undefined, which
        // differs from 0.
        if (reply["err_code"] != 0 || !reply["list"].isArray() || uid() != asker)
            return;
        m_app.getGameUser().update([&reply](Account &account) { account.purchaseGoldData = reply["list"].toArray(); });
        emit goodsListed(Good::listOf(reply["list"].toArray()));
    };
    // Assigning a new object destroys that of an earlier request, whose reply is then no longer
    // read. It must exist before get(), which receives it as the context of the reply.
    m_listing = std::make_unique<QObject>();
    m_app.http().get("req_purchase_config", addressOf("/recharge/get-goods", query), m_listing.get(), read);
    emit listingChanged();
}

void ShopManager::requestOrder(const Good &good)
{
    if (m_ordered)
        return;
    m_ordered = good;
    emit orderedChanged();

    WebQuery query{{"uid", uid()},
                   {"gid", LOBBY_GAME_ID},
                   {"product_id", good.id},
                   {"pay_type", payType},
                   {"channel_id", APP_CHANNEL_ID},
                   {"remark", ""},
                   {"timestamp", Clock::secondsSinceEpoch()},
                   {"system", systemCode()}};
    // Signing follows the last parameter, so that the signature can cover the complete query.
    query.sign(m_app.deployment().requestSigningKey);
    const auto read = [this, good, buyer = uid()](int status, const QByteArray &body) {
        const bool isStillHere = uid() == buyer;
        // If the account has changed, the && keeps payFromSdk() from being called, so no purchase
        // starts for an order of somebody else.
        const bool started = isStillHere && payFromSdk(HttpManager::jsonOf(status, body), good);
        qCInfo(lcShop) << "order of" << good.product_id << (started ? "placed" : "failed");
        // The order is cleared before orderEnded() goes out, so a receiver may call requestOrder()
        // again at once.
        m_ordered.reset();
        emit orderedChanged();
        emit orderEnded(started);
        if (isStillHere && !started)
            tell("purchase_failed"); // what fails later, the store tells him
    };
    // The query goes out twice, in the address and as the form itself.
    m_app.http().postForm("req_order", addressOf(isIos() ? "/recharge/apple-app" : "/recharge/google-app", query),
                          query, this, read);
}

void ShopManager::checkGoogleHistoryOrderAgain()
{
    // Calling this repeatedly is harmless to a check under way, since checkGoogleOrder() skips
    // products that are in m_inCheck.
    for (const StoreOrder &order : std::as_const(m_openOrders))
        checkGoogleOrder(order);
}

std::optional<StoreOrder> ShopManager::getGoogleOrder(const QString &productId) const
{
    const auto found = std::ranges::find(m_openOrders, productId, &StoreOrder::productId);
    return found == m_openOrders.end() ? std::nullopt : std::optional(*found);
}

bool ShopManager::payFromSdk(const QJsonObject &reply, const Good &good)
{
    const QString orderId = textOf(reply["order_id"]);
    const bool isOrdered = !orderId.isEmpty() && orderId != "0";
    // callPay() stands last, so the store is asked only with a usable order and product. Its
    // answers AnotherWaits and Unsupported count as a failed start, just like a missing order
    // number.
    return isOrdered && !good.product_id.isEmpty() && !isIos()
           && m_billing.callPay(good.product_id, orderId, QString::number(uid())) == GooglePayBridge::Started;
}

void ShopManager::checkGoogleHistoryOrder(const QList<StoreOrder> &orders)
{
    m_openOrders = orders;
    checkGoogleHistoryOrderAgain();
}

void ShopManager::insertGoogleOrder(const StoreOrder &order)
{
    // The list holds one entry per product here: a second purchase of the same product overwrites
    // the first, which the reply handler in checkGoogleOrder() relies on.
    const auto known = std::ranges::find(m_openOrders, order.productId, &StoreOrder::productId);
    if (known == m_openOrders.end())
        m_openOrders << order;
    else
        *known = order;
    if (!m_billing.store().tellsOfPurchase()) {
        // The balance is captured now and compared two seconds later. With 500 before and 500
        // after, the player is told to wait; with 1500 after, nothing is shown.
        m_coinsDue.once(coinsUsuallyTake, [this, before = m_app.getGameUser().gold()] {
            if (m_app.getGameUser().gold() <= before)
                tell("purchase_waiting");
        });
    }
    checkGoogleOrder(order);
}

void ShopManager::removeGoogleOrder(const QString &productId)
{
    if (const auto found = std::ranges::find(m_openOrders, productId, &StoreOrder::productId);
        found != m_openOrders.end())
        m_openOrders.erase(found);
}

void ShopManager::checkGoogleOrder(const StoreOrder &order)
{
    if (uid() == 0 || m_inCheck.contains(order.productId))
        return; // with nobody to get the coins, it waits for the next lobby
    m_inCheck << order.productId;

    WebQuery query{{"uid", uid()}, {"gid", LOBBY_GAME_ID}, {"timestamp", Clock::secondsSinceEpoch()}};
    query.sign(m_app.deployment().requestSigningKey);
    // The receipt travels in the body, while uid, game and timestamp are signed in the address.
    const QJsonDocument receipt(QJsonObject{{"signature", order.signature}, {"signed_data", order.originalJson}});
    const auto read = [this, order](int status, const QByteArray &body) {
        const QJsonObject reply = HttpManager::jsonOf(status, body);
        // The product must leave m_inCheck first, or the checkGoogleOrder() call below would
        // return without sending.
        m_inCheck.remove(order.productId);
        qCInfo(lcShop) << "check of" << order.productId << status << reply["err_code"]
                       << reply["ret_msg"].toString().left(200);
        // The store consumes by product: a yes must not take a later purchase of it along unchecked.
        const std::optional<StoreOrder> open = getGoogleOrder(order.productId);
        // A purchase that was replaced meanwhile is checked afresh, whatever this reply says. A
        // reply without err_code brings another round after checkPause, while an err_code other
        // than 0 leaves the purchase open without setting the timer. If the purchase is gone from
        // the list, nothing is left to do.
        if (open && open->originalJson != order.originalJson)
            checkGoogleOrder(*open);
        else if (open && reply["err_code"] == 0)
            m_billing.store().consume(order.productId);
        else if (open && !reply.contains("err_code"))
            m_nextCheck.once(checkPause, [this] { checkGoogleHistoryOrderAgain(); });
    };
    m_app.http().post("checkGoogleOrder", addressOf("/recharge/jp-google-pay", query),
                      receipt.toJson(QJsonDocument::Compact), this, read, HttpManager::jsonType);
}

void ShopManager::tell(const QString &key)
{
    m_app.showToast(m_app.texts().text(key), {}, ToastLength::LENGTH_LONG);
}

QUrl ShopManager::addressOf(const QString &path, const WebQuery &query) const
{
    return query.appendedTo(m_app.httpConfig().url(HttpConfig::PURCHASECONFIG, path));
}

qint64 ShopManager::uid() const
{
    return m_app.getGameUser().uid();
}
