/*
 * Searches for the folder at the first call and keeps the result.
 */
#include "model/setup/Assets.h"

#include <QCoreApplication>
#include <QDir>

QString assetPath(const QString &file)
{
    static const QDir assets = [] {
        QDir folder(QCoreApplication::applicationDirPath());
        // cdUp() fails at the root, which ends the climb.
        while (!folder.exists("assets") && folder.cdUp()) {
        }
        return QDir(folder.filePath("assets"));
    }();
    return assets.filePath(file);
}
