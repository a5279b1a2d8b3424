/*
 * Puts the hall together: ports, settings, data and accounts first, then the services that work on
 * them. The services receive references to the earlier members and register themselves or are
 * registered in the constructor's body. Errors don't stop the construction; error() tells of them
 * afterwards.
 */
#include "hall/Hall.h"

#include "hall/clubs/ClubRequests.h"
#include "hall/web/Gallery.h"
#include "protocol/LineList.h"

namespace hall {

namespace {

QByteArray maskedLineList(const Deployment &deployment)
{
    return LineList::mask(LineList::format(deployment.servers), deployment.lineMask1, deployment.lineMask2);
}

} // namespace

// Members are initialised in the order of their declaration in the class, which must therefore
// follow these dependencies. If the settings or the ports failed, m_data gets an empty path and
// neither opens nor keeps anything.
Hall::Hall(const Options &options)
    : m_ports(options.port), m_deployment(readSettings(options.settingsFile)),
      m_data(m_settingsError.isEmpty() && m_ports.error().isEmpty() ? options.dataFolder : QString()),
      m_accounts(m_data, webAddress()), m_switchboard(m_ports.game(), options.log),
      m_levers(m_ports, m_switchboard, m_accounts), m_webServer(m_ports.web(), options.log),
      m_webLevers(m_webServer, m_levers), m_logUploads(m_webServer, m_deployment.requestSigningKey),
      m_purchases(m_webServer, m_accounts, m_data, m_deployment.requestSigningKey, m_deployment.purchaseOrderKey),
      m_records(m_webServer, m_deployment.recordServer, options.dataFolder),
      m_entrance(m_switchboard, m_accounts, maskedLineList(m_deployment)),
      m_updates(m_switchboard, m_webServer, m_data, webAddress()), m_notices(m_switchboard, m_accounts),
      m_feedback(m_webServer, m_switchboard, m_notices, m_accounts, m_data,
                 {m_deployment.requestSigningKey, webAddress(), options.answersFeedback}),
      m_clubBook(m_data), m_rooms(m_switchboard, m_accounts, m_notices, m_clubBook, m_data, options.bots),
      m_clubs(m_switchboard, m_accounts, m_clubBook, m_rooms, m_data)
{
    serveGallery(m_webServer, webAddress());
    serveClubs(m_switchboard, m_clubs, m_accounts);
    if (options.sampleClubs)
        m_sampleClubs.emplace(m_switchboard, m_accounts, m_clubs, m_rooms);
}

Hall::~Hall() = default;

QString Hall::error() const
{
    // The first cause wins. After a failure of settings or ports the data folder has no path, and
    // so no error to add.
    if (!m_settingsError.isEmpty())
        return m_settingsError;
    return m_ports.error().isEmpty() ? m_data.error() : m_ports.error();
}

QString Hall::webAddress(const QString &path) const
{
    return QString("http://%1:%2").arg(Ports::host()).arg(webPort()) + path;
}

Deployment Hall::readSettings(const QString &file)
{
    // Runs while members are being initialised, so m_settingsError must be declared before
    // m_deployment. After a failed read, default settings let the construction go on.
    Deployment deployment = Deployment::read(file, Environment::Production, &m_settingsError).value_or(Deployment());
    deployment.useHall({Ports::host(), port()}, webPort());
    return deployment;
}

} // namespace hall
