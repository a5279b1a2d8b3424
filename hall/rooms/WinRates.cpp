/*
 * Tallies hands by player and by the day on which they ended, so that a rate over a span is worked
 * out from the summed hands of its days.
 */
#include "hall/rooms/WinRates.h"

using std::chrono::days;

namespace hall {

void WinTally::count(const Contender &hand)
{
    ++played;
    // A score of 0 counts as played but not as won.
    won += hand.score() > 0;
}

void WinRates::count(const HandRecord &hand)
{
    for (const Contender &contender : hand.contenders)
        m_tallies[contender.id][std::chrono::floor<days>(hand.endedAt)].count(contender);
}

int WinRates::lastSevenDays(UserId id) const
{
    // Today is one of the seven: on day 100 this gives 100 - 7 + 1 = 94, and days 94 to 100 are
    // counted.
    return since(id, std::chrono::floor<days>(Clock::sinceEpoch()) - std::chrono::weeks(1) + days(1));
}

int WinRates::since(UserId id, days firstDay) const
{
    const auto tallies = m_tallies.find(id);
    if (tallies == m_tallies.end())
        return 0;
    WinTally sum;
    for (auto day = tallies->second.lower_bound(firstDay); day != tallies->second.end(); ++day) {
        sum.played += day->second.played;
        sum.won += day->second.won;
    }
    return sum.rate();
}

} // namespace hall
