/*
 * Translates clubs, rooms and applications into protocol messages and pushes news of them to
 * players. The const methods build messages from the current state, and the others choose who gets
 * them. Pushes end in the push() that takes bytes, which sends them only once control is back in
 * the event loop. Events below ClubEvent::Changed also go through m_held, which is saved to the
 * data folder and keeps them until tellHeldEvents() finds the player online and in no room.
 */
#include "hall/clubs/ClubNews.h"

#include "hall/rooms/Rooms.h"
#include "model/games/SubGameConfig.h"
#include "model/setup/Constants.h"

#include <ranges>

using namespace ClubCommands;
using std::chrono::floor;

namespace hall {
namespace {

constexpr auto heldName = "club-news";

} // namespace

ClubNews::ClubNews(Switchboard &switchboard, const Accounts &accounts, const Rooms &rooms, DataFolder &data)
    : m_switchboard(switchboard), m_accounts(accounts), m_rooms(rooms), m_data(data), m_held(data.load(heldName))
{
    // From then on tableChanged() no longer counts him among those to tell.
    connect(&switchboard, &Switchboard::playerOffline, this, [this](UserId id) { m_homes.remove(id); });
}

club_pb::Club ClubNews::describe(const Club &club) const
{
    const club_pb::PlayerInfo owner = player(club.owner);
    club_pb::Club message;
    message.set_id(club.id);
    message.set_clubindex(club.number().toStdString());
    message.set_name(club.terms.name.toStdString());
    message.set_summary(club.terms.summary.toStdString());
    message.set_clubiconurl(club.terms.icon.toStdString());
    message.set_playerindex(club.owner);
    message.set_playername(owner.playername());
    message.set_headimageurl(owner.headimageurl());
    message.set_status(0);
    message.set_clublevel(1);
    message.set_guestcount(std::ssize(club.members));
    message.set_onlinemembercount(
        std::ranges::count_if(club.members, [this](const auto &entry) { return m_switchboard.isOnline(entry.first); }));
    message.set_tablecount(std::ssize(roomsOf(club, false)));
    message.mutable_vicepresidentindex()->Add(club.managers.begin(), club.managers.end());
    message.set_allowmembercreatetable(club.terms.managersCreate);
    message.set_allowmemberstartgame(club.terms.managersStart);
    message.set_shield(club.terms.isListed);
    return message;
}

// Plain members get the club alone; managers also get six counts of what is new to them.
club_pb::ClubInfo ClubNews::infoFor(const Club &club, UserId member) const
{
    club_pb::ClubInfo info;
    *info.mutable_club() = describe(club);
    if (!club.isManager(member))
        return info;
    // Throws for somebody who isn't in `members`, so the owner and managers must be members too.
    const Membership &own = club.members.at(member);
    // Looks at the last entries of the vector, so new applications belong at its back. If three
    // are new to this manager and one of them has been decided, two are counted. A count larger
    // than the vector just takes all of it.
    const auto newest = club.applications | std::views::reverse | std::views::take(own.newApplications);
    const int applications = int(std::ranges::count_if(newest, &Application::isWaiting));
    // The position is the type sent. With 2 applications, 1 record and 4 log entries, types 0 to 5
    // carry 2, 1, 3, 4, 6 and 7.
    const int byType[] = {applications,
                          own.newRecords,
                          applications + own.newRecords,
                          own.newLogEntries,
                          applications + own.newLogEntries,
                          applications + own.newRecords + own.newLogEntries};
    for (const int number : byType) {
        club_pb::RedDot &dot = *info.add_reddot();
        // The dot has been added already, so the first one sees a size of 1 and gets type 0.
        dot.set_type(info.reddot_size() - 1);
        dot.set_number(number);
    }
    return info;
}

// For an id without an account, name and picture stay empty and only the id is filled in.
club_pb::PlayerInfo ClubNews::player(UserId id) const
{
    club_pb::PlayerInfo info;
    info.set_playerindex(id);
    if (const Account *account = m_accounts.find(id)) {
        info.set_playername(account->name.toStdString());
        info.set_headimageurl(account->head.toStdString());
    }
    return info;
}

club_pb::GuestStatus ClubNews::statusOf(const Club &club, UserId member) const
{
    // Stays 0 if he hasn't played in any of the club's rooms that m_rooms still lists, finished
    // ones included.
    Milliseconds lastPlayed{0};
    for (const Room *room : m_rooms.allRooms()) {
        if (room->state().clubId == club.id)
            lastPlayed = std::max(lastPlayed, room->state().lastPlayedBy(member));
    }
    club_pb::GuestStatus status;
    status.set_guestindex(member);
    status.set_guestid(member);
    status.set_online(m_switchboard.isOnline(member));
    // memberChanged() also asks about somebody who has just left, for whom at() would throw; he
    // gets 0.
    status.set_jointime(club.has(member) ? club.members.at(member).joinedAt.count() : 0);
    status.set_lastplayclubtabletime(floor<Seconds>(lastPlayed).count());
    return status;
}

club_pb::GuestApply ClubNews::describe(const Club &club, const Application &application) const
{
    const club_pb::PlayerInfo applicant = player(application.applicant);
    club_pb::GuestApply message;
    message.set_id(application.id);
    message.set_clubid(club.id);
    message.set_playerindex(application.applicant);
    message.set_playername(applicant.playername());
    message.set_headimageurl(applicant.headimageurl());
    // The enum value itself is sent, from 0 for Waiting to 3 for Lapsed.
    message.set_applyresult(application.state);
    message.set_apply_type(application.room != 0);
    // Without a room, the fields about the table stay unset.
    if (const Room *room = m_rooms.find(application.room)) {
        const auto purse = room->state().purses.find(application.applicant);
        message.set_table_id(application.room);
        message.set_tablename(room->state().terms.name.toStdString());
        message.set_gold_num(application.chips);
        // He may ask for chips before he has a purse in the room; then he has brought in 0.
        message.set_dragined_goldnum(purse == room->state().purses.end() ? 0 : purse->second.broughtIn);
    }
    return message;
}

club_pb::GuestLog ClubNews::describe(const LogEntry &entry) const
{
    club_pb::GuestLog message;
    message.set_status(entry.event);
    message.set_playername(player(entry.player).playername());
    message.set_createtimesec(entry.at.count());
    message.set_operatiorname(player(entry.by).playername());
    message.set_dragin_goldnum(entry.chips);
    return message;
}

tables_pb::ClubTableMsg ClubNews::table(const RoomState &room) const
{
    tables_pb::ClubTableMsg message;
    message.set_tableid(room.number);
    message.set_tablename(room.terms.name.toStdString());
    message.set_playername(player(room.creator).playername());
    message.set_bottom(room.terms.ante);
    message.set_totalseatnum(seatCount);
    // The entries are empty; only their number tells how many are seated.
    for (int seated = room.countSeated(); seated > 0; --seated)
        message.add_playerinfolist();
    message.set_totalgametime(room.terms.duration.count());
    // Sent in the clock's own unit, like the current time below, whereas record() cuts it down to
    // seconds.
    message.set_starttime(room.startedAt.count());
    message.set_currenttime(Clock::sinceEpoch().count());
    message.set_gameid(SubGameConfig::GAME_ID);
    message.set_status(room.isOver);
    return message;
}

flow_pb::RoomFlow ClubNews::record(const RoomState &room) const
{
    flow_pb::RoomFlow flow;
    flow.set_flowid(room.number);
    flow.set_tableid(room.number);
    flow.set_tablename(room.terms.name.toStdString());
    flow.set_starttime(floor<Seconds>(room.startedAt).count());
    flow.set_bottom(room.terms.ante);
    // A started minute counts in full: 90 seconds give 2.
    flow.set_tabletime(std::chrono::ceil<std::chrono::minutes>(room.endsAt - room.startedAt).count());
    flow.set_totalhandle(std::ssize(room.records));
    for (const auto &[id, purse] : room.bestFirst()) {
        flow_pb::FlowPlayer &row = *flow.add_players();
        row.set_playerindex(id);
        row.set_name(player(id).playername());
        row.set_headimgurl(player(id).headimageurl());
        row.set_dragin(quint32(purse.broughtIn));
        // Counts just the hands whose record has him in it, so it can be below the total of the
        // room.
        row.set_playerhandle(
            std::ranges::count_if(room.records, [id = id](const HandRecord &hand) { return hand.find(id); }));
        row.set_score(int(purse.score()));
        // The sum is built up in the message itself, where an unset field reads as 0.
        flow.set_totaldragin(flow.totaldragin() + purse.broughtIn);
    }
    return flow;
}

// The pointers lead into the rooms themselves, so they are for use at once, not for keeping.
std::vector<const RoomState *> ClubNews::roomsOf(const Club &club, bool over) const
{
    std::vector<const RoomState *> rooms;
    for (const Room *room : m_rooms.allRooms()) {
        if (room->state().clubId == club.id && room->state().isOver == over)
            rooms.push_back(&room->state());
    }
    // Newest first: finished rooms by their end, the others by their opening. Equal times keep the
    // order of allRooms().
    std::ranges::stable_sort(rooms, std::greater(), over ? &RoomState::endsAt : &RoomState::openedAt);
    return rooms;
}

// News from ClubEvent::Changed upwards is pushed once and lost if he is offline; anything lower is
// held for him.
void ClubNews::tellEvent(UserId to, int type, const Club &club)
{
    manage_pb::PushClubEventAck message;
    message.set_type(type);
    *message.mutable_club() = describe(club);
    if (type >= ClubEvent::Changed)
        return push(to, MSG_CLUB_PUSH_EVENT_NEW, message); // his next list tells the same
    if (m_accounts.find(to)->isBot())
        return;
    const QString receiver = QString::number(to);
    QJsonObject held = m_held[receiver].toObject();
    // One place for each club: a second event of club 5 replaces the first if that is still
    // unread. JSON strings can't carry raw bytes, so the bytes 08 01 are kept as "0801".
    held[QString::number(club.id)] = QString::fromLatin1(serialiseBody(message).value_or(QByteArray()).toHex());
    // `held` is a copy, so it has to be put back for the change to count.
    m_held[receiver] = held;
    // Saved before the attempt to deliver, so that the event outlasts a restart if he can't be
    // told now.
    m_data.save(heldName, m_held);
    tellHeldEvents(to);
}

void ClubNews::tellHeldEvents(UserId to)
{
    if (!m_switchboard.isOnline(to) || m_switchboard.isInRoom(to))
        return; // he isn't there, or is taken back to his room before he can read them
    // Taking them out means that a second call finds nothing and tells nothing twice.
    const QJsonObject held = m_held.take(QString::number(to)).toObject();
    for (const QJsonValue &message : held)
        push(to, MSG_CLUB_PUSH_EVENT, QByteArray::fromHex(message.toString().toLatin1()));
    // Skips the write when nothing was held, so calling this often costs little.
    if (!held.isEmpty())
        m_data.save(heldName, m_held);
}

void ClubNews::counts(const Club &club)
{
    for (const auto &[id, membership] : club.members) {
        if (!club.isManager(id) || !m_switchboard.isOnline(id))
            continue;
        manage_pb::RedDotMsgAck message;
        // The counts differ from manager to manager, since each has his own in his Membership; so
        // the message is built anew for each.
        message.set_clubid(club.id);
        *message.mutable_reddot() = infoFor(club, id).reddot();
        push(id, MSG_RED_DOT_RSP, message);
    }
}

// Call it after the member list has changed. Somebody who has left is then reported with isguest
// false, and he isn't among the receivers.
void ClubNews::memberChanged(const Club &club, UserId member)
{
    manage_pb::PushPlayerOnlineAck status;
    status.set_clubid(club.id);
    status.set_isguest(club.has(member));
    *status.mutable_playerinfo() = player(member);
    *status.mutable_gueststatus() = statusOf(club, member);
    pushToMembers(club, MSG_CLUB_MEMBER_STATUS_CHANGE, status);

    list_pb::OnlineClubMemberMsg count;
    count.set_clubid(int(club.id));
    count.set_count(std::ssize(club.members));
    count.set_onlinecount(describe(club).onlinemembercount());
    pushToMembers(club, CLUB_MEMBER_MSG, count);
}

void ClubNews::tableChanged(const Club &club, const RoomState &room)
{
    tables_pb::ClubTableInfoUpdateMsg message;
    message.set_tablecount(std::ssize(roomsOf(club, false)));
    *message.mutable_tableinfo() = table(room);
    for (const UserId id : m_homes.keys(club.id)) {
        // His entry in m_homes may still name the club when he is no longer a member.
        if (club.has(id))
            push(id, MSG_CLUB_TABLE_INFO_UPDATE, message);
    }
}

void ClubNews::tableCountChanged(const Club &club)
{
    list_pb::OnlineClubTableMsg message;
    message.set_clubid(int(club.id));
    message.set_count(int(roomsOf(club, false).size()));
    pushToMembers(club, ONLINE_CLUB_TABLE_MSG, message);
}

void ClubNews::push(UserId to, CommandId command, const Message &message)
{
    // Spares the work of serialising for members who are offline.
    if (m_switchboard.isOnline(to))
        push(to, command, serialiseBody(message).value_or(QByteArray()));
}

void ClubNews::push(UserId to, CommandId command, const QByteArray &body)
{
    // Holds copies, because the caller's message is gone when this runs. What the current handler
    // sends directly goes out first, and pushes keep their order among themselves. The connection
    // is looked up only then, so a player who has left meanwhile gets nothing.
    const auto send = [this, to, command, body] { m_switchboard.send(to, command, LOBBY_GAME_ID, body); };
    QMetaObject::invokeMethod(this, send, Qt::QueuedConnection);
}

void ClubNews::pushToMembers(const Club &club, CommandId command, const Message &message)
{
    for (const auto &[id, membership] : club.members)
        push(id, command, message);
}

} // namespace hall
