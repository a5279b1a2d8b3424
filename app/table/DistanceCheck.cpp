/*
 * Reports the player's position in rooms whose table info demands it, and keeps the warning that
 * the server's answer sets. load() has to come first, since CheckDistance() sends nothing while
 * m_forceGps is false.
 */
#include "table/DistanceCheck.h"

#include "device/NativeBridge.h"
#include "kyd_game_message.pb.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "table/TableLog.h"
#include "table/TablePart.h"
#include "zhajinhua_message.pb.h"

void DistanceCheck::load(const game_pb::TableInfo &info)
{
    m_forceGps = info.isopengps();
    emit changed();
}

void DistanceCheck::CheckDistance()
{
    if (!m_forceGps)
        return;
    const Position position = m_table.app().bridge().getPosition();
    zhajinhua_message_pb::CheckDistanceReq request;
    request.set_playerindex(int(m_table.getSelfPlayerIndex()));
    request.set_tableid(int(m_table.room()->getTableid()));
    // The request goes out even when the position isn't known; this flag then tells the server not
    // to count on the coordinates.
    request.set_opengps(position.isKnown() ? 0 : 1); // 1 means that it is off
    request.set_longitude(position.longitude);
    request.set_latitude(position.latitude);
    m_table.sendProtoMsg(request, TableCommands::CHECKDISTANCEREQ, LOBBY_GAME_ID);
}

void DistanceCheck::CheckDistanceResp(const zhajinhua_message_pb::CheckDistanceResp &answer)
{
    // The values follow from the order: apart is 0, tooClose is 1. Another code is logged and
    // leaves the warning as it was.
    enum { apart, tooClose };
    if (answer.retcode() == apart || answer.retcode() == tooClose)
        SetGpsBtnState(answer.retcode() == tooClose);
    else
        qCInfo(lcTable, "error in check gps");
}

void DistanceCheck::SetGpsBtnState(bool warning)
{
    m_warning = warning;
    emit changed();
}

void DistanceCheck::OnGpsButtonClick()
{
    m_table.click();
    m_table.panels()->open(PanelId::Distances, GpsData{m_table.room()->getTableid(), m_table.getSelfPlayerIndex()});
}
