#pragma once

#include "net/HttpManager.h"

class RecordFolders;

/// The web server that keeps records by day, game and player. Answers come later, and not after their `context`.
class RecordServer {
public:
    using Listed = std::function<void(int code, const QStringList &names)>;
    using Downloaded = std::function<void(bool ok, const QString &fileName)>;

    static constexpr char parentEntry[] = "../";

    RecordServer(HttpManager &http, const QString &address, const RecordFolders &folders);

    /// The folder of a player, or with the `userId` 0 that of the day.
    void requestServerFileList(const QString &szDate, qint64 userId, QObject *context, Listed func);
    /// It is ok once the whole file lies in the download folder.
    void downloadFile(const QString &szDate, qint64 userId, const QString &fileName, QObject *context, Downloaded func);

    /// The texts of the links in the page's first <pre> block.
    static QStringList parseServerHtml(const QByteArray &page);
    static QStringList withoutParent(QStringList names);

private:
    void httpRequest(const char *tag, const QString &relativePath, QObject *context, HttpManager::Callback func);

    HttpManager &m_http;
    const QString SERVER_HOST; ///< its path is a key: never log it
    const RecordFolders &m_folders;
};
