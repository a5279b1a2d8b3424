#include "hall/rooms/WinRates.h"

using std::chrono::days;

namespace hall {

void WinRates::count(const HandRecord &hand)
{
    for (const Contender &contender : hand.contenders) {
        Tally &tally = m_tallies[contender.id][std::chrono::floor<days>(hand.endedAt)];
        ++tally.played;
        tally.won += contender.score() > 0;
    }
}

int WinRates::lastSevenDays(UserId id) const
{
    return since(id, std::chrono::floor<days>(Clock::sinceEpoch()) - std::chrono::weeks(1) + days(1));
}

int WinRates::since(UserId id, days firstDay) const
{
    const auto tallies = m_tallies.find(id);
    if (tallies == m_tallies.end())
        return 0;
    Tally sum;
    for (auto day = tallies->second.lower_bound(firstDay); day != tallies->second.end(); ++day) {
        sum.played += day->second.played;
        sum.won += day->second.won;
    }
    return sum.played > 0 ? qRound(100.0 * sum.won / sum.played) : 0;
}

} // namespace hall
