#pragma once

#include "table/basics/TableMessages.h"
#include "table/panels/records/SideSheetPart.h"

/// How the room stands so far, and how long it still lasts.
class RoomRecordPart : public SideSheetPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QVariantList players MEMBER m_players NOTIFY changed)      ///< name, buyIn, total, away
    Q_PROPERTY(QStringList spectators MEMBER m_spectators NOTIFY changed) ///< their pictures
    Q_PROPERTY(double round MEMBER m_round NOTIFY changed)
    Q_PROPERTY(double maxPot MEMBER m_maxPot NOTIFY changed)
    Q_PROPERTY(double avgPot MEMBER m_avgPot NOTIFY changed)
    Q_PROPERTY(QString timeLeft MEMBER m_timeLeft NOTIFY timeLeftChanged) ///< empty if it isn't known

public:
    explicit RoomRecordPart(PartBase *owner) : SideSheetPart(owner, "RoomRecordLayer") {}

signals:
    void changed();
    void timeLeftChanged();

private:
    void fill(const std::any &data) override;
    void showRoomRecordInfo(const hand_pb::TableTotalInfoResp &record);
    void setLeftTime(std::chrono::seconds left);
    void showLeftTime(std::chrono::seconds left);

    QVariantList m_players;
    QStringList m_spectators;
    qint64 m_round = 0;
    qint64 m_maxPot = 0;
    qint64 m_avgPot = 0;
    QString m_timeLeft;
    TimerId m_leftTimer = 0;
};
