/*
 * Checks the table's seats and their places on the screen, the deal, countdowns, settlement
 * records, invitation texts and number formats. Deal seats its players and starts a deal that
 * fills those seats on timers. The clock is stopped for the run, so deals and countdowns move on
 * when a test advances it; one test lets it run for a moment. Methods ending in _data fill the
 * rows that the method of the same name fetches.
 */
#include "kyd_poker_message.pb.h"
#include "model/texts/LangUtil.h"
#include "table/basics/Countdown.h"
#include "table/basics/GameVerInfo.h"
#include "table/basics/TableFormat.h"
#include "table/dormant/CardRecord.h"
#include "table/dormant/dialogs/ShareTexts.h"
#include "table/state/CardPart.h"
#include "table/state/TableSeats.h"

#include <QTest>
#include <QThread>

using namespace RoomConfig;

namespace {

const QList<int> backs{0, 0, 0};

TablePlayer playerAt(SeatNumber seat, qint64 id)
{
    return {.playerIndex = id, .tablepos = seat, .status = GAME_SIT_DOWN | GAME_JOIN_PLAY, .cards = backs};
}

/// Seats 2, 4 and 1 are being dealt to.
struct Deal {
    Deal()
    {
        seats.initPlayer(players);
        begin();
    }
    void begin()
    {
        cards.OnSendCards(players, 0ms, [this] { ++ends; });
    }
    QList<qsizetype> counts() const
    {
        return {seats.at(2)->cards().size(), seats.at(4)->cards().size(), seats.at(1)->cards().size()};
    }

    QList<TablePlayer> players{playerAt(2, 20), playerAt(4, 40), playerAt(1, 10)};
    TableSeats seats;
    CardPart cards{seats};
    int ends = 0;
};

} // namespace

/// The members of the table that need neither window nor server.
class MembersTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { Clock::setStopped(true); }

    void turnsTheOwnSeatToTheBottom_data()
    {
        QTest::addColumn<int>("own");
        QTest::addColumn<QList<int>>("places");
        QTest::newRow("no seat") << 0 << QList{1, 2, 3, 4, 5};
        // Each list gives the places of seats 1 to 5. The own seat gets place 1 and the others
        // follow round the table: with own seat 3, seat 1 is at (1 - 3 + 5) % 5 + 1 = 4.
        QTest::newRow("seat 3") << 3 << QList{4, 5, 1, 2, 3};
        QTest::newRow("seat 5") << 5 << QList{2, 3, 4, 5, 1};
        QTest::newRow("seat 9") << 9 << QList{1, 2, 3, 4, 5};
    }
    void turnsTheOwnSeatToTheBottom()
    {
        QFETCH(int, own);
        QFETCH(QList<int>, places);
        TableSeats seats;
        seats.changeMyselfPos(7, own);
        for (int seat = 1; seat <= TableSeatNum; ++seat) {
            QCOMPARE(seats.changeSeatToView(seat), places[seat - 1]);
            QCOMPARE(seats.changeViewIdToTablePos(places[seat - 1]), seat);
        }
        QCOMPARE(seats.changeSeatToView(0), 0);
        QCOMPARE(seats.changeSeatToView(9), 0);
    }

    void keepsOnePlayerASeatAndOneSeatAPlayer()
    {
        TableSeats seats;
        // Seat 2 goes to the first who claims it, and 9 and 0 are no seats, so one of the four
        // records stays.
        seats.initPlayer({playerAt(2, 20), playerAt(2, 21), playerAt(9, 90), playerAt(0, 1)});
        QCOMPARE(seats.player_list().size(), 1);
        QCOMPARE(seats.getPlayerInfo(2).playerIndex, 20);

        // The state of play belongs to the player, not to the seat: 20 again keeps his pack, 22
        // starts without one. Seating 22 at 3 then empties seat 2.
        seats.changePlay(2, [](SeatPlay &play) { play.packed = true; });
        seats.addPlayer(playerAt(2, 20));
        QVERIFY(seats.at(2)->hasPacked());
        seats.addPlayer(playerAt(2, 22));
        QVERIFY(!seats.at(2)->hasPacked());
        seats.addPlayer(playerAt(3, 22));
        QVERIFY(!seats.at(2));
    }

    void dealsRoundByRound()
    {
        Deal deal;
        // Four intervals give four cards, one each and then seat 2's second, so the first card too
        // comes after an interval.
        Clock::advance(4 * CardPart::DEAL_CARD_INTERVAL);
        QCOMPARE(deal.counts(), QList<qsizetype>({2, 1, 1}));
        // The nine cards are there 1 ms before the end, so their number doesn't tell whether the
        // deal is over.
        Clock::advance(1049ms);
        QCOMPARE(deal.counts(), QList<qsizetype>({3, 3, 3}));
        QVERIFY(!deal.cards.sendCardEnd());
        Clock::advance(1ms);
        QCOMPARE(deal.ends, 1);
        QVERIFY(deal.cards.sendCardEnd());
    }

    void aDealCutShortEndsOnce_data()
    {
        QTest::addColumn<QString>("cut");
        QTest::addColumn<QList<qsizetype>>("counts");
        QTest::addColumn<int>("ends");
        // Each call of begin() is owed one end, however the deal stops. The second deal makes it
        // 2, for the end of the first is reported as well.
        QTest::newRow("pack") << "pack" << QList<qsizetype>{3, 0, 3} << 1;
        QTest::newRow("look") << "look" << QList<qsizetype>{3, 3, 3} << 1;
        QTest::newRow("clear") << "clear" << QList<qsizetype>{0, 0, 0} << 1;
        QTest::newRow("second deal") << "deal" << QList<qsizetype>{3, 3, 3} << 2;
    }
    void aDealCutShortEndsOnce()
    {
        QFETCH(QString, cut);
        Deal deal;
        Clock::advance(300ms);
        if (cut == "pack")
            deal.cards.OnGiveUpCard(4);
        else if (cut == "look")
            deal.cards.OnOpenCard(4, {2, 3, 4}, 5);
        else if (cut == "clear")
            deal.cards.OnNextGame();
        else
            deal.begin();
        Clock::advance(5s);
        QTEST(deal.counts(), "counts");
        QTEST(deal.ends, "ends");
    }

    void dealsPastOddRecords()
    {
        Deal deal;
        // Of these values 0x0e is kept, while 0x7f and -3 become 0, the back of a card.
        deal.players[0].cards = {0x0e, 0x7f, -3};
        deal.players.prepend({.playerIndex = 5}); // an onlooker
        deal.players << playerAt(9, 90) << playerAt(4, 41);
        deal.begin();
        Clock::advance(5s);
        QCOMPARE(deal.seats.at(2)->cards(), QList({0x0e, 0, 0}));
        QCOMPARE(deal.seats.at(4)->cards(), backs);

        deal.players.clear();
        deal.begin();
        // The first deal ended when the second cut it, the second ran to its end, and one without
        // players ends at once, with no time passing.
        QCOMPARE(deal.ends, 3);
    }

    void aStallIsMadeUpFor()
    {
        Deal deal;
        Countdown countdown([] {});
        countdown.start(10);
        Clock::advance(999ms);
        QCOMPARE(countdown.seconds(), 10);
        Clock::setStopped(false);
        QThread::msleep(1100); // no timer runs
        Clock::setStopped(true);
        Clock::advance(0ms);
        // 999 ms and at least 1100 ms make about 2.1 s; the 7.9 s that remain are rounded up to 8.
        // By then the deal is over too.
        QCOMPARE(countdown.seconds(), 8);
        QCOMPARE(deal.ends, 1);
    }

    void recordsASettlementByPlace()
    {
        TableSeats seats;
        // Seen from seat 4, seat 4 is place 1 and seat 2 is place (2 - 4 + 5) % 5 + 1 = 4. Seat 9
        // has no place and drops out of the page.
        seats.changeMyselfPos(40, 4);
        seats.initPlayer({{.playerIndex = 20, .name = "Meera", .tablepos = 2}, playerAt(4, 40)});
        hand_pb::GameOverNotify settlement;
        for (const int seat : {2, 4, 9}) {
            auto &hand = *settlement.add_playercard();
            hand.set_playerpos(seat);
            hand.set_cardtype(seat + 1);
            hand.add_cardarray(seat);
        }
        auto &outcome = *settlement.add_overdataarray();
        outcome.set_playerpos(2);
        outcome.set_endsum(-35);

        CardRecord record(seats);
        record.saveCardRecord({}, 7);
        record.saveCardRecord(settlement, 1);
        QCOMPARE(record.record_card().size(), 2);
        // The newest record comes first, so this is the settlement and not the empty one saved
        // before it.
        const CardRecord::Page page = record.record_card().first();
        QCOMPARE(page.keys(), QList({1, 4}));
        QCOMPARE(page[4].player.nick_name, "Meera");
        QCOMPARE(page[4].player.cards, QList{2});
        QCOMPARE(page[4].caculateResult, 3);
        QCOMPARE(page[4].player.score, -35);
        QCOMPARE(page[1].player.score, 0);
    }

    void wordsAnInvitation()
    {
        LangUtil texts(Environment::Production);
        texts.setLangType("en");
        texts.setSubGameLayer(true);
        // The %d in the room's name must come out as written and not take the number.
        QCOMPARE(CreateShareTitle(texts, "100%d", 123456), "Velkora: 100%d, room 123456");
        QCOMPARE(CreateShareContent(texts, "Friday", 7, {"Host pays", "8 hands", "Classic"}),
                 "Friday, room 7, Host pays, 8 hands, Classic. Come and play.");
        // The first three terms have their own places in the sentence; further ones are joined on
        // with a bare comma, and empty ones are left out.
        QCOMPARE(CreateShareContent(texts, "Friday", 7, {"Host pays", "8 hands", "Classic", "", "Full table"}),
                 "Friday, room 7, Host pays, 8 hands, Classic,Full table. Come and play.");

        const GameParameters links{{4030, "old"}, {4031, "phone"}, {4030, "new"}, {4030, {}}};
        QCOMPARE(CreateShareURL(texts, links, "debian"), "new");
        QCOMPARE(CreateShareURL(texts, links, "ios"), "phone");

        struct Item {
            int Type;
        };
        const QList<Item> items{{1}, {2}, {2}};
        QCOMPARE(SelectTypeFromItems(items, 2), &items[1]);
        QVERIFY(!SelectTypeFromItems(items, 3));
    }

    void cutsNamesAndAmounts()
    {
        QCOMPARE(ConvertString("Harpreeti", 9), "Harpreeti");
        // Wide characters count double. What is wider than 9 is cut once the kept part reaches 7,
        // or the third argument: 一二三四 has 8, as 一二三 had only 6.
        QCOMPARE(ConvertString("Harpreetii", 9), "Harpree..");
        QCOMPARE(ConvertString("一二三四五", 9), "一二三四..");
        QCOMPARE(ConvertString("a一二三四五", 9), "a一二三..");
        QCOMPARE(ConvertString("Harpreetii", 9, 4), "Harp..");
        QCOMPARE(ConvertString("Harpreeti", 9, 4), "Harpreeti");
        QCOMPARE(ConvertString("一二三四五", 9, 3), "一二..");
        QCOMPARE(ConventString("😀😀", 2), "😀😀");
        QCOMPARE(ConventString("😀😀😀", 2), "😀😀...");
        QCOMPARE(UtislMath(9999), "9999");
        QCOMPARE(UtislMath(11300), "1.13万");
        // Decimals are cut off, not rounded, or 99,999,999 would read as 10000万.
        QCOMPARE(UtislMath(19999), "1.99万");
        QCOMPARE(UtislMath(150'000'000), "1.5亿");
        QCOMPARE(UtislMath(99'999'999), "9999.99万");
        QCOMPARE(UtislMath(-20'000), "-20000");
    }

    void groupsDigitsInFours()
    {
        const std::pair<qint64, const char *> cases[]{
            {0, "0"}, {9999, "9999"}, {-9999, "-9999"}, {-10000, "-1,0000"}, {888888888, "8,8888,8888"}};
        for (const auto &[number, text] : cases)
            QCOMPARE(formatnumberthousands(number), text);
    }

    void writesADurationInWholeHours() { QCOMPARE(ConvertSecondsToString(25h + 123s), "25小时2分钟3秒"); }

    void theVersionNumberHasTheDigitsOfTheVersion()
    {
        const QStringList fields = GameVerInfo::getGameVersionString().split('.');
        QCOMPARE(fields.size(), 4);
        const QString digits = QString::asprintf("%02d%02d%02d%04d", fields[0].toInt(), fields[1].toInt(),
                                                 fields[2].toInt(), fields[3].toInt());
        QCOMPARE(GameVerInfo::getGameVersionNumber(), digits.toInt());
    }
};

QTEST_GUILESS_MAIN(MembersTest)
#include "MembersTest.moc"
