#pragma once

#include "model/update/UpdateManifest.h"

#include <QObject>

class HttpManager;
class UpdateStore;

struct AssetsEvent {
    enum Code {
        NoLocalManifest,
        ManifestNotDownloaded,
        ManifestRefused,
        NewVersionFound,
        AlreadyUpToDate,
        Progress,
        AssetUpdated,
        AssetFailed,
        UpdateFinished,
        UpdateFailed,
        AssetUnusable, ///< it can't be stored, or is a layout that doesn't compile
        NoRemoteVersion,
    };

    Code code;
    QString assetId;
    double percent = 0;
    QString message;
};

/// One attempt at a hot update: fetches the manifest, then the files that are missing, and installs them.
class AssetsManager : public QObject {
    Q_OBJECT

public:
    AssetsManager(QString gameId, UpdateStore &store, HttpManager &http, QString baseUrl);

    /// What this client has is known, and so is the key by which to tell an update for it.
    bool isLocalManifestLoaded() const;
    QString localVersion() const;
    void setBaseUrl(const QString &url) { m_baseUrl = url; }

    /// Ends with NewVersionFound, where update() goes on.
    void checkUpdate() { fetchManifest(false); }
    void update() { fetchManifest(true); }

signals:
    void reported(const AssetsEvent &event);

private:
    void fetchManifest(bool thenFiles);
    bool takeManifest(int status, const QByteArray &body);
    void findMissingFiles();
    void fetchNextFile();
    void takeFile(int status, const QByteArray &body);
    void install();
    QUrl addressOf(const QString &path) const;
    void report(AssetsEvent::Code code, const QString &assetId = {}, const QString &message = {});

    QString m_gameId;
    UpdateStore &m_store;
    HttpManager &m_http;
    QString m_baseUrl;
    UpdateManifest m_remote;
    QList<UpdateManifest::File> m_missing;
};
