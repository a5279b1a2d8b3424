/*
 * Turns the command line into StartOptions, guided by one table. Each row of OPTIONS names an
 * option, the form of its value and a function that stores the value and tells whether it is
 * right; the same rows feed Qt's parser, the help text and the complaints. parse() takes the
 * values in the order of the table, not as typed, and checks the testers' options against the
 * environment last. A take function may store a wrong value, but parse() then returns no options
 * at all.
 */
#include "model/setup/StartOptions.h"

#include "model/setup/Assets.h"
#include "model/setup/Deployment.h"
#include "model/texts/LangUtil.h"
#include "model/update/UpdateManifest.h"

#include <QCommandLineParser>
#include <QStandardPaths>

namespace {

// Both limits are themselves allowed.
constexpr int SMALLEST_WINDOW_SIDE = 100;
constexpr int LARGEST_WINDOW_SIDE = 8192;
constexpr double LARGEST_LATITUDE = 90;
constexpr double LARGEST_LONGITUDE = 180;

// Serves every option that is stored as plain text. An empty value is refused because an empty
// field means that the option wasn't given.
template <QString StartOptions::*field>
bool takeText(StartOptions &options, const QString &value)
{
    options.*field = value;
    return !value.isEmpty();
}

bool takeServer(StartOptions &options, const QString &value)
{
    options.server = ServerEntry::parse(value);
    // Port 65535 has no next one, so 65534 is the highest taken.
    return options.server && options.server->port < std::numeric_limits<quint16>::max(); // the web port is the next
}

bool takeEnvironment(StartOptions &options, const QString &value)
{
    // key() answers an unknown text with a default environment, which looks like a real one, so
    // the result below must come from the list of names.
    options.environment = environmentNames().key(value);
    options.pickServers = options.environment == Environment::Test;
    return environmentNames().values().contains(value);
}

bool takeLanguage(StartOptions &options, const QString &value)
{
    options.language = value;
    return LangUtil::shipped().contains(value);
}

bool isDegrees(const QString &text, double limit)
{
    bool isNumber = false;
    // The left side has to stay first, since it sets isNumber. "nan" fails the comparison and
    // "inf" exceeds the limit.
    return std::abs(text.toDouble(&isNumber)) <= limit && isNumber;
}

bool takePosition(StartOptions &options, const QString &value)
{
    options.position = value;
    // Degrees are checked at once, but of "@FILE" only that a name follows the "@"; the file isn't
    // opened here.
    return value.startsWith('@') ? value.size() > 1 : StartOptions::readDegrees(value).has_value();
}

bool takeSocial(StartOptions &options, const QString &value)
{
    options.social = value;
    return value == "success" || value == "refuse" || value == "cancel";
}

bool takeStore(StartOptions &options, const QString &value)
{
    options.store = value;
    return value == "pay" || value == "cancel" || value == "unsupported";
}

bool takeSize(StartOptions &options, const QString &value)
{
    const QStringList sides = value.split('x');
    const auto fits = [](int side) { return side >= SMALLEST_WINDOW_SIDE && side <= LARGEST_WINDOW_SIDE; };
    // "450x800" gives 450 and 800. A side that is missing or no number becomes 0 and falls below
    // the smallest side.
    options.windowSize = {sides.value(0).toInt(), sides.value(1).toInt()};
    return sides.size() == 2 && fits(options.windowSize.width()) && fits(options.windowSize.height());
}

bool takeCheckUpdates(StartOptions &options, const QString &)
{
    options.checkUpdates = true;
    return true;
}

bool takeNetMode(StartOptions &options, const QString &value)
{
    bool isNumber = false;
    // Takes 0 to 65535; a negative number or other text is refused.
    options.netMode = value.toUShort(&isNumber);
    return isNumber;
}

bool takeUpdateKey(StartOptions &options, const QString &value)
{
    options.updateKey = UpdateManifest::readPublicKey(value);
    return !options.updateKey.isEmpty();
}

bool takeTools(StartOptions &options, const QString &value)
{
    // A repeated option adds to the list, and the check runs over all of it. An empty piece, as in
    // "overlay,", is refused.
    options.tools << value.split(',');
    return std::ranges::all_of(options.tools,
                               [](const QString &tool) { return tool == "overlay" || tool == "replay"; });
}

struct Option {
    const char *name;
    const char *form; ///< empty for an option without a value
    const char *meaning;
    bool (*take)(StartOptions &, const QString &value); ///< false for a value that is wrong
    bool forTesters = false;
};

// A row needs a form that reads well after "takes", because the complaint about a wrong value is
// built from it.
constexpr Option OPTIONS[] = {
    {"data", "DIR", "The folder for what the client remembers, and for its log.", takeText<&StartOptions::dataFolder>},
    {"settings", "FILE", "The file with servers, web hosts and keys; by default that for a local hall.",
     takeText<&StartOptions::settingsFile>},
    {"server", "HOST:PORT", "A hall to use instead; its web services are on the next port.", takeServer},
    {"environment", "production|pre-release|test",
     "The section of the settings file; by default production. With test you pick the servers.", takeEnvironment},
    {"language", "en|in-2|in-1|cn", "English, Hindi, Tamil or Chinese, in place of the stored choice.", takeLanguage},
    {"device-id", "ID", "The id of the device, by which a guest is known.", takeText<&StartOptions::deviceId>},
    {"position", "LAT,LON|@FILE", "Where the device is, in degrees. A file is read anew each time.", takePosition},
    {"social", "success|refuse|cancel", "What the stand-in for the social network answers; by default success.",
     takeSocial},
    {"store", "pay|cancel|unsupported", "What the stand-in for the app store does; by default pay. No money moves.",
     takeStore},
    {"size", "WxH", "The size of the window in pixels, such as 450x800.", takeSize},
    {"check-updates", "", "Asks the hall for updates before the login.", takeCheckUpdates},
    {"net-mode", "NUMBER", "The kind of network that the device reports; 2 is mobile data.", takeNetMode},
    {"update-key", "HEX", "The public key of hot updates, in place of that in the settings file.", takeUpdateKey},
    {"tools", "overlay,replay", "Test environment only: the test control; the tool that records and replays tables.",
     takeTools, true},
    {"open", "ID", "Test environment only: opens that Part over the lobby, or over the table if it belongs there.",
     takeText<&StartOptions::partToOpen>, true},
};

/// An option that takes no value has one empty one where it is given.
QStringList valuesOf(const Option &option, const QCommandLineParser &parser)
{
    if (*option.form)
        return parser.values(option.name);
    // parse() calls take once for each value, so it is this one empty text that makes a switch
    // work; an empty list would pass it over.
    return parser.isSet(option.name) ? QStringList(QString()) : QStringList();
}

QString helpText()
{
    QString text = "Usage: velkora [options]\n";
    for (const Option &option : OPTIONS)
        text += QString("\n  --%1 %2\n        %3").arg(option.name, option.form, option.meaning);
    return text + "\n  --help\n        Shows this text.";
}

} // namespace

std::optional<StartOptions> StartOptions::parse(const QStringList &arguments, QString *message)
{
    const auto stop = [message](const QString &text) {
        if (message)
            *message = text;
        return std::nullopt;
    };
    // Comes before the parser, so that a wrong option beside "--help" doesn't keep the help from
    // showing.
    if (asksForHelp(arguments))
        return stop(helpText());

    QCommandLineParser parser;
    // The form doubles as Qt's name for the value; an empty one makes the option a switch that
    // takes none.
    for (const Option &option : OPTIONS)
        parser.addOption({option.name, option.meaning, option.form});
    // parse() only reports an error, where process() would end the program.
    if (!parser.parse(arguments))
        return stop(parser.errorText() + " --help lists the options.");
    if (!parser.positionalArguments().isEmpty())
        return stop(QString("'%1' is no option. --help lists them.").arg(parser.positionalArguments().first()));

    // The defaults go in first, so that "--data" and "--settings" overwrite them.
    StartOptions options{.dataFolder =
                             QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/velkora",
                         .settingsFile = assetPath("settings/development.ini")};
    for (const Option &option : OPTIONS) {
        // Of an option given twice the last value stays, except for the tools, which add up. Each
        // value must be right, even one that is overwritten later.
        for (const QString &value : valuesOf(option, parser)) {
            if (!option.take(options, value))
                return stop(QString("--%1 takes %2, not '%3'.").arg(option.name, option.form, value));
        }
    }
    // A pass of its own, so that the check doesn't depend on where "environment" stands in the
    // table.
    for (const Option &option : OPTIONS) {
        if (option.forTesters && parser.isSet(option.name) && options.environment != Environment::Test)
            return stop(QString("--%1 needs --environment test.").arg(option.name));
    }
    return options;
}

bool StartOptions::asksForHelp(const QStringList &arguments)
{
    return arguments.contains("--help") || arguments.contains("-h");
}

std::optional<std::pair<double, double>> StartOptions::readDegrees(const QString &text)
{
    const QStringList degrees = text.split(',');
    // The count is checked first because the two accesses behind it need both parts. "12.5,77.6"
    // is taken; "91,0" isn't, as latitude ends at 90.
    if (degrees.size() != 2 || !isDegrees(degrees[0], LARGEST_LATITUDE) || !isDegrees(degrees[1], LARGEST_LONGITUDE))
        return std::nullopt;
    return std::pair(degrees[0].toDouble(), degrees[1].toDouble());
}
