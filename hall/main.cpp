/*
 * Runs a game hall as a console program. The command line becomes one options object from which
 * the hall is built; a bad option or a hall that reports an error ends the process with a message
 * on stderr. The rest happens in Qt's event loop, which ends on SIGINT, SIGTERM or, if asked for,
 * after a time without connections. Leaving that way lets the hall's destructor run.
 */
#include "hall/Hall.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QDir>
#include <QSocketNotifier>
#include <QTime>
#include <csignal>
#include <cstdio>
#include <sys/signalfd.h>

namespace {

constexpr quint16 defaultPort = 9104;

// Flushes at once, because stdout is buffered in blocks when it goes to a pipe or a file, and
// whoever waits there for a line would get it late.
void printLine(const QString &line)
{
    std::puts(qUtf8Printable(line));
    std::fflush(stdout);
}

[[noreturn]] void fail(const QString &reason)
{
    std::fprintf(stderr, "velkora-hall: %s\n", qUtf8Printable(reason));
    std::exit(EXIT_FAILURE);
}

struct ProgramOptions : hall::Hall::Options {
    std::chrono::seconds linger{0};
    bool guide = false;
};

ProgramOptions readOptions(const QCoreApplication &application)
{
    ProgramOptions options;
    const QCommandLineOption port("port", "The game port; the web services take the next. 0: any. Default: 9104.",
                                  "PORT", QString::number(defaultPort));
    const QCommandLineOption data("data", "Where accounts and rooms are kept. Default: nowhere.", "DIR");
    const QCommandLineOption settings("settings", "The file with keys and masks. Default: the development settings.",
                                      "FILE", options.settingsFile);
    const QCommandLineOption bots("bots", "So many bots join a player who sits down. Default: 0.", "N", "0");
    const QCommandLineOption linger("linger", "Ends once nobody has been connected for so long. Default: 0, never.",
                                    "SECONDS", "0");
    const QCommandLineOption clubs("sample-clubs", "Bots run some clubs, and apply to those of people.");
    const QCommandLineOption guide("guide", "New accounts are led by the new-player guide.");
    QCommandLineParser parser;
    parser.setApplicationDescription("A game hall for Velkora on this machine: game server and web services.");
    parser.addHelpOption();
    parser.addOptions({port, data, settings, bots, linger, clubs, guide});
    parser.process(application);

    bool isPort = false;
    options.port = parser.value(port).toUShort(&isPort);
    // The web services take the port after this one, and 65535 has none after it. toUShort()
    // itself turns down text, negative numbers and anything larger.
    if (!isPort || options.port == std::numeric_limits<quint16>::max())
        fail("--port takes a number from 0 to 65534");
    bool isCount = false;
    options.bots = parser.value(bots).toUShort(&isCount);
    // A failed conversion yields 0, which is a valid count, so the flag has to be asked too.
    if (!isCount || options.bots >= hall::seatCount)
        fail("--bots takes a number from 0 to 4");
    options.linger = std::chrono::seconds(parser.value(linger).toUShort(&isCount));
    if (!isCount)
        fail("--linger takes a number of seconds");
    options.sampleClubs = parser.isSet(clubs);
    options.guide = parser.isSet(guide);
    options.dataFolder = parser.value(data);
    if (parser.isSet(data) && !QDir().mkpath(options.dataFolder))
        fail("can't make the data folder " + options.dataFolder);
    options.answersFeedback = true;
    options.settingsFile = parser.value(settings);
    options.log = [](const QString &line) { printLine(QTime::currentTime().toString("HH:mm:ss.zzz ") + line); };
    return options;
}

void quitOnSignals(QCoreApplication &application)
{
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    // A signalfd reports signals reliably only if their usual handling is blocked. Threads inherit
    // the mask, so this comes before the hall is made. A signal that arrives before exec() stays
    // pending and ends the loop once it runs.
    sigprocmask(SIG_BLOCK, &endings, nullptr);
    auto *notifier = new QSocketNotifier(signalfd(-1, &endings, SFD_CLOEXEC), QSocketNotifier::Read, &application);
    QObject::connect(notifier, &QSocketNotifier::activated, &application, &QCoreApplication::quit);
}

/// The first player has longer: he connects only when he has chosen a language.
void quitWhenDeserted(Timer &watch, hall::Hall &hall, std::chrono::seconds linger)
{
    // The last visit is first set 10 minutes ahead, so with a linger of 60 seconds a hall that
    // nobody finds ends after 11 minutes. A connection pulls it back to the present, and from then
    // on the 60 seconds count.
    watch.every(1s, [&hall, linger, lastVisit = std::make_shared<Milliseconds>(Clock::now() + 10min)] {
        if (!hall.switchboard().connections().isEmpty())
            *lastVisit = Clock::now();
        else if (Clock::now() - *lastVisit >= linger)
            QCoreApplication::quit();
    });
}

} // namespace

int main(int argc, char **argv)
{
    QCoreApplication application(argc, argv);
    quitOnSignals(application);

    const ProgramOptions options = readOptions(application);
    hall::Hall hall(options);
    if (!hall.error().isEmpty())
        fail(hall.error());
    hall.levers().rememberNoRequests();
    if (options.guide)
        hall.accounts().guideNewcomers();
    printLine(QString("listening on %1:%2, web services on %3")
                  .arg(hall::Ports::host(), QString::number(hall.port()), hall.webAddress()));
    // Declared after the hall, so it is destroyed first and its callback can't outlive the hall it
    // refers to.
    Timer watch;
    if (options.linger > 0s)
        quitWhenDeserted(watch, hall, options.linger);
    return application.exec();
}
