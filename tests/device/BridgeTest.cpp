#include "../support/TestDevice.h"
#include "../support/TinyWebServer.h"
#include "device/PhotoAlbum.h"
#include "device/audio/AudioManager.h"
#include "device/social/ChatApp.h"
#include "device/social/FacebookBridge.h"
#include "device/social/VoiceChat.h"
#include "model/WholeFile.h"
#include "model/account/Settings.h"
#include "model/setup/Deployment.h"
#include "model/texts/LangUtil.h"
#include "net/HttpManager.h"

#include <QClipboard>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

struct Fixture {
    explicit Fixture(StartOptions given = {}) : options(std::move(given))
    {
        options.dataFolder = folder.path();
        restart();
    }
    void restart() { device = makeTestDevice(options, settings); }

    QTemporaryDir folder;
    Settings settings{folder.path()};
    StartOptions options;
    Device device;
    QObject screen;
};

QString systemClipboard()
{
    return QGuiApplication::clipboard()->text();
}

} // namespace

class BridgeTest : public QObject {
    Q_OBJECT
private slots:
    void eachInstallKeepsAnIdOfItsOwn()
    {
        Fixture f;
        const QString id = f.device.bridge->getDeviceInfo().imei;
        f.restart();
        QCOMPARE(f.device.bridge->getDeviceInfo().imei, id);
        QVERIFY(Fixture().device.bridge->getDeviceInfo().imei != id);
        QCOMPARE(Fixture({.deviceId = "given"}).device.bridge->getDeviceInfo().imei, "given");
    }

    void thePositionFollowsItsFile()
    {
        QTemporaryDir folder;
        const QString file = folder.filePath("position");
        Fixture f({.position = '@' + file});
        NativeBridge &bridge = *f.device.bridge;
        QVERIFY(!bridge.isProvideGPSEnabled());

        QVERIFY(writeWholeFile(file, "28.5, -77.25\n"));
        Position fix;
        bridge.requestGPS(&f.screen, [&](Position position) { fix = position; });
        QTRY_COMPARE(fix.latitude, 28.5);
        QCOMPARE(bridge.getGPSLongitude(), -77.25);
        QVERIFY(bridge.isProvideGPSEnabled());

        for (const char *nonsense : {"28.5", "91,0", "1,181", "nan,1", "1,2,3", "north,east"}) {
            QVERIFY(writeWholeFile(file, nonsense));
            QVERIFY2(!bridge.getPosition().isKnown(), nonsense);
        }
    }

    void clearingTheClipboardSparesOtherPrograms()
    {
        Fixture f;
        f.device.bridge->copyToClipboard("123456");
        QCOMPARE(systemClipboard(), "123456");
        QGuiApplication::clipboard()->setText("a letter");
        QCOMPARE(f.device.bridge->getCopyFromClipboard(), "123456");
        f.device.bridge->copyToClipboard("");
        QCOMPARE(f.device.bridge->getCopyFromClipboard(), "");
        QCOMPARE(systemClipboard(), "a letter");
    }

    void turnsTheScreenOnlyWhenItChanges()
    {
        Fixture f;
        const QSignalSpy turns(f.device.bridge.get(), &NativeBridge::orientationChanged);
        for (Orientation orientation : {Orientation::Portrait, Orientation::Portrait, Orientation::Landscape})
            f.device.bridge->changeActivityOrientation(orientation);
        QCOMPARE(turns.size(), 2);
    }

    void bringsAPictureIntoTheAlbum()
    {
        Fixture f;
        TinyWebServer server;
        server.answers = {{"/good", TinyWebServer::reply("PIXELS")}, {"/bad", TinyWebServer::reply("no", 404)}};
        const Deployment deployment;
        HttpManager http(deployment);
        PhotoAlbum album(*f.device.bridge, http, f.folder.path());
        QMap<QString, bool> results;
        for (const QString path : {"/good", "/bad"})
            album.downloadImageToPhotos(
                server.url(path), &f.screen, [&, path](bool ok) { results[path] = ok; }, "../a");
        QTRY_COMPARE(results, (QMap<QString, bool>{{"/good", true}, {"/bad", false}}));
        QCOMPARE(readWholeFile(f.folder.filePath("a")), "PIXELS");
        QCOMPARE(readWholeFile(f.folder.filePath("album/a")), "PIXELS");
    }

    void nobodyNeedsToHearOfADownloadOrAPayment()
    {
        Fixture f;
        TinyWebServer server;
        server.answers = {{"/good", TinyWebServer::reply("PIXELS")}};
        const Deployment deployment;
        HttpManager http(deployment);
        PhotoAlbum album(*f.device.bridge, http, f.folder.path());
        f.device.bridge->payCall(0, "order", &f.screen, {});
        album.downloadFileToPath(server.url("/good"), f.folder.filePath("a"), &f.screen, {});
        album.downloadImageToPhotos(server.url("/good"), &f.screen, {}, "b");
        QTRY_COMPARE(readWholeFile(f.folder.filePath("a")), "PIXELS");
        QTRY_COMPARE(readWholeFile(f.folder.filePath("album/b")), "PIXELS");
    }

    void theSocialLoginEndsAsItIsTold_data()
    {
        QTest::addColumn<QString>("option");
        QTest::addColumn<SocialLogin::Result>("result");
        QTest::newRow("success") << "success" << SocialLogin::Result::Success;
        QTest::newRow("refuse") << "refuse" << SocialLogin::Result::Refused;
        QTest::newRow("cancel") << "cancel" << SocialLogin::Result::Cancelled;
    }
    void theSocialLoginEndsAsItIsTold()
    {
        QFETCH(QString, option);
        QFETCH(SocialLogin::Result, result);
        Fixture f({.social = option});
        QList<SocialLogin> logins;
        const auto record = [&](const SocialLogin &login) { logins.append(login); };
        f.device.social->login(std::make_unique<QObject>().get(), record); // a screen that closes at once
        f.device.social->login(&f.screen, record);
        QVERIFY(logins.isEmpty());
        QTRY_COMPARE(logins.size(), 1);
        QCOMPARE(logins[0].result, result);
        QCOMPARE(logins[0].token.isEmpty(), !logins[0].succeeded());
        QCOMPARE(logins[0].type == 0, logins[0].succeeded());
        QCOMPARE(f.device.social->getCurrentToken(), logins[0].token);
    }

    void sharesALinkHoweverTheLoginEnds_data() { theSocialLoginEndsAsItIsTold_data(); }
    void sharesALinkHoweverTheLoginEnds()
    {
        QFETCH(QString, option);
        Fixture f({.social = option});
        QGuiApplication::clipboard()->clear();
        const Deployment deployment{.web = {.socialShare = "http://share"}, .socialAppId = "42"};
        std::optional<ShareResult> result;
        FacebookBridge(*f.device.social, deployment)
            .shareByData(ShareType::Link, {"A&B", "Pin 1+2%41"}, &f.screen, [&](ShareResult end) { result = end; });
        QTRY_COMPARE(result, ShareResult::CopiedToClipboard);
        QCOMPARE(systemClipboard(), "A&B\nPin 1+2%41\nhttp://share/indexx.php?title=A%26B"
                                    "&description=Pin%201%2B2%2541&isFacebookBot=1&showAppid=42");
        QCOMPARE(f.device.social->getCurrentToken().isEmpty(), option != "success");
    }

    void anInvitationLogsInFirst()
    {
        Fixture f({.social = "success"});
        const Deployment deployment;
        std::optional<ShareResult> result;
        FacebookBridge(*f.device.social, deployment).gameInvite("Come", "and play", &f.screen, [&](ShareResult end) {
            result = end;
        });
        QTRY_COMPARE(result, ShareResult::CopiedToClipboard);
        QCOMPARE(systemClipboard(), "Come\nand play");
        QVERIFY(!f.device.social->getCurrentToken().isEmpty());
    }

    void aSocialShareLeavesItsTag()
    {
        Fixture f;
        const Deployment deployment;
        FacebookBridge bridge(*f.device.social, deployment);
        bridge.shareByData(ShareType::Message, {}, &f.screen, {}, "club");
        QCOMPARE(f.device.social->getShareTag(), "club");
        bridge.shareByData(ShareType::Link, {}, &f.screen, {});
        QCOMPARE(f.device.social->getShareTag(), "share");
    }

    void aDesktopClaimsNothingThatOnlyAPhoneHas()
    {
        Fixture f({.position = "28.5,77.25"});
        bool hasKeyboard = false;
        f.device.bridge->getkeyboardHeight(&f.screen, [&](int) { hasKeyboard = true; });
        QCoreApplication::processEvents();
        QVERIFY(!hasKeyboard && !f.device.bridge->isOpenGPS() && !f.device.social->isInstallMessenger());
    }

    void aChatShareHasDefaultsAndLeavesItsTag()
    {
        Fixture f;
        ChatApp &chat = f.device.bridge->chatApp();
        const QSignalSpy shared(&chat, &ChatApp::shareCircleFriendSucess);
        const LangUtil lang(Environment::Production);
        chat.ShareToWX(ChatApp::Kind::Text, {.title = "Mine"}, lang);
        QCOMPARE(systemClipboard(), "Mine\n" + lang.text("wx_one_friend"));
        QCOMPARE(chat.getShareType(), "ShareToWX");
        chat.shareImgToWx("picture.jpg", ChatApp::Target::Chat, "lobby");
        QCOMPARE(chat.getShareType(), "lobby");
        QVERIFY(QDir::isAbsolutePath(systemClipboard()) && systemClipboard().endsWith("/picture.jpg"));
        chat.ShareToWxByFile({}); // nothing to share, and so no success
        QCoreApplication::processEvents();
        QCOMPARE(shared.size(), 2);
    }

    void theScreenIsSavedBeforeItIsShared()
    {
        struct Phone : ChatApp {
            void saveGamePic(const QString &path) override { saved = path; }
            void send(const Share &given) override
            {
                if (given.content.file == saved)
                    share = given;
            }
            QString saved;
            std::optional<Share> share;
        } phone;
        const LangUtil lang(Environment::Production);
        phone.setShareType("earlier");
        phone.savePicAndShare({.text = "I won", .file = "win.jpg"}, lang, ChatApp::CircleRequest::GamePage);
        QVERIFY(phone.share);
        QCOMPARE(phone.share->kind, ChatApp::Kind::Picture);
        QCOMPARE(phone.share->target, ChatApp::Target::FriendsCircle);
        QCOMPARE(phone.share->request, ChatApp::CircleRequest::GamePage);
        QCOMPARE(phone.share->content.title, lang.text("game_title_yi_chang"));
        QCOMPARE(phone.share->content.text, "I won");
        QCOMPARE(phone.getShareType(), "earlier");
    }

    void theMicrophoneNeedsARoom()
    {
        Fixture f;
        VoiceChat &voice = f.device.bridge->voice();
        QSignalSpy joined(&voice, &VoiceChat::joinedRoom);
        QCOMPARE(voice.openMic(), 8193);
        QCOMPARE(voice.joinRoom("room"), 0);
        QVERIFY(joined.wait());
        QCOMPARE(voice.openMic(), 0);
        QCOMPARE(voice.quitRoom("room"), 0);
        QCOMPARE(voice.openSpeaker(), 8193);
    }

    void aVoiceMessagePausesTheGameAndOnlyTheLastIsDelivered()
    {
        Fixture f;
        AudioManager audio(f.settings, std::move(f.device.audio));
        audio.playMusic(Music::Table);
        QByteArrayList delivered;
        for (const char *name : {"first", "second"}) {
            QVERIFY(VoiceChat::saveFile(f.folder.filePath(name), name));
            f.device.bridge->voice().playRecordAudio(audio, f.folder.filePath(name), 60, &f.screen,
                                                     [&](const QByteArray &bytes) { delivered.append(bytes); });
        }
        QTRY_COMPARE(delivered, QByteArrayList{"second"});
        QVERIFY(!audio.isMusicPlaying());
        Clock::advance(60s);
        QVERIFY(audio.isMusicPlaying());
    }
};

QTEST_MAIN(BridgeTest)
#include "BridgeTest.moc"
