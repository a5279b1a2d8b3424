/*
 * Keeps downloaded updates on disk and decides at start which version the app runs. The
 * constructor clears what an update from the store has outdated, then reads and checks the
 * installed manifest, and brings the stored version into line with the result. For a new update,
 * recover() and put() gather its files in a folder of their own, and install() comes last, writing
 * the manifest that makes them count. Both the folder and the settings carry state, so the order
 * of writes between them matters.
 */
#include "device/storage/UpdateStore.h"

#include "model/WholeFile.h"
#include "model/account/Settings.h"
#include "model/setup/Constants.h"
#include "model/update/Version.h"

#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(logStore, "velkora.update.store")

constexpr char manifestFile[] = "manifest";

} // namespace

UpdateStore::UpdateStore(const QString &dataFolder, Settings &settings, QByteArray publicKey)
    : m_folder(QDir(dataFolder).absoluteFilePath("UpdateAssets")), m_settings(settings),
      m_publicKey(std::move(publicKey))
{
    // Must come before readInstalled(), which could otherwise take up files that are about to be
    // wiped.
    clearAfterStoreUpdate();
    m_installed = readInstalled();

    // The stored version follows the folder: a run may have ended between the two, or a file was lost since.
    if (m_installed) {
        // install() doesn't store the version, so a new update gets its entry here, at the next
        // start.
        m_settings.setValue(enUserData::HOT_UPDATE_VERSION, version());
        removeOlderVersions();
    } else if (m_settings.value(enUserData::HOT_UPDATE_VERSION, version()).toString() != version()) {
        m_settings.remove(enUserData::HOT_UPDATE_VERSION);
    }
}

QString UpdateStore::version() const
{
    return m_installed ? m_installed->version : APP_VERSION;
}

Assets UpdateStore::assetsOf(const UpdateManifest &update) const
{
    QHash<QString, QString> places;
    for (const UpdateManifest::File &file : update.files)
        places[file.path] = placeOf(update, file);
    return Assets(places);
}

bool UpdateStore::recover(const UpdateManifest &update, const UpdateManifest::File &file)
{
    const QString place = placeOf(update, file);
    // A file may be left from an attempt that was cut short, so its content has to match the
    // manifest, not just its name.
    if (QFile::exists(place) && file.matches(readWholeFile(place)))
        return true;
    if (!m_installed)
        return false;
    // The same path in the installed version's folder. The copy is made only if the content is
    // what the new manifest asks for, so a file that changed between versions is downloaded.
    const QByteArray older = readWholeFile(placeOf(*m_installed, file));
    return file.matches(older) && put(update, file, older);
}

bool UpdateStore::put(const UpdateManifest &update, const UpdateManifest::File &file, const QByteArray &content)
{
    const QString place = placeOf(update, file);
    return QDir().mkpath(QFileInfo(place).path()) && writeWholeFile(place, content);
}

bool UpdateStore::install(const UpdateManifest &update)
{
    // Flushed before the manifest is written: readInstalled() ignores a manifest whose folder
    // isn't recorded as this package's, so the record has to be on disk first.
    m_settings.flush(); // which package the folder belongs to
    if (!QDir().mkpath(folder()) || !writeWholeFile(m_folder.filePath(manifestFile), update.signedText))
        return false;
    // Set only once the manifest is written; after a failure the version before stays in force.
    m_installed = update;
    return true;
}

bool UpdateStore::wipe()
{
    m_installed.reset();
    m_settings.remove(enUserData::HOT_UPDATE_VERSION);
    // The manifest goes before the files. If the removal is cut short, what is left doesn't count
    // as installed.
    QFile::remove(m_folder.filePath(manifestFile));
    return m_folder.removeRecursively();
}

// Has to run before the first put() of a download, as it would wipe those files as well. If the
// folder is recorded for 1.0 and the package is 1.1, everything goes and 1.1 is recorded; a second
// call then changes nothing.
void UpdateStore::claimForPackage()
{
    // The version is stored last, so that a clearing that failed is tried again at the next start.
    if (!belongsToPackage() && wipe())
        m_settings.setValue(packageKey(), APP_VERSION);
}

QString UpdateStore::packageKey()
{
    return "local_hotupdate_ver_" + QString::number(LOBBY_GAME_ID);
}

/// What was downloaded for the version before is of no use to one that came from the store.
void UpdateStore::clearAfterStoreUpdate()
{
    if (!m_settings.value(enUserData::STRONG_UPDATE_FLAG).toBool())
        return;
    qCInfo(logStore, "MyApp user_default:deleteValueForKey() game_version_list, game_list");
    m_settings.remove(GAME_VERSION_LIST_KEY);
    m_settings.remove("game_list");
    if (wipe())
        m_settings.remove(enUserData::STRONG_UPDATE_FLAG); // last, so that a clearing cut short is done again
    m_settings.flush();
}

bool UpdateStore::belongsToPackage() const
{
    return m_settings.value(packageKey()).toString() == APP_VERSION;
}

std::optional<UpdateManifest> UpdateStore::readInstalled() const
{
    // A folder recorded for another package is ignored here but not deleted; that is left to
    // claimForPackage().
    if (!m_folder.exists(manifestFile) || !belongsToPackage())
        return std::nullopt;
    const auto passOver = [](const QString &reason) {
        qCWarning(logStore).noquote() << "the installed update is passed over:" << reason;
        return std::nullopt;
    };

    QString fault;
    const auto update = UpdateManifest::read(readWholeFile(m_folder.filePath(manifestFile)), m_publicKey, &fault);
    if (!update)
        return passOver(fault);
    // One bad file rules out the whole update, and the app falls back to the package's version.
    // Each file is read in full, so a start takes longer with a larger update.
    for (const UpdateManifest::File &file : update->files) {
        if (!file.matches(readWholeFile(placeOf(*update, file))))
            return passOver(file.path + " is missing or changed");
    }
    return update;
}

/// A newer one is a download that will go on.
void UpdateStore::removeOlderVersions()
{
    for (const QString &other : m_folder.entryList(QDir::Dirs | QDir::NoDotAndDotDot)) {
        // With 1.3 installed, a folder 1.2 is removed, while 1.3 itself and 1.4 stay.
        if (Version::isNewer(version(), other))
            QDir(m_folder.filePath(other)).removeRecursively();
    }
}

QString UpdateStore::placeOf(const UpdateManifest &update, const UpdateManifest::File &file) const
{
    // Each version has its own folder, so gathering a new update doesn't touch the files in use:
    // "res/a.png" of 1.3 lies in "UpdateAssets/1.3/res/a.png".
    return m_folder.filePath(update.version + '/' + file.path);
}
