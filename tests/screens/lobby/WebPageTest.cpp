#include "screens/lobby/LBWebViewPart.h"
#include "shell/Stage.h"
#include "support/RecordedAudio.h"
#include "support/ScreenTest.h"
#include "support/TinyWebServer.h"

#include <QLoggingCategory>
#include <QQuickItem>
#include <unistd.h>

class PageOwner : public PartBase {
    Q_OBJECT

public:
    using PartBase::PartBase;
    Q_INVOKABLE void BottomPanelMoveAction(bool shown) { calls << shown; }

    QList<bool> calls;
};

namespace {

constexpr char noSandbox[] = "QTWEBENGINE_DISABLE_SANDBOX";
constexpr int engineTime = 60'000; // its processes start in real time

struct Browsing : TestClient {
    explicit Browsing(const hall::Hall &hall) : TestClient(hall)
    {
        reachLobby();
        owner.activate();
        page = qobject_cast<LBWebViewPart *>(owner.addPart("LBWebViewPart"));
        web.answers["/agent"] = TinyWebServer::reply(
            "<body><h1>Partners</h1><script>document.body.style.background = '#0000ff'</script></body>", 200,
            "Content-Type: text/html\r\n");
    }
    ~Browsing()
    {
        owner.deactivate();
        settle(); // the layout goes before its Part
    }
    QColor colorAt(qreal x, qreal y)
    {
        return app().stage().grabWindow().pixelColor(item("LBWebViewLayer")->mapToScene({x, y}).toPoint());
    }
    QUrl address() { return item("web_view")->property("url").toUrl(); }

    TinyWebServer web;
    PageOwner owner{&app().rootPart()};
    LBWebViewPart *page;
};

} // namespace

class WebPageTest : public ScreenTest {
    Q_OBJECT

public:
    static void initMain()
    {
        ScreenTest::initMain();
        qputenv(noSandbox, "1"); // tests may run as root, and load only their own page
    }

private slots:
    void asRootThePanelStaysWhiteAndTheLogSaysWhy()
    {
        if (geteuid() != 0)
            QSKIP("only for root");
        Browsing client(hall());
        qunsetenv(noSandbox);
        QTest::ignoreMessage(QtWarningMsg, "no web view: its sandbox doesn't run as root");
        client.page->activate();
        qputenv(noSandbox, "1");
        client.page->loadURL(client.web.url("/agent"));
        QVERIFY(!client.sees("web_view"));
        QTRY_COMPARE(client.colorAt(360, 640), Qt::white);
    }

    void aPageIsDrawnUnderTheBarAndItsScriptRuns()
    {
        Browsing client(hall());
        client.page->activate();
        QLoggingCategory::setFilterRules("velkora.*.info=false\nvelkora.webpage.info=true");
        QTest::ignoreMessage(QtInfoMsg, qPrintable("loadURL " + client.web.base() + "/agent"));
        client.page->loadURL(client.web.url("/agent?token=secret"));

        QTRY_COMPARE_WITH_TIMEOUT(client.colorAt(700, 1260), Qt::blue, engineTime);
        QCOMPARE(client.colorAt(700, 130), Qt::blue);
        QVERIFY(client.colorAt(700, 90) != Qt::blue);
        QCOMPARE(client.web.requests.first().target, "/agent?token=secret");
        QVERIFY(client.reads("Partner programme"));
        client.shot("web-page");

        // The back key still works when the page has the keyboard.
        client.type({});
        QVERIFY(client.click("web_view"));
        QTRY_VERIFY(client.item("web_view")->hasActiveFocus());
        client.pressBack();
        pass(10ms);
        QVERIFY(!client.sees("LBWebViewLayer"));

        client.page->activate();
        QCOMPARE(client.address(), QUrl());
    }

    void aWidePageShowsWhole()
    {
        Browsing client(hall());
        client.web.answers["/wide"] =
            TinyWebServer::reply("<body style='margin:0'><div style='width:2000px;height:1000px;"
                                 "background:linear-gradient(to right,#ff0000 70%,#0000ff 70%)'></div></body>",
                                 200, "Content-Type: text/html\r\n");
        client.page->activate();
        client.page->loadURL(client.web.url("/wide"));
        QTRY_COMPARE_WITH_TIMEOUT(client.colorAt(700, 200), Qt::blue, engineTime);
        QCOMPARE(client.colorAt(20, 200), Qt::red);
        client.shot("wide-page");
    }

    void onlyAnOpenPageLoadsAndOnlyWebAddresses()
    {
        Browsing client(hall());
        QTest::ignoreMessage(QtWarningMsg, "the page isn't open for http://localhost/early");
        client.page->loadURL(QUrl("http://name:secret@localhost/early?token=secret#secret"));
        client.page->activate();
        for (const QUrl &address :
             {QUrl("file:///etc/passwd"), QUrl("javascript:alert(1)"), QUrl("data:text/html,x")}) {
            QTest::ignoreMessage(QtWarningMsg, qPrintable("not a web address, scheme: " + address.scheme()));
            client.page->loadURL(address);
        }
        QCOMPARE(client.address(), QUrl());
    }

    void twoBackPressesCloseItOnce()
    {
        Browsing client(hall());
        client.audio().effects.clear();
        client.page->activate();
        QVERIFY(client.click("LBWebViewLayer/back_btn"));
        client.pressBack();
        QVERIFY(client.owner.calls.isEmpty());
        pass(1s);
        QVERIFY(!client.sees("LBWebViewLayer"));
        QCOMPARE(client.owner.calls, QList{true});
        QCOMPARE(client.audio().effects, SoundFiles::of(Sound::PageIn) + SoundFiles::of(Sound::PageOut));
    }

    void itClosesForAnOwnerWithoutABottomPanelToo()
    {
        Browsing client(hall());
        client.app().getCurrentPart()->openPart("LBWebViewPart");
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression("has no BottomPanelMoveAction"));
        client.pressBack();
        pass(10ms);
        QVERIFY(!client.sees("LBWebViewLayer"));
    }
};

QTEST_MAIN(WebPageTest)
#include "WebPageTest.moc"
