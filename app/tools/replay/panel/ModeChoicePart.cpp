/*
 * Passes the tester's choice of mode to the manager, and the choice of source to the lobby panel.
 * Opening it already applies a mode and then reopens the source remembered in the panel memory.
 */
#include "tools/replay/panel/ModeChoicePart.h"

#include "tools/replay/RestoreManager.h"
#include "tools/replay/panel/LobbyToolsPart.h"

bool ModeChoicePart::isRecording() const
{
    return m_manager.isChooseRecordPart();
}

void ModeChoicePart::onRecordClick()
{
    click();
    if (!isRecording())
        chooseRecord();
}

void ModeChoicePart::onReplayClick()
{
    click();
    if (isRecording())
        chooseReplay();
}

void ModeChoicePart::onLocalClick()
{
    click();
    m_panel.showRestoreLocalFilesView();
}

void ModeChoicePart::onServerClick()
{
    click();
    m_panel.showRestoreServerSelectView();
}

void ModeChoicePart::onActivate()
{
    // With no mode chosen yet, isRecording() is false, so the first opening asks for the replay
    // mode.
    isRecording() ? chooseRecord() : chooseReplay();
    const PanelMemory::Source source = m_manager.panelMemory().normalChooseRestoreType;
    if (source == PanelMemory::Source::Local)
        m_panel.showRestoreLocalFilesView();
    else if (source == PanelMemory::Source::Server)
        m_panel.showRestoreServerSelectView();
}

void ModeChoicePart::chooseRecord()
{
    const bool granted = m_manager.chooseRecordPart();
    m_manager.showLogs(text(granted ? "test_record_on" : "test_record_refused"));
    // Sent after a refusal too, so that the view reads again which mode really holds.
    emit changed();
}

void ModeChoicePart::chooseReplay()
{
    const bool granted = m_manager.chooseRestorePart();
    m_manager.showLogs(text(granted ? "test_replay_on" : "test_replay_refused"));
    emit changed();
}
