/*
 * Sends the player's own position and turns the answer into labels, a warning and a tip.
 * Activation and holding the button both lead to sendGpsMsg(); onPositions() takes the answer,
 * replaces m_distances and looks for close pairs. The warning, places and labels are worked out
 * from m_distances on each read, so a change to it has to be followed by changed().
 */
#include "table/dormant/fourseats/FourSeatGpsPart.h"

#include "kyd_game_message.pb.h"
#include "model/texts/Format.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"
#include "table/TablePart.h"
#include "table/dormant/fourseats/GpsTipPart.h"

namespace {

constexpr int pairCount = SeatDistances::pairs.size();
constexpr double kilometre = 1000;

} // namespace

FourSeatGpsPart::FourSeatGpsPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Table/FourSeatGpsLayer", Place::Fixed);
    listen<game_pb::GetPlayersGpsInfoAck>(SocketConfig::MSG_GET_PLAYERS_GPS_INFO_ACK, &FourSeatGpsPart::onPositions);
}

// Compares with the limit alone, unlike showsAsTooClose(): at a limit of 1500, a pair 1200 m apart
// raises the warning though its label isn't red. Pairs without a distance don't count.
bool FourSeatGpsPart::isWarning() const
{
    for (int pair = 1; pair <= pairCount; ++pair) {
        if (const auto distance = m_distances.distanceOf(pair); distance && *distance < double(m_distances.limit))
            return true;
    }
    return false;
}

QVariantList FourSeatGpsPart::located() const
{
    QVariantList places;
    for (int place = 1; place <= SeatDistances::seatCount; ++place)
        places << m_distances.isLocated(place);
    return places;
}

QVariantList FourSeatGpsPart::labels() const
{
    QVariantList labels;
    for (int pair = 1; pair <= pairCount; ++pair) {
        const auto [a, b] = SeatDistances::pairs[pair - 1];
        const std::optional<double> distance = m_distances.distanceOf(pair);
        // A pair whose distance is unknown is red too, with a question mark for its words.
        labels << QVariantMap{{"a", a},
                              {"b", b},
                              {"words", distance ? wordsFor(*distance) : QString("?")},
                              {"red", !distance || showsAsTooClose(*distance)}};
    }
    return labels;
}

void FourSeatGpsPart::onHeld()
{
    m_held = true;
    // Set before the request goes out, so that it is in place when the answer comes.
    m_askedHimself = true;
    sendGpsMsg();
    emit changed();
}

void FourSeatGpsPart::onReleased()
{
    m_held = false;
    emit changed();
}

void FourSeatGpsPart::prepare(const std::any &data)
{
    // A part that is already active goes through restart(); the state below is reset only for one
    // that isn't.
    if (isActivate())
        return restart(data);
    m_gameId = std::any_cast<GameId>(data);
    m_distances = {};
    m_held = m_askedHimself = m_tipShown = false;
    emit changed();
}

void FourSeatGpsPart::sendGpsMsg()
{
    const Position position = app().bridge().getPosition();
    game_pb::GetPlayersGpsInfo request;
    request.set_latitude(position.latitude);
    request.set_longitude(position.longitude);
    table().line().send(request, SocketConfig::MSG_GET_PLAYERS_GPS_INFO, m_gameId);
}

void FourSeatGpsPart::onPositions(const game_pb::GetPlayersGpsInfoAck &answer)
{
    m_distances = SeatDistances::of(answer);
    emit changed();
    for (int pair = 1; pair <= pairCount; ++pair) {
        const std::optional<double> distance = m_distances.distanceOf(pair);
        // The flag is tested last, so only a close pair uses it up. If pairs 1 and 4 are close
        // after he has held the button, pair 1 is passed over and pair 4 goes on to showGpsTip();
        // without a close pair the flag waits for a later answer.
        if (distance && showsAsTooClose(*distance) && !std::exchange(m_askedHimself, false))
            showGpsTip(pair, *distance);
    }
}

void FourSeatGpsPart::showGpsTip(int pair, double distance)
{
    // The turn is tested first: during his own turn m_tipShown stays unset, and a later answer can
    // still open the tip.
    if (!table().turn()->isOwn() && !std::exchange(m_tipShown, true))
        table().panels()->open(PanelId::DistanceTip, GpsTipPart::Data{pair, distance});
}

bool FourSeatGpsPart::showsAsTooClose(double distance) const
{
    return distance <= kilometre && distance < double(m_distances.limit);
}

QString FourSeatGpsPart::wordsFor(double distance) const
{
    // With a limit of 200, a distance of 150 shows the limit, "200m", after the text, not the
    // distance itself. One of 2340 becomes "2.3km".
    if (showsAsTooClose(distance))
        return text("gps_less") + QString::number(m_distances.limit) + "m";
    return distance < kilometre ? plainText(distance) + "m" : QString::number(distance / kilometre, 'f', 1) + "km";
}

TablePart &FourSeatGpsPart::table() const
{
    // The cast is unchecked, so the owner has to be a TablePart.
    return *static_cast<TablePart *>(owner());
}
