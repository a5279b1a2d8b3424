/*
 * Lists record files from the local folder or from one server listing, and sorts each row into a
 * kind that decides what a click may do. Playing goes to the manager, downloading to the record
 * server, and opening a folder asks the lobby panel for another listing. The kinds are worked out
 * anew at each call from the name, the running downloads and the download folder.
 */
#include "tools/replay/panel/RecordListPart.h"

#include "tools/replay/RestoreManager.h"
#include "tools/replay/panel/LobbyToolsPart.h"

RecordListPart::RecordListPart(LobbyToolsPart *panel)
    : ToolPopupPart(panel, "RecordListLayer"), m_isLocal(true), m_names(m_manager.folders().getFileNamesAtDir(true))
{
    std::ranges::reverse(m_names);
}

RecordListPart::RecordListPart(LobbyToolsPart *panel, const QString &szDate, qint64 uid, const QStringList &entries)
    : ToolPopupPart(panel, "RecordListLayer"), m_isLocal(false), m_date(szDate), m_uid(uid),
      m_names(isDay() ? RecordServer::withoutParent(entries) : entries)
{
}

QString RecordListPart::title() const
{
    if (m_isLocal)
        return text("test_local_files");
    return isDay() ? m_date : m_date + '/' + QString::number(m_uid);
}

QVariantList RecordListPart::kinds() const
{
    QVariantList kinds;
    for (const QString &name : m_names)
        kinds << int(kindOf(name));
    return kinds;
}

void RecordListPart::onPlayAllClick(bool looped)
{
    click();
    QStringList files = m_names;
    files.removeIf([this](const QString &name) { return kindOf(name) != Playable; });
    // Undoes the reversal of the constructor: a folder with a, b, c is shown as c, b, a but played
    // as a, b, c.
    if (m_isLocal)
        std::ranges::reverse(files);
    if (files.isEmpty())
        m_manager.showLogs(text("test_download_first"));
    else
        m_manager.restoreGame(m_isLocal, {}, looped, files);
}

void RecordListPart::onPlayClick(int row, bool looped)
{
    click();
    m_manager.restoreGame(m_isLocal, m_names.value(row), looped);
}

void RecordListPart::onDownloadClick(int row)
{
    click();
    const QString name = m_names.value(row);
    if (kindOf(name) != Remote)
        return;
    m_downloading << name;
    emit changed();

    // The download outlasts this popup.
    const auto onEnd = [list = QPointer(this), manager = &m_manager](bool ok, const QString &fileName) {
        // Reported through the manager, as the list may be closed by now; the QPointer is then
        // null and only the row's update is skipped.
        if (!ok)
            manager->showLogs(manager->text("test_download_failed", {fileName}));
        if (list) {
            list->m_downloading.remove(fileName);
            emit list->changed();
        }
    };
    m_manager.server().downloadFile(m_date, m_uid, name, m_manager.whileActive(), onEnd);
}

void RecordListPart::onFolderClick(int row)
{
    click();
    const QString name = m_names.value(row);
    const bool isParent = name == RecordServer::parentEntry;
    // The uid is the part before the first slash: "123/x" gives 123. The parent entry gives no
    // number, so uid is 0, which asks for the day's listing.
    const QString szUid = isParent ? QString() : name.section('/', 0, 0);
    bool isNumber = false;
    const qint64 uid = szUid.toLongLong(&isNumber);
    if (!isParent && !isNumber)
        return m_manager.showLogs(text("test_id_wrong"));

    // Only a query that is already remembered is updated, so that the next lobby starts from the
    // folder opened last.
    if (auto &query = m_manager.panelMemory().normalChooseRestoreServerData)
        query->szUid = szUid;
    m_panel.requestServerBrowser(m_date, uid);
}

RecordListPart::Kind RecordListPart::kindOf(const QString &name) const
{
    if (m_isLocal)
        return Playable;
    // The order of the tests matters. In a day's listing, names with a slash are folders and the
    // rest are inert; only a player's listing gets as far as the download states.
    if (name == RecordServer::parentEntry || (isDay() && name.contains('/')))
        return Folder;
    if (isDay() || !RecordFolders::isPlainName(name))
        return Inert;
    // Asked before the folder, so a row stays Downloading until its download has ended, even if a
    // file of that name is already there.
    if (m_downloading.contains(name))
        return Downloading;
    return m_manager.folders().checkFileDownload(name) ? Playable : Remote;
}
