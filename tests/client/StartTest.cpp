/*
 * Runs the client as a process of its own with arguments that end it early, and compares its exit
 * code and its words. Help belongs on standard output and a complaint on standard error, with the
 * other stream left empty.
 */
#include <QProcess>
#include <QTest>

/// What the real program says when it doesn't start. None of it needs a display.
class StartTest : public QObject {
    Q_OBJECT

private slots:
    void answersAndEnds_data()
    {
        QTest::addColumn<QStringList>("arguments");
        QTest::addColumn<int>("status");
        QTest::addColumn<QString>("words");
        QTest::newRow("help") << QStringList{"--help"} << 0 << "--device-id ID";
        QTest::newRow("unknown option") << QStringList{"--colour"} << 1 << "--help lists the options";
        QTest::newRow("wrong value") << QStringList{"--server", "nowhere"} << 1 << "--server takes HOST:PORT";
        QTest::newRow("no settings") << QStringList{"--settings", "absent.ini"} << 1 << "absent.ini";
        // Nothing can be created below /dev/null, since it isn't a folder.
        QTest::newRow("no data folder") << QStringList{"--data", "/dev/null/data"} << 1 << "/dev/null/data";
    }

    void answersAndEnds()
    {
        QFETCH(QStringList, arguments);
        QFETCH(int, status);
        QFETCH(QString, words);
        QProcess client;
        // This replaces the whole environment. No such platform plugin exists, so a client that
        // went on to its windows would abort instead of exiting normally.
        client.setEnvironment({"LC_ALL=C.UTF-8", "QT_QPA_PLATFORM=none-such"});
        client.start(CLIENT_PROGRAM, arguments);
        QVERIFY(client.waitForFinished());
        QCOMPARE(client.exitStatus(), QProcess::NormalExit);
        QCOMPARE(client.exitCode(), status);

        const QString output = client.readAllStandardOutput();
        const QString errors = client.readAllStandardError();
        const QString said = status == 0 ? output : errors;
        QVERIFY2(said.contains(words) && said.endsWith('\n'), qPrintable(said));
        QCOMPARE(status == 0 ? errors : output, "");
    }
};

// The client has its own process, so the test needs no GUI application.
QTEST_GUILESS_MAIN(StartTest)
#include "StartTest.moc"
