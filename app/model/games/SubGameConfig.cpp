/*
 * Holds the table of games and searches it by name or by id. The public lookups go through
 * findGame(), and the room options and the id are then taken from the game it finds.
 */
#include "model/games/SubGameConfig.h"

#include <algorithm>

namespace SubGameConfig {
namespace {

// The field is a pointer to a member, so one search serves both the name and the id.
template <typename Value>
const Game *findGame(Value Game::*field, const Value &value)
{
    const auto game = std::ranges::find(getGameList(), value, field);
    return game == getGameList().end() ? nullptr : &*game;
}

} // namespace

const QList<Game> &getGameList()
{
    // Built at the first call and constant until the program ends, so the pointers that the
    // lookups return into it stay valid.
    static const QList<Game> games{{
        .game_name = "velkora",
        .game_id = GAME_ID,
        .is_open = true,
        .version = "1.0",
        .roomConfig = {.bottom = {10, 20, 50, 100, 200},
                       .time = {10, 30, 50, 100, 200},
                       .buyin = {{100, {1000, 1500, 2000, 2500, 3000}},
                                 {200, {1000, 1500, 2000, 2500, 3000}},
                                 {300, {1500, 2000, 2500, 3000, 3500}},
                                 {400, {2000, 2500, 3000, 3500, 4000}},
                                 {500, {3000, 3500, 4000, 4500, 5000}}},
                       .maxmum_round = {5, 10, 15, 20}},
    }};
    return games;
}

const Game *getGameDataByName(const QString &name)
{
    return findGame(&Game::game_name, name);
}

const Game *getGameDataByGameId(int gameId)
{
    return findGame(&Game::game_id, gameId);
}

const RoomOptions *getRoomConfigByGameId(int gameId)
{
    const Game *game = getGameDataByGameId(gameId);
    // Points into the listed game, so the caller must not delete it.
    return game ? &game->roomConfig : nullptr;
}

std::optional<int> getGameIdByName(const QString &name)
{
    const Game *game = getGameDataByName(name);
    return game ? std::optional(game->game_id) : std::nullopt;
}

} // namespace SubGameConfig
