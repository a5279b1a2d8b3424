/*
 * Looks after a room's bots by reviewing the whole room whenever it changes, instead of following
 * single events. A review sends surplus bots away, has others bring chips, and sets timers for an
 * arrival, for hosting and for the next move. As the room can change before a timer fires,
 * arrive() and move() check again whether they are still wanted. A bot counts as one of the crew
 * by its member's playsByItself, not by its account.
 */
#include "hall/rooms/BotCrew.h"

#include "hall/rooms/BotPlay.h"
#include "hall/rooms/Rooms.h"
#include "protocol/TableOperations.h"

namespace hall {
namespace {

// The least times; a bot takes up to twice as long
constexpr Milliseconds arrivalTime = 500ms;
constexpr Milliseconds thinkingTime = 1000ms;
constexpr Milliseconds quickThinkingTime = 550ms;
constexpr Chips buyInStep = 100;

} // namespace

BotCrew::BotCrew(Room &room, Rooms &rooms, RoomServices &services)
    : m_room(room), m_state(room.state()), m_rooms(rooms), m_services(services)
{
    connect(&room, &Room::changed, this, &BotCrew::reviewSoon);
    reviewSoon();
}

void BotCrew::reviewSoon()
{
    // Waiting for the event loop turns a burst of changes into one review, and keeps review() from
    // running inside the change that set it off.
    if (!m_review.isRunning())
        m_review.once(0ms, [this] { review(); });
}

void BotCrew::review()
{
    // Surplus bots go only between hands. Both counts are worked out anew each time, since a
    // departure alters the member list.
    while (!m_state.hand && std::ssize(bots()) > seatsForBots())
        m_room.leave(firstToGiveWay());
    // bots() returns a list of its own, so a bot that leaves in bringChips() doesn't upset the
    // loop.
    for (const UserId bot : bots()) {
        if (m_state.mustBringChips(*m_state.member(bot)))
            bringChips(bot);
    }
    if (isOneMoreWelcome() && !m_arrival.isRunning())
        m_arrival.once(hesitation(arrivalTime), [this] { arrive(); });
    if (m_state.club && !isPerson(m_state.creator) && !m_hosting.isRunning())
        m_hosting.once(hesitation(thinkingTime), [this] { host(); });
    planMove();
}

/// A bot that runs a club agrees to every buy-in, and starts as soon as a person can play.
void BotCrew::host()
{
    for (const UserId applicant : m_room.applicants())
        m_room.answerBuyIn(m_state.creator, applicant, true);
    const auto isReady = [this](const Member &member) { return isPerson(member.id) && m_state.chipsOf(member.id) > 0; };
    if (!m_state.isStarted && std::ranges::any_of(m_state.members, isReady))
        m_room.start(m_state.creator);
}

std::vector<UserId> BotCrew::bots() const
{
    std::vector<UserId> ids;
    for (const Member &member : m_state.members) {
        if (member.playsByItself)
            ids.push_back(member.id);
    }
    return ids;
}

/// One with a person's face, else the last that came.
UserId BotCrew::firstToGiveWay() const
{
    const std::vector<UserId> all = bots();
    const auto hasPersonsFace = [this](UserId bot) {
        return std::ranges::any_of(m_state.members, [&](const Member &member) {
            return isPerson(member.id) && m_services.account(member.id).head == m_services.account(bot).head;
        });
    };
    const auto found = std::ranges::find_if(all, hasPersonsFace);
    return found == all.end() ? all.back() : *found;
}

bool BotCrew::isPerson(UserId id) const
{
    return !m_services.account(id).isBot();
}

/// While a person stands, one seat stays free.
int BotCrew::seatsForBots() const
{
    int seats = seatCount;
    bool hasPeople = false;
    bool somebodyStands = false;
    for (const Member &member : m_state.members) {
        seats -= member.isSeated() && !member.playsByItself;
        hasPeople |= isPerson(member.id);
        somebodyStands |= isPerson(member.id) && !member.isSeated();
    }
    const bool keepsCompany = hasPeople && (isPerson(m_state.creator) || m_state.club);
    // Out of five seats, one person seated and one standing leave 5 - 1 - 1 = 3, cut to the number
    // of bots set for a room. Without company to keep it is 0, and the bots leave once no hand is
    // running.
    return std::clamp(seats - somebodyStands, 0, keepsCompany ? m_rooms.botsPerRoom() : 0);
}

bool BotCrew::isOneMoreWelcome() const
{
    const auto isSeatedPerson = [this](const Member &member) { return member.isSeated() && isPerson(member.id); };
    return !m_state.isOver && std::ssize(bots()) < seatsForBots()
           && std::ranges::any_of(m_state.members, isSeatedPerson);
}

void BotCrew::arrive()
{
    if (!isOneMoreWelcome())
        return;
    const std::vector<Seat> seats = m_state.freeSeats();
    const UserId bot = m_rooms.admitBot(m_room);
    m_room.sit(bot, seats[m_services.draw(0, std::ssize(seats) - 1)]);
    bringChips(bot);
}

/// A round sum in the upper half of what is allowed. A bot that can't make the ante with it gives way to another.
void BotCrew::bringChips(UserId bot)
{
    const RoomTerms &terms = m_state.terms;
    const Chips most = std::min(terms.maxBuyIn - m_state.chipsOf(bot), m_services.account(bot).gold);
    const Chips least = std::max(terms.minBuyIn, terms.ante);
    if (most < least)
        return m_room.leave(bot);
    // If the most is 1000, a draw of 737 becomes 700. With small sums the rounding can fall below
    // the least, even to 0, so the least is put back.
    m_room.grantChips(bot, std::max(least, m_services.draw(most / 2, most) / buyInStep * buyInStep));
}

void BotCrew::planMove()
{
    const Member *actor = m_state.member(m_state.actor());
    const UserId thinker = actor && actor->playsByItself ? actor->id : 0;
    // If the same bot is still to move, its timer runs on. Otherwise each review would start its
    // thinking afresh.
    if (std::exchange(m_thinker, thinker) == thinker)
        return;
    if (!thinker)
        return m_move.stop();
    const Milliseconds untilOpen = std::max(m_state.turnOpensAt - Clock::now(), 0ms);
    m_move.once(untilOpen + hesitation(hurries() ? quickThinkingTime : thinkingTime), [this] { move(); });
}

void BotCrew::move()
{
    if (m_state.actor() != m_thinker)
        return;
    const int operation = chooseBotMove(*m_state.hand, m_services.random);
    m_room.operate(m_thinker, operation);
    // After a look the same bot still has to act, so it moves again. After other moves the thinker
    // is cleared, so that planMove() takes its next turn for a new one.
    if (operation == TableOperations::GAME_SEE)
        m_move.once(hesitation(quickThinkingTime), [this] { move(); });
    else
        m_thinker = 0;
}

/// Once betting has begun and only bots are left in, people just wait for the next hand.
bool BotCrew::hurries() const
{
    // More than the antes in the pot means that somebody has bet: with four players and an ante of
    // 10, anything above 40. There must be a hand, which holds while planMove() has found an
    // actor.
    const Betting &hand = *m_state.hand;
    const auto isPersonIn = [this](const Contender &player) { return player.isIn && isPerson(player.id); };
    return hand.pot() > hand.ante() * std::ssize(hand.contenders())
           && std::ranges::none_of(hand.contenders(), isPersonIn);
}

Milliseconds BotCrew::hesitation(Milliseconds least)
{
    return m_services.pace.gap(Milliseconds(m_services.draw(least.count(), 2 * least.count() - 1)));
}

} // namespace hall
