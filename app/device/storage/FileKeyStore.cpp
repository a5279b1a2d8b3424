#include "device/storage/FileKeyStore.h"

#include "model/WholeFile.h"

#include <QDir>

FileKeyStore::FileKeyStore(const QString &dataFolder) : m_path(QDir(dataFolder).filePath("userdata.key")) {}

QByteArray FileKeyStore::load()
{
    return readWholeFile(m_path);
}

bool FileKeyStore::save(const QByteArray &key)
{
    QFile file(m_path);
    file.remove(); // only a new file has its permissions from the first byte on
    return file.open(QIODevice::WriteOnly | QIODevice::NewOnly, QFile::ReadOwner | QFile::WriteOwner)
           && file.write(key) == key.size() && file.flush();
}
