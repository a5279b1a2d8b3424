/*
 * Opens message boxes, toasts and the language chooser on a client and checks which callbacks run,
 * in what order, with which sound, and what is left on screen. Most tests open a box with show(),
 * let note() write callback names into a local list, then press a button or the back key and
 * compare the list. A box is closed by its answer unless it was opened to stay up or its callback
 * gave it a new message. Checks that depend on layout or on the hall use waitFor, and the toast
 * tests step time with pass().
 */
#include "AtLogin.h"
#include "model/Log.h"
#include "model/WholeFile.h"
#include "model/account/Settings.h"
#include "model/texts/LangUtil.h"
#include "screens/common/LBTipsPart.h"
#include "shell/Stage.h"
#include "support/RecordedAudio.h"

#include <QLoggingCategory>
#include <QQuickItem>
#include <QSignalSpy>

namespace {

// Gives null if the part that was opened is not an LBTipsPart. The tests use the result unchecked,
// so a wrong part would crash them rather than fail a comparison.
LBTipsPart *show(TestClient &client, const Tips &tips)
{
    return qobject_cast<LBTipsPart *>(client.app().showTips(tips));
}

std::function<void()> note(QStringList &calls, const QString &name)
{
    // The list is held by reference and has to live as long as the callback can run; the name is
    // copied, because the argument may be a temporary.
    return [&calls, name] { calls << name; };
}

} // namespace

class DialogsTest : public ScreenTest {
    Q_OBJECT

private slots:
    void aBoxHoldsTheKeysToo()
    {
        AtLogin client(hall());
        // With isCloseLayer false the box survives its own buttons, so all six rounds of Tab and
        // Space meet it. Otherwise the first press could close it and let later keys reach the
        // login screen.
        client.app().showTips({.info_txt = "Stop", .isCloseLayer = false});
        QSignalSpy clicks(&client.app(), &MyApp::clicked);
        for (int presses = 0; presses < 6; ++presses)
            client.type("\t ");
        // Without this the loop below would pass on an empty list, even if the keys pressed
        // nothing at all.
        QVERIFY(!clicks.isEmpty());
        for (const QVariantList &click : clicks)
            QCOMPARE(click.first(), "LBTipsLayer");
    }

    void theLogTellsWhatABoxSaidOnOneShortLine()
    {
        AtLogin client(hall());
        // Clears filter rules set earlier, which could keep the box's message out of the log.
        QLoggingCategory::setFilterRules({});
        Log::start(client.dataFolder());
        show(client, {.title_txt = "Sorry", .info_txt = "Closed\nforged line" + QString(5000, 'x')});
        const QByteArray log = readWholeFile(Log::filePath());
        Log::stop();
        // Looks for a backslash followed by the letter n: the line break has to be written
        // escaped, so that the words can't begin a log line of their own. The 5000 x have to be
        // cut to fewer than 1000.
        QVERIFY2(log.contains("\"Sorry\" \"Closed\\nforged line"), log);
        QVERIFY(log.count('x') < 1000);
    }

    void aSecondLineAndHeldScrollingLastForOneMessage()
    {
        AtLogin client(hall());
        const Tips tips{.info_txt = QString("line\n").repeated(40)};
        const auto scrolls = [&] { return client.item("info_scorll")->property("interactive").toBool(); };
        LBTipsPart *box = show(client, tips);
        // Scrolling is switched on only once the forty lines have been laid out and found too
        // tall, hence the wait here and after the last activate().
        QVERIFY(waitFor(scrolls));
        box->notScroll();
        QVERIFY(!scrolls());

        // The box is used again, not reopened. Each activate() has to reset what the message
        // before it left behind: here the scroll lock, later the second line.
        box->activate(Tips{.info_txt = "Short"});
        box->showTwoContent("Second", Qt::red);
        QVERIFY(waitFor([&] { return client.sees("second_line"); }));
        QCOMPARE(client.textOf("second_line"), "Second");
        QCOMPARE(client.item("second_line")->property("color").value<QColor>(), QColor(Qt::red));

        box->activate(tips);
        QVERIFY(waitFor(scrolls));
        QVERIFY(!client.reads("Second"));
    }

    void aFloodOfErrorsLeavesAFewShortBoxes()
    {
        TestClient client(hall());
        client.reachLobby();
        const int before = client.countParts();
        for (int count = 0; count < 50; ++count)
            hall().notices().error(hall::Notices::everybody, "x");
        hall().notices().error(hall::Notices::everybody, QString(300'000, '9'));
        // The notice of nines is sent last, so its box marks the end of the flood. Only then do
        // the part count and the cut from 300000 characters to longestNotice mean anything.
        QVERIFY(waitFor([&] { return client.box().startsWith('9'); }));
        QCOMPARE(client.box().size(), longestNotice);
        QVERIFY(client.countParts() < before + 10);
    }

    void aBoxRunsTheCallbacksOfItsAnswer_data()
    {
        // An empty press stands for the back key. OK with two buttons runs mid before left, and
        // Cancel and the back key both run right, even where no Cancel button is shown.
        QTest::addColumn<bool>("twoButtons");
        QTest::addColumn<QString>("press");
        QTest::addColumn<QStringList>("expected");
        QTest::addColumn<Sound>("sound");
        QTest::newRow("one, OK") << false << "ok_btn" << QStringList{"mid"} << Sound::Confirm;
        QTest::newRow("one, back") << false << "" << QStringList{"right"} << Sound::Close;
        QTest::newRow("two, OK") << true << "ok_btn" << QStringList{"mid", "left"} << Sound::Confirm;
        QTest::newRow("two, Cancel") << true << "cancel_btn" << QStringList{"right"} << Sound::Close;
        QTest::newRow("two, back") << true << "" << QStringList{"right"} << Sound::Close;
    }
    void aBoxRunsTheCallbacksOfItsAnswer()
    {
        QFETCH(bool, twoButtons);
        QFETCH(QString, press);
        QFETCH(QStringList, expected);
        QFETCH(Sound, sound);
        AtLogin client(hall());
        QStringList calls;
        // A left_click is what gives the box its second button: without one, OK stands alone and
        // cancel_btn has no text.
        show(client, {.info_txt = "Leave?",
                      .left_click = twoButtons ? note(calls, "left") : nullptr,
                      .right_click = note(calls, "right"),
                      .mid_click = note(calls, "mid")});
        QCOMPARE(client.textOf("ok_btn"), twoButtons ? "Yes" : "OK");
        QCOMPARE(client.textOf("cancel_btn"), twoButtons ? "No" : "");

        if (press.isEmpty())
            client.pressBack();
        else
            QVERIFY(client.click(press));
        QCOMPARE(calls, expected);
        QVERIFY(!client.sees("LBTipsLayer"));
        QCOMPARE(client.audio().timesPlayed(sound), 1);
    }

    void aBoxThatIsTheOnlyWayOnKeepsBackKeyAndTouches()
    {
        AtLogin client(hall());
        show(client, {.info_txt = "Stay", .disableBackEvent = true});
        client.pressBack();
        QCOMPARE(client.box(), "Stay");
        QVERIFY(!client.takesTouches());
    }

    void onlyABoxOpenedThatWayStaysUp()
    {
        AtLogin client(hall());
        QStringList calls;
        // The callback holds box by reference, since box gets its value only when show() returns.
        // That is early enough because the callback waits for a click.
        LBTipsPart *box = show(client, {.left_click = note(calls, "store"),
                                        .right_click = [&] { box->setCloseLayer(true); },
                                        .isCloseLayer = false});
        QVERIFY(client.click("ok_btn") && client.click("ok_btn"));
        QCOMPARE(calls.size(), 2);
        QCOMPARE(client.audio().timesPlayed(Sound::Confirm), 0);
        // The callback lifts the hold during this very click and the box still closes, so the flag
        // has to be read after the callback has run, not before.
        QVERIFY(client.click("cancel_btn"));
        QVERIFY(!client.sees("LBTipsLayer"));

        // Setting the flag on a box that was opened normally doesn't keep it up: the next OK
        // closes it.
        show(client, {})->setCloseLayer(false);
        QVERIFY(client.click("ok_btn"));
        QVERIFY(!client.sees("LBTipsLayer"));
    }

    void aNewMessageTakesThePlaceOfTheOldAlsoFromItsCallback()
    {
        AtLogin client(hall());
        LBTipsPart *box = show(client, {.info_txt = "First", .mid_click = [&] {
                                            // The new message arrives while the click on the old
                                            // one is still being handled. The box must not close
                                            // after this callback, or "Second" would vanish with
                                            // it; no second opening sound is played either.
                                            box->activate(Tips{.info_txt = "Second", .mid_btn_text = "Go"});
                                        }});
        QVERIFY(client.click("ok_btn"));
        QCOMPARE(client.textOf("info"), "Second");
        QCOMPARE(client.textOf("ok_btn"), "Go");
        QCOMPARE(client.audio().timesPlayed(Sound::DialogOpen), 1);
        QVERIFY(client.click("ok_btn"));
        QVERIFY(!client.sees("LBTipsLayer"));
    }

    void boxesGoWithTheirSceneAndRunNothing()
    {
        AtLogin client(hall());
        const int parts = client.countParts();
        QStringList calls;
        show(client, {.right_click = note(calls, "right"), .mid_click = note(calls, "mid")});
        // Starts the scenes anew from inside a click, which removes both this box and the one
        // beneath it. The lower box must go without running right or mid, and the part count has
        // to return to its starting value.
        show(client, {.mid_click = [&] { client.app().run(); }});
        QVERIFY(client.click("ok_btn"));
        QVERIFY(!client.sees("LBTipsLayer"));
        QCOMPARE(calls, QStringList());
        QCOMPARE(client.countParts(), parts);
    }

    void theUpdatePromptRemembersItsTick()
    {
        AtLogin client(hall());
        for (const bool tick : {false, true}) {
            LBTipsPart *box =
                show(client, {.info_txt = "The update has <font color=E3B341 bold=1>12M</font>.<break>Load it <b>now?",
                              .tipType = Tips::Type::UpdatePrompt,
                              .left_click = [&] { box->setGameUpTips(LOBBY_GAME_ID); }});
            QVERIFY(client.item("rich_info")->height() > 60);
            QVERIFY(!tick || client.click("checkbox_notTips"));
            client.shot("box-update");
            QVERIFY(client.click("ok_btn"));
            QCOMPARE(client.app().settings().value("526080_NOTUPTIPS").toBool(), tick);
        }
    }

    void everyMessageCanBeReadToItsEnd_data()
    {
        QTest::addColumn<QString>("language");
        QTest::addColumn<Tips::Type>("type");
        QTest::addColumn<int>("sentences");
        QTest::addColumn<bool>("scrolls");
        QTest::newRow("default") << "in-2" << Tips::Type::Default << 1 << false;
        QTest::newRow("short") << "en" << Tips::Type::Short << 1 << false;
        QTest::newRow("long") << "en" << Tips::Type::Default << 20 << true;
        QTest::newRow("tall") << "in-2" << Tips::Type::Tall << 20 << true;
    }
    void everyMessageCanBeReadToItsEnd()
    {
        QFETCH(QString, language);
        QFETCH(Tips::Type, type);
        QFETCH(int, sentences);
        QFETCH(bool, scrolls);
        AtLogin client(hall(), {.language = language});
        const QString sentence = client.app().texts().text("connection_failure") + ' ';
        // The empty left_click is there only to give the box the Cancel button that is pressed at
        // the end.
        show(client, {.info_txt = sentence.repeated(sentences), .tipType = type, .left_click = [] {}});
        client.shot(QString("box-") + QTest::currentDataTag());

        const QQuickItem *area = client.item("info_scorll");
        // Text taller than its area has to scroll and text that fits must not. One sentence fits,
        // while twenty overflow even the Tall box.
        QCOMPARE(client.item("info")->height() > area->height(), scrolls);
        QCOMPARE(area->property("interactive").toBool(), scrolls);
        QVERIFY(client.click("cancel_btn"));
        QVERIFY(!client.sees("LBTipsLayer"));
    }

    void aToastHoldsFadesAndGoes_data()
    {
        QTest::addColumn<ToastLength>("length");
        QTest::addColumn<int>("hold");
        QTest::addColumn<int>("fade");
        QTest::newRow("short") << ToastLength::LENGTH_SHORT << 1500 << 1000;
        QTest::newRow("long") << ToastLength::LENGTH_LONG << 2500 << 1000;
        QTest::newRow("quick") << ToastLength::LENGTH_QUICK << 1400 << 600;
        QTest::newRow("always") << ToastLength::LENGTH_ALWAYS << 5000 << 1000;
    }
    void aToastHoldsFadesAndGoes()
    {
        QFETCH(ToastLength, length);
        QFETCH(int, hold);
        QFETCH(int, fade);
        AtLogin client(hall());
        client.app().showToast("The one before");
        pass(1500ms); // it is fading

        client.app().showToast("Copied", {}, length);
        // One millisecond before the hold ends, the new toast has to be fully opaque, although it
        // replaced one that was half gone. Quick, for instance, holds to 1400 ms, is transparent
        // but present at 1999 and is gone at 2000.
        pass(Milliseconds(hold - 1));
        QCOMPARE(client.textOf("text_content"), "Copied");
        QCOMPARE(client.item("image_toast_frame")->opacity(), 1);
        pass(Milliseconds(fade));
        QVERIFY(waitFor([&] { return client.item("image_toast_frame")->opacity() == 0; }));
        pass(1ms);
        QVERIFY(!client.sees("ToastView"));
    }

    void aToastIsInNobodysWay()
    {
        AtLogin client(hall(), {.language = "in-2"});
        client.app().showToast(client.app().texts().text("connection_failure").repeated(2));
        client.shot("toast");
        const QQuickItem *frame = client.item("image_toast_frame");
        // Keeps the whole frame, even with a doubled message, within the upper 640 of the screen.
        QVERIFY(QRectF(0, 0, 720, 640).contains(QRectF(frame->position(), frame->size())));

        client.pressBack(); // the login screen asks whether to quit
        settle();
        client.shot("toast_over_dialog");
        // The same frame is measured again: with the dialog open it has to lie clear above the
        // panel, so that it covers none of the question.
        QVERIFY(frame->y() > 0 && frame->y() + frame->height() < client.app().stage().panelTop());
        QVERIFY(client.click("cancel_btn"));
        QVERIFY(client.sees("ToastView"));
        QVERIFY(client.takesTouches());
    }

    void theChooserOfTheSettingsLogsOutOnlyForAnotherLanguage()
    {
        AtLogin client(hall(), {.language = "in-2"});
        int scenes = 0;
        connect(&client.app(), &MyApp::sceneEntered, this, [&] { ++scenes; });
        const auto open = [&] { client.app().getCurrentPart()->openPart("LangChoicePart"); };

        open();
        client.shot("chooser-settings");
        // A choice that is closed without Button_Enter is dropped, so the next opening has lang_1
        // ticked again.
        QVERIFY(client.click("lang_0") && client.click("close_btn"));
        open();
        QVERIFY(client.isChecked("lang_1"));
        client.pressBack();
        QVERIFY(!client.sees("LangChoiceLayer"));
        open();
        QVERIFY(client.click("Button_Enter"));
        QVERIFY(!client.sees("LangChoiceLayer"));
        // Leaving by the close button, by the back key and by confirming the current language must
        // enter no scene. Only the confirmed change below enters one.
        QCOMPARE(scenes, 0);

        open();
        QVERIFY(client.click("lang_0") && client.click("Button_Enter"));
        QVERIFY(!client.sees("LangChoiceLayer"));
        QCOMPARE(scenes, 1);
        QCOMPARE(client.app().texts().langType(), "en");
    }
};

QTEST_MAIN(DialogsTest)
#include "DialogsTest.moc"
