/*
 * Runs the page of one club: it switches between live and finished tables, opens the pages around
 * them and takes the player to a table. A tap on a table goes in two steps. enterTable keeps the
 * table in m_tapped and asks the server whether the player is in a game already; the answer then
 * leads back to that game or sends the event that joins the tapped table. Answer and timeout both
 * empty m_tapped, so the later of the two finds nothing to do. Pages opened through openOnce share
 * m_page, which keeps them to one at a time.
 */
#include "screens/clubs/home/ClubHomePart.h"

#include "kyd_roomProxy.pb.h"
#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "protocol/ClubMessages.h"
#include "protocol/RoomEntry.h"
#include "protocol/SocketConfig.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "shell/View.h"
#include "shell/WayBack.h"

using namespace SocketConfig;
using kyd_roomProxy_pb::QueryPlayerRoomBeforeQuickJoinRsp;
using manage_pb::CloseTableMsgAck;
using manage_pb::LetPlayerLeaveTableMsgAck;

namespace {

// A tap within three seconds of the last accepted one gets a toast and asks the server nothing.
constexpr Milliseconds betweenEntries = 3s;
constexpr int lostRights = 7; // the result of an order about a table

} // namespace

ClubHomePart::ClubHomePart(PartBase *owner) : ClubScreen(owner, "ClubHomeLayer")
{
    listen<QueryPlayerRoomBeforeQuickJoinRsp>(MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK,
                                              &ClubHomePart::recvQueryPlayerRoomInfoRsp);
    // One template serves both orders, as it reads nothing but clientidcode() and result() from
    // either answer.
    listenToAnswer<CloseTableMsgAck>(ClubCommands::MSG_CLUB_TABLE_CLOSE_RSP,
                                     &ClubHomePart::recvTableOrderRsp<CloseTableMsgAck>);
    listenToAnswer<LetPlayerLeaveTableMsgAck>(ClubCommands::MSG_CLUB_KICK_PLAYER_RSP,
                                              &ClubHomePart::recvTableOrderRsp<LetPlayerLeaveTableMsgAck>);
    listen(EventLobby::EVENT_CLOSE_WIEW, &ClubHomePart::EVENT_CLOSE_WIEW);
    listen(EventLobby::EVENT_LOBBY_ENTER_NOT_FOUND_ROOM, &ClubHomePart::EVENT_LOBBY_ENTER_NOT_FOUND_ROOM);
    listen(EventLobby::EVENT_LOBBY_ENTRY_ENDED, &ClubHomePart::closeEnteringToast);
    listen(EventLobby::GUIDE_CLICK_CREATE_ROOM, &ClubHomePart::GUIDE_CLICK_CREATE_ROOM);
    listen(EventLobby::GUIDE_CLICK_CLUB_SETTING, &ClubHomePart::GUIDE_CLICK_CLUB_SETTING);
    expectAnswer(MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN, {MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK}, Wait::WithSpinner);
    expectAnswer(ClubCommands::MSG_CLUB_TABLE_CLOSE_REQ, {ClubCommands::MSG_CLUB_TABLE_CLOSE_RSP}, Wait::WithSpinner);
    expectAnswer(ClubCommands::MSG_CLUB_KICK_PLAYER_REQ, {ClubCommands::MSG_CLUB_KICK_PLAYER_RSP}, Wait::WithSpinner);
}

void ClubHomePart::backEvent()
{
    // Takes back what onActivate has set, before the part closes.
    clubs().CLUB_HOME_ID = 0;
    deactivate();
}

void ClubHomePart::closeTable(const LiveTable &table)
{
    manage_pb::CloseTableMsg order;
    order.set_roomid(table.tableId);
    order.set_subgameid(table.gameId);
    order.set_clubid(getClubId());
    // The id of this part goes along so that recvTableOrderRsp can tell the answer to its own
    // order from one meant for another part.
    order.set_clientidcode(getPartId().toStdString());
    send(order, ClubCommands::MSG_CLUB_TABLE_CLOSE_REQ);
}

void ClubHomePart::letPlayerLeaveTable(const LiveTable &table, qint64 player)
{
    manage_pb::LetPlayerLeaveTableMsg order;
    order.set_clubid(getClubId());
    order.set_clubindex(club().clubIndex.toStdString());
    order.set_tableid(table.tableId);
    order.set_playerindex(player);
    order.set_subgameid(table.gameId);
    order.set_clientidcode(getPartId().toStdString());
    send(order, ClubCommands::MSG_CLUB_KICK_PLAYER_REQ);
}

void ClubHomePart::onTabGameClick()
{
    click();
    showGameList();
}

void ClubHomePart::showGameList()
{
    // Nothing is asked here: the live tables are activated in onActivate and stay current behind
    // the other tab.
    m_showsRecords = false;
    emit tabChanged();
}

void ClubHomePart::onTabRecordsClick()
{
    click();
    showRecordList();
}

void ClubHomePart::showRecordList()
{
    m_showsRecords = true;
    emit tabChanged();
    const bool hasNews = clubs().getRedPointByType(getClubId(), RED_POINT_TYPE::FLOW) > 0;
    // The first visit loads the list. A later one loads it again if the red point shows news and
    // no load is running: with a count of 2 and a finished list, page one is asked for anew; with
    // 0, the rows stay as they are.
    if (m_records.isActivate() && (!hasNews || records()->status() == ListStatus::Loading))
        return;
    sendCancelReddotReq(RED_POINT_TYPE::FLOW);
    // The club's id has to arrive before the first page is asked for, since the query carries it.
    m_records.activate(getClubId());
    records()->askFirst();
}

void ClubHomePart::onTableClick(const QString &tableId)
{
    click(Sound::None);
    // The row's key is the table id in decimal. A table that a push has removed since it was drawn
    // is no longer found, and the tap does nothing.
    if (const auto table = m_tables.find(tableId.toLongLong()))
        enterTable(*table);
}

void ClubHomePart::onRecordClick(const QString &flowId)
{
    click();
    // The row is all that the detail gets. If the key is unknown, find gives an empty one.
    openOnce("ClubRecordDetailPart", m_records.find(flowId));
}

void ClubHomePart::onNoticeClick()
{
    click();
    openOnce("ClubNoticePart", getClubId());
}

void ClubHomePart::onMenuClick()
{
    click();
    openOnce("ClubSettingPart", getClubId());
}

void ClubHomePart::onCreateGameClick()
{
    click();
    openCreateGame();
}

void ClubHomePart::onActivate()
{
    clubs().CLUB_HOME_ID = getClubId();
    m_tables.activate(getClubId());
    // The guide's first step points at the button for a new game, so it needs a player who may
    // create one. Its clipEvent is the one that GUIDE_CLICK_CREATE_ROOM listens to, which shows
    // the second step.
    if (app().getGameUser().account().isGuidedTo(GuideType::RunClub) && canCreateRoom()) {
        showGuide({.isMask = true,
                   .clipNode = "btn_create_game",
                   .clipEvent = EventLobby::GUIDE_CLICK_CREATE_ROOM,
                   .info_text = text("guide_tips_open_create_room"),
                   .info_offsetPos = {150, 0}});
    }
}

void ClubHomePart::onDeactivate()
{
    tables_pb::LeaveClubReq request;
    request.set_clubid(getClubId());
    send(request, ClubCommands::MSG_LEAVE_CLUB_PAGE_REQ);
}

void ClubHomePart::onReqTimeout(CommandId request)
{
    if (request == MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN) {
        // An empty m_tapped means that the answer has already been handled, so this timeout says
        // nothing. Otherwise the tap is given up here, and an answer that still comes finds no
        // table to join.
        if (!std::exchange(m_tapped, {}))
            return;
        closeEnteringToast();
    }
    tellTimeOut();
}

void ClubHomePart::enterTable(const LiveTable &table)
{
    if (m_enteringLock.isRunning())
        return showToast(text("handle_to_often"));
    // The callback is empty because enterTable just looks at whether the timer runs.
    m_enteringLock.once(betweenEntries, [] {});
    closeEnteringToast();
    m_enteringToast = openPart("ToastPart", ToastData{text("club_entering_room_wait"), ToastLength::LENGTH_ALWAYS,
                                                      view()->boundingRect().center()});
    // Kept as a copy and before the request goes out: a push may change or remove the table while
    // the server is being asked.
    m_tapped = table;
    kyd_roomProxy_pb::QueryPlayerRoomReq request;
    request.set_roomtype(RoomEntry::privateRoomType);
    send(request, MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN);
}

void ClubHomePart::recvQueryPlayerRoomInfoRsp(const QueryPlayerRoomBeforeQuickJoinRsp &answer)
{
    // Taking the table out lets one answer serve one tap; a second answer ends at the check below.
    const std::optional<LiveTable> table = std::exchange(m_tapped, {});
    if (!table)
        return;
    // A failed result is dealt with before the game id is looked at. An id of 0 or that of the
    // lobby means that he sits in no game, and the tapped table is joined; another positive id
    // brings the offer to go back there instead.
    if (answer.result() != 0) {
        closeEnteringToast();
        showToast(text("net_error"));
    } else if (answer.gameid() > 0 && answer.gameid() != LOBBY_GAME_ID) {
        offerWayBack(GameId(answer.gameid()));
    } else if (table->tableId > 0) {
        // The toast stays up on this path, as the entry has just begun. closeEnteringToast takes
        // it down on EVENT_LOBBY_ENTRY_ENDED.
        sendEvent(EventLobby::EVNET_LOBBY_QUICK_JOIN_ROOM,
                  QuickStartConf{
                      .roomId = table->tableId, .subGameId = table->gameId, .roomType = "club", .clubId = getClubId()});
    }
}

template <typename Answer>
void ClubHomePart::recvTableOrderRsp(const Answer &answer)
{
    if (answer.clientidcode() != getPartId().toStdString())
        return;
    // Every other result, success included, is shown in the words that getServerError has for it.
    if (answer.result() == lostRights)
        showLostRights(answer.result());
    else
        showTips(app().texts().getServerError(int(answer.result())));
}

void ClubHomePart::offerWayBack(GameId gameId)
{
    closeEnteringToast();
    Tips offer = wayBackOffer(app(), gameId);
    // Going back from the box thus does the same as its left button.
    offer.back_click = offer.left_click;
    openPart("LBTipsPart", offer);
}

/// It would lie over the box that says what has become of it.
void ClubHomePart::closeEnteringToast()
{
    // The pointer turns null once the toast is destroyed, so a call without a toast does nothing.
    if (m_enteringToast)
        m_enteringToast->deactivate();
}

void ClubHomePart::openOnce(const QString &partId, const std::any &data)
{
    // The check is for whichever page was opened last, not for partId: while the notices are open,
    // a call for the settings is dropped.
    if (!isOpen(m_page))
        m_page = openPart(partId, data);
}

void ClubHomePart::openCreateGame()
{
    openOnce("CreateRoomPart", CreateRoomData{getClubId()});
}

void ClubHomePart::showGuide(const GuideData &step)
{
    // The old step goes first, since m_guide holds one step and would lose sight of an open one.
    if (m_guide)
        m_guide->deactivate();
    m_guide = openPart("GuidePart", step);
}

void ClubHomePart::EVENT_CLOSE_WIEW(const QString &partId)
{
    // The event names the part to close; other ids are ignored.
    if (partId == getPartId())
        backEvent();
}

void ClubHomePart::EVENT_LOBBY_ENTER_NOT_FOUND_ROOM()
{
    // The entry has failed, so he need not wait out the three seconds before he taps again.
    m_enteringLock.stop();
}

void ClubHomePart::GUIDE_CLICK_CREATE_ROOM()
{
    // The second step points at the menu button, and its event leads to GUIDE_CLICK_CLUB_SETTING.
    showGuide({.isMask = true,
               .clipNode = "btn_menu",
               .clipScale = 1.5,
               .clipEvent = EventLobby::GUIDE_CLICK_CLUB_SETTING,
               .offsetPos = {0, -100},
               .info_text = text("guide_tips_go_club_setting"),
               .info_width = 600,
               .info_offsetPos = {0, 100}});
    openCreateGame(); // second, so that it lies over the step
}

void ClubHomePart::GUIDE_CLICK_CLUB_SETTING()
{
    // Goes through openOnce as well, so nothing opens while the page for a new game is still
    // there.
    openOnce("ClubSettingPart", getClubId());
}
