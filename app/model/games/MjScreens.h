#pragma once

#include <QList>
#include <QString>

/// The three screens of a mahjong table, and what MjTableAi hands them. Seats and views count from 1; view 1 is the
/// player's own.
namespace Mj {

/// The suit in the high nibble (3 for honours), the rank in the low one.
using Tile = int;
inline constexpr Tile NO_TILE = -1;
inline constexpr Tile RED_DRAGON = 0x35;

inline constexpr int OPT_PONG = 2;

struct Hand {
    QList<Tile> value; ///< sorted; a screen gets only the player's own
    int num = 0;
    int view_id = 0;
};

struct Player {
    qint64 uid = 0;
    int seat_id = 0;
    int view_id = 0;
    Hand card;
};

struct Deal {
    QList<Player> player_list;
    int banker_id = 0;
    QList<Hand> card_list;
    int last_card_num = 0; ///< left in the wall
};

struct Pong {
    QList<Tile> mcard;    ///< the two from the hand
    Tile ocard = NO_TILE; ///< the discard
};

struct GameOver {
    struct Row {
        QString name;
        qint64 uid = 0;
        qint64 coin = 0;
        QString desc;
        int headImg = 0;
        QList<Tile> hand;
    };

    QList<Row> players;
    int roomId = 0;
    int dealerPos = 0;
    int readyTime = 0; ///< seconds
    QList<Tile> winningTiles;
};

class ReadyScreen {
public:
    virtual ~ReadyScreen() = default;
    virtual void addPlayer(const Player &player) = 0;
    virtual void startGame(const Deal &deal) = 0;
};

class TileScreen {
public:
    virtual ~TileScreen() = default;
    /// The tiles that would complete the own hand.
    virtual void tingCard(const QList<Tile> &tiles) = 0;
    virtual void turnSeat(int view, Tile drawn) = 0;
    virtual void outCard(int view, Tile discarded) = 0;
    /// A claim was made.
    virtual void optCard(int view, int option, const Pong &pong) = 0;
    /// The player may make one.
    virtual void ntfOpt(int option, const Pong &pong) = 0;
};

class TableScreen {
public:
    virtual ~TableScreen() = default;
    virtual void gameEnd(const GameOver &result) = 0;
};

} // namespace Mj
