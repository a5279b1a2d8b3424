/*
 * Joins the table's members to the server line. Commands known to the gate go through OnMessage(),
 * which lets m_knownHand hear them before the gate passes them on; balance, records, scroll
 * messages and the like are handled at once. Snapshots arrive with the entry data, after sitting
 * down or after a reconnect, and load() rebuilds seats and hand from each. While
 * line.isReturning() is set, the table is known to be old and the next snapshot is awaited.
 */
#include "table/TablePart.h"

#include "device/NativeBridge.h"
#include "device/audio/AudioManager.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "kyd_poker_message.pb.h"
#include "model/account/GameUser.h"
#include "protocol/MsgResult.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "table/TableLoginPart.h"
#include "table/basics/TableLog.h"
#include "table/basics/VersionCheck.h"
#include "zhajinhua_message.pb.h"

Q_LOGGING_CATEGORY(lcTable, "velkora.table")

using namespace RoomConfig;
using namespace TableCommands;

namespace {

constexpr Milliseconds backDelayTime = 3s;

} // namespace

TablePart::TablePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Table/TableScene", Place::Scene);
    connect(&m_seating, &Seating::satDown, this, &TablePart::load);
    m_messageGate.Register(MSG_PLAYER_OPERATION_RESP, this, &TablePart::playerOperationRsp);
    m_messageGate.setFailureReport([this](const QString &reason) { app().onScriptError(reason); });
    connect(&m_state.cards, &CardPart::effectAsked, this,
            [this](const QString &range) { m_panels.open(PanelId::CardEffects, range); });

    // No member takes these from the gate, but they have to be listened for so that m_knownHand
    // hears them.
    const QList<CommandId> withoutEffect{MSG_ENTER_TABLE_NOTIFY, MSG_PREPAREGAME_NOTIFY, MSG_AUTO_COMPARE_RESULT_NOTIFY,
                                         SocketConfig::MSG_GAME_VIP_ROOM_CLOSE};
    // The list is read here once. The members have registered in their constructors, which run
    // before this body; a command registered later would not be listened for.
    for (const CommandId command : m_messageGate.commands() + withoutEffect)
        listen(command, &TablePart::OnMessage);

    // These don't wait at the gate.
    listen<game_pb::UpdatePlayerPropertyMsg>(MSG_GAME_UPDATE_PLAYER_PROPERTY, &TablePart::onBalance);
    listen<hand_pb::PlayerBuyInInfoResp>(MSG_BUY_IN_INFO, &TablePart::buyinInfoList);
    listen<hand_pb::TableTotalInfoResp>(MSG_GET_ROOMRECORD_RESP, &TablePart::OnRoomRecordResponse);
    listen<hand_pb::TableRoundInfoResp>(MSG_GET_GAMERECORD_RESP, &TablePart::OnRecordResponse);
    listen<game_pb::StartGameMsgAck>(MSG_REQUEST_START_GAME_ACK, &TablePart::onReconnectAck);
    listen(SocketConfig::MSG_GAME_OTHERLOGIN_ACK, &TablePart::otherLogin);
    listen<kyd_gameconfig_pb::ScrollMsg>(SocketConfig::MSG_GAME_SEND_SCROLL_MES, &TablePart::scrollMsgAck);
    listen<zhajinhua_message_pb::CheckDistanceResp>(CHECKDISTANCE_RESP, &TablePart::CheckDistanceResp);
    listen(SocketConfig::MSG_NOTIFY_SEQ_TO_CLIENT_MSG, &TablePart::notifySeqToClienTMsg);
}

void TablePart::loadRoom(const game_pb::TableInfo &info)
{
    m_state.room.load(info, getSelfPlayerIndex());
    m_distance.load(info);
}

void TablePart::load(const game_pb::TableInfo &info)
{
    m_buyIn.beforeSnapshot();
    m_hand.clearTable();
    // A state of 0 tells nothing of the phase, so the room keeps the one it has.
    if (info.tablestate() != 0)
        m_state.room.setPhase(RoomConfig::RoomPhase(info.tablestate()), m_knownHand.isPauseToCome());
    const QList<TablePlayer> players = decodePlayers(info.players());
    const auto own = std::ranges::find(players, getSelfPlayerIndex(), &TablePlayer::playerIndex);
    // Being listed isn't enough: position 0 means that he has no seat. His rights are learned from
    // the entry all the same.
    const bool isSeated = own != players.end() && own->tablepos != 0;
    if (own != players.end())
        m_state.room.learnRights(*own);
    // A seat in his own entry wins over the snapshot's. An entry with position 3 gives 3; an entry
    // with 0, or none, gives info.tablepos().
    m_state.seats.changeMyselfPos(getSelfPlayerIndex(), isSeated ? own->tablepos : info.tablepos());
    m_state.seats.initPlayer(players);
    m_hand.resume(info, m_knownHand);
}

void TablePart::backEvent()
{
    m_commands.OnExitButtonClick();
}

void TablePart::showServerError(const QString &message)
{
    // An error may be the only answer to a request, so everything that waits for one is released
    // here before the message shows.
    m_state.actionBar.endWait();
    m_commands.stop();
    m_state.seats.setStandingUp(false);
    m_buyIn.onServerError();
    m_panels.showNotice(message, Tips::Type::Default);
}

void TablePart::prepare(const std::any &data)
{
    // Throws std::bad_any_cast if the part is opened with anything but TableData.
    const auto entry = std::any_cast<TableData>(data);
    // With replayedFor set, the table is seen as that player and opened as a replay; otherwise it
    // is the user's own uid and a live table.
    m_state.line.open(entry.gameId, entry.replayedFor.value_or(app().getGameUser().uid()),
                      entry.replayedFor.has_value());
    // The order counts: messages for the former table are dropped first, then m_knownHand learns
    // the snapshot, because load() hands it on to the hand.
    m_messageGate.Clear();
    m_knownHand = {};
    m_knownHand.update(*entry.tableinfo);
    loadRoom(*entry.tableinfo);
    load(*entry.tableinfo);
}

void TablePart::onActivate()
{
    qCInfo(lcTable, "part config is zjh");
    checkGameVersion(app().settings());
    openPart(TableLoginPart::id);
    // The exchange resets the switch, so the delay is set once and not at each activation.
    if (std::exchange(app().switches().IOS_BACK_DELAY, false))
        app().bridge().setBackDelayTime(backDelayTime);
    app().getAudioModule().restoreGameVolumes(LOBBY_GAME_ID);
    app().getAudioModule().playMusic(Music::Table);
    // Bound to whileActive(), as each activation connects anew and a connection left over would
    // call twice.
    connect(&app(), &MyApp::socketCheckOk, whileActive(), [this] { awaitReconnectAck(); });
    arrive();
}

void TablePart::onDeactivate()
{
    m_messageGate.Clear(); // first: the steps that end below would hand on what waits
    m_hand.clearTable();
    m_buyIn.close();
    m_commands.stop();
}

void TablePart::OnMessage(const Frame &frame)
{
    if (frame.command == MSG_PLAYER_ENTER_ROOM) {
        const auto answer = parseBody<game_pb::StartGameMsgAck>(frame);
        // Some servers answer a return as they answer sitting down. While a snapshot is awaited,
        // this command is therefore taken for it and doesn't reach the gate.
        if (answer && m_state.line.isReturning())
            return onReconnectAck(*answer);
        // He already sits in a live room that goes on, so this result is no seat for him; the
        // lobby event is sent in place of a change at the table.
        if (answer && answer->result() == MsgResult::CAN_ENTER_VIP_ROOM && m_state.seats.isSeated()
            && !m_state.room.hasEnded() && !m_state.line.isReplay())
            return sendEvent(EventLobby::EVENT_LOBBY_SEAT_DENIED);
    }
    // Comes before the gate, where a message may have to wait; what is known of the hand mustn't
    // lag behind with it.
    m_knownHand.hear(frame);
    m_messageGate.OnMessage(frame.command, frame.body);
}

/// What somebody has done at his seat, for the member whose subject it is.
void TablePart::playerOperationRsp(const game_pb::PlayerTableOperationMsg &echo)
{
    // The player's own entry goes first, and 0 there means not given: with 0 in it and
    // playertablepos 4, the seat is 4.
    const SeatNumber seat = echo.player().tablepos() != 0 ? echo.player().tablepos() : echo.playertablepos();
    switch (echo.operation()) {
    case GAME_STAND_UP:
        return m_seating.removePlayer(seat);
    case GAME_SIT_DOWN:
        return m_seating.addPlayer(decodePlayer(echo.player()));
    case GAME_BUY_IN:
        return m_buyIn.onBuyInEcho(seat, echo.opvalue());
    case GAME_PAUSE:
        return m_commands.onPaused();
    case GAME_START:
        return m_state.room.onStarted();
    case GAME_SEE:
        return m_state.cards.showHadSeenFlag(seat, true);
    case GAME_PACK:
        return m_actions.OnPlayerGiveup(seat);
    case GAME_AUTO_FOLLOW:
        // Another player's echo mustn't switch the own button. Operations without a case here are
        // ignored.
        if (m_state.seats.isOwn(seat))
            m_state.actionBar.ShowAutoOrCancelButton(echo.opvalue() == 1);
    }
}

/// He has entered, or is back.
void TablePart::arrive()
{
    m_distance.CheckDistance();
    m_buyIn.followOwnStatus();
}

void TablePart::awaitReconnectAck()
{
    // suspend() below takes the buttons away, and this flag keeps them away: rules that still come
    // in are stored by UpdateOperation() but not shown until the snapshot has cleared it.
    m_state.line.setReturning(true);
    m_knownHand.onLineLost();
    m_buyIn.beforeSnapshot(); // and once more when it comes: he may apply on the way back
    m_incomingBuyIns.forget();
    m_hand.suspend();
}

void TablePart::onReconnectAck(const game_pb::StartGameMsgAck &answer)
{
    // Stands before all the returns, so the loading display ends however the answer turns out.
    m_panels.endLoading();
    if (m_state.room.hasEnded())
        return; // he is still reading the result
    // Remembered now, because the flag is taken back below while later steps still depend on it.
    const bool isAwaited = m_state.line.isReturning();
    // Both 0 and SIT_DOWN_OK are good results. Any other sends him to the lobby if he was coming
    // back or has a seat.
    if (answer.result() != 0 && answer.result() != MsgResult::SIT_DOWN_OK) {
        if (!isAwaited && !m_state.seats.isSeated())
            return; // he has no seat to lose
        const QString why = text("no_longer_in_room");
        m_commands.returnLobby();
        showTips(why);
        return;
    }
    if (!isAwaited && m_state.actionBar.asked() != ActionBar::Button::None)
        return; // a repeated request's second answer, which was asked for before he pressed
    m_state.line.setReturning(false);
    if (answer.tableinfo().players().empty()) {
        qCInfo(lcTable, "snapshot without players dropped");
        return;
    }
    // What waits at the gate is older than this snapshot and would be played on top of it.
    m_messageGate.Clear();
    if (isAwaited) {
        m_incomingBuyIns.putOffApproval();
        m_panels.closeAll();
    }
    // Asked before load() can change the answer: the dialog is open though he needs no chips, so
    // he opened it to add some.
    const bool choosesMore = isOpen(getPart(PanelId::BringIn)) && !m_buyIn.isNeeded();
    m_knownHand.update(answer.tableinfo());
    if (answer.result() != MsgResult::SIT_DOWN_OK && answer.tableinfo().maxbuyin() != 0) // else it tells the seats only
        loadRoom(answer.tableinfo());
    load(answer.tableinfo());
    // If he was adding chips, still has his seat and still needs none, arrive() is skipped and his
    // dialog stays. If the snapshot shows that he must buy in or has lost his seat, it runs after
    // all.
    if (!choosesMore || m_buyIn.isNeeded() || !m_state.seats.isSeated()) // arrive() closes his dialog
        arrive();
}

void TablePart::onBalance(const game_pb::UpdatePlayerPropertyMsg &update)
{
    // A replay may be seen as another player, and must not touch the user's own balance.
    if (!line().isReplay())
        app().getGameUser().setGold(update.gold());
}

void TablePart::buyinInfoList(const hand_pb::PlayerBuyInInfoResp &list)
{
    m_incomingBuyIns.buyinInfoList(list);
}

void TablePart::OnRoomRecordResponse(const hand_pb::TableTotalInfoResp &answer)
{
    m_panels.openAnswer(PanelId::RoomRecord, answer);
}

void TablePart::OnRecordResponse(const hand_pb::TableRoundInfoResp &answer)
{
    m_panels.openAnswer(PanelId::LastHands, answer);
}

void TablePart::otherLogin()
{
    // Emptied first, as in onDeactivate(): clearing the hand ends steps that would hand on what
    // waits.
    m_messageGate.Clear();
    m_hand.clearTable();
    const auto logOut = [this] { app().exitSubGame(SUB_GAME_EXIT_TYPE::LOGOUT_ACCOUNT); };
    if (PartBase *box = showTips(text("others_login")))
        connect(box, &PartBase::deactivated, whileActive(), logOut); // by its button or by the back key
}

void TablePart::scrollMsgAck(const kyd_gameconfig_pb::ScrollMsg &message, const Frame &frame)
{
    // Scroll messages for other games arrive here too and are passed over.
    if (frame.gameId == m_state.line.gameId())
        m_panels.scrollMsgAck(message);
}

void TablePart::CheckDistanceResp(const zhajinhua_message_pb::CheckDistanceResp &answer)
{
    m_distance.CheckDistanceResp(answer);
}

void TablePart::notifySeqToClienTMsg()
{
    game_pb::PlayerOperationNotifyMsg request;
    request.set_operation(MAHJONG_OPERATION_GET_CLOSE_VIP_ROOM_MSG);
    m_state.line.sendWithSeq(request, SocketConfig::MSG_PLAYER_OPERATION);
}
