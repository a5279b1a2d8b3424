/*
 * Looks for a key in a file first and in the keyring only if the file has none. Calls to the
 * keyring go through ask(), which runs them on a separate thread and waits for a limited time. The
 * requests copy what they need, since that thread may outlive both the wait and this object.
 */
#include "device/desktop/KeyringKeyStore.h"

#include "model/Clock.h"

#include <QDir>
#include <future>
#include <thread>

#undef signals // a member name in GLib's headers
#include <libsecret/secret.h>

namespace {

constexpr Milliseconds patience = 1s;
constexpr char folderAttribute[] = "folder";
const SecretSchema schema{"velkora.StoreKey", SECRET_SCHEMA_NONE, {{folderAttribute, SECRET_SCHEMA_ATTRIBUTE_STRING}}};

/// Asked without one, GLib would try to launch a bus.
bool hasSessionBus()
{
    const QString runtimeFolder = qEnvironmentVariable("XDG_RUNTIME_DIR");
    return !qEnvironmentVariableIsEmpty("DBUS_SESSION_BUS_ADDRESS")
           || (!runtimeFolder.isEmpty() && QDir(runtimeFolder).exists("bus"));
}

bool isKeyringOpen(GCancellable *cancel)
{
    g_autoptr(SecretService) service = secret_service_get_sync(SECRET_SERVICE_NONE, cancel, nullptr);
    if (!service)
        return false;
    g_autoptr(SecretCollection) keyring =
        secret_collection_for_alias_sync(service, SECRET_COLLECTION_DEFAULT, SECRET_COLLECTION_NONE, cancel, nullptr);
    // A locked keyring is left alone, since unlocking it could bring up a password window.
    return keyring && !secret_collection_get_locked(keyring);
}

} // namespace

KeyringKeyStore::KeyringKeyStore(const QString &dataFolder)
    : m_install(QDir(dataFolder).absolutePath().toUtf8()), m_file(dataFolder), m_mayAnswer(hasSessionBus())
{
}

QByteArray KeyringKeyStore::load()
{
    if (const QByteArray key = m_file.load(); !key.isEmpty())
        return key;
    const auto answer = ask([install = m_install](GCancellable *cancel) {
        gchar *hex =
            secret_password_lookup_sync(&schema, cancel, nullptr, folderAttribute, install.constData(), nullptr);
        // The key is stored as hex because the keyring's password is text that ends at the first
        // zero byte, which a key may contain. When nothing is found, the null pointer gives an
        // empty key.
        const QByteArray key = QByteArray::fromHex(hex);
        secret_password_free(hex);
        return key;
    });
    // An empty key with a value means that the keyring answered and has none; no value means that
    // it couldn't be asked.
    m_reached = answer.has_value();
    return answer.value_or(QByteArray());
}

bool KeyringKeyStore::save(const QByteArray &key)
{
    const Request store = [install = m_install, key](GCancellable *cancel) {
        const bool stored =
            secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, "Velkora", key.toHex().constData(), cancel,
                                       nullptr, folderAttribute, install.constData(), nullptr);
        return stored ? key : QByteArray();
    };
    // The file is tried when the keyring doesn't confirm the key by returning it. Once the file
    // holds a key, the keyring is passed over, as load() would not look there.
    return (m_file.load().isEmpty() && ask(store) == key) || m_file.save(key);
}

std::optional<QByteArray> KeyringKeyStore::ask(Request request)
{
    if (!m_mayAnswer)
        return {};
    // On a thread that can be left behind: not every step of a call on the bus can be cancelled.
    const std::shared_ptr<GCancellable> cancel(g_cancellable_new(), g_object_unref);
    std::packaged_task<std::optional<QByteArray>()> task([request = std::move(request), cancel] {
        return isKeyringOpen(cancel.get()) ? std::optional(request(cancel.get())) : std::nullopt;
    });
    // The future of a packaged_task doesn't block when it is destroyed, unlike that of std::async,
    // so giving up really returns.
    auto answer = task.get_future();
    std::thread(std::move(task)).detach();
    if (answer.wait_for(patience) == std::future_status::ready)
        return answer.get();
    g_cancellable_cancel(cancel.get());
    // After one timeout this object never asks again, so a keyring that hangs costs the wait once.
    m_mayAnswer = false;
    return {};
}
