/*
 * Sends the table's requests that have commands of their own and opens a panel for the one answer
 * handled here. Most requests start from ownRequest(), which fills in the own player and the room,
 * and then add their own fields before they go out on the table's line.
 */
#include "table/dormant/OlderRequests.h"

#include "kyd_data_center_message.pb.h"
#include "protocol/TableCommands.h"
#include "table/TablePart.h"
#include "zhajinhua_message.pb.h"

using namespace TableCommands;
using namespace zhajinhua_message_pb;

/// One that names the own player and the room.
template <typename Request>
Request OlderRequests::ownRequest() const
{
    // Works only for message types that have both a playerindex and a tableid field.
    Request request;
    request.set_playerindex(m_table.getSelfPlayerIndex());
    request.set_tableid(m_table.room()->getTableid());
    return request;
}

void OlderRequests::requestToStart(Prepare type)
{
    auto request = ownRequest<PrepareGameReq>();
    request.set_type(int(type));
    m_table.line().send(request, MSG_PREPAREGAME_REQ);
}

void OlderRequests::SendStartGameRequest()
{
    if (m_table.room()->createrID() != m_table.getSelfPlayerIndex())
        return;
    constexpr Milliseconds busyTime = 6s; // the request has no answer that could end the wait
    m_table.panels()->startLoading();
    // Nothing here ends the loading sooner, so it stays for the full six seconds even if the game
    // starts at once.
    m_table.schedulerFuncOnce(busyTime, [panels = m_table.panels()] { panels->endLoading(); });
    m_table.line().send(ownRequest<StartGameReq>(), MSG_STARTGAME_REQ);
}

void OlderRequests::OnShowButtonClick()
{
    // The button's state stands for the rule: while no show is allowed, the click sends nothing.
    if (m_table.actionBar()->showButton())
        m_table.line().send(ownRequest<ReqShowCard>(), MSG_SHOW_REQ);
}

void OlderRequests::SendFightRequest(qint64 fightID)
{
    auto request = ownRequest<ReqCompareCard>();
    request.set_toplayerindex(fightID);
    m_table.line().send(request, MSG_FIGHT_REQ);
}

QList<TablePlayer> OlderRequests::GetFighters() const
{
    // A copy, so the removal below leaves the seats' own list as it is.
    QList<TablePlayer> fighters = m_table.seats()->player_list();
    fighters.removeIf([this](const TablePlayer &player) {
        const TableSeat *seat = m_table.seats()->at(player.tablepos);
        return seat->isOwn() || seat->isOut();
    });
    return fighters;
}

void OlderRequests::SendAutoBetRequest(int type)
{
    // Built by hand because it names only the room and not the player, whom ownRequest() would
    // set.
    AutoBetChoiseReq request;
    request.set_tableid(m_table.room()->getTableid());
    request.set_type(type);
    m_table.line().send(request, MSG_AUTO_BET_REQ);
}

void OlderRequests::ShowPersonalInfo(const TablePlayer &record)
{
    kyd_data_center_message_pb::QueryLobbyPlayerReq request;
    request.set_playerindex(record.playerIndex);
    m_table.line().send(request, MSG_POST_PERSONAL_INFO);
}

void OlderRequests::HandleShowPersonalInfo(const kyd_data_center_message_pb::QueryLobbyPlayerResp &answer)
{
    // A failed query, or one that found nobody, opens no panel.
    if (answer.retcode() != 0 || !answer.has_player())
        return;
    const auto &player = answer.player();
    // Only these four fields are known from the answer; seat, status and chips keep their defaults
    // of 0.
    m_table.panels()->open(personalInfoId, TablePlayer{.playerIndex = player.playerid(),
                                                       .name = QString::fromStdString(player.playername()),
                                                       .headImgUrl = QString::fromStdString(player.headimg()),
                                                       .sex = int(player.sex())});
}
