/*
 * Finds out what room a number stands for and hands it to the lobby with
 * EVNET_LOBBY_QUICK_JOIN_ROOM. The questions follow one another, and m_step names the open one. A
 * number handed in first asks whether the player already sits in a room; a typed one starts with
 * whether its club lets him in. The last question is which game is played there. An answer that
 * doesn't fit m_step is dropped, so stopWaiting() is enough to abandon a search.
 */
#include "screens/rooms/JoinRoomPart.h"

#include "kyd_lobby_club_manage_message.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "net/TimeoutManager.h"
#include "protocol/ClubCommands.h"
#include "protocol/RoomEntry.h"
#include "protocol/SocketConfig.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "shell/WayBack.h"

using namespace kyd_roomProxy_pb;
using namespace SocketConfig;

namespace {

constexpr GameId cardGame = SubGameConfig::GAME_ID;
// Comes as the retcode of an answer whose result is 0.
constexpr int notAMember = 3;

} // namespace

JoinRoomPart::JoinRoomPart(PartBase *owner) : PartBase(owner)
{
    listen<QueryPlayerRoomBeforeQuickJoinRsp>(MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK,
                                              &JoinRoomPart::onQueryRoomInfoRsp);
    listen<PlayerClubMsgRsp>(MSG_PLAYER_ROOMNO_CLUB_ACK, &JoinRoomPart::queryRoomIsClubRsp);
    listen<QueryRoomGameIDResponse>(MSG_QUERY_ROOM_GAMEID_RSP, &JoinRoomPart::onQueryRoomGameIdRsp);
    listen(EventLobby::EVENT_LOBBY_SERVER_BUSY, &JoinRoomPart::onServerBusy);
    expectAnswer(MSG_PLAYER_ROOMNO_CLUB, {MSG_PLAYER_ROOMNO_CLUB_ACK, MSG_LOGIC_SERVER_FAKE_DEATH}, Wait::Quietly);
    expectAnswer(MSG_QUERY_ROOM_GAMEID_REQ, {MSG_QUERY_ROOM_GAMEID_RSP, MSG_LOGIC_SERVER_FAKE_DEATH}, Wait::Quietly);
}

void JoinRoomPart::onNumberClick(int digit)
{
    click();
    // Further digits are ignored once the number is complete, so they can't disturb or repeat its
    // search.
    if (m_digits.size() == length())
        return;
    setNumber(m_digits + QString::number(digit));
    if (m_digits.size() == length())
        queryRoomIsClub();
}

void JoinRoomPart::onBackButton()
{
    click();
    // The number is about to change, so the answer for the old one must find no open step. With no
    // digits left, left(-1) returns the empty string as it is.
    stopWaiting();
    setNumber(m_digits.left(m_digits.size() - 1));
}

void JoinRoomPart::onButtonClose()
{
    click(Sound::Close);
    deactivate();
}

void JoinRoomPart::onMaskClick()
{
    click();
    deactivate();
}

void JoinRoomPart::prepare(const std::any &data)
{
    const auto number = dataOr<QString>(data);
    m_enterType = number.size() == length() ? ENTER_TYPE::REBOOT_CLIPBARD : ENTER_TYPE::INPUT_NUMBER;
    // A string of any other length is dropped, and the keypad opens empty.
    setNumber(isHandedIn() ? number : QString());
    setLayout(isHandedIn() ? "" : "Rooms/JoinRoomLayer", Place::Dialog);
}

void JoinRoomPart::onActivate()
{
    if (isHandedIn())
        sendQueryRoomInfoReq();
    else
        playSound(Sound::DialogOpen);
}

void JoinRoomPart::onDeactivate()
{
    stopWaiting();
}

void JoinRoomPart::sendQueryRoomInfoReq()
{
    QueryPlayerRoomReq request;
    request.set_roomtype(RoomEntry::privateRoomType);
    await(Step::OwnRoom);
    sendProtoMsg(request, MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN, cardGame);
}

void JoinRoomPart::onQueryRoomInfoRsp(const QueryPlayerRoomBeforeQuickJoinRsp &answer)
{
    if (m_step != Step::OwnRoom)
        return;
    if (answer.result() != 0)
        return fail(text("net_error"));
    // No game, or the lobby's, means that he sits in no room, and the search goes on with the
    // number. Otherwise he is offered the way back to his seat in place of the new room.
    if (answer.gameid() < 1 || answer.gameid() == LOBBY_GAME_ID)
        return queryRoomIsClub();
    endSearch();
    showTips(wayBackOffer(app(), GameId(answer.gameid())));
}

void JoinRoomPart::queryRoomIsClub()
{
    m_roomNumber = typedNumber();
    // Kept even after a correction, so that isForLatest() can recognise a late answer to an
    // earlier number.
    m_asked << m_roomNumber;
    PlayerClubMsgReq request;
    request.set_roomno(m_roomNumber);
    request.set_playerindex(app().getGameUser().uid());
    await(Step::Club);
    sendProtoMsg(request, MSG_PLAYER_ROOMNO_CLUB, cardGame);
}

void JoinRoomPart::queryRoomIsClubRsp(const PlayerClubMsgRsp &answer)
{
    if (m_step != Step::Club || !isForLatest(MSG_PLAYER_ROOMNO_CLUB, answer.roomno()))
        return;
    // From here on the server's own number for the room is used. The typed digits stay as they
    // are.
    if (answer.roomno() != 0)
        m_roomNumber = answer.roomno();
    if (answer.result() != 0)
        fail(text("club_query_room_error_tips"));
    else if (answer.retcode() == notAMember)
        offerMembership(answer.clubid());
    else
        sendQueryRoomGameIdReq();
}

void JoinRoomPart::offerMembership(qint64 clubId)
{
    // Not endSearch(), which would close a part with a number handed in while the box still has to
    // call back into it.
    stopWaiting();
    openPart("LBTipsPart", Tips{.title_txt = text("can_not_enter_room"),
                                .info_txt = text("club_enter_room_error_tips"),
                                .left_btn_text = text("req_join"),
                                .left_click = [this, clubId] { guestApplyReq(clubId); },
                                .right_click = [this] { endSearch(); }});
}

void JoinRoomPart::guestApplyReq(qint64 clubId)
{
    kyd_lobby_club_manage_message_pb::ClubGuestApplyMsg request;
    request.set_clubid(clubId);
    sendProtoMsg(request, ClubCommands::MSG_GUEST_APPLY_REQ, cardGame);
    deactivate();
}

void JoinRoomPart::sendQueryRoomGameIdReq()
{
    QueryRoomGameIDRequest request;
    request.set_roomid(m_roomNumber);
    await(Step::Game);
    sendProtoMsg(request, MSG_QUERY_ROOM_GAMEID_REQ, cardGame);
}

void JoinRoomPart::onQueryRoomGameIdRsp(const QueryRoomGameIDResponse &answer)
{
    if (m_step != Step::Game || !isForLatest(MSG_QUERY_ROOM_GAMEID_REQ, answer.roomid()))
        return;
    if (answer.errcode() != 0) {
        // The number leads nowhere, so the keypad is emptied for another one. The other failures
        // leave the digits.
        setNumber({});
        return fail(app().texts().getServerError(int(answer.errcode())));
    }
    // Closes first: its stopWaiting() hides the spinner, and after the event that would hit the
    // one that the entry has just shown.
    deactivate();
    sendEvent(EventLobby::EVNET_LOBBY_QUICK_JOIN_ROOM,
              QuickStartConf{.roomId = answer.roomid() != 0 ? answer.roomid() : m_roomNumber,
                             .subGameId = GameId(answer.gameid())});
}

/// The server may know the room by another number than the one it was asked for, or name none. Then the order of the
/// answers decides. It leaves out the very late ones, but those may still name a number that he has corrected.
bool JoinRoomPart::isForLatest(CommandId request, qint64 named) const
{
    if (named == m_roomNumber)
        return true;
    // After 1234 was corrected to 1235, an answer that names 1234 is rejected. One that names 1235
    // fits even if the server has since given the room another number. For 0 or an unknown number,
    // only isOwed() decides.
    const bool isCorrected = named != 0 && named != typedNumber() && m_asked.contains(named);
    return !isCorrected && !app().getNetManager().getTimeoutManager().isOwed(request);
}

void JoinRoomPart::onServerBusy()
{
    // The event also comes when another part's request was turned away.
    if (m_step != Step::None)
        fail(text("server_is_busy"));
}

void JoinRoomPart::await(Step step)
{
    m_step = step;
    // Each question gets the full time anew.
    m_patience.once(TimeoutManager::TIMEOUT_SECONDS, [this] { wasToldWhy() ? endSearch() : fail(text("time_out")); });
    // For a number handed in, the spinner of Step::OwnRoom simply stays up during Step::Club.
    if (step != Step::Club) // until then, a typed number can still be corrected
        app().showLoading();
}

void JoinRoomPart::stopWaiting()
{
    m_patience.stop();
    // Where nothing was awaited, the spinner may belong to somebody else and is left alone.
    if (std::exchange(m_step, Step::None) != Step::None)
        app().hideLoading();
}

void JoinRoomPart::fail(const QString &reason)
{
    // Comes first, so that the spinner is gone, and a part with a number handed in closed, before
    // the box opens.
    endSearch();
    showTips(reason);
}

/// The keypad stays for another try.
void JoinRoomPart::endSearch()
{
    stopWaiting();
    if (isHandedIn())
        deactivate();
}

void JoinRoomPart::setNumber(const QString &digits)
{
    m_digits = digits;
    emit digitsChanged();
}
