/*
 * Asks the server how far the players are from each other and turns the answer into lines of text.
 * Opening empties the old answer and marks the panel as loading, then the request goes out; the
 * answer or the time limit ends the loading. The answer is also what GpsSelfPart is opened with,
 * so that part sends no request.
 */
#include "table/panels/distances/GpsPart.h"

#include "model/setup/Constants.h"
#include "protocol/TableCommands.h"
#include "table/TablePart.h"
#include "table/panels/distances/GpsSelfPart.h"
#include "zhajinhua_message.pb.h"

using namespace TableCommands;
using zhajinhua_message_pb::ShowPlayerDistanceResp;

GpsPart::GpsPart(PartBase *owner) : TablePanelPart(owner, "GpsLayer")
{
    listen<ShowPlayerDistanceResp>(MSG_SHOW_PLAYER_DISTANCE_RESP, &GpsPart::ShowDistance);
    expectAnswer(MSG_SHOW_PLAYER_DISTANCE, {MSG_SHOW_PLAYER_DISTANCE_RESP}, Wait::Quietly);
}

QVariantList GpsPart::rows() const
{
    QVariantList rows;
    // The rows follow the order of the players: first the line about a location that is off, then
    // the pairs in which the player stands as a. Looking at a alone keeps a pair from being listed
    // a second time under b.
    for (const PlayerDistances::Player &player : m_distances.players) {
        if (player.hasLocationOff())
            rows << QVariantMap{{"words", player.name + text("gps_off")}};
        for (const auto &[a, b, distance, tooClose] : m_distances.pairs) {
            if (player.isLocated() && a.playerIndex == player.playerIndex)
                rows << QVariantMap{
                    {"words", a.name + text("gps_and") + b.name}, {"distance", distance}, {"tooClose", tooClose}};
        }
    }
    // A full table has more pairs than fit in sight.
    std::stable_partition(rows.begin(), rows.end(),
                          [](const QVariant &row) { return row.toMap().value("tooClose").toBool(); });
    return rows;
}

bool GpsPart::isWarning() const
{
    return std::ranges::any_of(m_distances.players, &PlayerDistances::Player::hasLocationOff);
}

bool GpsPart::mayDissolve() const
{
    return isWarning() && table().room()->creatorOrAdmin();
}

void GpsPart::CheckClick()
{
    click();
    openPart(GpsSelfPart::id, GpsSelfPart::Data{m_distances, m_asker.playerIndex});
}

void GpsPart::DissolveClick()
{
    click();
    deactivate();
    table().commands()->OnDissolveButtonClick();
}

void GpsPart::prepare(const std::any &data)
{
    // The request is sent from onActivate(), so filling the fields of a panel that is already open
    // would ask for nothing. Hence the restart with the new data.
    if (isActivate())
        return restart(data);
    m_asker = std::any_cast<GpsData>(data);
    m_distances = {};
    m_loading = !table().line().isReplay();
    emit changed();
}

void GpsPart::onReqTimeout(CommandId)
{
    // Unless an answer has come, m_distances is still as prepare() emptied it: no rows and no
    // warning.
    m_loading = false;
    emit changed();
}

void GpsPart::sendGpsMsg()
{
    zhajinhua_message_pb::ShowPlayerDistanceReq request;
    request.set_playerindex(m_asker.playerIndex);
    request.set_tableid(m_asker.roomID);
    table().line().send(request, MSG_SHOW_PLAYER_DISTANCE, LOBBY_GAME_ID);
}

void GpsPart::ShowDistance(const ShowPlayerDistanceResp &answer)
{
    // An answer that reports a failure gives empty distances, so the panel stops loading and stays
    // without rows.
    m_distances = PlayerDistances::of(answer);
    m_loading = false;
    emit changed();
    // The dissolve button can appear with this very answer, because mayDissolve() needs the
    // warning. The rest keeps a tap that was meant for something else from hitting it.
    rest("dissove2_btn");
}
