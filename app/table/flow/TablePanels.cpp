/*
 * Opens and closes the panels over the table by their id, and keeps them out of the way during the
 * own turn. Sheets that need data from the server open in two steps: the click notes the id in
 * m_asked and sends the request, and the answer arrives later at openAnswer(). When the own turn
 * begins, open panels are closed, pending requests are forgotten, and a notice still on show is
 * repeated as a toast.
 */
#include "table/flow/TablePanels.h"

#include "kyd_gameconfig.pb.h"
#include "shell/PartBase.h"
#include "table/state/TableState.h"

using namespace RoomConfig;

TablePanels::TablePanels(PartBase &part, TableState &state) : m_part(part), m_state(state)
{
    connect(&state.turn, &TurnClock::ownTurnBegan, this, [this] {
        // Has to be asked first, because makeWayForTurn() closes the notice.
        const bool mayBeUnread = isOpen(m_notice);
        makeWayForTurn();
        if (mayBeUnread)
            showNotice(m_noticeText);
    });
}

void TablePanels::open(const QString &id, const std::any &data)
{
    if (PartBase *panel = m_part.addPart(id))
        panel->activate(data);
}

void TablePanels::close(const QString &id)
{
    if (PartBase *panel = m_part.getPart(id))
        panel->deactivate();
}

void TablePanels::closeAll()
{
    // The three panels below are not closed when a turn begins, so they have to be named here.
    makeWayForTurn();
    close(PanelId::BringIn);
    close(PanelId::Approval);
    close(PanelId::TipBox);
}

PartBase *TablePanels::showNotice(const QString &text, Tips::Type type)
{
    closeNotice();
    // Kept for a box too, so that its text can be repeated if the own turn interrupts it.
    m_noticeText = text;
    if (m_state.turn.isOwn()) {
        m_part.showToast(text, {}, ToastLength::LENGTH_LONG);
        return nullptr;
    }
    return m_notice = m_part.showTips({.info_txt = text, .tipType = type});
}

void TablePanels::tellOfPause()
{
    const QString text = m_part.text("game_pause");
    if (isOpen(m_notice))
        m_part.showToast(text, {}, ToastLength::LENGTH_LONG);
    else if (PartBase *notice = showNotice(text))
        connect(&m_state.room, &TableRoom::resumed, notice, &PartBase::deactivate);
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
    m_part.click();
    open(PanelId::Menu);
}

void TablePanels::OnHeadImageClick(int place)
{
    m_part.click();
    if (const TableSeat *seat = m_state.seats.at(m_state.seats.changeViewIdToTablePos(place)))
        open(PanelId::PlayerCard, seat->player());
}

void TablePanels::OnRoomRecordButtonClick()
{
    m_part.click();
    // Noted on each click, so a sheet asked for during the own turn may open in that turn.
    m_asked << PanelId::RoomRecord;
    m_state.line.sendGameOperation(GAME_OPERATION_ROOM_RECORD, 0);
}

void TablePanels::OnRecordButtonClick()
{
    m_part.click();
    m_asked << PanelId::LastHands;
    m_state.line.sendGameOperation(GAME_OPERATION_LAST_HANDS, 0);
}

void TablePanels::OnSettingButtonClick()
{
    open(PanelId::TableSettings, TableSettingsData{.changeBtnVisible = false});
}

void TablePanels::makeWayForTurn()
{
    // Without this, an answer to a request from before the turn would still open its sheet over
    // the buttons.
    m_asked.clear();
    for (const char *id :
         {PanelId::Menu, PanelId::PlayerCard, PanelId::RoomRecord, PanelId::LastHands, PanelId::Distances,
          PanelId::DistanceTip, PanelId::TableSettings, PanelId::ShareSheet, PanelId::Rules})
        close(id);
    closeNotice();
}

void TablePanels::openAnswer(const QString &id, const std::any &answer)
{
    // remove() stands first so that the request is used up even when it is not the own turn.
    if (m_asked.remove(id) || !m_state.turn.isOwn())
        open(id, answer);
}
