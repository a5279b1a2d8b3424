/*
 * Fills a new hall with bot-run clubs and keeps them lively. On first start make() creates the
 * bots, their clubs and past games; later starts find the clubs in the book and resume them. After
 * that it reacts to signals: newcomers are admitted to the first sample club, ended tables are
 * replaced, applications to sample clubs are passed after a while, and newly founded clubs receive
 * applicants. Members, applications and decisions go through Clubs as for people, except in
 * make(), which writes to the book directly.
 */
#include "hall/clubs/SampleClubs.h"

#include "hall/Later.h"
#include "hall/clubs/ClubNews.h"
#include "hall/clubs/Clubs.h"
#include "hall/rooms/Rooms.h"

#include <numeric>
#include <ranges>
#include <span>

namespace hall {

namespace {

constexpr int crowd = 64; // of the first club; a hall's first person then looks like none of the first bots
constexpr int pastEvenings = 22;
constexpr int applicants = 3;
constexpr Milliseconds timeToThink = 3s;

/// The last one hides from the search.
constexpr const char *clubNames[] = {"Evening Card Circle", "Lotus Lounge",      "Monsoon Aces",      "Chai and Chaal",
                                     "Old Fort Regulars",   "दोस्तों की मेज़",       "Harbour Lights",    "Sunday Blinds",
                                     "Marigold Table",      "Night Train",       "Three Queens",      "Rooftop Round",
                                     "Office Escape",       "Mango Grove",       "The Quiet Corner",  "Lamplighters",
                                     "Cousins United",      "River Bend",        "Pure Sequence",     "Tea Garden",
                                     "Hill Station",        "Side Show Society", "Late Shift",        "Banyan Tree",
                                     "First Timers",        "Festival Night",    "Behind the Curtain"};

const RoomTerms tablesOnOffer[] = {
    {.name = "Beginners welcome", .ante = 10, .roundLimit = 10},
    {.name = "High tea", .ante = 50, .minBuyIn = 500, .maxBuyIn = 5000, .roundLimit = 10}};

// Null only until make() has run; invite() and sendApplicants() rely on that. The first is the one
// with the whole crowd.
Club *firstSample(ClubBook &book)
{
    const std::vector<Club *> all = book.all();
    const auto found = std::ranges::find_if(all, &Club::isSample);
    return found == all.end() ? nullptr : *found;
}

} // namespace

SampleClubs::SampleClubs(Switchboard &switchboard, Accounts &accounts, Clubs &clubs, Rooms &rooms)
    : m_accounts(accounts), m_clubs(clubs), m_rooms(rooms)
{
    if (!firstSample(clubs.book()))
        make();
    for (Club *club : clubs.book().all()) {
        keepTablesOpen(*club);
        // Timers don't survive a restart, so applications that were waiting then get a new one.
        // Those with a room number ask for chips and are left alone.
        for (const Application &application : club->applications) {
            if (application.isWaiting() && application.room == 0)
                passSoon(*club, application.id);
        }
    }
    connect(&switchboard, &Switchboard::playerOnline, this, &SampleClubs::invite);
    connect(&clubs, &Clubs::roomEnded, this, &SampleClubs::keepTablesOpen);
    connect(&clubs, &Clubs::applied, this, &SampleClubs::passSoon);
    connect(&clubs, &Clubs::founded, this, &SampleClubs::sendApplicants);
}

void SampleClubs::make()
{
    std::vector<UserId> bots(crowd);
    std::ranges::generate(bots, [this] { return m_accounts.createBot().id; });
    for (int index = 0; index < std::ssize(clubNames); ++index) {
        // Added to the book and not through Clubs::found(), so no signal announces them as newly
        // founded.
        Club &club = m_clubs.book().add(bots[index], {.name = clubNames[index],
                                                      .summary = "Friendly games every evening. Everybody is welcome.",
                                                      .icon = QString::number(index % 5 + 1),
                                                      .isListed = index + 1 < std::ssize(clubNames)});
        club.isSample = true;
        // The first club takes all 64 bots, the others 4 to 26: index 1 gives 4 + 7 = 11, index 4
        // gives 4 + 28 % 23 = 9. Members are counted on from the owner, so neighbouring clubs
        // share many of them.
        const int size = index == 0 ? crowd : 4 + index * 7 % 23;
        for (int member = 0; member < size; ++member)
            club.members.try_emplace(bots[(index + member) % crowd], Membership{secondsNow()});
        m_clubs.book().save(club);
    }
    fillRecords(*firstSample(m_clubs.book()));
}

void SampleClubs::fillRecords(const Club &club)
{
    for (int evening = 1; evening <= pastEvenings; ++evening) {
        // Three to five players, starting two further on each evening. Evening 1 has four, from
        // owner + 2 to owner + 5; evening 22 has four, up to owner + 47, still within the crowd of
        // 64. More evenings or a smaller crowd must keep to that limit.
        std::vector<UserId> players(3 + evening % 3);
        std::iota(players.begin(), players.end(), club.owner + 2 * evening); // they were made in a row
        m_rooms.addPast(players, Clock::sinceEpoch() - evening * 24h, 6 + evening % 7, tablesOnOffer[evening % 2],
                        club.id);
    }
}

void SampleClubs::keepTablesOpen(const Club &club)
{
    if (!club.isSample)
        return;
    const std::vector<const RoomState *> open = m_clubs.news().roomsOf(club, false);
    // Clubs with an even id offer the first table, those with an odd id both. They are opened in
    // reverse because the list shows the newest first, which puts the beginners' table on top.
    for (const RoomTerms &terms : std::span(tablesOnOffer).first(1 + club.id % 2) | std::views::reverse) {
        // A table is missing if no open room has exactly its terms, so calling this again opens no
        // duplicates.
        if (std::ranges::count(open, terms, &RoomState::terms) == 0)
            m_rooms.open(club.owner, terms, club.id);
    }
}

void SampleClubs::invite(UserId person)
{
    Club &club = *firstSample(m_clubs.book());
    // Invited once only: one who has left the club is not brought back the next time he comes
    // online.
    if (club.invited.insert(person).second)
        m_clubs.admit(club, person);
}

void SampleClubs::passSoon(Club &club, qint64 applicationId)
{
    // decide() checks the application anew when the time is up, so one that was dealt with
    // meanwhile is not decided twice.
    if (club.isSample)
        Later::run(timeToThink, this,
                   [this, &club, applicationId] { m_clubs.decide(club, club.owner, applicationId, true); });
}

void SampleClubs::sendApplicants(Club &club)
{
    const UserId firstBot = firstSample(m_clubs.book())->owner;
    for (int count = 1; count <= applicants; ++count) {
        // The bots after the first apply 3, 6 and 9 seconds later. The club is remembered by id
        // and looked up again, as it may be gone by then.
        Later::run(count * timeToThink, this, [this, id = club.id, bot = firstBot + count] {
            if (Club *stillThere = m_clubs.book().find(id))
                m_clubs.apply(*stillThere, bot);
        });
    }
}

} // namespace hall
