#pragma once

#include "shell/QmlElement.h"
#include "table/basics/TableMessages.h"

#include <QList>
#include <QObject>
#include <QSet>

class HandCourse;
class PartBase;
class TablePanels;
struct TableState;

/// A buy-in that waits for the owner's word.
struct BuyInApplication {
    qint64 playerIndex = 0;
    QString playerName;
    QString headImgUrl;
    qint64 BuyIn = 0;

    bool operator==(const BuyInApplication &) const = default;
};

/// The chips that others want to bring, for the owner and the administrators to grant or refuse.
class IncomingBuyIns : public QObject {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int count READ count NOTIFY changed)

public:
    IncomingBuyIns(PartBase &part, TableState &state, TablePanels &panels, const HandCourse &hand);

    const QList<BuyInApplication> &applications() const { return m_applications; }
    /// For the red spot, which the server may also light without a list.
    int count() const { return std::max<int>(m_applications.size(), m_redFlag); }
    /// Asks for the list, and opens it or says that it is empty.
    void OnRoomManageButtonClick();
    /// The line was lost: some may have been settled meanwhile.
    void forget();
    /// Until he isn't disturbed any more.
    void putOffApproval();
    /// Takes the application off the list at once.
    void adminOperateSeq(bool agree, qint64 playerIndex);
    void buyinInfoList(const hand_pb::PlayerBuyInInfoResp &list);

signals:
    void changed();

private:
    void offerApproval();
    bool wouldDisturb() const;

    PartBase &m_part;
    TableState &m_state;
    TablePanels &m_panels;
    const HandCourse &m_hand;
    QList<BuyInApplication> m_applications;
    QSet<qint64> m_answered; ///< whose applications the server may still list
    bool m_redFlag = false;
    bool m_isClickReqBringinInfo = false;
    bool m_approvalDue = false;
};
