#pragma once

#include "model/setup/Assets.h"
#include "model/update/UpdateManifest.h"

#include <QDir>

class Settings;

/// The folder "UpdateAssets": a folder of files for each version, and the manifest of the one that is installed.
/// Renaming a manifest into place is the only step that installs, so a start finds all of an update or none of it.
class UpdateStore {
public:
    /// Checks the signature and every file of the installed update. On any doubt none counts as installed.
    UpdateStore(const QString &dataFolder, Settings &settings, QByteArray publicKey);

    QString folder() const { return m_folder.absolutePath(); }
    /// Empty if this deployment takes no updates.
    QByteArray publicKey() const { return m_publicKey; }

    /// Of the installed update, else of the package.
    QString version() const;
    Assets assets() const { return m_installed ? assetsOf(*m_installed) : Assets(); }
    Assets assetsOf(const UpdateManifest &update) const;

    /// True if the file needs no download: an earlier attempt left it, or the installed update had it to copy.
    bool recover(const UpdateManifest &update, const UpdateManifest::File &file);
    bool put(const UpdateManifest &update, const UpdateManifest::File &file, const QByteArray &content);
    bool install(const UpdateManifest &update);

    /// The stored version goes with the files. False if some of them are left.
    bool wipe();
    /// Wipes what was downloaded for another package.
    void claimForPackage();
    static QString packageKey();

private:
    void clearAfterStoreUpdate();
    bool belongsToPackage() const;
    std::optional<UpdateManifest> readInstalled() const;
    void removeOlderVersions();
    QString placeOf(const UpdateManifest &update, const UpdateManifest::File &file) const;

    QDir m_folder;
    Settings &m_settings;
    QByteArray m_publicKey;
    std::optional<UpdateManifest> m_installed;
};
