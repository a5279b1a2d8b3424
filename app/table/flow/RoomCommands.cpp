/*
 * Turns the buttons for the room into operations on the line, and closes the table when the server
 * ends the room. A start request waits under m_startAsked until the room reports startKnown or the
 * time for an answer runs out. The end notice clears the hand and the panels before it shows the
 * result; from then on the exit button leads straight to the lobby.
 */
#include "table/flow/RoomCommands.h"

#include "kyd_poker_message.pb.h"
#include "model/texts/Format.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "shell/Sharing.h"
#include "table/flow/BuyInDesk.h"
#include "table/flow/HandCourse.h"
#include "table/flow/KnownHand.h"
#include "table/flow/MessageGate.h"
#include "table/flow/TablePanels.h"
#include "table/state/TableState.h"

using namespace RoomConfig;

RoomCommands::RoomCommands(PartBase &part, MessageGate &gate, TableState &state, KnownHand &knownHand,
                           TablePanels &panels, HandCourse &hand, BuyInDesk &buyIn)
    : m_part(part), m_state(state), m_knownHand(knownHand), m_panels(panels), m_hand(hand), m_buyIn(buyIn)
{
    gate.Register(TableCommands::MSG_GAMEEND_NOTIFY, this, &RoomCommands::OnGameEndNotify);
    connect(&state.room, &TableRoom::startKnown, this, &RoomCommands::stop);
    // KnownHand hears a start on arrival and wipes its pause mark then, while the table may begin
    // the hand later. A pause asked for in between is still marked and is applied here.
    connect(&hand, &HandCourse::phaseChanged, this, [this] {
        if (m_hand.isRunning() && m_knownHand.isPauseToCome())
            m_state.room.onPaused(); // asked for while the hand's start stood at the gate
    });
}

void RoomCommands::stop()
{
    // Keeps the "no_answer_yet" toast from coming after the answer.
    m_startAsked.stop();
    emit changed();
}

void RoomCommands::onPaused()
{
    m_state.room.onPaused();
    m_panels.tellOfPause();
}

void RoomCommands::OnPauseButtonClick()
{
    m_state.line.sendOperation(GAME_PAUSE);
    if (!m_state.room.isStarted())
        return; // which the server refuses
    // Marked in both places: the room takes the pause at once, and KnownHand carries it to the
    // next phaseChanged, where the constructor's handler applies it again.
    m_knownHand.onPauseAsked();
    m_state.room.onPaused();
}

void RoomCommands::pauseToStart()
{
    m_state.line.sendOperation(GAME_START);
}

void RoomCommands::OnRuleButtonClick()
{
    m_panels.showNotice(m_part.text("playrule_not_open"));
}

void RoomCommands::OnShareButtonClick()
{
    m_panels.open(PanelId::TipBox, TipsInfo{.info_txt = m_part.text("module_not_open")});
}

void RoomCommands::OnDissolveButtonClick()
{
    m_state.line.sendGameOperation(GAME_OPERATION_APPLY_CLOSE_VIP_ROOM);
}

void RoomCommands::OnExitButtonClick()
{
    // Without a player status he leaves unasked, otherwise only after his OK. Once the room has
    // ended, no leave operation is sent.
    if (m_state.room.hasEnded())
        returnLobby();
    else if (m_state.seats.playerStatus() == 0)
        exitGameTable();
    else
        m_quitQuestion = m_part.showTips({.info_txt = m_part.text("table_exit_tips"),
                                          .tipType = Tips::Type::Short,
                                          .left_click = [this] { exitGameTable(); },
                                          .danger = true});
}

void RoomCommands::returnLobby()
{
    m_part.app().exitSubGame(SUB_GAME_EXIT_TYPE::RETURN_LOBBY);
}

void RoomCommands::OnStartGameButtonClick()
{
    if (isStartAsked())
        return;
    m_part.click();
    m_state.line.sendOperation(GAME_START);
    m_startAsked.once(ActionBar::answerTime, [this] {
        m_part.showToast(m_part.text("no_answer_yet"));
        emit changed();
    });
    // Comes after the timer is set, so that listeners find the wait already running.
    emit changed();
}

void RoomCommands::inviteFriends()
{
    m_part.click();
    const QString number = roomDigits(m_state.room.getTableid());
    // The club text takes the club's index before the two values that both texts share.
    const QString description =
        m_state.room.clubIndex().isEmpty()
            ? m_part.text("vip_share_content", {number, m_state.room.mixBuyIn()})
            : m_part.text("club_share_content", {m_state.room.clubIndex(), number, m_state.room.mixBuyIn()});
    shareLink(m_part, {m_part.text("share_title"), description});
}

void RoomCommands::OnGameEndNotify(const hand_pb::EndCountDataNotify &notify)
{
    // Comes first, so that IncomingBuyIns, which hears of the cleared table later, finds the room
    // ended and doesn't open its dialog.
    m_state.room.onEnded();
    m_hand.clearTable();
    m_buyIn.close();
    m_panels.closeAll();
    // Its OK would still send a leave operation for a room that has ended.
    if (m_quitQuestion)
        m_quitQuestion->deactivate();
    m_result = notify;
    OnGameEnd();
}

void RoomCommands::OnGameEnd()
{
    // Reads the stored result, so m_result has to be set before. It also has to follow closeAll(),
    // which would close this panel too.
    m_panels.open(PanelId::RoomOver, m_result);
}

void RoomCommands::exitGameTable()
{
    m_state.line.sendGameOperation(GAME_OPERATION_PLAYER_LEFT_TABLE);
    returnLobby();
}
