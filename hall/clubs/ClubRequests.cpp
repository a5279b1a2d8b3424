/*
 * Turns what clients ask of the clubs into calls on Clubs and ClubNews, and the outcome into an
 * answer. serveClubs() ties commands to handlers; those that return an answer have it sent by a
 * shared wrapper, the rest receive the request itself. Changes go through carryOut(), which finds
 * the club and leaves the asker's rights to the Clubs function. Lists check those rights here,
 * through clubOf() and managedBy(), and are filtered before Page cuts them, so that totals count
 * only what the asker may see. The lists and the heartbeat also record which club's home a player
 * has open.
 */
#include "hall/clubs/ClubRequests.h"

#include "hall/Page.h"
#include "hall/clubs/ClubNews.h"
#include "hall/clubs/Clubs.h"
#include "hall/rooms/RoomState.h"
#include "kyd_data_center_message.pb.h"
#include "model/setup/Constants.h"
#include "protocol/SocketConfig.h"

#include <ranges>

using namespace ClubCommands;
using namespace ClubResult;
using namespace create_pb;
using namespace flow_pb;
using namespace list_pb;
using namespace manage_pb;
using namespace tables_pb;

namespace hall {

namespace {

// Takes the place of the page number when the asker has no right to the list or the page doesn't
// exist. browse() reports the latter in its result instead.
constexpr int noSuchPage = -1;

/// Null unless he belongs to it.
Club *clubOf(Clubs &clubs, ClubId id, UserId member)
{
    Club *club = clubs.book().find(id);
    return club && club->has(member) ? club : nullptr;
}

// Null unless he manages it. The caller can't tell an unknown club from a lack of rights, and
// answers both alike.
Club *managedBy(Clubs &clubs, ClubId id, UserId manager)
{
    Club *club = clubs.book().find(id);
    return club && club->isManager(manager) ? club : nullptr;
}

/// An answer with the result of `action` on that club.
template <typename Answer, typename... Parameter, typename... Argument>
Answer carryOut(Clubs &clubs, ClubId id, int (Clubs::*action)(Club &, Parameter...), Argument... arguments)
{
    Club *club = clubs.book().find(id);
    Answer answer;
    // The arguments are converted to the parameter types of the action itself, as the protocol's
    // integer types may differ from them. The action checks the asker's rights, so an unknown club
    // is the one refusal decided here.
    answer.set_result(club ? (clubs.*action)(*club, Parameter(arguments)...) : NoSuchClub);
    // For answers without a club id this is dropped at compile time. Where there is one, it goes
    // back even after a refusal.
    if constexpr (requires { answer.set_clubid(id); })
        answer.set_clubid(id);
    return answer;
}

// Finding clubs

TeClubListRsp ownClubs(Clubs &clubs, UserId asker, const TeClubListReq &)
{
    TeClubListRsp answer;
    answer.set_result(0);
    for (const Club *club : clubs.book().all()) {
        // A club goes into exactly one of the two lists: an owner finds his own among those he
        // created, not among those he joined.
        if (club->has(asker))
            *(club->owner == asker ? answer.add_mycreateclubs() : answer.add_joinclubs()) =
                clubs.news().infoFor(*club, asker);
    }
    // Asking for this list shows that he is in the lobby, where he can hear of memberships that
    // began or ended while he was elsewhere.
    clubs.news().tellHeldEvents(asker);
    return answer;
}

// Both browse() and search() start from here, so a hidden club is hidden from both. Its members
// still get it from ownClubs(). Only the copied list of pointers shrinks, not the book.
std::vector<Club *> listedClubs(Clubs &clubs)
{
    std::vector<Club *> listed = clubs.book().all();
    std::erase_if(listed, [](const Club *club) { return !club->terms.isListed; });
    return listed;
}

TeQueryAllClubRsp browse(Clubs &clubs, UserId, const TeQueryAllClubReq &query)
{
    const Page page(listedClubs(clubs), query.pageno(), query.pagesize());
    TeQueryAllClubRsp answer;
    // The page number asked for goes back even if there is no such page; the result alone tells
    // the difference.
    answer.set_result(page.exists ? 0 : NoSuchPage);
    answer.set_pageno(query.pageno());
    answer.set_totalpage(page.total);
    for (const Club *club : page.rows)
        *answer.add_clubs() = clubs.news().describe(*club);
    return answer;
}

ClubFindMsgAck search(Clubs &clubs, UserId, const ClubFindMsg &query)
{
    const QString words = QString::fromStdString(query.clubflag()).trimmed();
    ClubFindMsgAck answer;
    for (const Club *club : listedClubs(clubs)) {
        // A number must match as a whole, a name in part and in either case. Blank words match all
        // listed clubs, since a text contains the empty one.
        if (club->number() == words || club->terms.name.contains(words, Qt::CaseInsensitive))
            *answer.add_clubs() = clubs.news().describe(*club);
    }
    answer.set_result(answer.clubs().empty() ? NoneFound : Found);
    return answer;
}

// Founding and running one

template <typename Form>
ClubTerms termsOf(const Form &form)
{
    // The order is that of the fields of ClubTerms. Of the icon only the first character is kept,
    // so "12" becomes "1". The switches stay at their defaults until update() sets them.
    return {QString::fromStdString(form.name()).trimmed(), QString::fromStdString(form.summary()),
            QString::fromStdString(form.clubiconurl()).left(1)};
}

ClubCreateMsgAck found(Clubs &clubs, UserId asker, const ClubCreateMsg &form)
{
    const Club *club = clubs.found(asker, termsOf(form));
    ClubCreateMsgAck answer;
    // Clubs::found() refuses for one reason only, terms that won't do, so null can be answered
    // with BadName.
    answer.set_result(club ? Created : BadName);
    if (club)
        *answer.mutable_club() = clubs.news().describe(*club);
    return answer;
}

ClubUpdateMsgAck update(Clubs &clubs, UserId asker, const ClubUpdateMsg &form)
{
    ClubTerms terms = termsOf(form);
    // Clubs::update() replaces the terms as a whole. A switch not copied from the form would fall
    // back to its default.
    terms.managersCreate = form.allowmembercreatetable();
    terms.managersStart = form.allowmemberstartgame();
    terms.isListed = form.shield();
    auto answer = carryOut<ClubUpdateMsgAck>(clubs, form.clubid(), &Clubs::update, asker, terms);
    // This happens after a refusal too: a member then gets the club as it still stands, and can
    // put his form right. Others get the result alone.
    if (const Club *club = clubOf(clubs, form.clubid(), asker))
        *answer.mutable_club() = clubs.news().describe(*club);
    return answer;
}

ClubGuestApplyMsgAck apply(Clubs &clubs, UserId asker, const ClubGuestApplyMsg &request)
{
    return carryOut<ClubGuestApplyMsgAck>(clubs, request.clubid(), &Clubs::apply, asker);
}

ClubGuestApplyDealMsgAck decide(Clubs &clubs, UserId asker, const ClubGuestApplyDealMsg &deal)
{
    // Only operation 1 accepts; with another value the application is turned down.
    auto answer = carryOut<ClubGuestApplyDealMsgAck>(clubs, deal.clubid(), &Clubs::decide, asker, deal.applyid(),
                                                     deal.operation() == 1);
    answer.set_applyid(deal.applyid());
    return answer;
}

ClubGuestQuitMsgAck leave(Clubs &clubs, UserId asker, const ClubGuestQuitMsg &request)
{
    return carryOut<ClubGuestQuitMsgAck>(clubs, request.clubid(), &Clubs::leave, asker);
}

ClubRemoveMsgAck dismiss(Clubs &clubs, UserId asker, const ClubRemoveMsg &request)
{
    return carryOut<ClubRemoveMsgAck>(clubs, request.clubid(), &Clubs::dismiss, asker);
}

ClubGuestDeleteMsgAck removeMember(Clubs &clubs, UserId asker, const ClubGuestDeleteMsg &request)
{
    auto answer =
        carryOut<ClubGuestDeleteMsgAck>(clubs, request.clubid(), &Clubs::remove, asker, request.playerindex());
    answer.set_playerindex(request.playerindex());
    return answer;
}

VicePresidentManageMsgAck setManager(Clubs &clubs, UserId asker, const VicePresidentManageMsg &request)
{
    // Type 0 appoints a manager, another value dismisses him. Both type and player go back, so the
    // client can match the answer to its request.
    auto answer = carryOut<VicePresidentManageMsgAck>(clubs, request.clubid(), &Clubs::setManager, asker,
                                                      request.playerindex(), request.type() == 0);
    answer.set_type(request.type());
    answer.set_playerindex(request.playerindex());
    return answer;
}

TransferClubRsp handOver(Clubs &clubs, UserId asker, const TransferClubReq &request)
{
    return carryOut<TransferClubRsp>(clubs, request.clubid(), &Clubs::handOver, asker, request.assigneeindex());
}

// Its lists

ClubGuestApplyListMsgAck applications(Clubs &clubs, UserId asker, const ClubGuestApplyListMsg &query)
{
    ClubGuestApplyListMsgAck answer;
    const Club *club = managedBy(clubs, query.clubid(), asker);
    answer.set_clubid(club ? club->id : 0);
    // One who doesn't manage the club gets club id 0 and nothing else.
    if (!club)
        return answer;
    // The first query sends 0 and receives the present moment. By sending that moment back for
    // further pages, the client keeps turning the pages of one list.
    const Seconds moment = query.timesec() == 0 ? secondsNow() : Seconds(query.timesec());
    std::vector<Application> waited = club->applications;
    // Rebuilds the list as it was at that moment. For moment 100, an application made at 90 and
    // decided at 105 stays, so later pages don't shift; one decided at 95 or made at 101 goes.
    // Without a moment, only those still waiting stay.
    std::erase_if(waited, [&](const Application &one) {
        return one.madeAt > moment || (!one.isWaiting() && (query.timesec() == 0 || one.decidedAt < moment));
    });
    // Applications with a room number, which ask for chips, move to the front. What comes back is
    // the group behind them, those to join the club. Of five with two for chips, joins has three,
    // and the other total is 5 - 3 = 2. It must run before the page is cut.
    const auto joins = std::ranges::stable_partition(waited, &Application::room);
    const Page page(waited, query.pageno(), query.pagesize());
    answer.set_pageno(page.exists ? query.pageno() : noSuchPage);
    answer.set_totalpage(page.total);
    answer.set_timesec(moment.count());
    answer.set_jointotal(std::ssize(joins));
    answer.set_dragintotal(std::ssize(waited) - std::ssize(joins));
    for (const Application &one : page.rows)
        *answer.add_applies() = clubs.news().describe(*club, one);
    return answer;
}

GuestLogListMsgAck logPage(Clubs &clubs, UserId asker, const GuestLogListMsg &query)
{
    const Club *club = managedBy(clubs, query.clubid(), asker);
    std::vector<LogEntry> entries;
    // The log grows at its end, so reading it backwards puts the newest first.
    if (club)
        entries.assign(club->log.rbegin(), club->log.rend());
    // An end time of 0 sets no limit. Otherwise newer entries are left out, so that pages don't
    // shift while the log grows.
    std::erase_if(entries,
                  [&](const LogEntry &one) { return query.endtimesec() && one.at.count() > query.endtimesec(); });
    const Page page(entries, query.pageno(), query.pagesize());
    GuestLogListMsgAck answer;
    // The club is checked as well as the page, so that one without rights gets noSuchPage whatever
    // Page makes of an empty list.
    answer.set_pageno(club && page.exists ? query.pageno() : noSuchPage);
    answer.set_totalpage(page.total);
    for (const LogEntry &entry : page.rows)
        *answer.add_logs() = clubs.news().describe(entry);
    return answer;
}

ClubTableListMsgAck tables(Clubs &clubs, UserId asker, const ClubTableListMsgReq &query)
{
    ClubTableListMsgAck answer;
    if (const Club *club = clubOf(clubs, query.clubid(), asker)) {
        // Asking for the tables opens the club's home to him, and from then on he gets the pushes
        // of its tables. A player has one home at a time; this replaces the former one.
        clubs.news().setHome(asker, club->id);
        for (const RoomState *room : clubs.news().roomsOf(*club, false))
            *answer.add_tablelist() = clubs.news().table(*room);
    }
    answer.set_tablecount(answer.tablelist_size());
    return answer;
}

RoomFlowMsgAck records(Clubs &clubs, UserId asker, const FlowListMsg &query)
{
    const Club *club = clubOf(clubs, query.clubid(), asker);
    auto rooms = club ? clubs.news().roomsOf(*club, true) : std::vector<const RoomState *>();
    // A room that ended without a record has nothing to show. It must go before the page is cut,
    // or it would count in the total.
    std::erase_if(rooms, [](const RoomState *room) { return room->records.empty(); });
    const Page page(rooms, query.pageno(), query.pagesize());
    RoomFlowMsgAck answer;
    answer.set_pageno(club && page.exists ? query.pageno() : noSuchPage);
    answer.set_totalpage(page.total);
    for (const RoomState *room : page.rows)
        *answer.add_flows() = clubs.news().record(*room);
    return answer;
}

ClubInfoMsgAck showcase(Clubs &clubs, UserId asker, const ClubInfoMsg &query)
{
    constexpr int heads = 6;
    ClubInfoMsgAck answer;
    if (const Club *club = clubOf(clubs, query.clubid(), asker)) {
        *answer.mutable_club() = clubs.news().describe(*club);
        // The first six in the order of the members' map, whatever their role. A club with fewer
        // shows them all.
        for (const auto &[id, membership] : club->members) {
            if (answer.players_size() < heads)
                *answer.add_players() = clubs.news().player(id);
        }
    }
    return answer;
}

GuestMsgAck members(Clubs &clubs, UserId asker, const GuestMsg &query)
{
    const Club *club = clubOf(clubs, query.clubid(), asker);
    GuestMsgAck answer;
    // Unlike the paged lists, this one tells a club he doesn't belong to from one that doesn't
    // exist.
    answer.set_result(club ? MembersListed : clubs.book().find(query.clubid()) ? NotAllowed : NoSuchClub);
    answer.set_clubid(query.clubid());
    answer.set_clientidcode(query.clientidcode());
    answer.set_type(query.type());
    if (club) {
        for (const auto &[id, membership] : club->members)
            *answer.add_gueststatus() = clubs.news().statusOf(*club, id);
    }
    return answer;
}

PlayerInfoMsgAck names(Clubs &clubs, UserId asker, const PlayerInfoMsg &query)
{
    // Bounds the work of one request, as each id is looked for in the clubs. Ids beyond the first
    // 30 get no answer.
    constexpr int most = 30;
    const std::vector<Club *> all = clubs.book().all();
    PlayerInfoMsgAck answer;
    answer.set_clientidcode(query.clientidcode());
    for (const UserId id : query.playerindex() | std::views::take(most)) {
        // Names are given only to those who share a club with him. Other ids are left out
        // silently, so the answer may be shorter than the question.
        if (std::ranges::any_of(all, [=](const Club *club) { return club->has(asker) && club->has(id); }))
            *answer.add_playerinfo() = clubs.news().player(id);
    }
    return answer;
}

heart_pb::ClubHeartMsgAck heartbeat(Clubs &clubs, UserId asker, const heart_pb::ClubHeartMsg &beat)
{
    // Sets the home again with each beat, so it is known even if the table list wasn't asked for.
    // The answer is empty for strangers too.
    if (const Club *club = clubOf(clubs, beat.twolevelclubid(), asker))
        clubs.news().setHome(asker, club->id);
    return {};
}

void closeHome(Clubs &clubs, const Request &request, const LeaveClubReq &leave)
{
    // Only the home that is still open is closed. If he has gone from club 5 to club 8 already, a
    // late message about 5 must not stop the pushes of 8.
    if (clubs.news().homeOf(request.userId) == leave.clubid())
        clubs.news().setHome(request.userId, 0);
}

void markSeen(Clubs &clubs, const Request &request, const CancelRedDotMsg &seen)
{
    // Maps the client's kinds of red dot to the counters of a membership. Other kinds are ignored,
    // and no answer is sent; Clubs::markSeen() checks that he is a manager.
    static const QHash<qint64, int Membership::*> counts{
        {0, &Membership::newApplications}, {1, &Membership::newRecords}, {3, &Membership::newLogEntries}};
    if (Club *club = clubs.book().find(seen.clubid()); club && counts.contains(seen.type()))
        clubs.markSeen(*club, request.userId, counts[seen.type()]);
}

// The guide

void takeGuideStep(Clubs &clubs, Accounts &accounts, const Request &request,
                   const kyd_data_center_message_pb::GuideStepReq &step)
{
    constexpr int clubFounded = 1;
    const bool ownsClub = std::ranges::count(clubs.book().all(), request.userId, &Club::owner) > 0;
    // A step counts once and only forwards, and just two do: the end of the guide, and the first
    // club, if he really owns one. The client's word is not enough for the latter.
    const bool counts = step.step() > accounts.find(request.userId)->guideStatus
                        && (step.step() == GUIDE_FINISH_STATUS || (step.step() == clubFounded && ownsClub));
    // Gold needs a step that counts, a club of his own and the client's request for the award.
    // With status 0 and a club, step 1 brings 1000 and sets status 1; sent again, it no longer
    // exceeds the status and brings 0. Finishing without a club advances the status but pays
    // nothing.
    const int reward = !counts || !ownsClub || step.award_step() != 1 ? 0 : step.step() == clubFounded ? 1000 : 5000;

    kyd_data_center_message_pb::GuideStepRsp answer;
    answer.set_result(0);
    answer.set_goldnum(reward);
    // A step that doesn't count is answered as well, with result 0 and no gold; the account then
    // stays as it was.
    request.answer(SocketConfig::MSG_GUIDE_STEP_ACK, answer);
    if (counts) {
        accounts.change(request.userId, [&](Account &account) {
            account.guideStatus = int(step.step());
            account.gold += reward;
        });
    }
}

} // namespace

void serveClubs(Switchboard &switchboard, Clubs &clubs, Accounts &accounts)
{
    // Answer and Body are deduced from the handler, so a command can't be paired with a handler
    // for another message type. The clubs are held by reference and must outlive the switchboard's
    // use of these handlers.
    const auto serve = [&]<typename Answer, typename Body>(CommandId command, CommandId answer,
                                                           Answer (*handler)(Clubs &, UserId, const Body &)) {
        switchboard.on<Body>(command, [&clubs, answer, handler](const Request &request, const Body &body) {
            request.answer(answer, handler(clubs, request.userId, body));
        });
    };
    serve(TE_CLUB_QUERYlIST_REQ, TE_CLUB_QUERYlIST_RSP, ownClubs);
    serve(MSG_QUERY_JOIN_LIST_REQ, MSG_QUERY_JOIN_LIST_ACK, browse);
    serve(MSG_SEARCH_CLUB_REQ, MSG_SEARCH_CLUB_RSP, search);
    serve(MSG_CLUB_CREATE_REQ, MSG_CLUB_CREATE_ACK, found);
    serve(MSG_CLUB_UPDATE_REQ, MSG_CLUB_UPDATE_ACK, update);
    serve(MSG_GUEST_APPLY_REQ, MSG_GUEST_APPLY_RSP, apply);
    serve(MSG_HANDLE_MEMBER_APPLY_REQ, MSG_HANDLE_MEMBER_APPLY_RSP, decide);
    serve(MSG_MEM_EXIT_CLUB_REQ, MSG_MEM_EXIT_CLUB_RSP, leave);
    serve(MSG_ADMIN_CLOSE_CLUB_REQ, MSG_ADMIN_CLOSE_CLUB_RSP, dismiss);
    serve(MSG_CLUB_GUEST_DELETE_REQ, MSG_CLUB_GUEST_DELETE_ACK, removeMember);
    serve(MSG_CLUB_ADMIN_MANAGE_REQ, MSG_CLUB_ADMIN_MANAGE_ACK, setManager);
    serve(MSG_CLUB_SUPER_ADMIN_REQ, MSG_CLUB_SUPER_ADMIN_ACK, handOver);
    serve(MSG_GET_APPLY_LIST_REQ, MSG_GET_APPLY_LIST_RSP, applications);
    serve(MSG_USER_DYNAMINC_REQ, MSG_USER_DYNAMINC_RSP, logPage);
    serve(MSG_CLUB_TABLE_LIST_REQ, MSG_CLUB_TABLE_LIST_RSP, tables);
    serve(MSG_CLUB_FLOW_LIST_REQ, MSG_CLUB_FLOW_LIST_ACK, records);
    serve(MSG_CLUB_SHOW_INFO_MSG_REQ, MSG_CLUB_SHOW_INFO_MSG_ACK, showcase);
    serve(MSG_CLUB_GUEST_LIST_REQ, MSG_CLUB_GUEST_LIST_ACK, members);
    serve(MSG_CLUB_MEMBER_INFO_REQ, MSG_CLUB_MEMBER_INFO_ACK, names);
    serve(MSG_CLUB_HEART_REQ, MSG_CLUB_HEART_ACK, heartbeat);
    // These take the Request instead of returning an answer: the first two send none, and the
    // guide answers before it changes the account. std::ref keeps bind_front from copying the
    // clubs and accounts.
    switchboard.on<LeaveClubReq>(MSG_LEAVE_CLUB_PAGE_REQ, std::bind_front(closeHome, std::ref(clubs)));
    switchboard.on<CancelRedDotMsg>(MSG_CANCEL_REDDOT_REQ, std::bind_front(markSeen, std::ref(clubs)));
    switchboard.on<kyd_data_center_message_pb::GuideStepReq>(
        SocketConfig::MSG_GUIDE_STEP_REQ, std::bind_front(takeGuideStep, std::ref(clubs), std::ref(accounts)));
}

} // namespace hall
