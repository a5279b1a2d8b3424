#pragma once

#include "model/Clock.h"

#include <QJsonObject>
#include <QVariantMap>
#include <optional>

namespace hall {

struct WebRequest {
    QByteArray method;
    QString path;
    QVariantMap query;                    ///< decoded texts
    QMap<QByteArray, QByteArray> headers; ///< names in lower case
    QByteArray body;
    QVariantMap form;                ///< the decoded fields of a body that is a form, URL-encoded or multipart
    QMap<QString, QByteArray> files; ///< those of a multipart form, by the name of their field

    /// Reads request line and headers, without the empty line that ends them.
    static std::optional<WebRequest> parseHead(const QByteArray &head);
    /// Also reads the form in it, if the headers announce one.
    void setBody(const QByteArray &bytes);
    /// The file of a multipart form; of any other request, the body.
    QByteArray uploadedFile() const;

    /// Whether `sign` is the signature over the query, apart from the parameters named.
    bool isSignedWith(const QString &key, const QStringList &unsignedNames = {}) const;
    /// Whether the form's `sign` is the signature over its other fields, the empty ones left out.
    bool isFormSignedWith(const QString &key) const;
};

struct WebReply {
    enum Status { Ok = 200, Found = 302, BadRequest = 400, NotFound = 404, WrongMethod = 405, TooLarge = 413 };
    /// What the services put into their JSON.
    enum Code { Done = 0, WrongSignature = 1, UnknownPlayer = 2, WrongContent = 3 };
    static constexpr Milliseconds never = Milliseconds::max();

    int status = Ok;
    QByteArray contentType;
    QByteArray body;
    QString location;
    Milliseconds delay{0};

    static WebReply json(const QJsonObject &content);
    /// The services differ in where their callers look for the code, so it stands under all their names.
    static WebReply failure(int code, const QString &reason);
    static WebReply redirect(const QString &location) { return {.status = Found, .location = location}; }

    QByteArray encode() const;
};

} // namespace hall
