#pragma once

#include "model/games/MjScreens.h"

#include <QRandomGenerator>
#include <optional>

class GameUser;

/// Plays a mahjong table of four without a server, to try its screens out. A discard doesn't pass the turn: the tile
/// screen calls checkPengGang() and turnSeat() when it has shown it.
class MjTableAi {
public:
    static constexpr int SEATS = 4;

    explicit MjTableAi(const GameUser &user, quint32 seed = QRandomGenerator::global()->generate());

    /// Clears the table and builds the wall. The screens must outlive the game.
    void init(Mj::ReadyScreen &ready, Mj::TileScreen &tiles, Mj::TableScreen &table);
    /// The fourth starts the game.
    void addPlayer(Mj::Player player);

    /// The next seat draws, or with `stay` the current one. Does nothing while a seat may claim a discard.
    void turnSeat(bool stay = false);
    void requestOutCard(Mj::Tile tile);
    /// Whether a seat can pong the last discard: the player is asked, any other takes it.
    bool checkPengGang();
    /// Ends a claim; without an option it is passed.
    void requestOpt(std::optional<int> option = {});
    /// The player's answer to the offer of a pong.
    void requestMOpt(std::optional<int> option = {});

    const QList<Mj::Player> &players() const { return m_players; }
    const QList<Mj::Tile> &wall() const { return m_wall; }
    int changeViewToSeat(int view) const { return (view + m_ownSeat - 2) % SEATS + 1; }
    /// A fixed sample: nothing of the game goes into it.
    static Mj::GameOver getGameOverData();

private:
    enum class State { Unset, Seating, Playing, Ended };

    void startGame();
    Mj::Deal dealToShow() const;
    Mj::Tile getCard();
    void autoOutCard();
    void discard(Mj::Player &player, Mj::Tile tile);
    void takePong(Mj::Player &player);
    bool checkGameOver();
    Mj::Player &playerAt(int seat) { return m_players[seat - 1]; }

    const GameUser &m_user;
    QRandomGenerator m_random;
    Mj::ReadyScreen *m_readyPart = nullptr;
    Mj::TileScreen *m_cardPart = nullptr;
    Mj::TableScreen *m_tablePart = nullptr;

    State m_state = State::Unset;
    QList<Mj::Player> m_players;
    QList<Mj::Tile> m_wall;
    int m_ownSeat = 1;
    int m_turnSeat = 1;
    Mj::Tile m_lastOutCard = Mj::NO_TILE;
    std::optional<int> m_claimingSeat;
    Mj::Pong m_pong;
};
