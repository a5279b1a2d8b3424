/*
 * Turns a web address into a decoded picture for whoever asked. A request runs from fetch()
 * through download() to decodeAside(), which decodes on a worker thread, and deliver() ends it
 * back on the loader's own thread, where it fills the cache and calls the askers. The maps and
 * caches need no lock because the worker touches none of them. An address keeps its entry in
 * m_askers until then, also while it is being decoded, and that entry keeps a second download from
 * starting.
 */
#include "net/PictureLoader.h"

#include "model/HarmlessPicture.h"
#include "model/setup/Constants.h"
#include "net/HttpTransfer.h"

#include <QBuffer>
#include <QCryptographicHash>
#include <QImageReader>
#include <QLoggingCategory>
#include <QNetworkAccessManager>
#include <QTemporaryDir>

namespace {

Q_LOGGING_CATEGORY(lcPictures, "velkora.pictures")

constexpr qsizetype cacheBytes = 32 * 1024 * 1024;
constexpr qsizetype cachedRedirects = 500;
constexpr int decoderThreads = 2;

/// Found by the first bytes, so that no other decoder sees them: a drawing could name files or never end.
QByteArray formatOf(const QByteArray &bytes)
{
    if (bytes.startsWith("\x89PNG"))
        return "png";
    if (bytes.startsWith("\xff\xd8"))
        return "jpeg";
    return bytes.startsWith("GIF8") ? "gif" : "";
}

QImage decode(const QByteArray &bytes)
{
    QByteArray picture = harmlessPicture(bytes);
    const QByteArray format = formatOf(picture);
    if (format.isEmpty())
        return {};
    QBuffer buffer(&picture);
    QImageReader reader(&buffer, format);
    reader.setAutoDetectImageFormat(false);
    reader.setAutoTransform(true);

    const QSize size = reader.size();
    // Checked before any pixels are decoded. The product is taken in 64 bits, as two large sides
    // would overflow an int: 4096 x 3072 just passes, 4097 x 3072 doesn't.
    if (size.isEmpty() || qint64(size.width()) * size.height() > PictureLoader::maxPixels)
        return {};
    constexpr QSize largest(PictureLoader::maxEdge, PictureLoader::maxEdge);
    // 2560 x 1440 becomes 1280 x 720. A strip of 5000 x 2 would get the height 0, hence the lower
    // bound of 1.
    if (size.boundedTo(largest) != size)
        reader.setScaledSize(size.scaled(largest, Qt::KeepAspectRatio).expandedTo({1, 1}));
    return reader.read().convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

} // namespace

PictureLoader::PictureLoader(QObject *parent) : QObject(parent), m_pictures(cacheBytes), m_redirects(cachedRedirects)
{
    m_decoders.setMaxThreadCount(decoderThreads);
}

PictureLoader::~PictureLoader()
{
    // Drops the jobs that haven't begun. The pool's destructor waits for the running ones, while
    // the QObject that they post to still exists.
    m_decoders.clear();
}

QUrl PictureLoader::address(const QString &text)
{
    const QUrl url(text.simplified().remove(' '));
    return HttpTransfer::isWebAddress(url) ? url : QUrl();
}

QImage PictureLoader::cached(const QUrl &url) const
{
    const QImage *picture = m_pictures.object(url);
    return picture ? *picture : QImage();
}

void PictureLoader::fetch(const QUrl &url, QObject *context, Callback callback)
{
    // A cached picture and a refused address both answer through the event loop, so the callback
    // never runs inside fetch().
    if (const QImage picture = cached(url); !picture.isNull() || !HttpTransfer::isWebAddress(url)) {
        QMetaObject::invokeMethod(context, std::bind(std::move(callback), picture), Qt::QueuedConnection);
        return;
    }
    const bool isOnItsWay = m_askers.contains(url);
    m_askers[url].append({context, std::move(callback)});
    if (!isOnItsWay)
        download(url);
}

QString PictureLoader::getDownLoadImagePath(const QString &text)
{
    const QUrl url = address(text);
    const QImage picture = cached(url);
    if (picture.isNull())
        return {};
    if (!m_folder)
        m_folder = std::make_unique<QTemporaryDir>();
    const QByteArray name = QCryptographicHash::hash(url.toEncoded(), QCryptographicHash::Sha256).toHex();
    const QString path = m_folder->filePath(name + ".png");
    return m_folder->isValid() && picture.save(path) ? path : QString();
}

void PictureLoader::clearDownImgList()
{
    for (const QUrl &url : m_transfers.keys()) {
        if (std::ranges::all_of(m_askers.value(url), [](const Asker &asker) { return asker.context.isNull(); })) {
            // The deleted transfer can't reach deliver() any more, so its askers must go too, or a
            // later fetch() would wait for a download that isn't there.
            delete m_transfers.take(url);
            m_askers.remove(url);
        }
    }
}

void PictureLoader::download(const QUrl &url)
{
    if (!m_network)
        m_network = new QNetworkAccessManager(this);
    const QUrl target = m_redirects.contains(url) ? *m_redirects[url] : url;
    auto *transfer = new HttpTransfer(m_network->get(HttpTransfer::request(target)), maxBytes, m_network);
    m_transfers[url] = transfer;
    connect(transfer, &HttpTransfer::finished, this, [this, url](int code, const QByteArray &body, const QUrl &source) {
        m_transfers.remove(url);
        if (code != HTTP_STATE_SUCCESS) {
            qCInfo(lcPictures) << "no picture from" << url.host() << "code" << code;
            deliver(url, {});
            return;
        }
        if (source != url)
            m_redirects.insert(url, new QUrl(source));
        decodeAside(url, body);
    });
}

void PictureLoader::decodeAside(const QUrl &url, const QByteArray &bytes)
{
    m_decoders.start([this, url, bytes] {
        // The capture is initialised on the worker, so decode() runs there and only the finished
        // picture crosses over.
        QMetaObject::invokeMethod(this, [this, url, picture = decode(bytes)] { deliver(url, picture); });
    });
}

void PictureLoader::deliver(const QUrl &url, const QImage &picture)
{
    if (picture.isNull())
        m_redirects.remove(url);
    else
        m_pictures.insert(url, new QImage(picture), picture.sizeInBytes());

    // Taken out before the calls, so that a callback may fetch the same address again.
    for (const Asker &asker : m_askers.take(url)) {
        if (asker.context)
            asker.callback(picture);
    }
}
