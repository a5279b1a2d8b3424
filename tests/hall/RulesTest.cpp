#include "CardNames.h"
#include "hall/rooms/Betting.h"

#include <QTest>

using namespace hall;

namespace {

struct Player {
    QString cards;
    Chips chips = 1000;
};

/// Ids and seats count from 1; the last player is the banker, so the first one acts.
Betting handOf(const std::vector<Player> &players, int roundLimit = 0)
{
    std::vector<Contender> contenders;
    for (const Player &player : players) {
        const Seat seat = Seat(contenders.size()) + 1;
        contenders.push_back({UserId(seat), seat, cardsNamed(player.cards), player.chips});
    }
    return {contenders, Seat(players.size()), 10, roundLimit};
}

template <typename Value>
QList<Value> ofEach(const Betting &hand, Value Contender::*field)
{
    QList<Value> values;
    for (const Contender &contender : hand.contenders())
        values << contender.*field;
    return values;
}

} // namespace

class RulesTest : public QObject {
    Q_OBJECT
private slots:
    void handsRankInOrder()
    {
        const std::vector<std::pair<QString, HandType>> bestFirst{
            {"As Ah Ad", HandType::ThreeOfAKind},  {"2s 2h 2d", HandType::ThreeOfAKind},
            {"Qs As Ks", HandType::StraightFlush}, {"3h 2h Ah", HandType::StraightFlush},
            {"Kc Qc Jc", HandType::StraightFlush}, {"Ad Kd Jd", HandType::Flush},
            {"2c 3c 5c", HandType::Flush},         {"As Kh Qd", HandType::Straight},
            {"As 2h 3d", HandType::Straight},      {"Ks Qh Jd", HandType::Straight},
            {"2s 3h 4d", HandType::Straight},      {"As Ah 2d", HandType::Pair},
            {"Ks Ad Kh", HandType::Pair},          {"Ks Kh Qd", HandType::Pair},
            {"2s 2h Ad", HandType::Pair},          {"As Kh Jd", HandType::HighCard},
            {"Ks Ah 2d", HandType::HighCard},      {"As Qh Jd", HandType::HighCard},
            {"2s 4h 5d", HandType::HighCard}};
        for (auto better = bestFirst.begin(); better != bestFirst.end(); ++better) {
            const ThreeCards cards = cardsNamed(better->first);
            QVERIFY2(typeOf(cards) == better->second, qPrintable(better->first));
            for (auto worse = better + 1; worse != bestFirst.end(); ++worse) {
                const ThreeCards other = cardsNamed(worse->first);
                QVERIFY2(beats(cards, other) && !beats(other, cards), qPrintable(better->first + ", " + worse->first));
            }
        }
    }

    void theBestOfSeveral_data()
    {
        QTest::addColumn<QStringList>("hands");
        QTest::addColumn<QList<size_t>>("best");
        QTest::newRow("suits don't count") << QStringList{"As Kh 9d", "2s 4h 9c", "Ah Ks 9s"} << QList<size_t>{0, 2};
        QTest::newRow("2-3-5 beats three aces") << QStringList{"As Ah Ad", "2s 3h 5d"} << QList<size_t>{1};
        QTest::newRow("and nothing else") << QStringList{"2s 3h 5d", "2h 4h 5s"} << QList<size_t>{1};
        QTest::newRow("not in one suit") << QStringList{"As Ah Ad", "2s 3s 5s"} << QList<size_t>{0};
        QTest::newRow("a third one gains") << QStringList{"As Ah Ad", "2s 3h 5d", "9s 9h 4d"} << QList<size_t>{2};
    }
    void theBestOfSeveral()
    {
        QFETCH(QStringList, hands);
        QFETCH(QList<size_t>, best);
        std::vector<ThreeCards> cards;
        std::ranges::transform(hands, std::back_inserter(cards), cardsNamed);
        QCOMPARE(bestOf(cards), std::vector(best.begin(), best.end()));
    }

    void choicesFollowChipsAndLooks()
    {
        Betting hand = handOf({{"2s 4h 9d", 29}, {"3s 4d 9c", 30}, {"5s 7h 9h"}});
        const auto may = [&] { return hand.choicesOf(*hand.actor()); };
        QVERIFY(may().follow && !may().raise && !may().allIn && !may().show);
        hand.follow();
        QVERIFY(may().raise);
        hand.look(2);
        QVERIFY(may().allIn && may().pack && !may().follow && !may().look);
        hand.look(3);
        hand.pack(2);
        QVERIFY(may().show && !may().sideShow);
    }

    void aSideShowNeedsTwoWhoHaveLooked_andTheAskerLosesATie()
    {
        Betting hand = handOf({{"As Kh 9d"}, {"Ah Ks 9s"}, {"5s 7h 9h"}});
        hand.follow();
        hand.look(2);
        QVERIFY(!hand.choicesOf(*hand.actor()).sideShow);
        hand.look(1);
        QVERIFY(hand.choicesOf(*hand.actor()).sideShow);
        QCOMPARE(hand.compare().loser, 2);
        QCOMPARE(hand.actor()->seat, 3);
        QCOMPARE(ofEach(hand, &Contender::isShown), (QList{false, false, false}));
    }

    void allInPayouts_data()
    {
        QTest::addColumn<QStringList>("cards");
        QTest::addColumn<QList<Chips>>("taken");
        // The third has put in 15, the first two 30 each, the fourth his ante before he packed: 85 in the pot.
        QTest::newRow("he takes what he covers")
            << QStringList{"2s 4h 9d", "Ks Kh 3d", "As Ah 3c"} << QList<Chips>{0, 30, 55, 0};
        QTest::newRow("equals share the rest")
            << QStringList{"Kd Kc 3s", "Ks Kh 3d", "As Ah 3c"} << QList<Chips>{15, 15, 55, 0};
        QTest::newRow("one beats him") << QStringList{"2s 4h 9d", "As Ah 3c", "Ks Kh 3d"} << QList<Chips>{0, 0, 0, 0};
        QTest::newRow("one equals him") << QStringList{"2s 4h 9d", "Kd Kc 3s", "Ks Kh 3d"} << QList<Chips>{0, 0, 0, 0};
    }
    void allInPayouts()
    {
        QFETCH(QStringList, cards);
        QFETCH(QList<Chips>, taken);
        Betting hand = handOf({{cards[0]}, {cards[1]}, {cards[2], 15}, {"7s 7h 7d"}});
        hand.pack(4);
        hand.raise();
        hand.follow();
        hand.goAllIn();
        QVERIFY(!hand.actor());
        const bool hasWon = hand.resolveAllIn().isIn;
        QCOMPARE(ofEach(hand, &Contender::taken), taken);
        QCOMPARE(hasWon, taken[2] > 0);
        QCOMPARE(hand.winners(), hasWon ? std::vector{3} : std::vector<Seat>());
        QCOMPARE(ofEach(hand, &Contender::isShown), (QList{hasWon, hasWon, hasWon, false}));
        QCOMPARE(hand.stage(), hasWon ? Betting::Stage::Over : Betting::Stage::Turns);
    }

    void roundsCountPastAFirstActorWhoIsOut_andNoChipIsLostInASplit()
    {
        Betting hand = handOf({{"7s 7h 7d"}, {"As Kh 9d"}, {"Ah Ks 9s"}, {"Ad Kc 9c"}}, 2);
        hand.pack(1);
        for (int bet = 0; bet < 6; ++bet) {
            QCOMPARE(hand.round(), 1 + bet / 3);
            hand.follow();
        }
        QCOMPARE(hand.stage(), Betting::Stage::RoundsUsedUp);
        hand.compareAll();
        QCOMPARE(ofEach(hand, &Contender::taken), (QList<Chips>{0, 34, 33, 33}));
    }
};

QTEST_GUILESS_MAIN(RulesTest)
#include "RulesTest.moc"
