/*
 * Turns a bet into the picture and label of a chip. setJettonConfig stores the room's bets and
 * works out the first picture from the base bet; the other methods only read these two, so it has
 * to run again whenever the stakes change.
 */
#include "table/dormant/marks/JettonFactory.h"

#include "model/texts/Format.h"
#include "table/basics/TableFormat.h"

#include <QRandomGenerator>

namespace {

constexpr int topLevel = 5;

/// By the number of characters, from one on. Any other length takes the last.
const QList<int> textSizeConfig{38, 34, 30, 26, 22, 18, 16};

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
    // In a gold room a base bet of 300 is found at index 3, so pictures start at 4. A base bet
    // above the last threshold starts at 1.
    m_startIndex = reached == thresholds.end() ? 1 : int(reached - thresholds.begin()) + 1;
}

int JettonFactory::getLevel_(double bet) const
{
    // With the bets 100, 200 and 500, a bet of 200 gives 1 and 600 gives topLevel. One that isn't
    // listed, such as 150, is found at -1 and raised to 0.
    return bet > double(m_bets.last()) ? topLevel : std::max(0, int(m_bets.lastIndexOf(bet)));
}

Jetton JettonFactory::createJetton(double bet) const
{
    constexpr double shortenedFrom = 10'000;
    const QString label = bet < shortenedFrom ? plainText(bet) : UtislMath(qint64(bet));
    return {imageIndex(bet), label, textSizeConfig.value(label.size() - 1, textSizeConfig.last())};
}

JettonButtonFace JettonFactory::CreateJettonButton(double bet) const
{
    return {imageIndex(bet), plainText(bet)};
}

qint64 JettonFactory::getRandomBet() const
{
    return m_bets[QRandomGenerator::global()->bounded(int(m_bets.size()))];
}
