/*
 * Opens and closes the panels over the table, and turns the server's records into the plain data
 * that they show. Panels are addressed by id, and all of them go through open() and close(). The
 * beginning of the own turn closes those that makeWayForTurn() lists, and the notice with them.
 * closeAll() does the same and closes two more.
 */
#include "table/TablePanels.h"

#include "kyd_gameconfig.pb.h"
#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"
#include "table/TablePart.h"

using namespace RoomConfig;

TablePanels::TablePanels(TablePart &table) : m_table(table)
{
    table.messageGate().Register(TableCommands::MSG_GET_ROOMRECORD_RESP, this, &TablePanels::OnRoomRecordResponse);
    table.messageGate().Register(TableCommands::MSG_GET_GAMERECORD_RESP, this, &TablePanels::OnRecordResponse);
    connect(table.turn(), &TurnClock::ownTurnBegan, this, &TablePanels::makeWayForTurn);
}

void TablePanels::open(const QString &id, const std::any &data)
{
    // If no part comes back for the id, nothing is opened.
    if (PartBase *panel = m_table.addPart(id))
        panel->activate(data);
}

void TablePanels::close(const QString &id)
{
    // Closing a panel that isn't there does nothing, so callers needn't check first.
    if (PartBase *panel = m_table.getPart(id))
        panel->deactivate();
}

void TablePanels::closeAll()
{
    makeWayForTurn();
    close(PanelId::BringIn);
    close(PanelId::Approval);
}

void TablePanels::showNotice(const QString &text, Tips::Type type)
{
    // m_notice remembers one box only, so the old one is closed before another can take its place.
    // During the own turn the text comes as a toast, and no box stands in the way of his move.
    closeNotice();
    if (m_table.turn()->isOwn())
        m_table.showToast(text, {}, ToastLength::LENGTH_LONG);
    else
        m_notice = m_table.showTips({.info_txt = text, .tipType = type});
}

void TablePanels::closeNotice()
{
    if (m_notice)
        m_notice->deactivate();
}

void TablePanels::scrollMsgAck(const kyd_gameconfig_pb::ScrollMsg &message)
{
    open(PanelId::Marquee, MarqueeData{.msg = QString::fromStdString(message.msg()),
                                       .loopNum = message.loopnum(),
                                       .type = message.type(),
                                       .sendUid = message.senduid(),
                                       .sendUserName = QString::fromStdString(message.sendusername())});
}

void TablePanels::OnMenuButtonClick()
{
    m_table.click();
    open(PanelId::Menu);
}

void TablePanels::OnHeadImageClick(int place)
{
    m_table.click();
    // The place on the screen is first turned into the server's seat number. Where at() finds
    // nobody, the click is heard but no card opens.
    if (const TableSeat *seat = m_table.seats()->at(m_table.seats()->changeViewIdToTablePos(place)))
        open(PanelId::PlayerCard, seat->player());
}

void TablePanels::OnRoomRecordButtonClick()
{
    m_table.click();
    // Only asks. The panel opens in OnRoomRecordResponse() when the answer is there.
    m_table.sendGameOperation(GAME_OPERATION_ROOM_RECORD, 0);
}

void TablePanels::OnRecordButtonClick()
{
    m_table.click();
    m_table.sendGameOperation(GAME_OPERATION_LAST_HANDS, 0);
}

void TablePanels::makeWayForTurn()
{
    // BringIn and Approval aren't listed, so they stay open when his turn begins; closeAll() takes
    // them too.
    for (const char *id :
         {PanelId::Menu, PanelId::PlayerCard, PanelId::RoomRecord, PanelId::LastHands, PanelId::Distances})
        close(id);
    closeNotice();
}

void TablePanels::OnRoomRecordResponse(const hand_pb::TableTotalInfoResp &answer)
{
    RoomRecordData record{
        .round = answer.round(), .maxPot = answer.maxpot(), .avgPot = answer.avgpot(), .remTime = answer.remtime()};
    for (const auto &score : answer.playerscore()) {
        // Any status but 0 counts as true for the row's last field.
        record.playerScore.append(
            {QString::fromStdString(score.playername()), score.buyin(), score.totalpot(), score.playerstatus() != 0});
    }
    for (const auto &one : answer.spectators()) {
        record.spectators.append(
            {one.playerindex(), QString::fromStdString(one.playername()), QString::fromStdString(one.headimg())});
    }
    open(PanelId::RoomRecord, record);
}

void TablePanels::OnRecordResponse(const hand_pb::TableRoundInfoResp &answer)
{
    LastRecordData record{.queryRound = answer.queryround(), .totalRound = answer.totalround()};
    for (const auto &hand : answer.roundinfos()) {
        // The reference holds only until `pages` grows again, which is not before the next hand. A
        // hand without rows still gets its empty page, so pages and hands keep the same numbering.
        QList<LastRecordData::Row> &page = record.pages.emplace_back();
        for (const auto &row : hand.roundinfo()) {
            page.append({.playerIndex = row.playerindex(),
                         .nick_name = QString::fromStdString(row.playername()),
                         .headImg = QString::fromStdString(row.headimg()),
                         .score = row.score(),
                         .cards = {row.cardarray().begin(), row.cardarray().end()}});
        }
    }
    open(PanelId::LastHands, record);
}
