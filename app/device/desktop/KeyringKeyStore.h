#pragma once

#include "device/storage/FileKeyStore.h"

#include <functional>
#include <optional>

/// Keeps the key in the desktop's keyring. Where there is none, or it is locked or doesn't answer, a file takes its
/// place, and keeps it from then on. The player is never asked for a password.
class KeyringKeyStore : public KeyStore {
public:
    explicit KeyringKeyStore(const QString &dataFolder);

    QByteArray load() override;
    bool wasReached() const override { return m_reached; }
    bool save(const QByteArray &key) override;

private:
    using Request = std::function<QByteArray(struct _GCancellable *)>;
    /// The keyring's answer; nothing when it is locked or gives none in time.
    std::optional<QByteArray> ask(Request request);

    QByteArray m_install; // tells this install's key from those of others
    FileKeyStore m_file;
    bool m_mayAnswer;
    bool m_reached = true;
};
