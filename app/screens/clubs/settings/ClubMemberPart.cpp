/*
 * Shows a club's members in one of three modes and sends the changes he makes to the server.
 * Activation asks for the list, ackUserData() stores the answer in the ClubDataManager, and
 * resetMemberList() builds the rows from there, so what is on screen is a filtered copy and not
 * the source. A rebuild ends in getCurPageDataInfo(), which may fetch missing names; their answer
 * rebuilds again, until the rows near the visible ones need none. Tabs, sorting and search set a
 * field and rebuild.
 */
#include "screens/clubs/settings/ClubMemberPart.h"

#include "model/account/GameUser.h"
#include "screens/clubs/ClubWire.h"
#include "shell/Days.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

using namespace ClubCommands;

namespace {

// The most names that one request asks for.
constexpr int USER_LIST_PAGE_SIZE = 30;
constexpr int SORT_RULE_ACTIVE = 1;
// Rows above the top one that are looked at too, so that scrolling back a little finds their names
// filled in.
constexpr int rowsBehind = 5;
constexpr int rowsAhead = 20; // a screenful, and as much again

} // namespace

ClubMemberPart::ClubMemberPart(PartBase *owner) : ClubScreen(owner, "ClubMemberLayer")
{
    listen<manage_pb::GuestMsgAck>(MSG_CLUB_GUEST_LIST_ACK, &ClubMemberPart::ackUserData);
    listenToAnswer<manage_pb::PlayerInfoMsgAck>(MSG_CLUB_MEMBER_INFO_ACK, &ClubMemberPart::getCurPageDataInfoAck);
    listen<manage_pb::VicePresidentManageMsgAck>(MSG_CLUB_ADMIN_MANAGE_ACK, &ClubMemberPart::clubAdminManageAck);
    listen<manage_pb::TransferClubRsp>(MSG_CLUB_SUPER_ADMIN_ACK, &ClubMemberPart::ackChangeSuperAdmin);
    listen<manage_pb::ClubGuestDeleteMsgAck>(MSG_CLUB_GUEST_DELETE_ACK, &ClubMemberPart::ackDeleteUser);
    expectAnswer(MSG_CLUB_GUEST_LIST_REQ, {MSG_CLUB_GUEST_LIST_ACK}, Wait::WithSpinner);
    // Names load while he scrolls, so their request waits quietly; if it times out, onReqTimeout()
    // asks again.
    expectAnswer(MSG_CLUB_MEMBER_INFO_REQ, {MSG_CLUB_MEMBER_INFO_ACK}, Wait::Quietly);
    expectAnswer(MSG_CLUB_GUEST_DELETE_REQ, {MSG_CLUB_GUEST_DELETE_ACK}, Wait::Quietly);
}

void ClubMemberPart::checkNextPageData(int index)
{
    // A report of the same top row does nothing; a new one may ask for names.
    if (std::exchange(m_topRow, index) != index)
        getCurPageDataInfo();
}

void ClubMemberPart::onSortClick()
{
    click();
    inverteOrder();
}

void ClubMemberPart::inverteOrder()
{
    m_reversed = !m_reversed;
    resetMemberList();
}

void ClubMemberPart::onTabAddManagerClick()
{
    click();
    m_appoints = true;
    resetMemberList();
}

void ClubMemberPart::onTabDelManagerClick()
{
    click();
    m_appoints = false;
    resetMemberList();
}

// Reads the words as a member's number: " 1024 " searches for 1024, while "12a" gets a toast and
// leaves the list alone. Empty words end a search that is on, but are refused like bad input when
// there is none.
void ClubMemberPart::onSearchClick(const QString &words)
{
    click();
    bool isNumber = false;
    const qint64 id = words.trimmed().toLongLong(&isNumber);
    if (!isNumber && !(words.trimmed().isEmpty() && m_searchUid))
        return showToast(text("club_id_not_be_null"));
    m_searchUid = isNumber ? std::optional(id) : std::nullopt;
    resetMemberList();
    // resetMemberList() narrows m_shown to the one match, or leaves the full list when there is
    // none, so the first row tells whether the search succeeded.
    if (isNumber && m_shown.value(0).playerIndex != id)
        showToast(text("no_search_user"));
}

// The button means two things: in MANAGER_CHANGE it appoints, otherwise it hands the club over.
// Either request is sent from the question's callback, not from the click.
void ClubMemberPart::onAddClick(const QString &member)
{
    click();
    const qint64 id = member.toLongLong();
    if (m_showType == MANAGER_CHANGE)
        ask(question("add_manager", id), [this, id] { clubAdminManageReq(id, true); });
    else
        warn(question("give_super_manager", id), [this, id] { sendChangeSuperAdmin(id); });
}

// In MANAGER_CHANGE the member loses his post but stays in the club; in the other modes he is
// removed from it.
void ClubMemberPart::onDelClick(const QString &member)
{
    click();
    const qint64 id = member.toLongLong();
    if (m_showType == MANAGER_CHANGE)
        ask(question("del_manager", id), [this, id] { clubAdminManageReq(id, false); });
    else
        warn(question("del_member", id), [this, id] { reqDeleteUser(id); });
}

void ClubMemberPart::prepare(const std::any &data)
{
    ClubScreen::prepare(dataOr<Data>(data).clubId);
    m_showType = dataOr<Data>(data).showType;
}

void ClubMemberPart::onActivate()
{
    connect(&clubs(), &ClubDataManager::membersChanged, whileActive(), [this] { resetMemberList(); });
    connect(this, &ClubScreen::clubChanged, whileActive(), [this] { resetMemberList(); });
    m_list.askFirst();
    // Shows what the ClubDataManager already holds while the answer is on its way.
    resetMemberList();
}

/// Nobody takes the answer of a change of managers any more.
void ClubMemberPart::onDeactivate()
{
    if (isOwed(MSG_CLUB_ADMIN_MANAGE_REQ))
        sendEvent(EventLobby::EVENT_CLUB_CHECK_CREATE_ROOM);
}

void ClubMemberPart::onReqTimeout(CommandId request)
{
    if (request != MSG_CLUB_MEMBER_INFO_REQ)
        return;
    // m_namesAsked still lists the lost request and would keep getCurPageDataInfo() from sending
    // another, so it is emptied first. The pause keeps repeated timeouts from becoming a burst of
    // requests.
    schedulerFuncOnce(pauseAfterWords(), [this] {
        m_namesAsked.clear();
        getCurPageDataInfo();
    });
}

void ClubMemberPart::reqUserData()
{
    manage_pb::GuestMsg query;
    query.set_clubid(getClubId());
    query.set_clientidcode(getPartId().toStdString());
    query.set_type(SORT_RULE_ACTIVE);
    send(query, MSG_CLUB_GUEST_LIST_REQ);
}

void ClubMemberPart::ackUserData(const manage_pb::GuestMsgAck &answer)
{
    // A list answer with another part's id is dropped, but one without an id passes, so that a
    // failure sent without it still reaches m_list.fail() below.
    if (!answer.clientidcode().empty() && answer.clientidcode() != getPartId().toStdString())
        return;
    if (!isOurs(MSG_CLUB_GUEST_LIST_ACK, answer.clubid()))
        return;
    if (answer.result() != ClubResult::MembersListed)
        return m_list.fail();
    // A success must carry both our id and this club; otherwise the stored members stay as they
    // are.
    if (answer.clientidcode().empty() || answer.clubid() != getClubId())
        return;
    QList<ClubMember> members;
    std::ranges::transform(answer.gueststatus(), std::back_inserter(members), memberOf);
    clubs().setMembers(getClubId(), members);
    m_list.take();
}

/// Once a row near the visible ones lacks its name: for that one, and the next that lack theirs.
void ClubMemberPart::getCurPageDataInfo()
{
    const auto lacksName = [this](const ClubMember &one) {
        return !one.playerName && !m_nameless.contains(one.playerIndex);
    };
    // Starts five rows above the top one, pulled back so that twenty rows follow where the list
    // has them, and not below 0. With 100 members and row 40 on top it is 35; with 50 members it
    // is 30, and with 10 it is 0.
    const QList<ClubMember> onwards =
        m_shown.mid(std::max<qsizetype>(0, std::min<qsizetype>(m_topRow - rowsBehind, m_shown.size() - rowsAhead)));
    // A request on its way blocks the next one. Nothing is sent either when the 25 rows from the
    // start have their names or are known to get none, which also ends the chain through
    // resetMemberList().
    if (!m_namesAsked.isEmpty() || std::ranges::none_of(onwards.mid(0, rowsBehind + rowsAhead), lacksName))
        return;
    manage_pb::PlayerInfoMsg query;
    query.set_clientidcode(getPartId().toStdString());
    // Once a name is missing, the search runs on past those 25 rows until 30 are gathered or the
    // list ends, so one request also serves the scrolling to come.
    for (const ClubMember &member : onwards) {
        if (lacksName(member) && m_namesAsked.size() < USER_LIST_PAGE_SIZE) {
            m_namesAsked << member.playerIndex;
            query.add_playerindex(member.playerIndex);
        }
    }
    send(query, MSG_CLUB_MEMBER_INFO_REQ);
}

void ClubMemberPart::getCurPageDataInfoAck(const manage_pb::PlayerInfoMsgAck &answer)
{
    // Emptied before the checks, so that even an unusable answer clears the way for the next
    // request.
    const QList<qint64> asked = std::exchange(m_namesAsked, {});
    if (answer.clientidcode() != getPartId().toStdString() || answer.playerinfo().empty())
        return; // the next scroll asks again
    // This marks all that were asked for, also those whose names this answer brings. lacksName
    // looks at the name first, so the mark matters for the ones left out, which would otherwise be
    // asked for again and again.
    m_nameless.unite({asked.begin(), asked.end()});
    // Without this, each update could rebuild the whole list through membersChanged. Blocked
    // signals are lost, not delayed, hence the call of resetMemberList() at the end.
    QSignalBlocker untilAllAreIn(clubs());
    for (const club_pb::PlayerInfo &player : answer.playerinfo())
        clubs().updateMemberInfo(getClubId(), player.playerindex(), wordsOf(player.playername()),
                                 QString::fromStdString(player.headimageurl()));
    untilAllAreIn.unblock();
    resetMemberList();
}

void ClubMemberPart::clubAdminManageReq(qint64 member, bool appoint)
{
    manage_pb::VicePresidentManageMsg request;
    // 0 appoints and 1 dismisses; clubAdminManageAck() reads the type of the answer the same way.
    request.set_type(appoint ? 0 : 1);
    request.set_clubid(getClubId());
    request.set_playerindex(member);
    send(request, MSG_CLUB_ADMIN_MANAGE_REQ);
}

void ClubMemberPart::clubAdminManageAck(const manage_pb::VicePresidentManageMsgAck &answer)
{
    // An answer for another club still shows its result, but changes no managers.
    if (answer.result() == ClubResult::ManagerChanged && answer.clubid() == getClubId())
        clubs().updateClubManager(getClubId(), answer.playerindex(), answer.type() == 0);
    showResult(answer.result());
}

void ClubMemberPart::sendChangeSuperAdmin(qint64 member)
{
    manage_pb::TransferClubReq request;
    request.set_clubid(getClubId());
    request.set_assigneeindex(member);
    send(request, MSG_CLUB_SUPER_ADMIN_REQ);
}

void ClubMemberPart::ackChangeSuperAdmin(const manage_pb::TransferClubRsp &answer)
{
    showResult(answer.result()); // the new owner comes by a push
}

void ClubMemberPart::reqDeleteUser(qint64 member)
{
    manage_pb::ClubGuestDeleteMsg request;
    request.set_clubid(getClubId());
    request.set_playerindex(member);
    request.set_version(1);
    send(request, MSG_CLUB_GUEST_DELETE_REQ);
}

void ClubMemberPart::ackDeleteUser(const manage_pb::ClubGuestDeleteMsgAck &answer)
{
    if (!isOurs(MSG_CLUB_GUEST_DELETE_ACK, answer.clubid()))
        return;
    if (answer.result() == ClubResult::MayNotRemove)
        return showLostRights(answer.result());
    // A failure is shown in any case, a success when deleteMember() returns true; otherwise it
    // passes in silence.
    if (answer.result() != ClubResult::Removed || clubs().deleteMember(getClubId(), answer.playerindex()))
        showResult(answer.result());
    // Done whatever deleteMember() returned, so that a removed member does not stay on as a
    // manager.
    if (answer.result() == ClubResult::Removed)
        clubs().updateClubManager(getClubId(), answer.playerindex(), false);
}

// Works on a copy, so narrowing and reversing leave the stored order untouched, and sorting twice
// brings it back.
void ClubMemberPart::resetMemberList()
{
    const ClubId id = getClubId();
    m_shown = m_showType != MANAGER_CHANGE ? clubs().getMembers(id)
              : m_appoints                 ? clubs().getGuestMembers(id)
                                           : clubs().getManagerMembers(id);
    // Without a search 0 is looked for, on the premise that no member has that number. A number
    // that is not found leaves the full list, which onSearchClick() relies on.
    if (const auto sought = std::ranges::find(m_shown, m_searchUid.value_or(0), &ClubMember::playerIndex);
        sought != m_shown.end())
        m_shown = {*sought};
    if (m_reversed)
        std::ranges::reverse(m_shown);

    QList<FetchedList::Row> rows;
    for (const ClubMember &member : std::as_const(m_shown))
        rows << memberRow(member);
    m_list.setRows(rows);
    emit changed();
    getCurPageDataInfo();
}

FetchedList::Row ClubMemberPart::memberRow(const ClubMember &member) const
{
    // GUEST_LIST deletes, SUPER_MANAGER_CHANGE adds, and MANAGER_CHANGE follows the open tab. A
    // row therefore never has both canAdd and canDelete.
    const bool adds = m_showType == SUPER_MANAGER_CHANGE || (m_showType == MANAGER_CHANGE && m_appoints);
    // His own row and that of the club's playerIndex get no button, whatever the mode.
    const bool hasButton =
        manages() && member.playerIndex != app().getGameUser().uid() && member.playerIndex != club().playerIndex;
    const qint64 played = member.lastPlayClubTableTime;
    // The number goes out as text and comes back as text to onAddClick() and onDelClick(), since a
    // QML number loses digits past 2^53.
    return {{"key", QString::number(member.playerIndex)},
            {"name", member.playerName.value_or("")},
            {"head", member.headImageUrl},
            {"played", played > 0 ? localTime(played).toString("MM/dd/HH:mm") : "--"},
            {"canAdd", hasButton && adds},
            {"canDelete", hasButton && !adds}};
}

// A member who is gone, or whose name has not come yet, leaves the name in the question empty.
QString ClubMemberPart::question(const QString &key, qint64 member) const
{
    return text("club_tips." + key,
                {clubs().getMemberByPid(getClubId(), member).value_or(ClubMember()).playerName.value_or("")});
}
