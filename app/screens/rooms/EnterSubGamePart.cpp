/*
 * Leads the player into a room by steps, each of which waits for one answer of the server. An
 * entry first probes whether he already sits in a room. If so, he is taken there; if not,
 * onInNoRoom() asks for the named room, sends the creation or gives up. The answers come to
 * onEnterRoomAck(), which sorts them by result and m_step. await() opens a step with its time
 * limit, and endEntry() closes the entry. After an entry without an answer, m_overdue keeps in
 * mind that he may have been seated all the same.
 */
#include "screens/rooms/EnterSubGamePart.h"

#include "device/NativeBridge.h"
#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "model/texts/LangUtil.h"
#include "net/EnterSubGame.h"
#include "net/SocketManager.h"
#include "protocol/MsgDef.h"
#include "protocol/MsgResult.h"
#include "protocol/TableCommands.h"
#include "screens/rooms/LBGpsTipsPart.h"
#include "screens/rooms/ReportedPosition.h"
#include "shell/MyApp.h"
#include "shell/WayBack.h"
#include "shell/services/CrashReport.h"
#include "zhajinhua_message.pb.h"

#include <QLoggingCategory>

using namespace EventLobby;
using namespace MsgResult;

namespace {
Q_LOGGING_CATEGORY(lcEntry, "velkora.rooms.entry")
}

EnterSubGamePart::EnterSubGamePart(PartBase *lobby) : PartBase(lobby)
{
    listen(EVNET_LOBBY_QUICK_JOIN_ROOM, &EnterSubGamePart::quickJoinSubGame);
    listen(EVENT_LOBBY_CREATE_ROOM, &EnterSubGamePart::createSubGameRoom);
    listen(EVENT_LOBBY_RECONNECT_SUBGAME, &EnterSubGamePart::reconnectSubGame);
    listen(EVENT_LOBBY_ACCEOP_RECONNECT_MSG, &EnterSubGamePart::acceptCreationAnswer);
    listen(EVENT_LOBBY_SERVER_BUSY, &EnterSubGamePart::onServerBusy);
    listen(EVENT_LOBBY_LOGGED_IN_AGAIN, &EnterSubGamePart::onLoggedInAgain);
    listen(EVENT_LOBBY_STILL_SEATED, &EnterSubGamePart::onStillSeated);
    listen<Answer>(MsgDef::MSG_REQUEST_START_GAME_ACK, &EnterSubGamePart::onEnterRoomAck);
    listen(TableCommands::CHECKDISTANCE_RESP, &EnterSubGamePart::onPositionNoted);
    expectAnswer(MsgDef::MSG_REQUEST_START_GAME, {MsgDef::MSG_REQUEST_START_GAME_ACK}, Wait::Quietly);
}

void EnterSubGamePart::readyEnterRoom()
{
    app().bridge().changeActivityOrientation(Orientation::Landscape);
}

void EnterSubGamePart::onActivate()
{
    // Whatever has become of the connection, the answer won't come on the next one.
    connect(&app().getNetManager(), &SocketManager::onNotify, whileActive(), [this] { interrupt(); });
}

void EnterSubGamePart::onDeactivate()
{
    m_patience.stop();
    // Not by endEntry(): an entry that has reached the table still has its step set, and must not
    // report EVENT_LOBBY_ENTRY_ENDED.
    m_step = Step::None;
    m_interrupted.reset();
    m_loginAwaited = false;
}

void EnterSubGamePart::quickJoinSubGame(const QuickStartConf &conf)
{
    NativeBridge &bridge = app().bridge();
    if (bridge.getCopyFromClipboard().contains(QString::number(conf.roomId)))
        bridge.copyToClipboard({}); // the invitation has been used
    startGame({.gameId = conf.subGameId,
               .roomNumber = conf.roomId,
               .isClubTable = conf.roomType == "club",
               .withSpinner = true});
}

void EnterSubGamePart::createSubGameRoom(const CreateRoomConf &conf)
{
    // Without a callback the entry would have neither a room nor a creation, and would pass for a
    // way back.
    if (conf.callback)
        startGame({.gameId = conf.subGameId, .sendCreation = conf.callback});
}

void EnterSubGamePart::reconnectSubGame(const ReconnectConf &conf)
{
    if (conf.subGameId != 0 && m_step == Step::None) // an entry that is running finds his room by itself
        startGame({.gameId = conf.subGameId, .withSpinner = !conf.noLoading});
}

void EnterSubGamePart::acceptCreationAnswer(bool accept)
{
    // The timer does nothing when it runs out. Only isRunning() counts: for that long, a refusal
    // without an entry is taken to mean the club's room. A private room is at Step::Create and
    // needs no timer.
    if (!accept)
        endEntry();
    else if (m_step != Step::Create)
        m_clubCreation.once(TimeoutManager::TIMEOUT_SECONDS, [] {});
}

/// While the server is still asked whether he sits in a room, a later wish takes the place of the earlier one. Only a
/// room that was named stays.
void EnterSubGamePart::startGame(Entry entry)
{
    if (m_step != Step::None && (m_step != Step::Probe || m_entry.roomNumber)) {
        qCInfo(lcEntry, "one entry is still running: the next is dropped");
        return showToast(text("handle_to_often"));
    }
    m_interrupted.reset();
    m_entry = std::move(entry);
    app().crashReport().setCrashUserIdAndTag(app().appVersion(), QString("SubGame_%1").arg(m_entry.gameId));
    // Read before await() sets the step. A probe that is under way answers for the new entry too,
    // so it isn't sent twice. While a login is awaited it isn't sent at all; onLoggedInAgain()
    // does that.
    const bool isAsked = m_step == Step::Probe;
    await(Step::Probe);
    if (!isAsked && !m_loginAwaited)
        requests().sendReconnectReq();
}

void EnterSubGamePart::onEnterRoomAck(const Answer &answer)
{
    const bool seated = answer.result() == CMD_EXE_OK && answer.has_tableinfo();
    if (answer.result() == SIT_DOWN_OK || (seated && isForAnother(MsgDef::MSG_REQUEST_START_GAME_ACK)))
        return; // at the table that he has left since
    // Without an entry he is taken nowhere unasked. A seat that an overdue entry has brought is
    // offered once, as the exchange clears the flag.
    if (m_step == Step::None) {
        if (seated && std::exchange(m_overdue, false))
            tell(wayBackOffer(app(), SubGameConfig::GAME_ID));
        else if (m_clubCreation.isRunning() && answer.result() != CMD_EXE_OK && answer.result() != CAN_ENTER_VIP_ROOM)
            onRefused(int(answer.result()));
    } else if (seated) {
        enterRoom(answer);
    } else if (answer.result() == CAN_ENTER_VIP_ROOM) {
        // He sits in no room. That answers the probe alone and means nothing at a later step.
        if (m_step == Step::Probe)
            onInNoRoom();
    } else if (answer.result() == VIP_TABLE_ASK_OK) {
        // A verdict on a room also settles an ask that was overdue. It counts only for the number
        // asked for: after an ask for 1234, a late verdict on 1235 is dropped. A club table's
        // number isn't known yet, so it can't be compared.
        m_overdue = false;
        if (m_step == Step::Ask && (m_entry.isClubTable || answer.tableinfo().viptableid() == m_entry.roomNumber))
            onRoomChecked(answer);
    } else if (m_step != Step::Probe || !m_overdue) { // otherwise it refuses the last entry, late
        // Success without a table is of no use here, so it is shown as a failure and not with the
        // text for success.
        onRefused(answer.result() == CMD_EXE_OK ? CMD_EXE_FAILED : int(answer.result()));
    }
}

void EnterSubGamePart::onInNoRoom()
{
    if (m_entry.roomNumber) {
        await(Step::Ask);
        reportPosition(*m_entry.roomNumber);
        requests().sendAskEnterRoomReq(*m_entry.roomNumber);
    } else if (const auto sendCreation = std::exchange(m_entry.sendCreation, {})) {
        // The step is set before the call, because sendCreation() raises
        // EVENT_LOBBY_ACCEOP_RECONNECT_MSG, which at any other step would start the timer for a
        // club's room. The exchange has emptied the entry's callback, so it runs once.
        await(Step::Create);
        sendCreation();
    } else {
        // Read before endEntry() empties m_entry. A way back that was started without a spinner
        // also fails without a word.
        const bool wasAsked = m_entry.withSpinner;
        endEntry();
        if (wasAsked)
            tell({.info_txt = text("no_longer_in_room")});
    }
}

/// The ask carries no position: the server judges by the last one that it was told.
void EnterSubGamePart::reportPosition(qint64 roomNumber)
{
    const Position position = reportedPosition(app().bridge());
    if (position.latitude == noCoordinate)
        return;
    zhajinhua_message_pb::CheckDistanceReq report;
    report.set_playerindex(app().getGameUser().uid());
    report.set_tableid(roomNumber);
    report.set_opengps(0); // which means on
    report.set_latitude(position.latitude);
    report.set_longitude(position.longitude);
    sendProtoMsg(report, TableCommands::CHECKDISTANCEREQ, LOBBY_GAME_ID);
}

void EnterSubGamePart::onRoomChecked(const Answer &answer)
{
    if (!answer.isopengps()) {
        fail(text("error_enter_room_tips_1"));
    } else if (!answer.isallowenter()) {
        onTooClose();
    } else {
        // The step comes first: closing the box runs the handler from onTooClose(), which would
        // end this entry at any step but Enter.
        await(Step::Enter);
        if (m_locationBox)
            m_locationBox->deactivate(); // too late to cancel
        // The number from the answer, as a club table may have been asked for by its id in the
        // list.
        requests().sendEnterRoomReq(answer.tableinfo().viptableid());
    }
}

void EnterSubGamePart::onTooClose()
{
    // Copies the entry before endEntry() empties it, so that Refresh can start the same one again.
    const LBGpsTipsPart::Retry retry = [this, entry = m_entry] { startGame(entry); };
    endEntry();
    // A try that was started from the box and failed again finds it still open, and the box serves
    // on.
    if (isOpen(m_locationBox))
        return;
    m_locationBox = openPart("LBGpsTipsPart", retry);
    if (m_locationBox) {
        connect(m_locationBox, &PartBase::deactivated, whileActive(), [this] {
            if (m_step == Step::Enter)
                return;
            m_overdue |= m_step == Step::Ask; // a refusal may still come
            endEntry();                       // the one that Refresh has started
        });
    }
}

void EnterSubGamePart::onRefused(int result)
{
    if (result == VIP_TABLE_NOT_FOUND)
        sendEvent(EVENT_LOBBY_ENTER_NOT_FOUND_ROOM);
    else if (result == CLUB_ADMIN_NO_POWER_CREATE_ROOM)
        sendEvent(EVENT_CLUB_CHECK_CREATE_ROOM);
    fail(app().texts().getServerError(result));
}

void EnterSubGamePart::onServerBusy()
{
    // A running entry fails, and the seat is looked for at once. Where the search itself has met a
    // busy server, it is repeated only after the usual time limit.
    if (m_step != Step::None)
        onNoAnswer(text("server_is_busy"));
    else if (m_clubCreation.isRunning())
        fail(text("server_is_busy")); // such a room doesn't take its creator in: there is no seat to look for
    else if (m_overdue)
        m_patience.once(TimeoutManager::TIMEOUT_SECONDS, [this] { searchSeat(); });
}

void EnterSubGamePart::onTimeOut()
{
    if (!wasToldWhy())
        return onNoAnswer(text("time_out"));
    // He knows the reason, so no box follows and no search. The flag still lets a late seat be
    // offered.
    endEntry();
    m_overdue = true;
}

/// It may be the answer alone that was lost, so he may sit in a room all the same.
void EnterSubGamePart::onNoAnswer(const QString &reason)
{
    fail(reason);
    // Set after fail() and before searchSeat(), which does nothing without it.
    m_overdue = true;
    searchSeat();
}

void EnterSubGamePart::searchSeat()
{
    // Doesn't use requests(): the entry is over, and m_entry.gameId is 0 again.
    if (m_overdue && !m_loginAwaited)
        EnterSubGame(app().getNetManager(), SubGameConfig::GAME_ID).sendReconnectReq();
}

/// The next login takes up a way back. Into another room he is not taken unasked, however long the login takes.
void EnterSubGamePart::interrupt()
{
    m_loginAwaited = true;
    m_overdue = false;
    if (m_step == Step::None)
        return;
    // At Step::Create the callback has already been taken out of the entry, so without the check
    // of the step a creation would pass for a way back.
    if (m_entry.roomNumber || m_entry.sendCreation || m_step == Step::Create)
        showToast(text("net_error"));
    else
        m_interrupted = m_entry;
    endEntry();
}

void EnterSubGamePart::onLoggedInAgain()
{
    // Cleared first, since startGame() sends no probe while it is set. An entry begun in the
    // meantime stands at Step::Probe with nothing sent, and gets its probe below.
    m_loginAwaited = false;
    if (m_interrupted)
        startGame(Entry(*m_interrupted));
    else if (m_step == Step::Probe)
        requests().sendReconnectReq();
}

void EnterSubGamePart::onStillSeated(GameId gameId)
{
    // A running entry finds the seat by itself, and an interrupted way back is taken up by
    // onLoggedInAgain(). An offer would only repeat them.
    if (m_step != Step::None || m_interrupted)
        return;
    m_overdue = false;
    tell(wayBackOffer(app(), gameId));
}

void EnterSubGamePart::enterRoom(const Answer &answer)
{
    // On success the step stays set until onDeactivate(), so no other entry can start in between.
    if (!app().enterTable({m_entry.gameId, std::make_shared<kyd_game_message_pb::TableInfo>(answer.tableinfo())}))
        fail(text("can_not_enter_room"));
}

void EnterSubGamePart::await(Step step)
{
    // Any step after the probe means that he sits nowhere, so nothing is overdue any more.
    m_overdue &= step == Step::Probe;
    if (std::exchange(m_step, step) != step) // "Start" pressed again waits for the same answer
        m_patience.once(TimeoutManager::TIMEOUT_SECONDS, [this] { onTimeOut(); });
    if (m_entry.withSpinner)
        app().showLoading();
}

void EnterSubGamePart::fail(const QString &reason)
{
    qCInfo(lcEntry) << "at step" << int(m_step) << reason;
    // The room is settled: a further refusal that comes without an entry is no longer shown.
    m_clubCreation.stop();
    endEntry();
    tell({.info_txt = reason});
}

void EnterSubGamePart::endEntry()
{
    // A second call does nothing, so the end of an entry is reported once. All is reset before the
    // event goes out, and a listener may start the next entry.
    if (std::exchange(m_step, Step::None) == Step::None)
        return;
    m_patience.stop();
    if (std::exchange(m_entry, {}).withSpinner)
        app().hideLoading();
    sendEvent(EVENT_LOBBY_ENTRY_ENDED);
}

/// The latest news takes the place of the one before, so that boxes never pile up.
void EnterSubGamePart::tell(const Tips &tips)
{
    // No entry is running by now, so the handler that cancels one when m_locationBox closes has
    // nothing to do.
    for (const QPointer<PartBase> &box : {m_box, m_locationBox}) {
        if (box)
            box->deactivate();
    }
    m_box = showTips(tips);
}

EnterSubGame EnterSubGamePart::requests() const
{
    return {app().getNetManager(), m_entry.gameId};
}
