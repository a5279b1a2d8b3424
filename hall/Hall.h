#pragma once

#include "hall/Entrance.h"
#include "hall/Levers.h"
#include "hall/Notices.h"
#include "hall/Updates.h"
#include "hall/clubs/Clubs.h"
#include "hall/clubs/SampleClubs.h"
#include "hall/rooms/Rooms.h"
#include "hall/web/FeedbackDesk.h"
#include "hall/web/LogUploads.h"
#include "hall/web/Purchases.h"
#include "hall/web/RecordShelf.h"
#include "hall/web/WebLevers.h"
#include "hall/web/WebPaths.h"
#include "model/setup/Assets.h"
#include "model/setup/Deployment.h"

namespace hall {

struct HallOptions {
    quint16 port = 0;   ///< 0: any free one. The web services are on the next port
    QString dataFolder; ///< empty: nothing is stored
    QString settingsFile = assetPath("settings/development.ini");
    int bots = 0;                 ///< so many join a person who sits down in a room
    bool answersFeedback = false; ///< by itself, and not only when a test says so
    bool sampleClubs = false;
    LogSink log = [](const QString &) {};
};

/// The game server and the web services on this machine. It listens from the moment it is made.
class Hall {
public:
    using Options = HallOptions;

    explicit Hall(const Options &options = {});
    ~Hall();

    /// Why it couldn't start; empty if it runs.
    QString error() const;
    quint16 port() const { return m_ports.gamePort(); }
    quint16 webPort() const { return m_ports.webPort(); }
    /// "http://127.0.0.1:9105" and the path.
    QString webAddress(const QString &path = {}) const;
    /// The settings with which a client finds this hall.
    const Deployment &deployment() const { return m_deployment; }

    Accounts &accounts() { return m_accounts; }
    Switchboard &switchboard() { return m_switchboard; }
    Notices &notices() { return m_notices; }
    Rooms &rooms() { return m_rooms; }
    RecordShelf &records() { return m_records; }
    FeedbackDesk &feedback() { return m_feedback; }
    Clubs &clubs() { return m_clubs; }
    const LogUploads &logUploads() const { return m_logUploads; }

    Levers &levers() { return m_levers; }
    WebLevers &webLevers() { return m_webLevers; }

private:
    Deployment readSettings(const QString &file);

    Ports m_ports;
    QString m_settingsError;
    Deployment m_deployment;
    DataFolder m_data;
    Accounts m_accounts;
    Switchboard m_switchboard;
    Levers m_levers;

    WebServer m_webServer;
    WebLevers m_webLevers;
    LogUploads m_logUploads;
    Purchases m_purchases;
    RecordShelf m_records;

    Entrance m_entrance;
    Updates m_updates;
    Notices m_notices;
    FeedbackDesk m_feedback;
    ClubBook m_clubBook;
    Rooms m_rooms;
    Clubs m_clubs;
    std::optional<SampleClubs> m_sampleClubs;
};

} // namespace hall
