/*
 * Signs request parameters with an MD5 over their sorted texts and the key, and packs parameters
 * as JSON with that signature added.
 */
#include "model/setup/Signature.h"

#include "model/texts/Format.h"

#include <QCryptographicHash>
#include <QJsonDocument>
#include <QJsonObject>

#include <algorithm>

QString signature(const QVariantMap &parameters, const QString &key, EmptyValues emptyValues)
{
    if (key.isEmpty())
        return {};

    QByteArrayList texts;
    for (const auto &[name, value] : parameters.asKeyValueRange()) {
        const QByteArray text = (name + '=' + plainText(value)).toUtf8();
        if (emptyValues == EmptyValues::Signed || !text.endsWith('='))
            texts << text;
    }
    // The map's order won't do, because whole texts are compared: "a1=x" comes before "a=x", as
    // "1" sorts before "=", though the name "a" comes first in the map.
    std::sort(texts.begin(), texts.end());

    // With nothing to sign, only the services that leave empty values out still expect the "&".
    const bool startsWithKey = texts.isEmpty() && emptyValues == EmptyValues::Signed;
    // Parameters a=1 and b=2 with the key K give "a=1&b=2&key=K".
    const QByteArray signedText = texts.join('&') + (startsWithKey ? "key=" : "&key=") + key.toUtf8();
    return QString::fromLatin1(QCryptographicHash::hash(signedText, QCryptographicHash::Md5).toHex().toUpper());
}

QByteArray signeddata(QVariantMap parameters, const QString &key)
{
    // The right side is evaluated first, so the new "sign" entry isn't among the parameters being
    // signed.
    if (!key.isEmpty())
        parameters["sign"] = signature(parameters, key);
    return QJsonDocument(QJsonObject::fromVariantMap(parameters)).toJson(QJsonDocument::Compact);
}
