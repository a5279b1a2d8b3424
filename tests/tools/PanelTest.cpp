/*
 * Checks the test panel and the error reporting behind it: memory and traffic readings, log
 * export, the self-check list and the output file. Script errors, QML warnings and exceptions in
 * table commands take the same way: the text is appended to the day's file with a running number
 * and shown in a message box. The tests therefore compare box, clipboard and file with each other.
 * The last test makes the same calls on a production client and expects no box, no file and no
 * reading.
 */
#include "Tester.h"
#include "device/NativeBridge.h"
#include "model/Log.h"
#include "model/WholeFile.h"
#include "net/SocketManager.h"
#include "screens/common/LBTipsPart.h"
#include "screens/lobby/BroadcastPart.h"
#include "shell/PartConfig.h"
#include "support/RoomSteps.h"
#include "support/ScreenTest.h"
#include "table/TablePart.h"

#include <QClipboard>
#include <QQmlComponent>
#include <QSignalSpy>

namespace {

// Must not be the id of a real command: one test sends it just for its size, another registers a
// throwing handler for it.
constexpr CommandId unusedCommand = 0x7777;

// The day comes from the client's own clock, so the name follows the date the client believes in.
// Month and day are padded to two digits, 7 becoming 07.
QString outputPath(const TestClient &client)
{
    const QDate day = QDateTime::fromMSecsSinceEpoch(NativeBridge::getCurTime()).date();
    return client.dataFolder()
           + QString::asprintf("/auto_test_output_%d_%02d_%02d.txt", day.year(), day.month(), day.day());
}

QString output(const TestClient &client)
{
    return readWholeFile(outputPath(client));
}

// The line that closes an entry in the output file; the number is 0 after a clean self-check and
// otherwise counts the errors of the run.
QString numbered(int number)
{
    return QString("\n================(%1)================\n").arg(number);
}

// The binding to an undefined name makes the engine of this one client emit a warning as the item
// is created. Printing to standard error is switched off, but the warning still reaches whoever
// listens to the engine. The item is deleted at once, as only the warning is wanted.
void raiseQmlWarning(TestClient &client)
{
    QQmlEngine &engine = client.app().stage().engine();
    engine.setOutputWarningsToStandardError(false);
    QQmlComponent component(&engine);
    component.setData("import QtQuick\nItem { width: nowhere.width }", QUrl());
    delete component.create();
}

// Its layout cannot be loaded, so registering it in place of LBTipsPart makes the error box itself
// fail.
struct BrokenPart : PartBase {
    explicit BrokenPart(PartBase *owner) : PartBase(owner) { setLayout("Tools/NoSuchLayer", Place::MessageBox); }
};

} // namespace

class PanelTest : public ScreenTest {
    Q_OBJECT

private slots:
    void itShowsPlayModeMemoryAndTraffic()
    {
        Tester tester(hall());
        const QSignalSpy readings(&tester.manager(), &TestMgr::MemEvent);
        QVERIFY(tester.click("test_btn"));
        // The panel is closed 100 ms before the first reading is due, so no reading may follow,
        // however long the wait.
        pass(900ms);
        tester.pressBack();
        pass(6s);
        QVERIFY(!tester.sees("TestPanelLayer") && readings.isEmpty());

        QVERIFY(tester.click("test_btn"));
        QCOMPARE(tester.textOf("Text_mem"), "0");
        // Each press switches between the two modes, so the third text is Once again, and the
        // third press leaves the mode at Endless.
        for (const char *mode : {"Once", "Endless", "Once"}) {
            QCOMPARE(tester.textOf("Text_runmode"), mode);
            QVERIFY(tester.click("Button_backward"));
        }
        pass(1s);
        // Accepts 10M to 9999M without a leading zero, since the real use of memory differs from
        // run to run.
        QVERIFY(QRegularExpression(R"(^[1-9]\d{1,3}M$)").match(tester.textOf("Text_mem")).hasMatch());
        const int traffic = tester.textOf("Text_net").toInt();
        QVERIFY(traffic > 0);
        // Only the body is counted: these 123 bytes raise the shown figure by exactly 123, even
        // though the command is unknown.
        tester.app().getNetManager().onMessage({.command = unusedCommand, .body = QByteArray(123, 'x')});
        QCOMPARE(tester.textOf("Text_net").toInt(), traffic + 123);
        tester.shot("panel");
        // One reading came after the first second and one more falls into these five; the ten
        // seconds after closing add none, which leaves two.
        pass(5s);
        QVERIFY(tester.click("close_btn"));
        pass(10s);
        QCOMPARE(readings.size(), 2);
    }

    void exportLogSharesTheLog()
    {
        Tester tester(hall());
        Log::start(tester.dataFolder());
        // Runs even when a QVERIFY returns early; otherwise the log would stay started for the
        // tests that follow.
        const auto stopLog = qScopeGuard(Log::stop);
        QVERIFY(tester.choose("Button_save") && !tester.sees("TestPanelLayer"));
        QCOMPARE(QGuiApplication::clipboard()->text(), tester.dataFolder() + "/velkora.log");
    }

    void theSelfCheckIsShownSharedAndWritten()
    {
        Tester tester(hall());
        QVERIFY(tester.choose("Button_forward"));
        tester.shot("self_check");
        const QString list = QGuiApplication::clipboard()->text();
        QVERIFY(
            list.startsWith(R"({[1] = {["ackErr"] = "",["click"] = "",["pname"] = "LoginPart",["timeoutErr"] = "",)"));
        QCOMPARE(list.count("pname"), 6);
        QCOMPARE(tester.box(), "Success\n" + list);
        QCOMPARE(output(tester), "\n================CheckList================\n" + list + numbered(0));
        QVERIFY(tester.click("ok_btn"));

        SelfCheck &check = tester.manager().selfCheck();
        const PartBase &listed = *tester.part<BroadcastPart>();
        // A normal acknowledgement is noted as a warning and is no failure. The root part is not
        // on the list, so the error reported for it is dropped and the count stays 0.
        check.onCheckPointAckNormal(listed, "fine");
        check.onCheckPointAckError(tester.app().rootPart(), "unlisted");
        QCOMPARE(check.failures(), 0);
        check.onCheckPointTimeoutError(listed, "late");
        QCOMPARE(check.failures(), 1);
        check.onCheckPointAckError(listed, "refused");
        // An empty error must not wipe out the earlier one: the entry below still says refused.
        check.onCheckPointAckError(listed, "");
        QVERIFY(tester.choose("Button_forward"));
        QVERIFY(tester.box().startsWith("Error\n") && output(tester).endsWith(numbered(1)));
        QVERIFY(tester.box().contains(R"([4] = {["ackErr"] = "refused",["click"] = "",["pname"] = "BroadcastPart",)"
                                      R"(["timeoutErr"] = "late",["uiFile"] = "",["warning"] = "normal:fine",})"));
    }

    void playingNothingIsAnErrorEvenWithoutAFile()
    {
        Tester tester(hall());
        const QString words = "No taps to play. Record some first.";
        QVERIFY(tester.choose("Button_play"));
        pass(1s);
        QCOMPARE(tester.box(), "Error\n" + words);
        QCOMPARE(output(tester), words + numbered(1));

        // A folder now stands where the file should be, so nothing can be written, yet the box has
        // to appear all the same.
        QVERIFY(QFile::remove(outputPath(tester)) && QDir().mkdir(outputPath(tester)));
        QVERIFY(tester.click("ok_btn") && tester.choose("Button_play"));
        pass(1s);
        QCOMPARE(tester.box(), "Error\n" + words);
    }

    void manyErrorsAreAllWrittenAndGetOneBox()
    {
        Tester tester(hall());
        Tester other(hall());
        // Two warnings come before each settle, ten times over: all 20 must reach the file while a
        // single box is open. The second client shows that errors stay with the client whose
        // engine raised them.
        for (int frame = 0; frame < 10; ++frame) {
            raiseQmlWarning(tester);
            raiseQmlWarning(tester);
            settle();
        }
        QCOMPARE(tester.app().rootPart().findChildren<LBTipsPart *>().size(), 1);
        QVERIFY(tester.box().contains("nowhere is not defined"));
        QCOMPARE(output(tester).count("nowhere is not defined"), 20);
        QVERIFY(other.box().isEmpty() && output(other).isEmpty());

        // The restarted client appends to the same file but counts from 1 again, so entry 20 is
        // followed by entry 1.
        tester.restart();
        tester.app().onScriptError("next run");
        QVERIFY(output(tester).endsWith(numbered(20) + "next run" + numbered(1)));
    }

    void anErrorOfTheErrorBoxDoesNotRecurse()
    {
        Tester tester(hall());
        tester.app().partConfig().add<BrokenPart>("LBTipsPart");
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression("load view error"));
        // The first error is written as number 1 and asks for the box; the box fails to load,
        // which is written as number 2 and must not ask for another box.
        tester.app().onScriptError("first");
        pass(1s);
        QVERIFY(output(tester).startsWith("first" + numbered(1) + "load view error: Tools/NoSuchLayer"));
        QVERIFY(output(tester).endsWith(numbered(2)));
    }

    void anExceptionAtTheTableIsAnErrorButAMereWarningIsNot()
    {
        Tester tester(hall(), {});
        QVERIFY(createRoom(tester, hall()));
        QTest::ignoreMessage(QtWarningMsg, "only a warning");
        qWarning("only a warning");
        MessageGate &gate = tester.part<TablePart>()->messageGate();
        gate.Register<game_pb::TableInfo>(unusedCommand, [](const auto &) { throw std::runtime_error("boom"); });
        QTest::ignoreMessage(QtWarningMsg, "cmd 0x7777 failed: boom");
        // The empty body still reaches the handler. The gate catches its exception and turns it
        // into a warning with the command id in hex, which is reported as an error, unlike the
        // plain warning above.
        gate.OnMessage(unusedCommand, {});
        QCOMPARE(tester.box(), "Error\ncmd 0x7777 failed: boom");
        QCOMPARE(output(tester), "cmd 0x7777 failed: boom" + numbered(1));
    }

    void inProductionNothingShowsOrIsWritten()
    {
        TestClient player(hall(), {.tools = {"overlay"}, .partToOpen = "SettingPart"});
        player.reachLobby();
        TestMgr &manager = TestMgr::getInstance(player.app());
        // Recording is switched on directly at the manager, yet the click that follows must leave
        // no record.
        manager.touches().setPixelsTouchRecordState(true);
        manager.clicks().setRecordState(true);
        QVERIFY(player.click("btn_more"));
        QVERIFY(manager.touches().records().isEmpty() && manager.clicks().records().isEmpty());
        raiseQmlWarning(player);
        manager.outputError("error");
        manager.startAutoCheck();
        manager.touches().doStartPixelsTouch();
        manager.doMemVibrate();
        pass(1s);
        // Looks the layouts up by object name, so one that was built but is hidden would be found
        // as well.
        for (const char *layout : {"LBTipsLayer", "TestControlLayer", "SettingLayer"})
            QVERIFY2(!player.app().stage().contentItem()->findChild<QQuickItem *>(layout), layout);
        QVERIFY(!QFile::exists(outputPath(player)) && !manager.getTotalMem() && !manager.getTotalNetworkFlow());
        QVERIFY(!player.app().partConfig().find("TestPanelPart") && !player.app().partConfig().find("TestSharePart"));
    }
};

QTEST_MAIN(PanelTest)
#include "PanelTest.moc"
