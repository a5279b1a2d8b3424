/*
 * Gives each hand a pair of type and ranks, which compares by type first and by ranks within a
 * type. One exception lies on top, in knocksOut, and makes the order circular, so beats and bestOf
 * look at it before they compare pairs. strengthOf leaves it out and counts by the pairs alone.
 */
#include "hall/rooms/ThreeCards.h"

#include "model/games/CardUtil.h"

#include <algorithm>

using namespace CardUtil;

namespace hall {
namespace {

constexpr int suitCount = 4;
constexpr int lowestRank = 2;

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
        for (int rank = lowestRank; rank <= SENT_ACE; ++rank)
            deck.push_back(suit * CODES_PER_SUIT + rank);
    }
    return deck;
}

std::vector<std::pair<HandType, Ranks>> valuesOfAllHands()
{
    const std::vector<Card> deck = orderedDeck();
    std::vector<std::pair<HandType, Ranks>> values;
    // The places strictly descend, so each set of three cards comes up once: 52 × 51 × 50 / 6 =
    // 22,100 hands.
    for (size_t first = 0; first < deck.size(); ++first) {
        for (size_t second = 0; second < first; ++second) {
            for (size_t third = 0; third < second; ++third)
                values.push_back(plainValue({deck[first], deck[second], deck[third]}));
        }
    }
    // strengthOf searches by halves and needs this order.
    std::ranges::sort(values);
    return values;
}

} // namespace

std::vector<Card> shuffledDeck(QRandomGenerator &random)
{
    std::vector<Card> deck = orderedDeck();
    std::ranges::shuffle(deck, random);
    return deck;
}

bool beats(const ThreeCards &cards, const ThreeCards &other)
{
    // The middle test keeps a three of a kind from winning by its higher pair against the 2-3-5
    // that knocks it out.
    return knocksOut(cards, other) || (!knocksOut(other, cards) && plainValue(cards) > plainValue(other));
}

std::vector<size_t> bestOf(const std::vector<ThreeCards> &hands)
{
    std::vector<size_t> best;
    for (size_t place = 0; place < hands.size(); ++place) {
        const ThreeCards &hand = hands[place];
        // Tested against all hands, not just the best so far, so the order of the hands doesn't
        // matter. With 2-3-5, three aces and a pair, the aces drop out and the pair wins.
        if (std::ranges::any_of(hands, [&](const ThreeCards &other) { return knocksOut(other, hand); }))
            continue;
        if (!best.empty() && beats(hand, hands[best.front()]))
            best.clear();
        // The hands in best are equal to each other, so comparing with the first is enough.
        if (best.empty() || !beats(hands[best.front()], hand))
            best.push_back(place);
    }
    return best;
}

double strengthOf(const ThreeCards &cards)
{
    static const auto values = valuesOfAllHands();
    // lower_bound counts the strictly lower hands. Equal ones are left out, so the result stays
    // below 1.
    return double(std::ranges::lower_bound(values, plainValue(cards)) - values.begin()) / double(values.size());
}

} // namespace hall
