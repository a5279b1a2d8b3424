#include "hall/rooms/Rooms.h"

#include "hall/rooms/BotCrew.h"
#include "hall/rooms/Distances.h"
#include "hall/rooms/RoomDoor.h"
#include "hall/rooms/TableRequests.h"
#include "protocol/MsgResult.h"

using namespace MsgResult;

namespace hall {
namespace {

constexpr RoomNumber firstRoomNumber = 100'000;
constexpr RoomNumber lastRoomNumber = 999'999;
constexpr Milliseconds timeToStart = 1h;

} // namespace

Rooms::Rooms(Switchboard &switchboard, Accounts &accounts, Notices &notices, DataFolder &data, int botsPerRoom)
    : m_services{switchboard, accounts, notices}, m_store(data), m_botsPerRoom(botsPerRoom),
      m_door(std::make_unique<RoomDoor>(*this, m_services)),
      m_tableRequests(std::make_unique<TableRequests>(*this, m_services))
{
    switchboard.setRoomCheck([this](UserId id) { return roomOf(id) != nullptr; });
    for (const UserId id : accounts.ids()) {
        if (m_services.account(id).isBot())
            m_bots.insert(id);
    }
    for (RoomState &state : m_store.loadAll()) {
        for (const HandRecord &record : state.records)
            m_services.winRates.count(record);
        add(knowsEverybodyIn(state) ? std::move(state) : RoomState{.number = state.number, .isOver = true});
    }
}

Rooms::~Rooms()
{
    m_services.switchboard.setRoomCheck({});
}

Room &Rooms::open(UserId creator, const RoomTerms &terms)
{
    RoomNumber number = 0;
    do
        number = m_services.draw(firstRoomNumber, lastRoomNumber);
    while (m_rooms.contains(number));
    return add({.number = number, .terms = terms, .creator = creator, .endsAt = Clock::sinceEpoch() + timeToStart});
}

Room *Rooms::find(RoomNumber number) const
{
    const auto found = m_rooms.find(number);
    return found == m_rooms.end() ? nullptr : found->second.get();
}

Room *Rooms::roomOf(UserId id) const
{
    const auto found =
        std::ranges::find_if(m_rooms, [id](const auto &entry) { return entry.second->state().member(id) != nullptr; });
    return found == m_rooms.end() ? nullptr : found->second.get();
}

std::vector<Room *> Rooms::openRooms() const
{
    std::vector<Room *> rooms;
    for (const auto &[number, room] : m_rooms) {
        if (!room->state().isOver)
            rooms.push_back(room.get());
    }
    return rooms;
}

int Rooms::mayEnter(UserId id, RoomNumber number) const
{
    const Room *room = find(number);
    if (!room)
        return VIP_TABLE_NOT_FOUND;
    if (room->state().isOver)
        return VIP_TABLE_IS_GAME_OVER;
    if (const Room *current = roomOf(id))
        return current == room ? CMD_EXE_OK : IS_PLAYING_CAN_NOT_ENTER_ROOM;
    return std::ssize(room->state().members) < room->state().terms.capacity ? CMD_EXE_OK : VIP_TABLE_IS_FULL;
}

bool Rooms::isTooClose(UserId id, const Room &room) const
{
    const RoomState &state = room.state();
    return state.terms.checksLocation && !state.member(id) && isCloseToSomebodyIn(state, id, m_services.accounts);
}

int Rooms::enter(UserId id, RoomNumber number)
{
    if (const int result = mayEnter(id, number); result != CMD_EXE_OK)
        return result;
    Room &room = *find(number);
    if (isTooClose(id, room))
        return CMD_EXE_FAILED;
    room.admit(id, false);
    return CMD_EXE_OK;
}

UserId Rooms::admitBot(Room &room)
{
    const Chips needed = room.state().terms.maxBuyIn;
    const auto idle = std::ranges::find_if(
        m_bots, [&](UserId bot) { return !roomOf(bot) && m_services.account(bot).gold >= needed; });
    const UserId id = idle != m_bots.end() ? *idle : *m_bots.insert(newBotWith(needed)).first;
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
    const RoomNumber number = state.number;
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
    if (bot.gold < gold)
        m_services.accounts.addGold(bot.id, gold - bot.gold);
    return bot.id;
}

} // namespace hall
