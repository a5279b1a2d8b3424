#pragma once

#include "table/basics/TableMessages.h"
#include "table/panels/records/SideSheetPart.h"

/// How the earlier hands ended, one to a page. Turning a page asks the server nothing.
class LastRecordPart : public SideSheetPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(double page MEMBER m_page NOTIFY changed) ///< from 1; 0 before the first hand
    Q_PROPERTY(double lastPage MEMBER m_lastPage NOTIFY changed)
    Q_PROPERTY(double totalRound MEMBER m_totalRound NOTIFY changed)
    Q_PROPERTY(QVariantList players READ players NOTIFY changed) ///< of the open page: name, head, score, cards

public:
    explicit LastRecordPart(PartBase *owner) : SideSheetPart(owner, "LastRecordLayer") {}

    QVariantList players() const { return m_pages.value(m_page - 1); }

public slots:
    void onUpPageBtnClick();
    void onDownPageBtnClick();

signals:
    void changed();

private:
    void fill(const std::any &data) override;
    void showRecordList(const hand_pb::TableRoundInfoResp &record);
    void showPage(qint64 page);

    QList<QVariantList> m_pages;
    qint64 m_page = 0;
    qint64 m_lastPage = 0; ///< the hand that was asked for: the panel opens on it, and pages back from there
    qint64 m_totalRound = 0;
};
