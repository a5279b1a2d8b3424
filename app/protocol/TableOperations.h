#pragma once

/// What can be done at a table, in the numbers that client and hall exchange.
namespace TableOperations {

// The `operation` of a request and its echo, the `optType` of an action, and the bits of a player's `status`
inline constexpr int GAME_STAND_UP = 0x0; ///< only ever an operation
inline constexpr int GAME_SIT_DOWN = 0x1;
inline constexpr int GAME_SEE = 0x2;       ///< look at one's cards
inline constexpr int GAME_NOT_JOIN = 0x4;  ///< seated, but out of this hand
inline constexpr int GAME_JOIN_PLAY = 0x8; ///< in this hand
inline constexpr int GAME_PAUSE = 0x10;
inline constexpr int GAME_START = 0x20; ///< start or resume the room
inline constexpr int GAME_DISBAND = 0x40;
inline constexpr int GAME_PACK = 0x80;    ///< fold
inline constexpr int GAME_BLIND = 0x100;  ///< bet without having looked
inline constexpr int GAME_SHOW = 0x200;   ///< compare, with two players left
inline constexpr int GAME_PUT_IN = 0x400; ///< raise
inline constexpr int GAME_FOLLOW = 0x800;
inline constexpr int GAME_AUTO_FOLLOW = 0x1000;
inline constexpr int GAME_CHAAL = 0x2000; ///< bet after having looked
inline constexpr int GAME_CARD_SEEN = 0x4000;
inline constexpr int GAME_SIDE_SHOW = 0x8000; ///< compare with the player before
inline constexpr int GAME_BUY_IN = 0x10000;   ///< as a status: he must bring chips
inline constexpr int GAME_OFF_LINE = 0x20000;
inline constexpr int GAME_ALL_IN = 0x40000;
inline constexpr int GAME_AUTO_SHOW = 0x80000; ///< the betting rounds are used up

/// The `result` of an action's notify.
enum ActionResult { PlayGoesOn = 0, HandEnds = 2, AllInLost = 4, AllInLostAndHandEnds = 5 };
/// The `result` of a look.
inline constexpr int CardsGiven = 1;

/// The `tableState` of a snapshot.
enum class RoomPhase { Waiting = 1, ShortOfPlayers = 2, Hand = 4, Settlement = 5, Paused = 7 };

/// The `operation` that asks how far the room's disbanding has come.
inline constexpr int MAHJONG_OPERATION_GET_CLOSE_VIP_ROOM_MSG = 0x500000;

// The `opid` of a PlayerGameOpertaion
inline constexpr int GAME_OPERATION_PLAYER_LEFT_TABLE = 1005;
inline constexpr int GAME_OPERATION_APPLY_CLOSE_VIP_ROOM = 1034; ///< disband
inline constexpr int GAME_OPERATION_ANSWER_BUY_IN = 1051;
inline constexpr int GAME_OPERATION_ROOM_RECORD = 1062;
inline constexpr int GAME_OPERATION_LAST_HANDS = 1063;
inline constexpr int GAME_OPERATION_GET_BUY_IN_LIST = 1064;

} // namespace TableOperations
