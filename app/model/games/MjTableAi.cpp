/*
 * Runs a local mahjong game by answering the screens' calls with calls back to them. Once four
 * players are seated the tiles are dealt and the banker draws; the player's own seat then waits
 * for requestOutCard(), while the others discard at random straight away. After a discard the
 * screen asks for a claim, and a claim holds up turnSeat() until requestOpt() or requestMOpt()
 * settles it. Screens may call back from inside a call, so state is mostly brought up to date
 * before they are told.
 */
#include "model/games/MjTableAi.h"

#include "model/account/GameUser.h"

#include <QLoggingCategory>
#include <algorithm>

Q_LOGGING_CATEGORY(logMahjong, "velkora.mahjong")

using namespace Mj;

namespace {

constexpr int COPIES = 4;
constexpr int HAND_SIZE = 13;

// Three suits of nine and the red dragon make 28 kinds, so a wall of 112 tiles. Suit 2 with rank 5
// gives 0x25.
QList<Tile> tileKinds()
{
    QList<Tile> kinds;
    for (int suit = 0; suit < 3; ++suit) {
        for (int rank = 1; rank <= 9; ++rank)
            kinds << (suit << 4 | rank);
    }
    return kinds << RED_DRAGON;
}

void add(Hand &hand, Tile tile)
{
    hand.value.insert(std::upper_bound(hand.value.cbegin(), hand.value.cend(), tile), tile);
    ++hand.num;
}

void remove(Hand &hand, Tile tile)
{
    // removeOne() returns whether it found the tile, so the count drops by one or not at all.
    hand.num -= hand.value.removeOne(tile);
}

} // namespace

MjTableAi::MjTableAi(const GameUser &user, quint32 seed) : m_user(user), m_random(seed) {}

void MjTableAi::init(ReadyScreen &ready, TileScreen &tiles, TableScreen &table)
{
    m_readyPart = &ready;
    m_cardPart = &tiles;
    m_tablePart = &table;
    m_state = State::Seating;
    m_players.clear();
    m_wall.clear();
    for (const Tile kind : tileKinds())
        m_wall << QList<Tile>(COPIES, kind);
    m_ownSeat = m_turnSeat = 1;
    m_lastOutCard = NO_TILE;
    m_claimingSeat.reset();
}

void MjTableAi::addPlayer(Player player)
{
    // The state also keeps out players who come before init(), when no screen is set.
    if (m_state != State::Seating || m_players.size() == SEATS) {
        qCWarning(logMahjong) << "no seat for player" << player.uid;
        return;
    }
    player.seat_id = int(m_players.size()) + 1;
    m_players << player;
    m_readyPart->addPlayer(player);
    if (player.seat_id == SEATS)
        startGame();
}

void MjTableAi::turnSeat(bool stay)
{
    if (m_state != State::Playing || m_claimingSeat)
        return;
    // Seat 4 is followed by 4 % 4 + 1 = 1.
    if (!stay)
        m_turnSeat = m_turnSeat % SEATS + 1;
    // A copy, because the screen may play on during the call below and move m_turnSeat.
    const int seat = m_turnSeat;
    const Tile drawn = getCard();
    add(playerAt(seat).card, drawn);
    // The draw that empties the wall ends the game, so that tile is not shown.
    if (checkGameOver())
        return;
    m_cardPart->turnSeat(playerAt(seat).view_id, drawn);
    if (seat != m_ownSeat)
        autoOutCard();
}

void MjTableAi::requestOutCard(Tile tile)
{
    if (m_state == State::Playing && playerAt(m_ownSeat).card.value.contains(tile))
        discard(playerAt(m_ownSeat), tile);
    else
        qCWarning(logMahjong) << "can't discard tile" << tile;
}

bool MjTableAi::checkPengGang()
{
    if (m_state != State::Playing)
        return false;
    // Asking again while a claim stands doesn't take the tiles a second time.
    if (m_claimingSeat)
        return true;
    // Of the three other copies only one seat can hold two.
    const auto claimant = std::ranges::find_if(m_players, [this](const Player &player) {
        // The seat whose turn it is made the discard and can't claim it.
        return player.seat_id != m_turnSeat && player.card.value.count(m_lastOutCard) >= 2;
    });
    if (claimant == m_players.end())
        return false;

    m_claimingSeat = claimant->seat_id;
    m_pong = {.mcard = {m_lastOutCard, m_lastOutCard}, .ocard = m_lastOutCard};
    const Pong pong = m_pong; // the screen may play on from inside its call
    if (m_claimingSeat == m_ownSeat) {
        m_cardPart->ntfOpt(OPT_PONG, pong);
    } else {
        // The claim stays set after the tiles are taken; requestOpt() must still be called to move
        // play on.
        takePong(*claimant);
        m_cardPart->optCard(claimant->view_id, OPT_PONG, pong);
    }
    return true;
}

void MjTableAi::requestOpt(std::optional<int> option)
{
    // Cleared first, since turnSeat() does nothing while a claim stands.
    const std::optional<int> claimant = std::exchange(m_claimingSeat, std::nullopt);
    if (!option) {
        turnSeat();
    } else if (claimant && claimant != m_ownSeat) {
        // The turn jumps to the claimant: if seat 1 discards and seat 3 claims, seat 2 is passed
        // over and seat 3 draws.
        m_turnSeat = *claimant;
        turnSeat(true);
    }
}

void MjTableAi::requestMOpt(std::optional<int> option)
{
    if (!option) {
        requestOpt();
        return;
    }
    // An empty claim also differs from the own seat, so this covers both no claim and another
    // seat's.
    if (m_claimingSeat != m_ownSeat) {
        qCWarning(logMahjong) << "no pong is on offer";
        return;
    }
    m_claimingSeat.reset();
    m_turnSeat = m_ownSeat;
    takePong(playerAt(m_ownSeat));
    m_cardPart->optCard(playerAt(m_ownSeat).view_id, *option, m_pong);
    turnSeat(true);
}

GameOver MjTableAi::getGameOverData()
{
    return {
        .players = {{"Asha", 1001, 30, "Self-drawn", 1, {1, 2, 3, 4, 5, 6, 7, 8, 9, 0x11, 0x11, 0x11, 0x25}},
                    {"Ravi", 1002, -10, "Paid", 2, {1, 1, 3, 5, 7, 0x12, 0x13, 0x14, 0x18, 0x21, 0x22, 0x27, 0x29}},
                    {"Meera", 1003, -10, "Paid", 3, {2, 4, 4, 8, 9, 0x13, 0x15, 0x16, 0x19, 0x23, 0x24, 0x28, 0x35}},
                    {"Kiran", 1004, -10, "Paid", 4, {2, 3, 6, 6, 9, 0x12, 0x16, 0x17, 0x17, 0x22, 0x26, 0x26, 0x35}}},
        .roomId = 2004,
        .dealerPos = 1,
        .readyTime = 30,
        .winningTiles = {0x25},
    };
}

void MjTableAi::startGame()
{
    // If the user is not among the players, the own seat stays 1, as init() set it.
    if (const auto own = std::ranges::find(m_players, m_user.uid(), &Player::uid); own != m_players.end())
        m_ownSeat = own->seat_id;
    for (Player &player : m_players) {
        // Turns the seats so that the own one is view 1. With own seat 3, seat 4 gets view 2 and
        // seat 2 gets (2 - 3 + 4) % 4 + 1 = 4.
        player.view_id = (player.seat_id - m_ownSeat + SEATS) % SEATS + 1;
        player.card = {.view_id = player.view_id};
        while (player.card.num < HAND_SIZE)
            add(player.card, getCard());
    }
    m_turnSeat = m_random.bounded(SEATS) + 1; // the banker
    m_state = State::Playing;
    // Shown before the banker draws, so 112 - 52 = 60 tiles are left in the wall.
    m_readyPart->startGame(dealToShow());
    turnSeat(true);
    m_cardPart->tingCard(tileKinds());
}

Deal MjTableAi::dealToShow() const
{
    Deal deal{.player_list = m_players, .banker_id = m_turnSeat, .last_card_num = int(m_wall.size())};
    // Works on a copy of the players: the others' tiles are blanked for the screen, but their
    // counts stay.
    for (Player &player : deal.player_list) {
        if (player.seat_id != m_ownSeat)
            player.card.value.clear();
        deal.card_list << player.card;
    }
    return deal;
}

Tile MjTableAi::getCard()
{
    // There is a tile to take: the deal uses 52 of 112, and play ends with the draw of the last
    // one.
    return m_wall.takeAt(m_random.bounded(int(m_wall.size())));
}

void MjTableAi::autoOutCard()
{
    Player &player = playerAt(m_turnSeat);
    // Relies on num matching the length of value, which add() and remove() maintain.
    discard(player, player.card.value[m_random.bounded(player.card.num)]);
}

void MjTableAi::discard(Player &player, Tile tile)
{
    remove(player.card, tile);
    // Set before the screen is told, because checkPengGang() reads it and may be called from
    // inside outCard().
    m_lastOutCard = tile;
    m_cardPart->outCard(player.view_id, tile);
}

void MjTableAi::takePong(Player &player)
{
    for (const Tile tile : std::as_const(m_pong.mcard))
        remove(player.card, tile);
}

bool MjTableAi::checkGameOver()
{
    if (!m_wall.isEmpty())
        return false;
    // Set before the call, so that a turnSeat() from inside gameEnd() does nothing.
    m_state = State::Ended;
    m_tablePart->gameEnd(getGameOverData());
    return true;
}
