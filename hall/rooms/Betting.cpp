/*
 * Plays out one hand as a small state machine over a list of contenders in their order of play.
 * m_turn is a place in that list. A move that costs chips pays first, may then drop somebody out,
 * and passes the turn last. The hand ends in finish(), once a single contender is left or the
 * remaining cards have been compared. The pot is the sum of what each has put in, so the chips of
 * packed players stay in it.
 */
#include "hall/rooms/Betting.h"

#include <algorithm>
#include <numeric>

namespace hall {
namespace {

constexpr int seenFactor = 2;

} // namespace

Chips potOf(const std::vector<Contender> &contenders)
{
    return std::accumulate(contenders.begin(), contenders.end(), Chips(0),
                           [](Chips sum, const Contender &contender) { return sum + contender.putIn; });
}

Betting::Betting(std::vector<Contender> contenders, Seat banker, Chips ante, int roundLimit)
    : m_contenders(std::move(contenders)), m_ante(ante), m_stake(ante), m_roundLimit(roundLimit)
{
    // With seats 1, 2 and 4 and the banker on 2 the order is 4, 1, 2. Place 0 has the first turn.
    std::ranges::sort(m_contenders, {}, [banker](const Contender &contender) { return contender.orderAfter(banker); });
    for (Contender &contender : m_contenders) {
        contender.chips -= ante;
        contender.putIn = ante;
    }
}

const Contender *Betting::find(UserId id) const
{
    const size_t place = placeOf(id);
    return place < m_contenders.size() ? &m_contenders[place] : nullptr;
}

const Contender *Betting::actor() const
{
    return m_stage == Stage::Turns ? &m_contenders[m_turn] : nullptr;
}

int Betting::countIn() const
{
    return int(std::ranges::count_if(m_contenders, &Contender::isIn));
}

Chips Betting::priceFor(const Contender &contender) const
{
    return contender.hasLooked ? m_stake * seenFactor : m_stake;
}

// Must agree with raise(), which doubles the stake and then follows: at a stake of 10 a raise
// costs 20 blind and 40 after looking.
Chips Betting::raisedPriceFor(const Contender &contender) const
{
    return priceFor(contender) * raiseFactor;
}

// Compares addresses, so the contender must be an element of m_contenders and not a copy. While an
// all-in waits to be resolved, actor() is null, and those who didn't ask for it may still look and
// pack.
Choices Betting::choicesOf(const Contender &contender) const
{
    if (!contender.isIn || m_stage == Stage::Over || (m_stage == Stage::AllIn && &contender == &m_contenders[m_turn]))
        return {};
    Choices choices{.look = !contender.hasLooked, .pack = true};
    if (&contender != actor())
        return choices;
    choices.allIn = contender.chips <= priceFor(contender);
    if (choices.allIn)
        return choices;
    choices.follow = true;
    choices.raise = contender.chips >= raisedPriceFor(contender);
    choices.show = countIn() == 2;
    choices.sideShow = !choices.show && contender.hasLooked && m_contenders[placeBefore()].hasLooked;
    return choices;
}

void Betting::look(UserId id)
{
    m_contenders[placeOf(id)].hasLooked = true;
}

void Betting::pack(UserId id)
{
    const size_t place = placeOf(id);
    dropOut(place);
    if (place == m_turn)
        passTurn();
}

void Betting::follow()
{
    pay(priceFor(m_contenders[m_turn]));
    passTurn();
}

void Betting::raise()
{
    m_stake *= raiseFactor;
    follow();
}

Duel Betting::compare()
{
    pay(priceFor(m_contenders[m_turn]));
    // Must precede dropOut(), which ends a hand of two and lets finish() overwrite isIn, from
    // which isShown is taken.
    if (countIn() == 2)
        layOpen();
    size_t winner = placeBefore();
    size_t loser = m_turn;
    if (beats(m_contenders[loser].cards, m_contenders[winner].cards))
        std::swap(winner, loser);
    dropOut(loser);
    passTurn();
    return {m_contenders[winner].seat, m_contenders[loser].seat};
}

void Betting::goAllIn()
{
    pay(m_contenders[m_turn].chips);
    m_stage = Stage::AllIn;
}

const Contender &Betting::resolveAllIn()
{
    const Contender &asker = m_contenders[m_turn];
    std::vector<size_t> others = placesIn();
    std::erase(others, m_turn);
    const bool wins =
        std::ranges::all_of(others, [&](size_t other) { return beats(asker.cards, m_contenders[other].cards); });
    // Cards are laid open only if the hand ends here. If the asker fails against several rivals,
    // he packs and they play on.
    if (wins || others.size() == 1)
        layOpen();
    if (!wins) {
        // Set before pack(), which may move the stage on to Over or RoundsUsedUp.
        m_stage = Stage::Turns;
        pack(asker.id);
        return asker;
    }
    // The asker wins from each player no more than he put in himself. If he put in 50, two rivals
    // 80 each and a packed player 20, he takes 50 + 50 + 50 + 20 = 170, and the other 60 go to the
    // better rival.
    Chips covered = 0;
    for (const Contender &contender : m_contenders)
        covered += std::min(contender.putIn, asker.putIn);
    award(covered, {m_turn});
    award(pot() - covered, others);
    finish();
    std::erase_if(m_winners, [this](Seat seat) { // he got back no more than he had put in
        return std::ranges::find(m_contenders, seat, &Contender::seat)->score() <= 0;
    });
    return asker;
}

void Betting::compareAll()
{
    layOpen();
    award(pot(), placesIn());
    finish();
}

size_t Betting::placeOf(UserId id) const
{
    return size_t(std::ranges::find(m_contenders, id, &Contender::id) - m_contenders.begin());
}

size_t Betting::placeBefore() const
{
    size_t place = m_turn;
    do
        place = (place + m_contenders.size() - 1) % m_contenders.size();
    while (!m_contenders[place].isIn);
    return place;
}

std::vector<size_t> Betting::placesIn() const
{
    std::vector<size_t> places;
    for (size_t place = 0; place < m_contenders.size(); ++place) {
        if (m_contenders[place].isIn)
            places.push_back(place);
    }
    return places;
}

void Betting::pay(Chips amount)
{
    m_contenders[m_turn].chips -= amount;
    m_contenders[m_turn].putIn += amount;
}

void Betting::passTurn()
{
    if (m_stage == Stage::Over)
        return;
    do {
        m_turn = (m_turn + 1) % m_contenders.size();
        // A round begins whenever place 0 is passed, even if its player has packed. With a limit
        // of 3 the stage changes when round 4 would begin.
        if (m_turn == 0)
            ++m_round;
    } while (!m_contenders[m_turn].isIn);
    if (m_roundLimit > 0 && m_round > m_roundLimit)
        m_stage = Stage::RoundsUsedUp;
}

void Betting::dropOut(size_t place)
{
    m_contenders[place].isIn = false;
    if (countIn() > 1)
        return;
    award(pot(), placesIn());
    finish();
}

void Betting::layOpen()
{
    for (Contender &contender : m_contenders)
        contender.isShown = contender.isIn;
}

/// The best of `rivals` share `amount`; chips that don't divide go to the first of them.
void Betting::award(Chips amount, const std::vector<size_t> &rivals)
{
    if (amount == 0)
        return;
    std::vector<ThreeCards> hands;
    for (const size_t rival : rivals)
        hands.push_back(m_contenders[rival].cards);
    const std::vector<size_t> best = bestOf(hands);
    for (const size_t index : best) {
        Contender &winner = m_contenders[rivals[index]];
        // 100 chips among three equal hands make 34, 33 and 33.
        winner.taken = amount / std::ssize(best) + (index == best.front() ? amount % std::ssize(best) : 0);
        winner.chips += winner.taken;
        m_winners.push_back(winner.seat);
    }
}

void Betting::finish()
{
    // From here on, being in means having taken chips from the pot, so this must follow every
    // award().
    for (Contender &contender : m_contenders)
        contender.isIn = contender.taken > 0;
    m_stage = Stage::Over;
}

} // namespace hall
