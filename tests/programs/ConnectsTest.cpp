/*
 * Runs the hall and the client as separate processes on a virtual display and steers the client
 * with simulated clicks and keys. A step counts as done when its line has appeared in a program's
 * log, and only then does the next one follow. The order of starting matters: a client needs the
 * display number that Xvfb reports and the port that the hall has logged. Both programs keep their
 * data in one temporary folder, which is new for each test.
 */
#include "Program.h"
#include "model/WholeFile.h"

#include <QDirIterator>
#include <QTemporaryDir>
#include <QTest>

namespace {

// The client is started with this size and press() turns percentages into pixels with it, so the
// two have to agree.
constexpr int windowWidth = 360;
constexpr int windowHeight = 640;

/// Where a button is to be sought, in percent of the window, and what the client logs when it is hit.
struct Button {
    int x;
    int top;
    int bottom;
    const char *logged;
};
constexpr Button okButton{30, 50, 68, "click event:OkClick"};
constexpr Button guestButton{50, 89, 89, "click event:onGuestLoginClick"};

} // namespace

/// The two real programs, on a display of their own (Xvfb) with real input (xdotool), watched by their logs.
class ConnectsTest : public QObject {
    Q_OBJECT

    std::optional<QTemporaryDir> m_folder;
    // Filling one of these again first destroys the Program in it, which ends the old process and
    // waits for it.
    std::optional<Program> m_screen;
    std::optional<Program> m_hall;
    std::optional<Program> m_client;
    QString m_display;
    QString m_port;

    [[nodiscard]] bool offerUpdate(const QStringList &options)
    {
        // The second folder is also where a test later reads public.hex, the key it hands to the
        // client.
        const QMap<QString, QString> places{{"VELKORA_HALL_DATA", m_folder->filePath("hall")},
                                            {"VELKORA_UPDATE_KEYS", m_folder->path()}};
        return Program(OFFER_SCRIPT, options, places).exitStatus() == 0;
    }

    [[nodiscard]] bool startHall()
    {
        m_hall.emplace(HALL_PROGRAM, QStringList{"--port", m_port, "--data", m_folder->filePath("hall")});
        // The comma belongs to the pattern because output arrives in pieces: without it, a port
        // could be captured with its last digits still to come.
        if (!m_hall->prints(R"(listening on [\d.]+:(\d+),)"))
            return false;
        // Kept for the next start, so that a hall started again listens where the client already
        // looks for it.
        m_port = m_hall->captured(1);
        return true;
    }

    void startClient(const QStringList &options = {}, const QString &program = CLIENT_PROGRAM)
    {
        const QString size = QString("%1x%2").arg(windowWidth).arg(windowHeight);
        const QStringList arguments{"--data=" + m_folder->filePath("client"), "--server=127.0.0.1:" + m_port,
                                    "--language=en", "--size=" + size};
        // These values are laid over the tester's own environment, so the empty QT_QUICK_BACKEND
        // hides one that is set there.
        const QMap<QString, QString> environment{
            {"DISPLAY", m_display},
            {"QT_QPA_PLATFORM", "xcb"},
            {"QT_QUICK_BACKEND", ""},
            {"LIBGL_ALWAYS_INDIRECT", "1"},            // an OpenGL that is there but can't be used
            {"DBUS_SESSION_BUS_ADDRESS", "disabled:"}, // keeps it out of the developer's keyring
            {"QT_LOGGING_RULES", "velkora.*=true"},
            {"VELKORA_PORT", m_port}, // for the menu's entry, which opens a hall
            {"VELKORA_HALL_DATA", m_folder->filePath("hall")},
        };
        m_client.emplace(program, options + arguments, environment);
    }

    /// Repeats the input until the client has taken it: a screen is logged before it is drawn.
    [[nodiscard]] bool input(const QString &commands, const QString &logged)
    {
        constexpr int attempts = 20;
        constexpr int reactionMs = 1000;
        // The whole text is split at blanks, so no single argument may contain one.
        const QStringList arguments = ("search --sync --onlyvisible --class velkora " + commands).split(' ');
        for (int attempt = 0; attempt < attempts; ++attempt) {
            // Only a negative status, for an xdotool that didn't start, crashed or hung, ends the
            // attempts. Any other failure is followed by another try.
            if (Program("xdotool", arguments, {{"DISPLAY", m_display}}).exitStatus() < 0)
                return false;
            if (m_client->printsWithin(reactionMs, logged))
                return true;
        }
        return false;
    }

    /// Clicks from top to bottom, so that a box may grow a little without this test minding.
    [[nodiscard]] bool press(const Button &button)
    {
        // For okButton this gives seven clicks at x = 108, from y = 320 (50 %) down to y = 435 (68
        // %). For guestButton, whose top and bottom are equal, it gives one click at 180, 569.
        constexpr int step = 3;
        QStringList clicks;
        for (int y = button.top; y <= button.bottom; y += step) {
            // The %1 is meant for xdotool, which puts the first window found by the search there;
            // QString::arg() is not to fill it.
            clicks << "mousemove --window %1" << QString::number(windowWidth * button.x / 100)
                   << QString::number(windowHeight * y / 100) << "click 1";
        }
        return input(clicks.join(' '), button.logged);
    }

private slots:
    void init()
    {
        m_folder.emplace();
        // With -displayfd 1 the server picks a free display itself and writes its number to
        // standard output, so tests can run side by side. With -noreset it lives on unchanged when
        // its last client leaves.
        m_screen.emplace("Xvfb", QString("-displayfd 1 -nolisten tcp -noreset -screen 0 800x800x24").split(' '));
        // The line break makes sure that the number is complete before it is captured.
        QVERIFY(m_screen->prints(R"((?m)^(\d+)\n)"));
        m_display = ':' + m_screen->captured(1);
        // Zero leaves the choice of a port to the hall; startHall() replaces it with the one that
        // was logged.
        m_port = "0";
        QVERIFY(startHall());
    }

    void cleanup()
    {
        // The client goes first and the screen last, since the client draws on it. The folder
        // stays until the next init() or the end of this object, when no process uses it any more.
        m_client.reset();
        m_hall.reset();
        m_screen.reset();
    }

    void theClientFindsTheHallAndFindsItAgain()
    {
        // The port stays in m_port, so the client is sent to a place where nobody listens.
        m_hall->kill();
        startClient();
        QVERIFY(m_client->prints("open LBTipsLayer"));

        QVERIFY(startHall());
        QVERIFY(press(okButton));
        QVERIFY(m_client->prints("enterScene LoginPart"));
        QVERIFY(press(guestButton));
        QVERIFY(m_client->prints("enterScene PlatformLobbyPart"));

        m_hall->kill();
        QVERIFY(m_client->prints("open LoadingOfflineLayer"));

        QVERIFY(startHall());
        QVERIFY(m_client->prints("close LoadingOfflineLayer"));
        // The restarted hall has a log of its own that begins empty, so this login can't be the
        // guest's first one. Nothing was pressed in between: the client came back by itself.
        QVERIFY(m_hall->prints("login of type 2\n"));
        QVERIFY(m_client->prints("logged in as"));
    }

    void theInstalledClientRunsOnItsOwnFiles()
    {
        // The blank and the brackets in the name test the quoting in the desktop entry and the
        // paths made from it.
        const QDir prefix(m_folder->filePath("installed (1)"));
        QCOMPARE(Program(CMAKE_PROGRAM, {"--install", BUILD_FOLDER, "--prefix", prefix.path()}).exitStatus(), 0);
        QVERIFY(prefix.exists("share/icons/hicolor/scalable/apps/velkora.svg"));
        QVERIFY(prefix.exists("lib/velkora/assets/plugins/libsound.so"));
        // The canonical path follows symbolic links, so a file that is only a link back into the
        // build folder fails here.
        for (QDirIterator files(prefix.path(), QDir::Files, QDirIterator::Subdirectories); files.hasNext();)
            QVERIFY(files.nextFileInfo().canonicalFilePath().startsWith(prefix.canonicalPath()));

        // With the hall gone, the lobby can be reached only if the menu's command opens one
        // itself.
        m_hall->kill();
        const QString entry = readWholeFile(prefix.filePath("share/applications/velkora.desktop"));
        const QStringList command =
            QProcess::splitCommand(QRegularExpression("(?m)^Exec=(.*)$").match(entry).captured(1));
        // The program and one option; a path left unquoted would fall apart at its blank and give
        // more.
        QCOMPARE(command.size(), 2);
        startClient(command.mid(1), command.first());
        QVERIFY(m_client->prints("enterScene LoginPart"));
        QVERIFY(press(guestButton));
        QVERIFY(m_client->prints("enterScene PlatformLobbyPart"));

        // The warning about the removed picture names the path that was tried, which shows where
        // the installed client reads from.
        QVERIFY(QFile::remove(prefix.filePath("lib/velkora/assets/pictures/emblem.svg")));
        startClient({}, prefix.filePath("bin/velkora"));
        QVERIFY(m_client->prints("Cannot open: .*/installed \\(1\\)/lib/velkora/assets/pictures/emblem.svg"));
    }

    void theProgramOutlivesTheRestartAfterAnUpdate()
    {
        for (const auto &[folder, content] : {std::pair("changes/pictures", ""), {"changes/sounds/effects", "new"}}) {
            QVERIFY(QDir().mkpath(m_folder->filePath(folder)));
            QVERIFY(writeWholeFile(m_folder->filePath(folder) + "/new", content));
        }
        QVERIFY(offerUpdate({m_folder->filePath("changes"), "--version", "1.0.1", "--size", "12M,12,5"}));

        startClient({"--check-updates", "--update-key", readWholeFile(m_folder->filePath("public.hex"))});
        // Patterns are sought after the last match, so the login screen must come after the
        // restart, in the output of the process that was started here.
        QVERIFY(m_client->prints("restart"));
        QVERIFY(m_client->prints("enterScene LoginPart"));
        QVERIFY(press(guestButton));
        QVERIFY(m_client->prints("enterScene PlatformLobbyPart"));
    }

    void decliningAForcedUpdateEndsWithStatusOne()
    {
        QVERIFY(offerUpdate({"--store", "forced"}));
        startClient({"--check-updates"});
        QVERIFY(m_client->prints("open LBTipsLayer"));
        QVERIFY(input("windowfocus --sync key Escape", "endToScript"));
        QCOMPARE(m_client->exitStatus(), 1);
    }

    void quittingEndsWithStatusZero()
    {
        startClient();
        QVERIFY(m_client->prints("enterScene LoginPart"));
        QVERIFY(input("windowfocus --sync key Escape", "open LBTipsLayer"));
        QVERIFY(press(okButton));
        QCOMPARE(m_client->exitStatus(), 0);

        startClient();
        QVERIFY(m_client->prints("enterScene LoginPart"));
        // On Unix a signal that isn't handled would end the client abnormally and give -1, so 0
        // means that it closed in the regular way.
        m_client->terminate();
        QCOMPARE(m_client->exitStatus(), 0);
    }
};

QTEST_GUILESS_MAIN(ConnectsTest)
#include "ConnectsTest.moc"
