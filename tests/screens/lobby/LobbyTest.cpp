#include "Heard.h"
#include "model/account/GameUser.h"
#include "model/games/SubGameConfig.h"
#include "protocol/SocketConfig.h"
#include "screens/lobby/LobbyMorePart.h"
#include "screens/lobby/PlatformLobbyPart.h"
#include "shell/PartConfig.h"
#include "support/RecordedAudio.h"
#include "support/ScreenTest.h"

#include <QSignalSpy>

using namespace EventLobby;

namespace {

/// Stands in for any page and writes down its turns: "+" for each onShow, "-" for each onHide.
template <LobbyPage::Number>
class CountingPage : public LobbyMorePart {
public:
    using LobbyMorePart::LobbyMorePart;
    // Static because the app creates the page and the test holds no pointer to it; the template
    // argument gives Club and Career a text each. It outlives a client, so a test has to empty it
    // first.
    static inline QString turns;

private:
    void onShow() override { turns += '+'; }
    void onHide() override { turns += '-'; }
};
using ClubPage = CountingPage<LobbyPage::Club>;
using CareerPage = CountingPage<LobbyPage::Career>;

int pageOf(TestClient &client)
{
    return client.part<PlatformLobbyPart>()->page();
}

} // namespace

class LobbyTest : public ScreenTest {
    Q_OBJECT

private slots:
    void pagesHearOfEverySwitchAndOfNothingElse()
    {
        TestClient client(hall());
        // Has to precede reachLobby(), which creates the pages from what is registered by then.
        client.app().partConfig().add<ClubPage>("LobbyClubPart");
        client.app().partConfig().add<CareerPage>("LobbyCareerPart");
        ClubPage::turns = CareerPage::turns = "";
        client.reachLobby();
        QCOMPARE(pageOf(client), LobbyPage::Club);
        QVERIFY(client.sees("bg_0"));
        // Entering shows Club once and hides Career once, though Career was not on screen before.
        QCOMPARE(ClubPage::turns + ' ' + CareerPage::turns, "+ -");

        // Reaching the lobby may have made clicks of its own, so the sound is compared with the
        // count up to here. Choosing the current page again still clicks but gives no page a turn.
        const auto clicksBefore = client.audio().timesPlayed(Sound::Click);
        QVERIFY(client.click("btn_club"));
        QCOMPARE(client.audio().timesPlayed(Sound::Click), clicksBefore + 1);
        // The number 6 must leave the pages alone as well.
        client.app().events().sendEvent(EVENT_LOBBY_MENU_CHOICE, 6);
        QCOMPARE(ClubPage::turns + ' ' + CareerPage::turns, "+ -");

        QVERIFY(client.click("btn_career"));
        client.app().events().sendEvent(EVENT_LOBBY_MENU_CHOICE, LobbyPage::Quick);
        // Club reads "+--": shown on entering, hidden for Career, hidden again for Quick. Career
        // reads "-+-". Pages are thus told to hide at a switch even when they are hidden already,
        // and onHide() must bear repeated calls.
        QCOMPARE(ClubPage::turns + ' ' + CareerPage::turns, "+-- -+-");
        QVERIFY(client.sees("bg") && client.sees("LobbyQuickLayer") && !client.sees("LobbyMoreLayer"));
    }

    void theQuickPageOpensBothWaysToARoom()
    {
        TestClient client(hall());
        client.reachLobby();
        QVERIFY(client.click("btn_main"));
        for (const auto &[button, partId] :
             {std::pair("create_room_btn", "CreateRoomPart"), std::pair("join_room_btn", "JoinRoomPart")}) {
            // A bare PartBase takes the place of the room part, so the button is judged by one
            // more part being open and not by what that part does.
            client.app().partConfig().add<PartBase>(partId);
            const int before = client.countParts();
            QVERIFY(client.click(button));
            QCOMPARE(client.countParts(), before + 1);
        }
    }

    void theLastPageIsKeptUntilTheLogout()
    {
        TestClient client(hall());
        client.reachLobby();
        const int firstPage = pageOf(client);
        QVERIFY(client.click("btn_more"));
        const int parts = client.countParts();

        // Coming back from a game must keep the chosen page and reuse the lobby; a growing number
        // of parts would mean that a second one was laid over the first.
        client.app().exitSubGame();
        QVERIFY(client.sees("LobbyMoreLayer") && client.reads(client.app().getGameUser().name()));
        QCOMPARE(client.countParts(), parts);

        client.app().logoutAccount();
        client.reachLobby();
        QCOMPARE(pageOf(client), firstPage);
    }

    void quittingTakesTwoQuickBackPresses()
    {
        TestClient client(hall());
        client.reachLobby();
        QSignalSpy ended(&client.app(), &MyApp::ended);
        // Presses the back key twice, `gap` apart. The second that passes first keeps a press of
        // the previous round from pairing with the first press of this one.
        const auto asksAfter = [&](Milliseconds gap) {
            pass(1s);
            client.pressBack();
            pass(gap);
            client.pressBack();
            return client.reads("Whether to quit the game?");
        };
        // A gap of 300 ms is too long for the question, while 100 ms and 199 ms bring it up.
        QVERIFY(!asksAfter(300ms));
        QVERIFY(asksAfter(100ms));
        QVERIFY(client.click("cancel_btn"));
        QVERIFY(ended.isEmpty());
        QVERIFY(asksAfter(199ms));
        QVERIFY(client.click("ok_btn"));
        QCOMPARE(ended.size(), 1);
    }

    void enteringStartsTheMusicAndAsksForTheGreyList()
    {
        TestClient client(hall());
        // Set to false first, so that finding it true afterwards proves that entering the lobby
        // switched it on.
        client.app().switches().IOS_BACK_DELAY = false;
        client.reachLobby();
        QVERIFY(client.app().switches().IOS_BACK_DELAY);
        QVERIFY(waitFor([&] { return client.part<PlatformLobbyPart>()->checkUidInGrayRsp() != nullptr; }));
        QCOMPARE(hall().levers().lastFrame(SocketConfig::CHECK_UID_IN_GRAY_REQ).gameId, LOBBY_GAME_ID);
        pass(200ms);
        QVERIFY(client.audio().isPlaying(Music::Lobby));

        // Entering again and logging out after 199 ms must leave no start of the music waiting;
        // the further second gives such a start the time to show itself.
        client.app().enterLobby();
        pass(199ms);
        client.app().logoutAccount();
        pass(1s);
        QVERIFY(!client.audio().isPlaying(Music::Lobby));
    }

    void theMusicRestsInTheBackground()
    {
        TestClient client(hall());
        client.reachLobby();
        pass(200ms);
        client.app().onEnterBackground();
        QVERIFY(client.audio().paused);
        client.app().onEnterForeground();
        QVERIFY(!client.audio().paused && client.audio().isPlaying(Music::Lobby));
    }

    void aSeatedPlayerIsSentBackAndSeesTheAdvertsLater()
    {
        TestClient client(hall());
        client.app().partConfig().add<PartBase>("EnterSubGamePart");
        const Heard reconnects(client, EVENT_LOBBY_RECONNECT_SUBGAME);
        // The flag names the game in which the player still sits: the lobby sends one reconnect
        // event with that id and holds the adverts back.
        client.app().enterLobby({.reconnect_flag = SubGameConfig::GAME_ID});
        QCOMPARE(reconnects.count(), 1);
        QCOMPARE(std::any_cast<ReconnectConf>(reconnects.all[0]).subGameId, SubGameConfig::GAME_ID);
        QVERIFY(!client.sees("AdLayer"));

        // On the return from the game the flag must not send the player back again, and now the
        // adverts get their turn.
        client.app().exitSubGame();
        QCOMPARE(reconnects.count(), 1);
        QVERIFY(client.sees("AdLayer"));
    }

    void theGuideOfEachNewAccountIsGivenItsCue()
    {
        TestClient client(hall());
        MyApp &app = client.app();
        app.partConfig().add<ClubPage>("LobbyClubPart");
        const Heard closings(client, EVENT_LOBBY_AD_CLOSE);
        // Swaps in a fresh account without a login. Its stored page is More, so that the move to
        // Club, which the guide causes, can be seen.
        const auto enterAsNewPlayer = [&app] {
            app.getGameUser().clear();
            app.getGameUser().update([](Account &account) {
                account.GUIDE_NEED = true;
                account.LOBBY_MENU_INDEX = LobbyPage::More;
            });
            app.enterLobby();
        };

        enterAsNewPlayer();
        QCOMPARE(pageOf(client), LobbyPage::More);
        // The back key closes the adverts, and that closing is the cue on which the page changes
        // to Club.
        client.pressBack();
        QCOMPARE(closings.count(), 1);
        QCOMPARE(pageOf(client), LobbyPage::Club);

        enterAsNewPlayer();
        // The adverts have had their one showing in this run, yet the closing event must still be
        // sent, or the guide of the second account would wait for its cue in vain.
        QVERIFY(!client.sees("AdLayer"));
        QCOMPARE(closings.count(), 2);
        QCOMPARE(pageOf(client), LobbyPage::Club);
        app.exitSubGame();
        QCOMPARE(closings.count(), 2);
    }

    void anAdvertThatGoesWithTheLobbySwitchesNoPage()
    {
        TestClient client(hall());
        client.app().partConfig().add<ClubPage>("LobbyClubPart");
        client.logIn();
        client.app().getGameUser().update([](Account &account) { account.GUIDE_NEED = true; });
        // Stores More as the page while the adverts still cover the lobby.
        client.app().events().sendEvent(EVENT_LOBBY_MENU_CHOICE, LobbyPage::More);
        const Heard closings(client, EVENT_LOBBY_AD_CLOSE);

        // Taking down the lobby closes the adverts with it and so sends the event although the
        // account needs the guide. The stored page must stay More; it is read from the account
        // because the lobby is gone.
        client.app().getCurrentPart()->deactivate();
        QCOMPARE(closings.count(), 1);
        QCOMPARE(client.app().getGameUser().account().LOBBY_MENU_INDEX, LobbyPage::More);
    }
};

QTEST_MAIN(LobbyTest)
#include "LobbyTest.moc"
