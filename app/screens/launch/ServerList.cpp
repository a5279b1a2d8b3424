#include "screens/launch/ServerList.h"

ServerList ServerList::of(const QList<ServerEntry> &servers, Env env)
{
    ServerList list{.env = env};
    for (const ServerEntry &server : servers)
        list.entries.append({server.host, server.port, server.type, server.tls});
    return list;
}

QList<ServerEntry> ServerList::servers() const
{
    QList<ServerEntry> servers;
    for (const Entry &entry : entries)
        servers.append({entry.HOST, entry.PORT.toVariant().toString().toUShort(), entry.TYPE, entry.TLS});
    return servers;
}

QJsonObject ServerList::toJson() const
{
    QJsonObject list{{"env", env}};
    int position = 0;
    for (const Entry &entry : entries) {
        QJsonObject server{{"HOST", entry.HOST}, {"PORT", entry.PORT}, {"TYPE", entry.TYPE}};
        if (entry.TLS)
            server["TLS"] = true;
        list[QString::number(++position)] = server;
    }
    return list;
}

std::optional<ServerList> ServerList::fromJson(const QJsonValue &value)
{
    ServerList list{.env = value["env"].toInt(-1)};
    for (int position = 1; !value[QString::number(position)].isUndefined(); ++position) {
        const QJsonValue entry = value[QString::number(position)];
        if (!entry["HOST"].isString() || !(entry["PORT"].isString() || entry["PORT"].isDouble()))
            return std::nullopt;
        list.entries.append({entry["HOST"].toString(), entry["PORT"], entry["TYPE"].toInt(), entry["TLS"].toBool()});
    }
    if (list.entries.isEmpty() || list.env < Production || list.env > OutsideTest)
        return std::nullopt;
    return list;
}
