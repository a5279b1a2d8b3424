/*
 * Plays a record by handing its messages to ReplayTable as a clock in the record's time reaches
 * them. activate loads a record and starts the frame timer; each tick goes through
 * simulateOnMessage until no message is left and the table is at rest. endPlay then leads to
 * playNextOrFinish, which starts the next play of a loop or list, asks the automatic run for its
 * next folder, or shows the result. stopPlay breaks this chain: it ends the play, the series, the
 * pending next play and the download.
 */
#include "tools/replay/play/RestoreGamePart.h"

#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"
#include "tools/replay/OpenOwn.h"
#include "tools/replay/RestoreManager.h"
#include "tools/replay/play/RestoreOperationPart.h"
#include "tools/replay/records/RestoreLog.h"

using Outcome = AutoDownload::Outcome;
using std::chrono::seconds;

namespace {

constexpr Milliseconds frameTime = 16ms;
constexpr int fastFactor = 5;
constexpr Milliseconds longWait = 2s; // fast mode cuts it down to
constexpr Milliseconds shortenedWait = 1s;
constexpr Milliseconds betweenPlays = 1s;
constexpr Milliseconds reconnectNoticeDelay = 300ms;

} // namespace

RestoreGamePart::RestoreGamePart(RestoreManager &manager) : m_manager(manager), m_table(manager.app())
{
    connect(&manager.app().getNetManager(), &SocketManager::onNotify, this, [this](NET_STATE state) {
        if (state == NET_STATE::CONNECT_CHECK_OK)
            onReconnected();
    });
    const AutoDownload *run = &manager.autoDownload();
    connect(run, &AutoDownload::fetched, this, [this](const QStringList &files) {
        qCInfo(lcRestore) << "[RestoreManager] startAutoDownloadAndPlay" << files;
        m_manager.restoreGame(false, {}, false, files);
    });
    connect(run, &AutoDownload::over, this, [this] { onRunOver(); });
}

void RestoreGamePart::autoPlay(bool isCircle, const std::optional<QStringList> &fileArray)
{
    // A looped list of 3 gives 100 rounds and 300 plays, the same list unlooped 3 plays, and no
    // list at all 100. An empty list gives 0 plays, which playNextOrFinish takes for the end.
    const int rounds = isCircle || !fileArray ? AUTO_TIMES : 1;
    m_auto = AutoPlay{fileArray.has_value(), rounds, rounds * (fileArray ? fileArray->size() : 1)};
}

void RestoreGamePart::activate(bool isLocal, const std::optional<QString> &fileName)
{
    if (m_isAct)
        return;
    m_isLocal = isLocal; // also where the file fails: the list goes on in the same folder
    std::optional<TableRecord> record = m_manager.getRecordData(isLocal, fileName);
    if (!record)
        return failPlay(fileName.has_value());
    if (record->hasGap()) {
        const QString complaint = m_manager.text("test_record_gap", {record->file_name});
        m_manager.errorPrint(complaint);
        // This play does not get to endPlay, so the run must hear of it here.
        m_manager.autoDownload().restoreEnd(record->file_name, Outcome::Failed);
        if (fileName || !m_auto)
            m_manager.showLogs(complaint);
        return failPlay(fileName.has_value());
    }

    m_curGameData = std::move(*record);
    m_isAct = true;
    resumePlay();
    m_manager.showLogs(m_manager.text("test_replay_start"));
}

void RestoreGamePart::resumePlay()
{
    if (!m_isAct || isPlaying())
        return;
    // Taken anew, so the time spent in a pause does not count as play time.
    m_lastFrame = Clock::now();
    m_frames.every(frameTime, [this] {
        const Milliseconds before = std::exchange(m_lastFrame, Clock::now());
        simulateOnMessage(m_lastFrame - before);
    });
}

void RestoreGamePart::speedUp()
{
    // The flag must be set before the skip, which does nothing at normal speed.
    if (!std::exchange(m_isSpeedUp, true))
        skipLongWait();
}

void RestoreGamePart::stopPlay()
{
    deactivate();
    stopAutoPlay();
    // A timer left running could meet a play started meanwhile and end its series.
    m_nextPlay.stop();
    m_manager.autoDownload().cleanAutoDownload();
}

/// The tester has left by the table's own exit, logged out, or gone to a real table: no replay may pull him back.
void RestoreGamePart::onSceneEntered()
{
    if (!m_table.isSteering())
        stopPlay();
}

void RestoreGamePart::onScriptError()
{
    if (!m_isAct)
        return;
    qCInfo(lcRestore) << "[RestoreGamePart] onScriptError isLocal:" << m_isLocal << "game:" << SocketConfig::GAME_ID
                      << m_curGameData.file_name;
    stopPlay();
    m_manager.showTips(m_manager.text("test_replay_error", {m_manager.text("test_see_log"), m_curGameData.file_name}));
}

const TableRecord::Message *RestoreGamePart::nextMessage() const
{
    const auto found = m_curGameData.msg_array.find(m_msgIdx);
    return m_isAct && found != m_curGameData.msg_array.end() ? &found->second : nullptr;
}

void RestoreGamePart::simulateOnMessage(Milliseconds dt)
{
    const TableRecord::Message *message = nextMessage();
    if (!message) {
        // The table may still be busy with the last messages, so the end waits for it.
        if (m_table.isAtRest())
            endPlay();
        return;
    }

    // The first frame sets the clock to the first message's time; later ones add the real time
    // passed, five times over in fast mode. With messages at 100, 100 and 103 seconds, the first
    // frame delivers two, and at normal speed the third comes 3 seconds later.
    m_clock = m_clock ? *m_clock + dt * (m_isSpeedUp ? fastFactor : 1) : seconds(message->time);
    if (*m_clock < seconds(message->time))
        return;
    do {
        // Counted before the delivery: that may stop the play, which sets the number back to 1 and
        // empties the clock. For the same reason the loop tests the message before it reads the
        // clock.
        ++m_msgIdx;
        m_table.deliver(*message, m_curGameData.user_id);
        message = nextMessage(); // none if that has stopped the play
    } while (message && *m_clock >= seconds(message->time));

    if (message) {
        skipLongWait();
        autoAddView();
    }
}

void RestoreGamePart::skipLongWait()
{
    const TableRecord::Message *message = nextMessage();
    if (!m_isSpeedUp || !message || !m_clock)
        return;
    // With 10 seconds to go the clock jumps 9, and the remaining second passes in 0.2 at fast
    // speed; the log names the 9.
    const Milliseconds gap = seconds(message->time) - *m_clock;
    if (gap < longWait)
        return;
    *m_clock += gap - shortenedWait;
    m_manager.showLogs(m_manager.text("test_replay_skip", {qint64((gap - shortenedWait) / 1s)}));
}

void RestoreGamePart::endPlay()
{
    m_manager.autoDownload().restoreEnd(m_curGameData.file_name, Outcome::Played);
    deactivate();
    playNextOrFinish();
}

void RestoreGamePart::failPlay(bool isNamed)
{
    // A play asked for by name ends everything with its failure, a loop too; a list only counts it
    // and goes on.
    if (isNamed || !m_auto)
        return stopPlay();
    ++m_auto->failures;
    playNextOrFinish();
}

void RestoreGamePart::playNextOrFinish()
{
    if (m_auto)
        ++m_auto->ended;
    // The count includes the play just ended, so 1 means that it was the last.
    if (m_auto && m_auto->autoPlayTimes > 1) {
        --m_auto->autoPlayTimes;
        returnLobby();
        delayToPlayNext();
        m_manager.showLogs(m_manager.text("test_replay_next"));
        return;
    }

    // Built before stopAutoPlay wipes the counts that it reads.
    const QString closing = closingText();
    stopAutoPlay();
    if (m_manager.autoDownload().isAutoDownloadAndPlay()) {
        returnLobby();
        m_manager.autoDownload().autoDownloadNextDir();
    } else {
        showResult(closing);
    }
}

void RestoreGamePart::delayToPlayNext()
{
    m_nextPlay.once(betweenPlays, [this] {
        // A play started in the meantime keeps going, and the series ends instead.
        if (m_isAct) {
            m_manager.showLogs(m_manager.text("test_replay_stopped"));
            stopAutoPlay();
        } else if (m_auto) {
            activate(m_isLocal, m_auto->isPlayAllFiles ? std::nullopt : std::optional(m_curGameData.file_name));
        }
    });
}

/// Five days without a record are no news.
void RestoreGamePart::onRunOver()
{
    // Runs while the download still counts as under way, or the counts would read 0. Four plays,
    // one of them failed, and two losses give 3 failures out of 6.
    const AutoDownload &run = m_manager.autoDownload();
    const int failures = run.failures() + run.lost();
    const int files = run.getAutoPlayCount() + run.lost();
    if (failures > 0)
        showResult(m_manager.text("test_replay_failures", {failures, files}));
    else if (files > 0)
        showResult(m_manager.text("test_replay_files_end", {files}));
}

QString RestoreGamePart::closingText() const
{
    if (!m_auto)
        return m_manager.text("test_replay_end");
    if (m_auto->failures > 0)
        return m_manager.text("test_replay_failures", {m_auto->failures, m_auto->ended});
    if (m_auto->isPlayAllFiles)
        return m_manager.text("test_replay_list_end", {m_auto->autoPlayRounds});
    return m_manager.text("test_replay_loop_end", {m_auto->autoPlayRounds, m_curGameData.file_name});
}

void RestoreGamePart::showResult(const QString &text)
{
    m_manager.showTips({.info_txt = text, .mid_click = [this] { returnLobby(); }});
}

// Gets ready for the next play, but keeps the record and the series: the closing texts and a
// loop's next round still need them.
void RestoreGamePart::deactivate()
{
    m_isAct = false;
    m_msgIdx = 1;
    m_clock.reset();
    m_frames.stop();
    removeView();
}

void RestoreGamePart::onReconnected()
{
    const bool wasPlaying = m_isAct;
    if (wasPlaying)
        stopPlay();
    returnLobby(); // also after the play's end, or the new login would ask the server for this table
    if (!wasPlaying)
        return;
    m_manager.schedulerFuncOnce(reconnectNoticeDelay,
                                [this] { m_manager.showTips(m_manager.text("test_replay_lost")); });
}

/// Over the lobby too, where a record has no table for a while: the bar is the only way to end the play.
void RestoreGamePart::autoAddView()
{
    // Asked after each batch that leaves a message waiting, so a bar that is no longer open is put
    // back.
    if (!isOpen(m_bar))
        m_bar =
            openOwn<RestoreOperationPart>(m_manager.app().getCurrentPart(), *this, m_isLocal, m_curGameData, m_auto);
}

void RestoreGamePart::removeView()
{
    if (m_bar)
        m_bar->deactivate();
}
