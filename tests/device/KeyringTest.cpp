/*
 * Runs the storage against a real keyring daemon and checks that the key is found again at the
 * next start, and that a locked keyring neither blocks nor damages anything. initTestCase() starts
 * a private session bus and then the daemon, with all paths and the bus address in a temporary
 * folder, apart from the user's own keyring. Each test makes an Install and calls its start() once
 * for every program run that it plays.
 */
#include "../programs/Program.h"
#include "device/desktop/KeyringKeyStore.h"
#include "device/storage/StorageModule.h"
#include "model/WholeFile.h"

#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTest>

namespace {

/// All that this bus can launch is a prompter, which only leaves a trace.
constexpr char busSettings[] = R"(<busconfig>
  <listen>unix:path=%1/bus</listen>
  <servicedir>%1</servicedir>
  <policy context="default">
    <allow own="*"/>
    <allow send_destination="*"/>
    <allow receive_sender="*"/>
  </policy>
</busconfig>)";
constexpr char prompterService[] = R"([D-BUS Service]
Name=org.gnome.keyring.SystemPrompter
Exec=/usr/bin/touch %1/prompted)";

// The exec makes the daemon take the shell's place, so that its parent is this program and the
// death signal works. With --unlock the daemon reads the password from its input, here the text up
// to END.
constexpr char openKeyring[] = R"(exec setpriv --pdeathsig TERM \
    gnome-keyring-daemon --foreground --unlock --components=secrets <<END
password
END)";

// The folder is declared first, since both paths are derived from it. Every start() builds a new
// module and key store, so a later one knows just what was really kept.
struct Install {
    StorageModule start() const { return {folder.path(), std::make_unique<KeyringKeyStore>(folder.path())}; }

    QTemporaryDir folder;
    QString dataFile = folder.filePath("userdata.db");
    QString keyFile = folder.filePath("userdata.key");
};

/// Tries one install after the other: on a busy machine the keyring may answer too late, and a file keeps the key.
[[nodiscard]] bool storeWithKeyring(std::optional<Install> &install)
{
    constexpr int patienceMs = 40'000;
    const auto attempt = [&install] {
        // This drops the install before, folder and all, so a key that went to a file there can't
        // spoil the next attempt.
        install.emplace();
        return install->start().setString("token", "old") && !QFile::exists(install->keyFile);
    };
    return QTest::qWaitFor(attempt, patienceMs);
}

} // namespace

/// A real keyring, on a session bus of its own.
class KeyringTest : public QObject {
    Q_OBJECT

    QTemporaryDir m_folder;
    std::optional<Program> m_bus;
    std::optional<Program> m_keyring;

private slots:
    void initTestCase()
    {
        for (const QString program : {"dbus-daemon", "dbus-send", "gnome-keyring-daemon"}) {
            if (QStandardPaths::findExecutable(program).isEmpty())
                QSKIP(qPrintable(program + " is not installed"));
        }

        const QString folder = m_folder.path();
        const QString settings = m_folder.filePath("bus.conf");
        // A single arg() fills both %1 in the settings.
        QVERIFY(writeWholeFile(settings, QString(busSettings).arg(folder).toUtf8()));
        QVERIFY(writeWholeFile(m_folder.filePath("prompter.service"), QString(prompterService).arg(folder).toUtf8()));
        // To be set before the programs start, as they inherit these variables.
        for (const char *variable : {"HOME", "XDG_DATA_HOME", "XDG_RUNTIME_DIR"})
            qputenv(variable, folder.toUtf8());
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=" + m_folder.filePath("bus").toUtf8());

        // Under setpriv, bus and keyring end with this program even if it crashes.
        m_bus.emplace("setpriv", QStringList{"--pdeathsig", "TERM", "dbus-daemon", "--nofork", "--print-address",
                                             "--config-file", settings});
        QVERIFY(m_bus->prints("unix:path"));
        m_keyring.emplace("sh", QStringList{"-c", openKeyring});
    }

    void theKeyIsFoundAtTheNextStart()
    {
        std::optional<Install> install;
        QVERIFY(storeWithKeyring(install));
        // Each try is a fresh start, so an answer that comes too late costs only another round.
        QTRY_COMPARE(install->start().getString("token"), "old");
    }

    /// Comes last: the keyring stays locked.
    void aLockedKeyringHoldsNobodyUp()
    {
        std::optional<Install> install;
        QVERIFY(storeWithKeyring(install));
        const QByteArray stored = readWholeFile(install->dataFile);
        // The alias stands for the default collection. With --print-reply, dbus-send waits for the
        // answer and exits with an error if there is none.
        const QStringList lock{"--print-reply", "--dest=org.freedesktop.secrets", "/org/freedesktop/secrets",
                               "org.freedesktop.Secret.Service.Lock",
                               "array:objpath:/org/freedesktop/secrets/aliases/default"};
        QCOMPARE(Program("dbus-send", lock).exitStatus(), 0);

        StorageModule locked = install->start();
        QCOMPARE(locked.getString("token"), "");
        QVERIFY(locked.setString("token", "new"));
        QCOMPARE(locked.getString("token"), "new");
        // The new token lives in the running module alone. Had it reached the file, the old one
        // would be lost once the keyring opens again.
        QCOMPARE(readWholeFile(install->dataFile), stored);
        QVERIFY(!QFile::exists(install->keyFile));

        // An install without any key yet must keep its data from one start to the next even now.
        const Install first;
        QVERIFY(first.start().setString("token", "new"));
        QCOMPARE(first.start().getString("token"), "new");
        // The trace is missing, so the bus was never asked for the prompter.
        QVERIFY(!QFile::exists(m_folder.filePath("prompted")));
    }
};

QTEST_GUILESS_MAIN(KeyringTest)
#include "KeyringTest.moc"
