/*
 * Keeps record files on disk in two trees, one for local and one for downloaded records, each with
 * a subfolder named by the game's id. Reading, writing and listing put a name through isPlainName
 * before a path is built from it. The constructor makes the two roots, while the game's subfolder
 * is made when a file is written.
 */
#include "tools/replay/records/RecordFolders.h"

#include "model/WholeFile.h"
#include "protocol/SocketConfig.h"
#include "tools/replay/records/RecordFile.h"
#include "tools/replay/records/RestoreLog.h"

#include <QDir>

Q_LOGGING_CATEGORY(lcRestore, "velkora.tools.replay")

RecordFolders::RecordFolders(const QString &dataFolder) : PATH_RECORD(QDir(dataFolder).filePath("record"))
{
    // PATH_LOCAL and PATH_SERVER are initialised from PATH_RECORD, so it must stay declared before
    // them.
    for (const QString &path : {PATH_RECORD, PATH_LOCAL, PATH_SERVER})
        checkAndAddDir(path);
}

bool RecordFolders::isPlainName(const QString &fileName)
{
    // Both kinds of slash are barred on every platform. The dots are barred only as a whole name:
    // ".." is refused, "a..b" passes.
    const auto isBarred = [](QChar c) { return c == '/' || c == '\\' || c.category() == QChar::Other_Control; };
    return !fileName.isEmpty() && fileName != "." && fileName != ".." && std::ranges::none_of(fileName, isBarred);
}

QString RecordFolders::relativeName(bool isLocal, const QString &fileName)
{
    return (isLocal ? "local/" : "server/") + QString::number(SocketConfig::GAME_ID) + '/' + fileName;
}

QStringList RecordFolders::getFileNamesAtDir(bool isLocal) const
{
    QStringList names;
    for (const QString &name : QDir(folder(isLocal)).entryList(QDir::Files | QDir::Hidden, QDir::Name)) {
        // The extension may stand anywhere in the name, so "12_345.rec.1" is listed too, and
        // removeDownloads, which works from this list, deletes it as well.
        if (name.contains(RecordFile::extension) && isPlainName(name)) {
            names << name;
            qCInfo(lcRestore) << "getFileNamesAtDir=====>>>" << names.size() << name;
        }
    }
    return names;
}

std::optional<QByteArray> RecordFolders::read(bool isLocal, const QString &fileName) const
{
    if (!holds(isLocal, fileName))
        return {};
    return readWholeFile(pathOf(isLocal, fileName));
}

bool RecordFolders::write(bool isLocal, const QString &fileName, const QByteArray &content) const
{
    if (!isPlainName(fileName))
        return false;
    checkAndAddDir(folder(isLocal));
    const bool written = writeWholeFile(pathOf(isLocal, fileName), content);
    qCInfo(lcRestore) << "fullName=>" << pathOf(isLocal, fileName) << (written ? "written" : "not written");
    return written;
}

void RecordFolders::removeDownloads() const
{
    for (const QString &name : getFileNamesAtDir(false))
        QFile::remove(pathOf(false, name));
    qCInfo(lcRestore) << "[RestoreManager] clearDownloadDir :" << getDownloadDir();
}

void RecordFolders::checkAndAddDir(const QString &path)
{
    // mkpath also succeeds for a folder that is already there, so the first test keeps the log to
    // folders that were really made.
    if (!QFileInfo::exists(path) && QDir().mkpath(path))
        qCInfo(lcRestore) << "[RestoreManager] add_dir :" << path;
}

QString RecordFolders::folder(bool isLocal) const
{
    return (isLocal ? PATH_LOCAL : PATH_SERVER) + '/' + QString::number(SocketConfig::GAME_ID);
}

bool RecordFolders::holds(bool isLocal, const QString &fileName) const
{
    return isPlainName(fileName) && QFileInfo(pathOf(isLocal, fileName)).isFile();
}
