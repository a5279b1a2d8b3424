#include "hall/web/WebMessages.h"

#include "model/setup/Signature.h"

#include <QJsonDocument>
#include <QRegularExpression>
#include <QUrl>

namespace hall {

namespace {

// Like every web server, this one reads "+" as a blank.
QString decoded(QByteArray text)
{
    return QUrl::fromPercentEncoding(text.replace('+', ' '));
}

std::pair<QByteArray, QByteArray> cutAt(char separator, const QByteArray &text)
{
    const qsizetype at = text.indexOf(separator);
    return {at < 0 ? text : text.left(at), at < 0 ? QByteArray() : text.mid(at + 1)};
}

} // namespace

std::optional<WebRequest> WebRequest::parseHead(const QByteArray &head)
{
    const QByteArrayList lines = head.split('\n');
    const QByteArrayList words = lines.first().split(' ');
    if (words.size() != 3 || !words[1].startsWith('/') || !words[2].startsWith("HTTP/1."))
        return {};

    const auto [path, query] = cutAt('?', words[1]);
    WebRequest request{.method = words[0], .path = QString::fromLatin1(path)};
    for (const QByteArray &parameter : query.split('&')) {
        if (const auto [name, value] = cutAt('=', parameter); !name.isEmpty())
            request.query[decoded(name)] = decoded(value);
    }
    for (const QByteArray &line : lines.mid(1)) {
        const auto [name, value] = cutAt(':', line);
        request.headers[name.toLower()] = value.trimmed();
    }
    return request;
}

QByteArray WebRequest::uploadedFile() const
{
    static const QRegularExpression multipart(R"(^multipart/.*boundary="?([^";]+))");
    const QRegularExpressionMatch match = multipart.match(headers.value("content-type"));
    if (!match.hasMatch())
        return body;

    const QByteArray emptyLine = "\r\n\r\n";
    const qsizetype fileHeader = body.indexOf("filename=");
    const qsizetype start = body.indexOf(emptyLine, fileHeader) + emptyLine.size();
    const qsizetype end = body.indexOf("\r\n--" + match.captured(1).toLatin1(), start);
    return fileHeader < 0 || end < 0 ? QByteArray() : body.mid(start, end - start);
}

bool WebRequest::isSignedWith(const QString &key, const QStringList &unsignedNames) const
{
    QVariantMap parameters = query;
    const QString sign = parameters.take("sign").toString();
    for (const QString &name : unsignedNames)
        parameters.remove(name);
    return !sign.isEmpty() && sign == signature(parameters, key);
}

WebReply WebReply::json(const QJsonObject &content)
{
    return {.contentType = "application/json", .body = QJsonDocument(content).toJson(QJsonDocument::Compact)};
}

WebReply WebReply::failure(int code, const QString &reason)
{
    return json({{"code", code}, {"err_code", code}, {"ret_msg", reason}});
}

QByteArray WebReply::encode() const
{
    QByteArray head = "HTTP/1.1 " + QByteArray::number(status) + (status == Ok ? " OK" : " Not OK") + "\r\n";
    if (!contentType.isEmpty())
        head += "Content-Type: " + contentType + "\r\n";
    if (!location.isEmpty())
        head += "Location: " + location.toUtf8() + "\r\n";
    return head + "Content-Length: " + QByteArray::number(body.size()) + "\r\nConnection: close\r\n\r\n" + body;
}

} // namespace hall
