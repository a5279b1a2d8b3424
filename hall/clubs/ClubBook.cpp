/*
 * Holds the clubs in memory and stores each one as a JSON object of its own. The constructor reads
 * them back by counting ids up from 1, so the ids must have no gaps. A dismissed club therefore
 * stays in the map with owner 0, and find() and all() pass over it. They hand out pointers to the
 * live clubs, and a change lasts beyond this run only if save() is called after it.
 */
#include "hall/clubs/ClubBook.h"

#include "hall/JsonLists.h"

namespace hall {

namespace {

QString storedNameOf(ClubId id)
{
    return QString("club-%1").arg(id);
}

// Members, applications and log entries are rows of numbers, in the order of their fields.
QJsonArray row(std::initializer_list<qint64> numbers)
{
    return numbersOf(numbers);
}

// fromJson() reads the rows by position, so the order of numbers here is the file format. States
// and events are stored as their enum values, which must not be renumbered either.
QJsonObject toJson(const Club &club)
{
    const auto member = [](const std::pair<const UserId, Membership> &entry) {
        const Membership &one = entry.second;
        return row({entry.first, one.joinedAt.count(), one.newApplications, one.newRecords, one.newLogEntries});
    };
    const auto application = [](const Application &one) {
        return row({one.id, one.applicant, one.madeAt.count(), one.room, one.chips, one.state, one.decidedAt.count()});
    };
    const auto entry = [](const LogEntry &one) {
        return row({one.event, one.player, one.at.count(), one.by, one.chips});
    };
    return {{"name", club.terms.name},
            {"summary", club.terms.summary},
            {"icon", club.terms.icon},
            {"managersCreate", club.terms.managersCreate},
            {"managersStart", club.terms.managersStart},
            {"isListed", club.terms.isListed},
            {"owner", qint64(club.owner)},
            {"managers", numbersOf(club.managers)},
            {"members", arrayOf(club.members, member)},
            {"applications", arrayOf(club.applications, application)},
            {"log", arrayOf(club.log, entry)},
            {"isSample", club.isSample},
            {"invited", numbersOf(club.invited)}};
}

Club fromJson(ClubId id, const QJsonObject &json)
{
    const auto user = [](const QJsonValue &value) { return UserId(value.toInteger()); };
    const auto time = [](const QJsonValue &value) { return Seconds(value.toInteger()); };
    // A missing key doesn't fall back on the defaults in ClubTerms: without "isListed" the club
    // reads as unlisted, and without "icon" the icon is empty.
    Club club{.id = id,
              .terms = {json["name"].toString(), json["summary"].toString(), json["icon"].toString(),
                        json["managersCreate"].toBool(), json["managersStart"].toBool(), json["isListed"].toBool()},
              .owner = user(json["owner"]),
              .isSample = json["isSample"].toBool()};
    for (const QJsonValue &one : json["managers"].toArray())
        club.managers.insert(user(one));
    for (const QJsonValue &one : json["invited"].toArray())
        club.invited.insert(user(one));
    // The row [7, 1000, 2, 0, 1] is player 7, joined at second 1000, with two new applications, no
    // new records and one new log entry. Numbers missing at the end read as 0.
    for (const QJsonValue &one : json["members"].toArray())
        club.members[user(one[0])] = {time(one[1]), one[2].toInt(), one[3].toInt(), one[4].toInt()};
    for (const QJsonValue &one : json["applications"].toArray()) {
        club.applications.push_back({one[0].toInteger(), user(one[1]), time(one[2]), one[3].toInteger(),
                                     one[4].toInteger(), Application::State(one[5].toInt()), time(one[6])});
    }
    for (const QJsonValue &one : json["log"].toArray())
        club.log.push_back(
            {LogEntry::Event(one[0].toInt()), user(one[1]), time(one[2]), user(one[3]), one[4].toInteger()});
    return club;
}

} // namespace

ClubBook::ClubBook(DataFolder &data) : m_data(data)
{
    for (ClubId id = 1;; ++id) {
        const QJsonObject stored = data.load(storedNameOf(id));
        // The first id with nothing stored ends the search; clubs behind a gap would not be
        // loaded.
        if (stored.isEmpty())
            break;
        m_clubs[id] = fromJson(id, stored);
    }
}

Club &ClubBook::add(UserId owner, const ClubTerms &terms)
{
    // Free because clubs are never erased: with three in the map, dismissed ones included, the
    // next gets 4.
    const ClubId id = std::ssize(m_clubs) + 1;
    // The owner is a member from the start. Later additions to the std::map don't move this club,
    // so the returned reference holds.
    Club &club = m_clubs[id] = {.id = id, .terms = terms, .owner = owner, .members = {{owner, {secondsNow()}}}};
    save(club);
    return club;
}

Club *ClubBook::find(ClubId id)
{
    const auto found = m_clubs.find(id);
    return found == m_clubs.end() || found->second.owner == 0 ? nullptr : &found->second;
}

std::vector<Club *> ClubBook::all()
{
    std::vector<Club *> clubs;
    // The map is sorted by id, and ids rise with each founding.
    for (auto &[id, club] : m_clubs) {
        if (club.owner != 0)
            clubs.push_back(&club);
    }
    return clubs;
}

void ClubBook::save(const Club &club)
{
    if (m_data.keepsAnything())
        m_data.save(storedNameOf(club.id), toJson(club));
}

} // namespace hall
