#pragma once

#include "device/storage/KeyStore.h"

#include <QString>

/// Keeps the key in the data folder, in a file that only its owner can read.
class FileKeyStore : public KeyStore {
public:
    explicit FileKeyStore(const QString &dataFolder);

    QByteArray load() override;
    bool save(const QByteArray &key) override;

private:
    QString m_path;
};
