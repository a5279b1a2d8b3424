#include "tools/replay/play/AutoDownload.h"

#include "tools/replay/records/RecordFolders.h"
#include "tools/replay/records/RecordServer.h"
#include "tools/replay/records/RestoreLog.h"

void AutoDownload::start(bool isGoOnPre, RecordDay day, const Next &func)
{
    if (std::exchange(m_underWay, true))
        return;
    if (!isGoOnPre || !m_run)
        m_run = Run{.end_date = day};
    m_requests = std::make_unique<QObject>();
    if (m_run->cur_files.isEmpty())
        autoDownloadNextDir(func);
    else
        func(m_run->cur_files);
}

void AutoDownload::autoDownloadNextDir(const Next &func)
{
    if (!m_underWay)
        return;
    emit fetching();
    if (!m_run->cur_uids.isEmpty()) {
        listNextPlayer(func);
    } else if (m_run->cur_days < AUTO_DOWNLOAD_DAYS) {
        listNextDay(func);
    } else {
        cleanPreAutoRecord();
        func(std::nullopt);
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

void AutoDownload::listNextDay(const Next &func)
{
    const QString date = m_run->end_date.daysBefore(m_run->cur_days).text();
    qCInfo(lcRestore) << "[RestoreManager] request day dir ===========>>" << date;
    m_server.requestServerFileList(date, 0, m_requests.get(), [this, func](int, const QStringList &entries) {
        ++m_run->cur_days;
        for (QString entry : entries) {
            if (const qint64 uid = entry.remove('/').toLongLong())
                m_run->cur_uids << uid;
        }
        autoDownloadNextDir(func);
    });
}

void AutoDownload::listNextPlayer(const Next &func)
{
    const qint64 uid = m_run->cur_uids.first();
    m_run->cur_files.clear();
    qCInfo(lcRestore) << "[RestoreManager] request fileArray 3===========>>" << currentDate() << uid;
    m_server.requestServerFileList(currentDate(), uid, m_requests.get(), [this, func](int, QStringList names) {
        names.removeIf(std::not_fn(RecordFolders::isPlainName));
        names.removeDuplicates();
        if (!names.isEmpty())
            return download(names, func);
        m_run->cur_uids.removeFirst();
        autoDownloadNextDir(func);
    });
}

/// The answers come in any order; the files keep that of the listing.
void AutoDownload::download(const QStringList &names, const Next &func)
{
    struct Batch {
        QStringList files;
        qsizetype waiting;
    };
    const auto batch = std::make_shared<Batch>(Batch{names, names.size()});
    const auto onAnswer = [this, batch, func](bool ok, const QString &name) {
        if (!ok)
            batch->files.removeOne(name);
        const bool isLast = --batch->waiting == 0;
        qCInfo(lcRestore) << "[RestoreManager] back to download file ===>" << name << isLast;
        if (!isLast)
            return;
        m_run->cur_uids.removeFirst();
        m_run->cur_files = batch->files;
        func(batch->files);
    };

    const qint64 uid = m_run->cur_uids.first();
    for (const QString &name : names) {
        qCInfo(lcRestore) << "[RestoreManager] download file ===>" << currentDate() << uid << name;
        m_server.downloadFile(currentDate(), uid, name, m_requests.get(), onAnswer);
    }
}
