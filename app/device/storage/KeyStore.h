#pragma once

#include <QByteArray>

/// Where the key of the encrypted store is kept.
class KeyStore {
public:
    virtual ~KeyStore() = default;

    /// Empty when none has been saved, or when it can't be reached.
    virtual QByteArray load() = 0;
    virtual bool save(const QByteArray &key) = 0;
};
