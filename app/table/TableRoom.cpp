/*
 * Keeps the room's state in step with the server and turns the room's buttons into operations. A
 * snapshot enters through load(), later changes through onStarted(), onPaused() and
 * OnGameEndNotify(), and each of them emits changed() so that bound properties are read again. The
 * button handlers mostly just send; the flags for started and paused change only when the server
 * reports back.
 */
#include "table/TableRoom.h"

#include "kyd_poker_message.pb.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "shell/Sharing.h"
#include "table/TablePart.h"

using namespace RoomConfig;

TableRoom::TableRoom(TablePart &table) : m_table(table)
{
    table.messageGate().Register(TableCommands::MSG_GAMEEND_NOTIFY, this, &TableRoom::OnGameEndNotify);
}

void TableRoom::load(const game_pb::TableInfo &info)
{
    m_roomID = info.viptableid();
    m_name = QString::fromStdString(info.roomname());
    m_creatorName = QString::fromStdString(info.creatorname());
    m_clubIndex = QString::fromStdString(info.clubindex());
    m_bottom = info.bottom();
    m_gameTotalTime = int(info.gamedeadtime());
    m_mixBuyIn = info.mixbuyin();
    m_maxBuyIn = info.maxbuyin();
    m_creatorOrAdmin = std::ranges::any_of(decodePlayers(info.players()), [this](const TablePlayer &player) {
        // Both conditions must hold in the same row; if the own player isn't in the list, he has
        // no such rights.
        return player.playerIndex == m_table.getSelfPlayerIndex() && player.playerType > 0;
    });

    const auto status = Status(info.tablestate());
    const bool inHand = status == Status::Playing || status == Status::Settling;
    m_started = status != Status::Waiting;
    // A pause reported during a hand survives a snapshot that says Playing or Settling, while one
    // that says Waiting or ShortOfPlayers ends it.
    m_paused = status == Status::Paused || (m_paused && inHand); // the snapshot tells of a pause only after the hand
    m_startAsked.stop();
    emit changed();
}

QString TableRoom::number() const
{
    constexpr int group = 3;
    QString digits = QString::number(m_roomID);
    // Only a number of exactly six digits is split, 482913 into "482 913"; any other length stays
    // as it is.
    return digits.size() == 2 * group ? digits.insert(group, ' ') : digits;
}

void TableRoom::onStarted()
{
    // Reads and clears the flag in one step, so a notice is closed only if a pause was in force.
    if (std::exchange(m_paused, false))
        m_table.panels()->closeNotice();
    m_started = true;
    m_startAsked.stop();
    emit changed();
}

void TableRoom::onPaused()
{
    m_paused = true;
    emit changed();
    m_table.panels()->showNotice(m_table.text(m_table.hand()->isRunning() ? "pause_after_hand" : "game_pause"));
}

void TableRoom::OnPauseButtonClick()
{
    m_table.sendOperation(GAME_PAUSE);
}

void TableRoom::pauseToStart()
{
    // The same operation as the start button sends, but without the wait for an answer, so no
    // "start_failed" follows.
    m_table.sendOperation(GAME_START);
}

void TableRoom::OnRuleButtonClick()
{
    m_table.panels()->showNotice(m_table.text("playrule_not_open"));
}

void TableRoom::OnDissolveButtonClick()
{
    m_table.sendGameOperation(GAME_OPERATION_APPLY_CLOSE_VIP_ROOM);
}

void TableRoom::OnExitButtonClick()
{
    // After the room's end there is nothing to leave, so no operation is sent. A player with
    // status 0 leaves at once, and with any other status he has to confirm first.
    if (m_ended)
        returnLobby();
    else if (m_table.seats()->playerStatus() == 0)
        exitGameTable();
    else
        m_table.showTips({.info_txt = m_table.text("table_exit_tips"),
                          .tipType = Tips::Type::Short,
                          .left_click = [this] { exitGameTable(); }});
}

void TableRoom::returnLobby()
{
    m_table.app().exitSubGame(SUB_GAME_EXIT_TYPE::RETURN_LOBBY);
}

void TableRoom::OnStartGameButtonClick()
{
    m_table.click();
    m_table.sendOperation(GAME_START);
    // onStarted(), load() or stop() ends this wait; if none comes within the answer time, the
    // toast tells of the failure.
    m_startAsked.once(ActionBar::answerTime, [this] {
        m_table.showToast(m_table.text("start_failed"));
        emit changed();
    });
    // startAsked is read from the timer, so this has to follow its start.
    emit changed();
}

void TableRoom::inviteFriends()
{
    m_table.click();
    const QString description = m_clubIndex.isEmpty()
                                    ? m_table.text("vip_share_content", {m_roomID, m_mixBuyIn})
                                    : m_table.text("club_share_content", {m_clubIndex, m_roomID, m_mixBuyIn});
    shareLink(m_table, m_table.text("share_title"), description);
}

void TableRoom::OnGameEndNotify(const hand_pb::EndCountDataNotify &notify)
{
    // From here on the exit button goes straight to the lobby; nothing in this class clears the
    // flag again.
    m_ended = true;
    m_table.hand()->clearTable();
    m_table.buyIn()->stop();
    emit changed();

    RoomOverData result;
    for (const auto &row : notify.pcontdataarray())
        result.rows.append({decodePlayer(row.player()), row.score()});
    // Has to come before open(), or it would close the result panel too.
    m_table.panels()->closeAll();
    m_table.panels()->open(PanelId::RoomOver, result);
}

void TableRoom::exitGameTable()
{
    m_table.sendGameOperation(GAME_OPERATION_PLAYER_LEFT_TABLE);
    returnLobby();
}
