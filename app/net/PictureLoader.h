#pragma once

#include <QCache>
#include <QImage>
#include <QPointer>
#include <QThreadPool>
#include <QUrl>
#include <functional>
#include <memory>

class HttpTransfer;
class QNetworkAccessManager;
class QTemporaryDir;

/// Fetches pictures from addresses that nobody vouches for, such as other players' heads.
class PictureLoader : public QObject {
    Q_OBJECT
public:
    using Callback = std::function<void(QImage)>;

    static constexpr qsizetype maxBytes = 4 * 1024 * 1024;
    static constexpr qint64 maxPixels = 4096 * 3072;
    /// Larger pictures are scaled down to this.
    static constexpr int maxEdge = 1280;

    explicit PictureLoader(QObject *parent = nullptr);
    ~PictureLoader() override;

    /// An address as a server wrote it, without its white space. Empty when it names no picture on the web.
    static QUrl address(const QString &text);

    /// The picture if it is at hand, else a null image.
    QImage cached(const QUrl &url) const;
    /// Calls back later, once, unless `context` has gone: with a null image after any failure. All who ask for one
    /// address share one download.
    void fetch(const QUrl &url, QObject *context, Callback callback);
    /// A file with the picture, which lasts as long as the loader. Empty while the picture isn't at hand.
    QString getDownLoadImagePath(const QString &text);
    /// Breaks off the downloads that nobody waits for any more.
    void clearDownImgList();

private:
    struct Asker {
        QPointer<QObject> context;
        Callback callback;
    };

    void download(const QUrl &url);
    void decodeAside(const QUrl &url, const QByteArray &bytes);
    void deliver(const QUrl &url, const QImage &picture);

    QNetworkAccessManager *m_network = nullptr; // made on first use
    QHash<QUrl, QList<Asker>> m_askers;
    QHash<QUrl, HttpTransfer *> m_transfers;
    std::unique_ptr<QTemporaryDir> m_folder; // made on first use
    QCache<QUrl, QImage> m_pictures;
    QCache<QUrl, QUrl> m_redirects;
    QThreadPool m_decoders;
};
