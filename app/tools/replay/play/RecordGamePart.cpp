/*
 * Watches incoming frames and turns those from a successful room entry to the room's closing into
 * one saved record. Whether m_curGameData holds a value is the recording state: activate fills it,
 * addRecordMsg appends to it, and deactivate empties it and saves. deactivate can be called from
 * outside as well, so it does nothing when no record is open.
 */
#include "tools/replay/play/RecordGamePart.h"

#include "kyd_game_message.pb.h"
#include "model/Clock.h"
#include "model/account/GameUser.h"
#include "protocol/Messages.h"
#include "protocol/MsgDef.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"
#include "tools/replay/RestoreManager.h"
#include "tools/replay/records/RecordFile.h"
#include "tools/replay/records/RestoreLog.h"

namespace {

/// The login token, and the key word of the web views.
bool holdsSecret(CommandId command)
{
    return command == SocketConfig::ACK_LOGIN || command == MsgDef::MSG_POST_USER_INFO_ACK;
}

} // namespace

void RecordGamePart::onMessage(const Frame &frame)
{
    if (!isActivate() && frame.command == MsgDef::MSG_REQUEST_START_GAME_ACK) {
        const auto answer = parseBody<kyd_game_message_pb::StartGameMsgAck>(frame);
        // No return after this: the frame that starts the record must also become its first
        // message.
        if (answer && answer->result() == 0)
            activate(answer->tableinfo().viptableid());
    }
    if (!isActivate() || holdsSecret(frame.command))
        return;
    // Comes before the check for the end, so the closing frame is part of the record.
    addRecordMsg(frame);
    if (frame.command == MsgDef::MSG_GAME_VIP_ROOM_CLOSE)
        deactivate();
}

void RecordGamePart::activate(qint64 tableId)
{
    m_curGameData =
        TableRecord{.table_id = tableId, .user_id = m_manager.app().getGameUser().uid(), .client_vs = clientVersion()};
    m_manager.showLogs(m_manager.text("test_record_start"));
}

/// The game's own version, where the server's list has it.
QString RecordGamePart::clientVersion() const
{
    // Searched from the back, so the last entry for this game wins; with no entry, the app's
    // version stands in.
    const QList<GameInfo> &games = m_manager.app().getGameUser().account().gameList;
    const auto game = std::find_if(games.rbegin(), games.rend(),
                                   [](const GameInfo &game) { return game.subGameId == int(SocketConfig::GAME_ID); });
    return game == games.rend() ? m_manager.app().appVersion() : game->version;
}

void RecordGamePart::addRecordMsg(const Frame &frame)
{
    qCInfo(lcRestore, "[RecordGamePart] addRecordMsg : cmd:0x%x, size:%d", frame.command, int(frame.body.size()));
    auto &messages = m_curGameData->msg_array;
    // Numbers start at 1, where the replay's m_msgIdx starts too.
    const qint64 index = std::ssize(messages) + 1;
    messages[index] = {frame.command, frame.gameId, Clock::secondsSinceEpoch(), frame.body};
}

void RecordGamePart::deactivate()
{
    if (!isActivate())
        return;
    // Emptied before the save, so a call that comes during it finds no record to end.
    const TableRecord record = *std::exchange(m_curGameData, {});
    const bool saved = m_manager.saveRecordFile(record);
    if (m_manager.isActivate()) // else the program ends
        m_manager.showTips(m_manager.text(saved ? "test_record_end" : "test_record_failed") + '\n'
                           + RecordFile::nameOf(record));
}
