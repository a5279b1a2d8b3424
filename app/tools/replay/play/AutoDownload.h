#pragma once

#include "tools/replay/records/RecordDay.h"

#include <QObject>

#include <memory>
#include <optional>

class RecordServer;

/// The automatic run: goes back through the record server's days, and fetches one player's folder at a time for the
/// replay. A run that is dropped keeps its place, and can be resumed.
class AutoDownload : public QObject {
    Q_OBJECT

public:
    enum class Outcome { Played, Failed };

    static constexpr int AUTO_DOWNLOAD_DAYS = 5;

    explicit AutoDownload(RecordServer &server) : m_server(server) {}

    /// With `isGoOnPre` the last run goes on, if there is one.
    void start(bool isGoOnPre, RecordDay day);
    void autoDownloadNextDir();
    void restoreEnd(const QString &fileName, Outcome outcome);

    bool isAutoDownloadAndPlay() const { return m_underWay; }
    bool isHasPreAutoRecord() const { return m_run.has_value(); }
    int getAutoPlayCount() const { return m_underWay ? m_run->play_count : 0; }
    int failures() const { return m_underWay ? m_run->failures : 0; }
    int lost() const { return m_underWay ? m_run->lost : 0; }

    void cleanAutoDownload();
    /// Drops the run for good.
    void cleanPreAutoRecord();

signals:
    void fetching();
    /// The files to play next. None if all of a folder's were lost.
    void fetched(const QStringList &files);
    /// The last day is done; the counts still stand.
    void over();
    void dropped();

private:
    /// It moves on with an answer, never with a request: a run that is dropped in between loses nothing.
    struct Run {
        RecordDay end_date;
        int cur_days = 0;       ///< how many have been listed
        QList<qint64> cur_uids; ///< of the last of them, not fetched yet
        QStringList cur_files;  ///< fetched and not ended
        int play_count = 0;     ///< plays that have ended
        int failures = 0;       ///< those of them that never began
        int lost = 0;           ///< files and folders that the server failed to give, and no play stands for
    };

    /// A player's, while it is being fetched.
    struct Folder {
        QStringList waiting;
        QStringList files;
        int lost = 0;
    };

    void listNextDay();
    void listNextPlayer();
    void download(Folder folder);
    void noteListing(int code);
    QString currentDate() const { return m_run->end_date.daysBefore(m_run->cur_days - 1).text(); }

    RecordServer &m_server;
    std::optional<Run> m_run;
    bool m_underWay = false;
    std::unique_ptr<QObject> m_requests; ///< their context: they end with it
};
