/*
 * Turns the server's messages about clubs into changes of the shared ClubDataManager and into
 * words for the player. The constructor ties each message to a method; most of these write to the
 * model, and the rest of the app follows from there. Where a message carries too little,
 * EVENT_CLUB_CHECK_CREATE_ROOM hands the matter to the page and its list. Clubs that are lost go
 * out through the page's deleteClubData, and a changed role closes the open home by way of a
 * message box. The requests awaited here are sent from elsewhere, so their answers and timeouts
 * are dealt with even when the asking screen has closed.
 */
#include "screens/clubs/page/ClubPushes.h"

#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "screens/clubs/ClubWire.h"
#include "screens/clubs/page/LobbyClubPart.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

using namespace ClubCommands;

namespace {

// Texts of events that have no type of their own
constexpr int becameOwner = 15;
// These two stand in for MadeManager and NoManager when the club's home isn't open. The number
// ends the key of the text, so 16 reads club_event_msgs.16.
constexpr int madeManagerElsewhere = 16;
constexpr int noManagerElsewhere = 17;

} // namespace

ClubPushes::ClubPushes(LobbyClubPart &page) : PartBase(&page), m_page(page), m_clubs(app().getGameUser().clubs())
{
    listen<manage_pb::RedDotMsgAck>(MSG_RED_DOT_RSP, &ClubPushes::onRedDotRsp);
    listen<list_pb::OnlineClubMemberMsg>(CLUB_MEMBER_MSG, &ClubPushes::receiveClubMemberMsg);
    listen<list_pb::OnlineClubTableMsg>(ONLINE_CLUB_TABLE_MSG, &ClubPushes::receiveOnlineClubTableMsg);
    listen<manage_pb::PushPlayerOnlineAck>(MSG_CLUB_MEMBER_STATUS_CHANGE, &ClubPushes::ackUserStatusChange);
    listen<Event>(MSG_CLUB_PUSH_EVENT, &ClubPushes::recvClubPushEvent);
    listen<Event>(MSG_CLUB_PUSH_EVENT_NEW, &ClubPushes::recvClubPushEventNew);
    listen<create_pb::ClubCreateMsgAck>(MSG_CLUB_CREATE_ACK, &ClubPushes::onClubCreateAck);
    listen<create_pb::ClubUpdateMsgAck>(MSG_CLUB_UPDATE_ACK, &ClubPushes::onClubUpdateAck);
    listen<manage_pb::ClubGuestQuitMsgAck>(MSG_MEM_EXIT_CLUB_RSP, &ClubPushes::recvMemExitClubRsp);
    listen<manage_pb::ClubRemoveMsgAck>(MSG_ADMIN_CLOSE_CLUB_RSP, &ClubPushes::recvAdminCloseClubRsp);
    expectAnswer(MSG_CLUB_CREATE_REQ, {MSG_CLUB_CREATE_ACK}, Wait::Quietly);
    expectAnswer(MSG_CLUB_UPDATE_REQ, {MSG_CLUB_UPDATE_ACK}, Wait::Quietly);
    // The answers to this request and the next two have no method here; they are awaited so that
    // onReqTimeout can tell him when one is lost.
    expectAnswer(MSG_CLUB_ADMIN_MANAGE_REQ, {MSG_CLUB_ADMIN_MANAGE_ACK}, Wait::Quietly);
    expectAnswer(MSG_CLUB_SUPER_ADMIN_REQ, {MSG_CLUB_SUPER_ADMIN_ACK}, Wait::Quietly);
    expectAnswer(MSG_CLUB_GUEST_DELETE_REQ, {MSG_CLUB_GUEST_DELETE_ACK}, Wait::Quietly);
    expectAnswer(MSG_MEM_EXIT_CLUB_REQ, {MSG_MEM_EXIT_CLUB_RSP}, Wait::WithSpinner);
    expectAnswer(MSG_ADMIN_CLOSE_CLUB_REQ, {MSG_ADMIN_CLOSE_CLUB_RSP}, Wait::WithSpinner);
}

/// The page that he gave the order on may have gone by now. What has become of it, the list tells.
void ClubPushes::onReqTimeout(CommandId)
{
    tellTimeOut();
    sendEvent(EventLobby::EVENT_CLUB_CHECK_CREATE_ROOM);
}

void ClubPushes::onRedDotRsp(const manage_pb::RedDotMsgAck &push)
{
    m_clubs.updateRedPoint(push.clubid(), redPointsOf(push.reddot()));
}

void ClubPushes::receiveClubMemberMsg(const list_pb::OnlineClubMemberMsg &push)
{
    // The push has nothing but counts, so a club that isn't in the model is left out rather than
    // added without a name. The model hands out a const pointer; the change is made on a copy and
    // goes back through updateClub.
    if (const ClubData *known = m_clubs.getClubData(push.clubid())) {
        ClubData club = *known;
        club.guestCount = push.count();
        club.onlineMemberCount = push.onlinecount();
        m_clubs.updateClub(club);
    }
}

void ClubPushes::receiveOnlineClubTableMsg(const list_pb::OnlineClubTableMsg &push)
{
    if (const ClubData *known = m_clubs.getClubData(push.clubid())) {
        ClubData club = *known;
        club.tableCount = push.count();
        m_clubs.updateClub(club);
    }
}

void ClubPushes::ackUserStatusChange(const manage_pb::PushPlayerOnlineAck &push)
{
    // An index that was not sent reads as 0 in protobuf and names nobody. Without playerinfo, the
    // name and picture below would be overwritten with empty ones.
    if (!push.has_clubid() || !push.has_playerinfo() || push.gueststatus().guestindex() == 0)
        return;
    ClubMember member = memberOf(push.gueststatus());
    member.playerName = wordsOf(push.playerinfo().playername());
    member.headImageUrl = QString::fromStdString(push.playerinfo().headimageurl());
    if (push.isguest()) {
        m_clubs.updateMember(push.clubid(), member);
    } else {
        // The push says that he is no longer a guest of the club, so he leaves both the members
        // and the managers.
        m_clubs.deleteMember(push.clubid(), member.playerIndex);
        m_clubs.updateClubManager(push.clubid(), member.playerIndex, false); // he would come back as one
    }
}

void ClubPushes::recvClubPushEvent(const Event &event)
{
    if (!checkWhole(event))
        return;
    const ClubData club = copyClubData(event.club());
    const qint64 type = event.type();
    // A club that is known already is not written again, since the one in the event may lack its
    // counts.
    if (type == ClubEvent::Accepted && !m_clubs.getClubData(club.id)) {
        m_clubs.updateClub(club);
        if (!event.club().has_guestcount() || !event.club().has_tablecount())
            sendEvent(EventLobby::EVENT_CLUB_CHECK_CREATE_ROOM); // the list of clubs has them
    } else if (type == ClubEvent::Dismissed || type == ClubEvent::Removed || type == ClubEvent::OwnerLostRight) {
        m_page.deleteClubData(club.id);
    }
    // The club was copied from the event, so the text can still name it after deleteClubData. The
    // text for OwnerLostRight takes the player's name alone; the others get name, index and
    // player.
    showTips(type == ClubEvent::OwnerLostRight ? eventText(type, {club.playerName})
                                               : eventText(type, {club.name, club.clubIndex, club.playerName}));
}

void ClubPushes::recvClubPushEventNew(const Event &event)
{
    if (!checkWhole(event))
        return;
    // Events of other types pass without any effect.
    if (event.type() == ClubEvent::Changed || event.type() == ClubEvent::SwitchChanged)
        onClubChanged(event.type(), updatedClub(event.club(), m_clubs));
    else if (event.type() == ClubEvent::MadeManager || event.type() == ClubEvent::NoManager)
        onRoleChanged(event.type(), updatedClub(event.club(), m_clubs));
}

void ClubPushes::onClubChanged(qint64 type, const ClubData &club)
{
    if (!m_clubs.getClubData(club.id))
        return;
    // This reads the model anew at each call, so the same question can be asked before and after
    // updateClub.
    const auto owns = [&] { return m_clubs.myType(club.id) == CLUB_GUEST_TYPE::MANAGER_SUPER; };
    // It must be read before updateClub, or there would be nothing to compare with. If he owned
    // the club and the update gives it to another, this is true and owns() below is false: he
    // reads the event's own text. The other way round he reads text 15.
    const bool owned = owns();
    m_clubs.updateClub(club);
    if (owned != owns() && m_page.isInHome(club.id))
        tellAndCloseHome(club.id, owned ? eventText(type, {club.playerName}) : eventText(becameOwner, {club.name}));
}

void ClubPushes::onRoleChanged(qint64 type, const ClubData &club)
{
    m_clubs.updateClub(club);
    // An open home was built for his old role, so it is closed after the message. With no home
    // open, a tip that names the club by its index is enough.
    if (m_page.isInHome(club.id))
        tellAndCloseHome(club.id, eventText(type, {club.name, club.clubIndex}));
    else
        showTips(
            eventText(type == ClubEvent::MadeManager ? madeManagerElsewhere : noManagerElsewhere, {club.clubIndex}));
}

void ClubPushes::onClubCreateAck(const create_pb::ClubCreateMsgAck &answer)
{
    if (answer.result() == ClubResult::Created && answer.has_club()) {
        m_clubs.updateClub(copyClubData(answer.club()));
        // The model comes first: the guide hears this signal at once and looks for the new club
        // among his own.
        emit clubCreated();
    } else if (answer.result() == ClubResult::Created) {
        sendEvent(EventLobby::EVENT_CLUB_CHECK_CREATE_ROOM); // the list of clubs has it
    }
    showResult(answer.result());
}

void ClubPushes::onClubUpdateAck(const create_pb::ClubUpdateMsgAck &answer)
{
    if (answer.result() != ClubResult::Updated)
        return showResult(answer.result());
    const ClubData club = updatedClub(answer.club(), m_clubs);
    const ClubData *before = m_clubs.getClubData(club.id);
    if (!before)
        return;
    // Compared before updateClub, which may change or move what the pointer shows. A change of
    // other settings passes without words, and a new name or introduction is confirmed to the
    // owner alone.
    const bool readsAnew = before->name != club.name || before->summary != club.summary;
    m_clubs.updateClub(club);
    if (readsAnew && m_clubs.myType(club.id) == CLUB_GUEST_TYPE::MANAGER_SUPER)
        showResult(answer.result());
}

void ClubPushes::recvMemExitClubRsp(const manage_pb::ClubGuestQuitMsgAck &answer)
{
    showResult(answer.result());
    // An answer without a club id reads as 0; then the id kept in the model is used. With clubid 0
    // and leaving 42, club 42 is deleted.
    if (answer.result() == ClubResult::Left)
        m_page.deleteClubData(answer.clubid() ? answer.clubid() : m_clubs.leaving);
}

void ClubPushes::recvAdminCloseClubRsp(const manage_pb::ClubRemoveMsgAck &answer)
{
    showResult(answer.result());
    if (answer.result() == ClubResult::Dismissed)
        m_page.deleteClubData(answer.clubid() ? answer.clubid() : m_clubs.dismissing);
}

// Tells him of an event that lacks its type or its club. On false the caller must stop before it
// touches the model.
bool ClubPushes::checkWhole(const Event &event)
{
    const bool whole = event.has_type() && event.has_club();
    if (!whole)
        showToast(text("net_error"));
    return whole;
}

QString ClubPushes::eventText(qint64 number, const QVariantList &values) const
{
    // For number 15 the key is club_event_msgs.15. A type without a text gives an empty string
    // instead of a lookup that can't succeed.
    const QString key = QString("club_event_msgs.%1").arg(number);
    return app().texts().contains(key) ? text(key, values) : QString();
}

/// His role has changed. However the box closes, the home goes with it.
void ClubPushes::tellAndCloseHome(ClubId id, const QString &message)
{
    // The id is captured by value, as the box closes long after the event and its club are gone.
    // closeHome checks it again, so another club's home that was opened meanwhile stays.
    if (PartBase *box = showTips(message))
        connect(box, &PartBase::deactivated, whileActive(), [this, id] { m_page.closeHome(id); });
}

void ClubPushes::showResult(qint64 result)
{
    showToast(app().texts().getServerError(int(result)));
}
