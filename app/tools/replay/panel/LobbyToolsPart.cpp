/*
 * Opens the tool's popups over the lobby and fetches the record server's listings for them. A
 * listing is asked for one at a time, kept by date and uid for a short while, and shown in a list
 * that replaces the one before. The choices made here go into the manager's panel memory, from
 * which ModeChoicePart reopens the same popup later. The signals of the automatic download show
 * and hide a notice.
 */
#include "tools/replay/panel/LobbyToolsPart.h"

#include "model/Clock.h"
#include "model/setup/Constants.h"
#include "tools/replay/OpenOwn.h"
#include "tools/replay/RestoreManager.h"
#include "tools/replay/panel/ModeChoicePart.h"
#include "tools/replay/panel/RecordListPart.h"
#include "tools/replay/panel/ServerQueryPart.h"
#include "tools/replay/panel/ToolLabelPart.h"

namespace {
constexpr qint64 secondsKept = 20;
}

LobbyToolsPart::LobbyToolsPart(PartBase *lobby, RestoreManager &manager) : PartBase(lobby), m_manager(manager)
{
    setLayout("Tools/LobbyToolsView", Place::Fixed);
}

void LobbyToolsPart::showChoosePartView()
{
    openOwn<ModeChoicePart>(this);
}

void LobbyToolsPart::showRestoreLocalFilesView()
{
    // Noted before the popup opens, so that the next ModeChoicePart leads here again.
    m_manager.panelMemory().normalChooseRestoreType = PanelMemory::Source::Local;
    openOwn<RecordListPart>(this);
}

void LobbyToolsPart::showRestoreServerSelectView()
{
    m_manager.panelMemory().normalChooseRestoreType = PanelMemory::Source::Server;
    openOwn<ServerQueryPart>(this);
}

void LobbyToolsPart::requestServerBrowser(const QString &szDate, qint64 uid)
{
    if (m_isRequesting)
        return m_manager.showLogs(text("test_query_busy"));
    const auto kept = m_requestDataSaveArray.constFind({szDate, uid});
    // With 20 seconds, a listing saved at 100 is still used at 120 and fetched again at 121.
    if (kept != m_requestDataSaveArray.cend() && Clock::secondsSinceEpoch() - kept->save_time <= secondsKept)
        return showServerFileList(uid, szDate, kept->list);

    m_isRequesting = true;
    m_manager.server().requestServerFileList(
        szDate, uid, whileActive(), [this, szDate, uid](int code, const QStringList &list) {
            // Cleared before the result is looked at, so that a failed or empty answer doesn't
            // block the next query.
            m_isRequesting = false;
            // An empty list isn't kept, so asking again goes to the server at once. The code only
            // decides between the two messages.
            if (list.isEmpty())
                return m_manager.showLogs(code == HTTP_STATE_SUCCESS ? text("test_query_empty")
                                                                     : text("test_query_failed", {code}));
            m_requestDataSaveArray[{szDate, uid}] = {list, Clock::secondsSinceEpoch()};
            // During an automatic run the listing is kept but not shown.
            if (!m_manager.autoDownload().isAutoDownloadAndPlay())
                showServerFileList(uid, szDate, list);
        });
}

void LobbyToolsPart::closePopups()
{
    for (ToolPopupPart *popup : findChildren<ToolPopupPart *>())
        popup->deactivate();
}

void LobbyToolsPart::onEntryClick()
{
    click();
    if (m_manager.isRestorePartRunning())
        return m_manager.showLogs(text("test_panel_busy"));
    // Must come before the popup opens: its onActivate() reads this memory and would jump straight
    // to the last source.
    m_manager.panelMemory() = {};
    showChoosePartView();
}

void LobbyToolsPart::onActivate()
{
    const AutoDownload *run = &m_manager.autoDownload();
    connect(run, &AutoDownload::fetching, whileActive(), [this] { showNoticAutoDownloadAndPlay(); });
    connect(run, &AutoDownload::dropped, whileActive(), [this] { hideNoticAutoDownloadAndPlay(); });
    // The choice opens by itself on entering the lobby, also when no mode has been chosen yet. The
    // panel memory isn't cleared here, so the popup used last comes back with it.
    if (!m_manager.isRestorePartRunning() && !m_manager.isChooseRecordPart())
        showChoosePartView();
}

void LobbyToolsPart::showServerFileList(qint64 uid, const QString &szDate, const QStringList &list)
{
    if (m_listing)
        m_listing->deactivate();
    m_listing = openOwn<RecordListPart>(this, szDate, uid, list);
}

void LobbyToolsPart::showNoticAutoDownloadAndPlay()
{
    // The signal may come again while the notice is open; a second label would leave the first
    // without a pointer to close it.
    if (!isOpen(m_notice))
        m_notice = openOwn<ToolLabelPart>(this, ToolLabelPart::Notice, text("test_auto_running"));
}

void LobbyToolsPart::hideNoticAutoDownloadAndPlay()
{
    if (m_notice)
        m_notice->deactivate();
}
