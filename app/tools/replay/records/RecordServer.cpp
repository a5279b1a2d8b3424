/*
 * Lists and downloads records over HTTP. Both requests build their path with folderOf and go
 * through httpRequest, which puts the host in front, logs the result code and passes the answer
 * on. A listing is cut out of the server's HTML page, while a downloaded body is written to the
 * download folder before the caller hears of it. The manager and the folders are held by reference
 * and must outlive this object.
 */
#include "tools/replay/records/RecordServer.h"

#include "model/setup/Constants.h"
#include "protocol/SocketConfig.h"
#include "tools/replay/records/RecordFolders.h"
#include "tools/replay/records/RestoreLog.h"

namespace {

QString folderOf(const QString &szDate, qint64 userId)
{
    const QString day = szDate + '/' + QString::number(SocketConfig::GAME_ID);
    return userId == 0 ? day : day + '/' + QString::number(userId);
}

} // namespace

RecordServer::RecordServer(HttpManager &http, const QString &address, const RecordFolders &folders)
    : m_http(http), SERVER_HOST(address), m_folders(folders)
{
}

void RecordServer::requestServerFileList(const QString &szDate, qint64 userId, QObject *context, Listed func)
{
    httpRequest("requestServerFileList", folderOf(szDate, userId), context, [func](int code, const QByteArray &page) {
        // The code goes to the caller along with the names, since an empty list alone could mean
        // an empty folder or a failed request.
        func(code, code == HTTP_STATE_SUCCESS ? parseServerHtml(page) : QStringList());
    });
}

void RecordServer::downloadFile(const QString &szDate, qint64 userId, const QString &fileName, QObject *context,
                                Downloaded func)
{
    if (!RecordFolders::isPlainName(fileName)) {
        // The refusal is queued, so `func` doesn't run before downloadFile has returned, and
        // doesn't run at all if `context` is destroyed first.
        QMetaObject::invokeMethod(
            context, [=] { func(false, fileName); }, Qt::QueuedConnection);
        return;
    }
    // Encoding keeps a '?' or '#' in the name from being taken for the start of a query or
    // fragment.
    const QString path = folderOf(szDate, userId) + '/' + QUrl::toPercentEncoding(fileName);
    httpRequest("downloadFile", path, context, [this, fileName, func](int code, const QByteArray &body) {
        // The write is reached only after a successful answer, so the body of an error page never
        // lands among the records.
        func(code == HTTP_STATE_SUCCESS && m_folders.write(false, fileName, body), fileName);
    });
}

QStringList RecordServer::parseServerHtml(const QByteArray &page)
{
    const QByteArrayView opening = "<pre>";
    const qsizetype start = page.indexOf(opening);
    const qsizetype end = start < 0 ? -1 : page.indexOf("</pre>", start);
    if (end < 0)
        return {};

    QString block = QString::fromUtf8(page.first(end).sliced(start + opening.size()));
    QStringList names;
    // Each piece ends where a link's text ends, so the text is what follows the first '>' in it.
    // What remains after the last link has no '>' unless another tag follows, and is then dropped.
    // Removing the blanks also joins the words inside the tags, which does no harm as only the '>'
    // is looked for.
    for (const QString &piece : block.remove('\n').remove(' ').split("</a>")) {
        if (const qsizetype tagEnd = piece.indexOf('>'); tagEnd >= 0)
            names << piece.sliced(tagEnd + 1);
    }
    return names;
}

QStringList RecordServer::withoutParent(QStringList names)
{
    // value(0) gives an empty string for an empty list, so removeFirst is reached only when there
    // is an entry.
    if (names.value(0) == parentEntry)
        names.removeFirst();
    return names;
}

void RecordServer::httpRequest(const char *tag, const QString &relativePath, QObject *context,
                               HttpManager::Callback func)
{
    qCInfo(lcRestore) << "[RestoreManager]" << tag << "URL===>>" << relativePath;
    m_http.get(tag, QUrl(SERVER_HOST + relativePath), context, [tag, func](int code, const QByteArray &body) {
        qCInfo(lcRestore) << "[RestoreManager]" << tag << "result===>>" << code;
        func(code, body);
    });
}
