#include "net/HttpManager.h"

#include "model/Log.h"
#include "model/setup/HttpConfig.h"
#include "net/Gzip.h"
#include "net/HttpTransfer.h"

#include <QFileInfo>
#include <QHttpMultiPart>
#include <QLoggingCategory>
#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace {

Q_LOGGING_CATEGORY(lcHttp, "velkora.http")

/// A query holds signatures and personal values, and the log is uploaded.
QString forLog(const QUrl &url)
{
    return url.toString(QUrl::RemoveQuery | QUrl::RemoveFragment | QUrl::RemoveUserInfo);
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
    return name + "=\"" + QUrl::toPercentEncoding(value, "[]") + '"';
}

/// Empty when it can't be read.
QByteArray compressedLog()
{
    QFile file(Log::filePath());
    return file.exists() && file.open(QIODevice::ReadOnly) ? gzip(file.readAll()) : QByteArray();
}

} // namespace

HttpManager::HttpManager(const Deployment &deployment) : m_deployment(deployment) {}

qint64 HttpManager::timestamp()
{
    return std::chrono::floor<std::chrono::seconds>(Clock::sinceEpoch()).count();
}

void HttpManager::get(const QString &tag, const QUrl &url, QObject *context, Callback callback)
{
    send(tag, url, context, std::move(callback),
         [](QNetworkAccessManager &network, const QNetworkRequest &request) { return network.get(request); });
}

void HttpManager::post(const QString &tag, const QUrl &url, const QByteArray &body, QObject *context, Callback callback,
                       const QByteArray &contentType)
{
    send(tag, url, context, std::move(callback), [&](QNetworkAccessManager &network, QNetworkRequest request) {
        request.setHeader(QNetworkRequest::ContentTypeHeader, contentType);
        return network.post(request, body);
    });
}

void HttpManager::upload(const QString &tag, const QUrl &url, const QVariantMap &fields, const File &file,
                         QObject *context, Callback callback)
{
    send(tag, url, context, std::move(callback), formSender(fields, file));
}

void HttpManager::UpLoadLogFile(quint32 userId, const QString &remark, QObject *context, UploadCallback callback)
{
    if (!context || !callback) {
        context = this;
        callback = [](UploadType, const QByteArray &) {};
    }
    const QByteArray log = m_logUpload ? QByteArray() : compressedLog();
    if (log.isEmpty()) {
        qCInfo(lcHttp) << "log not uploaded:" << (m_logUpload ? "an upload is running" : "it can't be read");
        const UploadType refusal = m_logUpload ? UploadType::UploadingForPre : UploadType::UploadError;
        QMetaObject::invokeMethod(
            context, [=] { callback(refusal, {}); }, Qt::QueuedConnection);
        return;
    }

    const auto onEnd = [callback](int code, const QByteArray &body) {
        if (code == HTTP_STATE_SUCCESS)
            callback(UploadType::UploadSucceed, body);
        else
            callback(UploadType::UploadError, {});
    };
    const File file{"file", QFileInfo(Log::filePath()).completeBaseName() + ".gz", "application/gzip", log};
    m_logUpload = send("uploadLog", getUploadLogUrl(userId, remark), context, onEnd, formSender({}, file));
    if (m_logUpload) {
        connect(m_logUpload, &HttpTransfer::sent, context,
                [callback](int percent) { callback(UploadType::UploadProgress, QByteArray::number(percent)); });
    }
}

QUrl HttpManager::getUploadLogUrl(quint32 userId, const QString &remark) const
{
    return WebQuery{{"uid", userId}, {"gid", LOBBY_GAME_ID}, {"remark", remark}, {"timestamp", timestamp()}}
        .sign(m_deployment.requestSigningKey, {"gid"})
        .appendedTo(HttpConfig(m_deployment).url(HttpConfig::FILELOG, "game-log/upload-v2"));
}

HttpManager::Sender HttpManager::formSender(const QVariantMap &fields, const File &file)
{
    return [=](QNetworkAccessManager &network, const QNetworkRequest &request) {
        auto *form = new QHttpMultiPart(QHttpMultiPart::FormDataType);
        for (const auto &[name, value] : fields.asKeyValueRange())
            form->append(formPart(attribute("name", name), value.toString().toUtf8()));
        QHttpPart part = formPart(attribute("name", file.field) + "; " + attribute("filename", file.name), file.bytes);
        part.setHeader(QNetworkRequest::ContentTypeHeader, file.contentType);
        form->append(part);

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
        QMetaObject::invokeMethod(
            context, [=] { callback(HttpTransfer::NotSent, {}); }, Qt::QueuedConnection);
        return nullptr;
    }
    if (!m_network)
        m_network = new QNetworkAccessManager(this);

    auto *transfer = new HttpTransfer(sender(*m_network, HttpTransfer::request(url)), maxReplyBytes, m_network);
    connect(context, &QObject::destroyed, transfer, &QObject::deleteLater);
    connect(transfer, &HttpTransfer::finished, context, [=, this](int code, const QByteArray &body) {
        qCInfo(lcHttp).noquote() << tag << forLog(url) << "code" << code << "size" << body.size();
        if (transfer == m_logUpload)
            m_logUpload.clear();
        callback(code, body);
    });
    return transfer;
}
