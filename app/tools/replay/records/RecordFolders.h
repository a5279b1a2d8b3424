#pragma once

#include <QStringList>

#include <optional>

/// Where the records of this device lie: those made here (`isLocal`), and those from the record server.
class RecordFolders {
public:
    /// Makes the folders that are missing.
    explicit RecordFolders(const QString &dataFolder);

    /// Names come from the server too. One that could lead out of its folder is never asked for, read or written.
    static bool isPlainName(const QString &fileName);
    /// "local/526080/12_345.rec"
    static QString relativeName(bool isLocal, const QString &fileName);

    QStringList getFileNamesAtDir(bool isLocal) const;
    /// Nothing for a file that isn't there.
    std::optional<QByteArray> read(bool isLocal, const QString &fileName) const;
    /// Replaces the file whole or not at all.
    [[nodiscard]] bool write(bool isLocal, const QString &fileName, const QByteArray &content) const;

    QString getDownloadDir() const { return folder(false); }
    bool checkFileDownload(const QString &fileName) const { return holds(false, fileName); }
    /// Files that aren't records stay.
    void removeDownloads() const;

private:
    static void checkAndAddDir(const QString &path);
    QString folder(bool isLocal) const;
    QString pathOf(bool isLocal, const QString &fileName) const { return folder(isLocal) + '/' + fileName; }
    bool holds(bool isLocal, const QString &fileName) const;

    const QString PATH_RECORD;
    const QString PATH_LOCAL = PATH_RECORD + "/local";
    const QString PATH_SERVER = PATH_RECORD + "/server";
};
