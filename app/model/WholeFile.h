#pragma once

#include <QFile>
#include <QSaveFile>

/// Empty when the file can't be read.
inline QByteArray readWholeFile(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

/// Replaces the file, or leaves it as it was.
inline bool writeWholeFile(const QString &path, const QByteArray &bytes)
{
    QSaveFile file(path);
    // Without flush() a full disk would go unnoticed: commit() doesn't look at how its own went.
    return file.open(QIODevice::WriteOnly) && file.write(bytes) == bytes.size() && file.flush() && file.commit();
}
