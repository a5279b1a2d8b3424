/*
 * Gives the club screens their common ground: the club's id, its current data, requests, the
 * matching of answers, and message boxes. The data stays in the ClubDataManager and is looked up
 * by id at each use; a change there is passed on as clubChanged. To change a club, a screen starts
 * from wantedClub, alters the copy and gives it to sendUpdate.
 */
#include "screens/clubs/ClubScreen.h"

#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "screens/clubs/ClubWire.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

ClubScreen::ClubScreen(PartBase *owner, const QString &layout) : PartBase(owner)
{
    setLayout("Clubs/" + layout, Place::Dialog);
    connect(&clubs(), &ClubDataManager::changed, this, &ClubScreen::clubChanged);
}

QVariantMap ClubScreen::rowOf(const ClubData &club)
{
    // The key is text, as a large 64-bit id would lose digits as a JavaScript number.
    return {{"key", QString::number(club.id)},
            {"number", club.clubIndex},
            {"name", club.name},
            {"summary", club.summary},
            {"icon", club.clubIconUrl},
            {"owner", club.playerName},
            {"ownerHead", club.headImageUrl},
            {"members", QString::number(club.guestCount)},
            {"tables", QString::number(club.tableCount)},
            {"level", QString("lv: %1").arg(club.clublevel)}};
}

// ClubInfoTipsPart and JoinClubFilterPart override this for data of their own, so their m_clubId
// stays 0.
void ClubScreen::prepare(const std::any &data)
{
    m_clubId = dataOr<ClubId>(data);
}

ClubDataManager &ClubScreen::clubs() const
{
    return app().getGameUser().clubs();
}

ClubData ClubScreen::club() const
{
    const ClubData *known = clubs().getClubData(m_clubId);
    return known ? *known : ClubData();
}

ClubData ClubScreen::wantedClub() const
{
    const ClubData &updating = clubs().updating;
    // Suppose he turns allowmembercreatetable from 1 to 0 and renames the club before the answer.
    // Built on updating, the second request still carries 0; built on club() it would carry 1 and
    // undo the first change.
    return updating.id == m_clubId && isOwed(ClubCommands::MSG_CLUB_UPDATE_REQ) ? updating : club();
}

void ClubScreen::sendUpdate(const ClubData &wanted)
{
    // Stored before sending, so that the next wantedClub builds on it. There is one such slot for
    // all clubs, hence the check of the id there.
    clubs().updating = wanted;
    send(updateOf(wanted), ClubCommands::MSG_CLUB_UPDATE_REQ);
}

void ClubScreen::send(const google::protobuf::MessageLite &request, CommandId command)
{
    sendProtoMsg(request, command, LOBBY_GAME_ID);
}

bool ClubScreen::isOwed(CommandId request) const
{
    return app().getNetManager().getTimeoutManager().isOwed(request);
}

bool ClubScreen::isOurs(CommandId answer, ClubId named) const
{
    // An id of 0 or below means that the answer names no club.
    if (named <= 0)
        return !isForAnother(answer);
    // Only an answer that names this club is claimed; one for another club is left alone.
    if (named == m_clubId)
        app().getNetManager().getTimeoutManager().claim(this, answer);
    return named == m_clubId;
}

void ClubScreen::sendCancelReddotReq(RED_POINT_TYPE type)
{
    // With nothing to clear, no request is sent.
    if (clubs().getRedPointByType(m_clubId, type) == 0)
        return;
    manage_pb::CancelRedDotMsg request;
    request.set_clubid(m_clubId);
    request.set_type(int(type));
    send(request, ClubCommands::MSG_CANCEL_REDDOT_REQ);
    clubs().setRedPointByType(m_clubId, type, 0); // there is no answer
}

void ClubScreen::showResult(qint64 result)
{
    showToast(app().texts().getServerError(int(result)));
}

void ClubScreen::ask(const QString &question, std::function<void()> yes)
{
    openPart("LBTipsPart", Tips{.info_txt = question, .left_click = std::move(yes)});
}

void ClubScreen::warn(const QString &question, std::function<void()> yes)
{
    openPart("LBTipsPart", Tips{.info_txt = question, .left_click = std::move(yes), .danger = true});
}

void ClubScreen::showLostRights(qint64 result)
{
    if (PartBase *box = openPart("LBTipsPart", Tips{.info_txt = app().texts().getServerError(int(result))})) {
        // The events wait until the box closes, so that he can read the reason before the home
        // goes.
        connect(box, &PartBase::deactivated, whileActive(), [this] {
            sendEvent(EventLobby::EVENT_CLUB_CHECK_CREATE_ROOM);
            sendEvent(EventLobby::EVENT_CLOSE_WIEW, QString("ClubHomePart"));
        });
    }
}
