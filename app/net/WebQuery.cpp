/*
 * Gathers request parameters in order, signs them if asked, and renders them as a form body or a
 * URL. Call sign() after adding the parameters it must cover; its missing-key flag makes both
 * renderings come back empty.
 */
#include "net/WebQuery.h"

#include "model/texts/Format.h"

WebQuery &WebQuery::add(const QString &name, const QVariant &value)
{
    const auto same = std::ranges::find(m_parameters, name, &Parameter::first);
    if (same == m_parameters.end())
        m_parameters.append({name, value});
    else
        same->second = value;
    return *this;
}

WebQuery &WebQuery::sign(const QString &key, const QStringList &except, EmptyValues emptyValues)
{
    // The map hands signature() the parameters sorted by name, while m_parameters keeps the order
    // of sending.
    QVariantMap covered;
    for (const auto &[name, value] : m_parameters) {
        if (!except.contains(name))
            covered.insert(name, value);
    }
    m_lacksKey = key.isEmpty();
    return add("sign", signature(covered, key, emptyValues));
}

QByteArray WebQuery::encoded() const
{
    if (m_lacksKey)
        return {};
    // QUrlQuery would leave "+" as it is, which servers read as a blank, and take "%41" for already encoded.
    QByteArrayList pairs;
    // Encoded before joining, so a "&" inside a value becomes "%26" and can't split a pair.
    for (const auto &[name, value] : m_parameters)
        pairs.append(QUrl::toPercentEncoding(name) + '=' + QUrl::toPercentEncoding(plainText(value)));
    return pairs.join('&');
}

QUrl WebQuery::appendedTo(const QString &base) const
{
    if (m_lacksKey)
        return {};
    if (base.endsWith('?') || base.endsWith('&'))
        return QUrl(base + encoded());
    return QUrl(base + (base.contains('?') ? '&' : '?') + encoded());
}
