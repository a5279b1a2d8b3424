/*
 * Follows a client from its start to the login against a local hall, without any update on offer,
 * and checks the language question, the connection box, the update screen and the cleaning up of
 * old downloads. The hall's levers freeze, refuse or close connections and count the commands it
 * received, while the client is driven by taps and the back key. Levers and settings have to be
 * set before the start or restart they are meant for.
 */
#include "model/account/Settings.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "support/ScreenTest.h"

#include <QQuickItem>
#include <QSignalSpy>

namespace {

constexpr bool firstStart = true;

} // namespace

class LaunchTest : public ScreenTest {
    Q_OBJECT

private slots:
    void theFirstStartAsksForTheLanguageAndTheSecondDoesNot()
    {
        // The third argument makes this a client that has not chosen a language yet; without it
        // the question does not appear.
        TestClient client(hall(), {}, firstStart);
        client.start();
        client.shot("launch-first");
        QVERIFY(client.isChecked("lang_0"));
        QVERIFY(!client.sees("lang_2") && !client.sees("close_btn"));

        // There is no way back from the question, and until it is answered no connection may be
        // made, however long it stands.
        client.pressBack();
        pass(10s);
        QVERIFY(!client.app().getNetManager().isConnect());
        QVERIFY(client.click("lang_1") && client.click("Button_Enter"));
        QVERIFY(client.reachesLogin());
        QVERIFY(!client.sees("LangChoiceLayer") && !client.sees("LBLoadingLayer"));

        client.restart();
        QVERIFY(!client.sees("LangChoiceLayer"));
        QVERIFY(client.reachesLogin());
        QCOMPARE(client.app().texts().langType(), "in-2");
    }

    void testersAreOfferedChineseToo()
    {
        TestClient client(hall(), {.environment = Environment::Test}, firstStart);
        client.start();
        client.shot("launch-test");
        // Chinese takes the first place in the list, so the preselected language moves from lang_0
        // to lang_1.
        QCOMPARE(client.textOf("lang_0"), "简体中文");
        QVERIFY(client.isChecked("lang_1"));
    }

    void enterCountsOnce()
    {
        // A frozen hall keeps the client waiting, so that there is time for a second tap on the
        // button.
        hall().levers().freeze();
        TestClient client(hall(), {}, firstStart);
        client.start();
        QVERIFY(client.click("Button_Enter"));
        QVERIFY(client.sees("LBLoadingLayer"));
        client.pressBack();
        // The back key has removed the loading layer. The second tap must not begin another
        // connection, which would bring that layer up again; the first one is still under way and
        // leads to the login.
        QVERIFY(client.click("Button_Enter"));
        QVERIFY(!client.sees("LBLoadingLayer"));

        hall().levers().freeze(false);
        QVERIFY(client.reachesLogin());
    }

    void withoutAHallTheFailureBoxIsTheWayOn()
    {
        hall().levers().refuseConnections();
        TestClient client(hall());
        client.start();
        for (int attempt = 0; attempt < 2; ++attempt) {
            QVERIFY(passUntil([&] { return client.sees("LBTipsLayer"); }));
            client.shot("launch-failure");
            client.pressBack();
            // The back key must neither close the box nor add another, so its text is found
            // exactly once.
            QCOMPARE(client.texts().count(client.app().texts().text("connection_failure")), 1);
            QVERIFY(!client.sees("LBLoadingLayer"));
            // After the first round the hall goes on refusing, so the retry fails too and the box
            // must come back. After the second it accepts, and the same button leads on.
            hall().levers().refuseConnections(attempt == 0);
            QVERIFY(client.click("ok_btn"));
        }
        QVERIFY(client.reachesLogin());
        QVERIFY(!client.sees("LBTipsLayer"));
    }

    void theUpdateScreenIsPassedOnceInARunWithoutAQuestion()
    {
        TestClient client(hall());
        client.start();
        QVERIFY(waitFor([&] { return client.scene() == "UpdatePart"; }));
        client.pressBack();
        pass(100ms);
        QCOMPARE(client.scene(), "LoginPart");
        // This is the command that asks for an update. Checking is off in the default options, so
        // the screen is passed without sending it.
        QCOMPARE(hall().levers().count(0x01100011), 0);

        const QSignalSpy scenes(&client.app(), &MyApp::sceneEntered);
        const QSignalSpy checks(&client.app(), &MyApp::socketCheckOk);
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return checks.size() == 1; }));
        // A reconnection later in the run must leave the player where he is and not lead through
        // the update screen again.
        QCOMPARE(scenes.size(), 0);
    }

    void underAStoresReviewTheHeartBeatsMoreSlowly()
    {
        TestClient client(hall());
        // Set before the start, because the heartbeat is timed once the connection stands.
        client.app().switches().ISAPPSTORE = true;
        client.start();
        QVERIFY(waitFor([&] { return client.app().getNetManager().isConnect(); }));
        // The first beat is due after 25 seconds: none may have come at 24, and exactly one at 25.
        pass(24s);
        QCOMPARE(hall().levers().count(SocketConfig::MSG_HEART_BEATING), 0);
        pass(1s);
        QVERIFY(waitFor([&] { return hall().levers().count(SocketConfig::MSG_HEART_BEATING) == 1; }));
    }

    void aNewPackageThrowsOldDownloadsAwayOnce()
    {
        TestClient client(hall());
        const QString downloads = client.dataFolder() + "/UpdateAssets/res";
        // The setting holds the package version that last ran. As it differs from the current one,
        // the first restart clears the downloads and notes the new version, so the folder made for
        // the second restart is kept.
        client.app().settings().setValue("local_hotupdate_ver_526080", "0.9");
        for (const bool kept : {false, true}) {
            QVERIFY(QDir().mkpath(downloads));
            client.restart();
            QVERIFY(client.reachesLogin());
            QCOMPARE(QDir(downloads).exists(), kept);
        }
    }
};

QTEST_MAIN(LaunchTest)
#include "LaunchTest.moc"
