/*
 * Translates club messages into the model's types and a changed club back into a request. Fields
 * that a message leaves out get defaults in copyClubData; updatedClub builds on that and restores
 * counts the model already knows. Red dot numbers pass through countOf, whether kept by type or
 * summed.
 */
#include "screens/clubs/ClubWire.h"

namespace {

qint64 countOf(const club_pb::RedDot &dot)
{
    // Numbers are held between 0 and the largest int: dots of 4 and -3 add up to 4, not 1.
    return std::clamp<qint64>(dot.number(), 0, std::numeric_limits<int>::max());
}

} // namespace

ClubData copyClubData(const club_pb::Club &club)
{
    constexpr qsizetype longText = 2000;
    // The has_ checks tell a field that was sent as 0 from one that is missing. An
    // allowmembercreatetable of 0 stays 0, but a missing one becomes 1; a missing status becomes
    // -1.
    return {.id = club.id(),
            .clubIndex = wordsOf(club.clubindex()),
            .name = wordsOf(club.name()),
            .summary = wordsOf(club.summary(), longText),
            .clubIconUrl = wordsOf(club.clubiconurl()),
            .playerIndex = club.playerindex(),
            .playerName = wordsOf(club.playername()),
            .headImageUrl = wordsOf(club.headimageurl(), longText),
            .guestCount = club.guestcount(),
            .onlineMemberCount = club.onlinemembercount(),
            .tableCount = club.tablecount(),
            .status = club.has_status() ? club.status() : -1,
            .clublevel = club.has_clublevel() ? club.clublevel() : 1,
            .allowmembercreatetable = club.has_allowmembercreatetable() ? club.allowmembercreatetable() : 1,
            .allowmemberstartgame = club.has_allowmemberstartgame() ? club.allowmemberstartgame() : 1,
            .Shield = club.has_shield() ? club.shield() : 1,
            .managerIndexs = {club.vicepresidentindex().begin(), club.vicepresidentindex().end()}};
}

ClubData updatedClub(const club_pb::Club &club, const ClubDataManager &known)
{
    ClubData data = copyClubData(club);
    // With 12 members known, a message without guestcount would read as 0 and so keeps 12, while a
    // 0 that was really sent is taken. A club not known before keeps what copyClubData gave.
    if (const ClubData *before = known.getClubData(data.id)) {
        data.guestCount = club.has_guestcount() ? data.guestCount : before->guestCount;
        data.onlineMemberCount = club.has_onlinemembercount() ? data.onlineMemberCount : before->onlineMemberCount;
        data.tableCount = club.has_tablecount() ? data.tableCount : before->tableCount;
    }
    return data;
}

ClubMember memberOf(const club_pb::GuestStatus &status)
{
    return {.playerIndex = status.guestindex(),
            .mark = status.mark(),
            .online = CLUB_ONLINE_TYPE(status.online()),
            .guestId = status.guestid(),
            .joinTime = status.jointime(),
            .lastPlayClubTableTime = status.lastplayclubtabletime()};
}

ClubDataManager::RedPoints redPointsOf(const google::protobuf::RepeatedPtrField<club_pb::RedDot> &dots)
{
    ClubDataManager::RedPoints counts;
    // A type that comes twice keeps its last number: 2 and then 3 give 3 here, but 5 in
    // getRedCountByData.
    for (const club_pb::RedDot &dot : dots)
        counts[RED_POINT_TYPE(dot.type())] = countOf(dot);
    return counts;
}

qint64 getRedCountByData(const google::protobuf::RepeatedPtrField<club_pb::RedDot> &dots)
{
    qint64 sum = 0;
    for (const club_pb::RedDot &dot : dots)
        sum += countOf(dot);
    return sum;
}

// Needs a complete ClubData, since the request replaces all of the club's terms: a field left
// empty in the copy would be sent empty. Counts, level and owner are not part of it.
create_pb::ClubUpdateMsg updateOf(const ClubData &club)
{
    create_pb::ClubUpdateMsg request;
    request.set_clubid(club.id);
    request.set_clubiconurl(club.clubIconUrl.toStdString());
    request.set_name(club.name.toStdString());
    request.set_summary(club.summary.toStdString());
    request.set_allowmembercreatetable(club.allowmembercreatetable);
    request.set_allowmemberstartgame(club.allowmemberstartgame);
    request.set_shield(club.Shield);
    return request;
}
