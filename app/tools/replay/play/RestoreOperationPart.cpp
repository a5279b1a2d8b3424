/*
 * Runs the tool bar shown over a replay. The constructor fixes the lines that say what is played.
 * The click handlers pass speed and pause on to the RestoreGamePart and emit changed(), so that
 * the view reads both states again. Leaving goes through a question box, and the replay stops only
 * from that box's callback.
 */
#include "tools/replay/play/RestoreOperationPart.h"

RestoreOperationPart::RestoreOperationPart(PartBase *scene, RestoreGamePart &replay, bool isLocal,
                                           const TableRecord &record,
                                           const std::optional<RestoreGamePart::AutoPlay> &run)
    : PartBase(scene), m_replay(replay)
{
    setLayout("Tools/RestoreOperationView", Place::ToolBar);
    m_lines = {text("test_replay_title", {text(isLocal ? "test_local_files" : "test_server_files")}),
               record.file_name + " [v: " + record.client_vs.value_or("nil") + ']',
               run ? text("test_mode_left", {modeOf(*run), qint64(run->autoPlayTimes)}) : text("test_mode_one")};
}

void RestoreOperationPart::onSpeedClick()
{
    click();
    isFast() ? m_replay.normalSpeed() : m_replay.speedUp();
    emit changed();
}

void RestoreOperationPart::onPauseClick()
{
    click();
    isPlaying() ? m_replay.pausePlay() : m_replay.resumePlay();
    emit changed();
}

void RestoreOperationPart::onExitClick()
{
    click();
    if (m_exitQuestion) // a recorded box may lie over it by now
        m_exitQuestion->deactivate();
    // The box may outlast this bar.
    m_exitQuestion = showTips({.info_txt = text("test_exit_question"), .left_click = [replay = &m_replay] {
                                   replay->stopPlay();
                                   replay->returnLobby();
                               }});
}

QString RestoreOperationPart::modeOf(const RestoreGamePart::AutoPlay &run) const
{
    // Without isPlayAllFiles the rounds are not looked at, so a single file reads as a loop even
    // when autoPlayRounds is 1.
    if (!run.isPlayAllFiles)
        return text("test_mode_one_loop");
    return text(run.autoPlayRounds == 1 ? "test_mode_all_once" : "test_mode_all_loop");
}
