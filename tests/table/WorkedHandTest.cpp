/*
 * Three clients at one table play a fixed hand, pressed through a list of steps, and what their
 * screens show is compared with figures worked out by hand. Each step is checked in the same
 * order: whose turn it is, which buttons he has, the press, a wait, then the figures on all three
 * screens. The steps build on one another, so a changed amount in one row shifts the rows after
 * it. The last press, the payout and the antes of the next hand follow the list.
 */
#include "AtTable.h"

namespace {

enum Who { A, B, C };

/// One press, and the figures after it.
struct Step {
    Who who;
    const char *button;
    const char *offered; ///< his buttons before it
    // What a blind player pays to stay in; one who has seen his cards pays double. At 10 the
    // buttons read "Blind 10" but "Chaal 20".
    int singleBet;
    int pot;
    int round;
    // Indexed by Who, as are the chips. In each row the stakes add up to the pot, and a player's
    // stake and chips to 1000: 30 + 60 + 70 = 160, and 70 + 930 = 1000.
    std::array<int, 3> stakes;
    std::array<int, 3> chips;
    // How long to wait between the press and reading the figures; the side show takes 5s instead.
    Milliseconds shownFor = 500ms;
};

// clang-format off
const Step steps[] = {
    {B, "fight_genzhu_btn", "Pack, Blind 10, Raise 20, See",       10,  40, 1, {10, 20, 10}, {990, 980, 990}},
    {C, "btn_see_card",     "Pack, Blind 10, Raise 20, See",       10,  40, 1, {10, 20, 10}, {990, 980, 990}},
    {C, "fight_genzhu_btn", "Pack, Chaal 20, Raise 40",            10,  60, 1, {10, 20, 30}, {990, 980, 970}},
    {A, "fight_jiazhu_btn", "Pack, Blind 10, Raise 20, See",       20,  80, 2, {30, 20, 30}, {970, 980, 970}},
    {B, "btn_see_card",     "Pack, Blind 20, Raise 40, See",       20,  80, 2, {30, 20, 30}, {970, 980, 970}},
    {B, "fight_genzhu_btn", "Pack, Chaal 40, Raise 80",            20, 120, 2, {30, 60, 30}, {970, 940, 970}},
    {C, "fight_bipai_btn",  "Pack, Chaal 40, Raise 80, Side show", 20, 160, 2, {30, 60, 70}, {970, 940, 930}, 5s},
};
// clang-format on

/// Where each of them sees A, B and C.
constexpr int places[3][3] = {{1, 3, 4}, {4, 1, 2}, {3, 5, 1}};

} // namespace

/// A whole hand on three clients, with every amount on every screen after every press.
class WorkedHandTest : public AtTable {
    Q_OBJECT

    /// What a client shows of the figures, and what it should.
    static QStringList shown(Guest &guest, Who viewer)
    {
        // The order must match that of wanted(), since the two lists are compared item by item.
        QStringList figures{guest.pot(), guest.textOf("base_score_txt")};
        for (const Who player : {A, B, C}) {
            // A client sees himself at place 1 and the others turned round with him. For B in seat
            // 3, seat 4 is place 2 and seat 1 is place 4.
            const int place = places[viewer][player];
            figures << guest.at(place, "pay_coin_num") << (player == viewer ? guest.chips() : guest.at(place, "chips"));
        }
        return figures;
    }
    static QStringList wanted(const Step &step)
    {
        QStringList figures{QString::number(step.pot),
                            QString("Stake %1  ·  Round %2").arg(step.singleBet).arg(step.round)};
        for (const Who player : {A, B, C})
            figures << QString::number(step.stakes[player]) << QString::number(step.chips[player]);
        return figures;
    }

private slots:
    void everyAmountIsRightOnEveryClient()
    {
        Guest a(hall(), "Amina"), b(hall(), "Bala"), c(hall(), "Chitra");
        Guest *const guests[] = {&a, &b, &c};
        hall::Room &room = openRoom(a.id);
        a.settleIn(room, 1);
        b.settleIn(room, 3);
        c.settleIn(room, 4);
        // Keyed by seat, and set before the start so that the coming deal uses it. The flush beats
        // the low hand in the side show and the pair at the end.
        hall().rooms().giveNextDeal({{1, pair}, {3, low}, {4, flush}});

        QVERIFY(a.click("startgame_btn"));
        QVERIFY(b.awaitTurn());
        const Step antes{.singleBet = 10, .pot = 30, .round = 1, .stakes = {10, 10, 10}, .chips = {990, 990, 990}};
        for (const Who viewer : {A, B, C}) {
            QCOMPARE(shown(*guests[viewer], viewer), wanted(antes));
            QVERIFY(guests[viewer]->sees(QString("place%1/dealer").arg(places[viewer][A])));
        }

        for (const Step &step : steps) {
            // Exactly one client may show the turn, so a press that passes it on wrongly fails at
            // the next step.
            for (const Who viewer : {A, B, C})
                QCOMPARE(guests[viewer]->sees("myturn"), viewer == step.who);
            QCOMPARE(guests[step.who]->buttons(), step.offered);
            QVERIFY(guests[step.who]->click(step.button));
            pass(step.shownFor);
            for (const Who viewer : {A, B, C})
                QCOMPARE(shown(*guests[viewer], viewer), wanted(step));
        }

        QCOMPARE(a.buttons(), "Pack, Blind 20, Raise 40, Show, See");
        // A is still blind and pays the single bet of 20, which brings the pot from 160 to 180.
        QVERIFY(a.click("fight_bipai_btn"));
        QVERIFY(passUntil([&] { return a.sees("headline"); }));
        for (const Who viewer : {A, B, C}) {
            Guest &guest = *guests[viewer];
            QCOMPARE(guest.textOf("headline"), viewer == C ? "You win" : "Chitra wins");
            QCOMPARE(guest.pot(), "180");
            // A loser is shown his whole stake: 30 + 20 = 50 for A, and 60 for B, who was already
            // out.
            QCOMPARE(guest.at(places[viewer][A], "win_coin_num"), "−50");
            QCOMPARE(guest.at(places[viewer][B], "win_coin_num"), "−60");
            QCOMPARE(guest.at(places[viewer][A], "cards_tag"), "Pair");
            QCOMPARE(guest.cardsAt(places[viewer][B]), QList<int>());
            QCOMPARE(guest.at(places[viewer][C], "cards_tag"), "Flush");
            QCOMPARE(guest.audio().timesPlayed(Sound::PotWon), viewer == C ? 1 : 0);
        }
        // C had 930 left and takes the pot of 180.
        QCOMPARE(QStringList({a.chips(), b.chips(), c.chips()}), QStringList({"950", "940", "1,110"}));
        a.shot("lost");
        c.shot("won");

        QVERIFY(c.awaitTurn()); // the next hand comes by itself
        const Step next{.singleBet = 10, .pot = 30, .round = 1, .stakes = {10, 10, 10}, .chips = {940, 930, 1100}};
        // wanted() writes plain digits while the screen groups thousands, so C's 1100 needs its
        // comma; the other figures stay below 1000.
        QCOMPARE(shown(a, A), wanted(next).replaceInStrings("1100", "1,100"));
    }
};

QTEST_MAIN(WorkedHandTest)
#include "WorkedHandTest.moc"
