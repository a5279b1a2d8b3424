#pragma once

#include "shell/QmlElement.h"
#include "shell/shop/ShopManager.h"

class PartBase;

/// "Buy coins" in the bring-in dialog: up to three goods, one of them chosen.
class RechargeTab : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList prices READ prices NOTIFY changed)
    Q_PROPERTY(int chosen MEMBER m_chosen NOTIFY changed)
    Q_PROPERTY(QString offer READ offer NOTIFY changed)
    Q_PROPERTY(bool loading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool ordering READ isOrdering NOTIFY changed)

public:
    explicit RechargeTab(PartBase &dialog);

    void reset() { showShopList({}); }
    QStringList prices() const;
    QString offer() const;
    /// There is nothing to choose from yet.
    bool isLoading() const { return m_goods.isEmpty() && m_shop.isListing(); }
    bool isOrdering() const { return m_shop.ordered().has_value(); }

public slots:
    void OnChooseGoodsEvent(int index);
    void OnClickSureBuy();

signals:
    void changed();
    /// The store has taken the purchase over.
    void bought();

private:
    void onShopChanged();
    void showShopList(const QList<Good> &goods);
    void onOrderEnded(bool purchaseStarted);

    PartBase &m_dialog;
    ShopManager &m_shop;
    QList<Good> m_goods;
    int m_chosen = 0;
    bool m_ordered = false;
};
