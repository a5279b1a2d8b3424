/*
 * Shows one club's details and starts what can be done with it: sharing, editing, the member
 * lists, leaving and dismissing. Activation asks the server for fresh counts and heads, while the
 * rest comes from the club already stored. A flipped switch goes into m_flipped and is laid over
 * the club by wanted(), which the switch getters read, so the page shows it at once; the server
 * hears of it in onDeactivate().
 */
#include "screens/clubs/settings/ClubSettingPart.h"

#include "model/account/GameUser.h"
#include "screens/clubs/ClubWire.h"
#include "screens/clubs/settings/ClubMemberPart.h"
#include "shell/EventLobby.h"
#include "shell/GuideSteps.h"
#include "shell/MyApp.h"
#include "shell/Sharing.h"

using namespace ClubCommands;

namespace {

constexpr int mostHeads = 6;

} // namespace

ClubSettingPart::ClubSettingPart(PartBase *owner) : ClubScreen(owner, "ClubSettingLayer")
{
    listen<manage_pb::ClubInfoMsgAck>(MSG_CLUB_SHOW_INFO_MSG_ACK, &ClubSettingPart::ackShowInfoMsg);
    // The guide's click arrives as an event and shares as the button does, but without the click()
    // of onShareClick().
    listen(EventLobby::GUIDE_CLICK_SHARE_CLUB, &ClubSettingPart::shareClub);
}

QString ClubSettingPart::memberCount() const
{
    // With 3 online and a guestCount of 20 this ends in "(3/20)".
    return text("club_guest") + QString(" (%1/%2)").arg(club().onlineMemberCount).arg(club().guestCount);
}

bool ClubSettingPart::isGuided() const
{
    return app().getGameUser().account().isGuidedTo(GuideType::RunClub);
}

void ClubSettingPart::backEvent()
{
    if (!isGuided())
        deactivate();
}

void ClubSettingPart::onShareClick()
{
    click();
    shareClub();
}

void ClubSettingPart::onEditClubClick()
{
    click();
    editClubInfo();
}

void ClubSettingPart::editClubInfo()
{
    openPart("CreateClubPart", getClubId());
}

void ClubSettingPart::onMoreUserClick()
{
    click();
    // The same part serves three buttons; the showType decides what its rows offer.
    openPart("ClubMemberPart", ClubMemberPart::Data{getClubId(), ClubMemberPart::GUEST_LIST});
}

void ClubSettingPart::onManagerClick()
{
    click();
    openPart("ClubMemberPart", ClubMemberPart::Data{getClubId(), ClubMemberPart::MANAGER_CHANGE});
}

void ClubSettingPart::onGiveClick()
{
    click();
    openPart("ClubMemberPart", ClubMemberPart::Data{getClubId(), ClubMemberPart::SUPER_MANAGER_CHANGE});
}

void ClubSettingPart::onCbStartGameClick()
{
    click();
    flip(&ClubData::allowmemberstartgame);
}

void ClubSettingPart::onCbCreateRoomClick()
{
    click();
    flip(&ClubData::allowmembercreatetable);
}

void ClubSettingPart::onCbSearchClick()
{
    click();
    flip(&ClubData::Shield);
}

void ClubSettingPart::onDismissClick()
{
    click();
    dismissClub();
}

void ClubSettingPart::dismissClub()
{
    warn(text("club_tips.dismiss_club"), [this] { sendAdminCloseClubReq(); });
}

void ClubSettingPart::onQuitClick()
{
    click();
    quitClub();
}

void ClubSettingPart::quitClub()
{
    warn(text("club_tips.quit_club"), [this] { sendMemExitClubReq(); });
}

void ClubSettingPart::sendMemExitClubReq()
{
    if (getClubId() == 0)
        return; // a tester may open this page without a club
    manage_pb::ClubGuestQuitMsg request;
    // The assignment inside the call notes the club before the request goes out, so the note is in
    // place when the answer comes, even if this page has closed.
    request.set_clubid(clubs().leaving = getClubId());
    send(request, MSG_MEM_EXIT_CLUB_REQ);
}

void ClubSettingPart::sendAdminCloseClubReq()
{
    manage_pb::ClubRemoveMsg request;
    request.set_clubid(clubs().dismissing = getClubId());
    send(request, MSG_ADMIN_CLOSE_CLUB_REQ);
}

void ClubSettingPart::onActivate()
{
    manage_pb::ClubInfoMsg request;
    request.set_clubid(int(getClubId()));
    send(request, MSG_CLUB_SHOW_INFO_MSG_REQ);
}

void ClubSettingPart::onDeactivate()
{
    // Flipping a switch twice brings back the old value, so m_flipped may hold entries with
    // nothing to save. Comparing the values spares that update.
    const auto differs = [this](const auto &flipped) { return wanted().*flipped.first != wantedClub().*flipped.first; };
    if (owns() && std::ranges::any_of(m_flipped, differs))
        sendUpdate(wanted());
}

void ClubSettingPart::ackShowInfoMsg(const manage_pb::ClubInfoMsgAck &answer)
{
    // An answer for another club, or for one that is no longer stored, must not reach updateClub()
    // below.
    if (!answer.has_club() || answer.club().id() != getClubId() || !clubs().getClubData(getClubId()))
        return;
    m_heads.clear();
    for (const club_pb::PlayerInfo &player : answer.players()) {
        if (m_heads.size() < mostHeads)
            m_heads << QString::fromStdString(player.headimageurl());
    }
    emit headsChanged();
    const ClubData told = updatedClub(answer.club(), clubs());
    // Just the two counts are taken from the answer; the other fields stay as they are stored.
    ClubData counted = club();
    counted.guestCount = told.guestCount;
    counted.onlineMemberCount = told.onlineMemberCount;
    clubs().updateClub(counted);
}

void ClubSettingPart::shareClub()
{
    shareLink(*this, {text("club_share_title"), text("club_share_content", {club().clubIndex})}, ShareType::Message);
    if (isGuided()) {
        endGuide(*this, Reward::Earned);
        // The `guided` property has this as its signal; without it the view would not learn that
        // the guide is over.
        emit clubChanged();
    }
}

void ClubSettingPart::flip(Switch field)
{
    // The comparison yields 0 or 1: a switch at 1 goes to 0 and then to 1 again, and a value other
    // than 1 counts as off. It starts from wanted(), so that a second press undoes the first.
    m_flipped.append({field, wanted().*field != 1});
    emit clubChanged();
}

ClubData ClubSettingPart::wanted() const
{
    ClubData data = wantedClub();
    // Replayed in the order of the presses, so the last one for a field wins.
    for (const auto &[field, value] : m_flipped)
        data.*field = value;
    return data;
}
