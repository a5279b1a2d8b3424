#pragma once

#include "model/setup/Constants.h"
#include "model/setup/ServerEntry.h"

#include <QMap>
#include <QStringList>

/// The hosts of the web services by their role, each as "https://host" or "http://host:port".
struct WebHosts {
    QString adminSite;
    QString adminApi;
    QString webSite;
    QString apiSite;
    QString agentSite;
    QString activityApi;
    QString socialShare;  ///< the page that a share on the social network leads to
    QString hotUpdate;    ///< where updates are fetched until the server names another place
    QString weather;      ///< the forecast service, if there is one
    QString PURCHASE_URL; ///< the service that sells diamonds, if there is one
    QStringList cityNews; ///< none in production
};

/// Everything that is secret or depends on where the servers stand, as one settings file gives it for one environment.
struct Deployment {
    Environment environment = Environment::Production;
    QList<ServerEntry> servers;
    QMap<Environment, QList<ServerEntry>> serverLists; ///< of all environments, for the developers' server picker
    QList<ServerEntry> outsideTestServers;             ///< two more for the picker
    QList<ServerEntry> inHouseTestServers;
    WebHosts web;

    /// Empty when the file has none: a request that needs the key is then not sent.
    QString requestSigningKey;
    QString purchaseOrderKey;
    QString shareConfigSign; ///< what the share services take in place of a signature

    /// These may be empty too.
    QString shareBanner; ///< the address of the picture that goes with a shared link
    QString weatherKey;
    QByteArray updatePublicKey; ///< without it no hot update is taken
    QString storePage;          ///< for a store update that names no address that opens here
    QString recordServer;       ///< of recorded tables, with a final slash. Its path is a key: never log it

    QString socialAppId; ///< the app's id on the social network

    /// The bytes of the server's line list are masked with these in turn, beginning with the first.
    quint8 lineMask1 = 0;
    quint8 lineMask2 = 0;

    /// Gives nothing, and in `error` the reason, for a file that is missing or holds a wrong value.
    static std::optional<Deployment> read(const QString &file, Environment environment, QString *error);

    /// Points all server lists and all web hosts at one hall.
    void useHall(const ServerEntry &hall, quint16 webPort);
};

/// "production", "pre-release" and "test", as the settings file and the start options spell them.
const QMap<Environment, QString> &environmentNames();
