/*
 * Tests the lobby's More page and what opens from it: the profile, the settings, the choice of
 * language and the logout. The tests click through a client as a player would and compare the
 * texts shown with the state of the account, the audio and the clipboard. Settings that must last
 * are checked over a restart of the client. The final test walks through the lobby's layouts in
 * several languages and looks for words that do not fit.
 */
#include "device/audio/AudioManager.h"
#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "screens/lobby/SettingPart.h"
#include "shell/Stage.h"
#include "support/RecordedAudio.h"
#include "support/ScreenTest.h"

#include <QClipboard>
#include <QQuickItem>

namespace {

// Starts from the login, so it serves equally after a restart. It gives false as soon as one of
// the two clicks fails.
bool openSettings(TestClient &client)
{
    client.reachLobby();
    return client.click("btn_more") && client.click("Panel_Setting");
}

/// The words that are cut short or reach over an edge of the screen.
QStringList clipped(const QQuickItem *item, const QQuickItem *screen)
{
    QStringList words;
    // A hidden item hides its children too, so the whole branch is skipped.
    if (!item->isVisible())
        return words;
    // Goes by the class name, which also catches types derived from Text.
    if (item->inherits("QQuickText")) {
        const QRectF place = item->mapRectToItem(screen, item->boundingRect());
        // Text that is elided counts, and so does text beyond the left or right edge: on a screen
        // 720 wide, a word from 700 to 730 is reported. The upper and lower edges are not looked
        // at.
        if (item->property("truncated").toBool() || place.left() < 0 || place.right() > screen->width())
            words << item->property("text").toString();
    }
    for (const QQuickItem *child : item->childItems())
        words << clipped(child, screen);
    return words;
}

} // namespace

class MorePageTest : public ScreenTest {
    Q_OBJECT

private slots:
    void showsWhoPlaysAndFollowsHisGold()
    {
        TestClient client(hall());
        const quint32 id = client.reachLobby();
        QVERIFY(client.click("btn_more"));
        QCOMPARE(client.textOf("Text_Name"), hall().accounts().find(id)->name);
        QCOMPARE(client.textOf("Text_Gold"), "100000");
        QCOMPARE(client.textOf("Text_Version"), QString("Version: ") + APP_VERSION);
        QVERIFY(!client.reads(QString::number(id)));
        QVERIFY(waitFor([&] { return client.item("Image_Head")->property("ready").toBool(); }));

        // The gold changes while another page is up, so the More page has to take in the new
        // amount when it is shown again.
        QVERIFY(client.click("btn_main"));
        // The sum is 5000100000, above the 4294967295 that 32 bits can hold, so a narrower number
        // on the way would show up in the text.
        hall().accounts().addGold(id, 5'000'000'000);
        QVERIFY(waitFor([&] { return client.app().getGameUser().gold() > 100'000; }));
        QVERIFY(client.click("btn_more"));
        QCOMPARE(client.textOf("Text_Gold"), "5000100000");
    }

    void theProfileShortensTheNameAnewEachTime()
    {
        TestClient client(hall());
        const quint32 id = client.reachLobby();
        QVERIFY(client.click("btn_more"));
        // Eleven characters stay whole; from twelve on, the first eleven are kept and ".." is
        // added. The Chinese name shows that characters are counted and not bytes, and "<b>" that
        // markup is left as plain text.
        for (const auto &[name, shown] :
             {std::pair("Elevenchars", "Elevenchars"), std::pair("<b>Twelve</b", "<b>Twelve</.."),
              std::pair("一二三四五六七八九十百千", "一二三四五六七八九十百.."), std::pair("", "")}) {
            // The name changes while the profile is closed, so every opening must shorten it
            // afresh.
            client.app().getGameUser().update([&](Account &account) { account.name = name; });
            QVERIFY(client.click("Panel_User"));
            QCOMPARE(client.item("Panel_Name")->property("value"), shown);
            QCOMPARE(client.item("Panel_ID")->property("value"), QString::number(id));
            // Taken before the back key, which has to close the profile without the closing sound.
            const auto closings = client.audio().timesPlayed(Sound::Close);
            client.pressBack();
            QVERIFY(!client.sees("MyProfileLayer"));
            QCOMPARE(client.audio().timesPlayed(Sound::Close), closings);
        }
    }

    void theSwitchesHoldOverARestart()
    {
        TestClient client(hall());
        QVERIFY(openSettings(client));
        QVERIFY(client.click("music_switch"));
        QCOMPARE(client.audio().musicVolume, 0);
        QCOMPARE(client.audio().effectVolume, AudioManager::defaultVolume);

        client.restart();
        QVERIFY(openSettings(client));
        QVERIFY(!client.isChecked("music_switch") && client.isChecked("sound_switch"));
        // Music was off: the switch turns it on, and the two clicks on its panel turn it off and
        // on again. Sound gets one click and ends up off.
        QVERIFY(client.click("music_switch") && client.click("Panel_Music") && client.click("Panel_Music"));
        QVERIFY(client.click("Panel_Sound"));
        QVERIFY(client.isChecked("music_switch") && !client.isChecked("sound_switch"));

        client.restart();
        // Read from the audio module straight after the start, so the stored choices must hold
        // before any settings are opened.
        QCOMPARE(client.app().getAudioModule().getMusic(), 1);
        QCOMPARE(client.app().getAudioModule().getVolume(), 0);
    }

    void sharingSaysWhereTheLinkIs()
    {
        TestClient client(hall());
        QVERIFY(openSettings(client) && client.click("Panel_Share"));
        // The message may take a while, so time is moved on until it appears; by then the link
        // must be in the clipboard.
        QVERIFY(passUntil([&] { return client.reads("The link is copied"); }));
        QVERIFY(QGuiApplication::clipboard()->text().contains("banner.jpg"));
    }

    void theTermsSayThatTheyAreNotOpen()
    {
        TestClient client(hall());
        QVERIFY(openSettings(client));
        // Calls the handler directly instead of clicking an item of the layout.
        client.part<SettingPart>()->onTermsClick();
        QVERIFY(client.reads("Temporarily not opened") && client.sees("SettingLayer"));
    }

    void anotherLanguageLeadsToTheLogin()
    {
        TestClient client(hall());
        QVERIFY(openSettings(client));
        // Confirming without picking another language closes the choice and nothing more.
        QVERIFY(client.click("Panel_Lang") && client.click("Button_Enter"));
        QVERIFY(client.sees("SettingLayer") && !client.sees("LangChoiceLayer"));

        QVERIFY(client.click("Panel_Lang") && client.click("lang_1") && client.click("Button_Enter"));
        // A real change ends at the login, whose texts must already be in the new language.
        QCOMPARE(client.scene(), "LoginPart");
        QCOMPARE(client.app().texts().langType(), "in-2");
        QVERIFY(client.reads(client.app().texts().text("guest_login")));
    }

    void loggingOutAsksFirst()
    {
        TestClient client(hall());
        QVERIFY(openSettings(client));
        QVERIFY(client.click("logout_btn") && client.click("cancel_btn"));
        // After a cancel the account is still there; a uid of 0 below means that nobody is logged
        // in.
        QVERIFY(client.sees("SettingLayer") && client.app().getGameUser().uid() != 0);

        QVERIFY(client.click("logout_btn") && client.click("ok_btn"));
        QCOMPARE(client.scene(), "LoginPart");
        QVERIFY(!client.sees("SettingLayer") && client.app().getGameUser().uid() == 0);
    }

    void theTabsKeepClearOfAPhonesOwnBar()
    {
        TestClient client(hall());
        client.reachLobby();
        const auto top = [&] {
            return client.item("btn_more")->mapToItem(client.item("PlatformLobbyScene"), {0, 0}).y();
        };
        const qreal before = top();
        // Just the 40 may lift the tabs; the 60 must have no effect on them.
        client.app().stage().setInsets({0, 60, 0, 40});
        QCOMPARE(top(), before - 40);
    }

    void everyWordFits_data()
    {
        QTest::addColumn<QString>("language");
        QTest::addColumn<int>("height");
        QTest::addColumn<QString>("name");
        // The long names strain the layouts along with each language's own words, and one row does
        // so on a taller window.
        QTest::newRow("en") << "en" << 1280 << "Venkatanarasimha Rajuvaripetam";
        QTest::newRow("ta") << "in-1" << 1280 << "முத்துலட்சுமி சுப்பிரமணியன்";
        QTest::newRow("hi-tall") << "in-2" << 1600 << "वेंकटनरसिंह राजूवारीपेटा शर्मा";
    }
    void everyWordFits()
    {
        QFETCH(QString, language);
        QFETCH(int, height);
        QFETCH(QString, name);
        TestClient client(hall(), {.language = language, .windowSize = {720, height}});
        const quint32 id = client.reachLobby();
        // Set in the client's own account after the login, which would otherwise bring the hall's
        // shorter values.
        client.app().getGameUser().update([&](Account &account) {
            account.name = name;
            account.gold = 987'654'321;
        });
        // Gives the player a club, which the walk below opens as club_1, and must come before the
        // lobby is entered anew.
        hall().clubs().apply(*hall().clubs().found(id, {.name = "Friday"}), hall().accounts().createBot().id);
        client.app().enterLobby();

        // The order is a path: a button has to be on the screen that the previous step left
        // behind. "create_room_btn" needs the quick page that "btn_main" opens, and "back_btn"
        // returns to where the next button is.
        for (const auto &[button, layout] :
             {std::pair("btn_main", "LobbyQuickLayer"), std::pair("create_room_btn", "CreateRoomLayer"),
              std::pair("back_btn", "page_panel"), std::pair("btn_club", "LobbyClubLayer"),
              std::pair("club_1", "ClubHomeLayer"), std::pair("btn_notice", "ClubNoticeLayer"),
              std::pair("back_btn", "ClubHomeLayer"), std::pair("btn_menu", "ClubSettingLayer"),
              std::pair("back_btn", "ClubHomeLayer"), std::pair("back_btn", "page_panel"),
              std::pair("btn_more", "LobbyMoreLayer"), std::pair("Panel_User", "MyProfileLayer"),
              std::pair("back_btn", "page_panel"), std::pair("Panel_Setting", "SettingLayer")}) {
            QVERIFY(client.click(button));
            QCOMPARE(clipped(client.item(layout), client.item("PlatformLobbyScene")), QStringList());
            // The row's tag keeps the pictures of the languages apart.
            client.shot(QString("lobby-%1-%2").arg(layout, QTest::currentDataTag()));
            hall().notices().marquee(id, client.app().texts().text("advert_default"));
        }
    }
};

QTEST_MAIN(MorePageTest)
#include "MorePageTest.moc"
