/*
 * Opens the dialog for creating a room, works its sliders, buttons and name field with real input
 * events, and checks the form, the stored choices and the room that the hall ends up with. formOf
 * condenses the form into one string, so a single comparison also catches a control that changed
 * without being touched. Starting stores the choices and then asks the hall, which is why
 * reopening the dialog, or trying again after a refusal, finds them as they were. The hall's
 * levers make requests late, lost or refused.
 */
#include "RoomsFixture.h"
#include "kyd_newCreateTable.pb.h"
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/texts/LangUtil.h"
#include "shell/Stage.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QJsonDocument>
#include <QQuickItem>

using namespace SocketConfig;
using kyd_newCreateTable_pb::NewCreateVipRoomMsg;

namespace {

/// The stake, the duration's position, both buy-ins, the round limit and the location switch.
QString formOf(Player &player)
{
    // The default "10 0 100 1000 5 true" reads as stake 10, the first duration, buy-ins from 100
    // to 1000, five rounds and the location switched on.
    return QStringList{player.item("text_takeoff_gold")->property("coins").toString(),
                       player.item("Panel_Time/slider")->property("value").toString(),
                       player.textOf("Panel_Minimum/value"),
                       player.textOf("Panel_Maximum/value"),
                       player.textOf("Panel_Round/value"),
                       player.item("Image_Gps")->property("checked").toString()}
        .join(' ');
}

QPoint onSlider(Player &player, const QString &row, qreal share)
{
    // The share runs from 0 at the left end to 1 at the right. The point is mapped to the scene
    // because the mouse events are sent to the window and not to the slider.
    const QQuickItem *slider = player.item(row + "/slider");
    return slider->mapToScene({slider->width() * share, slider->height() / 2}).toPoint();
}

void typeName(Player &player, const QString &name)
{
    // A failure here only leaves the helper; the calling test is marked as failed but runs on.
    QVERIFY(player.click("TextField_Name"));
    // The field already holds a preset name, which the typed one has to replace and not extend.
    QMetaObject::invokeMethod(player.item("TextField_Name"), "selectAll");
    player.type(name);
}

} // namespace

class CreateRoomTest : public RoomsFixture {
    Q_OBJECT

private slots:
    void theHallHoldsTheChosenOptionsAndTheDialogReopensOnThem()
    {
        Player player(hall(), {.position = "19.07,72.87"});
        QVERIFY(openCreateRoom(player));
        player.shot("create");
        QCOMPARE(formOf(player), "10 0 100 1000 5 true");

        typeName(player, "  Friday night ");
        QTest::mouseClick(&player.app().stage(), Qt::LeftButton, {}, onSlider(player, "Panel_Bottom", 0.5));
        QTest::mouseClick(&player.app().stage(), Qt::LeftButton, {}, onSlider(player, "Panel_Time", 0.95));
        // The two steps of the maximum come first on purpose, as its choices depend on the
        // minimum. For a minimum of 300 they begin at 1500, and the third of them is 2500, which
        // the form shows after the minimum has moved up from 100.
        for (const char *button : {"Panel_Maximum/btn_add", "Panel_Maximum/btn_add", "Panel_Minimum/btn_add",
                                   "Panel_Minimum/btn_add", "Panel_Round/btn_add", "Image_Gps"})
            QVERIFY(player.click(button));
        QCOMPARE(formOf(player), "50 4 300 2500 10 false"); // the maximum has kept its position
        player.shot("create-chosen");

        QVERIFY(player.click("start_now"));
        QVERIFY(isAtTable(player));
        hall::Room &room = *hall().rooms().roomOf(player.id());
        // The name has lost its outer spaces, and position 4 of the duration slider has become 200
        // minutes.
        const hall::RoomTerms chosen{"Friday night", 50, 200min, 300, 2500, 10, false};
        QVERIFY(room.state().terms == chosen);
        QCOMPARE(player.tableNumber(), room.number());
        QCOMPARE(levers().last<NewCreateVipRoomMsg>(REQ_MSG_NEW_CREATE_ROOM).gpsinfo().longitude(), 72.87);

        QVERIFY(leaveRoom(player) && openCreateRoom(player));
        QCOMPARE(formOf(player), "50 4 300 2500 10 false");
        QCOMPARE(player.textOf("TextField_Name"), "Friday night");
    }

    void aSliderChoosesWhenItIsLetGo()
    {
        Player player(hall());
        QVERIFY(openCreateRoom(player));
        QWindow *window = &player.app().stage();
        QTest::mousePress(window, Qt::LeftButton, {}, onSlider(player, "Panel_Bottom", 0.07));
        QTest::mouseMove(window, onSlider(player, "Panel_Bottom", 0.4));
        QTest::mouseMove(window, onSlider(player, "Panel_Bottom", 0.66));
        // Neither the press nor the moves may change the form; the stake is still 10 while the
        // handle is held.
        QCOMPARE(formOf(player), "10 0 100 1000 5 true");
        QTest::mouseRelease(window, Qt::LeftButton, {}, onSlider(player, "Panel_Bottom", 0.66));
        QCOMPARE(formOf(player), "100 0 100 1000 5 true");
        // The handle snaps to a stop: 0.66 is 0.09 away from 0.75 but 0.16 away from 0.5, so the
        // stake becomes 100 and not 50.
        QCOMPARE(player.item("Panel_Bottom/slider")->property("position").toReal(), 0.75);
    }

    void storedChoicesThatAreNotOnOfferGiveTheFirst_data()
    {
        QTest::addColumn<QString>("stored");
        QTest::addColumn<QString>("form");
        QTest::newRow("damaged") << "{\"bottom\":"
                                 << "10 0 100 1000 5 true";
        // Values are judged one by one: 7 is no stake and "x" no round limit, so both fall back to
        // the first choice, while the valid time of 30 is kept as position 1.
        QTest::newRow("unknown values") << R"({"bottom":7,"time":30,"round":"x"})"
                                        << "10 1 100 1000 5 true";
        // 1000 is a maximum for a minimum of 100 but not for 300, so the minimum stays and the
        // maximum becomes the first of its own row, 1500.
        QTest::newRow("maximum of another row") << R"({"mixmum":300,"maxmum":1000})"
                                                << "10 0 300 1500 5 true";
    }
    void storedChoicesThatAreNotOnOfferGiveTheFirst()
    {
        QFETCH(QString, stored);
        Player player(hall());
        // Has to be written before the dialog opens, as that is when the stored choices are read.
        player.app().settings().setValue("CreateRoomPart", stored);
        QVERIFY(openCreateRoom(player));
        QTEST(formOf(player), "form");
    }

    void aLongPlayerNameGivesWayByWholeCharacters_data()
    {
        QTest::addColumn<QString>("language");
        QTest::addColumn<QString>("name");
        QTest::addColumn<QString>("roomName");
        QTest::newRow("short") << "en"
                               << "Omar"
                               << "Omar's table";
        // The room name may have 21 characters and "'s table" takes 8 of them, which leaves 13 for
        // the player: "Priyanka Ragh".
        QTest::newRow("long") << "en"
                              << "Priyanka Raghunathan"
                              << "Priyanka Ragh's table";
        // An emoji counts as one character though it is two UTF-16 units, so twelve letters and
        // spaces plus one emoji fill the 13 places, and the second emoji goes.
        QTest::newRow("emoji") << "en"
                               << "Priyanka Rao😀😀"
                               << "Priyanka Rao😀's table";
        // The ending again takes 8 places. The kept part uses only 12 of the 13 left, because the
        // next letter carries a vowel sign and the two must not be torn apart.
        QTest::newRow("hindi") << "in-2"
                               << "प्रियंका रघुनाथन"
                               << "प्रियंका रघु की टेबल";
    }
    void aLongPlayerNameGivesWayByWholeCharacters()
    {
        QFETCH(QString, language);
        QFETCH(QString, name);
        Player player(hall(), {.language = language});
        player.app().getGameUser().update([&](Account &account) { account.name = name; });
        QVERIFY(openCreateRoom(player));
        player.shot(QString("create-") + QTest::currentDataTag());
        QTEST(player.textOf("TextField_Name"), "roomName");
    }

    void aPresetNameFollowsPlayerAndLanguageButATypedOneStays()
    {
        Player player(hall());
        // Renames the player and reopens the dialog, so it returns what the field is preset with.
        // If the dialog does not open, the empty string fails the comparison.
        const auto nameOnceHeIs = [&](const QString &name) {
            player.app().getGameUser().update([&](Account &account) { account.name = name; });
            return openCreateRoom(player) ? player.textOf("TextField_Name") : QString();
        };
        const auto play = [&] { return player.click("start_now") && isAtTable(player) && leaveRoom(player); };
        QCOMPARE(nameOnceHeIs("Priya"), "Priya's table");
        // Starting with the untouched preset must not store it as a chosen name, or Arjun would be
        // offered "Priya's table" next.
        QVERIFY(play());
        player.app().texts().setLangType("in-2");
        QCOMPARE(nameOnceHeIs("Arjun"), "Arjun की टेबल");
        typeName(player, "Friday night");
        QVERIFY(play());
        QCOMPARE(nameOnceHeIs("Omar"), "Friday night");
    }

    void aNameEndsAfter21CharactersOfWhichAnEmojiIsOne()
    {
        Player player(hall());
        const QString letters(20, 'a');
        QVERIFY(openCreateRoom(player));
        typeName(player, letters);
        // Twenty letters and the emoji make 21 characters but 22 UTF-16 units. A limit counted in
        // units would refuse or split the emoji; counted in characters it lets it in and stops the
        // "b".
        QGuiApplication::clipboard()->setText("😀");
        QMetaObject::invokeMethod(player.item("TextField_Name"), "paste");
        player.type("b");
        QVERIFY(player.click("start_now") && isAtTable(player));
        QCOMPARE(hall().rooms().roomOf(player.id())->state().terms.name, letters + "😀");
    }

    void aBlankNameIsNeitherStoredNorSent()
    {
        Player player(hall());
        QVERIFY(openCreateRoom(player));
        typeName(player, "   ");
        QVERIFY(player.click("start_now"));
        QVERIFY(player.reads(player.text("room_not_be_null")));
        // The name is checked before anything is stored, so the other choices are not written
        // either.
        QVERIFY(!player.app().settings().contains("CreateRoomPart"));
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 0);
    }

    void startIsDeadUntilTheEntryEnds()
    {
        Player player(hall());
        QVERIFY(openCreateRoom(player));
        levers().ignore(REQ_MSG_NEW_CREATE_ROOM, 1);
        // The second click falls into the wait for the first entry and must do nothing; the single
        // request below proves it.
        QVERIFY(player.click("start_now") && player.click("start_now"));
        QCOMPARE(levers().count(MSG_REQUEST_START_GAME), 1);
        // This player was given no position, and -999 is what the request then carries as
        // latitude.
        QCOMPARE(levers().last<NewCreateVipRoomMsg>(REQ_MSG_NEW_CREATE_ROOM).gpsinfo().latitude(), -999);
        player.shot("create-waiting");

        pass(6s);
        QCOMPARE(player.box(), player.text("time_out"));
        QVERIFY(player.click("ok_btn") && player.click("Panel_Round/btn_add") && player.click("start_now"));
        QVERIFY(isAtTable(player));
        // The request that went unanswered made no room, so the second attempt leaves exactly one.
        QCOMPARE(hall().rooms().openRooms().size(), 1);
        QCOMPARE(hall().rooms().openRooms().at(0)->state().terms.roundLimit, 10); // what he has chosen since
    }

    void aRefusalLeavesTheFormAsItWas()
    {
        Player player(hall());
        QVERIFY(openCreateRoom(player) && player.click("Panel_Round/btn_add"));
        levers().refuse(REQ_MSG_NEW_CREATE_ROOM, 7777, 1);
        QVERIFY(player.click("start_now"));
        QCOMPARE(player.box(), "Server Error[7777]");
        // The choices are stored although the hall refused, since that happens on starting and not
        // on success.
        const auto stored = QJsonDocument::fromJson(player.app().settings().value("CreateRoomPart").toByteArray());
        QCOMPARE(stored["round"].toInt(), 10);

        QVERIFY(player.click("ok_btn") && player.click("start_now"));
        QCOMPARE(hall().rooms().roomOf(player.id())->state().terms.roundLimit, 10);
    }

    void aCreationOutlivesTheDialog()
    {
        Player player(hall());
        QVERIFY(openCreateRoom(player));
        levers().delay(MSG_REQUEST_START_GAME, 2s, 1);
        QVERIFY(player.click("start_now"));
        // Closes the dialog while the answer is still 2 s away. The entry must not depend on the
        // dialog's lifetime, so the player reaches the table all the same.
        player.pressBack();
        QVERIFY(!player.sees("CreateRoomLayer"));
        pass(2s);
        QVERIFY(isAtTable(player));
    }
};

QTEST_MAIN(CreateRoomTest)
#include "CreateRoomTest.moc"
