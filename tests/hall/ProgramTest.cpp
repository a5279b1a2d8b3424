/*
 * Runs the hall as a separate program and checks its command line, its output, its exit codes and
 * what is left after it has been stopped. HallProcess starts the program and reads its output line
 * by line; the first line gives the port to which a HallClient then connects. The process has a
 * clock of its own, so these tests wait in real time.
 */
#include "HallClient.h"

#include <QProcess>
#include <QTemporaryDir>
#include <QTest>
#include <csignal>

namespace {

class HallProcess : public QProcess {
public:
    explicit HallProcess(const QStringList &arguments) { start(HALL_PROGRAM, arguments); }
    ~HallProcess() override
    {
        // QVERIFY and QCOMPARE return from the test early on failure; ending the process here
        // keeps it from outliving the test.
        kill();
        waitForFinished();
    }

    QString nextLine()
    {
        // Ends with whatever has arrived, possibly nothing, when the process finishes or the wait
        // times out.
        while (!canReadLine() && waitForReadyRead()) {
        }
        return readLine();
    }

    quint16 announcedPort()
    {
        // Must be called before other lines are read, since it uses up the next one. A line that
        // does not match gives port 0.
        return QRegularExpression(R"(^listening on 127\.0\.0\.1:(\d+))").match(nextLine()).captured(1).toUShort();
    }
};

} // namespace

class ProgramTest : public QObject {
    Q_OBJECT

private slots:
    void comesBackOnTheSamePortWithItsAccounts_data()
    {
        QTest::addColumn<int>("ending");
        QTest::newRow("terminated") << SIGTERM;
        QTest::newRow("interrupted") << SIGINT;
        QTest::newRow("killed") << SIGKILL;
    }

    void comesBackOnTheSamePortWithItsAccounts()
    {
        QFETCH(int, ending);
        QTemporaryDir folder;
        // Port 0 lets the system choose a free port; the second process must then be given that
        // number explicitly.
        HallProcess first({"--port", "0", "--data", folder.filePath("new")});
        const quint16 port = first.announcedPort();
        HallClient client(port);
        const auto login = client.logInAsGuest("phone");
        QVERIFY(first.nextLine().contains("connection 1: opened"));
        QVERIFY(first.nextLine().contains("request 0xf00001"));
        QVERIFY(first.nextLine().contains(QString("player %1: login").arg(login.userid())));

        ::kill(first.processId(), ending);
        QVERIFY(first.waitForFinished());
        // SIGTERM and SIGINT must lead to an orderly exit with code 0. SIGKILL cannot be handled,
        // yet the account must survive it too.
        QCOMPARE(first.exitStatus() == QProcess::NormalExit && first.exitCode() == 0, ending != SIGKILL);

        HallProcess second({"--port", QString::number(port), "--data", folder.filePath("new")});
        QCOMPARE(second.announcedPort(), port);
        QCOMPARE(HallClient(port).logIn(hall::Entrance::TokenLogin, login.usertoken().c_str()).userid(),
                 login.userid());
    }

    void lingersUntilItsLastPlayerHasGone()
    {
        HallProcess hall({"--port", "0", "--linger", "1"});
        const quint16 port = hall.announcedPort();
        // The time to linger is one second, but it does not run out before the first player has
        // come.
        QVERIFY(!hall.waitForFinished(2500));
        auto client = std::make_unique<HallClient>(port);
        client->logInAsGuest("phone");
        QVERIFY(!hall.waitForFinished(2500));
        client.reset();
        QVERIFY(hall.waitForFinished());
        QCOMPARE(hall.exitCode(), 0);
    }

    void saysWhyItCannotStart()
    {
        const QTemporaryDir folder;
        // Holds both a port and a data folder, which the first and third cases then try to use as
        // well.
        const hall::Hall other({.dataFolder = folder.path()});
        const QString taken = QString::number(other.port());
        const std::pair<QStringList, QString> cases[] = {{{"--port", taken}, "can't listen on 127.0.0.1:" + taken},
                                                         {{"--port", "many"}, "--port"},
                                                         {{"--port", "0", "--data", folder.path()}, "another hall"},
                                                         {{"--port", "0", "--settings", "absent.ini"}, "absent.ini"}};
        for (const auto &[arguments, reason] : cases) {
            HallProcess hall(arguments);
            QVERIFY(hall.waitForFinished());
            QCOMPARE(hall.exitCode(), 1);
            QVERIFY2(hall.readAllStandardError().contains(reason.toUtf8()), qPrintable(reason));
        }
    }
};

QTEST_GUILESS_MAIN(ProgramTest)
#include "ProgramTest.moc"
