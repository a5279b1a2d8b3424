/*
 * Fetches the finished tables of a club in pages and turns each into a row that includes its
 * players, so that the detail needs no request of its own. m_list asks for a page through request,
 * ackRoomFlow appends the answer to the rows so far, and find gives a row back by its key.
 */
#include "screens/clubs/home/ClubRecords.h"

#include "model/setup/Constants.h"
#include "screens/clubs/ClubWire.h"
#include "shell/Days.h"

using namespace ClubCommands;

namespace {

constexpr int FLOW_LIST_PAGE_SIZE = 15;

FetchedList::Row rowOf(const flow_pb::RoomFlow &flow, qsizetype position)
{
    QVariantList players;
    for (const flow_pb::FlowPlayer &player : flow.players()) {
        players << QVariantMap{{"name", wordsOf(player.name())},
                               {"buyIn", double(player.dragin())},
                               {"hands", QString::number(player.playerhandle())},
                               {"score", player.score()}};
    }
    // Without a start time the row shows dashes, not a date in 1970.
    const auto start = [&](const char *form) {
        return flow.starttime() > 0 ? localTime(flow.starttime()).toString(form) : "--";
    };
    // Records without an id take their position as key, so that they stay distinct: the fourth row
    // of the list becomes "at3".
    return {{"key", flow.flowid() != 0 ? QString::number(flow.flowid()) : QString("at%1").arg(position)},
            {"name", wordsOf(flow.tablename())},
            {"time", start("HH:mm")},
            {"date", start("MM/dd HH:mm")},
            {"stake", QString::number(flow.bottom())},
            {"minutes", QString("%1m").arg(flow.tabletime())},
            {"hands", QString::number(flow.totalhandle())},
            {"buyIn", double(flow.totaldragin())},
            {"players", players}};
}

} // namespace

ClubRecords::ClubRecords(PartBase &home) : PartBase(&home)
{
    listenToAnswer<flow_pb::RoomFlowMsgAck>(MSG_CLUB_FLOW_LIST_ACK, &ClubRecords::ackRoomFlow);
    expectAnswer(MSG_CLUB_FLOW_LIST_REQ, {MSG_CLUB_FLOW_LIST_ACK}, Wait::Quietly);
}

FetchedList::Row ClubRecords::find(const QString &key) const
{
    // An unknown key gives an empty row, so callers need not check for null.
    const auto found = std::ranges::find(m_list.rows(), key, RowModel::keyOf);
    return found == m_list.rows().end() ? FetchedList::Row() : *found;
}

void ClubRecords::request(int page)
{
    if (page == 1)
        m_list.setRows({}); // or the new ones would come last
    flow_pb::FlowListMsg query;
    query.set_type(0);
    query.set_clubid(m_clubId);
    query.set_playeridex(0);
    query.set_pageno(page);
    query.set_pagesize(FLOW_LIST_PAGE_SIZE);
    query.set_starttimesec(0);
    query.set_endtimesec(0);
    query.set_order(0);
    sendProtoMsg(query, MSG_CLUB_FLOW_LIST_REQ, LOBBY_GAME_ID);
}

void ClubRecords::ackRoomFlow(const flow_pb::RoomFlowMsgAck &answer)
{
    // Drops an answer for a page that is not awaited, which would otherwise add its rows a second
    // time.
    if (!m_list.awaits(answer.pageno()))
        return;
    QList<FetchedList::Row> rows = m_list.rows();
    // The position counts through all pages, as it is the number of rows so far: after a full
    // first page, the second starts at 15.
    for (const flow_pb::RoomFlow &flow : answer.flows())
        rows << rowOf(flow, rows.size());
    m_list.setRows(rows);
    m_list.take(answer.pageno(), answer.totalpage());
}
