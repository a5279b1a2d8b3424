#pragma once

#include "table/panels/TablePanelPart.h"
#include "table/panels/buyin/RechargeTab.h"

/// The player chooses how many chips he brings to the table, or buys coins on the other tab.
/// Whether he may is not decided here.
class BringInPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool recharges MEMBER m_recharges NOTIFY modeChanged)
    Q_PROPERTY(bool canBringIn READ getBringinStatus NOTIFY modeChanged)
    Q_PROPERTY(RechargeTab *recharge READ recharge CONSTANT)
    Q_PROPERTY(QVariantList icons READ icons NOTIFY boundsChanged)
    Q_PROPERTY(QVariantList stops READ stops NOTIFY boundsChanged)
    Q_PROPERTY(double bringinValue READ bringinValue NOTIFY chosen)
    Q_PROPERTY(int litIcon READ litIcon NOTIFY chosen)
    Q_PROPERTY(int stop MEMBER m_stop NOTIFY chosen)
    Q_PROPERTY(double gold READ gold NOTIFY goldChanged)
    Q_PROPERTY(int secondsLeft READ secondsLeft NOTIFY secondsLeftChanged)

public:
    explicit BringInPart(PartBase *owner);

    RechargeTab *recharge() { return &m_recharge; }
    bool getBringinStatus() const;

    /// The minimum, twice that, and the maximum.
    QVariantList icons() const;
    /// Of the slider: the minimum once to four times, and the maximum.
    QVariantList stops() const;
    qint64 bringinValue() const;
    /// The last one stands for every amount that the others don't show.
    int litIcon() const;
    qint64 gold() const;
    int secondsLeft() const;

public slots:
    void OnClickRechargeTag();
    void OnClickBringInTag();
    void OnChooseBringinIconEvent(int icon);
    /// The thumb has been let go.
    void OnClickSliderEvent(int stop);
    void OnClickBringin();

signals:
    void modeChanged();
    void boundsChanged();
    void chosen();
    void goldChanged();
    void secondsLeftChanged();

private:
    void prepare(const std::any &data) override;
    void bringinData(qint64 mixBuyIn, qint64 maxBuyIn);
    void OnChooseCoins(int stop);

    qint64 m_mixBuyIn = 0;
    qint64 m_maxBuyIn = 0;
    int m_stop = 0;
    RechargeTab m_recharge{*this};
    bool m_recharges = false;
    bool m_needReqGoodsList = true;
};
