#include "ClubsFixture.h"

#include "model/account/GameUser.h"
#include "screens/clubs/home/ClubHomePart.h"
#include "support/SlowLine.h"

/// Walks at random through a player's clubs on a bad line. Wherever one ends, he reads of that club alone, nothing is
/// still loading, and his clubs are as the hall has them; and each order that he stays for gets a word. They are few,
/// or as many as VELKORA_WALKS says.
class ClubWalkTest : public ClubsFixture {
    Q_OBJECT

    static constexpr int steps = 25;
    static constexpr Milliseconds patience = 13s; ///< for an answer, or two that are given up one after the other

    struct Page {
        QString layer;
        QStringList buttons; ///< those that lead to another club soon stand twice
    };

    /// The upper ones first.
    static const QList<Page> &pages()
    {
        static const QList<Page> all{
            {"LBTipsLayer", {"ok_btn", "ok_btn", "cancel_btn"}},
            {"CreateClubLayer", {"btn_create", "back_btn"}},
            {"ClubMemberLayer", {"Btn_Del", "Btn_Add", "choice_1", "back_btn", "back_btn"}},
            {"ClubSettingLayer",
             {"btn_more_user", "Button_Admin", "Panel_SearchClub", "Button_Edit_Name", "back_btn", "back_btn"}},
            {"ClubNoticeLayer", {"choice_0", "choice_1", "Button_Pass", "Button_Ignore", "back_btn", "back_btn"}},
            {"JoinClubLayer", {"btn_search", "back_btn"}},
            {"ClubHomeLayer", {"choice_1", "choice_1", "btn_notice", "btn_menu", "back_btn", "back_btn"}},
            {"Panel_Tips_Bg", {"create_btn", "join_btn"}},
            {"PlatformLobbyScene",
             {"club_1", "club_2", "club_3", "club_1", "club_2", "club_3", "Button_Add", "btn_career", "btn_club"}}};
        return all;
    }

    class Walker {
    public:
        Walker(ClubPlayer &me, quint32 seed) : m_me(me), m_random(seed) {}

        int dice(int sides) { return m_random.bounded(sides); }
        QString path() const { return m_path.join(", "); }
        void note(const QString &event) { m_path << event; }

        /// Presses a button of the page that he is on. False if that was an order.
        [[nodiscard]] bool step()
        {
            if (m_me.sees("LBLoadingLayer")) { // he won't wait
                note("back");
                m_me.pressBack();
                return true;
            }
            const auto page = std::ranges::find_if(pages(), [this](const Page &one) { return m_me.sees(one.layer); });
            const QString button = page->buttons[dice(int(page->buttons.size()))];
            if (button == "btn_create")
                (void)m_me.enterName(QString("Circle %1").arg(m_path.size()));
            const bool isConfirmed = std::exchange(m_asked, button.startsWith("Btn_")) && button == "ok_btn";
            const bool pressed = m_me.click(page->layer + '/' + button);
            if (pressed)
                note(button);
            return !pressed
                   || !(isConfirmed || QStringList{"btn_create", "Button_Pass", "Button_Ignore"}.contains(button));
        }

    private:
        ClubPlayer &m_me;
        QRandomGenerator m_random;
        QStringList m_path;
        bool m_asked = false; ///< whether he is sure
    };

    /// What is wrong with the screen; empty if nothing is.
    QString faultOf(ClubPlayer &me)
    {
        for (const hall::Club *club : hall().clubs().book().all()) {
            const ClubData *known = me.app().getGameUser().clubs().getClubData(club->id);
            if (!known || known->name != club->terms.name
                || known->managerIndexs != QSet<qint64>(club->managers.begin(), club->managers.end()))
                return club->terms.name + " is not as the hall has it";
        }
        if (me.sees("LBLoadingLayer"))
            return "the spinner turns";
        for (const Page &page : pages()) {
            if (me.sees(page.layer + "/list_loading"))
                return page.layer + " loads";
        }
        const ClubHomePart *home = me.part<ClubHomePart>();
        if (!home)
            return {};
        if (me.sees("ClubHomeLayer/ListView_Game/list_empty") || me.sees("ClubHomeLayer/ListView_Records/list_empty"))
            return "a list is empty";
        const QString letter(char('@' + home->getClubId()));
        for (const QString &words : me.texts()) {
            if (words.contains(" of ") && !words.contains(" of " + letter))
                return QString("club %1 shows \"%2\"").arg(letter, words);
        }
        return {};
    }

private slots:
    void endsWhereHeIs_data()
    {
        addWalks({1, 2, 3, 38, 76}); // the last two have found a list of another club and a lost manager
    }

    void endsWhereHeIs()
    {
        QFETCH(quint32, seed);
        ClubPlayer me(hall(), "Amina");
        for (const char *name : {"A", "B", "C"})
            foundFull(me.id, name);
        me.restart();
        me.reachLobby();

        Walker walker(me, seed);
        SlowLine line(hall(), seed, {.longestWait = Milliseconds(walker.dice(5900)), .lostPercent = 4});
        const auto hasWord = [&] { return me.sees("image_toast_frame") || me.sees("LBTipsLayer"); };
        for (int step = 0; step < steps; ++step) {
            const bool isOrder = !walker.step();
            if (isOrder && walker.dice(3) == 0)
                QVERIFY2(passUntil(hasWord, patience), qPrintable("no word after " + walker.path()));
            if (walker.dice(40) == 0) {
                walker.note("cut");
                hall().levers().closeConnections();
            }
            pass(Milliseconds(walker.dice(1500)));
        }
        line.mend();
        pass(patience);
        const QString fault = faultOf(me);
        if (!fault.isEmpty())
            me.shot(QString("walk_%1").arg(seed));
        QVERIFY2(fault.isEmpty(), qPrintable(fault + " after " + walker.path()));
    }
};

QTEST_MAIN(ClubWalkTest)
#include "ClubWalkTest.moc"
