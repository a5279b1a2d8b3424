/*
 * Checks the question about updates that a client puts to the hall during its launch, and what
 * follows from each answer: on to the login, an optional or a forced update from the store, or a
 * warning before a large download on mobile data. The hall's levers are told beforehand how to
 * answer the CHECK command, and the client's boxes, scenes and settings show how it took the
 * answer. The last tests call the helpers for package sizes, store addresses, version numbers and
 * game versions directly.
 */
#include "UpdateOffer.h"
#include "model/account/Settings.h"
#include "model/texts/LangUtil.h"
#include "model/update/GameVersionList.h"
#include "model/update/Version.h"
#include "screens/launch/UpdateMessages.h"

#include <QDesktopServices>
#include <QSignalSpy>

using namespace kyd_update_message_pb;
using namespace UpdateMessages;

namespace {

constexpr CommandId CHECK = 0x01100011;
constexpr CommandId ANSWER = 0x01100012;

// In these tests type 3 leads to a question that can be declined, while 0, 1 and 2 lead to a box
// that insists on the update.
GetCheckUpdateMsgRsp storeUpdate(int type, const std::string &address)
{
    GetCheckUpdateMsgRsp answer;
    answer.mutable_strong_update_tge()->set_isstrupdate(true);
    answer.mutable_strong_update_tge()->set_strongupdatetype(type);
    answer.mutable_strong_update_tge()->set_strupdate_android_url(address);
    return answer;
}

} // namespace

// Stands in for the system's browser: while it lives, QDesktopServices hands addresses with these
// schemes to open(), which notes them in the order of arrival. The handler is called by name
// through the meta-object system, so open() has to remain a slot.
class Browser : public QObject {
    Q_OBJECT
public:
    Browser()
    {
        for (const char *scheme : {"http", "https", "file"})
            QDesktopServices::setUrlHandler(scheme, this, "open");
    }
    // QDesktopServices keeps the registration for the whole process, so it has to be removed
    // before this object is gone.
    ~Browser() override
    {
        for (const char *scheme : {"http", "https", "file"})
            QDesktopServices::unsetUrlHandler(scheme);
    }
    QStringList opened;

public slots:
    void open(const QUrl &url) { opened << url.toString(); }
};

class UpdateCheckTest : public ScreenTest {
    Q_OBJECT

private slots:
    void withoutAnOfferTheLoginFollowsTheQuestion()
    {
        TestClient client(hall(), {.checkUpdates = true});
        // The stored user id is text, and the request below must carry it as the number 4711.
        client.app().settings().setValue("KEY_USER_ID", "4711");
        client.start();
        QVERIFY(client.reachesLogin());
        const auto request = hall().levers().last<GetCheckUpdateMsgReq>(CHECK);
        QCOMPARE(request.strong_update_src().platform_type(), 1);
        QCOMPARE(request.strong_update_src().strong_update_ver(), APP_VERSION);
        QCOMPARE(request.hot_update_src(0).user_id(), 4711);
        QCOMPARE(request.hot_update_src(0).game_id(), 526080);
        QCOMPARE(request.hot_update_src(0).channel_id(), 0x0D210000);
        // The answer had no login mode, so the switch stays off; the next test turns it on with
        // mode 2.
        QVERIFY(!client.app().switches().ISAPPSTORE);
    }

    void aRefusedOrUnansweredCheckCanBeTriedAgain()
    {
        GetCheckUpdateMsgRsp answer;
        answer.set_ret_code(5);
        hall().levers().answerWith(CHECK, ANSWER, answer);
        TestClient client(hall(), {.checkUpdates = true});
        client.start();
        QVERIFY(shows(client, "update_failed"));
        // The back key must not close this box: its button is still there to be tapped below.
        client.pressBack();

        // Now the hall stays silent, which after a while has to end in the same box as a refusal.
        hall().levers().ignore(CHECK);
        QVERIFY(client.click("ok_btn") && !client.sees("LBTipsLayer"));
        QVERIFY(shows(client, "update_failed"));

        answer.set_ret_code(0);
        answer.set_login_mode(2);
        hall().levers().answerWith(CHECK, ANSWER, answer);
        QVERIFY(client.click("ok_btn"));
        QVERIFY(client.reachesLogin());
        QVERIFY(client.app().switches().ISAPPSTORE);
    }

    void aNewConnectionRepeatsOnlyAnOpenQuestion()
    {
        hall().levers().ignore(CHECK);
        TestClient client(hall(), {.checkUpdates = true});
        client.start();
        QVERIFY(passUntil([&] { return hall().levers().count(CHECK) == 1; }));
        // The first question was ignored and remains open, so this answer is for its repetition.
        hall().levers().answerWith(CHECK, ANSWER, storeUpdate(3, ""));
        const QSignalSpy reconnected(&client.app(), &MyApp::socketCheckOk);
        for (int drops = 1; drops <= 2; ++drops) {
            hall().levers().closeConnections();
            QVERIFY(passUntil([&] { return reconnected.size() == drops; }));
            QVERIFY(shows(client, "update_new_version"));
            // The first drop finds the question open and sends it again, which makes two. At the
            // second drop it has been answered: the box stays, and the count must not rise.
            QCOMPARE(hall().levers().count(CHECK), 2);
        }
        // This update is optional, so the back key counts as declining and the login follows.
        client.pressBack();
        QCOMPARE(client.scene(), "LoginPart");
        QVERIFY(!client.sees("LBTipsLayer"));
    }

    // An empty third column means that nothing can be opened. An offered address is used if it is
    // a web address; one for phones or a local file gives way to the store page of the settings.
    void aForcedUpdateOpensTheStoreOrQuits_data()
    {
        QTest::addColumn<int>("type");
        QTest::addColumn<QString>("address");
        QTest::addColumn<QString>("opened");
        const QString offered = "https://store.example/velkora";
        const QString storePage = "http://127.0.0.1:9105/store"; // of the settings
        QTest::newRow("web address") << 1 << offered << offered;
        QTest::newRow("unknown type") << 2 << offered << offered;
        QTest::newRow("address for phones") << 1 << "market://details?id=velkora" << storePage;
        QTest::newRow("local file") << 0 << "file:///bin/sh" << storePage;
        QTest::newRow("no browser") << 1 << "market://details?id=velkora" << QString();
    }
    void aForcedUpdateOpensTheStoreOrQuits()
    {
        QFETCH(int, type);
        QFETCH(QString, address);
        QFETCH(QString, opened);
        const bool opens = !opened.isEmpty();
        const Browser browser;
        // Without the handler for http the store page cannot be opened, which is the case that
        // this row is about.
        if (!opens)
            QDesktopServices::unsetUrlHandler("http");
        hall().levers().answerWith(CHECK, ANSWER, storeUpdate(type, address.toStdString()));
        TestClient client(hall(), {.checkUpdates = true});
        const QSignalSpy ended(&client.app(), &MyApp::ended);
        client.start();
        QVERIFY(shows(client, "must_new_version"));

        // The box stays after a tap, so the player can come back and open the store again. Two
        // taps therefore give two addresses.
        QVERIFY(client.click("ok_btn") && client.click("ok_btn"));
        QCOMPARE(browser.opened, QStringList(opens ? 2 : 0, opened));
        // The flag is set when the store was really opened. Stored after a failure, it would have
        // the next start throw away the installed update for nothing.
        QCOMPARE(client.app().settings().value("STRONG_UPDATE_FLAG").toBool(), opens);
        QCOMPARE(client.reads(client.app().texts().text("load_failed")), !opens);

        // A forced update has no way past it: going back ends the app, and the login is never
        // entered.
        client.pressBack();
        QCOMPARE(ended.value(0), QVariantList{1});
        QCOMPARE(client.scene(), "UpdatePart");
    }

    void aLargeUpdateOnMobileDataAsksUntilToldNotTo()
    {
        UpdateOffer server;
        StartOptions options = server.options();
        const auto offer = [&](const QString &version, const QString &size) {
            // The version is also the content of the picture, so every offer brings a file that
            // differs from the one before.
            server.offer(version, {{"pictures/new.svg", version.toLatin1()}}, {{"packageSize", size}});
        };
        offer("2", "12M,12,5");
        // With the default network mode the same large package is installed without a question.
        TestClient atHome(server.hall(), options);
        atHome.start();
        QVERIFY(atHome.reachesLogin());

        options.netMode = 2;
        TestClient client(server.hall(), options);
        const auto asks = [&] { return client.comesTo([&] { return client.textOf("rich_info").contains("12M"); }); };
        const QSignalSpy ended(&client.app(), &MyApp::ended);
        client.start();
        QVERIFY(asks());
        client.shot("update-mobile");
        // Cancelling quits the app, and the ticked box must not be remembered then: step "3" below
        // has to ask again.
        QVERIFY(client.click("checkbox_notTips") && client.click("cancel_btn"));
        QCOMPARE(ended.value(0), QVariantList{1});
        // The one fetch was made by the first client; the one that was cancelled had not requested
        // anything yet.
        QCOMPARE(server.downloads("manifest"), 1);

        enum Answer { NotAsked, Yes, YesForGood };
        // A package of 3M lies below the limit of 5 and is not asked about. A plain yes holds for
        // one update, so "4" asks again, and the yes given there with the box ticked keeps "5"
        // silent.
        const std::tuple<QString, QString, Answer> steps[] = {{"2", "3M,3,5", NotAsked},
                                                              {"3", "12M,12,5", Yes},
                                                              {"4", "12M,12,5", YesForGood},
                                                              {"5", "12M,12,5", NotAsked}};
        for (const auto &[version, size, answer] : steps) {
            offer(version, size);
            client.restart();
            if (answer != NotAsked)
                QVERIFY(asks() && (answer == Yes || client.click("checkbox_notTips")) && client.click("ok_btn"));
            QVERIFY(client.reachesLogin());
            QCOMPARE(client.app().appVersion(), version);
        }
    }

    void sizesAreReadWhateverTheyHold()
    {
        // The parts are the text to show, the size and the limit, with empty parts skipped. A size
        // equal to the limit is not large (5 and 5), a limit that is missing or no number gives
        // way to a default (6 and 9 are large), and a size that is no number is not large. Angle
        // brackets are dropped, so the text cannot bring markup into the box.
        const std::tuple<const char *, const char *, bool> cases[] = {{"12M,12,5", "12M", true},
                                                                      {"5M,5,5", "5M", false},
                                                                      {"", "0M", false},
                                                                      {",6M,,6", "6M", true},
                                                                      {"big,much", "big", false},
                                                                      {"9M,9,nan", "9M", true},
                                                                      {"<img src='x'/>,1", "img src='x'/", false}};
        for (const auto &[given, text, isLarge] : cases) {
            QCOMPARE(PackageSize::read(given).text, text);
            QVERIFY2(PackageSize::read(given).isLarge == isLarge, given);
        }
    }

    void eachPlatformGoesToItsStore()
    {
        StrongUpdateCheck_TargetData offer;
        // On the desktop the Android address comes first, then the one for iOS, and then the page
        // that was handed in. A phone gets the address of its own store: Android receives an empty
        // string when iOS alone is offered.
        QCOMPARE(storeAddress(offer, Platform::Desktop, "page"), "page");
        offer.set_strupdate_ios_url("i");
        QCOMPARE(storeAddress(offer, Platform::Desktop, "page"), "i");
        QCOMPARE(storeAddress(offer, Platform::Android, "page"), "");
        offer.set_strupdate_android_url("a");
        QCOMPARE(storeAddress(offer, Platform::Desktop, "page"), "a");
        QCOMPARE(storeAddress(offer, Platform::Ios, "page"), "i");
    }

    void versionsAreComparedPieceByPiece()
    {
        const std::pair<const char *, const char *> newerAndOlder[] = {{"1.0.1.5", "1.0.0.20190710"},
                                                                       {"1.0.0.20190710", "1.0.0.20190604_r"},
                                                                       {"1.0.2.0", "1.0.1.1"},
                                                                       {"1.0.1.1", "1.0.1"},
                                                                       {"1.10", "1.9"},
                                                                       {"1.x.3", "1.7.2"},
                                                                       {"1.0.0.1", "0"}};
        for (const auto &[newer, older] : newerAndOlder)
            QVERIFY2(Version::isNewer(newer, older) && !Version::isNewer(older, newer), newer);
        // A suffix alone does not make a version newer, and an empty version is not newer than 0.
        QVERIFY(!Version::isNewer("1.2_r", "1.2") && !Version::isNewer("", "0"));
    }

    void theVersionsOfGamesAreKept()
    {
        const QTemporaryDir folder;
        Settings settings(folder.path());
        // Stored text that cannot be read must count as an empty list and be overwritten by the
        // first change.
        settings.setValue("game_version_list", "no JSON");
        GameVersionList list(settings);
        list.addToLocalGameVersionList(7, "1.0");
        list.addToLocalGameVersionList(8, "2.0");
        // Adding a game that is already listed replaces its version, so one entry is left for 7 at
        // the end.
        list.addToLocalGameVersionList(7, "1.1");
        list.removeFromLocalGameVersionList(8);
        QCOMPARE(list.getFromLocalGameVersionList(7), "1.1");
        QCOMPARE(list.getFromLocalGameVersionList(8), "");
        QCOMPARE(settings.value("game_version_list").toString(), R"({"7":"1.1"})");
    }
};

QTEST_MAIN(UpdateCheckTest)
#include "UpdateCheckTest.moc"
