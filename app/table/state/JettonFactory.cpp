/*
 * Turns a bet into a chip number by adding its level among the usual bets to a start that depends
 * on the room's base bet.
 */
#include "table/state/JettonFactory.h"

namespace {

constexpr int topLevel = 5;

QList<qint64> jettonConfig(JettonFactory::RoomType roomType)
{
    if (roomType == JettonFactory::RoomType::goldRoom)
        return {100, 150, 200, 300, 500, 1000, 2000, 5000, 10000};
    return {1, 2, 5, 10, 15, 60, 70, 80, 90, 100};
}

} // namespace

void JettonFactory::setJettonConfig(RoomType roomType, qint64 baseBet, const QList<qint64> &amounts)
{
    m_bets = QList{baseBet} + amounts;
    const QList<qint64> thresholds = jettonConfig(roomType);
    const auto reached = std::ranges::lower_bound(thresholds, baseBet);
    // In a diamond room a base bet of 5 is the third threshold and starts at 3; so does 3, as the
    // next threshold is 5.
    m_startIndex = reached == thresholds.end() ? 1 : int(reached - thresholds.begin()) + 1;
}

int JettonFactory::getLevel_(qint64 bet) const
{
    // With bets 5, 10, 20, a bet of 10 is level 1 and 25 is level 5. One that isn't in the list,
    // such as 7, is level 0.
    return bet > m_bets.last() ? topLevel : std::max(0, int(m_bets.lastIndexOf(bet)));
}
