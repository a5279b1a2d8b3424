/*
 * Checks the share cases twice: directly, against a chat app that only notes what it is asked to
 * send, and through the buttons of the test screen in a running client. The direct half compares
 * kind, target, request and content with a table, once for each of three image paths. The screen
 * half follows the tag shown after a press, the picture that is written shortly after the opening,
 * the clipboard and the change of the image path. The last two cases cover a screen closed early
 * and one that opens only at a table.
 */
#include "Tester.h"
#include "device/NativeBridge.h"
#include "model/texts/LangUtil.h"
#include "shell/PartConfig.h"
#include "support/RoomSteps.h"
#include "support/ScreenTest.h"
#include "tools/share/TestSharePart.h"

#include <QClipboard>

namespace {

/// Notes each share as "kind target request title|text|url|file", with T for its tag.
struct NotingChatApp : ChatApp {
    using ChatApp::ChatApp;
    void send(const Share &share) override
    {
        // The replacement acts on the joined content alone, not on the three numbers before it. A
        // tag used as title or text therefore becomes T, and the table needs no tag for each case.
        const auto &[title, text, url, file] = share.content;
        noted << QString("%1 %2 %3 ").arg(int(share.kind)).arg(int(share.target)).arg(int(share.request))
                     + QStringList{title, text, url, file}.join('|').replace(getShareType(), "T");
    }
    QStringList noted;
};

} // namespace

class ShareCasesTest : public ScreenTest {
    Q_OBJECT

private slots:
    void eachCaseReachesTheChatAppWithItsArguments()
    {
        // Must stand in the order of ShareTestCase::titles(). For example "2 0 1 |||FULL" is kind
        // 2, target 0, request 1 with empty title, text and url, so only a file goes out.
        const std::pair<QString, QString> cases[] = {
            {"ShareToWX_1", "1 0 1 T|T|host|IMAGE"},
            {"ShareToWX_2", "2 0 1 T|T|host|IMAGE"},
            {"shareImgToWx_1", "2 0 1 |||FULL"},
            {"shareImgToWx_2", "2 1 1 |||FULL"},
            {"shareWebPageToWx_1", "3 0 1 T|T|host|IMAGE"},
            {"shareWebPageToWx_2", "3 1 1 T|T|host|IMAGE"},
            {"shareToWxCirleOfFriend_1", "3 1 1 T|T|host|IMAGE"},
            {"shareToWxCirleOfFriend_2", "3 1 2 T|T|host|IMAGE"},
            {"shareToWxCirleOfFriend_3", "3 1 3 T|T|host|IMAGE"},
            {"ShareToWxByString_nil", "1 0 1 |T||"},
            {"ShareToWxByFile_nil", "4 0 1 |||IMAGE"},
            {"shareToWxCirleOfFriendWithImage_1", "3 1 1 T|T|host|IMAGE"},
            {"shareToWxCirleOfFriendWithImage_2", "3 1 2 T|T|host|IMAGE"},
            {"shareToWxCirleOfFriendWithImage_3", "3 1 3 T|T|host|IMAGE"},
            {"shareRedPacketToWxCirleOfFriend_nil", "3 1 1 T|T|host|IMAGE"},
        };
        NotingChatApp chat("/data");
        const LangUtil texts(Environment::Test);
        ShareTestCase shares(chat, texts, "host", "/data");
        for (int form = 0; form < 3; ++form, shares.changeImgPath()) {
            const QString image = shares.getImgPath();
            const QString full = form == 0 ? "/data/test_share.png" : image;
            int number = 0;
            // Taken by value because replace() below changes the text; the table has to keep IMAGE
            // and FULL for the next image path.
            for (auto [title, arguments] : cases) {
                QCOMPARE(ShareTestCase::titles()[number], title);
                // run() counts from 1 and titles() from 0, so the number goes up between the two
                // uses.
                QVERIFY(shares.run(++number));
                QCOMPARE(chat.noted.last(), arguments.replace("IMAGE", image).replace("FULL", full));
                QCOMPARE(chat.getShareType(), "ShareTestCase:" + title.section('_', 0, 0) + "()");
            }
        }
        // Three image paths times 15 cases. The loop looks only at the last note, so a case that
        // sent twice would show up only here.
        QCOMPARE(chat.noted.size(), 45);
    }

    void theScreenRunsTheCasesAndNamesTheirTags()
    {
        Tester tester(hall(), {.partToOpen = "TestSharePart"}); // he has pressed the back key, too
        ChatApp &chat = tester.app().bridge().chatApp();
        chat.ShareToWxByString("from elsewhere");
        QVERIFY(tester.click("Button_19") && tester.click("Button_20"));
        QCOMPARE(tester.textOf("result_text"), "Text Label ");
        for (int number = 1; number <= 18; ++number) {
            const QString button = QString("Button_%1").arg(number);
            const QString tag = "ShareTestCase:" + tester.textOf(button).section('_', 0, 0) + "()";
            QVERIFY(tester.click(button));
            QCOMPARE(tester.textOf("result_text"), number <= 15 ? "result: " + tag : QString("share_%1").arg(number));
        }
        QVERIFY(tester.app().getShareRedPacketState());

        const QString picture = tester.dataFolder() + "/test_share.png";
        // The picture is due 200 ms after the opening. The wait behind it asks for an image that
        // loads, since a file that merely exists may still be half written.
        pass(200ms);
        QVERIFY(waitFor([&] { return !QImage(picture).isNull(); }));
        QCOMPARE(tester.textOf("imgpath_text"), "test_share.png");
        QVERIFY(tester.click("Button_11"));
        // The clipboard has the full path although the screen shows only the bare file name at
        // this point.
        QCOMPARE(QGuiApplication::clipboard()->text(), picture);
        QVERIFY(tester.click("change_btn") && tester.click("Button_3"));
        tester.shot("share");
        const QString packaged = QGuiApplication::clipboard()->text();
        QVERIFY(packaged != picture && packaged == tester.textOf("imgpath_text") && !QImage(packaged).isNull());
        // The button goes round three forms: bare name, packaged picture, full path, and then the
        // bare name again.
        QVERIFY(tester.click("change_btn") && tester.textOf("imgpath_text") == picture);
        QVERIFY(tester.click("change_btn") && tester.textOf("imgpath_text") == "test_share.png");

        tester.pressBack();
        QVERIFY(tester.click("TestShareLayer/close_btn") && !tester.sees("TestShareLayer"));
        // Neither a late success signal nor a new entry into the lobby may bring the closed screen
        // back.
        emit chat.shareCircleFriendSucess();
        tester.app().enterLobby();
        QVERIFY(!tester.sees("TestShareLayer"));
    }

    void closedAtOnceItWritesNoPicture()
    {
        Tester tester(hall(), {});
        tester.app().getCurrentPart()->openPart("TestSharePart");
        // One millisecond short of the moment when the picture is written; the second that passes
        // after the closing would expose a timer that still runs.
        pass(199ms);
        QVERIFY(tester.click("TestShareLayer/close_btn"));
        pass(1s);
        QVERIFY(tester.sees("btn_more") && !QFile::exists(tester.dataFolder() + "/test_share.png"));
    }

    void aPartOfTheTableWaitsForTheTable()
    {
        // The part is asked for at the start but registered only afterwards, for the table, so it
        // can open only once the room is there.
        Tester tester(hall(), {.partToOpen = "OnlyAtTheTable"});
        tester.app().partConfig().addToSubGame<TestSharePart>("OnlyAtTheTable");
        QVERIFY(createRoom(tester, hall()));
        QVERIFY(tester.sees("TestShareLayer"));
    }
};

QTEST_MAIN(ShareCasesTest)
#include "ShareCasesTest.moc"
