/*
 * Keeps the live tables of a club current. The whole list is asked for on activation and after a
 * new login, pushes then change single tables, and a timer redraws the minutes left. m_tables
 * holds the state and m_list just the rows made from it, so showRows has to follow a change.
 * Tables known from before a lost connection stay visible but marked, until a push confirms them
 * or the new list clears them out.
 */
#include "screens/clubs/home/ClubTables.h"

#include "model/setup/Constants.h"
#include "screens/clubs/ClubWire.h"
#include "shell/EventLobby.h"

using namespace ClubCommands;

namespace {

constexpr int gone = 1;
constexpr Milliseconds redrawInterval = 5s;

LiveTable tableOf(const tables_pb::ClubTableMsg &table)
{
    constexpr qint64 longestPlay = Milliseconds(24h * 365).count();
    const bool hasBegun = table.starttime() > 0;
    // Both times come from the server, so their difference does not depend on the clock here. A
    // table with start 1,000,000 and current time 1,600,000 has been played for 600,000 ms, and
    // began is set to ten minutes before now.
    const qint64 played =
        hasBegun && table.currenttime() > table.starttime() ? table.currenttime() - table.starttime() : 0;
    return {.tableId = table.tableid(),
            .gameId = GameId(table.gameid()),
            .row = {{"key", QString::number(table.tableid())},
                    {"name", wordsOf(table.tablename())},
                    {"creator", wordsOf(table.playername())},
                    {"stake", int(table.bottom())},
                    {"seats", QString("%1/%2").arg(table.playerinfolist_size()).arg(table.totalseatnum())}},
            .totalMinutes = std::max<qint64>(table.totalgametime(), 0),
            .began = hasBegun ? std::optional(Clock::sinceEpoch() - Milliseconds(std::min(played, longestPlay)))
                              : std::nullopt};
}

// Tells a full description from a push that lacks name, stake or length, which must not overwrite
// a known table.
bool isWhole(const tables_pb::ClubTableMsg &table)
{
    return !table.tablename().empty() && table.bottom() > 0 && table.totalgametime() > 0;
}

} // namespace

ClubTables::ClubTables(PartBase &home) : PartBase(&home)
{
    listenToAnswer<tables_pb::ClubTableListMsgAck>(MSG_CLUB_TABLE_LIST_RSP, &ClubTables::recvClubTableListRsp);
    listen<tables_pb::ClubTableInfoUpdateMsg>(MSG_CLUB_TABLE_INFO_UPDATE, &ClubTables::recvClubTableInfoPush);
    listen(EventLobby::EVENT_LOBBY_LOGGED_IN_AGAIN, &ClubTables::onLoggedInAgain);
    // Quietly, as the list has a spinner of its own.
    expectAnswer(MSG_CLUB_TABLE_LIST_REQ, {MSG_CLUB_TABLE_LIST_RSP}, Wait::Quietly);
}

std::optional<LiveTable> ClubTables::find(qint64 tableId) const
{
    // Gives a copy, which later pushes do not touch.
    const auto found = std::ranges::find(m_tables, tableId, &LiveTable::tableId);
    return found == m_tables.end() ? std::nullopt : std::optional(*found);
}

void ClubTables::onActivate()
{
    m_list.askFirst();
    // The minutes run down without a message from the server, hence the redraw by timer.
    schedulerFunc(redrawInterval, [this] {
        showRows();
        // With no table known, the failure is left standing. m_pause, started by a timeout, holds
        // the next try back.
        if (m_list.status() == ListStatus::Failed && !m_pause.isRunning() && !m_tables.isEmpty())
            m_list.askFirst(); // or the few that were pushed would pass for all there are
    });
}

void ClubTables::request()
{
    tables_pb::ClubTableListMsgReq query;
    query.set_clubid(m_clubId);
    sendProtoMsg(query, MSG_CLUB_TABLE_LIST_REQ, LOBBY_GAME_ID);
}

void ClubTables::onLoggedInAgain()
{
    // The marks are set before the new list is asked for, so that its answer can tell these tables
    // from those pushed since.
    for (LiveTable &table : m_tables)
        table.mayHaveGone = true;
    m_list.askFirst();
}

/// Unless it says that there are none, an empty list leaves what has been pushed on its connection: that may have
/// overtaken it.
void ClubTables::recvClubTableListRsp(const tables_pb::ClubTableListMsgAck &answer)
{
    // A count that was not sent would read as 0, so its presence is checked too.
    const bool saysNone = answer.has_tablecount() && answer.tablecount() == 0;
    const bool isAll = saysNone || !answer.tablelist().empty();
    // With two marked tables and one pushed since, an empty list without a count removes the two
    // and keeps the third. A list with tables in it replaces all three, so the tables appended
    // next meet no doubles.
    m_tables.removeIf([isAll](const LiveTable &table) { return table.mayHaveGone || isAll; });
    std::ranges::transform(answer.tablelist(), std::back_inserter(m_tables), tableOf);
    showRows();
    m_list.take();
}

void ClubTables::recvClubTableInfoPush(const tables_pb::ClubTableInfoUpdateMsg &push)
{
    if (!push.has_tableinfo())
        return;
    const LiveTable table = tableOf(push.tableinfo());
    const auto known = std::ranges::find(m_tables, table.tableId, &LiveTable::tableId);
    // Comes first, or a closed table that is not known here would be added as a new one.
    if (push.tableinfo().status() == gone) {
        m_tables.removeIf([&](const LiveTable &one) { return one.tableId == table.tableId; });
    } else if (known == m_tables.end()) {
        m_tables.prepend(table);
    } else if (isWhole(push.tableinfo())) {
        *known = table;
    } else { // it tells only who sits there
        // Name, stake and start stay as they were. The push also proves that the table still
        // exists, so the next list need not drop it as doubtful.
        known->row["seats"] = table.row["seats"];
        known->mayHaveGone = false;
    }
    showRows();
}

void ClubTables::showRows()
{
    QList<FetchedList::Row> rows;
    for (const LiveTable &table : std::as_const(m_tables)) {
        // The division drops the seconds: 10 min 40 s after the start, a table of 60 minutes
        // counts 10 as played and shows 50 left.
        const qint64 played = table.began ? (Clock::sinceEpoch() - *table.began) / 1min : 0;
        rows << table.row;
        // Stays at 0 once the time is over, and at the total if the clock was set back. The bounds
        // are in order because tableOf lets no total fall below 0.
        rows.last()["minutes"] =
            text("table_minutes",
                 {std::clamp<qint64>(table.totalMinutes - played, 0, table.totalMinutes), table.totalMinutes});
    }
    m_list.setRows(rows);
}
