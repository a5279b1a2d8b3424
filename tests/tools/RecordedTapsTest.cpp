/*
 * Records taps by their position in the window and plays them back through the whole client,
 * checking that the same clicks reach the same screens at the same pace. The test panel starts and
 * stops both, so taps on the panel or on its control must stay out of the records. Clicks gathers
 * what arrives at the screens, and the tests compare one gathering with another. The records
 * belong to the manager, not to a scene, and so survive logging out and in.
 */
#include "Tester.h"
#include "screens/lobby/PlatformLobbyPart.h"
#include "support/RoomSteps.h"
#include "support/ScreenTest.h"

namespace {

constexpr QPointF aside{600, 180};
// How far a played tap may be off the recorded pace.
constexpr Milliseconds tick = 17ms;

/// The clicks that reach the player's screens, with their times.
struct Clicks : QObject {
    // Clicks on screens whose name begins with Test are left out, so pressing the play button does
    // not count as a played tap. The connection ends with this object.
    explicit Clicks(MyApp &app)
    {
        connect(&app, &MyApp::clicked, this, [this](const QString &screen, const QString &slot) {
            if (screen.startsWith("Test"))
                return;
            names << screen + '.' + slot;
            times << Clock::now();
        });
    }
    // Needs an index of at least 1: before(1) is the time from the first click to the second.
    Milliseconds before(qsizetype index) const { return times[index] - times[index - 1]; }

    QStringList names;
    QList<Milliseconds> times;
};

/// With a look at the screen between the taps, as only that lays out what they have opened.
bool playsToItsEnd(Tester &tester)
{
    return passUntil(
        [&] { return !tester.texts().isEmpty() && !tester.manager().touches().getPixelsTouchPlayState(); });
}

} // namespace

class RecordedTapsTest : public ScreenTest {
    Q_OBJECT

private slots:
    void theSameScreensFollowAtTheSamePace()
    {
        Tester tester(hall());
        tester.shot("control");
        tester.dragControlTo(aside);
        QVERIFY(tester.choose("Button_startRecord"));
        const Clicks recorded(tester.app());
        Milliseconds pause = 300ms;
        for (const char *button : {"btn_more", "Panel_Setting", "logout_btn", "cancel_btn", "back_btn", "btn_main"}) {
            QVERIFY2(tester.click(button), button);
            // The pauses grow from 550 ms to 1800 ms, all different, so a playback at an even pace
            // or with swapped pauses would be noticed.
            pass(pause += 250ms);
        }
        // Copied here because recorded keeps listening: btn_main below and the played taps are
        // added to its lists too, behind the six entries compared later.
        const QStringList expected = recorded.names;
        QCOMPARE(expected.size(), 6);
        tester.dragControlTo(aside + QPointF(0, 20));
        QVERIFY(tester.choose("Button_stopRecord"));
        // Tapped after recording has stopped, so the count must remain 6.
        QVERIFY(tester.click("btn_main"));
        QCOMPARE(tester.manager().touches().records().size(), 6);

        tester.app().stage().resize(500, 480); // another scale, and bars at the sides
        const Clicks played(tester.app());
        QVERIFY(tester.choose("Button_play") && playsToItsEnd(tester));
        QCOMPARE(played.names, expected);
        for (int tap = 1; tap < expected.size(); ++tap)
            QVERIFY(std::chrono::abs(played.before(tap) - recorded.before(tap)) <= tick);
        QVERIFY(!tester.sees("SettingLayer") && !tester.sees("LBTipsLayer"));

        QVERIFY(tester.choose("Button_play") && playsToItsEnd(tester));
        QCOMPARE(played.names, expected + expected);
    }

    void anEndlessPlayRunsUntilTheTesterStopsIt()
    {
        Tester tester(hall());
        QVERIFY(tester.choose("Button_startRecord") && tester.click("btn_more") && tester.click("btn_main"));
        const Clicks played(tester.app());
        QVERIFY(tester.choose("Button_backward") && tester.click("Button_play"));
        // Rounds of two taps start about 0, 1 and 2 s into the play, which makes 6 clicks in 2500
        // ms.
        pass(2500ms);
        QCOMPARE(played.names.size(), 6);
        QVERIFY(played.before(1) > 0ms && played.before(1) <= tick); // they were due together
        QVERIFY(played.before(2) >= 1s && played.before(2) <= 1s + tick);
        QCOMPARE(tester.manager().touches().records().size(), 2);

        const QPoint button = tester.middleOf("test_btn");
        QTest::mousePress(&tester.app().stage(), Qt::LeftButton, {}, button);
        pass(1s); // taps are played while he holds it
        // The round played during the hold must not break the press: the release still counts as a
        // click on the control and opens the panel. That ends the play for good, so 6 + 2 = 8
        // clicks remain even after the panel is closed.
        QTest::mouseRelease(&tester.app().stage(), Qt::LeftButton, {}, button);
        QVERIFY(tester.sees("TestPanelLayer"));
        tester.pressBack();
        pass(5s);
        QCOMPARE(played.names.size(), 8);
    }

    void recorderAndPlayerOutliveScenes()
    {
        Tester tester(hall());
        tester.dragControlTo(aside);
        const QPoint control = tester.middleOf("test_btn");
        QVERIFY(tester.choose("Button_startRecord"));
        for (const char *button : {"btn_more", "Panel_Setting", "logout_btn", "ok_btn", "guest_btn"}) {
            QVERIFY2(tester.click(button), button);
            // The control is hidden on the login screen and has to come back in the lobby, at its
            // old place.
            QCOMPARE(tester.sees("test_btn"), tester.scene() != "LoginPart");
            pass(2s);
        }
        QVERIFY(tester.click("btn_main"));
        QCOMPARE(tester.middleOf("test_btn"), control);

        QStringList scenes;
        // Declared after the list, so it is destroyed first and cuts the connection before the
        // list is gone.
        const QObject whileHere;
        connect(&tester.app(), &MyApp::sceneEntered, &whileHere,
                [&](PartBase *scene) { scenes << scene->getPartId(); });
        QVERIFY(tester.choose("Button_play") && playsToItsEnd(tester));
        QCOMPARE(scenes, QStringList({"LoginPart", "PlatformLobbyPart"}));
    }

    void aFingerLeavesOneRecordFromTheLowerLeftCorner()
    {
        Tester tester(hall(), {.windowSize = {460, 640}, .tools = {"overlay"}});
        QPointingDevice *screen = QTest::createTouchDevice();
        const auto touch = [&](QPoint point) {
            // The sequence is sent when the temporary dies at the end of its statement, so press
            // and release arrive as two events.
            QTest::touchEvent(&tester.app().stage(), screen).press(0, point);
            QTest::touchEvent(&tester.app().stage(), screen).release(0, point);
            settle();
        };
        const QList<TouchRecord> &records = tester.manager().touches().records();
        QVERIFY(tester.choose("Button_startRecord") && tester.click("btn_more"));
        // Starting again throws away what was recorded before.
        QVERIFY(tester.choose("Button_startRecord") && records.isEmpty());
        touch({60, 40});
        QCOMPARE(records.size(), 1);
        // Records are kept in the layout's units, with y counted from the bottom. The tap is 640 -
        // 40 = 600 pixels above the lower edge, at scale 2 that is 1200; x is 20 because the bar
        // at the left is 50 pixels wide: (60 - 50) * 2.
        QCOMPARE(QPointF(records[0].x, records[0].y), QPointF(20, 1200));
        touch({10, 40}); // nothing takes it there, so a mouse event is made from it
        QCOMPARE(records.size(), 2);

        // Neither the tap on the control nor the one made while the panel is open is recorded.
        touch(tester.middleOf("test_btn"));
        touch({60, 40});
        QVERIFY(tester.sees("TestPanelLayer") && records.size() == 2);
        // What decides is the item on top, not the place: a box over the panel or over the control
        // belongs to the game, so tapping it is recorded.
        tester.app().showTips({.info_txt = "over the panel"});
        QVERIFY(tester.click("ok_btn") && records.size() == 3);
        tester.pressBack();
        tester.app().showTips({.info_txt = "over the control"});
        touch(tester.middleOf("test_btn"));
        QCOMPARE(records.size(), 4);
    }

    void theControlNeverTakesTheBackKey_data()
    {
        QTest::addColumn<bool>("shown");
        QTest::newRow("hidden") << false;
        QTest::newRow("shown") << true;
    }
    void theControlNeverTakesTheBackKey()
    {
        QFETCH(bool, shown);
        Tester tester(hall(), {.tools = shown ? QStringList{"overlay"} : QStringList()});
        QVERIFY(createRoom(tester, hall()));
        QCOMPARE(tester.sees("test_btn"), shown);
        QVERIFY(leaveRoom(tester));
        // The control must not swallow either press, or the question would not appear.
        tester.pressBack();
        tester.pressBack();
        QVERIFY(tester.sees("LBTipsLayer")); // the question whether to quit
        QCOMPARE(tester.sees("test_btn"), shown);
    }

    void every56thClickFlipsTheTestMode()
    {
        Tester tester(hall(), {});
        // The state is checked before each click, so it has to hold through all 56 and flip only
        // with the last one; the third round shows that the count starts anew after each flip.
        for (const bool shown : {false, true, false}) {
            for (int click = 0; click < 56; ++click) {
                QCOMPARE(tester.sees("test_btn"), shown);
                tester.part<PlatformLobbyPart>()->TestModeClick1();
            }
        }
    }
};

QTEST_MAIN(RecordedTapsTest)
#include "RecordedTapsTest.moc"
