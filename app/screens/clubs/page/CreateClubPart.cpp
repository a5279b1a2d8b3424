/*
 * Fills, sends and closes the form for a club; edits(), a club id other than 0, decides at each
 * step between founding and changing. A press sets m_waiting, and endWait clears it on the
 * matching answer, or on a list that comes after the request was given up. Success closes the
 * form, while failure leaves it open for another try.
 */
#include "screens/clubs/page/CreateClubPart.h"

#include "model/account/GameUser.h"
#include "model/texts/Format.h"
#include "net/SocketManager.h"
#include "screens/clubs/ClubWire.h"
#include "shell/MyApp.h"

#include <QRandomGenerator>

using namespace ClubCommands;

namespace {

constexpr int iconCount = 5;

} // namespace

CreateClubPart::CreateClubPart(PartBase *owner) : ClubScreen(owner, "CreateClubLayer")
{
    listenToAnswer<create_pb::ClubCreateMsgAck>(MSG_CLUB_CREATE_ACK, &CreateClubPart::onClubCreateAck);
    listenToAnswer<create_pb::ClubUpdateMsgAck>(MSG_CLUB_UPDATE_ACK, &CreateClubPart::onClubUpdateAck);
    listen(TE_CLUB_QUERYlIST_RSP, &CreateClubPart::onClubsListed);
    expectAnswer(MSG_CLUB_CREATE_REQ, {MSG_CLUB_CREATE_ACK}, Wait::Quietly);
    expectAnswer(MSG_CLUB_UPDATE_REQ, {MSG_CLUB_UPDATE_ACK}, Wait::Quietly);
}

void CreateClubPart::backEvent()
{
    if (!m_locked)
        deactivate();
}

void CreateClubPart::onCreateClick()
{
    // A second press while the first is unanswered sends nothing, so one wish can't found two
    // clubs.
    if (std::exchange(m_waiting, true))
        return;
    click();
    emit changed();
    // Taken before sending, so that onClubsListed can tell the new club from those he had.
    m_before = clubs().getAllClubs();
    if (edits())
        sendUpdateClub();
    else
        sendCreateClub();
}

void CreateClubPart::prepare(const std::any &data)
{
    // The base goes first: edits() below reads the club id that the base holds.
    ClubScreen::prepare(data);
    const Account &account = app().getGameUser().account();
    const QString ownName = account.name + text("club_de_club");
    // bounded(5) gives 0 to 4, so a new club gets an icon from "1" to "5".
    m_icon = edits() ? wantedClub().clubIconUrl : QString::number(QRandomGenerator::global()->bounded(iconCount) + 1);
    m_name = StringUtils::leftByLength(edits() ? wantedClub().name : ownName, longestName);
    m_summary =
        StringUtils::leftByLength(edits() ? wantedClub().summary : text("welcome_to") + ' ' + ownName, longestSummary);
    m_locked = m_guided = !edits() && account.isGuidedTo(GuideType::FoundClub);
}

/// ClubPushes tells him, and asks for the list.
void CreateClubPart::onReqTimeout(CommandId)
{
    // m_waiting stays set, because the club may have been founded all the same. The next list
    // decides it in onClubsListed.
    m_locked = false;
    emit changed();
}

/// It may be the answer alone that was lost: the club that he has founded is new here.
void CreateClubPart::onClubsListed()
{
    const auto isNew = [this](const ClubData &club) {
        // The name alone isn't enough: if he had club 7 and the list shows 7 and 9 under the same
        // name, only 9 is new.
        return club.name == m_name.trimmed() && std::ranges::find(m_before, club.id, &ClubData::id) == m_before.end();
    };
    const TimeoutManager &timeouts = app().getNetManager().getTimeoutManager();
    // While the request is still awaited, its own answer decides, not a list that may be older.
    if (m_waiting && !timeouts.isWaiting(edits() ? MSG_CLUB_UPDATE_REQ : MSG_CLUB_CREATE_REQ))
        endWait(std::ranges::any_of(clubs().getMyClubs(), isNew));
}

void CreateClubPart::sendCreateClub()
{
    create_pb::ClubCreateMsg request;
    request.set_clubiconurl(m_icon.toStdString());
    request.set_name(m_name.toStdString());
    request.set_summary(m_summary.toStdString());
    request.set_type(0);
    send(request, MSG_CLUB_CREATE_REQ);
}

void CreateClubPart::sendUpdateClub()
{
    // Starting from the known club keeps the fields that the form doesn't offer.
    ClubData wanted = wantedClub();
    wanted.name = m_name;
    wanted.summary = m_summary;
    sendUpdate(wanted);
}

void CreateClubPart::onClubCreateAck(const create_pb::ClubCreateMsgAck &answer)
{
    if (!edits())
        endWait(answer.result() == ClubResult::Created);
}

void CreateClubPart::onClubUpdateAck(const create_pb::ClubUpdateMsgAck &answer)
{
    if (edits())
        endWait(answer.result() == ClubResult::Updated);
}

void CreateClubPart::endWait(bool done)
{
    m_waiting = m_locked = false;
    emit changed();
    if (done)
        deactivate();
}
