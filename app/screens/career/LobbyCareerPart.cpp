/*
 * Fetches the player's totals, his rooms and the hands of a room, and prepares them for QML.
 * onShow sends a probe and asks for totals and the first page of rooms after a delay. m_list asks
 * for pages through reqRecordList; onRecordListAck merges each into m_records, and showRows sorts
 * and hands them back to m_list. Hands go another way: showDetail opens the dialog, and
 * reqDetailRecord and onDetailRecordAck take turns so that one room is asked for at a time.
 */
#include "screens/career/LobbyCareerPart.h"

#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "net/EnterSubGame.h"
#include "net/TimeoutManager.h"
#include "protocol/Messages.h"
#include "protocol/SocketConfig.h"
#include "screens/career/CareerDetailPart.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"

using namespace kyd_game_message_pb;
using namespace SocketConfig;

namespace {

RoomRecord recordOf(const VipRoomRecord &room)
{
    RoomRecord record{.roomId = QString::fromStdString(room.roomid()),
                      .roomName = wordsOf(room.roomname()),
                      .endTime = room.endtime(),
                      .score = room.score(),
                      .rate = room.rate(),
                      .round = room.round(),
                      .bottom = room.bottom()};
    // Set last, because end() needs endTime. Room 4711 gets "4711_" and the day it ended, or today
    // while it runs, so the key of a running room changes at midnight.
    record.key = record.roomId + record.end().toString("_yyyy-MM-dd");
    return record;
}

} // namespace

LobbyCareerPart::LobbyCareerPart(PartBase *lobby) : LobbyPage(lobby, "Career/LobbyCareerLayer")
{
    listen(EventLobby::EVENT_LOBBY_LOGGED_IN_AGAIN, &LobbyCareerPart::onLoggedInAgain);
    listenToAnswer<GetPlayerRateInfoMsgAck>(MSG_CAREER_RATE_INFO_ACK, &LobbyCareerPart::onRateInfoAck);
    listenToAnswer<GetVipRoomListMsgAck>(MSG_GET_VIP_ROOM_RECORD_ACK, &LobbyCareerPart::onRecordListAck);
    listenToAnswer<GetVipGameRecordMsgAck>(MSG_GET_VIP_RECORD_DETAIL_ACK, &LobbyCareerPart::onDetailRecordAck);
    expectAnswer(MSG_CAREER_RATE_INFO_REQ, {MSG_CAREER_RATE_INFO_ACK}, Wait::Quietly);
    expectAnswer(MSG_GET_VIP_ROOM_RECORD, {MSG_GET_VIP_ROOM_RECORD_ACK}, Wait::Quietly);
    expectAnswer(MSG_GET_VIP_RECORD_DETAIL, {MSG_GET_VIP_RECORD_DETAIL_ACK}, Wait::Quietly);
}

QVariantMap LobbyCareerPart::totals() const
{
    // Periods count from 1 and the list from 0: period 2 reads entry 1, the week. Before the first
    // answer the list is empty, and value() gives zeros.
    const Totals shown = m_totals.value(m_period - 1);
    return {{"profit", double(shown.profit)},
            {"rate", QString("%1%").arg(shown.rate)},
            {"games", QString::number(shown.totalGames)},
            {"hands", QString::number(shown.totalHands)}};
}

void LobbyCareerPart::choiceTotalTab(int period)
{
    click(Sound::None);
    // Nothing is requested, since one answer brings the totals of all three periods.
    m_period = period;
    emit totalsChanged();
}

void LobbyCareerPart::showDetail(const QString &key)
{
    click();
    const auto record = std::ranges::find(m_records, key, &RoomRecord::key);
    // The key may have left the list since the row was drawn, and a second click must not open a
    // second dialog.
    if (record == m_records.end() || isOpen(m_detail))
        return;
    m_detail = qobject_cast<CareerDetailPart *>(openPart("CareerDetailPart", *record));
    // While the timer runs, another room's hands are still awaited. The new dialog's turn comes
    // with that answer or when the timer ends.
    if (!m_handsAwaited.isRunning())
        reqDetailRecord();
}

void LobbyCareerPart::onShow()
{
    EnterSubGame(app().getNetManager(), SubGameConfig::GAME_ID).sendReconnectReq();
    // Drops a request still pending from an earlier showing, so that showing the page twice in
    // quick succession asks once.
    unScheduler(m_firstRequest);
    m_firstRequest = schedulerFuncOnce(EnterSubGame::afterProbe, [this] {
        m_list.askFirst();
        reqRateInfo();
    });
}

/// The server wants the probe on each connection.
void LobbyCareerPart::onLoggedInAgain()
{
    if (isShown())
        onShow();
}

void LobbyCareerPart::reqRateInfo()
{
    GetPlayerRateInfoMsg request;
    request.set_playerindex(app().getGameUser().uid());
    sendProtoMsg(request, MSG_CAREER_RATE_INFO_REQ, SubGameConfig::GAME_ID);
}

void LobbyCareerPart::onRateInfoAck(const GetPlayerRateInfoMsgAck &answer)
{
    m_totals.clear();
    // The order must match the periods 1 to 3, as totals() picks by position. A period without
    // games shows zeros, whatever profit or rate came with it.
    for (const PlayerRate &rate : {answer.todayrate(), answer.weekrate(), answer.monthrate()})
        m_totals << (rate.totalgames() == 0 ? Totals()
                                            : Totals{rate.profit(), rate.rate(), rate.totalgames(), rate.totalhands()});
    emit totalsChanged();
}

void LobbyCareerPart::reqRecordList(int page)
{
    GetVipRoomListMsg request;
    request.set_playerindex(app().getGameUser().uid());
    request.set_pageindex(page);
    sendProtoMsg(request, MSG_GET_VIP_ROOM_RECORD, SubGameConfig::GAME_ID);
}

void LobbyCareerPart::onRecordListAck(const GetVipRoomListMsgAck &answer)
{
    // An answer for a page that the list doesn't wait for is dropped before it touches m_records.
    if (!m_list.awaits(answer.currentpage()))
        return;
    QList<RoomRecord> page;
    std::ranges::transform(answer.record(), std::back_inserter(page), recordOf);
    // A room that ran when it was last listed may have another day in its key by now.
    m_records.removeIf([&](const RoomRecord &known) {
        // Either match drops the known copy, and the fresh one is appended below. Rooms from other
        // pages stay, so the pages add up.
        return std::ranges::any_of(page, [&](const RoomRecord &listed) {
            return listed.key == known.key || (known.endTime < 0 && listed.roomId == known.roomId);
        });
    });
    m_records << page;
    showRows();
    const qint64 totalPages = page.isEmpty() ? 0 : answer.totalpage(); // or the next would be asked for without end
    m_list.take(answer.currentpage(), totalPages);
}

void LobbyCareerPart::showRows()
{
    // Read once, so that all comparisons in the sort use the same time.
    const qint64 now = Clock::sinceEpoch().count();
    // Latest first, with running rooms on top: at a time of 1000 a running room counts as 1001 and
    // stands before those that ended at 950 and 900. Rooms with equal times keep their order.
    std::ranges::stable_sort(m_records, std::greater(),
                             [now](const RoomRecord &record) { return record.endTime < 0 ? now + 1 : record.endTime; });
    QList<FetchedList::Row> rows;
    DayTitles days(*this);
    for (const RoomRecord &record : std::as_const(m_records)) {
        rows << record.row();
        // A running room falls under today, because end() then gives the present time.
        rows.last()["title"] = days.titleFor(record.end().date());
    }
    m_list.setRows(rows);
}

/// For the open detail, unless it has been asked for.
void LobbyCareerPart::reqDetailRecord()
{
    // A dialog that was asked for isn't asked for again, neither after its answer nor after the
    // timeout. Only one opened since then gets a request.
    if (!isOpen(m_detail) || m_askedFor == m_detail)
        return;
    GetVipGameRecordMsg request;
    request.set_roomid(m_detail->record().roomId.toStdString());
    request.set_playerindex(app().getGameUser().uid());
    request.set_recordtime(std::to_string(m_detail->record().endTime));
    // Noted before sending, as m_detail may be another dialog by the time the answer comes.
    m_askedFor = m_detail;
    m_handsAwaited.once(TimeoutManager::TIMEOUT_SECONDS, [this] { reqDetailRecord(); });
    sendProtoMsg(request, MSG_GET_VIP_RECORD_DETAIL, SubGameConfig::GAME_ID);
}

void LobbyCareerPart::onDetailRecordAck(const GetVipGameRecordMsgAck &answer)
{
    m_handsAwaited.stop();
    // If room A was closed and B opened meanwhile, A's answer is dropped here instead of being
    // shown in B, and the call below then asks for B.
    if (isOpen(m_askedFor))
        m_askedFor->showHands(answer);
    reqDetailRecord();
}
