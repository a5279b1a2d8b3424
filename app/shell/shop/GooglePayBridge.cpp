/*
 * Hands purchases to the store and turns its JSON reports into orders and signals. While the store
 * isn't set up, callPay() parks the purchase in m_waiting and starts the setup; the next history
 * report lists the open orders first and then sends the parked purchase off. Completed and
 * delivered purchases both end in onDeliveryCallback(), which announces them.
 */
#include "shell/shop/GooglePayBridge.h"

#include "device/StoreBilling.h"

#include <QJsonDocument>
#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(lcBilling, "velkora.shop.billing")

StoreOrder orderOf(const QJsonObject &json)
{
    // A missing field becomes an empty string.
    return {json["productId"].toString(), json["signature"].toString(), json["originalJson"].toString()};
}

} // namespace

GooglePayBridge::GooglePayBridge(StoreBilling &store) : m_store(store)
{
    connect(&store, &StoreBilling::setupComplete, this,
            [](bool isSuccess) { qCInfo(lcBilling) << "set up:" << isSuccess; });
    connect(&store, &StoreBilling::history, this, &GooglePayBridge::onHistroyCallback);
    connect(&store, &StoreBilling::purchaseComplete, this, &GooglePayBridge::onPurchaseCompleteCallback);
    connect(&store, &StoreBilling::delivered, this, &GooglePayBridge::onDeliveryCallback);
    connect(&store, &StoreBilling::consumeComplete, this, &GooglePayBridge::onConsumeCompleteCallback);
    connect(&store, &StoreBilling::productsLoaded, this, &GooglePayBridge::onLoadProductsCompleteCallback);
}

GooglePayBridge::PayAnswer GooglePayBridge::callPay(const QString &pid, const QString &orderId, const QString &uid,
                                                    const QString &channel)
{
    // There is room for one parked purchase; another is refused until a history report has
    // released it.
    if (m_waiting)
        return AnotherWaits;
    if (!m_store.isSetupComplete()) {
        // Parked before setup() is called, so that a report finds it however early it comes.
        m_waiting = {pid, orderId, uid, channel};
        m_store.setup();
    } else if (m_store.isSupported()) {
        makePurchase({pid, orderId, uid, channel});
    } else {
        return Unsupported;
    }
    // Says only that the purchase is under way; its success is told by purchased().
    return Started;
}

void GooglePayBridge::makePurchase(const Purchase &purchase)
{
    qCInfo(lcBilling) << "purchase of" << purchase.pid;
    m_store.makePurchase(purchase.orderId, purchase.pid, purchase.uid, purchase.channel);
}

void GooglePayBridge::onHistroyCallback(bool isSuccess, const QByteArray &data)
{
    QList<StoreOrder> orders;
    for (const QJsonValue &entry : QJsonDocument::fromJson(data).array())
        orders << orderOf(entry.toObject());
    qCInfo(lcBilling) << "history:" << isSuccess << orders.size();
    if (isSuccess && !orders.isEmpty())
        emit openOrdersListed(orders);
    // Done after a failed report as well, or m_waiting would stay set and callPay() would answer
    // AnotherWaits from then on.
    if (const std::optional<Purchase> waiting = std::exchange(m_waiting, {}))
        makePurchase(*waiting);
}

void GooglePayBridge::onPurchaseCompleteCallback(bool isSuccess, const QByteArray &data)
{
    if (!isSuccess && data == StoreBilling::alreadyOwned)
        m_store.checkHistory(); // which brings the earlier purchase to its check
    // A failure goes this way too, but is only logged there.
    onDeliveryCallback(isSuccess, data);
}

void GooglePayBridge::onDeliveryCallback(bool isSuccess, const QByteArray &data)
{
    const QJsonDocument report = QJsonDocument::fromJson(data);
    qCInfo(lcBilling) << "purchase reported:" << isSuccess << report["productId"].toString();
    // Data that isn't valid JSON gives a null document, which is no object, so nothing is
    // announced.
    if (isSuccess && report.isObject())
        emit purchased(orderOf(report.object()));
}

void GooglePayBridge::onConsumeCompleteCallback(bool isSuccess, const QByteArray &data)
{
    qCInfo(lcBilling) << "consumed:" << isSuccess << data;
    if (isSuccess)
        emit consumed(data);
}

void GooglePayBridge::onLoadProductsCompleteCallback(bool isSuccess, const QByteArray &data)
{
    qCInfo(lcBilling) << "products loaded:" << isSuccess;
    // A failed load also discards the products of an earlier one: nullopt stands for no list, an
    // empty array for a list with nothing in it.
    m_products = isSuccess ? std::optional(QJsonDocument::fromJson(data).array()) : std::nullopt;
}
