/*
 * Holds the clubs of the logged-in player, with the unread counts and member lists in separate
 * maps by club id. Club changes go through merge() and end in changed(); member changes end in
 * membersChanged(), mostly by way of sortMember(). Roles aren't stored but worked out on each call
 * from the club's owner, its manager set and m_uid, so setPlayer() has to come first for them to
 * be right.
 */
#include "model/account/ClubDataManager.h"

using enum CLUB_GUEST_TYPE;

void ClubDataManager::setPlayer(qint64 uid)
{
    // GameUser calls this after every change of the account, so an unchanged uid must keep the
    // data and stay silent.
    if (std::exchange(m_uid, uid) == uid)
        return;
    CLUB_HOME_ID = leaving = dismissing = 0;
    updating = {};
    m_clubs.clear();
    m_redPoints.clear();
    m_members.clear();
    emit changed();
}

void ClubDataManager::updateClubInfoList(const QList<ClubData> &clubs)
{
    m_clubs.clear();
    // By merge() rather than by assignment, so an id that is listed twice ends up as one club.
    for (const ClubData &club : clubs)
        merge(club);
    emit changed();
}

void ClubDataManager::updateClub(const ClubData &club)
{
    merge(club);
    emit changed();
}

void ClubDataManager::deleteClub(ClubId id)
{
    m_clubs.removeIf([id](const ClubData &club) { return club.id == id; });
    emit changed();
}

const ClubData *ClubDataManager::getClubData(ClubId id) const
{
    const auto found = std::ranges::find(m_clubs, id, &ClubData::id);
    return found == m_clubs.end() ? nullptr : &*found;
}

QList<ClubData> ClubDataManager::getMyClubs() const
{
    QList<ClubData> clubs = m_clubs;
    clubs.removeIf([this](const ClubData &club) { return club.playerIndex != m_uid; });
    return clubs;
}

QList<ClubData> ClubDataManager::getJoinClubs() const
{
    QList<ClubData> clubs = m_clubs;
    clubs.removeIf([this](const ClubData &club) { return club.playerIndex == m_uid; });
    return clubs;
}

// A club that isn't known makes him a plain MEMBER, as both checks fail without its data.
CLUB_GUEST_TYPE ClubDataManager::myType(ClubId id) const
{
    const ClubData *club = getClubData(id);
    return club && club->playerIndex == m_uid ? MANAGER_SUPER : isClubManager(id, m_uid) ? MANAGER : MEMBER;
}

bool ClubDataManager::isClubManager(ClubId id, qint64 player) const
{
    const ClubData *club = getClubData(id);
    return club && club->managerIndexs.contains(player);
}

void ClubDataManager::updateClubManager(ClubId id, qint64 player, bool isAdd)
{
    if (!getClubData(id))
        return;
    // Changes a copy, because getClubData() gives only a const view; updateClub() then puts it
    // back and signals.
    ClubData club = *getClubData(id);
    if (isAdd)
        club.managerIndexs.insert(player);
    else
        club.managerIndexs.remove(player);
    updateClub(club);
}

bool ClubDataManager::canCreateRoom(ClubId id) const
{
    // The pointer can't be null here: MANAGER is returned only for a club that was found.
    return myType(id) == MANAGER_SUPER || (myType(id) == MANAGER && getClubData(id)->allowmembercreatetable == 1);
}

void ClubDataManager::updateRedPoint(ClubId id, const RedPoints &counts)
{
    m_redPoints[id].insert(counts);
    emit changed();
}

qint64 ClubDataManager::getRedPointByType(ClubId id, RED_POINT_TYPE type) const
{
    return myType(id) == MEMBER ? 0 : m_redPoints.value(id).value(type);
}

qint64 ClubDataManager::getAllRedPoint(ClubId id) const
{
    const RedPoints counts = m_redPoints.value(id);
    return std::accumulate(counts.begin(), counts.end(), qint64(0));
}

void ClubDataManager::setMembers(ClubId id, QList<ClubMember> members)
{
    // The names and heads fetched so far are carried over to the new list, whatever that list
    // holds in these fields. A player who wasn't in the old list gets an absent name and an empty
    // head.
    QHash<qint64, ClubMember> known;
    for (const ClubMember &member : getMembers(id))
        known[member.playerIndex] = member;
    // An id of 0 stands for no player.
    members.removeIf([](const ClubMember &member) { return member.playerIndex == 0; });
    for (ClubMember &member : members) {
        member.playerName = known.value(member.playerIndex).playerName;
        member.headImageUrl = known.value(member.playerIndex).headImageUrl;
    }
    m_members[id] = members;
    sortMember(id);
}

ClubDataManager::MemberChange ClubDataManager::updateMember(ClubId id, const ClubMember &member)
{
    if (!m_members.contains(id))
        return MemberChange::None;
    // The old entry goes and the given one takes its place as a whole, so unlike in setMembers()
    // its name and head replace the known ones.
    const bool known =
        m_members[id].removeIf([&](const ClubMember &old) { return old.playerIndex == member.playerIndex; });
    m_members[id] << member;
    sortMember(id);
    return known ? MemberChange::Update : MemberChange::Add;
}

void ClubDataManager::updateMemberInfo(ClubId id, qint64 player, const QString &name, const QString &head)
{
    const auto members = m_members.find(id);
    if (members == m_members.end())
        return;
    const auto member = std::ranges::find(*members, player, &ClubMember::playerIndex);
    if (member == members->end())
        return;
    member->playerName = name;
    member->headImageUrl = head;
    emit membersChanged(id); // in the same order
}

bool ClubDataManager::deleteMember(ClubId id, qint64 player)
{
    // Besides giving the result, this keeps m_members[id] from creating an empty list for an
    // unknown club, which updateMember() would take for one that has been set.
    if (!getMemberByPid(id, player))
        return false;
    m_members[id].removeIf([player](const ClubMember &member) { return member.playerIndex == player; });
    emit membersChanged(id);
    return true;
}

std::optional<ClubMember> ClubDataManager::getMemberByPid(ClubId id, qint64 player) const
{
    const QList<ClubMember> members = getMembers(id);
    const auto found = std::ranges::find(members, player, &ClubMember::playerIndex);
    return found == members.end() ? std::nullopt : std::optional(*found);
}

QList<ClubMember> ClubDataManager::getOnlineMembers(ClubId id) const
{
    return membersWhere(id, [](const ClubMember &member) { return member.online == CLUB_ONLINE_TYPE::ONLINE; });
}

QList<ClubMember> ClubDataManager::getManagerMembers(ClubId id) const
{
    return membersWhere(id, [&](const ClubMember &member) { return isClubManager(id, member.playerIndex); });
}

QList<ClubMember> ClubDataManager::getGuestMembers(ClubId id) const
{
    return membersWhere(id, [&](const ClubMember &member) {
        // The owner can be read without a check, as membersWhere() tests nobody when the club is
        // unknown.
        return !isClubManager(id, member.playerIndex) && member.playerIndex != getClubData(id)->playerIndex;
    });
}

void ClubDataManager::merge(const ClubData &club)
{
    const auto known = std::ranges::find(m_clubs, club.id, &ClubData::id);
    // A club keeps its place while it stays on the same side, the player's own or another's. If
    // player 5 hands his club to player 8, it goes to the end of the list instead.
    if (known != m_clubs.end() && (known->playerIndex == m_uid) == (club.playerIndex == m_uid)) {
        *known = club;
        return;
    }
    if (known != m_clubs.end())
        m_clubs.erase(known);
    m_clubs << club;
}

void ClubDataManager::sortMember(ClubId id)
{
    std::ranges::sort(m_members[id], {}, [](const ClubMember &member) {
        // False sorts before true, so those online lead: 3 offline, 9 online and 7 online become
        // 7, 9, 3. KICK counts as offline.
        return std::pair(member.online != CLUB_ONLINE_TYPE::ONLINE, member.playerIndex);
    });
    emit membersChanged(id);
}

// Empty for an unknown club, even if members are stored under its id.
QList<ClubMember> ClubDataManager::membersWhere(ClubId id, const std::function<bool(const ClubMember &)> &fits) const
{
    QList<ClubMember> members = getClubData(id) ? getMembers(id) : QList<ClubMember>();
    members.removeIf(std::not_fn(fits));
    return members;
}
