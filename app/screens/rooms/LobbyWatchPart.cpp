/*
 * Fetches the tables that the player follows and keeps the shown rows in step with the answers.
 * Showing the page, or a new login while it is shown, sends the probe, then the first list request
 * after a delay, and starts the regular refresh. narrow replaces the criteria and asks at once,
 * unless that first request is still to come. An answer passes through rowOf and inShownOrder into
 * m_tables. m_askedByPlayer separates the player's own requests from the refresh, and onHide stops
 * both timers.
 */
#include "screens/rooms/LobbyWatchPart.h"

#include "kyd_game_message.pb.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/Format.h"
#include "net/EnterSubGame.h"
#include "protocol/Messages.h"
#include "protocol/SocketConfig.h"
#include "screens/rooms/WatchTableFilterPart.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

using namespace SocketConfig;
using kyd_game_message_pb::RequestMyTableListMsgAck;

namespace {

constexpr Milliseconds refreshInterval = 60s;
constexpr int longestCreator = 7;
constexpr int longestClub = 13;

RowModel::Row rowOf(const kyd_common_struct_pb::SimpleGameTable &table, const PartBase &page)
{
    const QString creator = StringUtils::GetShortName(wordsOf(table.name()), longestCreator);
    return {{"key", QString::number(table.viptableid())},
            {"name", wordsOf(table.roomname())},
            {"creator", page.text("create_user_name") + ": " + creator},
            {"club", StringUtils::GetShortName(wordsOf(table.clubname()), longestClub)},
            {"head", QString::fromStdString(table.headurl())},
            {"stake", int(table.bottom())},
            {"seats", QString("%1/%2").arg(table.currentplayernum()).arg(table.totalplayernum())},
            {"minutes", page.text("table_minutes", {qint64(table.leftmin()), qint64(table.totalmin())})}};
}

/// A table that stays keeps its place, and its head unless another is named. A new one goes to the end.
QList<RowModel::Row> inShownOrder(const QList<RowModel::Row> &listed, const QList<RowModel::Row> &shown)
{
    // take removes a row from the hash once it is placed, so after the first loop only the new
    // tables are left. Shown A, B, C and listed D, C, A come out as A, C, D. A key that is listed
    // twice gives one row, the last one.
    QHash<QString, RowModel::Row> news;
    for (const RowModel::Row &row : listed)
        news[RowModel::keyOf(row)] = row;

    QList<RowModel::Row> rows;
    for (const RowModel::Row &before : shown) {
        if (!news.contains(RowModel::keyOf(before)))
            continue;
        rows << news.take(RowModel::keyOf(before));
        if (rows.last()["head"].toString().isEmpty())
            rows.last()["head"] = before["head"];
    }
    // Goes through the list and not through the hash, whose order is arbitrary, so new tables
    // follow each other as the server listed them.
    for (const RowModel::Row &row : listed) {
        if (news.contains(RowModel::keyOf(row)))
            rows << news.take(RowModel::keyOf(row));
    }
    return rows;
}

} // namespace

LobbyWatchPart::LobbyWatchPart(PartBase *lobby) : LobbyPage(lobby, "Rooms/LobbyWatchLayer")
{
    listen(EventLobby::EVENT_LOBBY_LOGGED_IN_AGAIN, &LobbyWatchPart::onLoggedInAgain);
    listenToAnswer<RequestMyTableListMsgAck>(MSG_REQUEST_MYTABLE_LIST_MSG_ACK, &LobbyWatchPart::onTableListAck);
    expectAnswer(MSG_REQUEST_MYTABLE_LIST_MSG, {MSG_REQUEST_MYTABLE_LIST_MSG_ACK, MSG_LOGIC_SERVER_FAKE_DEATH},
                 Wait::WithSpinner);
}

void LobbyWatchPart::onEmptyClick()
{
    click();
    // The toggle replaces the criteria as a whole, so stakes and times from the filter are dropped
    // as well. A minimum of 1 with the maximum left at 0 asks for one free seat or more.
    if (m_freeSeatsOnly)
        narrow({}, false);
    else
        narrow({.minPlayers = 1}, true);
}

void LobbyWatchPart::onFilterClick()
{
    click();
    openPart("WatchTableFilterPart",
             WatchTableFilterPart::Receiver([this](const TableCriteria &criteria) { narrow(criteria, false); }));
}

void LobbyWatchPart::onCellClick(const QString &roomNumber)
{
    click();
    // The pointer is a QPointer and reads null once the earlier part is destroyed. One that still
    // exists is closed first, so that two searches don't run side by side.
    if (m_join)
        m_join->deactivate();
    m_join = openPart("JoinRoomPart", roomDigits(roomNumber.toLongLong()));
}

void LobbyWatchPart::onShow()
{
    // askAnew has to come first: it starts m_firstRequest, and narrow then only stores the
    // criteria for it. The other way round, the list would be requested ahead of the probe.
    askAnew();
    narrow({}, false);
}

/// The server wants the probe before the list, on each connection.
void LobbyWatchPart::askAnew()
{
    EnterSubGame(app().getNetManager(), SubGameConfig::GAME_ID).sendReconnectReq();
    m_firstRequest.once(EnterSubGame::afterProbe, [this] { reqTableList(); });
    m_refresh.every(refreshInterval, [this] { reqTableList(); });
}

void LobbyWatchPart::onLoggedInAgain()
{
    // A hidden page can skip this, as onShow calls askAnew anyway.
    if (isShown())
        askAnew();
}

void LobbyWatchPart::onHide()
{
    m_firstRequest.stop();
    m_refresh.stop();
    m_askedByPlayer = false;
    if (m_join)
        m_join->deactivate();
}

void LobbyWatchPart::onDeactivate()
{
    onHide();
}

/// The minute's refresh fails quietly.
void LobbyWatchPart::onReqTimeout(CommandId)
{
    // The exchange also clears the mark, so a refresh that times out later stays silent.
    if (std::exchange(m_askedByPlayer, false))
        tellTimeOut();
}

void LobbyWatchPart::narrow(const TableCriteria &criteria, bool freeSeatsOnly)
{
    m_criteria = criteria;
    m_freeSeatsOnly = freeSeatsOnly;
    m_askedByPlayer = true;
    emit criteriaChanged();
    if (!m_firstRequest.isRunning()) // which will carry them
        reqTableList();
}

void LobbyWatchPart::reqTableList()
{
    kyd_game_message_pb::RequestMyTableListMsg request;
    request.set_minemptyplayers(m_criteria.minPlayers);
    request.set_maxemptyplayers(m_criteria.maxPlayers);
    request.set_surplusmintimes(m_criteria.minMin);
    request.set_surplusmaxtimes(m_criteria.maxMin);
    for (const int bottom : std::as_const(m_criteria.bottoms))
        request.add_bottoms(bottom);
    sendProtoMsg(request, MSG_REQUEST_MYTABLE_LIST_MSG, SubGameConfig::GAME_ID);
}

void LobbyWatchPart::onTableListAck(const RequestMyTableListMsgAck &answer)
{
    m_askedByPlayer = false;
    QList<RowModel::Row> rows;
    for (const auto &table : answer.mytablelist())
        rows << rowOf(table, *this);
    m_tables.setRows(inShownOrder(rows, m_tables.rows()));
    // Changes together with the rows, while freeSeatsOnly and filtered change at the click, before
    // the answer is there.
    m_listIsNarrowed = m_criteria != TableCriteria();
    emit listed();
}
