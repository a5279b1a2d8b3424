#pragma once

#include "net/WebQuery.h"

#include <QHash>
#include <QJsonObject>
#include <QObject>
#include <QPointer>
#include <functional>
#include <optional>

class HttpTransfer;
class QNetworkAccessManager;
class QNetworkReply;
class QNetworkRequest;
struct Deployment;

/// What an upload reports, and the data that comes with it.
enum class UploadType {
    UploadNone = -1,
    UploadSucceed,   ///< the server's reply
    UploadError,     ///< nothing
    UploadProgress,  ///< the percentage sent, as a decimal text
    UploadingForPre, ///< nothing: an earlier upload is still running
};

/// Carries the web requests. Each has its own callback, which comes later and once: with HTTP_STATE_SUCCESS, another
/// status or an HttpTransfer::Failure. A request ends, unreported, with its `context`. The tag is its name in the log.
class HttpManager : public QObject {
    Q_OBJECT
public:
    using Callback = std::function<void(int code, const QByteArray &body)>;
    using UploadCallback = std::function<void(UploadType type, const QByteArray &data)>;
    using Headers = QList<std::pair<QByteArray, QByteArray>>;

    struct File {
        QString field;
        QString name;
        QByteArray contentType;
        QByteArray bytes;
    };

    static constexpr qsizetype maxReplyBytes = 8 * 1024 * 1024;
    static constexpr char formType[] = "application/x-www-form-urlencoded";
    static constexpr char jsonType[] = "application/json";

    explicit HttpManager(const Deployment &deployment);

    /// What a Callback got, as a JSON object. Empty after any failure.
    static QJsonObject jsonOf(int code, const QByteArray &body);

    /// WebQuery makes the addresses.
    void get(const QString &tag, const QUrl &url, QObject *context, Callback callback);
    void post(const QString &tag, const QUrl &url, const QByteArray &body, QObject *context, Callback callback,
              const QByteArray &contentType = formType);
    /// With headers of the caller's: a POST if there is a `body`, else a GET. Not sent if a header is malformed.
    void sendImmediate(const QString &tag, const QUrl &url, const std::optional<QByteArray> &body,
                       const Headers &headers, QObject *context, Callback callback);
    /// Neither form is sent if it lacks its signing key.
    void postForm(const QString &tag, const QUrl &url, const WebQuery &form, QObject *context, Callback callback);
    /// A multipart form. One upload runs for each tag: another is answered with UploadingForPre, and nothing after it.
    void upload(const QString &tag, const QUrl &url, const WebQuery &form, const std::optional<File> &file,
                QObject *context, UploadCallback callback);

    /// Sends the log file, compressed, to the log service, or to an address of the caller's, with a key of its own.
    /// Without a context it runs to its end and reports nothing.
    void UpLoadLogFile(quint32 userId, const QString &remark, QObject *context = nullptr, UploadCallback callback = {},
                       const QString &address = {}, const QString &signingKey = {});
    /// Empty without a signing key.
    QUrl getUploadLogUrl(quint32 userId, const QString &remark, const QString &address = {},
                         const QString &signingKey = {}) const;

private:
    using Sender = std::function<QNetworkReply *(QNetworkAccessManager &, QNetworkRequest)>;

    static Sender formSender(const WebQuery &fields, const std::optional<File> &file);
    /// Null when the request isn't sent.
    HttpTransfer *send(const QString &tag, const QUrl &url, QObject *context, Callback callback, const Sender &sender);

    const Deployment &m_deployment;
    QNetworkAccessManager *m_network = nullptr;       // made on first use
    QHash<QString, QPointer<HttpTransfer>> m_uploads; // by tag
};
