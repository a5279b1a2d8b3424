/*
 * Makes a small PNG of a picture file on a pool thread and hands it over as a data URL. The file
 * has to pass the limits on bytes, format and pixels in turn, and an empty URL stands for every
 * failure.
 */
#include "screens/help/AlbumPicture.h"

#include <QBuffer>
#include <QFileInfo>
#include <QFutureWatcher>
#include <QImageReader>
#include <QPromise>
#include <QThreadPool>

namespace {

// Room for what a phone's camera makes.
constexpr qint64 maxBytes = 24 * 1024 * 1024;
constexpr qint64 maxPixels = 64'000'000;
constexpr QSize thumbnailSize(360, 360);

QUrl thumbnailOf(const QString &path)
{
    // Photographs and screenshots only: a drawing could name other files, or never end.
    static const QByteArrayList formats{"png", "jpeg", "gif", "bmp", "webp"};

    QFile file(path);
    if (file.size() > maxBytes || !file.open(QIODevice::ReadOnly))
        return {};
    QImageReader reader(&file);
    // Goes by the content, so a wrong suffix neither helps nor hinders a file.
    reader.setDecideFormatFromContent(true);
    reader.setAutoTransform(true);
    if (!formats.contains(reader.format()))
        return {};
    const QSize size = reader.size();
    // Tested before read() decodes anything, with the product in 64 bits.
    if (size.isEmpty() || qint64(size.width()) * size.height() > maxPixels)
        return {};
    // 4000 by 3000 becomes 360 by 270. For 10000 by 10 the height would come to 0, so it is raised
    // to 1.
    reader.setScaledSize(size.scaled(thumbnailSize, Qt::KeepAspectRatio).expandedTo({1, 1}));

    QBuffer png;
    return reader.read().save(&png, "png") ? QUrl("data:image/png;base64," + png.data().toBase64()) : QUrl();
}

} // namespace

void AlbumPicture::loadThumbnail(const QString &path, QObject *context, std::function<void(const QUrl &)> callback)
{
    auto *watcher = new QFutureWatcher<QUrl>(context);
    // Connected before setFuture(), so that a quick result isn't missed. The context owns the
    // watcher, and the callback goes with it.
    QObject::connect(watcher, &QFutureWatcherBase::finished, context,
                     [watcher, callback] { callback(watcher->result()); });

    const auto promise = std::make_shared<QPromise<QUrl>>();
    promise->start();
    watcher->setFuture(promise->future());
    QThreadPool::globalInstance()->start([promise, path] {
        promise->addResult(thumbnailOf(path));
        promise->finish();
    });
}
