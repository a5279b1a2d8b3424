#pragma once

#include "model/setup/Constants.h"
#include "model/setup/ServerEntry.h"

#include <QSize>
#include <QStringList>

/// What a phone would supply, given on the command line. A text that is empty wasn't given.
struct StartOptions {
    QString dataFolder;                ///< parse() fills in the user's own
    QString settingsFile;              ///< parse() fills in the development file
    std::optional<ServerEntry> server; ///< a hall to use in place of the settings' servers and web hosts
    Environment environment = Environment::Production;
    QString language;
    QString deviceId;
    QString position;           ///< "LAT,LON", or "@FILE" for a file with such a text, read anew each time
    QString social = "success"; ///< what the stand-in for the social network answers: success, refuse or cancel
    QString store = "pay";      ///< what the stand-in for the app store does: pay, cancel or unsupported
    QSize windowSize;           ///< not valid unless given
    QStringList tools;          ///< the testers' tools to switch on; only in the test environment
    QString partToOpen;         ///< the id of a Part that a tester wants to see; only in the test environment
    bool checkUpdates = false;
    int netMode = 0;           ///< 2 is mobile data
    QByteArray updateKey;      ///< in place of the settings' updatePublicKey
    bool pickServers = false;  ///< parse() sets it for the test environment
    bool packageAlone = false; ///< an installed update isn't laid over; set by Client

    /// `arguments` begin with the program's name. Without a result, `message` is the complaint or the help asked for.
    static std::optional<StartOptions> parse(const QStringList &arguments, QString *message);
    static bool asksForHelp(const QStringList &arguments);
    /// Latitude and longitude, unless the text is anything but "LAT,LON" of a place on earth.
    static std::optional<std::pair<double, double>> readDegrees(const QString &text);
};
