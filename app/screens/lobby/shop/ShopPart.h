#pragma once

#include "shell/PartBase.h"
#include "shell/shop/ShopManager.h"

/// Coins for money. It shows the goods that are known at once, and says nothing of failures.
class ShopPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString gold READ gold NOTIFY goldChanged)
    Q_PROPERTY(QVariantList goods READ rows NOTIFY goodsChanged)
    Q_PROPERTY(int ordered READ ordered NOTIFY orderedChanged)

public:
    explicit ShopPart(PartBase *owner);

    QString gold() const;
    QVariantList rows() const;
    /// The row whose order is on its way; -1 for none.
    int ordered() const;

public slots:
    void buyCoin(int row);

signals:
    void goldChanged();
    void goodsChanged();
    void orderedChanged();

private:
    void onActivate() override;
    QList<Good> goods() const;
};
