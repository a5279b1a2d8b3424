#pragma once

#include <array>

namespace CardUtil {

/// The codes of a hand's cards.
using ThreeCards = std::array<int, 3>;
using Ranks = std::array<int, 3>;

/// The numbers are those on the wire.
enum class HandType { HighCard = 1, Pair, Straight, Flush, StraightFlush, ThreeOfAKind, TwoThreeFive };

/// In the order in which they are compared: a pair first, else from the highest down.
Ranks ranksOf(const ThreeCards &cards);
HandType typeOf(const ThreeCards &cards);

} // namespace CardUtil
