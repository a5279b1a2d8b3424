#pragma once

#include "table/flow/PanelData.h"
#include "table/panels/records/SideSheetPart.h"

/// How the earlier hands ended, one to a page. Turning a page asks the server nothing.
class LastRecordPart : public SideSheetPart {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(double page MEMBER m_page NOTIFY changed) ///< from 1; 0 before the first hand
    Q_PROPERTY(double lastPage READ lastPage NOTIFY changed)
    Q_PROPERTY(double totalRound READ totalRound NOTIFY changed)
    Q_PROPERTY(QVariantList players READ players NOTIFY changed)

public:
    explicit LastRecordPart(PartBase *owner) : SideSheetPart(owner, "LastRecordLayer") {}

    /// The hand that was asked for: the panel opens on it, and pages back from there.
    qint64 lastPage() const;
    qint64 totalRound() const { return std::max<qint64>(0, m_record.totalRound); }
    /// Of the open page: name, head, score, cards.
    QVariantList players() const;

public slots:
    void onUpPageBtnClick();
    void onDownPageBtnClick();

signals:
    void changed();

private:
    void fill(const std::any &data) override { showRecordList(std::any_cast<const LastRecordData &>(data)); }
    void showRecordList(const LastRecordData &record);
    void showPage(qint64 page);

    LastRecordData m_record;
    qint64 m_page = 0;
};
