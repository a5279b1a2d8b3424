/*
 * Drives the settings, share and rules panels of a game table through a PanelGuest, which clicks,
 * drags and reads what is on screen. Each test seats a new guest in a newly opened room before it
 * touches a panel. It then opens the panel through the table's panels or its menu, and checks the
 * screen together with the state behind it, such as volumes, the uid, the clipboard or the scroll
 * offset.
 */
#include "table/panels/PanelGuest.h"

#include "device/NativeBridge.h"
#include "device/audio/AudioManager.h"
#include "device/social/ChatApp.h"
#include "model/account/GameUser.h"
#include "model/setup/Deployment.h"
#include "support/RecordedAudio.h"
#include "table/dormant/dialogs/SettingsPart.h"
#include "table/dormant/dialogs/SharePart.h"
#include "table/panels/menu/TableMenuPart.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QSignalSpy>

class SettingsShareRulesTest : public AtTable {
    Q_OBJECT

    QList<QUrl> m_browsed;

    static double valueOf(PanelGuest &guest, const QString &slider)
    {
        return guest.item(slider)->property("value").toDouble();
    }

public slots:
    // Has to be a slot because the URL handler calls it by name. It notes the address instead of
    // starting a browser.
    void browse(const QUrl &url) { m_browsed << url; }

private slots:
    void theTableOpensTheSettingsWithoutTheAccountButton()
    {
        PanelGuest guest(hall(), "Asha");
        guest.app().getGameUser().update([](Account &account) { account.name = "Venkatanara"; });
        guest.enter(openRoom(guest.id));
        QVERIFY(guest.click("menu_btn"));
        guest.part<TableMenuPart>()->OnSettingButtonClick();
        // The eleven characters of the name are cut to eight and two dots.
        QCOMPARE(guest.textOf("playername"), "Venkatan..");
        QCOMPARE(guest.textOf("playerid"), QString::number(guest.id));
        QCOMPARE(guest.textOf("Version_number"), "Version:  1.0.0.56");
        QVERIFY(!guest.sees("change_btn") && !guest.sees("TableMenuNode"));
        // By way of the table menu the button starts out hidden, but the part can still show it on
        // request.
        guest.part<SettingsPart>()->ShowChangeAccount(true);
        QVERIFY(guest.sees("change_btn"));
        guest.shot("settings");

        // From here until the handler is unset, http addresses go to browse(). Both buttons lead
        // to the same page, hence the same address twice below.
        QDesktopServices::setUrlHandler("http", this, "browse");
        guest.part<SettingsPart>()->FuWuClick();
        guest.part<SettingsPart>()->YinSiClick();
        QDesktopServices::unsetUrlHandler("http");
        const QUrl terms(guest.app().deployment().web.webSite + "/mj/service_terms_and_privacy_policy.html");
        QCOMPARE(m_browsed, QList({terms, terms}));
        QVERIFY(guest.click("SettingsLayer/close_btn") && !guest.sees("SettingsLayer"));
    }

    void volumesActAtOnceAndOutlastARestart()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        // Mutes the effects alone: Slider_2 and sound_check follow them, while Slider_1 and
        // music_check keep to the music at its default volume.
        guest.app().getAudioModule().setVolume(0);
        guest.table().panels()->OnSettingButtonClick();
        QVERIFY(!guest.isChecked("sound_check") && guest.isChecked("music_check"));
        QCOMPARE(valueOf(guest, "Slider_2"), 0);
        QCOMPARE(valueOf(guest, "Slider_1"), AudioManager::defaultVolume);

        guest.audio().effects.clear();
        QVERIFY(guest.click("sound_check"));
        QCOMPARE(valueOf(guest, "Slider_2"), 1);
        QCOMPARE(guest.audio().timesPlayed(Sound::Click), 1);
        // Switching the sound on was heard as one click at full volume. Switching it off is
        // silent, so the count stays at 1.
        QVERIFY(guest.click("sound_check"));
        QCOMPARE(guest.audio().effectVolume, 0);
        QCOMPARE(guest.audio().timesPlayed(Sound::Click), 1);

        // The finger stays down until lift(), so the check in between shows that the music follows
        // the slider during the drag.
        guest.drag(guest.pointIn("Slider_1", 0.6, 0.5), guest.pointIn("Slider_1", 0, 0.5));
        QCOMPARE(guest.audio().musicVolume, 0);
        guest.lift();
        // Sliding to 0 leaves the box ticked. It therefore takes two clicks to reach full volume,
        // one to untick and one to tick.
        QVERIFY(guest.isChecked("music_check"));
        QVERIFY(guest.click("music_check") && !guest.isChecked("music_check"));
        QVERIFY(guest.click("music_check"));
        QCOMPARE(valueOf(guest, "Slider_1"), 1);

        guest.tap(guest.pointIn("Slider_2", 0.3, 0.5));
        const double effects = guest.audio().effectVolume;
        // The tap makes the effects audible again without ticking the box, so the box doesn't
        // simply mirror a volume above 0.
        QVERIFY(effects > 0.2 && effects < 0.35 && !guest.isChecked("sound_check"));
        guest.restart(); // with the dialog still open
        QCOMPARE(guest.audio().effectVolume, effects);
        QCOMPARE(guest.audio().musicVolume, 1);
    }

    void changingTheAccountAsksAndLogsOut()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        guest.table().panels()->open(PanelId::TableSettings);
        // Opened by its id, the panel offers this button at once. The second click on it also
        // needs the cancelled question to be gone and the settings still there.
        QVERIFY(guest.click("change_btn") && guest.click("cancel_btn_2") && guest.click("change_btn"));
        // Back takes away only the question on top; the settings stay and the guest remains logged
        // in.
        guest.pressBack();
        QVERIFY(guest.sees("SettingsLayer") && !guest.sees("TipsLayer"));
        QCOMPARE(guest.app().getGameUser().uid(), guest.id);

        QVERIFY(guest.click("change_btn") && guest.click("ok_btn_2"));
        pass(3s);
        QVERIFY(guest.sees("LoginScene/guest_btn") && !guest.sees("SettingsLayer") && !guest.sees("TipsLayer"));
        QCOMPARE(guest.app().getGameUser().uid(), 0);
    }

    void eachButtonSharesOnceAndCloses()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        ChatApp &chatApp = guest.app().bridge().chatApp();
        QSignalSpy shares(&chatApp, &ChatApp::shareCircleFriendSucess);
        // The last entry under 4032 that isn't empty wins: "Come along" replaces "Early", and the
        // empty one after it changes nothing.
        const ShareSheetData parameters{{{4032, "Early"},
                                         {4030, "https://a.example"},
                                         {4032, "Come along"},
                                         {4032, {}},
                                         {4031, "https://i.example"},
                                         {4033, "Unread"}}};
        const QList<std::pair<QString, QString>> ways{{"share_weixin", "ShareToWX"},
                                                      {"share_friends", "shareToWxCirleOfFriend"}};
        for (const auto &[button, tag] : ways) {
            shares.clear();
            // Both ways copy the same text, so without this the second round could pass on what
            // the first one left.
            QGuiApplication::clipboard()->clear();
            guest.table().panels()->open(PanelId::ShareSheet, parameters);
            // For ios the address under 4031 is given, while the copied text carries the one under
            // 4030.
            QCOMPARE(guest.part<SharePart>()->GetShareURL("ios"), "https://i.example");
            QVERIFY(guest.click(button) && !guest.sees("ShareLayer"));
            QCOMPARE(shares.size(), 1);
            QCOMPARE(chatApp.getShareType(), tag);
            QCOMPARE(QGuiApplication::clipboard()->text().simplified(), "Velkora Come along https://a.example");
        }

        // Without parameters the sheet falls back to a stock text and an empty address.
        guest.table().panels()->open(PanelId::ShareSheet);
        guest.shot("share");
        QCOMPARE(guest.part<SharePart>()->GetShareContent(), "I found a great card game today. Come and try it.");
        QCOMPARE(guest.part<SharePart>()->GetShareURL(), "");
        QVERIFY(guest.click("ShareLayer/close_btn") && !guest.sees("ShareLayer"));
        // Still the one share of the last round, since closing the sheet shares nothing.
        QCOMPARE(shares.size(), 1);
    }

    void theRulesScrollAndSpringBack()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        // The menu's button only brings up a message, so the panel is opened by its id below.
        QVERIFY(guest.click("menu_btn") && guest.click("lang_btn_game_rule"));
        QVERIFY(guest.box() == "Functions are not open" && !guest.isOpen(PanelId::Rules));
        guest.pressBack();

        guest.table().panels()->open(PanelId::Rules);
        guest.shot("rules");
        QVERIFY(guest.reads("Only 2-3-5 beats three of a kind."));
        const QQuickItem *scroll = guest.item("rule_scroll");
        const auto offset = [scroll] { return scroll->property("contentY").toReal(); };
        const auto rests = [scroll] { return !scroll->property("moving").toBool(); };
        // Pulling down at the top drags the content past its edge, which makes contentY negative.
        // It must be read before lift(), as the list then springs back to 0.
        guest.drag(guest.pointIn("rule_scroll", 0.5, 0.1), guest.pointIn("rule_scroll", 0.5, 0.9));
        QVERIFY(offset() < -20);
        guest.lift();
        QVERIFY(waitFor(rests));
        QCOMPARE(offset(), 0);

        guest.drag(guest.pointIn("rule_scroll", 0.5, 0.9), guest.pointIn("rule_scroll", 0.5, 0.1));
        guest.lift();
        QVERIFY(waitFor(rests));
        QVERIFY(offset() > 20);
        // Opening the panel again while it is still open returns it to the top.
        guest.table().panels()->open(PanelId::Rules);
        QCOMPARE(offset(), 0);
        QVERIFY(guest.click("HelpLayer/close_btn") && !guest.sees("HelpLayer"));
    }
};

QTEST_MAIN(SettingsShareRulesTest)
#include "SettingsShareRulesTest.moc"
