/*
 * Tests the advert slides that cover the lobby after a login: turning them, falling back to the
 * built-in slide, and closing them. What the web server answers, and how late, is set through the
 * hall's levers before the login that leads to the request. The two helpers read the current slide
 * from the view's geometry and drag it with simulated mouse moves.
 */
#include "Heard.h"
#include "screens/lobby/AdPart.h"
#include "support/RecordedAudio.h"
#include "support/ScreenTest.h"

#include <QQuickItem>
#include <QQuickWindow>

using hall::WebPaths::adverts;

namespace {

int shownPage(TestClient &client)
{
    // Divides the scrolled distance by the width of a slide: at a width of 600, a contentX of 1200
    // and an originX of 0 give page 2. Subtracting originX matters because a Qt view may move its
    // origin away from 0.
    const QQuickItem *pages = client.item("PageView");
    return qRound((pages->property("contentX").toReal() - pages->property("originX").toReal()) / pages->width());
}

/// Drags the slides by most of their width: to the left for a `direction` of -1.
void swipe(TestClient &client, int direction)
{
    const QQuickItem *pages = client.item("PageView");
    // Turns a share of the drag into a point: for -1, shares 0.05 to 0.9 run from 95% of the width
    // down to 10%, and for 1 from 5% up to 90%.
    const auto at = [&](qreal share) {
        return pages->mapToScene({pages->width() * (0.5 + direction * (share - 0.5)), pages->height() / 2}).toPoint();
    };
    QTest::mousePress(pages->window(), Qt::LeftButton, {}, at(0.05));
    for (int tenth = 1; tenth < 10; ++tenth)
        QTest::mouseMove(pages->window(), at(tenth / 10.0));
    QTest::mouseRelease(pages->window(), Qt::LeftButton, {}, at(0.9));
    // Without this wait the caller would read the page while the slides still move.
    QVERIFY(waitFor([pages] { return !pages->property("moving").toBool(); }));
}

} // namespace

class AdvertsTest : public ScreenTest {
    Q_OBJECT

private slots:
    void slidesTurnByDotAndBySwipe()
    {
        TestClient client(hall());
        client.logIn();
        QVERIFY(waitFor([&] { return client.sees("dot_2") && client.sees("slide_0/Ad_Image"); }));
        QCOMPARE(hall().webLevers().last(adverts).query["gid"], "526080");
        QVERIFY(!client.item("dot_0")->isEnabled());
        client.shot("lobby-advert");

        QVERIFY(client.click("dot_2"));
        QVERIFY(waitFor([&] { return shownPage(client) == 2; }));
        // Slide 2 is the last, so dragging on to the left must spring back to it.
        swipe(client, -1);
        QCOMPARE(shownPage(client), 2);
        swipe(client, 1);
        QCOMPARE(shownPage(client), 1);
        QVERIFY(!client.item("dot_1")->isEnabled() && client.item("dot_2")->isEnabled());
        QVERIFY(client.click("dot_0"));
        QVERIFY(waitFor([&] { return shownPage(client) == 0; }));
    }

    void aUselessReplyLeavesOurOwnSlide_data()
    {
        QTest::addColumn<int>("status");
        QTest::addColumn<QByteArray>("body");
        // The bodies of "down", "refused" and "no code" still carry two items, so the status or
        // the code alone has to rule them out.
        QTest::newRow("down") << 503 << QByteArray(R"({"code":0,"data":[{},{}]})");
        QTest::newRow("no JSON") << 200 << QByteArray("<html>");
        QTest::newRow("refused") << 200 << QByteArray(R"({"code":1,"data":[{},{}]})");
        QTest::newRow("no code") << 200 << QByteArray(R"({"data":[{},{}]})");
        QTest::newRow("empty") << 200 << QByteArray(R"({"code":0,"data":[]})");
    }
    void aUselessReplyLeavesOurOwnSlide()
    {
        QFETCH(int, status);
        QFETCH(QByteArray, body);
        hall().webLevers().replyWith(adverts, {.status = status, .body = body});
        TestClient client(hall());
        client.logIn();
        QVERIFY(waitFor([&] { return hall().webLevers().count(adverts) == 1; }));
        // The count shows that the request reached the hall, not that the client has dealt with
        // the reply.
        QVERIFY(client.awaitWebReplies());
        QVERIFY(client.sees("slide_0/ad_normal") && client.sees("dot_0") && !client.sees("dot_1"));
        client.shot("lobby-advert-default");
    }

    void onlyPicturesFromTheWebAreShown()
    {
        TestClient client(hall());
        client.logIn();
        QVERIFY(waitFor([&] { return client.sees("dot_2"); }));
        // Activates the part again with two addresses of its own: the local file must give way to
        // the built-in slide 0, while the hall's picture appears on slide 1.
        client.part<AdPart>()->activate(QStringList{QUrl::fromLocalFile(assetPath("pictures/felt.jpg")).toString(),
                                                    hall().webAddress(hall::WebPaths::pngPicture)});
        QVERIFY(client.click("dot_1"));
        QVERIFY(waitFor([&] { return client.sees("slide_1/Ad_Image"); }));
        QVERIFY(client.click("dot_0"));
        QVERIFY(waitFor([&] { return client.sees("slide_0/ad_normal"); }));
    }

    void theyCoverTheLobbyOnceInARun()
    {
        // The reply is held back for 2 s so that it arrives after the layer has been closed; the 3
        // s passed below reach beyond it, and the late reply must not bring the layer back.
        hall().webLevers().delay(adverts, 2s);
        TestClient client(hall());
        const Heard closings(client, EventLobby::EVENT_LOBBY_AD_CLOSE);
        client.logIn();
        QVERIFY(waitFor([&] { return hall().webLevers().count(adverts) == 1; }));
        // The click falls on the adverts, so the page beneath must not change.
        QVERIFY(client.click("btn_more"));
        QVERIFY(!client.sees("LobbyMoreLayer"));

        QVERIFY(client.click("Btn_Close"));
        QCOMPARE(client.audio().timesPlayed(Sound::Close), 1);
        pass(3s);
        client.app().exitSubGame();
        QVERIFY(!client.sees("AdLayer"));
        client.app().logoutAccount();
        client.logIn();
        QVERIFY(!client.sees("AdLayer"));
        // Neither leaving a game nor a second login may add a closing to the one made by the
        // button.
        QCOMPARE(closings.count(), 1);
    }
};

QTEST_MAIN(AdvertsTest)
#include "AdvertsTest.moc"
