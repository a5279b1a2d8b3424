/*
 * Takes the four positions out of the answer and works out the distance of a pair along the
 * earth's surface. Places and pairs count from 1, the arrays from 0, hence the subtractions.
 */
#include "table/dormant/fourseats/SeatDistances.h"

#include "kyd_game_message.pb.h"

#include <QtMath>

namespace {

constexpr double earthRadius = 6378.137; // km

double haversine(double degrees)
{
    return std::pow(std::sin(qDegreesToRadians(degrees) / 2), 2);
}

double metresBetween(Position a, Position b)
{
    const double narrowing = std::cos(qDegreesToRadians(a.latitude)) * std::cos(qDegreesToRadians(b.latitude));
    // The haversine formula; a degree of longitude gets shorter towards the poles, which the
    // cosines allow for.
    const double share = haversine(a.latitude - b.latitude) + narrowing * haversine(a.longitude - b.longitude);
    // Rounding may carry the share just past 1, where asin() would give NaN.
    const double kilometres = 2 * earthRadius * std::asin(std::sqrt(std::clamp(share, 0.0, 1.0)));
    // Rounds to tenths of a metre: 0.12346 km is 1234.6 tenths, becomes 1235 and returns as 123.5.
    return std::floor(kilometres * 10'000 + 0.5) / 10;
}

} // namespace

SeatDistances SeatDistances::of(const kyd_game_message_pb::GetPlayersGpsInfoAck &answer)
{
    // The server counts from 0, and its seat 1 is always drawn at the bottom.
    return {.positions = {{{answer.player1latitude(), answer.player1longitude()},
                           {answer.player2latitude(), answer.player2longitude()},
                           {answer.player3latitude(), answer.player3longitude()},
                           {answer.player0latitude(), answer.player0longitude()}}},
            .limit = answer.distance()};
}

bool SeatDistances::isLocated(int place) const
{
    const Position &position = positions.at(place - 1);
    // A NaN or infinite coordinate would make the distance useless for the comparisons with the
    // limit.
    return position.isKnown() && std::isfinite(position.latitude) && std::isfinite(position.longitude);
}

std::optional<double> SeatDistances::distanceOf(int pair) const
{
    const auto [a, b] = pairs.at(pair - 1);
    if (!isLocated(a) || !isLocated(b))
        return {};
    return metresBetween(positions[a - 1], positions[b - 1]);
}
