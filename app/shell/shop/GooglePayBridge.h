#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QObject>

class StoreBilling;

/// A purchase as the store reports it. Its signature and data never go into the log.
struct StoreOrder {
    QString productId;
    QString signature;
    QString originalJson;
};

/// Runs purchases through the store's billing, and reads its reports.
class GooglePayBridge : public QObject {
    Q_OBJECT

public:
    enum PayAnswer { Started, AnotherWaits, Unsupported };

    explicit GooglePayBridge(StoreBilling &store);

    StoreBilling &store() const { return m_store; }
    /// Before the store is set up, the purchase waits for that.
    PayAnswer callPay(const QString &pid, const QString &orderId, const QString &uid,
                      const QString &channel = "Default");
    void cancelPay() { m_waiting.reset(); }
    /// Of the last load; nothing if that failed.
    const std::optional<QJsonArray> &products() const { return m_products; }

signals:
    void purchased(const StoreOrder &order);
    void openOrdersListed(const QList<StoreOrder> &orders);
    void consumed(const QString &productId);

private:
    struct Purchase {
        QString pid;
        QString orderId;
        QString uid;
        QString channel;
    };

    void makePurchase(const Purchase &purchase);
    void onHistroyCallback(bool isSuccess, const QByteArray &data);
    void onPurchaseCompleteCallback(bool isSuccess, const QByteArray &data);
    void onDeliveryCallback(bool isSuccess, const QByteArray &data);
    void onConsumeCompleteCallback(bool isSuccess, const QByteArray &data);
    void onLoadProductsCompleteCallback(bool isSuccess, const QByteArray &data);

    StoreBilling &m_store;
    std::optional<Purchase> m_waiting;
    std::optional<QJsonArray> m_products;
};
