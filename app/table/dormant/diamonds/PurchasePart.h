#pragma once

#include "table/flow/PanelData.h"
#include "table/panels/TablePanelPart.h"

#include <QJsonObject>

class WebQuery;

struct PurchaseData {
    int gameId = 0;
    int goodsType = 0;                       ///< as the purchase service knows it
    std::function<void(int)> getAgentConfig; ///< begins the adding of a partner, where the owner can
};

/// Sells diamonds at the table, through the phone's own payment. Activated with PurchaseData; it shows once its goods
/// have come.
class PurchasePart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QVariantList goods READ rows NOTIFY listed)
    Q_PROPERTY(bool lacksPartner MEMBER m_lacksPartner NOTIFY listed)

public:
    enum PayType { WX_PAY, ALI_PAY };

    explicit PurchasePart(PartBase *owner) : TablePanelPart(owner, "PurchaseLayer") {}
    QVariantList rows() const;

public slots:
    void selectPayMathon(int row);

signals:
    void listed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void requestPurchaseConfig();
    void onGoods(const QJsonObject &reply);
    TipsInfo payChoice(const QJsonObject &good);
    void requestOrder(PayType payType, const QJsonObject &good);
    void get(const QString &tag, const QString &path, const WebQuery &query,
             std::function<void(const QJsonObject &)> read);
    QUrl addressOf(const QString &path, const WebQuery &query) const;
    int channel() const;

    PurchaseData m_data;
    QPointer<PartBase> m_loading; ///< until the goods have come
    QList<QJsonObject> m_goods;
    bool m_lacksPartner = false;
    QVariant m_bindAvgPrice;
    QVariant m_unbindAvgPrice;
};
