#include "hall/rooms/BotPlay.h"

#include "protocol/TableOperations.h"

using namespace TableOperations;

namespace hall {
namespace {

/// Chances from 0 to 1.
struct Temper {
    double staysBlind; ///< in the first round; halved with each further one
    double raises;
    double bluffs;
    double goodEnough; ///< the strength with which it plays on in the first round
};

constexpr Temper tempers[] = {
    {.staysBlind = 0.40, .raises = 0.15, .bluffs = 0.08, .goodEnough = 0.45}, // careful
    {.staysBlind = 0.85, .raises = 0.40, .bluffs = 0.25, .goodEnough = 0.30}, // bold
    {.staysBlind = 0.60, .raises = 0.25, .bluffs = 0.12, .goodEnough = 0.38}, // steady
    {.staysBlind = 0.70, .raises = 0.10, .bluffs = 0.20, .goodEnough = 0.22}, // curious
};

constexpr double strong = 0.80;             ///< about a pair of fives
constexpr double doubtPerRound = 0.06;      ///< added to what is good enough
constexpr double doubtPerRaise = 0.05;      ///< the same
constexpr double comparesPerRound = 0.30;   ///< the wish to compare grows, so that hands end soon
constexpr double blindRaiseShare = 0.4;     ///< of the chance to raise with a strong hand
constexpr double greatestRaiseShare = 0.15; ///< of its chips

class Turn {
public:
    Turn(const Betting &hand, QRandomGenerator &random)
        : m_hand(hand), m_me(*hand.actor()), m_may(hand.choicesOf(m_me)),
          m_temper(tempers[m_me.id % std::size(tempers)]), m_random(random)
    {
    }

    int choose() { return m_me.hasLooked ? chooseSeen() : chooseBlind(); }

private:
    int chooseBlind()
    {
        if (m_may.allIn || !chance(std::ldexp(m_temper.staysBlind, 1 - m_hand.round())))
            return GAME_SEE;
        return canAffordRaise() && chance(m_temper.raises * blindRaiseShare) ? GAME_PUT_IN : GAME_BLIND;
    }

    int chooseSeen()
    {
        const double strength = strengthOf(m_me.cards);
        if (strength < std::min(m_temper.goodEnough + doubt(), strong) && !chance(m_temper.bluffs))
            return GAME_PACK;
        if (m_may.allIn)
            return GAME_ALL_IN;
        const int roundsOfPatience = strength >= strong ? 2 : 1;
        if ((m_may.show || m_may.sideShow) && chance(comparesPerRound * (m_hand.round() + 1 - roundsOfPatience)))
            return m_may.show ? GAME_SHOW : GAME_SIDE_SHOW;
        const double raises = strength >= strong ? m_temper.raises : m_temper.raises * m_temper.bluffs;
        return canAffordRaise() && chance(raises) ? GAME_PUT_IN : GAME_CHAAL;
    }

    double doubt() const
    {
        return doubtPerRound * (m_hand.round() - 1) + doubtPerRaise * std::log2(m_hand.stake() / m_hand.ante());
    }
    bool canAffordRaise() const
    {
        return m_may.raise && double(m_hand.raisedPriceFor(m_me)) <= greatestRaiseShare * double(m_me.chips);
    }
    bool chance(double probability) { return std::uniform_real_distribution()(m_random) < probability; }

    const Betting &m_hand;
    const Contender &m_me;
    Choices m_may;
    Temper m_temper;
    QRandomGenerator &m_random;
};

} // namespace

int chooseBotMove(const Betting &hand, QRandomGenerator &random)
{
    return Turn(hand, random).choose();
}

} // namespace hall
