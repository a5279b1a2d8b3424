/*
 * Carries out what happens in clubs: checks rights, changes the Club, saves it in the book and has
 * ClubNews tell those concerned. Log entries and applications pass through note() and
 * addApplication() into raise(), which counts them as new for the managers, saves and pushes the
 * counts. Club rooms are followed by signals: review() compares a room with the row last told, and
 * reviewBuyIns() matches the club's applications with those the room holds. Since raise() saves,
 * changes to members or managers are made before it is called.
 */
#include "hall/clubs/Clubs.h"

#include "hall/clubs/ClubNews.h"
#include "hall/rooms/Rooms.h"

using namespace ClubResult;

namespace hall {

namespace {

// A name of blanks alone is refused. Lengths are counted in code points, not in UTF-16 units, so
// an emoji outside the basic plane counts as one and not as two.
bool willDo(const ClubTerms &terms)
{
    constexpr int longestName = 21;
    constexpr int longestSummary = 500;
    return !terms.name.trimmed().isEmpty() && terms.name.toUcs4().size() <= longestName
           && terms.summary.toUcs4().size() <= longestSummary;
}

/// To one who begins to manage the club, all that waits is new.
void showWaitingTo(Club &club, UserId manager)
{
    // The callers have made sure that he is a member; otherwise operator[] would add him here.
    club.members[manager].newApplications = int(club.applications.size());
}

} // namespace

Clubs::Clubs(Switchboard &switchboard, const Accounts &accounts, ClubBook &book, Rooms &rooms, DataFolder &data)
    : m_book(book), m_rooms(rooms), m_news(std::make_unique<ClubNews>(switchboard, accounts, rooms, data))
{
    connect(&switchboard, &Switchboard::playerOnline, this, &Clubs::onPresenceChanged);
    connect(&switchboard, &Switchboard::playerOffline, this, &Clubs::onPresenceChanged);
    connect(&rooms, &Rooms::opened, this, &Clubs::follow);
    // Rooms that were open before this object existed sent their signal to nobody, so they are
    // taken up by hand.
    for (Room *room : rooms.openRooms())
        follow(*room);
}

// Defined here because the unique_ptr needs the whole ClubNews, which the header only declares.
Clubs::~Clubs() = default;

Club *Clubs::found(UserId owner, const ClubTerms &terms)
{
    if (!willDo(terms))
        return nullptr;
    Club &club = m_book.add(owner, terms);
    emit founded(club);
    return &club;
}

int Clubs::update(Club &club, UserId by, const ClubTerms &terms)
{
    if (by != club.owner)
        return NotAllowed;
    if (!willDo(terms))
        return BadName;
    // The old terms are kept to find out who must hear of the change. Name and summary concern all
    // members; if only something else differs, just the managers are told.
    const ClubTerms before = std::exchange(club.terms, terms);
    m_book.save(club);
    const bool allSeeIt = before.name != terms.name || before.summary != terms.summary;
    for (const auto &[id, membership] : club.members) {
        if (allSeeIt || club.isManager(id))
            m_news->tellEvent(id, allSeeIt ? ClubEvent::Changed : ClubEvent::SwitchChanged, club);
    }
    return Updated;
}

int Clubs::apply(Club &club, UserId applicant)
{
    // Room 0 stands for an application to the club itself. One who waits for chips at a table is
    // not held up by that.
    if (club.has(applicant) || club.waiting(applicant, 0))
        return AppliedBefore;
    emit applied(club, addApplication(club, {.applicant = applicant}));
    return Applied;
}

// Answers an application of either kind. One for chips is passed to its room, which reports back
// to onBuyInAnswered(); one for membership is settled here.
int Clubs::decide(Club &club, UserId by, qint64 applicationId, bool passed)
{
    if (!club.isManager(by))
        return MayNotDecide;
    const auto application = std::ranges::find(club.applications, applicationId, &Application::id);
    if (application == club.applications.end() || application->state == Application::Lapsed)
        return Lapsed;
    if (!application->isWaiting())
        return DealtWith;

    const UserId applicant = application->applicant;
    if (Room *room = m_rooms.find(application->room)) {
        // The list may lag behind the room, as review() is queued. If the room no longer holds the
        // application, the list is brought up to date at once and nobody gets chips.
        if (!room->appliedFor(applicant)) {
            reviewBuyIns(club, *room);
            return Lapsed;
        }
        room->answerBuyIn(by, applicant, passed);
    } else {
        application->decide(passed ? Application::Passed : Application::Ignored);
        if (passed) {
            // If he has been admitted while he waited, try_emplace keeps his membership with its
            // date and counters.
            club.members.try_emplace(applicant, Membership{secondsNow()});
            m_news->tellEvent(applicant, ClubEvent::Accepted, club);
            m_news->memberChanged(club, applicant);
            note(club, {.event = LogEntry::Joined, .player = applicant, .by = by});
        }
        m_book.save(club);
        m_news->counts(club);
    }
    return passed ? Passed : Ignored;
}

// Leaves no entry in the log and sends no event. One who is a member already keeps his membership.
void Clubs::admit(Club &club, UserId player)
{
    club.members.try_emplace(player, Membership{secondsNow()});
    m_book.save(club);
    m_news->memberChanged(club, player);
}

int Clubs::leave(Club &club, UserId by)
{
    // The owner can't leave, or the club would have none; he must hand it over or dismiss it.
    if (!club.has(by) || by == club.owner)
        return NotAllowed;
    drop(club, by, LogEntry::Left);
    return Left;
}

int Clubs::remove(Club &club, UserId by, UserId member)
{
    if (!club.isManager(by))
        return MayNotRemove;
    // Managers may remove plain members, but only the owner may remove a manager, and nobody the
    // owner.
    if (!club.has(member) || member == club.owner || (club.isManager(member) && by != club.owner))
        return NotAllowed;
    drop(club, member, LogEntry::Removed);
    m_news->tellEvent(member, ClubEvent::Removed, club);
    return Removed;
}

int Clubs::setManager(Club &club, UserId by, UserId member, bool isManager)
{
    if (by != club.owner || !club.has(member) || member == club.owner)
        return NotAllowed;
    // Nothing to change is a success, without a second log entry or message.
    if (club.isManager(member) == isManager)
        return ManagerChanged;
    if (isManager) {
        club.managers.insert(member);
        showWaitingTo(club, member);
    } else {
        club.managers.erase(member);
    }
    // Comes after the change, so that a new manager is among those whose counts go up and are
    // pushed, and a former one is not.
    note(club, {.event = isManager ? LogEntry::MadeManager : LogEntry::NoManager, .player = member, .by = by});
    m_news->tellEvent(member, isManager ? ClubEvent::MadeManager : ClubEvent::NoManager, club);
    return ManagerChanged;
}

int Clubs::handOver(Club &club, UserId by, UserId heir)
{
    if (by != club.owner || heir == by || !club.has(heir))
        return NotAllowed;
    // One who managed already has his own count of what he hasn't seen, which must not be reset.
    if (!club.isManager(heir))
        showWaitingTo(club, heir);
    club.owner = heir;
    // The owner is not kept among the managers: setManager() refuses him, and an heir is taken out
    // here. The former owner remains as a plain member.
    club.managers.erase(heir);
    note(club, {.event = LogEntry::MadeOwner, .player = heir, .by = by});
    for (const auto &[id, membership] : club.members)
        m_news->tellEvent(id, ClubEvent::Changed, club);
    return HandedOver;
}

int Clubs::dismiss(Club &club, UserId by)
{
    if (by != club.owner)
        return NotAllowed;
    for (const auto &[id, membership] : club.members) {
        if (id != by)
            m_news->tellEvent(id, ClubEvent::Dismissed, club);
    }
    for (const RoomState *room : m_news->roomsOf(club, false))
        m_rooms.find(room->number)->end();
    // Only the id is left. This must come last, as the loops above need the members and the open
    // rooms, and the messages need the club's terms.
    club = {.id = club.id};
    m_book.save(club);
    return Dismissed;
}

void Clubs::markSeen(Club &club, UserId by, int Membership::*count)
{
    if (!club.isManager(by))
        return;
    club.members[by].*count = 0;
    m_book.save(club);
    m_news->counts(club);
}

void Clubs::follow(Room &room)
{
    if (room.state().clubId == 0)
        return;
    // Queued, so that a review doesn't run in the middle of decide() or drop(). The answer to a
    // buy-in is connected directly below and is therefore marked first; a review that came before
    // it would find the application gone from the room and call it lapsed.
    connect(
        &room, &Room::changed, this, [this, &room] { review(room); }, Qt::QueuedConnection);
    connect(&room, &Room::buyInAnswered, this, [this, &room](UserId by, UserId applicant, Chips chips, bool agreed) {
        onBuyInAnswered(room, by, applicant, chips, agreed);
    });
    review(room);
}

void Clubs::review(const Room &room)
{
    const RoomState &state = room.state();
    Club *club = m_book.find(state.clubId);
    if (!club)
        return;
    reviewBuyIns(*club, room);

    const Row row{state.freeSeats().size(), state.startedAt > 0ms, state.isOver};
    const auto [told, isNew] = m_rows.try_emplace(state.number, row);
    // Other changes in the room don't show in the club's home and end here. That also keeps a
    // finished room whose row is unchanged from counting its records twice.
    if (!isNew && std::exchange(told->second, row) == row)
        return;
    m_news->tableChanged(*club, state);
    // A seat taken, say from five free to four, changes the table but not the number of tables;
    // only an opening or an end does.
    if (isNew || state.isOver)
        m_news->tableCountChanged(*club);
    if (state.isOver && !state.records.empty())
        raise(*club, &Membership::newRecords);
    if (state.isOver)
        emit roomEnded(*club);
}

/// The room keeps the applications for chips; the club lists them too.
void Clubs::reviewBuyIns(Club &club, const Room &room)
{
    for (Application &application : club.applications) {
        if (application.room != room.number() || !application.isWaiting())
            continue;
        // Withdrawn, or for another sum now. If 500 is listed and the room has 800, the 500 lapses
        // here and the loop below lists 800 anew. Adding within this loop would invalidate its
        // iterators.
        if (room.appliedFor(application.applicant) != application.chips) {
            application.decide(Application::Lapsed);
            m_book.save(club);
            m_news->counts(club);
        }
    }
    for (const UserId applicant : room.applicants()) {
        if (!club.waiting(applicant, room.number()))
            addApplication(club, {.applicant = applicant, .room = room.number(), .chips = room.appliedFor(applicant)});
    }
}

void Clubs::onBuyInAnswered(const Room &room, UserId by, UserId applicant, Chips chips, bool agreed)
{
    Club *club = m_book.find(room.state().clubId);
    if (!club)
        return;
    // There may be none yet if the room was quicker than the queued review. The log entry is
    // written all the same, though only for chips that were granted.
    if (Application *application = club->waiting(applicant, room.number()))
        application->decide(agreed ? Application::Passed : Application::Ignored);
    if (agreed)
        note(*club, {.event = LogEntry::BoughtIn, .player = applicant, .by = by, .chips = chips});
    m_book.save(*club);
    m_news->counts(*club);
}

void Clubs::onPresenceChanged(UserId player)
{
    for (const Club *club : m_book.all()) {
        if (club->has(player))
            m_news->memberChanged(*club, player);
    }
}

qint64 Clubs::addApplication(Club &club, Application application)
{
    // Ids are positions counted from 1, so they stay unique only as long as no single application
    // is taken out of the list.
    application.id = std::ssize(club.applications) + 1;
    application.madeAt = secondsNow();
    club.applications.push_back(application);
    raise(club, &Membership::newApplications);
    return application.id;
}

void Clubs::drop(Club &club, UserId member, LogEntry::Event why)
{
    // His open requests for chips are refused in the owner's name while he is still a member. Then
    // he is erased before the news goes out, so that it shows him gone and raise() passes him
    // over.
    for (Room *room : m_rooms.openRooms()) {
        if (room->state().clubId == club.id && room->appliedFor(member))
            room->answerBuyIn(club.owner, member, false);
    }
    club.members.erase(member);
    club.managers.erase(member);
    m_news->memberChanged(club, member);
    note(club, {.event = why, .player = member});
}

void Clubs::note(Club &club, LogEntry entry)
{
    entry.at = secondsNow();
    club.log.push_back(entry);
    // The one who did it needs no notice of it, so his own count stays.
    raise(club, &Membership::newLogEntries, entry.by);
}

/// There is something new for the managers.
void Clubs::raise(Club &club, int Membership::*count, UserId except)
{
    // The condition adds 1 for a manager and 0 for others, so plain members gather no counts.
    for (auto &[id, membership] : club.members)
        membership.*count += club.isManager(id) && id != except;
    m_book.save(club);
    m_news->counts(club);
}

} // namespace hall
