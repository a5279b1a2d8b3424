/*
 * Checks the animations over the table frame by frame: the notices of CardEffectsPart, the compare
 * overlay PKPart and the collisions of PkAnimePart. A test starts a range of frames and hands
 * missed() a list of sights; it turns the clock to each one and returns those whose node differs,
 * so an empty list means success. The other tests cover the callbacks: when they run, how often,
 * and what happens when a compare is replaced, ended by back or cut off with the table.
 */
#include "table/panels/PanelGuest.h"

#include "shell/View.h"
#include "table/dormant/effects/CardEffectsPart.h"
#include "table/dormant/effects/PKPart.h"
#include "table/dormant/effects/PkAnimePart.h"

class EffectsTest : public AtTable {
    Q_OBJECT

    /// What a node shows at a frame; y upwards and opacity up to 255, as in the storyboards.
    struct Sight {
        int frame;
        QString node;
        QString property;
        double value;
    };

    // Turns a node's state into the units of a Sight. Qt counts y downwards and opacity up to 1,
    // so a node at y 25 reads -25 and an opacity of 0.8 reads 204.
    static double read(const QQuickItem *node, const QString &property)
    {
        if (property == "y")
            return -node->y();
        if (property == "opacity")
            return node->opacity() * 255;
        // Measures where a step of 1 along the node lands in its parent. A mirrored node gives a
        // negative value, as vsword does with -1.
        if (property == "scaleX")
            return node->mapToItem(node->parentItem(), {1, 0}).x() - node->x();
        return node->property(qPrintable(property)).toDouble();
    }
    // Goes in steps of 1 ms, far shorter than a frame at sixty a second, so that no frame is
    // jumped over. It gives up when the timeline stops, which keeps a frame beyond the end from
    // looping forever.
    static void turnTo(const Timeline *timeline, int frame)
    {
        while (timeline->isPlaying() && timeline->frame() < frame)
            Clock::advance(1ms);
    }
    /// Turns the clock from sight to sight, and gives those that are wrong.
    static QStringList missed(PanelGuest &guest, const Timeline *timeline, const QList<Sight> &sights)
    {
        QStringList wrong;
        for (const Sight &sight : sights) {
            turnTo(timeline, sight.frame);
            const QQuickItem *node = guest.item(sight.node);
            // A node that isn't found gives NaN. Comparisons with NaN are false, so the negated
            // test below counts it as wrong, where a plain >= 0.01 would let it through.
            const double value = node ? read(node, sight.property) : qQNaN();
            if (timeline->frame() != sight.frame || !(qAbs(value - sight.value) < 0.01))
                wrong << QString("%1 %2.%3 %4").arg(timeline->frame()).arg(sight.node, sight.property).arg(value);
        }
        return wrong;
    }
    // Opening the panel only creates the part; nothing is shown until onPK() is called.
    static PKPart *overlayOf(PanelGuest &guest)
    {
        guest.table().panels()->open(PanelId::Compare);
        return guest.part<PKPart>();
    }
    // The long name shows that the overlay shortens names too, and the heads come from bot
    // accounts of the hall.
    QList<TablePlayer> rivals()
    {
        return {{.name = "Venkatanara", .headImgUrl = hall().accounts().createBot().head},
                {.name = "Amina", .headImgUrl = hall().accounts().createBot().head}};
    }

private slots:
    void theTurnNoticeCallsBackAtOnceAndTakesNoTouches()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        QVERIFY(!guest.part<CardEffectsPart>());
        int calledAt = 0;
        // Nothing moves the clock before the check, so a frame of 240 instead of the initial 0
        // proves that the callback ran within the call itself, on the first frame of the notice.
        guest.table().cards()->PlayRoundEffect([&] { calledAt = guest.part<CardEffectsPart>()->animation()->frame(); });
        QCOMPARE(calledAt, 240);
        const Timeline *timeline = guest.part<CardEffectsPart>()->animation();
        QCOMPARE(missed(guest, timeline,
                        {{245, "pic_myturn_bg", "opacity", 0},
                         {245, "so_words4", "x", 145},
                         {245, "so_particle", "x", -99},
                         {252, "words_myturn", "scale", 0.75},
                         {290, "pic_myturn_bg", "opacity", 204},
                         {290, "pic_myturn_bg", "y", -25}}),
                 QStringList());
        guest.shot("turn_notice");
        // The menu opens while the notice is still playing, so the notice lets touches through.
        QVERIFY(guest.click("menu_btn") && guest.isOpen(PanelId::Menu));

        // Started again at frame 290, the notice goes back to 240 instead of playing on. This time
        // there is no callback, which must be allowed.
        guest.table().cards()->PlayRoundEffect();
        QCOMPARE(missed(guest, timeline,
                        {{240, "words_myturn", "opacity", 0},
                         {300, "words_myturn", "opacity", 127.5},
                         {320, "pic_myturn_bg", "opacity", 0}}),
                 QStringList());
    }

    void theWinWordsPopUpAndArePutBack()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        guest.table().panels()->open(PanelId::CardEffects, QString("so_anime"));
        Timeline *timeline = guest.part<CardEffectsPart>()->animation();
        // The words are placed beyond the left edge of the scene. Moving so_origin brings them
        // into the picture, and the sights aren't affected because they are read relative to the
        // parent.
        QVERIFY(guest.item("so_words4")->mapToScene({60, 0}).x() < 0);
        guest.item("so_origin")->setX(628);
        // The words come one after another: at frame 97 the first is at 1.2 times its size, the
        // second at a quarter of its opacity and the third still hidden. The notice of the turn
        // shares the part and must stay hidden.
        QCOMPARE(missed(guest, timeline,
                        {{97, "so_words1", "scale", 1.2},
                         {97, "so_words2", "opacity", 63.75},
                         {97, "so_words3", "opacity", 0},
                         {97, "so_particle", "x", -330.2},
                         {115, "so_words4", "scale", 1.2},
                         {115, "words_myturn", "opacity", 0}}),
                 QStringList());
        guest.shot("win_words");
        QVERIFY(guest.texts().contains("W") && guest.texts().contains("!"));
        QCOMPARE(missed(guest, timeline,
                        {{190, "so_words1", "y", -10},
                         {190, "so_words2", "scale", 0.9},
                         {211, "so_words3", "x", 70},
                         {211, "so_words4", "opacity", 0}}),
                 QStringList());
        // Another range on the same timeline has to set the nodes afresh, as so_words3 was left at
        // 70 and starts here at 41.
        timeline->play("num_anime");
        QCOMPARE(missed(guest, timeline,
                        {{10, "so_words3", "x", 41}, {10, "so_words3", "scale", 0.5}, {80, "so_particle", "x", -388}}),
                 QStringList());
    }

    void aCompareMasksTheLoserAndCallsBack()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        PKPart *overlay = overlayOf(guest);
        QVERIFY(!overlay->view());
        // Makes the test fail on a warning that mentions an svg, such as a picture that can't be
        // loaded.
        QTest::failOnWarning(QRegularExpression(R"(\.svg)"));
        // The two types use separate ranges of equal length, so every sight is given relative to
        // the first frame. Type 1 starts at 0 and masks the second player, type 2 starts at 130
        // and masks the first.
        struct Play {
            int type, first;
            QString mask, title, otherMask, otherTitle;
        };
        for (const Play &play : {Play{1, 0, "mask_p2", "loser", "mask_p1", "winner"},
                                 Play{2, 130, "mask_p1", "winner", "mask_p2", "loser"}}) {
            int calls = 0;
            guest.audio().effects.clear();
            // Adds 100 if the overlay is still visible and 1 if not. A total of 1 thus means a
            // single call, made after the overlay was hidden.
            overlay->onPK(rivals(), play.type, [&] { calls += overlay->view()->isVisible() ? 100 : 1; });
            QCOMPARE(guest.audio().timesPlayed(Sound::SideShow), 1);
            QCOMPARE(guest.textOf("name_text_1") + guest.textOf("name_text_2"), "Venkatan..Amina");
            const int at = play.first;
            QCOMPARE(missed(guest, overlay->animation(),
                            {{at, "playerhd2", "x", 1020},
                             {at, play.otherTitle, "opacity", 0},
                             {at + 5, "playerhd1", "x", -344.86},
                             {at + 5, "playerhd1", "opacity", 0},
                             {at + 15, "playerhd2", "x", 525.14},
                             {at + 15, "playerhd2", "opacity", 255},
                             {at + 25, "light_line", "scaleX", 1.5}}),
                     QStringList());
            guest.shot("compare_streak");
            // The mask appears from one frame to the next, without a fade, while the title is
            // halfway in at 49. The other mask and title must stay hidden to the end.
            QCOMPARE(missed(guest, overlay->animation(),
                            {{at + 40, play.mask, "opacity", 0},
                             {at + 41, play.mask, "opacity", 255},
                             {at + 49, play.title, "opacity", 127.5},
                             {at + 119, play.title, "opacity", 255},
                             {at + 119, play.otherMask, "opacity", 0},
                             {at + 119, play.otherTitle, "opacity", 0}}),
                     QStringList());
            guest.shot("compare_" + play.mask);
            // During a compare the overlay takes the touch, so the menu stays shut. Once it is
            // over, the same click opens the menu.
            QVERIFY(guest.click("menu_btn") && !guest.isOpen(PanelId::Menu));
            QCOMPARE(calls, 0);
            // A compare takes 120 frames: type 1 ends at 120, type 2 at 250.
            turnTo(overlay->animation(), at + 120);
            QCOMPARE(calls, 1);
        }
        QVERIFY(guest.click("menu_btn") && guest.isOpen(PanelId::Menu));
    }

    void onlyTheLastCompareCallsBack()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        PKPart *overlay = overlayOf(guest);
        QStringList calls;
        // A compare needs two players. Three are ignored, without a picture, a sound or a
        // callback.
        overlay->onPK(QList<TablePlayer>(3), 1, [&] { calls << "three"; });
        QVERIFY(!guest.sees("PKLayer") && guest.audio().timesPlayed(Sound::SideShow) == 0);

        overlay->onPK(rivals(), 1, [&] { calls << "first"; });
        // Waits until the first player's picture has loaded, since otherwise the check after the
        // second compare couldn't tell that it was taken away again.
        const auto hasOwnHead = [&] { return guest.item("head_img_1")->property("ready").toBool(); };
        QVERIFY(waitFor(hasOwnHead));
        pass(1500ms);
        // Replaces the first compare, whose callback is dropped. The call with no players after it
        // is ignored and doesn't disturb the second one.
        overlay->onPK({{.name = "Wei"}, {}}, 1, [&] { calls << "second"; });
        overlay->onPK({}, 1, [&] { calls << "none"; });
        QVERIFY(!hasOwnHead() && guest.textOf("name_text_1") == "Wei");
        // The two seconds count from the second compare. The first would have ended within this
        // time, so the empty list also shows that it was dropped.
        pass(1999ms);
        QVERIFY(calls.isEmpty());
        pass(1ms);
        QCOMPARE(calls, QStringList{"second"});

        overlay->onPK(rivals(), 1, [&] { calls << "left"; });
        // Leaving the table in the middle of a compare drops its callback for good.
        guest.app().exitSubGame();
        pass(3s);
        QCOMPARE(calls, QStringList{"second"});
    }

    void backEndsACompareAndOtherwisePassesItBy()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        PKPart *overlay = overlayOf(guest);
        int calls = 0;
        guest.table().panels()->open(PanelId::Rules);
        // Type 0 is neither of the two with a result, but it is still shown and calls back.
        overlay->onPK(rivals(), 0, [&] { ++calls; });
        // The rules go first, although the compare was started after them.
        guest.pressBack();
        QVERIFY(!guest.sees("HelpLayer") && guest.sees("PKLayer"));
        // Ending the compare early runs its callback at once. The three seconds after it show that
        // it doesn't run a second time.
        guest.pressBack();
        QVERIFY(calls == 1 && !guest.sees("PKLayer") && guest.box().isEmpty());
        pass(3s);
        QCOMPARE(calls, 1);

        // Played without a callback and to its end. The overlay is then closed, and back must no
        // longer stop at it.
        overlay->onPK(rivals(), 1);
        QVERIFY(guest.sees("PKLayer"));
        pass(2s);
        guest.pressBack();
        QVERIFY(waitFor([&] { return !guest.sees("TableScene"); })); // the table's own answer: a watcher leaves
    }

    void theCallbackMayCloseTheTable()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        // The callback takes away the table that owns the running overlay, so the overlay must
        // cope with that at the end of its own animation.
        overlayOf(guest)->onPK(rivals(), 1, [&] { guest.app().exitSubGame(); });
        pass(2s);
        QVERIFY(!guest.sees("TableScene") && !guest.sees("PKLayer"));
    }

    void theCollisionsPlayInEitherOrder()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        auto *layout = new PkAnimePart(&guest.table());
        const QList<TablePlayer> players = rivals();
        // The players are set before the part is activated, and the first picture is taken before
        // a range is played.
        layout->setPlayers(players[0], players[1]);
        QVERIFY(layout->activate());
        guest.shot("collision_rest");
        Timeline *timeline = layout->animation();
        QStringList heard;
        // Adds the frame to each name, so that the text below shows the order of the events and
        // when they came.
        const auto hear = [&](const QString &name) { heard << name + QString::number(timeline->frame()); };
        connect(timeline, &Timeline::frameEvent, layout, hear);
        connect(timeline, &Timeline::ended, layout, [&] { hear("end"); });

        // The second round starts from the end of win_pk, where player2_card is invisible. It must
        // be fully visible again at frame 0, so each range has to put back what the other one
        // left.
        for (int round = 0; round < 2; ++round) {
            timeline->play("lose_pk");
            // vsword flips over by way of a width of 0 at frame 15 to its mirror image at 30.
            QCOMPARE(missed(guest, timeline,
                            {{0, "player2_card", "x", 220},
                             {0, "player2_card", "opacity", 255},
                             {15, "vsword", "scaleX", 0},
                             {30, "vsword", "scaleX", -1},
                             {36, "player1_card", "y", 41.53},
                             {36, "player1_card", "rotation", -12.22}}),
                     QStringList());
            guest.shot("collision_lose");
            QCOMPARE(missed(guest, timeline,
                            {{38, "light_line", "scaleX", 2},
                             {100, "player1_card", "x", -218.6275},
                             {100, "player1_card", "opacity", 0},
                             {100, "shadow_player1", "x", -151.1529},
                             {100, "player2_card", "x", 61.1288}}),
                     QStringList());
            timeline->play("win_pk");
            QCOMPARE(missed(guest, timeline,
                            {{101, "player1_card", "opacity", 255},
                             {101, "player2_card", "x", 220},
                             {153, "player2_card", "rotation", 5},
                             {153, "player2_card", "x", 75.5966},
                             {163, "player2_card", "x", 151.73}}),
                     QStringList());
            guest.shot("collision_win");
            QCOMPARE(
                missed(guest, timeline, {{200, "player2_card", "opacity", 0}, {200, "player1_card", "x", -60.3481}}),
                QStringList());
            // Each range sends particle_act twice on the same frame and ends once, on its last
            // frame. The exchange empties the list for the next round.
            QCOMPARE(std::exchange(heard, {}).join(' '),
                     "particle_act33 particle_act33 end100 particle_act152 particle_act152 end200");
        }
    }
};

QTEST_MAIN(EffectsTest)
#include "EffectsTest.moc"
