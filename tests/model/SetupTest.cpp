/*
 * Checks how the client sets itself up: parsing command lines, reading settings per environment,
 * joining service addresses, writing whole files and keeping the log. Many tests feed a line of
 * text to one of two helpers and compare the result, or the message that comes back when there is
 * none. The file size limit and the message handler belong to the whole process, so the tests that
 * change them put them back before checking the outcome, as a failed check leaves the function at
 * once.
 */
#include "model/Log.h"
#include "model/WholeFile.h"
#include "model/games/SubGameConfig.h"
#include "model/setup/Assets.h"
#include "model/setup/HttpConfig.h"
#include "model/setup/StartOptions.h"

#include <QTemporaryDir>
#include <QTemporaryFile>
#include <QTest>
#include <csignal>
#include <sys/resource.h>

namespace {

/// The development settings with more lines in the section of the test environment.
std::optional<Deployment> deploymentWith(const QByteArray &lines, Environment environment, QString *error = nullptr)
{
    // The lines go behind a [test] header at the end of the shipped settings, so they count for
    // that environment only. Closing the file flushes it before it is read.
    QTemporaryFile file;
    file.open();
    file.write(readWholeFile(assetPath("settings/development.ini")) + "\n[test]\n" + lines);
    file.close();
    return Deployment::read(file.fileName(), environment, error);
}

std::optional<StartOptions> parse(const QString &commandLine, QString *message = nullptr)
{
    // The name in front takes the place of argv[0]. Arguments are split at spaces, so no value can
    // contain one.
    return StartOptions::parse(("velkora " + commandLine).split(' ', Qt::SkipEmptyParts), message);
}

} // namespace

class SetupTest : public QObject {
    Q_OBJECT

private slots:
    void withoutOptionsTheClientFindsItsSettings()
    {
        const auto options = parse("");
        QVERIFY(options && !options->server && !options->windowSize.isValid() && !options->dataFolder.isEmpty());
        QCOMPARE(options->environment, Environment::Production);
        QVERIFY(Deployment::read(options->settingsFile, options->environment, nullptr));
    }

    void optionsAreTaken()
    {
        // Only the size is given with an equals sign; the others have their value as the next
        // argument. The position begins with a minus and must still be taken as a value.
        const auto options =
            parse("--data d --settings s --server [::1]:9000 --environment pre-release --language in-2 "
                  "--device-id x --position -33.9,151.2 --social cancel --size=450x800");
        QVERIFY(options);
        QCOMPARE(QStringList({options->dataFolder, options->settingsFile, options->language, options->deviceId,
                              options->position, options->social}),
                 QStringList({"d", "s", "in-2", "x", "-33.9,151.2", "cancel"}));
        QVERIFY(options->server == ServerEntry({"::1", 9000, ServerEntry::Address}));
        QVERIFY(parse("--server tls://localhost:9000")->server->tls);
        QCOMPARE(options->environment, Environment::PreRelease);
        QCOMPARE(options->windowSize, QSize(450, 800));
        QVERIFY(!options->checkUpdates && !options->pickServers && parse("--environment test")->pickServers);
        const auto updating = parse("--check-updates --net-mode 2 --update-key " + QString(64, 'a'));
        QVERIFY(updating && updating->checkUpdates && updating->netMode == 2);
        // Two hex digits make a byte, so 64 times the letter a gives 32 bytes of 0xaa.
        QCOMPARE(updating->updateKey, QByteArray(32, '\xaa'));
        QCOMPARE(parse("--position @here")->position, "@here");
    }

    void aWrongOptionIsNamed()
    {
        // Each line is wrong in one way. Port 65535 is refused like 0 and 70000, a position in
        // numbers needs two finite ones, and neither side of a size may be zero or left out.
        for (const QString line : {"--server host",
                                   "--server host:0",
                                   "--server host:65535",
                                   "--server host:70000",
                                   "--server host:1/x",
                                   "--environment live",
                                   "--language fr",
                                   "--position 91,0",
                                   "--position nan,0",
                                   "--position 1",
                                   "--position @",
                                   "--social maybe",
                                   "--size 450",
                                   "--size 0x800",
                                   "--data",
                                   "--update-key 12ab",
                                   "--net-mode fast",
                                   "--check-updates=1",
                                   "--colour",
                                   "stray"}) {
            QString message;
            QVERIFY2(!parse(line, &message), qPrintable(line));
            // The message must hold the option's bare name: "--check-updates=1" is cut at the
            // equals sign and loses its dashes, which leaves "check-updates".
            QVERIFY2(message.contains(line.section(' ', 0, 0).section('=', 0, 0).remove("--")), qPrintable(message));
        }
    }

    void theTestersOptionsNeedTheTestEnvironment()
    {
        const auto options = parse("--tools overlay --open SomePart --environment test");
        QVERIFY(options && options->tools == QStringList{"overlay"} && options->partToOpen == "SomePart");
        // The first three lack the test environment; the last two have it but ask for an unknown
        // tool, "hammer" or the empty name behind the comma.
        for (const QString line : {"--tools overlay", "--open SomePart", "--open SomePart --environment pre-release",
                                   "--tools hammer --environment test", "--tools overlay, --environment test"}) {
            QString message;
            QVERIFY2(!parse(line, &message), qPrintable(line));
            QVERIFY2(message.startsWith(line.section(' ', 0, 0)), qPrintable(message));
        }
    }

    void helpListsTheOptions()
    {
        QString message;
        QVERIFY(!parse("--help", &message));
        QVERIFY(message.contains("--server HOST:PORT"));
    }

    void anEnvironmentsOwnValuesComeFirst()
    {
        // The quotes hold the comma, semicolon and equals sign together as one value. Without them
        // a comma makes the key a wrong setting, as the next test shows with a,b.
        const QByteArray lines = "servers = tls://gate.example:443, 10.0.0.1:9104\nwebSite = https://shop.example/\n"
                                 "requestSigningKey = \"a,b;c=d\"\npurchaseOrderKey =";
        const auto test = deploymentWith(lines, Environment::Test);
        QVERIFY(test);
        const QList<ServerEntry> servers{{"gate.example", 443, ServerEntry::DomainName, true}, {"10.0.0.1", 9104}};
        QCOMPARE(test->servers, servers);
        QCOMPARE(test->web.webSite, "https://shop.example");
        QCOMPARE(test->requestSigningKey, "a,b;c=d");
        QCOMPARE(test->purchaseOrderKey, "");

        const auto production = deploymentWith(lines, Environment::Production);
        // Production passes over the [test] lines. Its web site is then the address that the test
        // environment still has as apiSite, which the lines don't set.
        QCOMPARE(production->web.webSite, test->web.apiSite);
        QCOMPARE(production->serverLists[Environment::Test], servers);
    }

    void aWrongSettingIsNamed()
    {
        QString error;
        for (const QByteArray line : {"servers =", "servers = a:1, b", "webSite = ftp://a",
                                      "apiSite =", "lineMask1 = 256", "requestSigningKey = a,b"}) {
            QVERIFY2(!deploymentWith(line, Environment::Test, &error), line);
            QVERIFY2(error.contains(line.split(' ').first()), qPrintable(error));
        }
        QVERIFY(!Deployment::read("nowhere.ini", Environment::Test, &error));
        QVERIFY(error.contains("nowhere.ini"));
    }

    void oneHallServesEverything()
    {
        Deployment deployment = deploymentWith("", Environment::Test).value();
        // Port 4000 is for the server entry, 5000 is the one that the service addresses get. A
        // distant host gets https, localhost plain http, and the second call replaces what the
        // first has set.
        deployment.useHall({"far.example", 4000, ServerEntry::DomainName}, 5000);
        QVERIFY(deployment.web.apiSite.startsWith("https://far.example:5000"));
        deployment.useHall({"localhost", 4000, ServerEntry::DomainName}, 5000);
        QCOMPARE(deployment.servers, QList<ServerEntry>({{"localhost", 4000, ServerEntry::DomainName}}));
        QCOMPARE(deployment.serverLists[Environment::Production], deployment.servers);
        const HttpConfig config(deployment);
        // The loop casts each number from 0 to FIND_LOGIN_KEY to a service, so a service added
        // behind FIND_LOGIN_KEY would go unchecked.
        for (int service = 0; service <= HttpConfig::FIND_LOGIN_KEY; ++service)
            QVERIFY2(config.url(HttpConfig::Service(service)).startsWith("http://localhost:5000"),
                     QByteArray::number(service));
    }

    void addressesAreJoinedWithOneSlash()
    {
        const HttpConfig config({.web = {.adminSite = "admin", .webSite = "web", .apiSite = "api", .cityNews = {"c"}}});
        // One slash joins the parts, whether or not the given path brings its own.
        QCOMPARE(config.url(HttpConfig::PURCHASECONFIG, "recharge/google-app"), "web/recharge/google-app");
        QCOMPARE(config.url(HttpConfig::PURCHASECONFIG, "/recharge/get-goods"), "web/recharge/get-goods");
        QCOMPARE(config.url(HttpConfig::FILELOG, "/game-log/upload-v2"), "api/game-log/upload-v2");
        QCOMPARE(config.url(HttpConfig::AD_URL, "?gid=1"), "admin/slide-image/get-slide-image?gid=1");
        QCOMPARE(config.url(HttpConfig::CLUBONECLICKINVITATION, "5"), "admin/kyd-club/index?aid=43&club_id=5");
        QCOMPARE(config.url(HttpConfig::CITYNEWS, "x"), "");
        QCOMPARE(config.url(HttpConfig::FBTINFORM), "");
    }

    void purchasesMoveOnlyToAPlainHost()
    {
        HttpConfig config({});
        QVERIFY(config.setPurchaseHost("pay.example:8443"));
        // A refused host must leave the earlier one in place: after these ten calls the address is
        // still that of pay.example. Only a host with an optional port passes, nothing that brings
        // a path, a query, a user or a scheme.
        for (const QString host : {"", "a/b", "me@evil.example", "a?b", "a:99999", "a:0", "a b", "a\n", "..", "http:a"})
            QVERIFY2(!config.setPurchaseHost(host), qPrintable(host));
        QCOMPARE(config.url(HttpConfig::PURCHASECONFIG), "https://pay.example:8443");
    }

    void onlyTheCardGameHasRoomOptions()
    {
        QVERIFY(SubGameConfig::getRoomConfigByGameId(SubGameConfig::getGameIdByName("velkora").value()));
        QVERIFY(!SubGameConfig::getRoomConfigByGameId(LOBBY_GAME_ID));
        QVERIFY(!SubGameConfig::getGameIdByName("chess"));
    }

    void aFullDiskLeavesTheFileAsItWas()
    {
        const QTemporaryDir folder;
        const QString path = folder.filePath("file");
        QVERIFY(writeWholeFile(path, "paid"));

        // Growing a file past the limit raises SIGXFSZ, which ends the process by default.
        // Ignored, it lets the write fail with an error, much as on a full disk.
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit usual;
        getrlimit(RLIMIT_FSIZE, &usual);
        // Only the soft limit drops to 0. The hard limit stays, since an ordinary process that
        // lowers it can't raise it again.
        const rlimit full{0, usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
        const bool isWritten = writeWholeFile(path, "paid and delivered");
        setrlimit(RLIMIT_FSIZE, &usual);
        QVERIFY(!isWritten);
        QCOMPARE(readWholeFile(path), "paid");
    }

    void theLogTakesEverythingAndPassesWarningsOn()
    {
        const QTemporaryDir folder;
        // Rules from the environment could switch off the info messages that the test counts on.
        qunsetenv("QT_LOGGING_RULES");
        // Static, because a message handler is a plain function pointer and its lambda can't
        // capture anything.
        static QStringList passedOn;
        const auto testOutput = qInstallMessageHandler(
            [](QtMsgType, const QMessageLogContext &, const QString &text) { passedOn << text; });
        Log::start(folder.filePath("new"));
        qInfo("first run");
        Log::start(folder.filePath("new"));
        qWarning("second run");
        const QByteArray log = readWholeFile(Log::filePath());
        Log::stop();
        qInstallMessageHandler(testOutput);

        QVERIFY(log.contains("first run\n") && log.endsWith("second run\n"));
        QCOMPARE(passedOn, QStringList{"second run"});
    }

    void aFullLogKeepsItsNewerLinesWhole()
    {
        constexpr int LINE_SIZE = 1000;
        // At 1000 letters a line, this many lines come to about three times the limit, so old
        // lines have to go while the log is being written.
        constexpr int LINES = 3 * Log::SIZE_LIMIT / LINE_SIZE;
        const QTemporaryDir folder;
        Log::start(folder.path());
        for (int line = 1; line <= LINES; ++line)
            qInfo("%s %d", QByteArray(LINE_SIZE, 'x').constData(), line);
        const QByteArray log = readWholeFile(Log::filePath());
        Log::stop();

        QVERIFY(log.size() <= Log::SIZE_LIMIT && log.size() > Log::SIZE_LIMIT / 3);
        const QByteArrayList lines = log.trimmed().split('\n');
        // The kept lines must be the last ones without a gap: if 20 of 60 are left, counting
        // starts at 40 and the first line must end in 41.
        int number = LINES - lines.size();
        for (const QByteArray &line : lines)
            QVERIFY(line.contains(" info ") && line.endsWith(' ' + QByteArray::number(++number)));
    }
};

QTEST_GUILESS_MAIN(SetupTest)
#include "SetupTest.moc"
