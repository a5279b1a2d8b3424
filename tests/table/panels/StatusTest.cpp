/*
 * Drives a table's status strip and loading overlay as a seated guest and reads back icon names,
 * texts and open panels. Every test opens a room and sits the guest down first, since the strip
 * and the overlay are reached through the table. Time moves only as the tests pass it, so a
 * refresh can be checked to the millisecond. A value set on the strip by hand has to be read
 * before the next refresh, which replaces it.
 */
#include "PanelGuest.h"
#include "hall/Hall.h"
#include "hall/Levers.h"
#include "hall/rooms/Rooms.h"
#include "model/account/GameUser.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "screens/common/WifiAndNetPart.h"
#include "shell/MyApp.h"
#include "support/Patience.h"

#include <QDateTime>

namespace {

// The part must exist as soon as open returns, because the pointer is dereferenced at once; a
// guest without a table cannot be used here.
WifiAndNetPart &openStrip(PanelGuest &guest)
{
    guest.table().panels()->open("WifiAndNetPart", StatusStripData{"wifi_net_node"});
    return *guest.part<WifiAndNetPart>();
}

QString iconOf(PanelGuest &guest, const QString &path)
{
    return guest.item(path)->property("name").toString();
}

} // namespace

/// The status strip and the loading overlay.
class StatusTest : public AtTable {
    Q_OBJECT
private slots:
    void theTableOpensNeitherByItself()
    {
        PanelGuest asha(hall(), "Asha");
        asha.settleIn(openRoom(asha.id), 1);
        QVERIFY(!asha.sees("WifiAndNetNode") && !asha.sees("LoadingLayer") && !asha.sees("ChatLayer"));
    }

    void readingsChooseTheirIconsAndColours()
    {
        PanelGuest asha(hall(), "Asha");
        asha.settleIn(openRoom(asha.id), 1);
        WifiAndNetPart &strip = openStrip(asha);
        // The pairs stand on both sides of each bound, and the upper value belongs to the lower
        // level: 80 is still level 4, 81 is level 5. Readings outside 0 to 100 end at the outer
        // icons, so 140 gives 5 and -1 gives 1.
        for (const auto &[percent, level] :
             {std::pair{140, 5}, {81, 5}, {80, 4}, {61, 4}, {60, 3}, {41, 3}, {40, 2}, {21, 2}, {20, 1}, {-1, 1}}) {
            strip.updateBattery(percent);
            QCOMPARE(iconOf(asha, "battery_img"), QString("battery_%1").arg(level));
        }
        using enum WifiAndNetPart::Quality;
        // Bars and quality change at different delays: 51 keeps three bars but is already Fair,
        // and 1001 loses the last bar while staying Poor. A negative delay counts as good and is
        // shown without its sign, so -30 reads 30ms.
        for (const auto &[delay, level, quality] : {std::tuple{-30, 3, Good},
                                                    {50, 3, Good},
                                                    {51, 3, Fair},
                                                    {200, 3, Fair},
                                                    {201, 2, Fair},
                                                    {500, 2, Fair},
                                                    {501, 1, Poor},
                                                    {1000, 1, Poor},
                                                    {1001, 0, Poor}}) {
            strip.updateWifi(delay);
            QCOMPARE(iconOf(asha, "wifi_img"), QString("signal_%1").arg(level));
            QCOMPARE(strip.property("quality").value<WifiAndNetPart::Quality>(), quality);
            QCOMPARE(asha.textOf("delay_time"), QString("%1ms").arg(std::abs(delay)));
        }
    }

    void theStripIsRefreshedEveryFourSecondsWithTheHeartbeatsDelay()
    {
        PanelGuest asha(hall(), "Asha");
        asha.settleIn(openRoom(asha.id), 1);
        // Opening the strip a second time must not add another one: the search below finds a
        // single delay text.
        openStrip(asha);
        WifiAndNetPart &strip = openStrip(asha);
        const QTime now = QDateTime::fromMSecsSinceEpoch(Clock::sinceEpoch().count()).time();
        QCOMPARE(asha.textOf("wifi_net_node/time_txt"), QString::asprintf("%02d:%02d", now.hour(), now.minute()));
        QCOMPARE(asha.texts().filter(QRegularExpression("^\\d+ms$")), QStringList{"0ms"});

        strip.updateBattery(10);
        // The hand-set 10 shows battery_1 until the refresh at exactly 4000 ms puts battery_5
        // back.
        pass(3999ms);
        QCOMPARE(iconOf(asha, "battery_img"), "battery_1");
        pass(1ms);
        QCOMPARE(iconOf(asha, "battery_img"), "battery_5");

        hall().levers().delay(SocketConfig::MSG_HEART_BEATING, 300ms);
        // Leaves time for a delayed heartbeat to be answered and for a later refresh to show its
        // 300 ms.
        pass(20s);
        QCOMPARE(asha.textOf("delay_time"), "300ms");
        asha.shot("strip");

        QVERIFY(!asha.sees("fps"));
        strip.ShowFPS();
        Clock::advance(500ms);
        // The rate is worked out at the 30th frame: 29 frames at 500 ms and one more at 600 ms
        // make 30 / 0.6 s = 50.0.
        for (int frame = 0; frame < 29; ++frame)
            emit asha.app().stage().afterAnimating();
        Clock::advance(100ms);
        emit asha.app().stage().afterAnimating();
        QCOMPARE(asha.textOf("fps"), "FPS:50.0");

        // Refusing comes before closing, or the client could connect again before the refresh
        // shows no signal.
        hall().levers().refuseConnections();
        hall().levers().closeConnections();
        pass(4s);
        QCOMPARE(iconOf(asha, "wifi_img"), "signal_0");
    }

    void theOverlayBlocksUntilItIsClosed()
    {
        PanelGuest asha(hall(), "Asha");
        hall::Room &room = openRoom(asha.id);
        asha.settleIn(room, 1);
        const auto setGuided = [&](bool guided) {
            asha.app().getGameUser().update([=](Account &account) { account.GUIDE_NEED = guided; });
        };
        asha.table().panels()->startLoading();
        // A second start must not stack a second overlay, as one back press has to remove it
        // below.
        asha.table().panels()->startLoading();
        // The click itself succeeds, but the overlay takes it, so the record panel stays closed.
        QVERIFY(asha.click("record_btn"));
        QVERIFY(!asha.isOpen(PanelId::RoomRecord));
        pass(2min);
        asha.shot("loading");
        // While GUIDE_NEED is set, the back key leaves the overlay up; once it is cleared, the
        // same key closes it.
        setGuided(true);
        asha.pressBack();
        QVERIFY(asha.sees("LoadingLayer"));

        setGuided(false);
        asha.pressBack();
        QVERIFY(!asha.sees("LoadingLayer"));
        QVERIFY(asha.click("record_btn"));
        QVERIFY(asha.isOpen(PanelId::RoomRecord));

        asha.table().panels()->startLoading();
        // The acknowledgement of a game start closes the overlay too, without any key.
        room.welcome(asha.id, TableCommands::MSG_REQUEST_START_GAME_ACK, asha.table().line().gameId());
        QVERIFY(!asha.sees("LoadingLayer"));
    }
};

QTEST_MAIN(StatusTest)
#include "StatusTest.moc"
