#pragma once

#include <QUrl>
#include <functional>

class HttpManager;
class NativeBridge;
class QObject;

/// Brings files from the web to the disk and pictures into the device's album. What it has begun ends with `context`.
/// A callback may be empty.
class PhotoAlbum {
public:
    using Callback = std::function<void(bool succeeded)>;

    /// Pictures pass through `folder` on their way.
    PhotoAlbum(NativeBridge &bridge, HttpManager &http, const QString &folder);

    void downloadFileToPath(const QUrl &url, const QString &path, QObject *context, Callback callback);
    /// Without a name, the picture is named after the time and its address.
    void downloadImageToPhotos(const QUrl &url, QObject *context, Callback callback, const QString &imageName = {});

private:
    NativeBridge &m_bridge;
    HttpManager &m_http;
    QString m_folder;
};
