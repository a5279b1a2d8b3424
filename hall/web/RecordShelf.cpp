/*
 * Serves a folder over the web: a request's path is cut behind the prefix, decoded, resolved to a
 * real path, and answered with an index page or the bytes of a file. Both serve() and index() rely
 * on resolve() to decide what may be shown.
 */
#include "hall/web/RecordShelf.h"

#include "model/WholeFile.h"

#include <QDir>
#include <QUrl>

namespace hall {

RecordShelf::RecordShelf(WebServer &server, const QString &address, const QString &dataFolder)
    : m_prefix(QUrl(address).path(QUrl::FullyEncoded)),
      m_folder(dataFolder.isEmpty() ? QString() : dataFolder + "/records")
{
    // The address has to end in a slash, which is cut off here: the path "/abc/" is registered as
    // "/abc".
    if (!address.isEmpty())
        server.getBelow(m_prefix.chopped(1), std::bind_front(&RecordShelf::serve, this));
}

bool RecordShelf::put(const QString &relativePath, const QByteArray &content)
{
    // Without a data folder, the first file put creates a temporary one, which lasts as long as
    // the shelf.
    if (m_folder.isEmpty())
        m_folder = m_scratch.emplace().path();
    const QFileInfo target(QDir(m_folder), relativePath);
    return QDir().mkpath(target.path()) && writeWholeFile(target.filePath(), content);
}

WebReply RecordShelf::serve(const WebRequest &request) const
{
    const QString relativePath = QUrl::fromPercentEncoding(request.path.mid(m_prefix.size()).toLatin1());
    const QString path = resolve(relativePath);
    if (path.isEmpty())
        return {.status = WebReply::NotFound};
    if (QFileInfo(path).isDir())
        return index(relativePath);
    QFile file(path);
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly))
        return {.status = WebReply::NotFound};
    return {.contentType = "application/octet-stream", .body = file.readAll()};
}

QString RecordShelf::resolve(const QString &relativePath) const
{
    if (m_folder.isEmpty() || relativePath.contains(QChar::Null))
        return {};
    const QString root = QFileInfo(m_folder).canonicalFilePath();
    const QString path = QFileInfo(m_folder + '/' + relativePath).canonicalFilePath();
    // The slashes keep "/data/records2" from passing as part of "/data/records", and let the
    // folder itself pass.
    return !root.isEmpty() && (path + '/').startsWith(root + '/') ? path : QString();
}

WebReply RecordShelf::index(const QString &relativePath) const
{
    QByteArray links = "<a href=\"../\">../</a>\n";
    for (const QFileInfo &entry :
         QDir(resolve(relativePath)).entryInfoList(QDir::AllEntries | QDir::NoDotAndDotDot, QDir::Name)) {
        // Leaves out links that lead out of the folder, since serve() would answer them with 404.
        if (resolve(relativePath + '/' + entry.fileName()).isEmpty())
            continue;
        const QString name = entry.fileName() + (entry.isDir() ? "/" : "");
        links += "<a href=\"" + QUrl::toPercentEncoding(name, "/") + "\">" + name.toHtmlEscaped().toUtf8() + "</a>\n";
    }
    return {.contentType = "text/html; charset=utf-8", .body = "<html><body><pre>" + links + "</pre></body></html>"};
}

} // namespace hall
