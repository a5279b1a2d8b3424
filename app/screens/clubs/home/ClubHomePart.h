/*
 * Declares the part behind a club's page, which owns the lists of live and finished tables and
 * hands both to QML. QML reads the properties and calls the slots, passing the key of a row where
 * one was tapped. The private handlers are connected to messages and events in the constructor,
 * and what they share while a table is being entered lies in the members at the end.
 */
#pragma once

#include "screens/clubs/ClubScreen.h"
#include "screens/clubs/home/ClubRecords.h"
#include "screens/clubs/home/ClubTables.h"

namespace kyd_roomProxy_pb {
class QueryPlayerRoomBeforeQuickJoinRsp;
}

/// One club: its live tables, its records, and the ways to its notices and settings.
class ClubHomePart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(FetchedList *tables READ tables CONSTANT)
    Q_PROPERTY(FetchedList *records READ records CONSTANT)
    Q_PROPERTY(bool showsRecords MEMBER m_showsRecords NOTIFY tabChanged)
    Q_PROPERTY(bool canCreateRoom READ canCreateRoom NOTIFY clubChanged)
    Q_PROPERTY(int badge READ badge NOTIFY clubChanged)

public:
    explicit ClubHomePart(PartBase *owner);

    FetchedList *tables() { return m_tables.list(); }
    FetchedList *records() { return m_records.list(); }
    bool canCreateRoom() const { return clubs().canCreateRoom(getClubId()); }
    int badge() const { return int(clubs().getRedPointByType(getClubId(), RED_POINT_TYPE::APPLY_AND_DYNAMIC)); }
    void backEvent() override;

    // No control gives these two orders.
    void closeTable(const LiveTable &table);
    // The player goes into the order as its playerindex.
    void letPlayerLeaveTable(const LiveTable &table, qint64 player);

public slots:
    void onTabGameClick();
    void onTabRecordsClick();
    void onTableClick(const QString &tableId);
    // Takes a key of ClubRecords, which is no number if the server gave the record no id.
    void onRecordClick(const QString &flowId);
    void onNoticeClick();
    void onMenuClick();
    void onCreateGameClick();

signals:
    void tabChanged();

private:
    void showGameList();
    void showRecordList();
    void onActivate() override;
    void onDeactivate() override;
    void onReqTimeout(CommandId request) override;

    void enterTable(const LiveTable &table);
    void recvQueryPlayerRoomInfoRsp(const kyd_roomProxy_pb::QueryPlayerRoomBeforeQuickJoinRsp &answer);
    // Defined in the source file, so it can be instantiated there alone.
    template <typename Answer>
    void recvTableOrderRsp(const Answer &answer);
    void offerWayBack(GameId gameId);
    void closeEnteringToast();
    void openOnce(const QString &partId, const std::any &data);
    void openCreateGame();
    void showGuide(const GuideData &step);

    void EVENT_CLOSE_WIEW(const QString &partId);
    void EVENT_LOBBY_ENTER_NOT_FOUND_ROOM();
    void GUIDE_CLICK_CREATE_ROOM();
    void GUIDE_CLICK_CLUB_SETTING();

    // Both lists belong to this part but start apart: the tables with the page, the records when
    // their tab is first shown.
    ClubTables m_tables{*this};
    ClubRecords m_records{*this};
    bool m_showsRecords = false;
    std::optional<LiveTable> m_tapped; ///< while the server is asked whether he sits elsewhere
    // Runs after an accepted tap; stopped early if the room was not found.
    Timer m_enteringLock;
    QPointer<PartBase> m_enteringToast;
    // The page that openOnce has opened last.
    QPointer<PartBase> m_page;
    // Held apart from m_page, so that a guide step and a page can be open together.
    QPointer<PartBase> m_guide;
};
