/*
 * Turns one environment's part of an INI file into a Deployment, or into one complaint.
 * Deployment::read first checks the file itself, then draws each value through a Section, which
 * collects faults instead of stopping, so the verdict falls once, after the last value. The hosts
 * that must each have exactly one address go through the WEB_HOSTS table, and useHall walks the
 * same table to move them to a single hall. useHall expects a Deployment that is already filled,
 * because it leaves an empty record server and an empty city news list empty.
 */
#include "model/setup/Deployment.h"

#include "model/update/UpdateManifest.h"

#include <QFileInfo>
#include <QSettings>
#include <QUrl>

namespace {

// Pairs a key of the settings file with the member it fills. An entry added here is at once read,
// required and moved by useHall.
constexpr std::pair<const char *, QString WebHosts::*> WEB_HOSTS[] = {
    {"adminSite", &WebHosts::adminSite},     {"adminApi", &WebHosts::adminApi},
    {"webSite", &WebHosts::webSite},         {"apiSite", &WebHosts::apiSite},
    {"agentSite", &WebHosts::agentSite},     {"activityApi", &WebHosts::activityApi},
    {"socialShare", &WebHosts::socialShare}, {"hotUpdate", &WebHosts::hotUpdate},
};

/// Reads the values of one environment, with the section "common" behind its own, and notes those that are wrong.
class Section {
public:
    Section(const QSettings &file, Environment environment) : m_file(file), m_name(environmentNames()[environment]) {}

    QList<ServerEntry> servers(const QString &key = "servers", const QList<ServerEntry> &fallback = {})
    {
        // The fallback stands in only for a list without entries. A list with a wrong entry is
        // still a fault.
        if (list(key).isEmpty() && !fallback.isEmpty())
            return fallback;
        QList<ServerEntry> servers;
        for (const QString &text : list(key)) {
            const auto server = ServerEntry::parse(text);
            // A wrong entry is noted and left out, so a list of nothing but wrong ones also gets
            // "is missing", but behind this more exact fault.
            check(server.has_value(), key, "must list HOST:PORT or tls://HOST:PORT");
            if (server)
                servers << *server;
        }
        check(!servers.isEmpty(), key, "is missing");
        return servers;
    }

    QStringList webHosts(const QString &key)
    {
        QStringList hosts = list(key);
        // An absent key gives no hosts and no fault here; whether one is required is for the
        // caller to say.
        for (QString &host : hosts) {
            const QUrl url(host, QUrl::StrictMode);
            check((url.scheme() == "http" || url.scheme() == "https") && !url.host().isEmpty(), key,
                  "must be an http or https address");
            // Paths are appended later with a slash of their own, so the final ones are cut.
            while (host.endsWith('/'))
                host.chop(1);
        }
        return hosts;
    }

    QString webHost(const QString &key)
    {
        const QStringList hosts = webHosts(key);
        check(hosts.size() == 1, key, "must name one address");
        return hosts.value(0);
    }

    QString secret(const QString &key)
    {
        // QSettings splits an unquoted value at its commas, so "ab,cd" arrives as two texts. A
        // missing secret is no fault and gives an empty text.
        check(list(key).size() <= 1, key, "has a comma and must stand in double quotes");
        return list(key).value(0);
    }

    QByteArray publicKey(const QString &key)
    {
        // The pieces are joined again so that a value with a comma is judged whole, not by its
        // first piece.
        const QByteArray bytes = UpdateManifest::readPublicKey(list(key).join(','));
        check(list(key).isEmpty() || !bytes.isEmpty(), key, "must have 64 hexadecimal digits");
        return bytes;
    }

    quint8 mask(const QString &key)
    {
        bool isNumber = false;
        // Base 0 lets the prefix decide: "31" and "0x1F" both give 31, but "010" gives 8. A
        // missing value is no number, so a mask is required.
        const uint mask = list(key).value(0).toUInt(&isNumber, 0);
        check(isNumber && mask <= std::numeric_limits<quint8>::max(), key, "must be a number from 0 to 255");
        return quint8(mask);
    }

    QString firstFault() const { return m_faults.value(0); }

private:
    QStringList list(const QString &key) const
    {
        // The common value counts only where the section lacks the key altogether; a key that is
        // there but empty hides it.
        QStringList values = m_file.value(m_name + '/' + key, m_file.value("common/" + key)).toStringList();
        values.removeAll(QString());
        return values;
    }

    void check(bool holds, const QString &key, const char *complaint)
    {
        if (!holds)
            m_faults << QString("\"%1\" of [%2] %3").arg(key, m_name, complaint);
    }

    // Only referred to, so the settings must outlive the section.
    const QSettings &m_file;
    QString m_name;
    QStringList m_faults;
};

} // namespace

std::optional<Deployment> Deployment::read(const QString &file, Environment environment, QString *error)
{
    const auto fail = [&](const QString &reason) {
        if (error)
            *error = QString("The settings file %1 can't be used: %2.").arg(file, reason);
        return std::nullopt;
    };
    if (const QFileInfo info(file); !info.isFile() || !info.isReadable())
        return fail("it is missing or may not be read");

    const QSettings settings(file, QSettings::IniFormat);
    Section section(settings, environment);
    Deployment deployment{.environment = environment, .servers = section.servers()};
    // Each list comes from a short-lived Section whose faults are dropped: a wrong entry of
    // another environment is missing from its list but doesn't stop this one.
    for (const Environment other : environmentNames().keys())
        deployment.serverLists[other] = Section(settings, other).servers();
    if (environment == Environment::Test) {
        deployment.outsideTestServers = section.servers("outsideTestServers", deployment.servers);
        deployment.inHouseTestServers = section.servers("inHouseTestServers", deployment.servers);
    }
    for (const auto &[key, host] : WEB_HOSTS)
        deployment.web.*host = section.webHost(key);
    deployment.web.cityNews = section.webHosts("cityNews");
    deployment.requestSigningKey = section.secret("requestSigningKey");
    deployment.purchaseOrderKey = section.secret("purchaseOrderKey");
    deployment.socialAppId = section.secret("socialAppId");
    deployment.shareConfigSign = section.secret("shareConfigSign");
    // Taking value(0) makes the address optional, yet one that is there and malformed is still a
    // fault.
    deployment.shareBanner = section.webHosts("shareBanner").value(0);
    deployment.web.weather = section.webHosts("weather").value(0);
    deployment.web.PURCHASE_URL = section.webHosts("PURCHASE_URL").value(0);
    deployment.weatherKey = section.secret("weatherKey");
    deployment.updatePublicKey = section.publicKey("updatePublicKey");
    deployment.storePage = section.webHosts("storePage").value(0);
    // webHosts() cut the final slash, so it is put back here. Without an address the text must
    // stay empty, since useHall tests for that.
    if (const QString address = section.webHosts("recordServer").value(0); !address.isEmpty())
        deployment.recordServer = address + '/';
    deployment.lineMask1 = section.mask("lineMask1");
    deployment.lineMask2 = section.mask("lineMask2");

    // Faults stand in the order of the reads above, and only the first is reported.
    if (!section.firstFault().isEmpty())
        return fail(section.firstFault());
    return deployment;
}

void Deployment::useHall(const ServerEntry &hall, quint16 webPort)
{
    servers = {hall};
    for (const Environment other : environmentNames().keys())
        serverLists[other] = servers;
    outsideTestServers = inHouseTestServers = servers;

    QUrl base;
    base.setScheme(hall.needsTls() ? "https" : "http");
    base.setHost(hall.host);
    base.setPort(webPort);
    for (const auto &[key, member] : WEB_HOSTS)
        web.*member = base.toString();
    web.weather = web.PURCHASE_URL = base.toString();
    // fill() keeps the length, so two city news addresses stay two and none stay none.
    web.cityNews.fill(base.toString());
    // Only the path is carried over, with its final slash. It is taken encoded, so a "%20" in it
    // stays "%20".
    if (!recordServer.isEmpty())
        recordServer = base.toString() + QUrl(recordServer).path(QUrl::FullyEncoded);
}

const QMap<Environment, QString> &environmentNames()
{
    // Built at the first call and kept, so the returned reference stays valid. The map is also
    // searched backwards, from text to environment, so the texts must differ.
    static const QMap<Environment, QString> names{
        {Environment::Production, "production"}, {Environment::PreRelease, "pre-release"}, {Environment::Test, "test"}};
    return names;
}
