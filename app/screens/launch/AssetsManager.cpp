#include "screens/launch/AssetsManager.h"

#include "device/storage/UpdateStore.h"
#include "model/setup/Constants.h"
#include "model/update/Version.h"
#include "net/HttpManager.h"
#include "shell/LayoutOverlay.h"

#include <numeric>

namespace {

constexpr int notFoundStatus = 404;
static_assert(UpdateManifest::largestFile <= HttpManager::maxReplyBytes);

qint64 sizeOf(const QList<UpdateManifest::File> &files)
{
    return std::transform_reduce(files.begin(), files.end(), qint64(0), std::plus(),
                                 [](const UpdateManifest::File &file) { return file.size; });
}

} // namespace

AssetsManager::AssetsManager(QString gameId, UpdateStore &store, HttpManager &http, QString baseUrl)
    : m_gameId(std::move(gameId)), m_store(store), m_http(http), m_baseUrl(std::move(baseUrl))
{
}

bool AssetsManager::isLocalManifestLoaded() const
{
    return !m_store.publicKey().isEmpty();
}

QString AssetsManager::localVersion() const
{
    return m_store.version();
}

void AssetsManager::fetchManifest(bool thenFiles)
{
    if (!isLocalManifestLoaded())
        return report(AssetsEvent::NoLocalManifest);
    m_http.get("update " + m_gameId, addressOf("manifest"), this, [=, this](int status, const QByteArray &body) {
        if (!takeManifest(status, body) || !thenFiles)
            return;
        findMissingFiles();
        fetchNextFile();
    });
}

/// True if it names a newer version.
bool AssetsManager::takeManifest(int status, const QByteArray &body)
{
    if (status != HTTP_STATE_SUCCESS) {
        report(status == notFoundStatus ? AssetsEvent::NoRemoteVersion : AssetsEvent::ManifestNotDownloaded, {},
               QString("code %1").arg(status));
        return false;
    }
    QString fault;
    const auto remote = UpdateManifest::read(body, m_store.publicKey(), &fault);
    if (!remote) {
        report(AssetsEvent::ManifestRefused, {}, fault);
        return false;
    }
    m_remote = *remote;
    m_missing = m_remote.files;
    const bool isNewer = Version::isNewer(m_remote.version, localVersion());
    report(isNewer ? AssetsEvent::NewVersionFound : AssetsEvent::AlreadyUpToDate, {}, m_remote.version);
    return isNewer;
}

void AssetsManager::findMissingFiles()
{
    m_missing.clear();
    for (const UpdateManifest::File &file : std::as_const(m_remote.files)) {
        if (!m_store.recover(m_remote, file))
            m_missing << file;
    }
}

/// One at a time: each request has a time limit, which must not run while it waits for the others.
void AssetsManager::fetchNextFile()
{
    report(AssetsEvent::Progress);
    if (m_missing.isEmpty())
        return install();
    m_http.get("update " + m_gameId, addressOf(m_missing.first().path), this,
               std::bind_front(&AssetsManager::takeFile, this));
}

void AssetsManager::takeFile(int status, const QByteArray &body)
{
    const UpdateManifest::File file = m_missing.first();
    if (status != HTTP_STATE_SUCCESS || !file.matches(body)) {
        report(AssetsEvent::AssetFailed, file.path, QString("code %1, %2 bytes").arg(status).arg(body.size()));
        return report(AssetsEvent::UpdateFailed);
    }
    if (!m_store.put(m_remote, file, body))
        return report(AssetsEvent::AssetUnusable, file.path, "can't be stored");
    m_missing.removeFirst();
    report(AssetsEvent::AssetUpdated, file.path);
    fetchNextFile();
}

void AssetsManager::install()
{
    const auto isLayout = [](const UpdateManifest::File &file) { return file.path.startsWith("layouts/"); };
    if (std::ranges::any_of(m_remote.files, isLayout)) {
        if (const QString error = LayoutOverlay::firstError(m_store.assetsOf(m_remote)); !error.isEmpty())
            return report(AssetsEvent::AssetUnusable, "layouts", error);
    }
    if (!m_store.install(m_remote))
        return report(AssetsEvent::AssetUnusable, "manifest", "can't be stored");
    report(AssetsEvent::UpdateFinished);
}

QUrl AssetsManager::addressOf(const QString &path) const
{
    return m_baseUrl.endsWith('/') ? m_baseUrl + path : m_baseUrl + '/' + path;
}

void AssetsManager::report(AssetsEvent::Code code, const QString &assetId, const QString &message)
{
    const qint64 total = sizeOf(m_remote.files);
    const double percent = total > 0 ? 100.0 * double(total - sizeOf(m_missing)) / double(total) : 0;
    emit reported({code, assetId, percent, message});
}
