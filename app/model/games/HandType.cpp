/*
 * Ranks a three-card hand from its codes: the ranks are put in order first, and the type is read
 * from that order.
 */
#include "model/games/HandType.h"

#include "model/games/CardUtil.h"

#include <algorithm>

namespace CardUtil {
namespace {

constexpr Ranks aceTwoThree{SENT_ACE, 3, 2};
constexpr Ranks twoThreeFive{5, 3, 2};

} // namespace

Ranks ranksOf(const ThreeCards &cards)
{
    Ranks ranks;
    std::ranges::transform(cards, ranks.begin(), [](int code) { return code % CODES_PER_SUIT; });
    std::ranges::sort(ranks, std::greater());
    // Moves a low pair to the front: 9 5 5 becomes 5 5 9.
    if (ranks[1] == ranks[2])
        std::swap(ranks[0], ranks[2]);
    return ranks;
}

HandType typeOf(const ThreeCards &cards)
{
    const Ranks ranks = ranksOf(cards);
    if (ranks[0] == ranks[1])
        return ranks[1] == ranks[2] ? HandType::ThreeOfAKind : HandType::Pair;
    // The ranks all differ here, so a spread of 2 means a run, as in 9 8 7. Ace, 2, 3 sorts as 14
    // 3 2.
    const bool straight = ranks[0] - ranks[2] == 2 || ranks == aceTwoThree;
    const bool flush =
        std::ranges::all_of(cards, [&](int code) { return code / CODES_PER_SUIT == cards[0] / CODES_PER_SUIT; });
    if (flush)
        return straight ? HandType::StraightFlush : HandType::Flush;
    if (straight)
        return HandType::Straight;
    return ranks == twoThreeFive ? HandType::TwoThreeFive : HandType::HighCard;
}

} // namespace CardUtil
