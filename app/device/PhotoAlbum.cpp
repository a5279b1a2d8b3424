/*
 * Fetches a file over HTTP, writes it to the disk and, for a picture, passes the written file on
 * to the device's album. A step runs only if the one before succeeded, and the callback gets the
 * combined result.
 */
#include "device/PhotoAlbum.h"

#include "device/NativeBridge.h"
#include "model/Clock.h"
#include "model/WholeFile.h"
#include "model/setup/Constants.h"
#include "net/HttpManager.h"

#include <QDir>

PhotoAlbum::PhotoAlbum(NativeBridge &bridge, HttpManager &http, const QString &folder)
    : m_bridge(bridge), m_http(http), m_folder(folder)
{
}

void PhotoAlbum::downloadFileToPath(const QUrl &url, const QString &path, QObject *context, Callback callback)
{
    m_http.get("downloadFile", url, context, [=](int code, const QByteArray &body) {
        // An empty body counts as a failure, and then nothing is written to `path`.
        const bool arrived = code == HTTP_STATE_SUCCESS && !body.isEmpty() && writeWholeFile(path, body);
        if (callback)
            callback(arrived);
    });
}

void PhotoAlbum::downloadImageToPhotos(const QUrl &url, QObject *context, Callback callback, const QString &imageName)
{
    // At second 1700000000 an address ending in "/a.png" gives "1700000000_a.png".
    const QString name =
        imageName.isEmpty() ? QString::number(Clock::secondsSinceEpoch()) + '_' + url.fileName() : imageName;
    const QString path = QDir(m_folder).filePath(QFileInfo(name).fileName()); // a name never leads out of the folder
    // Captures the bridge itself and not `this`, so the bridge has to outlive the download.
    downloadFileToPath(url, path, context, [=, &bridge = m_bridge](bool arrived) {
        const bool saved = arrived && bridge.savePicToPhotos(path);
        if (callback)
            callback(saved);
    });
}
