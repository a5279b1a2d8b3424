/*
 * Walks back through the days of the record server and hands over one player's files at a time.
 * autoDownloadNextDir picks the next step: a player still waiting, else the next older day, else
 * the end. After fetched the walk rests: the replay reports ended files through restoreEnd and
 * calls autoDownloadNextDir when it wants more. The place is kept in m_run, which outlives a
 * dropped run, while the requests hang on m_requests and end with it.
 */
#include "tools/replay/play/AutoDownload.h"

#include "model/setup/Constants.h"
#include "tools/replay/records/RecordFolders.h"
#include "tools/replay/records/RecordServer.h"
#include "tools/replay/records/RestoreLog.h"

namespace {
constexpr int notFound = 404;
}

void AutoDownload::start(bool isGoOnPre, RecordDay day)
{
    if (std::exchange(m_underWay, true))
        return;
    if (!isGoOnPre || !m_run)
        m_run = Run{.end_date = day};
    m_requests = std::make_unique<QObject>();
    // Files left from a dropped run are handed out again before anything new is fetched: with a, b
    // and c fetched and a ended, b and c come back.
    if (m_run->cur_files.isEmpty())
        autoDownloadNextDir();
    else
        emit fetched(m_run->cur_files);
}

void AutoDownload::autoDownloadNextDir()
{
    if (!m_underWay)
        return;
    emit fetching();
    if (!m_run->cur_uids.isEmpty()) {
        listNextPlayer();
    } else if (m_run->cur_days < AUTO_DOWNLOAD_DAYS) {
        listNextDay();
    } else {
        // The listeners must hear this first: once m_underWay is false, the counts read as 0.
        emit over();
        cleanPreAutoRecord();
    }
}

void AutoDownload::restoreEnd(const QString &fileName, Outcome outcome)
{
    if (!m_underWay)
        return;
    ++m_run->play_count;
    m_run->failures += outcome == Outcome::Failed;
    m_run->cur_files.removeOne(fileName);
}

void AutoDownload::cleanAutoDownload()
{
    m_underWay = false;
    m_requests.reset();
    emit dropped();
}

void AutoDownload::cleanPreAutoRecord()
{
    cleanAutoDownload();
    m_run.reset();
}

void AutoDownload::listNextDay()
{
    const QString date = m_run->end_date.daysBefore(m_run->cur_days).text();
    qCInfo(lcRestore) << "[RestoreManager] request day dir ===========>>" << date;
    m_server.requestServerFileList(date, 0, m_requests.get(), [this](int code, const QStringList &entries) {
        // Counted on failure too, so a day that cannot be listed is passed over, not asked for
        // again.
        ++m_run->cur_days;
        noteListing(code);
        for (QString entry : entries) {
            // An entry such as 123/ becomes 123; one that is no number becomes 0 and is skipped.
            if (const qint64 uid = entry.remove('/').toLongLong())
                m_run->cur_uids << uid;
        }
        autoDownloadNextDir();
    });
}

void AutoDownload::listNextPlayer()
{
    const qint64 uid = m_run->cur_uids.first();
    m_run->cur_files.clear();
    qCInfo(lcRestore) << "[RestoreManager] request fileArray 3===========>>" << currentDate() << uid;
    m_server.requestServerFileList(currentDate(), uid, m_requests.get(), [this](int code, QStringList names) {
        noteListing(code);
        names.removeIf(std::not_fn(RecordFolders::isPlainName));
        names.removeDuplicates();
        if (!names.isEmpty())
            return download({.waiting = names});
        m_run->cur_uids.removeFirst();
        autoDownloadNextDir();
    });
}

/// One after another: requests that wait in the network's queue would use up their time there.
void AutoDownload::download(Folder folder)
{
    if (folder.waiting.isEmpty()) {
        m_run->cur_uids.removeFirst();
        m_run->cur_files = folder.files;
        // With three files lost and none fetched this adds 2; with two fetched and one lost it
        // adds 1.
        m_run->lost += folder.files.isEmpty() ? folder.lost - 1 : folder.lost; // the play of no file is a failure too
        emit fetched(folder.files);
        return;
    }

    const qint64 uid = m_run->cur_uids.first();
    const QString next = folder.waiting.takeFirst();
    qCInfo(lcRestore) << "[RestoreManager] download file ===>" << currentDate() << uid << next;
    // The copy is made after takeFirst, so each answer goes on with one file fewer until none is
    // waiting.
    const auto onAnswer = [this, folder](bool ok, const QString &name) mutable {
        qCInfo(lcRestore) << "[RestoreManager] back to download file ===>" << name << folder.waiting.isEmpty();
        if (ok)
            folder.files << name;
        else
            ++folder.lost;
        download(folder);
    };
    m_server.downloadFile(currentDate(), uid, next, m_requests.get(), onAnswer);
}

/// A day or a player without records has no folder.
void AutoDownload::noteListing(int code)
{
    m_run->lost += code != HTTP_STATE_SUCCESS && code != notFound;
}
