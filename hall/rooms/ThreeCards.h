#pragma once

#include "model/games/HandType.h"

#include <QRandomGenerator>
#include <vector>

namespace hall {

/// Suit × 16 + rank; suits 0 diamonds to 3 spades, ranks 2 to 14. 0 is a card face down.
using Card = int;
using CardUtil::HandType;
using CardUtil::ThreeCards;
using CardUtil::typeOf;

/// The 52 cards in a random order.
std::vector<Card> shuffledDeck(QRandomGenerator &random);

/// False for equal hands. Not transitive: 2-3-5 of mixed suits beats three of a kind and loses to all else.
bool beats(const ThreeCards &cards, const ThreeCards &other);
/// The places of the best among `hands`, several if they are equal. A 2-3-5 first knocks out every three of a kind.
std::vector<size_t> bestOf(const std::vector<ThreeCards> &hands);
/// The share of all possible hands that `cards` beats, roughly: 0 to 1.
double strengthOf(const ThreeCards &cards);

} // namespace hall
