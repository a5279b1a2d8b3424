#include "hall/rooms/ThreeCards.h"

#include <algorithm>

namespace hall {
namespace {

constexpr int suitCount = 4;
constexpr int suitStep = 16;
constexpr int lowestRank = 2;
constexpr int ace = 14;

using Ranks = std::array<int, 3>;
constexpr Ranks aceTwoThree{ace, 3, 2};
constexpr Ranks twoThreeFive{5, 3, 2};

/// In the order in which they are compared: a pair first, else from the highest down.
Ranks ranksOf(const ThreeCards &cards)
{
    Ranks ranks;
    std::ranges::transform(cards, ranks.begin(), [](Card card) { return card % suitStep; });
    std::ranges::sort(ranks, std::greater());
    if (ranks[1] == ranks[2])
        std::swap(ranks[0], ranks[2]);
    return ranks;
}

/// Orders all hands, with 2-3-5 as the lowest high card. Ace, two, three falls into place below ace, king, queen.
std::pair<HandType, Ranks> plainValue(const ThreeCards &cards)
{
    const HandType type = typeOf(cards);
    return {type == HandType::TwoThreeFive ? HandType::HighCard : type, ranksOf(cards)};
}

bool knocksOut(const ThreeCards &cards, const ThreeCards &other)
{
    return typeOf(cards) == HandType::TwoThreeFive && typeOf(other) == HandType::ThreeOfAKind;
}

std::vector<Card> orderedDeck()
{
    std::vector<Card> deck;
    for (int suit = 0; suit < suitCount; ++suit) {
        for (int rank = lowestRank; rank <= ace; ++rank)
            deck.push_back(suit * suitStep + rank);
    }
    return deck;
}

std::vector<std::pair<HandType, Ranks>> valuesOfAllHands()
{
    const std::vector<Card> deck = orderedDeck();
    std::vector<std::pair<HandType, Ranks>> values;
    for (size_t first = 0; first < deck.size(); ++first) {
        for (size_t second = 0; second < first; ++second) {
            for (size_t third = 0; third < second; ++third)
                values.push_back(plainValue({deck[first], deck[second], deck[third]}));
        }
    }
    std::ranges::sort(values);
    return values;
}

} // namespace

std::vector<Card> shuffledDeck(std::mt19937 &random)
{
    std::vector<Card> deck = orderedDeck();
    std::ranges::shuffle(deck, random);
    return deck;
}

HandType typeOf(const ThreeCards &cards)
{
    const Ranks ranks = ranksOf(cards);
    if (ranks[0] == ranks[1])
        return ranks[1] == ranks[2] ? HandType::ThreeOfAKind : HandType::Pair;
    const bool straight = ranks[0] - ranks[2] == 2 || ranks == aceTwoThree;
    const bool flush = std::ranges::all_of(cards, [&](Card card) { return card / suitStep == cards[0] / suitStep; });
    if (flush)
        return straight ? HandType::StraightFlush : HandType::Flush;
    if (straight)
        return HandType::Straight;
    return ranks == twoThreeFive ? HandType::TwoThreeFive : HandType::HighCard;
}

bool beats(const ThreeCards &cards, const ThreeCards &other)
{
    return knocksOut(cards, other) || (!knocksOut(other, cards) && plainValue(cards) > plainValue(other));
}

std::vector<size_t> bestOf(const std::vector<ThreeCards> &hands)
{
    std::vector<size_t> best;
    for (size_t place = 0; place < hands.size(); ++place) {
        const ThreeCards &hand = hands[place];
        if (std::ranges::any_of(hands, [&](const ThreeCards &other) { return knocksOut(other, hand); }))
            continue;
        if (!best.empty() && beats(hand, hands[best.front()]))
            best.clear();
        if (best.empty() || !beats(hands[best.front()], hand))
            best.push_back(place);
    }
    return best;
}

double strengthOf(const ThreeCards &cards)
{
    static const auto values = valuesOfAllHands();
    return double(std::ranges::lower_bound(values, plainValue(cards)) - values.begin()) / double(values.size());
}

} // namespace hall
