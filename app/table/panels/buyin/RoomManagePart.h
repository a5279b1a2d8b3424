/*
 * Lets somebody page through the waiting buy-ins and answer the one on show. The application on
 * show is held by value in m_shown, and the getters for the player and the amount read that copy,
 * while the number of pages is taken from the list at each call. So the name and amount on show
 * don't shift by themselves when the list changes.
 */
#pragma once

#include "table/flow/IncomingBuyIns.h"
#include "table/panels/TablePanelPart.h"

/// The owner or an administrator answers the buy-ins of IncomingBuyIns, one to a page.
class RoomManagePart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int page READ page NOTIFY changed)
    Q_PROPERTY(int pageCount READ pageCount NOTIFY changed)
    Q_PROPERTY(QString playerIndex READ playerIndex NOTIFY changed)
    Q_PROPERTY(QString playerName READ playerName NOTIFY changed)
    Q_PROPERTY(QString headImgUrl READ headImgUrl NOTIFY changed)
    Q_PROPERTY(double buyIn READ buyIn NOTIFY changed)

public:
    explicit RoomManagePart(PartBase *owner);

    /// From 1; 0 when the applicant on show waits no more.
    int page() const;
    int pageCount() const { return int(playerList().size()); }
    QString playerIndex() const { return QString::number(m_shown.playerIndex); }
    QString playerName() const { return m_shown.playerName; }
    QString headImgUrl() const { return m_shown.headImgUrl; }
    // The property passes this on as a double, which holds whole numbers exactly up to 2^53.
    qint64 buyIn() const { return m_shown.BuyIn; }

public slots:
    void OnLeftClick();
    void OnRightClick();
    void OnClickAgree();
    void OnClickRefuse();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onDeactivate() override;
    const QList<BuyInApplication> &playerList() const;
    void showBringinPlayerInfo();
    void showPage(int page);
    void answer(bool agree);

    BuyInApplication m_shown;
};
