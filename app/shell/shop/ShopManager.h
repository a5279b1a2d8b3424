#pragma once

#include "model/Timer.h"
#include "shell/shop/GooglePayBridge.h"

#include <QSet>
#include <QUrl>

class MyApp;
class WebQuery;

/// Coins for money, as the purchase service offers them.
struct Good {
    QString id;         ///< at the service
    QString product_id; ///< at the store
    double num = 0;
    QString price;

    QString priceTag() const { return "₹ " + price; }
    static QList<Good> listOf(const QJsonArray &goods);
};

/// Buying coins: goods, order, the store's purchase, its check by the service, its consumption. It lives as long as the
/// application, so that nothing paid is lost with a screen. The coins themselves come from the game server.
class ShopManager : public QObject {
    Q_OBJECT

public:
    ShopManager(MyApp &app, StoreBilling &store);

    GooglePayBridge &billing() { return m_billing; }
    /// When the lobby opens: sets the store up, which reports what is still open, or checks that again.
    void resume();

    /// A good reply goes into the Account, and is told by goodsListed(). Only the newest request counts.
    void requestPurchaseConfig();
    bool isListing() const { return m_listing != nullptr; }
    /// Orders the good and starts its purchase, or tells the player that this failed. One order at a time: meanwhile
    /// this does nothing.
    void requestOrder(const Good &good);
    /// The good whose order is on its way.
    const std::optional<Good> &ordered() const { return m_ordered; }

    /// Has every purchase checked that the store hasn't yet consumed.
    void checkGoogleHistoryOrderAgain();
    std::optional<StoreOrder> getGoogleOrder(const QString &productId) const;

signals:
    void listingChanged();
    void goodsListed(const QList<Good> &goods);
    void orderedChanged();
    void orderEnded(bool purchaseStarted);

private:
    bool payFromSdk(const QJsonObject &reply, const Good &good);
    void checkGoogleHistoryOrder(const QList<StoreOrder> &orders);
    void insertGoogleOrder(const StoreOrder &order);
    void removeGoogleOrder(const QString &productId);
    void checkGoogleOrder(const StoreOrder &order);
    void tell(const QString &key);
    QUrl addressOf(const QString &path, const WebQuery &query) const;
    qint64 uid() const;

    MyApp &m_app;
    GooglePayBridge m_billing;
    std::unique_ptr<QObject> m_listing; ///< the request for the goods that is on its way ends with it
    std::optional<Good> m_ordered;
    QList<StoreOrder> m_openOrders;
    QSet<QString> m_inCheck; ///< products
    Timer m_coinsDue;        ///< since the last payment
    Timer m_nextCheck;       ///< after one that got no proper answer
};
