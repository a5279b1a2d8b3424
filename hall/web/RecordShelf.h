#pragma once

#include "hall/web/WebServer.h"

#include <QTemporaryDir>

namespace hall {

/// The record server: shows a folder of recorded tables as index pages, and hands out its files. It records nothing.
class RecordShelf {
public:
    /// Serves below the one segment that is the path of `address`; not at all without one. Without a data folder it
    /// begins empty.
    RecordShelf(WebServer &server, const QString &address, const QString &dataFolder);

    /// For a test: puts a file there, such as "2017-09-15/526080/101/123456_101.rec".
    bool put(const QString &relativePath, const QByteArray &content);
    /// The path under which WebLevers know it.
    QString webPath(const QString &relativePath) const { return m_prefix + relativePath; }

private:
    WebReply serve(const WebRequest &request) const;
    /// Without dots and links. Empty for what isn't there, or lies outside the folder.
    QString resolve(const QString &relativePath) const;
    WebReply index(const QString &relativePath) const;

    QString m_prefix;
    QString m_folder;
    std::optional<QTemporaryDir> m_scratch;
};

} // namespace hall
