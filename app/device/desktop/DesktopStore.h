#pragma once

#include "device/StoreBilling.h"
#include "model/Timer.h"

#include <QJsonObject>

/// Stands in for an app store: no window opens and no money moves. It keeps purchases in the data folder.
class DesktopStore : public StoreBilling {
public:
    /// `answer` is "pay", "cancel" or "unsupported".
    DesktopStore(QString answer, const QString &dataFolder);

    void setup() override;
    bool isSetupComplete() const override { return m_isSetUp; }
    bool isSupported() const override { return m_answer != "unsupported"; }
    bool isPurchasing() const override { return m_purchases > 0; }
    bool tellsOfPurchase() const override { return false; }
    void loadProductList() override;
    void makePurchase(const QString &orderId, const QString &pid, const QString &uid, const QString &channel) override;
    void checkHistory() override;
    void consume(const QString &pid) override;
    void delayDispose(int seconds) override;

private:
    void pay(const QString &orderId, const QString &pid);
    /// By product.
    QJsonObject owned() const;
    bool keep(const QJsonObject &owned) const;

    QString m_answer;
    QString m_file;
    bool m_isSetUp = false;
    int m_purchases = 0;
    Timer m_disposal;
};
