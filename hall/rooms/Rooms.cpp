/*
 * Owns the rooms, keyed by number, and decides who gets into them. Stored, newly opened and
 * made-up past rooms all pass through add(), which finds the club and gives an unfinished room its
 * crew of bots. People enter through mayEnter() and the check of distance before Room::admit()
 * takes them in, while bots that play by themselves are picked or created by admitBot(). Ended
 * rooms stay in the map, so their numbers remain taken and references to them hold.
 */
#include "hall/rooms/Rooms.h"

#include "hall/clubs/ClubBook.h"
#include "hall/rooms/BotCrew.h"
#include "hall/rooms/Career.h"
#include "hall/rooms/Distances.h"
#include "hall/rooms/RoomDoor.h"
#include "hall/rooms/TableRequests.h"
#include "hall/web/WebPaths.h"
#include "protocol/MsgResult.h"

using namespace MsgResult;

namespace hall {
namespace {

constexpr RoomNumber firstRoomNumber = 100'000;
constexpr RoomNumber lastRoomNumber = 999'999;

} // namespace

Rooms::Rooms(Switchboard &switchboard, Accounts &accounts, Notices &notices, ClubBook &clubs, DataFolder &data,
             int botsPerRoom)
    : m_services{switchboard, accounts, notices, clubs}, m_store(data), m_botsPerRoom(botsPerRoom),
      m_door(std::make_unique<RoomDoor>(*this, m_services)),
      m_tableRequests(std::make_unique<TableRequests>(*this, m_services))
{
    serveCareer(*this, m_services);
    // The check captures this object, so the destructor has to take it back.
    switchboard.setRoomCheck([this](UserId id) { return roomOf(id) != nullptr; });
    // Bots that already have accounts are offered to admitBot() before it creates new ones.
    for (const UserId id : accounts.ids()) {
        if (m_services.account(id).isBot())
            m_bots.insert(id);
    }
    for (RoomState &state : m_store.loadAll()) {
        // Win rates are built up again from the records. This must come before the state is moved
        // from or replaced below, so hands count even if their room can't be restored.
        for (const HandRecord &record : state.records)
            m_services.winRates.count(record);
        // A room with unknown people is replaced by an empty, finished one, which keeps the number
        // from being given out again.
        add(knowsEverybodyIn(state) ? std::move(state) : RoomState{.number = state.number, .isOver = true});
    }
}

Rooms::~Rooms()
{
    m_services.switchboard.setRoomCheck({});
}

Room &Rooms::open(UserId creator, const RoomTerms &terms, ClubId club)
{
    const Milliseconds now = Clock::sinceEpoch();
    // Until something changes it, the end is the time allowed for starting, not the duration in
    // the terms.
    Room &room = add({.number = freeNumber(),
                      .terms = terms,
                      .creator = creator,
                      .clubId = club,
                      .openedAt = now,
                      .endsAt = now + timeToStart});
    // Sent after add(), so that listeners can already find the room by its number.
    emit opened(room);
    return room;
}

Room &Rooms::addPast(const std::vector<UserId> &players, Milliseconds endedAt, int hands, const RoomTerms &terms,
                     ClubId club)
{
    // There must be at least one player, as the first becomes the creator. Hands are a minute
    // apart and the last falls on the end: three hands ending at 12:00 are dated 11:58, 11:59 and
    // 12:00, and the room started at 11:57.
    RoomState state{.number = freeNumber(),
                    .terms = terms,
                    .creator = players.front(),
                    .clubId = club,
                    .startedAt = endedAt - hands * 1min,
                    .isOver = true,
                    .endsAt = endedAt};
    // Everybody begins with equal sums in and out; the score of each hand then moves the second.
    for (const UserId id : players)
        state.purses[id] = {.broughtIn = terms.maxBuyIn, .takenOut = terms.maxBuyIn};
    for (int left = hands - 1; left >= 0; --left) {
        HandRecord &hand = state.records.emplace_back(endedAt - left * 1min);
        const std::vector<Card> deck = shuffledDeck(m_services.random);
        std::vector<ThreeCards> dealt;
        // One iterator runs on through the deck for all players, so no card is dealt twice: the
        // first gets cards 1 to 3, the second 4 to 6.
        for (auto card = deck.begin(); const UserId id : players) {
            // Braces evaluate from left to right, which keeps the three steps of the iterator in
            // order.
            dealt.push_back({*card++, *card++, *card++});
            hand.contenders.push_back({.id = id,
                                       .seat = Seat(dealt.size()),
                                       .cards = dealt.back(),
                                       .putIn = terms.ante * m_services.draw(1, 4)});
        }
        // The index from bestOf() refers to the dealt cards, which were added in step with the
        // contenders. If several are best, the first takes the whole pot.
        Contender &winner = hand.contenders[bestOf(dealt).front()];
        // Needs the bets of all contenders, so it can't move into the loop above.
        winner.taken = hand.pot();
        winner.isShown = true;
        for (const Contender &contender : hand.contenders)
            state.purses[contender.id].takenOut += contender.score();
        m_services.winRates.count(hand);
    }
    // Must precede add(), which moves the state away.
    m_store.save(state);
    return add(std::move(state));
}

RoomNumber Rooms::freeNumber()
{
    RoomNumber number = 0;
    do
        number = m_services.draw(firstRoomNumber, lastRoomNumber);
    while (m_rooms.contains(number));
    return number;
}

Room *Rooms::find(RoomNumber number) const
{
    const auto found = m_rooms.find(number);
    return found == m_rooms.end() ? nullptr : found->second.get();
}

Room *Rooms::roomOf(UserId id) const
{
    // Relies on a person being in one room at a time, which mayEnter() sees to for those who come
    // through enter().
    const auto found =
        std::ranges::find_if(m_rooms, [id](const auto &entry) { return entry.second->state().member(id) != nullptr; });
    return found == m_rooms.end() ? nullptr : found->second.get();
}

std::vector<Room *> Rooms::openRooms() const
{
    std::vector<Room *> rooms = allRooms();
    std::erase_if(rooms, [](const Room *room) { return room->state().isOver; });
    return rooms;
}

std::vector<Room *> Rooms::allRooms() const
{
    std::vector<Room *> rooms;
    for (const auto &[number, room] : m_rooms)
        rooms.push_back(room.get());
    return rooms;
}

int Rooms::mayEnter(UserId id, RoomNumber number) const
{
    const Room *room = find(number);
    if (!room)
        return VIP_TABLE_NOT_FOUND;
    if (room->state().isOver)
        return VIP_TABLE_IS_GAME_OVER;
    // Comes before the checks of club and capacity, so a member may return to a full room. With a
    // capacity of 20 and 20 members, those 20 still get a yes and a newcomer is told that it is
    // full.
    if (const Room *current = roomOf(id))
        return current == room ? CMD_EXE_OK : IS_PLAYING_CAN_NOT_ENTER_ROOM;
    // Bots needn't belong to the club.
    if (room->state().club && !room->state().club->has(id) && !m_services.account(id).isBot())
        return VIP_TABLE_NOT_JOIN;
    return std::ssize(room->state().members) < room->state().terms.capacity ? CMD_EXE_OK : VIP_TABLE_IS_FULL;
}

bool Rooms::isTooClose(UserId id, const Room &room) const
{
    const RoomState &state = room.state();
    // Somebody who is already in isn't measured again when he returns.
    return state.terms.checksLocation && !state.member(id) && isCloseToSomebodyIn(state, id, m_services.accounts);
}

int Rooms::enter(UserId id, RoomNumber number)
{
    if (const int result = mayEnter(id, number); result != CMD_EXE_OK)
        return result;
    Room &room = *find(number);
    if (isTooClose(id, room))
        return CMD_EXE_FAILED;
    // Also reached by a member who returns, so admitting him twice must do no harm.
    room.admit(id, false);
    return CMD_EXE_OK;
}

UserId Rooms::admitBot(Room &room)
{
    const Chips needed = room.state().terms.maxBuyIn;
    std::set<QString> faces;
    for (const Member &member : room.state().members)
        faces.insert(m_services.account(member.id).head);
    // If every face were taken, no bot could fit and the search below wouldn't end.
    if (faces.size() >= WebPaths::headCount)
        faces.clear(); // among so many onlookers any will do
    const auto fitsIn = [&](UserId bot) {
        const Account &account = m_services.account(bot);
        return !roomOf(bot) && account.gold >= needed && !faces.contains(account.head);
    };
    auto found = std::ranges::find_if(m_bots, fitsIn);
    // A new bot has gold enough and is in no room, so only its face can rule it out. Those that
    // don't fit stay in the set for other rooms.
    for (; found == m_bots.end(); found = std::ranges::find_if(m_bots, fitsIn))
        m_bots.insert(newBotWith(needed)); // soon one has another face
    const UserId id = *found;
    // Done before he is admitted, so that he has a position from the moment he is in the room.
    if (!m_services.account(id).position)
        setPosition(id, homeOfBot(id));
    room.admit(id, true);
    return id;
}

void Rooms::setPosition(UserId id, std::optional<Account::Position> position)
{
    m_services.accounts.change(id, [&](Account &account) { account.position = position; });
}

UserId Rooms::addScriptedBot(Room &room, Seat seat, Chips chips)
{
    // Isn't added to m_bots, so admitBot() won't pick it for another room.
    const UserId id = newBotWith(chips);
    enter(id, room.number());
    if (seat != noSeat)
        room.sit(id, seat);
    if (chips > 0)
        room.grantChips(id, chips);
    return id;
}

Room &Rooms::add(RoomState state)
{
    // Read first, because the state is moved from below.
    const RoomNumber number = state.number;
    // The store keeps only the id, so the club is looked up again each time.
    state.club = m_services.clubs.find(state.clubId);
    // The number must be free: emplace() would keep a room that already has it and drop the new
    // one.
    Room &room = *m_rooms.emplace(number, std::make_unique<Room>(std::move(state), m_services, m_store)).first->second;
    if (!room.state().isOver)
        m_crews.push_back(std::make_unique<BotCrew>(room, *this, m_services));
    return room;
}

/// False if the accounts were lost and the room wasn't.
bool Rooms::knowsEverybodyIn(const RoomState &state) const
{
    const auto isKnown = [this](UserId id) { return m_services.accounts.find(id) != nullptr; };
    return isKnown(state.creator) && std::ranges::all_of(state.visitors, isKnown);
}

UserId Rooms::newBotWith(Chips gold)
{
    const Account &bot = m_services.accounts.createBot();
    // Only the difference is added: a bot with 400 that needs 1000 gets 600, and a richer one
    // keeps what it has.
    if (bot.gold < gold)
        m_services.accounts.addGold(bot.id, gold - bot.gold);
    return bot.id;
}

} // namespace hall
