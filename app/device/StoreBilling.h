#pragma once

#include <QObject>

/// The billing service of the phone's app store. Every call is answered later, by a signal. A purchase is reported as
/// JSON with `productId`, `signature` and `originalJson`, and stays the player's until it is consumed.
class StoreBilling : public QObject {
    Q_OBJECT

public:
    static constexpr char alreadyOwned[] = "Item Already Owned";

    /// The history follows every set-up.
    virtual void setup() = 0;
    virtual bool isSetupComplete() const = 0;
    virtual bool isSupported() const = 0;
    virtual bool isPurchasing() const = 0;
    /// A phone's store shows the player itself that he has paid.
    virtual bool tellsOfPurchase() const { return true; }

    virtual void loadProductList() = 0;
    virtual void makePurchase(const QString &orderId, const QString &pid, const QString &uid,
                              const QString &channel) = 0;
    virtual void checkHistory() = 0;
    virtual void consume(const QString &pid) = 0;
    /// Lets go of the service after so many seconds.
    virtual void delayDispose(int seconds) = 0;

signals:
    void setupComplete(bool isSuccess, const QByteArray &data);
    void productsLoaded(bool isSuccess, const QByteArray &data);
    void purchaseComplete(bool isSuccess, const QByteArray &data);
    /// A purchase that was made elsewhere, or completed late.
    void delivered(bool isSuccess, const QByteArray &data);
    /// The purchases that aren't consumed, as an array.
    void history(bool isSuccess, const QByteArray &data);
    /// `data` is the product's id.
    void consumeComplete(bool isSuccess, const QByteArray &data);
};
