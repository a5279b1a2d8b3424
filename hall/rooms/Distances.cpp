/*
 * Works out how far apart players are from the positions in their accounts, as great-circle
 * distances in whole metres. Both the list for a room and the check of a newcomer rest on
 * distanceBetween(), which gives nothing if either position is unknown. Such a pair is left out of
 * the list and never counts as too close.
 */
#include "hall/rooms/Distances.h"

#include <QtMath>

namespace hall {
namespace {

constexpr double earthRadius = 6'371'000;
constexpr double greatestLatitude = 90;
constexpr double greatestLongitude = 180;

// The bots live along one meridian
constexpr Account::Position firstBotHome{21.1458, 79.0882};
constexpr double degreesBetweenBotHomes = 0.01;
constexpr UserId botHomes = 1000;

// The square of the sine of half the angle, written by way of the cosine.
double haversine(double degrees)
{
    return (1 - std::cos(qDegreesToRadians(degrees))) / 2;
}

std::optional<Distance> distanceBetween(UserId from, UserId to, const Accounts &accounts)
{
    const auto &here = accounts.find(from)->position;
    const auto &there = accounts.find(to)->position;
    if (!here || !there)
        return std::nullopt;
    const double narrowing = std::cos(qDegreesToRadians(here->latitude)) * std::cos(qDegreesToRadians(there->latitude));
    const double arc =
        haversine(there->latitude - here->latitude) + narrowing * haversine(there->longitude - here->longitude);
    // Rounding can push the value slightly above 1 for points on opposite sides of the globe, and
    // asin() would then give no number.
    return Distance{from, to, qRound(2 * earthRadius * std::asin(std::sqrt(std::min(arc, 1.0))))};
}

} // namespace

std::optional<Account::Position> positionAt(double latitude, double longitude)
{
    // The limits themselves are allowed. A coordinate that is not a number fails both comparisons
    // and so gives nothing.
    if (std::abs(latitude) <= greatestLatitude && std::abs(longitude) <= greatestLongitude)
        return Account::Position{latitude, longitude};
    return std::nullopt;
}

Account::Position homeOfBot(UserId bot)
{
    // Bot 1234 has the remainder 234 and lives at latitude 21.1458 + 2.34 = 23.4858. One step of
    // 0.01 degrees is about 1112 metres, far above the least distance.
    return {firstBotHome.latitude + bot % botHomes * degreesBetweenBotHomes, firstBotHome.longitude};
}

std::vector<Distance> distancesIn(const RoomState &room, const Accounts &accounts)
{
    std::vector<Distance> distances;
    for (auto from = room.members.begin(); from != room.members.end(); ++from) {
        // Starts behind the first of the pair, so nobody is paired with himself and no pair comes
        // twice.
        for (auto to = from + 1; to != room.members.end(); ++to) {
            if (const auto distance = distanceBetween(from->id, to->id, accounts))
                distances.push_back(*distance);
        }
    }
    return distances;
}

bool isCloseToSomebodyIn(const RoomState &room, UserId newcomer, const Accounts &accounts)
{
    // Has to be asked before the newcomer is a member, as his distance to himself would be 0.
    return std::ranges::any_of(room.members, [&](const Member &member) {
        const auto distance = distanceBetween(newcomer, member.id, accounts);
        return distance && distance->isTooClose();
    });
}

} // namespace hall
