#pragma once

#include "hall/rooms/Room.h"
#include "hall/rooms/RoomStore.h"

namespace hall {

class BotCrew;
class RoomDoor;
class TableRequests;

/// All rooms of the hall, and the levers that tests pull on them. A room that has ended stays for its records, so a
/// reference to a room is good as long as this object.
class Rooms : public QObject {
    Q_OBJECT

public:
    Rooms(Switchboard &switchboard, Accounts &accounts, Notices &notices, ClubBook &clubs, DataFolder &data,
          int botsPerRoom);
    ~Rooms() override;

    /// Nobody is in it yet, not even its creator.
    Room &open(UserId creator, const RoomTerms &terms = {}, ClubId club = 0);
    /// A room that ended at that time, after so many hands of these players. No gold moves.
    Room &addPast(const std::vector<UserId> &players, Milliseconds endedAt, int hands, const RoomTerms &terms = {},
                  ClubId club = 0);
    Room *find(RoomNumber number) const;
    Room *roomOf(UserId id) const;
    /// Those that haven't ended, by number.
    std::vector<Room *> openRooms() const;
    std::vector<Room *> allRooms() const;

    /// The result code that enter() would give, but for the check of his location.
    int mayEnter(UserId id, RoomNumber number) const;
    bool isTooClose(UserId id, const Room &room) const;
    /// Returns a result code. Nothing is sent: see Room::welcome().
    int enter(UserId id, RoomNumber number);
    /// Takes in a bot that is in no room, to play by itself.
    UserId admitBot(Room &room);

    void setPace(const Pace &pace) { m_services.pace = pace; }
    /// From now on the hall does at its tables only what every server must. Of what NeededFields lists it fills in no
    /// more, and sends no rules, pause or applications with a snapshot, no rules after a look, no echo of a yes, and no
    /// yes without asking. Where it has a choice, it makes another: the echo of a sit-down precedes its answer, it
    /// calls for chips before the settlement, tells only the others of a pause, and says that a hand is settled until
    /// the next may begin.
    void leaveOutExtras() { m_services.isPlain = true; }
    /// Makes shuffles, room numbers and the bots' play repeatable.
    void seed(quint32 seed) { m_services.random = QRandomGenerator(seed); }
    /// For the next hand that any room deals.
    void giveNextDeal(Deal deal) { m_services.nextDeal = std::move(deal); }
    void setPosition(UserId id, std::optional<Account::Position> position);
    /// So many bots join a person who sits down in a room of a person or a club.
    void setBotsPerRoom(int count) { m_botsPerRoom = count; }
    int botsPerRoom() const { return m_botsPerRoom; }
    /// A new bot that does only what a test makes it do through Room: it enters, and takes a seat and chips if given.
    UserId addScriptedBot(Room &room, Seat seat = noSeat, Chips chips = 0);

signals:
    void opened(hall::Room &room);

private:
    RoomNumber freeNumber();
    Room &add(RoomState state);
    bool knowsEverybodyIn(const RoomState &state) const;
    UserId newBotWith(Chips gold);

    RoomServices m_services;
    RoomStore m_store;
    int m_botsPerRoom;
    std::set<UserId> m_bots; ///< those that have played by themselves
    std::map<RoomNumber, std::unique_ptr<Room>> m_rooms;
    std::vector<std::unique_ptr<BotCrew>> m_crews;
    std::unique_ptr<RoomDoor> m_door;
    std::unique_ptr<TableRequests> m_tableRequests;
};

} // namespace hall
