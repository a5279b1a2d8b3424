/*
 * Watches one network reply until it ends, grows too large or stalls. The reply's signals update
 * the byte counts, enough progress restarts the timer, and finish() reports the outcome.
 */
#include "net/HttpTransfer.h"

#include <QNetworkReply>

namespace {

constexpr int firstErrorStatus = 400;

} // namespace

bool HttpTransfer::isWebAddress(const QUrl &url)
{
    return url.isValid() && !url.host().isEmpty() && (url.scheme() == "http" || url.scheme() == "https");
}

QNetworkRequest HttpTransfer::request(const QUrl &url)
{
    QNetworkRequest request(url);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    request.setMaximumRedirectsAllowed(maxRedirects);
    return request;
}

HttpTransfer::HttpTransfer(QNetworkReply *reply, qsizetype maxBytes, QObject *parent)
    : QObject(parent), m_reply(reply), m_maxBytes(maxBytes)
{
    reply->setParent(this);
    connect(reply, &QNetworkReply::metaDataChanged, this, &HttpTransfer::onData);
    connect(reply, &QNetworkReply::readyRead, this, &HttpTransfer::onData);
    connect(reply, &QNetworkReply::finished, this, &HttpTransfer::onEnd);
    connect(reply, &QNetworkReply::uploadProgress, this, [this](qint64 done, qint64 total) {
        m_sent = done;
        m_onItsWay = std::min(done, mostOnItsWay);
        followProgress();
        if (total > 0)
            emit sent(int(done * 100 / total));
    });
    startTimeOut();
}

void HttpTransfer::startTimeOut()
{
    // Bytes still on their way extend the limit: 1 MiB is 16 times bytesInTime, which gives 17
    // times 20 s, or 340 s.
    m_timeOut.once(timeLimit * (1 + m_onItsWay / bytesInTime), [this] { finish(TimedOut); });
}

void HttpTransfer::followProgress()
{
    // Nothing is read before the end, so bytesAvailable() is all that has arrived.
    const qint64 moved = m_sent + m_reply->bytesAvailable();
    if (moved - m_movedInTime < bytesInTime)
        return;
    m_movedInTime = moved;
    startTimeOut();
}

void HttpTransfer::onData()
{
    if (std::exchange(m_onItsWay, 0) > 0)
        startTimeOut(); // the server has it all
    // Without a length header this is 0, and the bytes received decide.
    const qint64 announced = m_reply->header(QNetworkRequest::ContentLengthHeader).toLongLong();
    if (std::max(announced, m_reply->bytesAvailable()) > m_maxBytes)
        finish(TooLarge);
    else
        followProgress();
}

void HttpTransfer::onEnd()
{
    // A body that was cut short still bears the status 200.
    const int status = m_reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    // An error from 400 up is the server's own answer and keeps its status and body. Status 0
    // means that no answer came.
    if (m_reply->error() != QNetworkReply::NoError && status < firstErrorStatus)
        finish(NoConnection);
    else
        finish(status, m_reply->readAll());
}

void HttpTransfer::finish(int code, const QByteArray &body)
{
    m_timeOut.stop();
    // Later signals of the reply must not report a second time. The emit comes last, because a
    // listener may delete this transfer.
    m_reply->disconnect(this);
    deleteLater(); // with the reply, which closes its connection if it is still running
    emit finished(code, body, m_reply->url());
}
