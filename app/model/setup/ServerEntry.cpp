/*
 * Reads server addresses by letting QUrl split them, and sorts hosts into numeric addresses and
 * names with QHostAddress.
 */
#include "model/setup/ServerEntry.h"

#include <QHostAddress>
#include <QUrl>

std::optional<ServerEntry> ServerEntry::parse(const QString &text)
{
    const bool tls = text.startsWith("tls://");
    // Without the "//" in front, QUrl would take the host of "host:port" for a scheme.
    const QUrl url(tls ? text : "//" + text, QUrl::StrictMode);
    const bool hasMore = !url.userInfo().isEmpty() || !url.path().isEmpty() || url.hasQuery() || url.hasFragment();
    // port() is -1 where none is given, so the port is required, and 0 is refused too.
    if (!url.isValid() || url.host().isEmpty() || url.port() <= 0 || hasMore)
        return std::nullopt;
    return ServerEntry{url.host(), quint16(url.port()), typeOf(url.host()), tls};
}

ServerEntry::Type ServerEntry::typeOf(const QString &host)
{
    return QHostAddress(host).isNull() ? DomainName : Address;
}

bool ServerEntry::isLoopback() const
{
    return host == u"localhost" || QHostAddress(host).isLoopback();
}
