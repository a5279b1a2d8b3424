#pragma once

#include <QVariantMap>

/// The feedback service leaves a parameter unsigned whose value is empty or ends in "="; all others sign every one.
enum class EmptyValues { Signed, LeftOut };

/// The "sign" of a web request, from its raw (not URL-encoded) parameters: upper-case MD5 of the sorted texts
/// "name=value" and the key. Empty without a key: such a request must not be sent.
QString signature(const QVariantMap &parameters, const QString &key, EmptyValues emptyValues = EmptyValues::Signed);

/// The parameters as a JSON object, with their "sign" where there is a key.
QByteArray signeddata(QVariantMap parameters, const QString &key = {});
