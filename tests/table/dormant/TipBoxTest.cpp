/*
 * Checks the tip boxes of the table: which buttons a TipsInfo brings up, which callbacks they run
 * and in what order, and whether the box closes afterwards. The callbacks made by note() write
 * their names into one list, which a test compares with the names it expects. That list outlives a
 * single test, so tests clear it before they rely on it. Boxes are opened through the table's
 * panels or activated directly, and setInfo() then changes one that is already open.
 */
#include "table/panels/PanelGuest.h"

#include "support/RecordedAudio.h"
#include "table/dormant/dialogs/CommonTipsPart.h"

class TipBoxTest : public AtTable {
    Q_OBJECT

    QStringList m_ran;

    // Captures the name by value, because the callback runs long after the argument is gone.
    TipsInfo::Callback note(const QString &name)
    {
        return [this, name] { m_ran << name; };
    }
    // Gives back the part as well, so that a test can call setInfo() or deactivate() on the box it
    // has just opened.
    static TipsPart *open(PanelGuest &guest, const TipsInfo &info, const QString &id = PanelId::TipBox)
    {
        guest.table().panels()->open(id, info);
        return guest.table().getPart<TipsPart>(id);
    }

private slots:
    void eachControlRunsItsCallbacks()
    {
        // One has no left_click, and that alone leaves the box with a single button: right_click
        // is set in every case, yet cancel_btn_2 stays away.
        enum Form { One, Two, Price };
        struct Case {
            QString id;
            Form form;
            bool flags; // okdeactivate and canceldeactivate
            QString control;
            QString ran;
            bool staysOpen;
        };
        // The ok side runs mid_click before left_click. The flags decide whether ok and cancel
        // close a TipBox, but close_btn and back close it even when they are false, and a
        // RichTipBox closes in spite of them. A RichTipBox also shows the ordinary two buttons for
        // the price type.
        const QList<Case> cases{
            {PanelId::TipBox, One, true, "ok_btn_1", "mid", false},
            {PanelId::TipBox, Two, true, "ok_btn_2", "mid left", false},
            {PanelId::TipBox, Two, true, "cancel_btn_2", "right", false},
            {PanelId::TipBox, Two, false, "ok_btn_2", "mid left", true},
            {PanelId::TipBox, Two, false, "cancel_btn_2", "right", true},
            {PanelId::TipBox, Two, false, "close_btn", "close", false},
            {PanelId::TipBox, Two, false, "back", "", false},
            {PanelId::TipBox, Two, true, "beside", "", true},
            {PanelId::TipBox, Price, true, "Button_bind", "right", false},
            {PanelId::TipBox, Price, true, "close_btn", "close", false},
            {PanelId::VerticalTipBox, Price, true, "Button_continue", "mid left", false},
            {PanelId::VerticalTipBox, Price, true, "Button_bind", "right", false},
            {PanelId::RichTipBox, One, false, "ok_btn_1", "mid", false},
            {PanelId::RichTipBox, Price, false, "ok_btn_2", "mid left", false},
            {PanelId::RichTipBox, Two, false, "cancel_btn_2", "right", false},
        };
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        for (const Case &one : cases) {
            const QByteArray which = QString("%1 %2 %3").arg(one.id).arg(one.form).arg(one.control).toUtf8();
            m_ran.clear();
            guest.audio().effects.clear();
            TipsPart *box = open(guest,
                                 {.type = one.form == Price ? TipsInfo::Type::BindPrice : TipsInfo::Type::Normal,
                                  .left_click = one.form == One ? nullptr : note("left"),
                                  .mid_click = note("mid"),
                                  .right_click = note("right"),
                                  .close_click = note("close"),
                                  .okdeactivate = one.flags,
                                  .canceldeactivate = one.flags},
                                 one.id);
            QVERIFY2(one.form != One || !guest.sees("cancel_btn_2"), which);
            // Back closes the box without running a callback, not even close_click.
            if (one.control == "back")
                guest.pressBack();
            else if (one.control == "beside")
                QVERIFY(guest.click("menu_btn") && !guest.isOpen(PanelId::Menu));
            else
                QVERIFY2(guest.click("TipsLayer/" + one.control), which);
            QVERIFY2(m_ran.join(' ') == one.ran, which);
            QVERIFY2(guest.sees("TipsLayer") == one.staysOpen, which);
            // One click sound for each button, even if it runs two callbacks, and none for back or
            // a click beside the box.
            QVERIFY2(guest.audio().timesPlayed(Sound::Click) == (one.ran.isEmpty() ? 0 : 1), which);
            // Some cases leave the box open, and the next one has to start from a closed box.
            box->deactivate();
        }
    }

    void thePriceFormTurnsIntoAChoice()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        // Declared ahead of the infos because the callback in price refers to it. It is set by the
        // time a button can be clicked.
        TipsPart *box = nullptr;
        const TipsInfo choice{.info_txt = "How to pay?", .left_click = note("card"), .left_txt = "Card"};
        // With okdeactivate false the box is still open after Button_continue, so the callback can
        // turn it into the choice.
        const TipsInfo price{.type = TipsInfo::Type::BindPrice,
                             .left_click = [&] { box->setInfo(choice); },
                             .right_txt = "Cash",
                             .okdeactivate = false,
                             .hide_close_btn = true,
                             .unbindPrice = "￥12",
                             .bindPrice = "￥8"};
        box = open(guest, price, PanelId::VerticalTipBox);
        // The vertical box words this label differently from the TipBox below, given the same
        // info.
        QCOMPARE(guest.textOf("Text_cost1"), "Without a partner: ");
        box->deactivate();

        box = open(guest, price);
        guest.shot("tip_price");
        QCOMPARE(guest.textOf("Text_cost1") + guest.textOf("Text_value1"), "Price now: ￥12");
        QCOMPARE(guest.textOf("Text_value2"), "￥8");
        // The price form shows its close button in spite of hide_close_btn, and has no place for
        // right_txt.
        QVERIFY(guest.sees("TipsLayer/close_btn") && !guest.reads("Cash"));
        QVERIFY(guest.item("Button_bind")->x() < guest.item("Button_continue")->x());

        QVERIFY(guest.click("Button_continue"));
        guest.shot("tip_two");
        QCOMPARE(guest.textOf("TipsLayer/info"), "How to pay?");
        // The choice brings no right_txt of its own, so "Cash" from the price info is still there
        // and now appears on the second button.
        QCOMPARE(guest.textOf("ok_btn_2") + guest.textOf("cancel_btn_2"), "CardCash");
        QVERIFY(guest.item("ok_btn_2")->x() < guest.item("cancel_btn_2")->x());
        m_ran.clear();
        // The choice doesn't repeat okdeactivate, which is therefore back at its default, and ok
        // closes the box.
        QVERIFY(guest.click("ok_btn_2") && !guest.sees("TipsLayer"));
        QCOMPARE(m_ran, QStringList{"card"});
    }

    void wordsStayUntilTheBoxIsOpenedAnew()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        m_ran.clear();
        TipsPart *box = open(guest, {.info_txt = "<b>First</b>", .left_info = "Fine", .hide_close_btn = true});
        QVERIFY(guest.textOf("ok_btn_1") == "Fine" && !guest.sees("TipsLayer/close_btn"));
        // The message isn't given again and stays, tags and all, as plain text. The hidden close
        // button comes back and the ok button reads "OK", so not everything is kept.
        box->setInfo({.left_click = note("old")});
        QVERIFY(guest.textOf("ok_btn_2") == "OK" && guest.sees("TipsLayer/close_btn") && guest.reads("<b>First</b>"));
        // Where both are given, left_txt goes before left_info.
        box->setInfo({.mid_click = note("old"), .left_info = "Loses", .left_txt = "Wins"});
        QCOMPARE(guest.textOf("ok_btn_1"), "Wins");

        // Opening the box anew drops the old message, the button's words and the callbacks; "old"
        // would be in the list otherwise.
        open(guest, {});
        QCOMPARE(guest.textOf("TipsLayer/info") + guest.textOf("ok_btn_1"), "OK");
        QVERIFY(guest.click("ok_btn_1") && m_ran.isEmpty());
        // Changing a closed box doesn't bring it back.
        box->setInfo({.info_txt = "Too late"});
        QVERIFY(!guest.sees("TipsLayer"));

        // 880 characters are more than fit, so the text must scroll while the button stays within
        // reach.
        open(guest, {.info_txt = QString("On and on. ").repeated(80)});
        guest.shot("tip_long");
        QVERIFY(guest.item("info_scroll")->property("interactive").toBool());
        QVERIFY(guest.click("ok_btn_1") && !guest.sees("TipsLayer"));
    }

    void aSecondRichTextReplacesTheFirst()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        const QString markup = "You have won <font color=E3B341 size=40 bold=1>120</font> coins.<break>Play on?";
        const QList<TipsPart *> boxes{new CommonTipsPart(&guest.table()), new CommonVerticalTipsPart(&guest.table())};
        for (TipsPart *box : boxes) {
            // These boxes show the close button even though the info asks to hide it.
            box->activate(TipsInfo{.info_txt = "First", .hide_close_btn = true});
            QVERIFY(guest.sees("TipsLayer/close_btn"));
            box->setInfo({.info_txt = markup});
            guest.shot("tip_rich");
            // The part keeps the markup as it was given, but none of it may be readable on the
            // screen.
            QCOMPARE(guest.textOf("richText"), markup);
            QVERIFY(!guest.reads("<font"));
            QVERIFY(guest.click("ok_btn_1") && !guest.sees("TipsLayer"));
        }
    }

    void aCallbackMayCloseTheTable()
    {
        PanelGuest guest(hall(), "Asha");
        guest.enter(openRoom(guest.id));
        m_ran.clear();
        // mid_click runs first and leaves the table, and left_click must still run after it. The
        // box therefore can't drop its callbacks when the table goes.
        open(guest, {.left_click = note("left"), .mid_click = [&] { guest.app().exitSubGame(); }});
        QVERIFY(guest.click("ok_btn_2"));
        QVERIFY(!guest.sees("TipsLayer") && !guest.sees("TableScene"));
        QCOMPARE(m_ran, QStringList{"left"});
    }
};

QTEST_MAIN(TipBoxTest)
#include "TipBoxTest.moc"
