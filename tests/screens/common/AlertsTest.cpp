/*
 * Drives test clients through a guide step, the alert dialog and the stack of scrolling toasts,
 * and checks words, sounds, touches and callbacks. Alerted and Stacked start at the login screen,
 * whose own button shows whether touches get through an overlay. The tests step time with pass()
 * and look just before a limit and at it, so the sum of the steps since opening matters. Opacity
 * and positions that settle by animation are polled with QTRY instead.
 */
#include "AtLogin.h"
#include "shell/Stage.h"
#include "support/RecordedAudio.h"

namespace {

struct Alerted : AtLogin {
    using AtLogin::AtLogin;

    void open(int kind, std::optional<Milliseconds> showtime = {}, const QString &words = "The hall closes at ten.")
    {
        // The returned callback copies its answer but keeps a pointer to the client. It looks for
        // the dialog only when it runs, so the suffix tells whether the answer came before or
        // after closing.
        const auto note = [this](const QString &answer) {
            return [=, this] { heard << answer + (sees("AlertDialogView") ? " while open" : " when closed"); };
        };
        app().getCurrentPart()->openPart("AlertDialogPart",
                                         Alert{kind, "Notice", words, note("ok"), note("cancel"), showtime});
    }

    QStringList heard;
};

struct Stacked : AtLogin {
    using AtLogin::AtLogin;

    // Called anew for each toast, yet three adds fill three slots of one stack, so addPart has to
    // hand back the stack that is already open.
    PartBase *stack() { return app().getCurrentPart()->addPart("ScrollToastPart"); }
    void add(const ScrollToast &toast) { stack()->activate(toast); }
    /// The words in the three slots, the newest first.
    QString rows()
    {
        return textOf("toast_0/Text_tips") + '|' + textOf("toast_1/Text_tips") + '|' + textOf("toast_2/Text_tips");
    }
    qreal middleOf(const QString &row) { return item(row)->y() + item(row)->height() / 2; }
};

} // namespace

class AlertsTest : public ScreenTest {
    Q_OBJECT

private slots:
    void aGuideStepEndsWithItsReward()
    {
        AtLogin client(hall());
        client.app().getCurrentPart()->openPart("GuidePart",
                                                GuideData{.isMask = true, .clipNode = "guest_btn", .reward = 5000});
        QVERIFY(client.click("guest_btn"));
        pass(10ms);
        QVERIFY(client.textOf("GuideRewardLayer/text_coin").contains("5000"));
        QVERIFY(client.click("GuideRewardLayer/ok_btn") && client.takesTouches());
    }

    void eachKindHasItsButtonsAndBackRunsNothing()
    {
        Alerted client(hall());
        for (const int kind : {1, 2, 3}) {
            client.open(kind, 3s, QString("The hall closes at ten. ").repeated(kind == 2 ? 40 : 1));
            QVERIFY(client.reads("Notice") && client.reads("closes at ten"));
            QCOMPARE(client.sees("button_ok"), kind >= 2);
            QCOMPARE(client.sees("button_calcle"), kind == 3);
            // The client is kept through the loop, so the sounds add up: the third alert, of kind
            // 3, brings the count to 3.
            QCOMPARE(client.audio().timesPlayed(Sound::DialogOpen), kind);
            QVERIFY(!client.takesTouches());
            client.shot(QString("alert-%1").arg(kind));

            const QStringList played = client.audio().effects;
            client.pressBack();
            QVERIFY(!client.sees("AlertDialogView"));
            // Outlasts the 3 s showtime, so the empty list also proves that the back key stopped
            // the timer.
            pass(4s);
            QCOMPARE(client.heard, QStringList());
            QCOMPARE(client.audio().effects, played);
        }
    }

    void aButtonAnswersOnceAndEndsTheTimedClose()
    {
        Alerted client(hall());
        client.open(Alert::OkAndCancel, 3s);
        QVERIFY(client.click("button_calcle"));
        client.open(Alert::OkAndCancel, 3s);
        pass(3100ms);
        QVERIFY(client.click("button_ok")); // while it fades
        pass(4s);
        // The first alert's timer would have added "ok when closed" at 3000 ms, so the list also
        // shows that Cancel ended it. The second answer comes from the click at 3100 ms.
        QCOMPARE(client.heard, QStringList({"cancel while open", "ok while open"}));
        QCOMPARE(client.audio().timesPlayed(Sound::Close), 1);
        QCOMPARE(client.audio().timesPlayed(Sound::Confirm), 1);
        QVERIFY(!client.sees("AlertDialogView"));
    }

    void theTimedCloseFadesClosesAndThenRunsOk()
    {
        Alerted client(hall());
        client.open(Alert::TextOnly, 3s);
        pass(2999ms);
        QCOMPARE(client.item("AlertDialogView")->opacity(), 1);
        pass(250ms);
        QTRY_COMPARE(client.item("AlertDialogView")->opacity(), 0);
        QCOMPARE(client.heard, QStringList());
        // The fade starts at 3000 ms. At 2999 + 250 = 3249 ms the dialog is invisible but still
        // there, and the next millisecond closes it and runs ok.
        pass(1ms);
        QCOMPARE(client.heard, QStringList{"ok when closed"});
        QCOMPARE(client.audio().timesPlayed(Sound::Confirm), 0);
    }

    void aFaultyAlertIsLoggedAndNotShown()
    {
        Alerted client(hall());
        const int parts = client.countParts();
        QTest::ignoreMessage(QtWarningMsg, "there is no alert of kind 4");
        client.open(4, 1s);
        QTest::ignoreMessage(QtWarningMsg, "content is nil");
        client.app().getCurrentPart()->openPart("AlertDialogPart", Alert{.itype = Alert::Ok, .title = "Notice"});
        pass(2s);
        QCOMPARE(client.countParts(), parts);
        QCOMPARE(client.heard, QStringList());
        QCOMPARE(client.audio().timesPlayed(Sound::DialogOpen), 0);
        QVERIFY(client.takesTouches());
    }

    void theStackHoldsTheLastThreeAndEachRowHasItsOwnTime()
    {
        Stacked client(hall());
        for (const char *words : {"a", "b", "c"}) {
            client.add({words});
            pass(100ms);
        }
        QCOMPARE(client.rows(), "c|b|a");
        // Comes at 300 ms into a full stack: a drops out at once and the new row stays blank until
        // 500 ms. A toast without words then reads nil.
        client.add({});
        pass(199ms);
        QCOMPARE(client.rows(), "|c|b"); // until the others have made room
        pass(1ms);
        QCOMPARE(client.rows(), "nil|c|b");
        // Each row lasts 1000 ms from its own adding: b, added at 100 ms, goes at 1100, and the
        // wordless one, added at 300, at 1300.
        pass(599ms);
        QCOMPARE(client.rows(), "nil|c|b");
        pass(1ms);
        QCOMPARE(client.rows(), "nil|c|");
        pass(200ms);
        QCOMPARE(client.rows(), "||");
    }

    void aRowRisesIntoTheMiddleAndAllFollowOneToTheTop()
    {
        Stacked client(hall());
        client.app().stage().setMotion(1);
        client.add({.context = "Ravi has joined", .moveTime = 60s});
        QVERIFY(client.middleOf("toast_0") > 680);
        client.stack()->deactivate();

        client.app().stage().setMotion(0);
        client.add({"Ravi has joined"});
        client.add({QString("A very long notice. ").repeated(6)});
        QTRY_COMPARE(client.middleOf("toast_0"), 640);
        // In the middle the older row stands 73 above the newest; at the top the older rows hang
        // below it, so toast_2 is 146 lower than toast_0.
        QCOMPARE(client.middleOf("toast_1"), 640 - 73);
        client.shot("stack-middle");

        client.add({.context = "Meera has left", .top = true});
        QTRY_VERIFY(client.middleOf("toast_0") < 73);
        QCOMPARE(client.middleOf("toast_2"), client.middleOf("toast_0") + 2 * 73);
        client.shot("stack-top");
    }

    void aGivenTimeHoldsForTheLaterStacksOfThatClientOnly()
    {
        Stacked client(hall());
        Stacked other(hall());
        client.add({"first", 3s});
        client.stack()->deactivate();
        // Names no time but lasts the 3 s given to the stack before it, while the other client's
        // row, added at the same moment, is gone by 2999 ms.
        client.app().rootPart().openPart("ScrollToastPart", ScrollToast{"later"});
        other.add({"elsewhere"});
        pass(2999ms);
        QCOMPARE(client.rows(), "later||");
        QCOMPARE(other.rows(), "||");
        pass(1ms);
        QCOMPARE(client.rows(), "||");
    }

    void theStackTakesNoTouchAndNoBackKey()
    {
        Stacked client(hall());
        client.add({"passing"});
        QVERIFY(client.takesTouches());
        client.app().showTips({.info_txt = "under it"});
        client.pressBack();
        QVERIFY(!client.reads("under it"));
        QCOMPARE(client.rows(), "passing||");
    }
};

QTEST_MAIN(AlertsTest)
#include "AlertsTest.moc"
