/*
 * Checks HttpManager against a small local web server: what goes over the wire, which code or
 * upload result comes back, and when a request is given up. Each test that sends anything builds a
 * fresh Fixture, whose callbacks fill lists that the test then compares. The clock is stopped, so
 * time limits pass only when a test advances it, while the network runs in real time. A test
 * therefore waits for its request to reach the server before it moves the clock. Paths without a
 * prepared answer stay open until the test answers them or the request ends.
 */
#include "net/HttpManager.h"
#include "../support/TinyWebServer.h"
#include "hall/Hall.h"
#include "model/Clock.h"
#include "model/Log.h"
#include "model/WholeFile.h"
#include "net/HttpTransfer.h"

#include <QCryptographicHash>
#include <QTemporaryDir>
#include <QTest>

namespace {

struct Fixture {
    Fixture()
    {
        deployment.web.apiSite = server.base();
        deployment.requestSigningKey = "KEY";
        // With the clock stopped, a slow machine can't run a request into its time limit, and
        // timestamps in signed addresses can be predicted.
        Clock::setStopped(true);
        Log::start(folder.path());
    }
    // Members are destroyed after this body, so the log is stopped before its temporary folder is
    // removed.
    ~Fixture() { Log::stop(); }

    HttpManager::Callback record()
    {
        return [this](int code, const QByteArray &body) {
            codes.append(code);
            bodies.append(body);
        };
    }
    // Progress is kept apart from the outcome: uploads and bodies get one entry for each report
    // that isn't progress, so a test can compare them exactly however many progress steps there
    // were.
    void uploadLog(const QString &remark = "remark")
    {
        http.UpLoadLogFile(7, remark, &screen, [this](UploadType type, const QByteArray &data) {
            (type == UploadType::UploadProgress ? progress : bodies).append(data);
            if (type != UploadType::UploadProgress)
                uploads.append(type);
        });
    }

    QTemporaryDir folder;
    TinyWebServer server;
    Deployment deployment;
    // Must stay below deployment, from which it is built. It is also built before the
    // constructor's body fills deployment in, so the tests rely on the manager seeing later
    // changes to it.
    HttpManager http{deployment};
    QObject screen;
    QList<int> codes;
    QByteArrayList bodies;
    QByteArrayList progress;
    QList<UploadType> uploads;
};

} // namespace

class HttpManagerTest : public QObject {
    Q_OBJECT
private slots:
    void eachRequestOfOneTagGetsItsOwnReply()
    {
        Fixture f;
        QByteArray first;
        f.http.post("req_order", f.server.url("/order"), "item=1", &f.screen,
                    [&](int, const QByteArray &body) { first = body; });
        // Waiting here fixes the order at the server: requests[0] is item=1 and requests[1] is
        // item=2.
        QTRY_COMPARE(f.server.requests.size(), 1);
        f.http.post("req_order", f.server.url("/order"), "item=2", &f.screen, f.record());
        QTRY_COMPARE(f.server.requests.size(), 2);

        // The later request is answered first, so replies matched by tag or by order of asking
        // would reach the wrong callback.
        for (const auto &request : {f.server.requests[1], f.server.requests[0]})
            request.answer(TinyWebServer::reply(request.method + ' ' + request.body));
        QTRY_COMPARE(first, "POST item=1");
        QTRY_COMPARE(f.bodies, QByteArrayList{"POST item=2"});
    }

    void sendsTheCallersHeadersUnlessTheyBreakOut()
    {
        Fixture f;
        f.server.answers["/h"] = TinyWebServer::reply("{}");
        const auto send = [&f](const std::optional<QByteArray> &body, const HttpManager::Headers &headers) {
            f.codes.clear();
            f.http.sendImmediate("tag", f.server.url("/h"), body, headers, &f.screen, f.record());
            return QTest::qWaitFor([&f] { return !f.codes.isEmpty(); }) ? f.codes.first() : 0;
        };
        QCOMPARE(send(std::nullopt, {{"X-Mark", "a b"}}), 200);
        // The caller's lower-case name has to replace the default form type, not stand beside it;
        // the last check of this test looks for both.
        QCOMPARE(send("{}", {{"content-type", "text/x"}}), 200);
        // A line break in the value, inside the name or at its end would let a caller start a
        // header of its own, and an empty name is no header. Such requests fail before they reach
        // the server, which is why it counts two requests in the end.
        for (const auto &header : HttpManager::Headers{{"X", "a\r\nY: b"}, {"X: a\nY", "b"}, {"X\n", "a"}, {"", "a"}})
            QCOMPARE(send(std::nullopt, {header}), HttpTransfer::NotSent);

        QCOMPARE(f.server.requests.size(), 2);
        const auto &get = f.server.requests[0], &post = f.server.requests[1];
        QVERIFY(get.method == "GET" && get.head.toLower().contains("\r\nx-mark: a b"));
        QVERIFY(post.method == "POST" && post.body == "{}");
        QVERIFY(post.head.contains(": text/x") && !post.head.contains(HttpManager::formType));
    }

    void reportsTheCode_data()
    {
        QTest::addColumn<QByteArray>("answer");
        QTest::addColumn<int>("code");
        // One byte over the limit, the smallest body that has to be refused.
        const QByteArray tooMuch(HttpManager::maxReplyBytes + 1, 'x');
        QTest::newRow("good") << TinyWebServer::reply("{}") << 200;
        QTest::newRow("refused") << TinyWebServer::reply("no", 503) << 503;
        // The body stops at "who" instead of "whole". That must count as a lost connection,
        // although the status line said 200.
        QTest::newRow("cut short") << TinyWebServer::reply("whole").chopped(2) << int(HttpTransfer::NoConnection);
        QTest::newRow("hung up") << QByteArray() << int(HttpTransfer::NoConnection);
        QTest::newRow("too large") << TinyWebServer::reply(tooMuch) << int(HttpTransfer::TooLarge);
        // The head names no length, so the excess can only be noticed by counting the bytes as
        // they arrive.
        QTest::newRow("too large, unannounced") << "HTTP/1.0 200 OK\r\n\r\n" + tooMuch << int(HttpTransfer::TooLarge);
    }
    void reportsTheCode()
    {
        QFETCH(QByteArray, answer);
        QFETCH(int, code);
        Fixture f;
        f.server.answers["/"] = answer;
        f.http.get("tag", f.server.url("/"), &f.screen, f.record());
        QTRY_COMPARE(f.codes, QList{code});
    }

    void givesUpAfterTwentySeconds()
    {
        Fixture f;
        f.http.get("tag", f.server.url("/silent"), &f.screen, f.record());
        QTRY_COMPARE(f.server.requests.size(), 1);
        // One millisecond short of the limit nothing may be reported; the next step makes it
        // exactly 20000 ms and ends the request.
        Clock::advance(19999ms);
        QVERIFY(f.codes.isEmpty());
        Clock::advance(1ms);
        QTRY_COMPARE(f.server.requests[0].socket->state(), QTcpSocket::UnconnectedState);
        QCOMPARE(f.codes, QList<int>{HttpTransfer::TimedOut});
    }

    void aSlowReplyMayTakeLongerWhileItMoves()
    {
        Fixture f;
        f.http.get("tag", f.server.url("/slow"), &f.screen, f.record());
        QTRY_COMPARE(f.server.requests.size(), 1);
        QTcpSocket *socket = f.server.requests[0].socket;
        // Enough for three parts of bytesInTime each, the amount that has to move to earn more
        // time.
        const QByteArray body(3 * HttpTransfer::bytesInTime, 'x');
        // Cutting off the whole body leaves just the head, so the parts can be sent one by one
        // below.
        socket->write(TinyWebServer::reply(body).chopped(body.size()));
        for (int part = 0; part < 3; ++part) {
            socket->write(body.first(HttpTransfer::bytesInTime));
            // Lets the event loop deliver the part before the clock moves; otherwise the time
            // would pass with no progress seen. The three rounds add up to 3 ms less than three
            // time limits, far more than a request without progress gets.
            QTest::qWait(50);
            Clock::advance(HttpTransfer::timeLimit - 1ms);
        }
        QTRY_COMPARE(f.codes, QList{200});
    }

    void aLargePhotoMayTakeLongerWhileItMoves()
    {
        constexpr qsizetype part = 1024 * 1024;
        Fixture f;
        QTcpServer server;
        QVERIFY(server.listen(QHostAddress::LocalHost));
        f.http.post("photo", QString("http://127.0.0.1:%1").arg(server.serverPort()), QByteArray(32 * part, 'x'),
                    &f.screen, f.record());
        QTRY_VERIFY(server.hasPendingConnections());
        QTcpSocket *socket = server.nextPendingConnection();
        // The small buffer makes the receiver stop taking bytes until the test reads, so the 32
        // MiB upload advances in steps that the test controls.
        socket->setReadBufferSize(part);
        for (int read = 0; read < 4; ++read) {
            QTRY_VERIFY(socket->bytesAvailable() >= part); // more if some came before the limit
            socket->readAll();
            QTest::qWait(200); // the network tells of its progress ten times a second
            Clock::advance(HttpTransfer::timeLimit - 1ms);
        }
        Clock::advance(8 * HttpTransfer::timeLimit); // while the line still carries what the system has taken in
        QVERIFY(f.codes.isEmpty());
        // With the eight limits before, eighteen have now passed without the receiver reading.
        // Bytes handed to the system earn extra time, but not without end.
        Clock::advance(10 * HttpTransfer::timeLimit);
        QCOMPARE(f.codes, QList<int>{HttpTransfer::TimedOut});
    }

    void aRequestEndsWithItsScreen()
    {
        Fixture f;
        auto screen = std::make_unique<QObject>();
        f.http.get("tag", f.server.url("/silent"), screen.get(), f.record());
        QTRY_COMPARE(f.server.requests.size(), 1);
        // Destroying the context has to close the connection and also drop the callback. The
        // minute added afterwards shows that no late timeout is reported either.
        screen.reset();
        QTRY_COMPARE(f.server.requests[0].socket->state(), QTcpSocket::UnconnectedState);
        Clock::advance(1min);
        QVERIFY(f.codes.isEmpty());
    }

    void encodesValuesOnceAndLogsNoneOfThem()
    {
        Fixture f;
        f.server.answers["/goods"] = TinyWebServer::reply("secret reply");
        // The value already looks partly encoded: "%41" must go out as "%2541" and not turn into
        // "A", and "+" as "%2B" so that it isn't read as a space. The query already in the address
        // stays in front.
        const QUrl url = WebQuery{{"v", "a+b &=%41#é"}}.appendedTo(f.server.base() + "/goods?secret=1");
        f.http.get("goodsTag", url, &f.screen, f.record());
        QTRY_COMPARE(f.codes.size(), 1);
        QCOMPARE(f.server.requests[0].target, "/goods?secret=1&v=a%2Bb%20%26%3D%2541%23%C3%A9");

        const QByteArray lines = readWholeFile(Log::filePath());
        // The word "secret" stands both in the address and in the reply, so one search covers the
        // two. Finding the tag proves that the request was logged at all.
        QVERIFY(lines.contains("goodsTag") && !lines.contains("secret"));
    }

    void sendsANumberAsItSignsIt()
    {
        const QByteArray sign = QCryptographicHash::hash("num=1000000&price=0.3&key=KEY", QCryptographicHash::Md5);
        // Usual short formatting would write 1e6 as "1e+06", and 0.1 + 0.2 is 0.30000000000000004
        // as a double. The signature and the query must use the same plain text, or the receiver
        // would compute another hash. The key enters the hash but not the query.
        WebQuery query{{"num", 1e6}, {"price", 0.1 + 0.2}};
        QCOMPARE(query.sign("KEY").encoded(), "num=1000000&price=0.3&sign=" + sign.toHex().toUpper());
    }

    void uploadsAFormWithItsFile()
    {
        Fixture f;
        f.server.answers["/feedback"] = TinyWebServer::reply("thanks");
        // The file name holds a quote and a line break, which would end the part's header early if
        // written as they are; they are expected as %22, %0D and %0A.
        f.http.upload("feedback", f.server.url("/feedback"), {{"problem", "धीमा"}},
                      HttpManager::File{"picture", "a\"\r\n.png", "image/png", "PIXELS"}, &f.screen,
                      [&f](UploadType type, const QByteArray &data) {
                          if (type == UploadType::UploadSucceed)
                              f.bodies << data;
                      });
        QTRY_COMPARE(f.bodies, QByteArrayList{"thanks"});
        const auto &request = f.server.requests[0];
        QVERIFY(request.head.contains("multipart/form-data; boundary="));
        QVERIFY(request.body.contains("name=\"problem\"\r\n\r\nधीमा\r\n"));
        QVERIFY(request.body.contains("name=\"picture\"; filename=\"a%22%0D%0A.png\""));
        QVERIFY(request.body.contains("\r\n\r\nPIXELS\r\n"));
    }

    void aFormWithoutItsKeyIsNotSent()
    {
        Fixture f;
        // Signing with an empty key empties the whole form, and both ways of sending take an empty
        // form as a refusal.
        const WebQuery form = WebQuery{{"uid", 7}}.sign("");
        QCOMPARE(form.encoded(), "");
        int code = 0;
        f.http.postForm("list", f.server.url("/list"), form, &f.screen,
                        [&](int end, const QByteArray &) { code = end; });
        f.http.upload("form", f.server.url("/form"), form, {}, &f.screen,
                      [&f](UploadType type, const QByteArray &) { f.uploads << type; });
        QTRY_COMPARE(f.uploads, QList{UploadType::UploadError});
        // Compared without waiting, so the earlier postForm has to have reported by the time the
        // upload does.
        QCOMPARE(code, HttpTransfer::NotSent);
        QVERIFY(f.server.requests.isEmpty());
    }

    void signsTheRawRemark()
    {
        Fixture f;
        f.server.answers["/game-log/upload-v2"] = TinyWebServer::reply("{\"code\":0}");
        f.uploadLog("日志 a+b");
        QTRY_COMPARE(f.uploads, QList{UploadType::UploadSucceed});
        QCOMPARE(f.bodies.last(), "{\"code\":0}");
        QCOMPARE(f.progress.value(f.progress.size() - 1), "100");

        const QByteArray time = QByteArray::number(Clock::secondsSinceEpoch());
        // The hash covers the remark as plain UTF-8, with the fields in alphabetical order and the
        // key last, while the address carries it percent-encoded and in another order. The gid is
        // sent but not signed.
        const QByteArray signedText = "remark=日志 a+b&timestamp=" + time + "&uid=7&key=KEY";
        QCOMPARE(f.server.requests[0].target,
                 "/game-log/upload-v2?uid=7&gid=526080&remark=%E6%97%A5%E5%BF%97%20a%2Bb&timestamp=" + time
                     + "&sign=" + QCryptographicHash::hash(signedText, QCryptographicHash::Md5).toHex().toUpper());
    }

    void theHallCanUnpackTheLog()
    {
        Fixture f;
        const hall::Hall hall;
        // Takes over the hall's own settings, so the upload is signed the way this receiver
        // expects, and then points the site at the hall's address.
        f.deployment = hall.deployment();
        f.deployment.web.apiSite = hall.webAddress();
        qInfo("a line of the log");
        f.uploadLog("日志 a+b");
        QTRY_VERIFY(hall.logUploads().last());
        QCOMPARE(hall.logUploads().last()->remark, "日志 a+b");
        QVERIFY(hall.logUploads().last()->text.contains("a line of the log"));
    }

    void uploadsOneLogAtATime()
    {
        Fixture f;
        f.uploadLog();
        // The first upload is still open, so this one is turned away at once with UploadingForPre,
        // the first entry in uploads. The UploadError after it belongs to the first upload when
        // its time runs out.
        f.uploadLog();
        QTRY_COMPARE(f.server.requests.size(), 1);
        Clock::advance(HttpTransfer::timeLimit);
        QCOMPARE(f.uploads, (QList{UploadType::UploadingForPre, UploadType::UploadError}));
        // Neither screen nor callback is needed. That it reaches the server shows that a failed
        // upload makes room for the next.
        f.http.UpLoadLogFile(7, "unreported");
        QTRY_COMPARE(f.server.requests.size(), 2);
    }

    void sendsNothingWithoutAKey()
    {
        Fixture f;
        // Cleared after the manager was built, so the key has to be looked up at the time of the
        // upload.
        f.deployment.requestSigningKey.clear();
        f.uploadLog();
        QTRY_COMPARE(f.uploads, QList{UploadType::UploadError});
        QVERIFY(f.server.requests.isEmpty());
    }
};

QTEST_GUILESS_MAIN(HttpManagerTest)
#include "HttpManagerTest.moc"
