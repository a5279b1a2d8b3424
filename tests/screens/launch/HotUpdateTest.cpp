/*
 * Runs clients against a local hall that also serves update files, and checks that new texts,
 * sounds, pictures and layouts are taken in, kept over restarts, and refused or fetched again when
 * something about them is wrong. An UpdateOffer writes a version for the hall to serve, and a
 * TestClient started with the offer's options finds it during its launch, so an offer has to stand
 * before the start or restart that is meant to see it. The results are read from the login screen,
 * the stored version and the server's download counts. Those counts belong to the server and go on
 * over restarts of the client.
 */
#include "UpdateOffer.h"
#include "device/audio/SoundFiles.h"
#include "model/WholeFile.h"
#include "model/account/Settings.h"
#include "model/texts/LangUtil.h"
#include "screens/launch/AssetsDelegate.h"
#include "shell/Stage.h"
#include "support/RecordedAudio.h"

#include <QDirIterator>
#include <QQuickItem>
#include <QSignalSpy>

namespace {

const QString texts = "texts/lobby.en.json"; // the last to be fetched
const QString sound = "sounds/effects/click.wav";
const QString picture = "pictures/emblem.svg";
const QString layout = "layouts/Launch/LaunchScreen.qml";

// The rectangle fills the whole view box, so wherever the picture is drawn, one sampled pixel is
// enough to recognise it.
QByteArray squareOf(const QByteArray &colour)
{
    return "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><rect width='9' height='9' fill='" + colour
           + "'/></svg>";
}

// The word is what tells one offer from another: newThings() looks for "Build", so an offer made
// with "Old" differs in the text file alone and does not count as new there. The sound is 2000
// equal bytes, which lets the failure rows find its size in the manifest and change its content by
// a plain replace.
UpdateOffer::Files changes(const QByteArray &word = "Build")
{
    return {
        {texts, R"({"version_text": ")" + word + R"( %s"})"},
        {sound, QByteArray(2000, 's')},
        {picture, squareOf("#ff00ff")},
        {"pictures/icons/more.svg", squareOf("#ffffff")},
        {layout, UpdateOffer::layoutWith("Launch/LaunchScreen", "Item { objectName: 'news' }")},
        {"layouts/Login/LoginScene.qml", UpdateOffer::layoutWith("Login/LoginScene", "Item { objectName: 'news' }")}};
}

/// How many of text, picture and layout are new on the login screen.
int newThings(TestClient &client)
{
    // The object named 'news' exists in the offered LoginScene.qml and not in the packaged one, so
    // finding it proves which layout was loaded.
    const bool newLayout = client.sees("LoginScene/news");
    const QImage screen = client.app().stage().grabWindow();
    const bool newPicture = screen.pixelColor(screen.width() / 2, screen.height() / 4) == QColor("#ff00ff");
    // The three bools add up as integers: 3 means that the whole update is in use, 0 that nothing
    // of it is. A number in between would mean a mixture of old and new.
    return newLayout + newPicture + client.app().texts().text("version_text").startsWith("Build");
}

// A version that was never stored reads as an empty string, which the tests use to see that no
// update has been completed.
QString storedVersion(TestClient &client)
{
    return client.app().settings().value("APP_VERSION").toString();
}

} // namespace

// Qt Test runs the private slots in the order of their declaration. A slot whose name ends in
// _data fills a table first, and the slot without that ending then runs once for each row.
class HotUpdateTest : public ScreenTest {
    Q_OBJECT

private slots:
    void textPictureSoundAndLayoutArriveAndStay()
    {
        UpdateOffer server;
        server.offer("1.0.1.5", changes());
        QTemporaryDir data;
        StartOptions options = server.options();
        // The folder is shared by the clients of all three rounds and declared outside the loop,
        // so what the first one installs is still there for the next.
        options.dataFolder = data.path();

        // The first round installs the update, the second checks again and finds itself up to
        // date, and the third does not check at all. The manifest count stays at 1 throughout, so
        // the later rounds show what was stored and not a second download.
        for (const bool checks : {true, true, false}) {
            options.checkUpdates = checks;
            TestClient client(server.hall(), options);
            client.start();
            QVERIFY(client.reachesLogin());
            QCOMPARE(newThings(client), 3);
            QCOMPARE(storedVersion(client), "1.0.1.5");
            QCOMPARE(server.downloads("manifest"), 1);

            client.reachLobby();
            QVERIFY(client.click("btn_more"));
            // The updated text is "Build %s", and the version in use takes the place of %s.
            QCOMPARE(client.textOf("Text_Version"), "Build 1.0.1.5");
            // The last effect with "click" in its path is the one that the tap on btn_more has
            // just played. Comparing the bytes shows that the path leads to the downloaded sound.
            QCOMPARE(readWholeFile(SoundFiles::path(client.audio().effects.filter("click").last())), changes()[sound]);
            // The offered text file holds version_text alone, so this text must still come from
            // the package: an update adds to the texts and does not replace the whole set.
            QCOMPARE(client.app().texts().text("try_again"), "Try again");
            client.app().logoutAccount();

            // This client lives in the same process while the updated one is still there. Seeing 0
            // new things proves that replaced files belong to one client and do not leak through
            // state shared by the process.
            TestClient neighbour(server.hall());
            neighbour.start();
            QVERIFY(neighbour.reachesLogin());
            QCOMPARE(newThings(neighbour), 0);
        }
    }

    // Offers each packaged layout as an update, nearly all of them unchanged, to show that
    // replacing any of them still gives a client that works as far as the lobby.
    void everyLayoutCanBeReplaced()
    {
        UpdateOffer server;
        TestClient client(server.hall(), server.options());
        UpdateOffer::Files files;
        for (QDirIterator all(":/qt/qml/Velkora", {"*.qml"}, QDir::Files, QDirIterator::Subdirectories);
             all.hasNext();) {
            // The last two parts of the path name the layout: a file ending in /Ui/Theme.qml is
            // offered as layouts/Ui/Theme.qml.
            const QString file = all.next();
            files["layouts/" + file.section('/', -2)] = readWholeFile(file);
        }
        // The new colour is looked for in LBTipsLayer/info, so it shows that a replaced layout
        // also reaches the other layouts that use it.
        files["layouts/Ui/Theme.qml"].replace("#F4EEDC", "#123456");
        // The news is declared as an inline component here, so that this form too is shown to work
        // in a replaced file.
        files["layouts/Common/LBTipsLayer.qml"] =
            UpdateOffer::layoutWith("Common/LBTipsLayer", "component News: Item { objectName: 'news' } \n News { }");
        server.offer("2", files, {{"store", "optional"}}); // so that the old box has been shown in this process

        client.start();
        // Nothing restarts the client between the rounds. Cancelling the first box lets the update
        // be installed, after which the question comes again, and in run 1 both the box and its
        // colour must be the new ones.
        for (int run = 0; run < 2; ++run) {
            QVERIFY(shows(client, "update_new_version"));
            QCOMPARE(client.sees("LBTipsLayer/news"), run == 1);
            QCOMPARE(client.item("LBTipsLayer/info")->property("color") == QColor("#123456"), run == 1);
            QVERIFY(client.click("cancel_btn"));
        }
        client.reachLobby();
        QVERIFY(client.click("btn_more"));
    }

    void aDownloadCutShortLeavesAllOldAndGoesOnWhereItWas()
    {
        UpdateOffer server;
        server.offer("1.0.1", changes());
        // The texts are fetched last, so leaving this one request unanswered stops the download
        // with the other files already stored.
        server.hall().webLevers().ignore("/update/" + texts);
        TestClient client(server.hall(), server.options());
        client.start();
        for (int attempt = 1; attempt <= 2; ++attempt) {
            QVERIFY(passUntil([&] { return client.sees("update_info"); }));
            // The request is counted although it gets no answer, so each start of the client adds
            // one.
            QVERIFY(waitFor([&] { return server.downloads(texts) == attempt; }));
            // The missing text file has a few dozen bytes while the sound alone has 2000, so the
            // progress stands just short of the end.
            QCOMPARE(client.textOf("update_info"), "99%");
            client.shot("update-progress");
            // A tap on the background starts a new try after a failure, but during a running
            // download it must do nothing. A second try would show as one more fetch of the
            // manifest.
            QVERIFY(client.click("bg"));
            QCOMPARE(server.downloads("manifest"), attempt);
            // The second attempt is left hanging, because the steps after the loop need a download
            // that is still under way.
            if (attempt == 2)
                break;
            client.restart();
            // With one file missing nothing may be in use yet: neither the new layouts nor the new
            // version number.
            QVERIFY(!client.sees("news") && storedVersion(client).isEmpty());
        }

        const QSignalSpy reconnected(&client.app(), &MyApp::socketCheckOk);
        // Losing the hall in the middle of the download must not end the update or begin it anew.
        // The client connects again, and the request without an answer still leads to its own
        // error.
        server.hall().levers().closeConnections();
        QVERIFY(passUntil([&] { return reconnected.size() == 1; }));
        QVERIFY(passUntil([&] { return client.reads(client.app().texts().text("update_error_04")); }));
        client.shot("update-failed");
        server.hall().webLevers().release("/update/" + texts);
        QVERIFY(client.click("retry_btn"));
        QVERIFY(client.reachesLogin());
        QCOMPARE(newThings(client), 3);
        // Two starts and a retry needed the sound once, so files that are already complete are
        // kept and not fetched again.
        QCOMPARE(server.downloads(sound), 1);
    }

    void theNextUpdateFetchesOnlyWhatChangedAndAnOlderOneIsNotTaken()
    {
        UpdateOffer server;
        server.offer("1.0.9", changes("Old"));
        TestClient client(server.hall(), server.options());
        client.start();
        QVERIFY(client.reachesLogin());
        // Kept for the last part of this test, where this properly signed but older manifest is
        // served again.
        const QByteArray olderManifest = readWholeFile(server.served("manifest"));

        client.app().settings().remove("APP_VERSION"); // as if it had been killed right after installing
        client.restart();
        QVERIFY(client.reachesLogin());
        // The installed files are recognised without the stored version, so the manifest is not
        // fetched a second time.
        QCOMPARE(server.downloads("manifest"), 1);

        // The last piece must be compared as a number: 10 is above 9, whereas a comparison as text
        // would put "1.0.10" before "1.0.9" and skip this update.
        server.offer("1.0.10", changes());
        client.restart();
        QVERIFY(client.reachesLogin());
        // The word in the texts went from "Old" to "Build", so they are fetched a second time. The
        // sound is the same in both versions and is taken over from the earlier one, whose folder
        // is then removed.
        QCOMPARE(server.downloads(texts), 2);
        QCOMPARE(server.downloads(sound), 1);
        QVERIFY(!QDir(client.dataFolder() + "/UpdateAssets/1.0.9").exists());

        server.offer("3", changes("Old"));
        // The hall now announces version 3, but the manifest it serves is the one of 1.0.9 with
        // its valid signature. The signature alone must not be enough: the client has to stay at
        // 1.0.10.
        QVERIFY(writeWholeFile(server.served("manifest"), olderManifest));
        client.restart();
        QVERIFY(client.reachesLogin());
        QCOMPARE(newThings(client), 3);
        QCOMPARE(storedVersion(client), "1.0.10");
    }

    // Each row holds the text key of the expected message and a function that spoils a good offer.
    // In these rows update_error_03 stands for a manifest that is refused, update_error_04 for a
    // file that is, and 05 and 02 for a manifest that is missing or answered with a server error.
    void aFailureSaysSoAndATapTriesAgain_data()
    {
        using Spoil = std::function<void(UpdateOffer &)>;
        QTest::addColumn<QString>("message");
        QTest::addColumn<Spoil>("spoil");
        const auto row = [](const char *name, const char *message, const Spoil &spoil) {
            QTest::newRow(name) << message << spoil;
        };
        // Changes a served file without signing anything again, so the file no longer agrees with
        // the signature or with what the manifest says of it.
        const auto edited = [](const QString &file, const QByteArray &from, const QByteArray &to) {
            return [=](UpdateOffer &server) {
                writeWholeFile(server.served(file), readWholeFile(server.served(file)).replace(from, to));
            };
        };
        // Takes the second line of the manifest, changes it and has it signed again. The signature
        // is then valid, and the client must refuse the manifest for what it says.
        const auto signedWith = [](const QByteArray &from, const QByteArray &to) {
            return [=](UpdateOffer &server) {
                server.signManifest(readWholeFile(server.served("manifest")).split('\n')[1].replace(from, to));
            };
        };
        // Makes a correct and signed offer of a single file, so the content or the path of that
        // file is the only thing left to refuse.
        const auto offering = [](const QString &path, const QByteArray &content) {
            return [=](UpdateOffer &server) { server.offer("1.0.1", {{path, content}}); };
        };
        row("no manifest", "update_error_05", [](UpdateOffer &server) { QFile::remove(server.served("manifest")); });
        row("server error", "update_error_02",
            [](UpdateOffer &server) { server.hall().webLevers().failWithStatus("/update/manifest", 500); });
        row("changed manifest", "update_error_03", edited("manifest", "1.0.1", "1.0.2"));
        // Version and files are the same as in the good offer; what differs is who signed them.
        row("another key", "update_error_03", [](UpdateOffer &server) {
            UpdateOffer stranger;
            stranger.offer("1.0.1", changes());
            writeWholeFile(server.served("manifest"), readWholeFile(stranger.served("manifest")));
        });
        row("another package", "update_error_03", signedWith(APP_VERSION, "0.9"));
        // The version becomes the name of a folder below UpdateAssets, so one with "/.." in it
        // would lead out of there.
        row("version leaves the folder", "update_error_03", signedWith("1.0.1", "2./../.."));
        // Below UpdateAssets/1.0.1 the path sounds/../../../click.wav climbs three levels and
        // would end in the data folder itself.
        row("path leaves the folder", "update_error_03", signedWith("sounds/effects", "sounds/../../.."));
        // The offers use the folders texts, sounds, pictures and layouts, and a path that begins
        // with another one is refused.
        row("a fifth folder", "update_error_03", signedWith("sounds/", "settings/"));
        row("file too large", "update_error_03", signedWith(":2000", ":9000000"));
        row("unknown layout", "update_error_03", offering("layouts/Launch/Other.qml", "import QtQuick\nItem {}"));
        // Every byte is doubled, so the file has 4000 bytes where the manifest says 2000.
        row("longer file", "update_error_04", edited(sound, "s", "ss"));
        // The length stays at 2000, so the size cannot give this change away and the content
        // itself has to be checked.
        row("changed file", "update_error_04", edited(sound, "s", "t"));
        row("broken layout", "update_error_04", offering(layout, "import QtQuick\nItem {"));
        // This file is valid on its own. It fails when the layouts that use Ground are built with
        // it, so checking each file alone would let it through.
        row("control that breaks its users", "update_error_04",
            offering("layouts/Ui/Ground.qml", "import QtQuick\nItem {}"));
    }
    void aFailureSaysSoAndATapTriesAgain()
    {
        QFETCH(QString, message);
        QFETCH(std::function<void(UpdateOffer &)>, spoil);
        UpdateOffer server;
        server.offer("1.0.1", changes());
        // The good offer has to be written first, because most of these functions edit files that
        // it has put there.
        spoil(server);
        TestClient client(server.hall(), server.options());
        client.start();
        QVERIFY(shows(client, message));
        QVERIFY(!client.sees("update_info"));
        // A refused update must not leave its manifest behind, or the next start would find it in
        // the data folder.
        QVERIFY(!QFile::exists(client.dataFolder() + "/UpdateAssets/manifest"));

        server.offer("1.0.1", changes());
        // Lifts the server error of that one row, where a new offer would not be enough. The tap
        // below must then succeed without a restart.
        server.hall().webLevers().release("/update/manifest");
        QVERIFY(client.click("bg"));
        QVERIFY(client.reachesLogin());
        QCOMPARE(newThings(client), 3);
    }

    // Each row fills either damagedFile or changedSetting. After damage to a stored file the
    // intact ones are used again, so the sound is fetched once in all; the two settings cause
    // everything to be thrown away, so it is fetched twice.
    void anUpdateThatIsDamagedOrWipedComesAgain_data()
    {
        QTest::addColumn<QString>("damagedFile");
        QTest::addColumn<QString>("changedSetting");
        QTest::addColumn<int>("soundDownloads");
        QTest::newRow("file") << "1.0.1/" + picture << "" << 1;
        QTest::newRow("manifest") << "manifest"
                                  << "" << 1;
        QTest::newRow("store update") << ""
                                      << "STRONG_UPDATE_FLAG" << 2;
        QTest::newRow("new package") << ""
                                     << "local_hotupdate_ver_526080" << 2;
    }
    void anUpdateThatIsDamagedOrWipedComesAgain()
    {
        QFETCH(QString, damagedFile);
        QFETCH(QString, changedSetting);
        UpdateOffer server;
        server.offer("1.0.1", changes());
        TestClient client(server.hall(), server.options());
        client.start();
        QVERIFY(client.reachesLogin());

        const QString file = client.dataFolder() + "/UpdateAssets/" + damagedFile;
        // One added space is enough: the file must no longer count as the one that was installed.
        if (changedSetting.isEmpty())
            QVERIFY(writeWholeFile(file, readWholeFile(file) + ' '));
        else
            client.app().settings().setValue(changedSetting, true);
        client.restart();
        // Looked at before the new download can finish: the client has to start with the layouts
        // and the version of its package, not with a damaged update.
        QVERIFY(!client.sees("news"));
        QCOMPARE(client.app().appVersion(), APP_VERSION);

        QVERIFY(client.reachesLogin());
        QCOMPARE(newThings(client), 3);
        // QTEST compares with the column of that name in the current row, so it needs no QFETCH.
        QTEST(server.downloads(sound), "soundDownloads");
    }

    void aScreenThatCannotBeBuiltDoesNotLockThePlayerOut_data()
    {
        QTest::addColumn<QString>("broken");
        QTest::newRow("launch") << layout;
        QTest::newRow("update") << "layouts/Launch/UpdateScene.qml";
        QTest::newRow("login") << "layouts/Login/LoginScene.qml";
    }
    void aScreenThatCannotBeBuiltDoesNotLockThePlayerOut()
    {
        QFETCH(QString, broken);
        UpdateOffer server;
        // The file can be loaded but has nothing of what the screen consists of, so the trouble
        // shows when the screen is to be used. The client must then fall back to the layouts of
        // its package.
        server.offer("1.0.1", {{broken, "import QtQuick\nItem { property var part }"}});
        TestClient client(server.hall(), server.options());
        client.start();
        QVERIFY(client.reachesLogin());
        QCOMPARE(client.app().appVersion(), APP_VERSION);

        // Falling back must not shut out later updates, so a good version has to get in
        // afterwards.
        server.offer("1.0.2", changes());
        client.restart();
        QVERIFY(client.reachesLogin());
        QCOMPARE(newThings(client), 3);
    }

    void withoutAKeyNoUpdateIsTaken()
    {
        UpdateOffer server;
        server.offer("1.0.1", changes());
        // Checking is switched on but no update key is given, and so not even the manifest is
        // requested.
        TestClient client(server.hall(), {.checkUpdates = true});
        client.start();
        QVERIFY(client.reachesLogin());
        QCOMPARE(server.downloads("manifest"), 0);
    }

    void aMereCheckFetchesNoFile()
    {
        UpdateOffer server;
        server.offer("1.0.1", changes());
        TestClient client(server.hall(), server.options());
        AssetsDelegate delegate(client.app());
        QList<int> heard;
        // The same name is set up twice with a listener each time, yet one event is expected
        // below: setting up again must not make events arrive double.
        for (int time = 0; time < 2; ++time)
            delegate.reInitServiceConfig("version/1", this, [&](const AssetsEvent &event) { heard << event.code; });
        delegate.manager("version/1")->setBaseUrl(server.hall().webAddress("/update/"));
        // No manager was set up under this name, so the call must pass without an event.
        delegate.updateFile("version/2");
        delegate.checkUpdate("version/1");
        QVERIFY(client.awaitWebReplies());
        // Code 3 is what a check reports when the server has something new. It is the single
        // event, and no file follows it.
        QCOMPARE(heard, QList<int>{3});
        QCOMPARE(server.downloads(layout), 0);
    }

    void theHallServesNothingButTheUpdate()
    {
        UpdateOffer server;
        server.offer("1.0.1", changes());
        // The file really exists two levels above the served folder, so a 404 below means that the
        // request was refused and not that nothing was there.
        QVERIFY(writeWholeFile(server.served("../../private.pem"), "key"));
        for (const QByteArray path : {"manifest", "offer.json", "texts/../../../private.pem"}) {
            // The request is written by hand so that its "../" parts reach the hall as they stand,
            // since an HTTP library may resolve them before sending.
            QTcpSocket socket;
            socket.connectToHost("127.0.0.1", server.hall().webPort());
            socket.write("GET /update/" + path + " HTTP/1.1\r\n\r\n");
            QVERIFY(waitFor([&] { return socket.canReadLine(); }));
            // The first line reads like "HTTP/1.1 404 Not Found", so the second word is the
            // status.
            QCOMPARE(socket.readLine().split(' ')[1], path == "manifest" ? "200" : "404");
        }
    }
};

QTEST_MAIN(HotUpdateTest)
#include "HotUpdateTest.moc"
