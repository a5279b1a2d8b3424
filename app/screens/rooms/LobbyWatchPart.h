#pragma once

#include "screens/rooms/TableCriteria.h"
#include "shell/LobbyPage.h"
#include "ui/RowModel.h"

namespace kyd_game_message_pb {
class RequestMyTableListMsgAck;
}

/// The lobby's page of the tables that the player follows. Each showing starts with all of them; the filter or the seat
/// toggle narrows them, whichever was used last.
class LobbyWatchPart : public LobbyPage {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(RowModel *tables READ tables CONSTANT)
    Q_PROPERTY(bool freeSeatsOnly MEMBER m_freeSeatsOnly NOTIFY criteriaChanged)
    Q_PROPERTY(bool filtered READ isFiltered NOTIFY criteriaChanged)
    Q_PROPERTY(bool listIsNarrowed MEMBER m_listIsNarrowed NOTIFY listed)

public:
    explicit LobbyWatchPart(PartBase *lobby);

    RowModel *tables() { return &m_tables; }
    bool isFiltered() const { return !m_freeSeatsOnly && m_criteria != TableCriteria(); }

public slots:
    void onEmptyClick();
    void onFilterClick();
    void onCellClick(const QString &roomNumber);

signals:
    void criteriaChanged();
    void listed();

private:
    void onShow() override;
    void onHide() override;
    void onDeactivate() override;
    void onReqTimeout(CommandId request) override;

    void askAnew();
    void onLoggedInAgain();
    void narrow(const TableCriteria &criteria, bool freeSeatsOnly);
    void reqTableList();
    void onTableListAck(const kyd_game_message_pb::RequestMyTableListMsgAck &answer);

    RowModel m_tables;
    TableCriteria m_criteria;
    bool m_freeSeatsOnly = false;
    bool m_listIsNarrowed = false;
    bool m_askedByPlayer = false; ///< and not yet answered
    Timer m_firstRequest;
    Timer m_refresh;
    QPointer<PartBase> m_join;
};
