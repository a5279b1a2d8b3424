/*
 * Turns the bytes of a request into fields, and a reply into bytes. parseHead() comes first, since
 * setBody() looks at the headers to tell whether the body is a form; only then do uploadedFile()
 * and isFormSignedWith() have what they read. Where a name occurs twice, the later value stands.
 */
#include "hall/web/WebMessages.h"

#include "model/setup/Signature.h"

#include <QJsonDocument>
#include <QRegularExpression>
#include <QUrl>

namespace hall {

namespace {

constexpr qsizetype maxFieldBytes = 64 * 1024;
constexpr int maxParts = 100;

// Like every web server, this one reads "+" as a blank.
QString decoded(QByteArray text)
{
    // Blanks go in before the percent signs are decoded, so an encoded plus survives: "a%2Bb+c"
    // becomes "a+b c".
    return QUrl::fromPercentEncoding(text.replace('+', ' '));
}

// Cuts at the first separator only: "a=b=c" gives "a" and "b=c". Without one, the whole text is
// the first half.
std::pair<QByteArray, QByteArray> cutAt(char separator, const QByteArray &text)
{
    const qsizetype at = text.indexOf(separator);
    return {at < 0 ? text : text.left(at), at < 0 ? QByteArray() : text.mid(at + 1)};
}

QVariantMap urlEncodedFields(const QByteArray &text)
{
    QVariantMap fields;
    for (const QByteArray &parameter : text.split('&')) {
        if (const auto [name, value] = cutAt('=', parameter); !name.isEmpty())
            fields[decoded(name)] = decoded(value);
    }
    return fields;
}

/// Empty unless the body is a multipart one.
QByteArray boundaryOf(const WebRequest &request)
{
    static const QRegularExpression multipart(R"(^multipart/.*boundary="?([^";]+))");
    return multipart.match(request.headers.value("content-type")).captured(1).toLatin1();
}

void readPart(const QByteArray &part, WebRequest &request)
{
    // The \b keeps this from matching inside filename=.
    static const QRegularExpression fieldName(R"re(\bname="([^"]*)")re");
    const QByteArray emptyLine = "\r\n\r\n";
    const qsizetype headEnd = part.indexOf(emptyLine);
    if (headEnd < 0)
        return;
    const QString head = part.left(headEnd);
    const QString name = fieldName.match(head).captured(1);
    const QByteArray content = part.mid(headEnd + emptyLine.size());
    if (head.contains("filename="))
        request.files[name] = content;
    else
        request.form[name] = QString::fromUtf8(content);
}

} // namespace

std::optional<WebRequest> WebRequest::parseHead(const QByteArray &head)
{
    // Lines end in "\r\n", so a "\r" stays on them. That is why the version is tested by its
    // beginning and the values are trimmed.
    const QByteArrayList lines = head.split('\n');
    const QByteArrayList words = lines.first().split(' ');
    if (words.size() != 3 || !words[1].startsWith('/') || !words[2].startsWith("HTTP/1."))
        return {};

    const auto [path, query] = cutAt('?', words[1]);
    // The path keeps its percent encoding; a handler that needs it decoded does that itself.
    WebRequest request{.method = words[0], .path = QString::fromLatin1(path), .query = urlEncodedFields(query)};
    for (const QByteArray &line : lines.mid(1)) {
        const auto [name, value] = cutAt(':', line);
        request.headers[name.toLower()] = value.trimmed();
    }
    return request;
}

void WebRequest::setBody(const QByteArray &bytes)
{
    body = bytes;
    if (headers.value("content-type").startsWith("application/x-www-form-urlencoded") && body.size() <= maxFieldBytes)
        form = urlEncodedFields(body);

    const QByteArray boundary = boundaryOf(*this);
    if (boundary.isEmpty())
        return;
    const QByteArray delimiter = "\r\n--" + boundary;
    qsizetype start = body.indexOf(boundary);
    // Each part runs from one boundary to the next delimiter, so its head begins with the
    // boundary, which readPart() passes over. Searching from start + 1 avoids finding the same
    // delimiter again. Behind the last one there is no further end, so start becomes -1 and the
    // loop stops.
    for (int part = 0; start >= 0 && part < maxParts; ++part) {
        const qsizetype end = body.indexOf(delimiter, start + 1);
        if (end >= 0)
            readPart(body.mid(start, end - start), *this);
        start = end;
    }
}

QByteArray WebRequest::uploadedFile() const
{
    return boundaryOf(*this).isEmpty() ? body : files.values().value(0);
}

bool WebRequest::isSignedWith(const QString &key, const QStringList &unsignedNames) const
{
    QVariantMap parameters = query;
    // A signature can't cover itself, so it is taken out before the rest is signed.
    const QString sign = parameters.take("sign").toString();
    for (const QString &name : unsignedNames)
        parameters.remove(name);
    return !sign.isEmpty() && sign == signature(parameters, key);
}

bool WebRequest::isFormSignedWith(const QString &key) const
{
    QVariantMap fields = form;
    const QString sign = fields.take("sign").toString();
    return !sign.isEmpty() && sign == signature(fields, key, EmptyValues::LeftOut);
}

WebReply WebReply::json(const QJsonObject &content)
{
    return {.contentType = "application/json", .body = QJsonDocument(content).toJson(QJsonDocument::Compact)};
}

WebReply WebReply::failure(int code, const QString &reason)
{
    return json({{"code", code}, {"err_code", code}, {"ret_code", code}, {"ret_msg", reason}});
}

QByteArray WebReply::encode() const
{
    QByteArray head = "HTTP/1.1 " + QByteArray::number(status) + (status == Ok ? " OK" : " Not OK") + "\r\n";
    if (!contentType.isEmpty())
        head += "Content-Type: " + contentType + "\r\n";
    if (!location.isEmpty())
        head += "Location: " + location.toUtf8() + "\r\n";
    // The length is counted here, after any change to the body, and the server does close the
    // connection after its reply.
    return head + "Content-Length: " + QByteArray::number(body.size()) + "\r\nConnection: close\r\n\r\n" + body;
}

} // namespace hall
