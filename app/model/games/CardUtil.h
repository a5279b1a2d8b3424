#pragma once

#include <QString>

#include <optional>

/// A card travels as one byte: its suit in the high four bits, its rank in the low four, the ace as 14.
namespace CardUtil {

inline constexpr int FACE_DOWN = 0;
inline constexpr int CODES_PER_SUIT = 16;
inline constexpr int SENT_ACE = 14;

enum class Suit { Diamonds, Clubs, Hearts, Spades };

struct Card {
    Suit suit = Suit::Diamonds;
    int rank = 0; ///< as it is drawn: 1 (ace) to 13 (king)

    bool isRed() const { return suit == Suit::Diamonds || suit == Suit::Hearts; }
    bool operator==(const Card &) const = default;
};

/// Nothing for a card that lies face down, and for a code that is no card.
std::optional<Card> decodeCard(int code);
int encodeCard(Card card);

/// "cards/card_62" for the ace of spades; "cards/card_back" for every code without a face.
QString pictureName(int code);

} // namespace CardUtil
