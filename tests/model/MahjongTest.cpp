/*
 * Plays whole games of Mahjong against the table's AI without a window. Game stands in for the
 * three screens: the table calls its overrides, which record turns, discards and melds, and the
 * tests answer through the table's request methods. The table moves on only when checkPengGang and
 * turnSeat are called, so the tests set the pace. After each step all tiles are counted, wherever
 * they lie.
 */
#include "model/account/GameUser.h"
#include "model/account/Settings.h"
#include "model/games/MjTableAi.h"

#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTest>
#include <algorithm>

using namespace Mj;

namespace {

constexpr int ownSeat = 3;

/// A table of four and its three screens, which write down what they are told.
struct Game : ReadyScreen, TileScreen, TableScreen {
    // The seed fixes the shuffle, so a failing game can be repeated. The user gets the uid of the
    // third player before anyone sits down, which makes seat 3 the own one.
    explicit Game(quint32 seed) : ai(user, seed)
    {
        user.update([](Account &account) { account.uid = 100 + ownSeat; });
        ai.init(*this, *this, *this);
    }
    void seat(int count)
    {
        // The uid follows from the seats reported so far, 101 for the first, so a later call
        // carries on where the last stopped.
        while (count-- > 0)
            ai.addPlayer({.uid = 101 + seats.size()});
    }

    void addPlayer(const Player &player) override { seats << player.seat_id; }
    void startGame(const Deal &dealt) override { deal = dealt; }
    void tingCard(const QList<Tile> &tiles) override { waitedFor = tiles; }
    void turnSeat(int view, Tile drawn) override
    {
        turns << view;
        lastDrawn = drawn;
    }
    void outCard(int, Tile tile) override { discards << tile; }
    // A claimed tile moves from the discards to the melds together with the claimant's own, which
    // keeps the count in hasAllTiles complete.
    void optCard(int view, int, const Pong &pong) override
    {
        QCOMPARE(pong.ocard, discards.last());
        melds << pong.mcard << discards.takeLast();
        claimant = view;
    }
    // The table is asking the player, whose own view is 1; nothing has been taken yet.
    void ntfOpt(int, const Pong &) override { claimant = 1; }
    void gameEnd(const GameOver &) override { ++ends; }

    /// Wherever they lie, there are four of each of the 28 kinds.
    bool hasAllTiles() const
    {
        QList<Tile> tiles = ai.wall() + discards + melds;
        for (const Player &player : ai.players())
            tiles += player.card.value;
        // 112 tiles with four of each kind present can only be 28 kinds.
        return tiles.size() == 112 && std::ranges::all_of(tiles, [&](Tile tile) { return tiles.count(tile) == 4; });
    }

    // Each of these members is built from the one before it, so their order matters, also when
    // they are destroyed in reverse.
    QTemporaryDir folder;
    Settings settings{folder.path()};
    GameUser user{settings};
    MjTableAi ai;

    QList<int> seats;
    std::optional<Deal> deal;
    QList<Tile> waitedFor;
    QList<int> turns;
    Tile lastDrawn = NO_TILE;
    QList<Tile> discards;
    QList<Tile> melds;
    int claimant = 0;
    int ends = 0;
};

} // namespace

class MahjongTest : public QObject {
    Q_OBJECT

private slots:
    void theFourthPlayerStartsTheGameAndOnlyTheOwnHandIsShown()
    {
        Game game(1);
        game.seat(3);
        QVERIFY(!game.deal);
        game.seat(1);
        QCOMPARE(game.seats, QList({1, 2, 3, 4}));
        // Four hands of 13 take 52 of the 112 tiles.
        QCOMPARE(game.deal->last_card_num, 60);
        for (const Player &player : game.deal->player_list) {
            const Hand &hand = game.deal->card_list[player.seat_id - 1];
            // Views are counted from the own seat, which is view 1: seat 3 gives 1, seat 4 gives
            // 2, seat 1 gives 3 and seat 2 gives 4.
            QCOMPARE(hand.view_id, QList({3, 4, 1, 2})[player.seat_id - 1]);
            QCOMPARE(game.ai.changeViewToSeat(hand.view_id), player.seat_id);
            QCOMPARE(hand.num, 13);
            // The other hands report their size but not their tiles.
            QCOMPARE(hand.value.size(), player.seat_id == ownSeat ? 13 : 0);
            QCOMPARE(player.card.value, hand.value);
            QVERIFY(std::ranges::is_sorted(hand.value));
        }
        QCOMPARE(game.turns.size(), 1);
        QCOMPARE(game.ai.changeViewToSeat(game.turns[0]), game.deal->banker_id);
        QCOMPARE(game.waitedFor.size(), 28);
    }

    void playsToTheEmptyWallWithPongsTakenAndPassed()
    {
        // These counters run across all the games, so claims are taken and passed alternately even
        // if a single game offers only one.
        int taken = 0;
        int passed = 0;
        int byOthers = 0;
        for (quint32 seed = 1; seed <= 20; ++seed) {
            Game game(seed);
            game.seat(4);
            for (int step = 0; !game.ends; ++step) {
                // Stops a game that would never end; after the deal the wall holds 60 tiles.
                QVERIFY(step < 60);
                const qsizetype turns = game.turns.size();
                // Without a claim the turn goes to the next view, and from 4 back to 1.
                int next = game.turns.last() % 4 + 1;
                // Only the own view needs a request to discard; it gives back the tile just drawn.
                if (game.turns.last() == 1)
                    game.ai.requestOutCard(game.lastDrawn);
                const bool claimed = game.ai.checkPengGang();
                QCOMPARE(game.turns.size(), turns); // a discard passes no turn
                game.ai.turnSeat();
                if (claimed) {
                    QCOMPARE(game.turns.size(), turns); // turns stop until the claim is answered
                    // The claimant gets the next turn, whoever would have followed the discarder.
                    if (game.claimant != 1) {
                        next = game.claimant;
                        game.ai.requestOpt(OPT_PONG);
                        ++byOthers;
                    } else if (taken == passed) {
                        next = 1;
                        game.ai.requestMOpt(OPT_PONG);
                        ++taken;
                    } else {
                        // Passing keeps next as it was, so play goes on behind the discarder.
                        game.ai.requestMOpt();
                        ++passed;
                    }
                }
                QVERIFY(game.hasAllTiles());
                // Exactly one turn may have been added, and it must be the expected one.
                QVERIFY(game.ends || game.turns.mid(turns) == QList{next});
            }
            QVERIFY(game.ai.wall().isEmpty());
            // Another call after the end must not announce the end again.
            game.ai.turnSeat();
            QCOMPARE(game.ends, 1);
        }
        // Makes sure that the 20 seeds really led to each of the three outcomes.
        QVERIFY(taken > 0 && passed > 0 && byOthers > 0);
    }

    void whatIsAgainstTheRulesIsLoggedAndChangesNothing()
    {
        Game game(1);
        game.seat(4);
        const QList<Tile> discards = game.discards;
        // Each of the three calls below must log its complaint, or the test fails.
        for (const char *complaint : {"no seat", "can't discard", "no pong"})
            QTest::ignoreMessage(QtWarningMsg, QRegularExpression(complaint));
        game.seat(1);
        game.ai.requestOutCard(0x31);
        game.ai.requestMOpt(OPT_PONG);
        QCOMPARE(game.ai.players().size(), 4);
        QCOMPARE(game.discards, discards);
        QCOMPARE(game.turns.size(), 1);
        QVERIFY(game.hasAllTiles());
    }
};

QTEST_GUILESS_MAIN(MahjongTest)
#include "MahjongTest.moc"
