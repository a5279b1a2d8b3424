#pragma once

#include "model/setup/Signature.h"

#include <QUrl>

/// The parameters of a web request, in their order. Values go in raw: they are signed raw and encoded once.
class WebQuery {
public:
    using Parameter = std::pair<QString, QVariant>;

    WebQuery(std::initializer_list<Parameter> parameters = {}) : m_parameters(parameters) {}

    /// In place of a parameter of that name. What sign() has covered stays signed as it was.
    WebQuery &add(const QString &name, const QVariant &value);
    /// Adds "sign" over all parameters so far but those named in `except`.
    WebQuery &sign(const QString &key, const QStringList &except = {}, EmptyValues emptyValues = EmptyValues::Signed);

    /// sign() had no key: such a request must not be sent.
    bool lacksKey() const { return m_lacksKey; }
    const QList<Parameter> &parameters() const { return m_parameters; }
    /// "name=value&name=value", as a form's body. Empty if sign() had no key.
    QByteArray encoded() const;
    /// `base` may end in a query of its own, or in "?". Empty, so that nothing is sent, if sign() had no key.
    QUrl appendedTo(const QString &base) const;

private:
    QList<Parameter> m_parameters;
    bool m_lacksKey = false;
};
