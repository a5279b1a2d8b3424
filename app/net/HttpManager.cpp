/*
 * Starts web requests and hands their outcomes to callbacks. Each kind of request wraps its way of
 * starting a reply in a Sender; send() checks the address, runs the Sender on the shared network
 * manager and leaves the reply to an HttpTransfer. Refusals are queued, so a caller has returned
 * to its event loop before it hears of one. Uploads take the same path, but also hold an entry
 * under their tag until they end.
 */
#include "net/HttpManager.h"

#include "model/Clock.h"
#include "model/Log.h"
#include "model/WholeFile.h"
#include "model/setup/HttpConfig.h"
#include "model/texts/Format.h"
#include "net/Gzip.h"
#include "net/HttpTransfer.h"

#include <QFileInfo>
#include <QHttpMultiPart>
#include <QJsonDocument>
#include <QLoggingCategory>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QRegularExpression>

namespace {

Q_LOGGING_CATEGORY(lcHttp, "velkora.http")

/// A query holds signatures and personal values, the record server's path is its key, and the log is uploaded.
QString forLog(const QUrl &url, const QUrl &recordServer)
{
    // Both paths are taken fully encoded so that their lengths match: a server path of "/abc/" and
    // a request path of "/abc/list" leave "list" for the log.
    if (!recordServer.isEmpty() && recordServer.isParentOf(url))
        return url.path(QUrl::FullyEncoded).mid(recordServer.path(QUrl::FullyEncoded).size());
    return url.toString(QUrl::RemoveQuery | QUrl::RemoveFragment | QUrl::RemoveUserInfo);
}

/// A line break would end the header, and begin another one or a second request.
bool isWellFormed(const HttpManager::Headers::value_type &header)
{
    // The anchors cover the whole text: with "$" in place of "\z", a name that ends in a line
    // break would still match. An empty name fails as well.
    static const QRegularExpression name(R"(\A[\w!#$%&'*+.^`|~-]+\z)");
    const auto &[key, value] = header;
    return name.match(QString::fromLatin1(key)).hasMatch() && !value.contains('\r') && !value.contains('\n')
           && !value.contains('\0');
}

QHttpPart formPart(const QByteArray &disposition, const QByteArray &body)
{
    QHttpPart part;
    part.setRawHeader("Content-Disposition", "form-data; " + disposition);
    part.setBody(body);
    return part;
}

QByteArray attribute(const QByteArray &name, const QString &value)
{
    // Quotes and line breaks are encoded, since they would end the attribute early: a"b becomes
    // a%22b. Brackets are exempt, so a field such as items[0] keeps its name.
    return name + "=\"" + QUrl::toPercentEncoding(value, "[]") + '"';
}

/// Empty when there is none.
QByteArray compressedLog()
{
    return QFile::exists(Log::filePath()) ? gzip(readWholeFile(Log::filePath())) : QByteArray();
}

void refuseLater(auto refusal, QObject *context, const auto &callback)
{
    // The lambda holds copies, as the caller's variables are gone when it runs. If the context is
    // destroyed first, Qt drops the call.
    QMetaObject::invokeMethod(
        context, [=] { callback(refusal, {}); }, Qt::QueuedConnection);
}

} // namespace

HttpManager::HttpManager(const Deployment &deployment) : m_deployment(deployment) {}

QJsonObject HttpManager::jsonOf(int code, const QByteArray &body)
{
    // Broken JSON and a top-level array also give an empty object, so callers can't tell these
    // from a failed request.
    return code == HTTP_STATE_SUCCESS ? QJsonDocument::fromJson(body).object() : QJsonObject();
}

void HttpManager::get(const QString &tag, const QUrl &url, QObject *context, Callback callback)
{
    send(tag, url, context, std::move(callback),
         [](QNetworkAccessManager &network, const QNetworkRequest &request) { return network.get(request); });
}

void HttpManager::post(const QString &tag, const QUrl &url, const QByteArray &body, QObject *context, Callback callback,
                       const QByteArray &contentType)
{
    // Capturing by reference is enough, because send() runs the Sender before it returns. The
    // request comes by value, as it is changed here.
    send(tag, url, context, std::move(callback), [&](QNetworkAccessManager &network, QNetworkRequest request) {
        request.setHeader(QNetworkRequest::ContentTypeHeader, contentType);
        return network.post(request, body);
    });
}

void HttpManager::sendImmediate(const QString &tag, const QUrl &url, const std::optional<QByteArray> &body,
                                const Headers &headers, QObject *context, Callback callback)
{
    // One malformed header stops the whole request; it isn't sent without that header.
    if (!std::ranges::all_of(headers, isWellFormed)) {
        qCWarning(lcHttp).noquote() << tag << "is not sent: a header is malformed";
        return refuseLater(HttpTransfer::NotSent, context, callback);
    }
    send(tag, url, context, std::move(callback), [&](QNetworkAccessManager &network, QNetworkRequest request) {
        // Set before the caller's headers, so that a Content-Type among them replaces this
        // default. A body that is present but empty still makes a POST.
        if (body)
            request.setHeader(QNetworkRequest::ContentTypeHeader, QByteArray(formType));
        for (const auto &[name, value] : headers)
            request.setRawHeader(name, value);
        return body ? network.post(request, *body) : network.get(request);
    });
}

void HttpManager::postForm(const QString &tag, const QUrl &url, const WebQuery &form, QObject *context,
                           Callback callback)
{
    // An empty address fails the check in send(), so a form without its key ends as NotSent, like
    // other refusals.
    post(tag, form.lacksKey() ? QUrl() : url, form.encoded(), context, std::move(callback));
}

void HttpManager::upload(const QString &tag, const QUrl &url, const WebQuery &form, const std::optional<File> &file,
                         QObject *context, UploadCallback callback)
{
    // The entry is a QPointer: if the transfer was deleted along with its context, it reads as
    // null and doesn't block the tag, although nobody removed it.
    if (m_uploads.value(tag)) {
        qCInfo(lcHttp).noquote() << tag << "is not sent: an upload is running";
        return refuseLater(UploadType::UploadingForPre, context, callback);
    }
    const auto onEnd = [this, tag, callback](int code, const QByteArray &body) {
        // Removed before the callback runs, so that the callback can start the next upload under
        // the same tag.
        m_uploads.remove(tag);
        if (code == HTTP_STATE_SUCCESS)
            callback(UploadType::UploadSucceed, body);
        else
            callback(UploadType::UploadError, {});
    };
    // When send() refuses, no entry is made, and its queued NotSent reaches onEnd as an
    // UploadError.
    if (HttpTransfer *transfer = send(tag, form.lacksKey() ? QUrl() : url, context, onEnd, formSender(form, file))) {
        m_uploads[tag] = transfer;
        connect(transfer, &HttpTransfer::sent, context,
                [callback](int percent) { callback(UploadType::UploadProgress, QByteArray::number(percent)); });
    }
}

void HttpManager::UpLoadLogFile(quint32 userId, const QString &remark, QObject *context, UploadCallback callback,
                                const QString &address, const QString &signingKey)
{
    // A context without a callback is replaced too, so such an upload doesn't end with the
    // caller's context. The empty function stands in because calling an unset std::function
    // throws.
    if (!context || !callback) {
        context = this;
        callback = [](UploadType, const QByteArray &) {};
    }
    const QByteArray log = compressedLog();
    // Even an empty file packs to a gzip header and trailer, so no bytes at all means that the
    // file is missing or packing failed.
    if (log.isEmpty()) {
        qCInfo(lcHttp) << "log not uploaded: it can't be read";
        return refuseLater(UploadType::UploadError, context, callback);
    }
    // Only the last suffix is exchanged: "a.b.log" is sent as "a.b.gz".
    const File file{"file", QFileInfo(Log::filePath()).completeBaseName() + ".gz", "application/gzip", log};
    upload("uploadLog", getUploadLogUrl(userId, remark, address, signingKey), {}, file, context, std::move(callback));
}

QUrl HttpManager::getUploadLogUrl(quint32 userId, const QString &remark, const QString &address,
                                  const QString &signingKey) const
{
    // Key and address fall back independently: an address of the caller's without a key is signed
    // with the deployment's key.
    return WebQuery{
        {"uid", userId}, {"gid", LOBBY_GAME_ID}, {"remark", remark}, {"timestamp", Clock::secondsSinceEpoch()}}
        .sign(signingKey.isEmpty() ? m_deployment.requestSigningKey : signingKey, {"gid"})
        .appendedTo(address.isEmpty() ? HttpConfig(m_deployment).url(HttpConfig::FILELOG, "game-log/upload-v2")
                                      : address);
}

HttpManager::Sender HttpManager::formSender(const WebQuery &fields, const std::optional<File> &file)
{
    return [=](QNetworkAccessManager &network, const QNetworkRequest &request) {
        auto *form = new QHttpMultiPart(QHttpMultiPart::FormDataType);
        for (const auto &[name, value] : fields.parameters())
            form->append(formPart(attribute("name", name), plainText(value).toUtf8()));
        if (file) {
            QHttpPart part =
                formPart(attribute("name", file->field) + "; " + attribute("filename", file->name), file->bytes);
            part.setHeader(QNetworkRequest::ContentTypeHeader, file->contentType);
            form->append(part);
        }

        // The network reads the form while the request runs, so the form must live as long as the
        // reply. As its child it is deleted with it.
        QNetworkReply *reply = network.post(request, form);
        form->setParent(reply);
        return reply;
    };
}

HttpTransfer *HttpManager::send(const QString &tag, const QUrl &url, QObject *context, Callback callback,
                                const Sender &sender)
{
    if (!HttpTransfer::isWebAddress(url)) {
        qCWarning(lcHttp).noquote() << tag << "is not sent: it lacks its signing key or its web host";
        refuseLater(HttpTransfer::NotSent, context, callback);
        return nullptr;
    }
    if (!m_network)
        m_network = new QNetworkAccessManager(this);

    // The transfer belongs to the network manager, which belongs to this object, so requests still
    // running end with either.
    auto *transfer = new HttpTransfer(sender(*m_network, HttpTransfer::request(url)), maxReplyBytes, m_network);
    // Deleting the transfer breaks the request off; dropping the connection below would only
    // silence it.
    connect(context, &QObject::destroyed, transfer, &QObject::deleteLater);
    connect(transfer, &HttpTransfer::finished, context, [=, this](int code, const QByteArray &body) {
        // Logged before the callback, which may destroy this manager: the line still needs
        // m_deployment.
        qCInfo(lcHttp).noquote() << tag << forLog(url, m_deployment.recordServer) << "code" << code << "size"
                                 << body.size();
        callback(code, body);
    });
    return transfer;
}
