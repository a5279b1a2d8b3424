/*
 * Edits a day and a player's uid in one query, then hands it to the panel's browser or to the
 * automatic run. The steps and setUid each end in one changed signal, which refreshes all four
 * properties. query also stores the query in the manager's panel memory, so a popup opened later
 * starts from it and asks again at once.
 */
#include "tools/replay/panel/ServerQueryPart.h"

#include "model/account/GameUser.h"
#include "shell/Days.h"
#include "shell/MyApp.h"
#include "tools/replay/RestoreManager.h"
#include "tools/replay/panel/LobbyToolsPart.h"

ServerQueryPart::ServerQueryPart(LobbyToolsPart *panel) : ToolPopupPart(panel, "ServerQueryLayer")
{
    const QDate today = localTime(Clock::secondsSinceEpoch()).date();
    // With nothing remembered, the popup starts on today's date.
    m_query = m_manager.panelMemory().normalChooseRestoreServerData.value_or(PanelMemory::Query{RecordDay::of(today)});
}

void ServerQueryPart::setUid(const QString &uid)
{
    m_query.szUid = uid;
    emit changed();
}

void ServerQueryPart::onYearStep(int step)
{
    click();
    m_query.day.year += step;
    emit changed();
}

void ServerQueryPart::onMonthStep(int step)
{
    click();
    m_query.day.stepMonth(step);
    emit changed();
}

void ServerQueryPart::onDayStep(int step)
{
    click();
    m_query.day.stepDay(step);
    emit changed();
}

void ServerQueryPart::onMyUidClick()
{
    click();
    setUid(QString::number(app().getGameUser().uid()));
}

void ServerQueryPart::onQueryClick()
{
    click();
    query();
}

void ServerQueryPart::onClearClick()
{
    click();
    // Takes the manager and not this popup, so the answer does not depend on the popup still being
    // there.
    const auto clear = [manager = &m_manager] {
        manager->clearDownloadDir();
        manager->showLogs(manager->text("test_cleared"));
    };
    showTips({.info_txt = text("test_clear_question"), .left_click = clear, .danger = true});
}

void ServerQueryPart::onAutoTestClick()
{
    click();
    // Without a run to resume there is nothing to ask, and a fresh one starts at once.
    if (!m_manager.autoDownload().isHasPreAutoRecord())
        return startRun(false);
    // The box lies over this popup, and goes with the same scene.
    showTips({.info_txt = text("test_auto_continue"),
              .left_click = [this] { startRun(true); },
              .right_click = [this] { startRun(false); }});
}

void ServerQueryPart::onActivate()
{
    if (m_manager.panelMemory().normalChooseRestoreServerData)
        query();
}

void ServerQueryPart::query()
{
    // Text that is no number becomes 0, which RecordListPart takes for the day's folder instead of
    // a player's.
    m_panel.requestServerBrowser(m_query.day.text(), m_query.szUid.toLongLong());
    m_manager.panelMemory().normalChooseRestoreServerData = m_query;
}

void ServerQueryPart::startRun(bool isGoOnPre)
{
    m_panel.closePopups(); // a play started from them would get into the run's way
    m_manager.startAutoDownloadAndPlay(isGoOnPre, m_query.day);
}
