#include "ClubsFixture.h"

#include "model/texts/LangUtil.h"
#include "screens/clubs/home/ClubHomePart.h"
#include "support/SlowLine.h"

/// Walks at random through a player's clubs on a bad line. Wherever one ends, he reads of that club alone, nothing is
/// still loading, and what he has ordered was answered or reported. Without a number in VELKORA_WALKS they are few.
class ClubWalkTest : public ClubsFixture {
    Q_OBJECT

    static constexpr int steps = 15;
    static constexpr Milliseconds patience = 13s; ///< for an answer, or two that are given up one after the other

    struct Walker {
        ClubPlayer &me;
        QRandomGenerator random;
        QStringList path;

        /// One of these that shows, or the way back.
        void step()
        {
            static const QStringList buttons{"club_1",
                                             "club_2",
                                             "club_3",
                                             "ClubHomeLayer/choice_0",
                                             "ClubHomeLayer/choice_1",
                                             "btn_notice",
                                             "ClubNoticeLayer/choice_0",
                                             "ClubNoticeLayer/choice_1",
                                             "Button_Pass",
                                             "Button_Ignore",
                                             "btn_menu",
                                             "btn_more_user",
                                             "Button_Admin",
                                             "Btn_Add",
                                             "Btn_Del",
                                             "Panel_SearchClub",
                                             "Button_Edit_Name",
                                             "btn_create",
                                             "Button_Add",
                                             "join_btn",
                                             "list_failed/action_btn",
                                             "btn_career",
                                             "btn_club",
                                             "btn_main"};
            if (me.sees("LBTipsLayer"))
                return press(random.bounded(4) > 0 ? "LBTipsLayer/ok_btn" : "LBTipsLayer/cancel_btn");
            for (int tries = 0; tries < 12; ++tries) {
                const QString button = buttons[random.bounded(buttons.size())];
                if (random.bounded(12) > 0 && me.sees(button))
                    return press(button);
            }
            path << "back";
            me.pressBack();
        }

        void press(const QString &button)
        {
            path << button;
            (void)me.click(button);
        }
    };

    /// What is wrong with the screen; empty if nothing is.
    static QString faultOf(ClubPlayer &me)
    {
        if (me.sees("LBLoadingLayer"))
            return "the spinner turns";
        for (const char *list : {"ClubHomeLayer", "ClubNoticeLayer", "ClubMemberLayer", "LobbyClubLayer"}) {
            if (me.sees(QString("%1/list_loading").arg(list)))
                return QString("%1 loads").arg(list);
        }
        if (me.sees("ClubHomeLayer/list_empty") && !me.sees("ClubNoticeLayer") && !me.sees("JoinClubLayer"))
            return "the home is empty";
        const ClubHomePart *home = me.part<ClubHomePart>();
        for (const QString &words : me.texts()) {
            const QString of = words.section(" of ", 1);
            if (home && !of.isEmpty() && of != QChar(char('@' + home->getClubId())))
                return QString("club %1 shows \"%2\"").arg(home->getClubId()).arg(words);
        }
        return {};
    }

private slots:
    void endsWhereHeIs_data()
    {
        QTest::addColumn<quint32>("seed");
        bool isNumber = false;
        const int asked = qEnvironmentVariableIntValue("VELKORA_WALKS", &isNumber);
        for (int seed = 1; seed <= (isNumber ? asked : 4); ++seed)
            QTest::addRow("%d", seed) << quint32(seed);
    }

    void endsWhereHeIs()
    {
        QFETCH(quint32, seed);
        ClubPlayer me(hall(), "Amina");
        for (const char *name : {"A", "B", "C"})
            foundFull(me.id, name);
        me.restart();
        me.reachLobby();

        Walker walker{me, QRandomGenerator(seed), {}};
        SlowLine line(hall(), seed, {.longestWait = Milliseconds(walker.random.bounded(5900)), .lostPercent = 4});
        for (int step = 0; step < steps; ++step) {
            walker.step();
            if (walker.random.bounded(30) == 0) {
                walker.path << "cut";
                line.cut();
            }
            pass(Milliseconds(walker.random.bounded(3000)));
        }
        pass(patience);
        const QString fault = faultOf(me);
        if (!fault.isEmpty())
            me.shot(QString("walk_%1").arg(seed));
        QVERIFY2(fault.isEmpty(), qPrintable(fault + " after " + walker.path.join(", ")));
    }
};

QTEST_MAIN(ClubWalkTest)
#include "ClubWalkTest.moc"
