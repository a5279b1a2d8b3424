/*
 * Tests the way of records from the web server to the replay: browsing by day and player,
 * downloading, playing, and the automatic run over several days. The hall serves files that a test
 * puts there, and its levers delay, drop or replace single replies. Counting the requests for a
 * path shows whether a listing or file was fetched again or taken from what the client had kept.
 * Most tests start from one fixed day; replies must have arrived before the Clock moves on, unless
 * the waiting is itself the test.
 */
#include "AtReplay.h"

#include "model/WholeFile.h"
#include "net/HttpTransfer.h"
#include "shell/Stage.h"

#include <QTcpSocket>

namespace {

// A run goes back five days from here, to 27 February, and so crosses the end of a month.
constexpr RecordDay startDay{2017, 3, 3};

QString accessSegment(const hall::Hall &hall)
{
    // The part of the address that opens the record folder. The tests look for it in the logs,
    // where it must not appear.
    return QUrl(hall.deployment().recordServer).path().remove('/');
}

/// Past any client that would tidy the path.
QByteArray rawGet(const hall::Hall &hall, const QString &path)
{
    QTcpSocket socket;
    socket.connectToHost("127.0.0.1", hall.webPort());
    // The socket keeps what is written before the connection stands and sends it afterwards, so no
    // wait is needed between the two.
    socket.write("GET " + path.toUtf8() + " HTTP/1.1\r\n\r\n");
    // The reply is complete when the hall has closed the connection. An empty result means that
    // this never happened.
    return waitFor([&] { return socket.state() == QTcpSocket::UnconnectedState; }) ? socket.readAll() : QByteArray();
}

} // namespace

class RecordServerTest : public ScreenTest {
    Q_OBJECT

    void put(const QString &path, const QByteArray &content) { QVERIFY(hall().records().put(path, content)); }
    QString web(const QString &path) { return hall().records().webPath(path); }
    int asked(const QString &path) { return hall().webLevers().count(web(path)); }

    void listAs(const QString &path, const QByteArrayList &names)
    {
        // The index is made up, so it can hold names for which there is no file, or which no
        // folder could hold.
        hall().webLevers().replyWith(web(path), {.body = "<pre><a>" + names.join("</a><a>") + "</a></pre>"});
    }

    static bool openQuery(ReplayTester &me, const QString &uid = {})
    {
        // Has to be set before the press: with a remembered choice, server_btn goes straight to
        // the listing and query_btn is not needed.
        me.manager().panelMemory().normalChooseRestoreServerData = {startDay, uid};
        return me.click("server_btn") && me.awaitWebReplies();
    }

    static bool awaitPlayOf(ReplayTester &me, const QString &name)
    {
        // Only the beginning is compared, because the bar puts the version behind the file name.
        return me.runUntil([&] { return me.textOf("RestoreOperationView/file").startsWith(name); });
    }

private slots:
    void theHallServesNothingOutsideItsFolder()
    {
        const QTemporaryDir data;
        QString log;
        hall::Hall own({.dataFolder = data.path(), .log = [&](const QString &line) { log += line; }});
        // The outer folder's name begins like that of the served one, so comparing the beginnings
        // of the two paths would not be enough to keep it out.
        QVERIFY(own.records().put("day/a b.rec", "inside") && own.records().put("../records-old/x", "outside"));
        // A link inside the served folder that leads out of it must be neither listed nor
        // followed.
        QVERIFY(QFile::link(data.filePath("records-old"), data.filePath("records/day/link")));
        const QString root = own.records().webPath("");

        QVERIFY(rawGet(own, root + "day/a%20b.rec").endsWith("\r\n\r\ninside"));
        const QByteArray index = rawGet(own, root + "day");
        QVERIFY(index.contains(">a b.rec</a>") && !index.contains("link"));
        const QString otherKey(32, 'a');
        // Plain and encoded steps upwards, the link, an absolute path, a zero byte, a missing file
        // and another key all get the same 404, so the answer doesn't tell why.
        for (const QString &path : QStringList{root + "../records-old/x", root + "%2e%2e%2frecords-old/x", root + "..",
                                               root + "day/link/x", root + data.filePath("records-old/x"),
                                               root + "day%00", root + "none", '/' + otherKey + "/day"})
            QVERIFY2(rawGet(own, path).startsWith("HTTP/1.1 404"), qPrintable(path));
        QVERIFY(log.contains("/day/a%20b.rec") && !log.contains(accessSegment(own)) && !log.contains(otherKey));
    }

    void heBrowsesDownloadsAndPlays()
    {
        ReplayTester me(hall());
        // The day comes from the tests' Clock, as the query panel offers today when nothing is
        // remembered.
        const QString today = RecordDay::of(QDateTime::fromMSecsSinceEpoch(Clock::sinceEpoch().count()).date()).text();
        const QByteArray record = me.recordWithLinesAt({1});
        for (const char *path :
             {"/526080/101/1#?%41.rec", "/526080/101/2_101.rec", "/526080/102/3.rec", "/526080/odd/x"})
            put(today + path, record);

        QVERIFY(me.click("server_btn"));
        pass(2s);
        me.shot("server_query");
        {
            const LogLines log;
            QVERIFY(me.click("query_btn") && me.awaitWebReplies());
            QVERIFY(log.text().contains(today + "/526080 code 200") && !log.text().contains(accessSegment(hall())));
        }
        QCOMPARE(me.textOf("row0/name"), "101/");
        QVERIFY(me.click("row2") && me.reads("No player ID there"));
        QVERIFY(me.click("row0") && me.awaitWebReplies() && me.reads(today + "/101"));
        QVERIFY(me.click("play_all_btn") && me.reads("Nothing to play"));

        const QString file = today + "/526080/101/1%23%3F%2541.rec";
        // The delay keeps the download open while the button is pressed again; the second press
        // must not lead to a second request.
        hall().webLevers().delay(web(file), 3s);
        QVERIFY(me.click("row1/download_btn") && me.click("row1/download_btn") && me.reads("[Downloading...]"));
        QVERIFY(waitFor([&] { return asked(file) > 0; }));
        pass(3s);
        QVERIFY(me.awaitWebReplies());
        QCOMPARE(asked(file), 1);
        // On disk the file has its plain name again, and the player's folder from the server is
        // left out.
        QCOMPARE(readWholeFile(me.path("server/526080/1#?%41.rec")), record);
        me.shot("server_files");

        QVERIFY(me.click("row1/play_btn") && awaitPlayOf(me, "1#") && me.reads("Test: replay, Server files"));
        QVERIFY(me.awaitBox() && me.click("ok_btn") && me.awaitWebReplies());
        // After the play the same listing is back. The file that was fetched can now be looped,
        // the other one still offers its download.
        QVERIFY(me.reads(today + "/101") && me.sees("row1/loop_btn") && me.sees("row2/download_btn"));
        QVERIFY(me.click("row0") && me.awaitWebReplies());
        QCOMPARE(me.textOf("row1/name"), "102/");

        // A press beside the list closes it.
        QTest::mouseClick(&me.app().stage(), Qt::LeftButton, {}, {2, 2});
        pass(100ms);
        QVERIFY(!me.sees("RecordListLayer"));
        QVERIFY(me.click("clear_btn") && me.click("ok_btn"));
        QVERIFY(!QFileInfo::exists(me.path("server/526080/1#?%41.rec")));
    }

    void aListingIsKeptForTwentySecondsAndEveryWaitEnds()
    {
        ReplayTester me(hall());
        const QString day = "2017-03-03/526080";
        put(day + "/101/a.rec", "");
        // Gives the number of requests so far, or -1 when the panel could not be used, so that a
        // failed press never passes for the expected count.
        const auto askAgainAfter = [&](Milliseconds span) {
            me.pressBack();
            pass(span);
            return me.click("query_btn") && me.awaitWebReplies() ? asked(day) : -1;
        };
        QVERIFY(openQuery(me, "abc"));
        // Opening the query made the first request. After 20 s the kept listing still serves, one
        // second more and the hall is asked again.
        QCOMPARE(askAgainAfter(20s), 1);
        QCOMPARE(askAgainAfter(1s), 2);

        me.pressBack();
        hall().webLevers().ignore(web("2017-03-04/526080"));
        QVERIFY(me.click("day/btn_add") && me.click("query_btn") && me.click("query_btn")
                && me.reads("Still searching"));
        // The hall never answers this day, so only the client's own time limit can end the search.
        pass(HttpTransfer::timeLimit);
        QVERIFY(me.reads("could not be read [-3]"));
        hall().webLevers().replyWithoutJson(web("2017-03-04/526080/12345678"));
        QVERIFY(me.click("uid_entry"));
        QTest::keyClick(&me.app().stage(), Qt::Key_End);
        // Three steps back delete "abc"; of the nine digits typed then, the field takes eight.
        me.type("\b\b\b123456789");
        QCOMPARE(me.textOf("uid_entry"), "12345678");
        QVERIFY(me.click("query_btn") && me.awaitWebReplies() && me.reads("Nothing there"));
        QVERIFY(me.click("my_uid_btn"));
        QCOMPARE(me.textOf("uid_entry"), QString::number(me.id));
    }

    void badNamesAndLostDownloadsOfferNoPlay()
    {
        ReplayTester me(hall());
        me.putLocal("mine.rec", me.recordWithLinesAt({}));
        const QString folder = "2017-03-03/526080/101";
        // The first two names hold a slash or a tab and get no buttons at all. The other three can
        // be tried, and each fails in its own way: no file behind the name, a folder where the
        // file should be written, and a reply one byte above the limit.
        listAs(folder, {"../../local/526080/mine.rec", "a\tb.rec", "<b>x.rec", "blocked.rec", "huge.rec"});
        put(folder + "/blocked.rec", "text");
        put(folder + "/huge.rec", QByteArray(HttpManager::maxReplyBytes + 1, ' '));
        QVERIFY(QDir().mkpath(me.path("server/526080/blocked.rec")));

        QVERIFY(openQuery(me, "101"));
        for (const QString row : {"row0", "row1"})
            QVERIFY(me.sees(row) && !me.sees(row + "/play_btn") && !me.sees(row + "/download_btn"));
        for (const QString row : {"row2", "row3", "row4"}) {
            QVERIFY(me.click(row + "/download_btn") && me.awaitWebReplies());
            QVERIFY(me.reads("Not downloaded [" + me.textOf(row + "/name")));
            // The button is back at its first state, so the download can be tried again.
            QCOMPARE(me.textOf(row + "/download_btn"), "[Download]");
        }
        QVERIFY(me.click("play_all_btn") && me.reads("Nothing to play"));
    }

    void theRunCoversFiveDaysAndResumesAfterAnExit()
    {
        ReplayTester me(hall());
        const QByteArray record = me.recordWithLinesAt({2});
        // From 3 March back to 27 February are five days, so the file of 26 February is one day
        // too old.
        for (const char *path : {"03-03/526080/101/a", "03-03/526080/101/b", "03-03/526080/101/c", "03-03/526080/102/d",
                                 "02-27/526080/101/e", "02-26/526080/101/too_old"})
            put(QString("2017-%1.rec").arg(path), record);
        const QString slow = "2017-03-03/526080/101/a.rec";
        hall().webLevers().delay(web(slow), 1s);

        QVERIFY(openQuery(me) && me.click("RecordListLayer/close_btn") && me.click("auto_btn"));
        // The Clock stands still until the request has reached the hall, so the notice can be seen
        // before the delay runs out.
        QVERIFY(waitFor([&] { return asked(slow) > 0; }));
        QVERIFY(me.reads("Downloading and playing"));
        me.shot("run_notice");
        pass(1s);
        QVERIFY(awaitPlayOf(me, "a.rec") && me.reads("[3 left]") && awaitPlayOf(me, "b.rec"));
        QVERIFY(me.click("exit_btn") && me.click("ok_btn") && me.awaitWebReplies());
        QVERIFY(!me.manager().isRestorePartRunning());

        QVERIFY(me.click("RecordListLayer/close_btn") && me.click("auto_btn"));
        QCOMPARE(me.box(), "Go on where the last run ended?");
        QVERIFY(me.click("ok_btn"));
        // The run goes on with b.rec, in whose play it was left, not with the file after it.
        for (const char *name : {"b.rec", "c.rec", "d.rec", "e.rec"})
            QVERIFY2(awaitPlayOf(me, name), name);
        QVERIFY(me.awaitBox());
        // a, b, c, d and e. The interrupted b counts once, although it was started twice, and a
        // was not downloaded again.
        QCOMPARE(me.box(), "Passed\nPlayed 5 files");
        QCOMPARE(asked(slow), 1);
        // An empty day is still asked for, and the run goes on past it to the fifth day.
        QVERIFY(asked("2017-02-28/526080") == 1 && asked("2017-02-26/526080") == 0);
        QVERIFY(!me.reads("Downloading and playing") && !me.manager().autoDownload().isHasPreAutoRecord());
    }

    void theRunMovesOnPastEveryFaultAndCountsThem()
    {
        ReplayTester me(hall());
        hall().webLevers().ignore(web("2017-03-03/526080"));
        hall().webLevers().replyWithoutJson(web("2017-03-02/526080"));
        // Only names that are a player's number and a slash are followed: the step upwards, 0/ and
        // the text file are passed over, and folder 7 turns out to be empty.
        listAs("2017-03-01/526080", {"../", "0/", "notes.txt", "7/", "8/", "9/"});
        listAs("2017-03-01/526080/8", {"../x", "lost.rec"});
        put("2017-03-01/526080/9/a_gap.rec", fileOf({me.snapshot()}, 2));
        put("2017-03-01/526080/9/b_broken.rec", "<html>");
        put("2017-03-01/526080/9/c_good.rec", me.recordWithLinesAt({2}));

        me.manager().startAutoDownloadAndPlay(false, startDay);
        // A second start while a run is under way has no effect; the day in 2020 is never asked
        // for.
        me.manager().startAutoDownloadAndPlay(false, {2020, 1, 1});
        pass(HttpTransfer::timeLimit);
        QVERIFY(awaitPlayOf(me, "c_good.rec") && me.click("exit_btn") && me.click("ok_btn"));
        me.manager().startAutoDownloadAndPlay(true, {});
        QVERIFY(me.awaitBox());
        // The silent day, lost.rec, a_gap.rec and b_broken.rec make four, and c_good.rec is the
        // fifth. Days without files count as nothing. The failures from before the exit are still
        // in the sum.
        QCOMPARE(me.box(), "Failed: 4\nFiles in all: 5"); // with the day that didn't answer
        // The resumed run works from what it had kept and doesn't fetch the day's listing again.
        QCOMPARE(asked("2017-03-01/526080"), 1);
        QCOMPARE(asked("2020-01-01/526080"), 0);
    }

    void slowFilesDontUseUpEachOthersTime()
    {
        ReplayTester me(hall());
        const QByteArray record = me.recordWithLinesAt({});
        QStringList files;
        for (char name = 'a'; name <= 'h'; ++name)
            files << QString("2017-03-03/526080/101/%1.rec").arg(name);
        for (const QString &file : std::as_const(files)) {
            put(file, record);
            // Eight files of 15 s make 120 s together, so a time limit has to count from each
            // file's own request and not from the start of the run.
            hall().webLevers().delay(web(file), 15s);
        }
        me.manager().startAutoDownloadAndPlay(false, startDay);
        for (const QString &file : std::as_const(files)) {
            QVERIFY2(waitFor([&] { return asked(file) > 0; }), qPrintable(file));
            pass(15s);
        }
        QVERIFY(me.awaitBox());
        QCOMPARE(me.box(), "Passed\nPlayed 8 files");
    }

    void aRunWithoutFilesEndsInSilenceUnlessTheServerFailed()
    {
        ReplayTester me(hall());
        me.manager().startAutoDownloadAndPlay(false, startDay);
        QVERIFY(me.runUntil([&] { return !me.manager().isRestorePartRunning(); }));
        // The last of the five days was asked for, so the run ended because it was through and not
        // at the first empty day.
        QCOMPARE(asked("2017-02-27/526080"), 1);
        QVERIFY(me.box().isEmpty() && !me.reads("Downloading and playing"));

        for (const char *day : {"03-03", "03-02", "03-01", "02-28", "02-27"})
            hall().webLevers().failWithStatus(web(QString("2017-%1/526080").arg(day)), 500);
        me.manager().startAutoDownloadAndPlay(false, startDay);
        QVERIFY(me.awaitBox());
        // A day that can't be read counts as one failed file. Only such failures bring a box; five
        // empty days end without a word.
        QCOMPARE(me.box(), "Failed: 5\nFiles in all: 5");
    }
};

QTEST_MAIN(RecordServerTest)
#include "RecordServerTest.moc"
