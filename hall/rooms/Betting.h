#pragma once

#include "hall/rooms/RoomTerms.h"
#include "hall/rooms/ThreeCards.h"

namespace hall {

/// A player who was dealt in.
struct Contender {
    UserId id = 0;
    Seat seat = noSeat;
    ThreeCards cards{};
    Chips chips = 0; ///< what he has left in front of him
    Chips putIn = 0;
    Chips taken = 0; ///< from the pot, once the hand is over
    bool isIn = true;
    bool hasLooked = false;
    bool isShown = false; ///< he took part in the compare that ended the hand

    Chips score() const { return taken - putIn; }
    /// Sorts players round the table, beginning behind that seat.
    std::pair<bool, Seat> orderAfter(Seat other) const { return {seat <= other, seat}; }
};

Chips potOf(const std::vector<Contender> &contenders);

/// What a contender may do now.
struct Choices {
    bool look = false;
    bool pack = false;
    bool follow = false;
    bool raise = false;
    bool sideShow = false;
    bool show = false;
    bool allIn = false;
};

struct Duel {
    Seat winner = noSeat;
    Seat loser = noSeat;
};

/// The rules of one hand from the antes to the payout. It knows no sockets and no time, and trusts its caller to ask
/// choicesOf() before an action.
class Betting {
public:
    enum class Stage {
        Turns,
        AllIn,        ///< nobody acts until resolveAllIn()
        RoundsUsedUp, ///< nobody acts until compareAll()
        Over
    };

    /// Takes the antes. A `roundLimit` of 0 is none.
    Betting(std::vector<Contender> contenders, Seat banker, Chips ante, int roundLimit);

    /// In the order of play: the banker is last.
    const std::vector<Contender> &contenders() const { return m_contenders; }
    const Contender *find(UserId id) const;
    Stage stage() const { return m_stage; }
    /// Null unless the stage is Turns.
    const Contender *actor() const;
    Chips ante() const { return m_ante; }
    Chips stake() const { return m_stake; }
    Chips pot() const { return potOf(m_contenders); }
    int round() const { return m_round; }
    int countIn() const;
    Chips priceFor(const Contender &contender) const;
    Chips raisedPriceFor(const Contender &contender) const;
    Choices choicesOf(const Contender &contender) const;

    void look(UserId id);
    void pack(UserId id);
    void follow();
    void raise();
    /// With the player before the actor: a show if two are in, else a side show.
    Duel compare();
    void goAllIn();
    /// Returns the player who went all in: he has won if he is still in.
    const Contender &resolveAllIn();
    void compareAll();

    /// Once the hand is over: the seats that have won it, the best hand first.
    const std::vector<Seat> &winners() const { return m_winners; }

    static constexpr int raiseFactor = 2;

private:
    size_t placeOf(UserId id) const;
    size_t placeBefore() const;
    std::vector<size_t> placesIn() const;
    void pay(Chips amount);
    void passTurn();
    void dropOut(size_t place);
    void layOpen();
    void award(Chips amount, const std::vector<size_t> &rivals);
    void finish();

    std::vector<Contender> m_contenders;
    std::vector<Seat> m_winners;
    Stage m_stage = Stage::Turns;
    size_t m_turn = 0;
    Chips m_ante;
    Chips m_stake;
    int m_round = 1;
    int m_roundLimit;
};

} // namespace hall
