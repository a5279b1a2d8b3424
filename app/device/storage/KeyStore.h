#pragma once

#include <QByteArray>

/// Where the key of the encrypted store is kept.
class KeyStore {
public:
    virtual ~KeyStore() = default;

    /// Empty when none has been saved, or when it can't be reached.
    virtual QByteArray load() = 0;
    /// False if the last load() couldn't look: the key may be there all the same.
    virtual bool wasReached() const { return true; }
    virtual bool save(const QByteArray &key) = 0;
};
