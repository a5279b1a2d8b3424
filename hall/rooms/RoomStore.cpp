/*
 * Turns each room into a JSON object and back, and keeps it in the data folder under a name of its
 * own, beside an index that lists the room numbers. Loading starts from the index, reads the rooms
 * it names and drops finished ones that left no trace; saving writes the room and touches the
 * index only for a new number. The writing and reading functions come in pairs that must agree on
 * their keys. m_numbers mirrors the index, so loadAll() has to run before the first save(), or the
 * index would be rewritten without the older rooms.
 */
#include "hall/rooms/RoomStore.h"

#include "hall/JsonLists.h"

#include <QJsonArray>

namespace hall {
namespace {

constexpr auto indexName = "rooms";

// Room 123456 is stored as "room-123456", which can't collide with the index name.
QString storedNameOf(RoomNumber number)
{
    return QString("room-%1").arg(number);
}

QJsonObject termsToJson(const RoomTerms &terms)
{
    // The duration is written as a plain count of minutes, and the cast settles on the 64-bit
    // constructor of QJsonValue.
    return {{"name", terms.name},
            {"ante", terms.ante},
            {"minutes", qint64(terms.duration.count())},
            {"minBuyIn", terms.minBuyIn},
            {"maxBuyIn", terms.maxBuyIn},
            {"roundLimit", terms.roundLimit},
            {"checksLocation", terms.checksLocation},
            {"capacity", terms.capacity}};
}

RoomTerms termsFromJson(const QJsonValue &json)
{
    // A missing key gives zero, false or an empty text, not the default in RoomTerms: without
    // "capacity" a room would hold 0 people, not 20. A new term therefore needs its default
    // spelled out here if older rooms are to load well.
    return {.name = json["name"].toString(),
            .ante = json["ante"].toInteger(),
            .duration = std::chrono::minutes(json["minutes"].toInteger()),
            .minBuyIn = json["minBuyIn"].toInteger(),
            .maxBuyIn = json["maxBuyIn"].toInteger(),
            .roundLimit = json["roundLimit"].toInt(),
            .checksLocation = json["checksLocation"].toBool(),
            .capacity = json["capacity"].toInt()};
}

QJsonObject memberToJson(const Member &member)
{
    return {{"id", qint64(member.id)},
            {"seat", member.seat},
            {"playsByItself", member.playsByItself},
            {"hasVoidHand", member.hasVoidHand || member.isDealtIn}, // a running hand isn't kept
            {"applied", member.applied},
            {"isPromised", member.isPromised}};
}

Member memberFromJson(const QJsonValue &json)
{
    // What isn't stored, such as followsAutomatically, comes back at its default.
    return {.id = UserId(json["id"].toInteger()),
            .seat = json["seat"].toInt(),
            .playsByItself = json["playsByItself"].toBool(),
            .hasVoidHand = json["hasVoidHand"].toBool(),
            .applied = json["applied"].toInteger(),
            .isPromised = json["isPromised"].toBool()};
}

QJsonObject purseToJson(const std::pair<const UserId, Purse> &entry)
{
    const auto &[id, purse] = entry;
    return {{"id", qint64(id)}, {"broughtIn", purse.broughtIn}, {"takenOut", purse.takenOut}, {"chips", purse.chips}};
}

std::pair<UserId, Purse> purseFromJson(const QJsonValue &json)
{
    // The purse is filled by position, so these three values must keep the order of its members.
    return {UserId(json["id"].toInteger()),
            {json["broughtIn"].toInteger(), json["takenOut"].toInteger(), json["chips"].toInteger()}};
}

QJsonObject contenderToJson(const Contender &contender)
{
    // Only what the record of a finished hand shows is kept; hasLooked, isIn and chips are left
    // out.
    return {{"id", qint64(contender.id)}, {"seat", contender.seat},   {"cards", numbersOf(contender.cards)},
            {"putIn", contender.putIn},   {"taken", contender.taken}, {"isShown", contender.isShown}};
}

Contender contenderFromJson(const QJsonValue &json)
{
    const QJsonValue cards = json["cards"];
    return {.id = UserId(json["id"].toInteger()),
            .seat = json["seat"].toInt(),
            .cards = {cards[0].toInt(), cards[1].toInt(), cards[2].toInt()},
            .putIn = json["putIn"].toInteger(),
            .taken = json["taken"].toInteger(),
            .isShown = json["isShown"].toBool()};
}

QJsonObject recordToJson(const HandRecord &record)
{
    return {{"endedAt", qint64(record.endedAt.count())}, {"contenders", arrayOf(record.contenders, contenderToJson)}};
}

HandRecord recordFromJson(const QJsonValue &json)
{
    HandRecord record{.endedAt = Milliseconds(json["endedAt"].toInteger())};
    std::ranges::transform(json["contenders"].toArray(), std::back_inserter(record.contenders), contenderFromJson);
    return record;
}

QJsonObject roomToJson(const RoomState &room)
{
    // The number isn't in the object, since the name of the entry carries it. Of the club only the
    // id is written; Rooms::add() looks up the club itself again.
    return {{"terms", termsToJson(room.terms)},
            {"creator", qint64(room.creator)},
            {"club", room.clubId},
            {"openedAt", qint64(room.openedAt.count())},
            {"startedAt", qint64(room.startedAt.count())},
            {"isStarted", room.isStarted},
            {"isPaused", room.isPaused},
            {"isOver", room.isOver},
            {"endsAt", qint64(room.endsAt.count())},
            {"banker", room.banker},
            {"members", arrayOf(room.members, memberToJson)},
            {"visitors", numbersOf(room.visitors)},
            {"purses", arrayOf(room.purses, purseToJson)},
            {"records", arrayOf(room.records, recordToJson)}};
}

RoomState roomFromJson(RoomNumber number, const QJsonObject &json)
{
    // Without "isOver" a room counts as finished. An empty object thus becomes a finished room
    // without visitors or records, which loadAll() throws away.
    RoomState room{.number = number,
                   .terms = termsFromJson(json["terms"]),
                   .creator = UserId(json["creator"].toInteger()),
                   .clubId = json["club"].toInteger(),
                   .openedAt = Milliseconds(json["openedAt"].toInteger()),
                   .startedAt = Milliseconds(json["startedAt"].toInteger()),
                   .isStarted = json["isStarted"].toBool(),
                   .isPaused = json["isPaused"].toBool(),
                   .isOver = json["isOver"].toBool(true),
                   .endsAt = Milliseconds(json["endsAt"].toInteger()),
                   .banker = json["banker"].toInt()};
    std::ranges::transform(json["members"].toArray(), std::back_inserter(room.members), memberFromJson);
    std::ranges::transform(json["purses"].toArray(), std::inserter(room.purses, room.purses.end()), purseFromJson);
    std::ranges::transform(json["records"].toArray(), std::back_inserter(room.records), recordFromJson);
    for (const QJsonValue &visitor : json["visitors"].toArray())
        room.visitors.insert(UserId(visitor.toInteger()));
    return room;
}

} // namespace

std::vector<RoomState> RoomStore::loadAll()
{
    std::vector<RoomState> rooms;
    for (const QJsonValue &entry : m_data.load(indexName).value("numbers").toArray()) {
        const RoomNumber number = entry.toInteger();
        RoomState room = roomFromJson(number, m_data.load(storedNameOf(number)));
        // All three must hold: an unfinished room stays even if nobody has entered it, and a
        // finished one stays for a single visitor or record.
        if (room.isOver && room.visitors.empty() && room.records.empty()) {
            m_data.remove(storedNameOf(number));
            continue;
        }
        // Dropped rooms don't get this far, so the index written below forgets them.
        m_numbers.insert(number);
        rooms.push_back(std::move(room));
    }
    saveIndex();
    return rooms;
}

void RoomStore::save(const RoomState &room)
{
    // Leaves m_numbers alone too, so it holds only numbers that have an entry.
    if (!m_data.keepsAnything())
        return;
    // The room goes before the index, so that the index doesn't name a room that has yet to be
    // written.
    m_data.save(storedNameOf(room.number), roomToJson(room));
    // True only at the first save of a number; later saves write just the room.
    if (m_numbers.insert(room.number).second)
        saveIndex();
}

void RoomStore::saveIndex()
{
    m_data.save(indexName, {{"numbers", numbersOf(m_numbers)}});
}

} // namespace hall
