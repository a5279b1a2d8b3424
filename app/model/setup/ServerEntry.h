#pragma once

#include <QString>

#include <optional>

/// One game server that the client may connect to.
struct ServerEntry {
    enum Type { Address = 0, DomainName = 1 };

    QString host;
    quint16 port = 0;
    int type = Address;
    bool tls = false; ///< on this machine too; see needsTls()

    /// Reads "HOST:PORT" or "tls://HOST:PORT"; an IPv6 address stands in square brackets.
    static std::optional<ServerEntry> parse(const QString &text);
    static Type typeOf(const QString &host);

    bool isLoopback() const;
    /// Nothing leaves this machine without it.
    bool needsTls() const { return tls || !isLoopback(); }

    bool operator==(const ServerEntry &) const = default;
};
