/*
 * Records which slots were clicked and plays them back by screen and slot name, not by position.
 * Recording starts with setRecordState, and doStart plays the list with waits of whole seconds
 * between the clicks. Clicks made before recording or on the test panel are not kept.
 */
#include "Tester.h"
#include "table/AtTable.h"
#include "table/TablePart.h"

#include <QSignalSpy>

class RecordedClicksTest : public AtTable {
    Q_OBJECT

private slots:
    void clicksArePlayedByNameAfterWholeSeconds()
    {
        Tester tester(hall());
        ClickRecorder &clicks = tester.manager().clicks();
        QVERIFY(tester.click("btn_more") && clicks.records().isEmpty());
        tester.dragControlTo({600, 180});
        clicks.setRecordState(true);
        pass(4s);
        QVERIFY(tester.click("Panel_Setting"));
        pass(2900ms);
        QVERIFY(tester.choose("Button_stop") && tester.click("back_btn"));
        clicks.doStopRecord();
        // Panel_Setting and back_btn make the two; the presses on the test panel do not count.
        QCOMPARE(clicks.records().size(), 2);

        const auto showsSettingsAfter = [&](Milliseconds span) {
            pass(span);
            return tester.sees("SettingLayer");
        };
        clicks.doStart();
        // The 4 s before the first click are not repeated: it comes after 1 s. The 2900 ms before
        // the second are played as 3 s, so the settings are open from second 1 to second 4.
        QVERIFY(!showsSettingsAfter(999ms) && showsSettingsAfter(1ms));
        QVERIFY(showsSettingsAfter(2999ms) && !showsSettingsAfter(1ms) && !showsSettingsAfter(1s));

        tester.manager().setPlayMode(PlayMode::Endless);
        clicks.doStart();
        // The settings close at second 4 and the next round opens them at second 5. After doEnd
        // the closing click never comes, so they stay open.
        QVERIFY(!showsSettingsAfter(4s) && showsSettingsAfter(1s));
        clicks.doEnd();
        QVERIFY(showsSettingsAfter(3s));
    }

    void aSlotThatNeedsAnArgumentIsLogged()
    {
        Tester tester(hall());
        tester.manager().clicks().setRecordState(true);
        QVERIFY(tester.click("btn_more") && tester.click("Panel_Setting") && tester.click("back_btn"));
        QTest::ignoreMessage(QtWarningMsg, "please define test click event onMuneClick on view PlatformLobbyScene");
        tester.manager().clicks().doStart();
        // The slot that cannot be called without its argument is skipped with a warning, and
        // playing goes on to Panel_Setting; back_btn is not due yet.
        pass(2s);
        QVERIFY(tester.sees("SettingLayer"));
    }

    void theTablesSlotsAreFoundOnItsMembers()
    {
        Guest guest(hall(), "Asha", {.environment = Environment::Test});
        guest.settleIn(openRoom(guest.id), 0);
        ClickRecorder &clicks = TestMgr::getInstance(guest.app()).clicks();
        clicks.setRecordState(true);
        // The slot belongs to the action bar but is recorded under TableScene, so playing has to
        // search the table's members for it.
        guest.table().actionBar()->OnGiveupButtonClick();
        // Created after the recorded click, so it counts the played one alone.
        const QSignalSpy played(&guest.app(), &MyApp::clicked);
        clicks.doStart();
        pass(1s);
        QCOMPARE(played.size(), 1);
        QCOMPARE(played.first(), QVariantList({"TableScene", "OnGiveupButtonClick"}));
    }
};

QTEST_MAIN(RecordedClicksTest)
#include "RecordedClicksTest.moc"
