/*
 * Drives the chip pile, the seat marks, the grey heads and the glow of a bet button at a running
 * table, and compares what the models hold with what the scene shows. Game seats the player and
 * three bots; a test then opens the part it needs, calls it directly and lets time go by with
 * pass(). Seats are the hall's numbers while places count from the player's own seat, so acting
 * for one number often shows at another.
 */
#include "table/panels/PanelGuest.h"

#include "shell/View.h"
#include "table/dormant/OlderRequests.h"
#include "table/dormant/marks/ChipPilePart.h"
#include "table/dormant/marks/SeatMarksPart.h"

#include <QQmlComponent>

using namespace RoomConfig;

/// The player sits at seat 2, so that the bots at seats 3, 4 and 1 are at the places 2, 3 and 5.
class MarksTest : public AtTable {
    Q_OBJECT

    struct Game {
        explicit Game(MarksTest &test) : me(test.hall(), "Asha"), room(test.openRoom(me.id))
        {
            me.settleIn(room, 2);
            for (const int seat : {1, 3, 4})
                test.addBot(room, "Meera", seat);
        }
        template <typename Part>
        Part &open()
        {
            me.table().panels()->open(Part::id);
            return *me.part<Part>();
        }
        void at(hall::Seat seat, int operation)
        {
            room.operate(room.state().playerAt(seat), operation);
            settle();
        }
        // The result is in the view's coordinates, so items with different parents can be
        // compared.
        QPoint middleOf(const QString &path)
        {
            const QQuickItem *item = me.item(path);
            return item->mapToItem(me.table().view(), item->boundingRect().center()).toPoint();
        }

        // Declared before the room, because opening the room needs this guest's id.
        PanelGuest me;
        hall::Room &room;
    };

private slots:
    void chipsGoToTheWinnersHeadAndTheRestWithTheHand()
    {
        Game game(*this);
        ChipPile &pile = *game.open<ChipPilePart>().pile();
        pile.setJettonConfig(JettonFactory::RoomType::goldRoom, 500, {1000, 2500, 5000, 12'500});
        pile.setJettons(50'000);
        game.me.shot("chip_pile");
        QCOMPARE(game.me.textOf("jetton1/bet_text"), pile.jettonSprites()[0].face.bet_text);

        pile.collectJettons({3, 5}, [] {});
        pass(100ms);
        const QList<QQuickItem *> chips = game.me.item("ChipPileLayer")->childItems();
        // The winners take turns, so chip 0 is on head 3 and chip 1 on head 5. A chip's position
        // is relative to its layer, so this sum matches middleOf() only while the layer lies at
        // the view's origin.
        for (const auto &[chip, head] : {std::pair{0, "btn_head_info3"}, {1, "btn_head_info5"}})
            QCOMPARE((chips[chip]->position() + chips[chip]->boundingRect().center()).toPoint(), game.middleOf(head));

        pile.setJettons(500);
        QVERIFY(game.me.sees("jetton1"));
        // The chip just laid must vanish with the start of the next hand, without being collected.
        game.at(2, GAME_START);
        QVERIFY(!game.me.sees("jetton1"));
    }

    void everyChipMakesAButton()
    {
        Game game(*this);
        QQmlComponent component(qmlEngine(game.me.table().view()));
        component.setData("import Velkora.Table; JettonButton {}", {});
        for (int image = 1; image <= JettonFactory::imageCount; ++image) { // a missing picture warns
            QObject *button =
                component.createWithInitialProperties({{"parent", QVariant::fromValue(game.me.table().view())},
                                                       {"image", image},
                                                       {"text", "20000"},
                                                       {"x", image * 64 - 40},
                                                       {"y", 560 + image % 2 * 140}});
            QVERIFY2(button, qPrintable(component.errorString()));
            // The visual parent given above doesn't own the button; this QObject parent does, and
            // deletes it with the view.
            button->setParent(game.me.table().view());
        }
        game.me.shot("chip_buttons");
        QCOMPARE(game.me.textOf("jetton_button/jettonlv"), "×1");
        QVERIFY(!game.me.sees("jetton_mask"));
    }

    void eachFloatingTextKeepsItsOwnTime()
    {
        Game game(*this);
        PanelGuest &me = game.me;
        FloatingTexts &texts = *game.open<SeatMarksPart>().floatingTexts();
        QStringList ended;
        using enum FloatingTexts::Metal;
        // A text appears after its delay and lasts 1200 ms: the loss from 400 to 1600, the gain
        // from 1000 to 2200. There is no place 6, so that text never counts as shown and its end
        // isn't reported.
        texts.ShowTextFloatInOut(2, 1s, "+120", Gold, [&] { ended << "gain"; });
        texts.ShowTextFloatInOut(5, 400ms, "-35", Silver, [&] { ended << "loss"; });
        texts.ShowTextFloatInOut(6, 0s, "+1", Gold, [&] { ended << "nobody"; });
        pass(999ms);
        QVERIFY(me.reads("-35") && !me.reads("+120"));
        pass(1ms);
        me.shot("floating_texts");
        QCOMPARE(me.item("add_score2")->property("middle").toInt(), game.middleOf("btn_head_info2").y() - 160);
        pass(600ms);
        QCOMPARE(ended, QStringList{"loss"});
        QCOMPARE(me.item("add_score2")->opacity(), 1);
        pass(599ms);
        QCOMPARE(ended.size(), 1);
        pass(1ms);
        QCOMPARE(ended, QStringList({"loss", "gain"}));
        QCOMPARE(texts.rowCount(), 0);
    }

    void largeMarksStayOnTheScreenAndGoWithTheProgram()
    {
        Game game(*this);
        ChipPile &pile = *game.open<ChipPilePart>().pile();
        pile.setJettonConfig(JettonFactory::RoomType::goldRoom, 500, {});
        pile.setJettons(2000);
        pile.collectJettons({3}, [] {});
        FloatingTexts &texts = *game.open<SeatMarksPart>().floatingTexts();
        for (const int place : {2, 5})
            texts.ShowTextFloatInOut(place, 0s, "+1234567890", FloatingTexts::Metal::Gold);
        // After 10 ms the texts and the chips are still under way, so the end of the test destroys
        // the table in the middle of their animations.
        pass(10ms);
        game.me.shot("large_texts");
        QVERIFY(game.me.sees("add_score2") && game.me.sees("jetton1"));
        QCOMPARE(game.me.overflowingTexts(), QStringList());
    } // a layout that warns as it goes fails the test

    void theCountdownStartsAnewAndEndsAtTwoZeros()
    {
        Game game(*this);
        SeatMarksPart &marks = game.open<SeatMarksPart>();
        QVERIFY(!game.me.sees("bearing_time"));
        marks.startCountTime();
        pass(1500ms);
        // One full second has passed, so a count without an argument begins at 15.
        QCOMPARE(game.me.textOf("bearing_time"), "14");
        game.me.shot("countdown");
        marks.startCountTime(10);
        pass(1900ms);
        // The new count ticks from its own start: 1.9 s hold one full second, 10 - 1 = 9. Ticks
        // left over from the first count, due 0.5 and 1.5 s after the restart, would bring it
        // lower.
        QCOMPARE(game.me.textOf("bearing_time"), "09");
        // That makes 11.9 s for a count of 10, so it has to stop at 00 and stay there.
        pass(10s);
        QCOMPARE(game.me.textOf("bearing_time"), "00");
    }

    void onlyThoseStillInTheHandAreFighters()
    {
        Game game(*this);
        SeatMarksPart &marks = game.open<SeatMarksPart>();
        game.at(2, GAME_START);
        QVERIFY(game.me.awaitTurn());
        game.at(4, GAME_PACK);
        QList<SeatNumber> seats;
        for (const TablePlayer &player : OlderRequests(game.me.table()).GetFighters())
            seats << player.tablepos;
        // Seat 4 has folded and the player's own seat 2 is left out. The rest come in the order of
        // their places, 2 and 5, not of their seat numbers.
        QCOMPARE(seats, QList<SeatNumber>({3, 1}));

        // Of these, 1 is the player's own place, 3 has folded, 4 is an empty seat and 9 is no
        // place at all, which leaves 2 and 5.
        const QList<int> all{1, 2, 3, 4, 5, 9};
        marks.ShowFighters(all, false, 1);
        QVERIFY(marks.fighters().isEmpty());
        marks.ShowFighters(all, true, 1);
        QCOMPARE(marks.fighters(), QList({2, 5}));
        marks.selectPlayer(2);
        QVERIFY(marks.fighters().isEmpty());

        marks.ShowFighters(all, true, 1);
        // With the last two bots out the hand settles, and the marks must go although nobody was
        // selected.
        game.at(3, GAME_PACK);
        game.at(1, GAME_PACK);
        QVERIFY(passUntil([&] { return game.me.table().hand()->isSettling(); }));
        QVERIFY(marks.fighters().isEmpty());
    }

    void aHeadIsGreyUntilTheNextHandAndTheBetGlowsWhenAsked()
    {
        Game game(*this);
        TableSeats &seats = *game.me.table().seats();
        const auto isGrey = [&](int place) {
            return game.me.item(QString("head_img%1").arg(place))->property("grey").toBool();
        };
        // Place 0 doesn't exist and nobody sits at place 4, so the call has to cope with both.
        for (const int place : {0, 2, 3, 4})
            seats.setHeadGrayEffect(place);
        seats.removeHeadGrayEffect(3);
        QVERIFY(isGrey(2) && !isGrey(3) && !isGrey(1));
        game.me.shot("grey_head");
        game.at(2, GAME_START);
        QVERIFY(!isGrey(2));

        QVERIFY(game.me.awaitTurn());
        QVERIFY(!game.me.sees("autoBetAnimation"));
        game.me.table().actionBar()->AutoBetAnimation(true);
        QVERIFY(game.me.sees("fight_genzhu_btn/autoBetAnimation"));
        game.me.shot("bet_glow");
        game.me.table().actionBar()->AutoBetAnimation(false);
        QVERIFY(!game.me.sees("autoBetAnimation"));
    }
};

QTEST_MAIN(MarksTest)
#include "MarksTest.moc"
