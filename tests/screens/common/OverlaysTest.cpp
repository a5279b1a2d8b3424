/*
 * Checks the layers that cover a screen while the client waits: the spinner, the overlay shown
 * during reconnecting, and the boxes for failures and server errors. ask() starts a request that
 * stays unanswered and pushError() hands the client a server message, while the hall's levers cut,
 * refuse or freeze real connections. The tests then look at which layer is on top, who gets the
 * key or the touch, and when each layer goes. Connections have to be refused before they are
 * closed, or the client could be back before its overlay is seen.
 */
#include "AtLogin.h"
#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"

#include <QGuiApplication>

namespace {

constexpr CommandId unanswered = 0x7701;
// The hall never sends this; a test that wants the request answered passes it to onMessage()
// itself.
constexpr CommandId itsAnswer = 0x7702;

/// A request that the hall doesn't know, waited for with the spinner.
void ask(TestClient &client)
{
    SocketManager &net = client.app().getNetManager();
    // Registered before sending, so that the wait is already known when the command goes out.
    net.getTimeoutManager().registerMsgTimeoutCfg(&client, unanswered, {itsAnswer}, true, [](CommandId) {});
    net.sendMsg({}, unanswered, LOBBY_GAME_ID);
}

void pushError(TestClient &client, ErrorTypeDef type, const std::string &text = {})
{
    kyd_game_message_pb::ErrorMsg error;
    error.set_errortype(int(type));
    error.set_errormsg(text);
    client.receive(SocketConfig::MSG_SERVER_ERROR, error);
}

} // namespace

class OverlaysTest : public ScreenTest {
    Q_OBJECT

private slots:
    void theSpinnerBlocksAtOnceShowsLaterAndNeverStays()
    {
        AtLogin client(hall());
        client.app().showLoading();
        pass(99ms);
        // Touches are blocked from the start, but the veil appears only at 100 ms, so a short wait
        // doesn't flicker.
        QVERIFY(!client.takesTouches());
        QVERIFY(!client.sees("veil"));
        pass(1ms);
        QVERIFY(client.sees("veil"));
        client.shot("spinner");

        client.app().showLoading(); // doesn't lengthen it
        // The second call comes at 100 ms, and 100 + 5899 = 5999 ms is the last moment with a
        // veil. The 6 s therefore run from the first call.
        pass(5899ms);
        QVERIFY(client.sees("veil"));
        pass(1ms);
        QVERIFY(client.takesTouches());
    }

    void theBackKeyClosesTheSpinnerAndTheRequestWaitsOn()
    {
        AtLogin client(hall());
        ask(client);
        client.pressBack();
        // No LBTipsLayer means that the key was used up by the spinner and didn't go on to the
        // login screen, which would have asked about quitting.
        QVERIFY(!client.sees("LBLoadingLayer") && !client.sees("LBTipsLayer"));
        QVERIFY(client.app().getNetManager().getTimeoutManager().isWaiting(unanswered));
    }

    void aGuidedPlayerCannotCloseTheSpinner()
    {
        AtLogin client(hall());
        client.app().getGameUser().update([](Account &account) { account.GUIDE_NEED = true; });
        ask(client);
        client.pressBack();
        // The key is swallowed here: it neither closes the spinner nor reaches the screen beneath.
        QVERIFY(client.sees("LBLoadingLayer") && !client.sees("LBTipsLayer"));
    }

    void noHolderClosesTheSpinnerOfAnother()
    {
        AtLogin client(hall());
        const auto answer = [&] { client.app().getNetManager().onMessage({.command = itsAnswer}); };
        ask(client);
        client.app().showLoading();
        // Gives up only the hold taken by showLoading(). The request still waits for its answer,
        // so the spinner stays.
        client.app().hideLoading();
        QVERIFY(client.sees("LBLoadingLayer"));

        client.app().showLoading();
        // The other way round: the answer ends the request's hold, and the spinner stays until
        // hideLoading() ends the second one.
        answer();
        QVERIFY(client.sees("LBLoadingLayer"));
        client.app().hideLoading();
        QVERIFY(!client.sees("LBLoadingLayer"));
    }

    void onlyTestersAreToldOfATimeOut_data()
    {
        QTest::addColumn<Environment>("environment");
        QTest::newRow("production") << Environment::Production;
        QTest::newRow("test") << Environment::Test;
    }
    void onlyTestersAreToldOfATimeOut()
    {
        QFETCH(Environment, environment);
        AtLogin client(hall(), {.environment = environment});
        ask(client);
        pass(4s);
        // Asking again at 4 s doesn't restart the clock: the time-out comes at 4 + 2 = 6 s, not at
        // 10.
        ask(client); // the time runs from the first
        pass(2s);
        QVERIFY(!client.sees("LBLoadingLayer"));
        // The message for testers ends in the command's number, 0x7701, which is unanswered. In
        // production the spinner goes without a word.
        QCOMPARE(client.reads(":0x7701"), environment == Environment::Test);
    }

    void theOverlayShowsExactlyWhileReconnecting()
    {
        AtLogin client(hall(), {.language = "in-2"});
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return client.sees("LoadingOfflineLayer"); }));
        client.shot("overlay");

        client.app().run(); // a new scene is covered too
        pass(20s);
        client.pressBack();
        QVERIFY(client.sees("LoadingOfflineLayer") && !client.sees("LBTipsLayer"));
        QVERIFY(!client.takesTouches());

        hall().levers().refuseConnections(false);
        QVERIFY(passUntil([&] { return client.app().getNetManager().isConnect(); }));
        QVERIFY(!client.sees("LoadingOfflineLayer"));
        QVERIFY(client.takesTouches());
    }

    void aQuestionWaitsUnderTheOverlayForTheConnection()
    {
        AtLogin client(hall());
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return client.sees("LoadingOfflineLayer"); }));
        int answers = 0;
        client.app().showTips({.info_txt = "Leave?", .left_click = [&] { ++answers; }});
        // The click counts as made although the overlay takes it, so only the counter shows
        // whether the button was reached.
        QVERIFY(client.click("ok_btn"));
        client.pressBack();
        QCOMPARE(answers, 0);

        hall().levers().refuseConnections(false);
        QVERIFY(passUntil([&] { return !client.sees("LoadingOfflineLayer"); }));
        QVERIFY(client.click("ok_btn"));
        QCOMPARE(answers, 1);
    }

    void theBackgroundClosesTheSocketOnlyWhereTheSceneAsksForIt()
    {
        AtLogin client(hall());
        const SocketManager &net = client.app().getNetManager();
        emit qGuiApp->applicationStateChanged(Qt::ApplicationSuspended);
        QVERIFY(net.isConnect());

        // The logout below has to keep the socket open in the background even though the switch
        // was false before it.
        client.app().switches().IOS_BACK_DELAY = false;
        client.app().logoutAccount(); // the social network's app comes to the front for its login
        emit qGuiApp->applicationStateChanged(Qt::ApplicationSuspended);
        QVERIFY(net.isConnect());

        // Set again so that the next steps start from false, whatever the logout did to the
        // switch. Of the two states that follow, only Suspended closes the socket.
        client.app().switches().IOS_BACK_DELAY = false;
        emit qGuiApp->applicationStateChanged(Qt::ApplicationInactive); // only the focus has gone
        QVERIFY(net.isConnect());
        emit qGuiApp->applicationStateChanged(Qt::ApplicationSuspended);
        QVERIFY(!net.isConnect());

        emit qGuiApp->applicationStateChanged(Qt::ApplicationActive);
        QVERIFY(waitFor([&] { return net.isConnect(); }));
        QVERIFY(client.takesTouches());
    }

    void aConnectionThatStaysAwayEndsInTheFailureBox()
    {
        AtLogin client(hall());
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return client.sees("LBTipsLayer"); }, 90s));
        QCOMPARE(client.textOf("info"), client.app().texts().text("connection_failure"));
        QVERIFY(!client.sees("LoadingOfflineLayer") && !client.sees("LBLoadingLayer"));

        hall().levers().refuseConnections(false);
        // The hall accepts connections again but stays silent, which holds the spinner long enough
        // to be seen after the click.
        hall().levers().freeze();
        QVERIFY(client.click("ok_btn"));
        QVERIFY(client.sees("LBLoadingLayer"));
        hall().levers().freeze(false);
        QVERIFY(waitFor([&] { return !client.sees("LBLoadingLayer"); }));
        QVERIFY(client.takesTouches());
    }

    void theFailureBoxGoesWhenTheLineIsBack()
    {
        AtLogin client(hall());
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return client.sees("LBTipsLayer"); }, 90s));
        hall().levers().refuseConnections(false);
        // With the switch false, going to the background and coming back makes the client connect
        // anew, and the box has to go without being clicked.
        client.app().switches().IOS_BACK_DELAY = false;
        emit qGuiApp->applicationStateChanged(Qt::ApplicationSuspended);
        emit qGuiApp->applicationStateChanged(Qt::ApplicationActive);
        QVERIFY(waitFor([&] { return !client.sees("LBTipsLayer") && !client.sees("LBLoadingLayer"); }));
        QVERIFY(client.takesTouches());
    }

    void eachServerErrorGetsItsOwnBoxAboveTheSpinner()
    {
        AtLogin client(hall());
        pushError(client, ErrorTypeDef::E_SHOWMSG, "first");
        pushError(client, ErrorTypeDef::E_NOOP, "for the log only");
        pushError(client, ErrorTypeDef::E_SHOWMSG, "<h1>second</h1>");
        client.app().showLoading();

        // The words come from the server and have to be shown as they are, so the heading tags in
        // the second error appear as characters.
        QCOMPARE(client.item("info")->property("textFormat").toInt(), int(Qt::PlainText));
        // The newest box lies on top, so the errors are read in reverse. E_NOOP opens none, and
        // the clicks succeed although the spinner was opened last.
        for (const QString text : {"<h1>second</h1>", "first"}) {
            QCOMPARE(client.textOf("info"), text);
            QVERIFY(client.click("ok_btn"));
        }
        QVERIFY(!client.sees("LBTipsLayer"));
    }

    void aServerErrorOutlastsTheScreensBeforeTheLobby()
    {
        TestClient client(hall());
        client.logIn();
        client.restart();
        // The error has to arrive while the update screen is still up; the box must then survive
        // each change of scene on the way to the lobby.
        QCOMPARE(client.scene(), "UpdatePart");
        pushError(client, ErrorTypeDef::E_SHOWMSG, "We close at ten");
        QVERIFY(passUntil([&] { return client.scene() == "PlatformLobbyPart"; }));
        QCOMPARE(client.box(), "We close at ten");
    }

    void aServerErrorOpensNoLobbyForWhoIsNotLoggedIn()
    {
        AtLogin client(hall());
        pushError(client, ErrorTypeDef::E_RECONNECT);
        pass(1s);
        // E_RECONNECT without a login must leave the client where it is, with no box or spinner
        // over the login screen.
        QCOMPARE(client.scene(), "LoginPart");
        QVERIFY(client.takesTouches());
    }
};

QTEST_MAIN(OverlaysTest)
#include "OverlaysTest.moc"
