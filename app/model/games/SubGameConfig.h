#pragma once

#include <QList>
#include <QString>

#include <optional>

/// The games that the lobby can open, and what a player may choose for a room of each.
namespace SubGameConfig {

inline constexpr int GAME_ID = 0x00080701; ///< three-card poker

/// A minimum buy-in and the maximums that go with it.
struct BuyIn {
    int min = 0;
    QList<int> max;
};

struct RoomOptions {
    QList<int> bottom; ///< base stakes
    QList<int> time;   ///< durations in minutes
    QList<BuyIn> buyin;
    QList<int> maxmum_round; ///< betting rounds before the cards must be shown
};

struct Game {
    QString game_name;
    int game_id = 0;
    bool is_open = false;
    QString version;
    RoomOptions roomConfig;
};

const QList<Game> &getGameList();

/// All three give null for a game that isn't listed.
const Game *getGameDataByName(const QString &name);
const Game *getGameDataByGameId(int gameId);
const RoomOptions *getRoomConfigByGameId(int gameId);

std::optional<int> getGameIdByName(const QString &name);

} // namespace SubGameConfig
