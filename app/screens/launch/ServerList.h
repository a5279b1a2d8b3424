#pragma once

#include "model/setup/ServerEntry.h"

#include <QJsonObject>

/// What the developer's picker offers: game servers in the order in which they are tried, and their environment.
struct ServerList {
    /// The first three are those of Environment.
    enum Env { Production, PreRelease, Test, InHouseTest, OutsideTest };

    struct Entry {
        QString HOST;
        QJsonValue PORT; ///< a number, or the text as it was typed
        int TYPE = ServerEntry::Address;
        bool TLS = false;

        QString address() const { return HOST + ':' + PORT.toVariant().toString(); }
    };

    QList<Entry> entries;
    int env = Production;

    static ServerList of(const QList<ServerEntry> &servers, Env env);
    /// A port that is no number becomes 0, to which no connection is made.
    QList<ServerEntry> servers() const;

    /// {"1": {"HOST": …, "PORT": …, "TYPE": …}, "2": …, "env": 2}
    QJsonObject toJson() const;
    /// Nothing for a value of any other form.
    static std::optional<ServerList> fromJson(const QJsonValue &value);
};
