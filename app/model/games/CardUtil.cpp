/*
 * Splits a code into suit and rank and puts it together again; a picture's name goes through both.
 */
#include "model/games/CardUtil.h"

namespace CardUtil {
namespace {

constexpr int DRAWN_ACE = 1;

} // namespace

std::optional<Card> decodeCard(int code)
{
    const int suit = code / CODES_PER_SUIT;
    const int rank = code % CODES_PER_SUIT;
    if (suit > int(Suit::Spades) || rank < DRAWN_ACE || rank > SENT_ACE)
        return std::nullopt;
    return Card{Suit(suit), rank == SENT_ACE ? DRAWN_ACE : rank};
}

int encodeCard(Card card)
{
    return int(card.suit) * CODES_PER_SUIT + (card.rank == DRAWN_ACE ? SENT_ACE : card.rank);
}

QString pictureName(int code)
{
    // Rank 1 decodes as an ace too, so encoding again gives 49 and 62 the same picture, card_62.
    const auto card = decodeCard(code);
    return "cards/card_" + (card ? QString::number(encodeCard(*card)) : "back");
}

} // namespace CardUtil
