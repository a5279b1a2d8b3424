/*
 * Works out what others ask about a room from its members, purses, records and running hand. The
 * results aren't stored, so they can't fall behind when Room, Cashier or Dealer change those
 * fields.
 */
#include "hall/rooms/RoomState.h"

#include <algorithm>
#include <ranges>

namespace hall {

const Contender *HandRecord::find(UserId id) const
{
    const auto found = std::ranges::find(contenders, id, &Contender::id);
    return found == contenders.end() ? nullptr : &*found;
}

// The purses come in order of user id and the sort is stable, so of two equal scores the lower id
// stands first.
std::vector<std::pair<UserId, Purse>> RoomState::bestFirst() const
{
    std::vector<std::pair<UserId, Purse>> ranking(purses.begin(), purses.end());
    std::ranges::stable_sort(ranking, std::greater(), [](const auto &entry) { return entry.second.score(); });
    return ranking;
}

// The order decides: a hand that runs on after a pause still counts as a hand, and a pause hides
// the settlement.
RoomPhase RoomState::phase() const
{
    if (hand)
        return RoomPhase::Hand;
    if (isPaused)
        return RoomPhase::Paused;
    if (isSettling)
        return RoomPhase::Settlement;
    return isStarted ? RoomPhase::ShortOfPlayers : RoomPhase::Waiting;
}

// Before the first hand endsAt is only the deadline for starting, so the full duration is given
// instead.
Milliseconds RoomState::timeLeft() const
{
    return banker == noSeat ? terms.duration : std::max(endsAt - Clock::sinceEpoch(), 0ms);
}

Member *RoomState::member(UserId id)
{
    return const_cast<Member *>(std::as_const(*this).member(id));
}

const Member *RoomState::member(UserId id) const
{
    const auto found = std::ranges::find(members, id, &Member::id);
    return found == members.end() ? nullptr : &*found;
}

// Ask for real seats only: noSeat would find the first member who is looking on.
UserId RoomState::playerAt(Seat seat) const
{
    const auto found = std::ranges::find(members, seat, &Member::seat);
    return found == members.end() ? 0 : found->id;
}

std::vector<Seat> RoomState::freeSeats() const
{
    std::vector<Seat> seats;
    for (Seat seat = 1; seat <= seatCount; ++seat) {
        if (playerAt(seat) == 0)
            seats.push_back(seat);
    }
    return seats;
}

// The flag matters besides the id: somebody who stood up and came back may still be among the
// contenders, but no longer plays.
const Contender *RoomState::contenderOf(const Member &member) const
{
    return hand && member.isDealtIn ? hand->find(member.id) : nullptr;
}

// With 1000 in the purse and 150 put in, 850 are left. The stake counts even if he has stood up
// since.
Chips RoomState::chipsOf(UserId id) const
{
    const auto purse = purses.find(id);
    if (purse == purses.end())
        return 0;
    const Contender *contender = hand ? hand->find(id) : nullptr;
    return purse->second.chips - (contender ? contender->putIn : 0);
}

// Exactly one ante is enough: at an ante of 10, he must bring chips with 9 but not with 10.
bool RoomState::mustBringChips(const Member &member) const
{
    return member.isSeated() && !contenderOf(member) && chipsOf(member.id) < terms.ante;
}

Chips RoomState::appliedFor(UserId id) const
{
    const Member *applicant = member(id);
    return applicant && applicant->waitsForYes() ? applicant->applied : 0;
}

// Searches from the back, so the records must stay in the order in which the hands ended.
Milliseconds RoomState::lastPlayedBy(UserId id) const
{
    for (const HandRecord &hand : records | std::views::reverse) {
        if (hand.find(id))
            return hand.endedAt;
    }
    return 0ms;
}

// Those who applied at the same moment keep the order of members.
std::vector<UserId> RoomState::applicants() const
{
    std::multimap<Milliseconds, UserId> waiting;
    for (const Member &member : members) {
        if (member.waitsForYes())
            waiting.emplace(member.appliedAt, member.id);
    }
    const auto ids = std::views::values(waiting);
    return {ids.begin(), ids.end()};
}

} // namespace hall
