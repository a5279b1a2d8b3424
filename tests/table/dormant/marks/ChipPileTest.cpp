/*
 * Checks how bets become chips and how a pile is dealt out to its winners, without a window. Two
 * tests ask a JettonFactory directly for a chip's picture and text; the others go through Pot,
 * which records a pile's sounds and counts the ends of its collections. Time stands still unless a
 * test advances it, so the timings are exact to the millisecond.
 */
#include "table/dormant/marks/ChipPile.h"

#include "kyd_poker_message.pb.h"

#include <QTest>

using RoomType = JettonFactory::RoomType;

namespace {

/// Chips of 1, so that a total is also their number.
struct Pot {
    explicit Pot(int chips)
    {
        pile.setJettonConfig(RoomType::diamondRoom, 1, {});
        pile.setJettons(chips);
    }
    void collect(const QList<int> &winners)
    {
        pile.collectJettons(winners, [this] { ++ends; });
    }
    template <typename Value>
    QList<Value> each(Value ChipPile::Chip::*field) const
    {
        QList<Value> values;
        for (const ChipPile::Chip &chip : pile.jettonSprites())
            values << chip.*field;
        return values;
    }

    // Declared before the pile, whose callback writes to it, so it is built before the pile and
    // destroyed after it.
    QList<Sound> sounds;
    ChipPile pile{[this](Sound sound) { sounds << sound; }};
    int ends = 0;
};

} // namespace

class ChipPileTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { Clock::setStopped(true); }

    void choosesTheChipOfABet()
    {
        JettonFactory factory;
        factory.setJettonConfig(RoomType::diamondRoom, 1, {1, 2, 3, 4, 5});
        for (const auto &[bet, image] : {std::pair{0, 1}, {1, 2}, {5, 6}, {7, 6}})
            QCOMPARE(factory.imageIndex(bet), image);
        // With no list the base bet decides: 10000 gives picture 9, but 10001 falls back to
        // picture 1.
        for (const auto &[baseBet, image] : {std::pair{100, 1}, {101, 2}, {10000, 9}, {10001, 1}}) {
            factory.setJettonConfig(RoomType::goldRoom, baseBet, {});
            QCOMPARE(factory.imageIndex(baseBet), image);
        }
    }

    void labelsAChip()
    {
        JettonFactory factory;
        factory.setJettonConfig(RoomType::diamondRoom, 1, {1, 2, 3, 4, 5});
        // 2.5 matches no entry and gets picture 1, not that of 2. 99'999'999 / 10'000 is
        // 9999.9999, which is cut to two decimals; rounding would make it 10000.
        const std::pair<double, Jetton> cases[]{{5, {6, "5", 38}},
                                                {2.5, {1, "2.5", 30}},
                                                {9999, {6, "9999", 26}},
                                                {10'000, {6, "1万", 34}},
                                                {99'999'999, {6, "9999.99万", 16}}};
        for (const auto &[bet, expected] : cases) {
            const Jetton chip = factory.createJetton(bet);
            QCOMPARE(chip.bet_text, expected.bet_text);
            QCOMPARE(chip.image, expected.image);
            QCOMPARE(chip.textSize, expected.textSize);
        }
        factory.setJettonConfig(RoomType::goldRoom, 10'000, {});
        QCOMPARE(factory.CreateJettonButton(20'000).title, "20000");
        QCOMPARE(factory.CreateJettonButton(20'000).image, 10);
    }

    void laysATotalInRandomChips()
    {
        Pot pot(7);
        pot.pile.setJettonConfig(RoomType::diamondRoom, 10, {20, 50});
        pot.pile.setJettons(2500);
        const QList<double> values = pot.each(&ChipPile::Chip::value);
        const double sum = std::accumulate(values.begin(), values.end(), 0.0);
        // Chips are added until the total is reached, so without the last one the sum still falls
        // short. Even in chips of 50 alone 2500 takes 50 of them, ample room for the random draw
        // to show all three values.
        QVERIFY(sum >= 2500 && sum - values.last() < 2500);
        QCOMPARE(QSet<double>(values.begin(), values.end()), QSet<double>({10, 20, 50}));
        for (const QPoint spot : pot.each(&ChipPile::Chip::spot))
            QVERIFY(QRect(0, 0, 51, 51).contains(spot));

        pot.pile.setJettons(std::numeric_limits<qint64>::max());
        QCOMPARE(pot.pile.rowCount(), ChipPile::mostChips);
        pot.pile.setJettons(0);
        QCOMPARE(pot.pile.rowCount(), 0);
    }

    void laysASeenBetInHalves()
    {
        QList<kyd_poker_message_pb::PlayerBet> records(2);
        // A row is player, bettype, cardshowtype and score. Only the 3, with type 1 and
        // cardshowtype 2, is split into 1.5 and 1.5. The 9 is entered second but expected last, as
        // the pile goes through one player's bets after the other's.
        const std::array<int, 4> bets[]{{0, 0, 2, 1}, {1, 4, 2, 9}, {0, 1, 1, 2}, {0, 1, 2, 3}};
        for (const auto &[player, betType, cardShowType, score] : bets) {
            auto *bet = records[player].add_betarray();
            bet->set_bettype(betType);
            bet->set_cardshowtype(cardShowType);
            bet->set_score(score);
        }
        Pot pot(3);
        pot.pile.setJettons(records);
        QCOMPARE(pot.each(&ChipPile::Chip::value), QList<double>({1, 2, 1.5, 1.5, 9}));
    }

    void collectsInTime_data()
    {
        QTest::addColumn<int>("chips");
        QTest::addColumn<QList<int>>("winners");
        QTest::addColumn<int>("firstBatch");
        QTest::addColumn<int>("milliseconds");
        // The times fit 550 ms for one batch and 50 ms for each further one. 29 chips go singly:
        // 550 + 28 * 50 = 1950. 30 go in pairs: 550 + 14 * 50 = 1250.
        QTest::newRow("29") << 29 << QList{1} << 1 << 1950;
        QTest::newRow("30") << 30 << QList{1} << 2 << 1250;
        QTest::newRow("59") << 59 << QList{1} << 2 << 2000;
        QTest::newRow("two winners") << 5 << QList{4, 2} << 2 << 650;
        QTest::newRow("a winner without a chip") << 1 << QList{4, 2} << 1 << 550;
    }
    void collectsInTime()
    {
        QFETCH(int, chips);
        QFETCH(QList<int>, winners);
        QFETCH(int, milliseconds);
        Pot pot(chips);
        pot.collect(winners);
        Clock::advance(50ms);
        QTEST(int(pot.each(&ChipPile::Chip::started).count(true)), "firstBatch");
        // 50 ms are already spent, so this stops 1 ms short of the end.
        Clock::advance(Milliseconds(milliseconds) - 51ms);
        QCOMPARE(pot.ends, 0);
        Clock::advance(1ms);
        QCOMPARE(pot.ends, 1);
        QCOMPARE(pot.each(&ChipPile::Chip::gone), QList<bool>(chips, true));
        Clock::advance(5s);
        QCOMPARE(pot.ends, 1);
    }

    void aChipGoesToOneWinnerOnly()
    {
        Pot pot(5);
        // Neither 0 nor 6 is a place, so the end is reported at once and the chips stay for the
        // next collection.
        pot.collect({0, 6});
        QCOMPARE(pot.ends, 1);
        pot.collect({4, 2});
        pot.sounds.clear();
        // The chips already belong to 4 and 2, so place 3 gets none and its end comes at once.
        pot.collect({3});
        QCOMPARE(pot.ends, 2);
        QCOMPARE(pot.sounds, QList{Sound::ChipsGather});
        QCOMPARE(pot.each(&ChipPile::Chip::winner), QList({4, 2, 4, 2, 4}));

        Clock::advance(100ms);
        // A new pile drops the collection under way: its end is never reported, and the new chip
        // stays.
        pot.pile.setJettons(1);
        Clock::advance(5s);
        QCOMPARE(pot.ends, 2);
        QCOMPARE(pot.each(&ChipPile::Chip::gone), QList{false});
    }
};

QTEST_GUILESS_MAIN(ChipPileTest)
#include "ChipPileTest.moc"
