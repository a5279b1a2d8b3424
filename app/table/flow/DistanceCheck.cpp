/*
 * Reports the device's position to the server in a room that demands it, and turns the verdict
 * into the warning that QML reads. load() has to come first, for the flag that it takes from the
 * table's info decides whether CheckDistance() sends at all. Nothing waits for the answer: it
 * arrives on its own at CheckDistanceResp().
 */
#include "table/flow/DistanceCheck.h"

#include "device/NativeBridge.h"
#include "kyd_game_message.pb.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"
#include "table/basics/TableLog.h"
#include "table/flow/TablePanels.h"
#include "table/state/TableLine.h"
#include "table/state/TableRoom.h"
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
    const Position position = m_part.app().bridge().getPosition();
    zhajinhua_message_pb::CheckDistanceReq request;
    request.set_playerindex(m_line.getSelfPlayerIndex());
    request.set_tableid(m_room.getTableid());
    request.set_opengps(position.isKnown() ? 0 : 1); // 1 means that it is off
    request.set_longitude(position.longitude);
    request.set_latitude(position.latitude);
    m_line.send(request, TableCommands::CHECKDISTANCEREQ, LOBBY_GAME_ID);
}

void DistanceCheck::CheckDistanceResp(const zhajinhua_message_pb::CheckDistanceResp &answer)
{
    enum { apart, tooClose };
    // Any other code is just logged, and the warning keeps its last value. A failed check thus
    // neither raises nor clears it.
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
    m_part.click();
    CheckDistance(); // he may have turned his location on
    m_panels.open(PanelId::Distances, GpsData{m_room.getTableid(), m_line.getSelfPlayerIndex()});
}
