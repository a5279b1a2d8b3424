#pragma once

#include "protocol/Frame.h"

/// The command ids of the card table. Mind that MSG_REQUEST_START_GAME_ACK is another id here than in SocketConfig.
namespace TableCommands {

// Coming in, and coming back after a lost connection
inline constexpr CommandId MSG_GAME_LOGIN = 0xc30001;
inline constexpr CommandId MSG_GAME_LOGIN_ACK = 0xc30023;
inline constexpr CommandId ACK_LOGIN = 0xf00002;
inline constexpr CommandId MSG_REQUEST_START_GAME = 0xc30003;
inline constexpr CommandId MSG_REQUEST_START_GAME_ACK = 0xa00004;
inline constexpr CommandId MSG_PLAYER_ENTER_ROOM = 0xc30004; ///< the snapshot after sitting down
inline constexpr CommandId MSG_ENTER_TABLE_NOTIFY = 0xc30415;

// What a player does; see TableOperations
inline constexpr CommandId MSG_PLAYER_OPERATION_RESP = 0xc30062; ///< the request and its echo
inline constexpr CommandId MSG_GAME_GAME_OPERTAION = 0xc30008;
inline constexpr CommandId MSG_GAME_GAME_OPERTAION_RSP = 0xc30009;
inline constexpr CommandId MSG_BUY_IN_INFO = 0xc30423;
inline constexpr CommandId MSG_GAME_UPDATE_PLAYER_PROPERTY = 0xc30002;

// The course of a hand and of the room
inline constexpr CommandId MSG_PREPAREGAME_NOTIFY = 0xc30412;
inline constexpr CommandId MSG_GAME_START_NOTIFY = 0xc30416;
inline constexpr CommandId MSG_SENDCARD_NOTIFY = 0xc30413;
inline constexpr CommandId MSG_PLAYER_OPERATION_NOTIFY = 0xc30411;
inline constexpr CommandId MSG_SHOW_RESP = 0xc30414; ///< his own cards, when he looks
inline constexpr CommandId MSG_AUTO_COMPARE_RESULT_NOTIFY = 0x000042;
inline constexpr CommandId MSG_GAME_OVER_NOTIFY = 0xc30419; ///< a hand is over
inline constexpr CommandId MSG_DISSOLVE_NOTIFY = 0xc30417;
inline constexpr CommandId MSG_GAMEEND_NOTIFY = 0xc30420; ///< the room is over

// Panels
inline constexpr CommandId MSG_GET_ROOMRECORD_RESP = 0xc30421;
inline constexpr CommandId MSG_GET_GAMERECORD_RESP = 0xc30422;
inline constexpr CommandId MSG_SHOW_PLAYER_DISTANCE = 0x100050;
inline constexpr CommandId MSG_SHOW_PLAYER_DISTANCE_RESP = 0x100051;
inline constexpr CommandId CHECKDISTANCEREQ = 0x100052;
inline constexpr CommandId CHECKDISTANCE_RESP = 0x100053;

// Older commands that no control of the table sends
inline constexpr CommandId MSG_PREPAREGAME_REQ = 0x000005;
inline constexpr CommandId MSG_STARTGAME_REQ = 0x000031;
inline constexpr CommandId MSG_SHOW_REQ = 0x000040;
inline constexpr CommandId MSG_GIVEUP_REQ = 0x000042;
inline constexpr CommandId MSG_FIGHT_REQ = 0x000045;
inline constexpr CommandId MSG_BET_REQ = 0x000049;
inline constexpr CommandId MSG_AUTO_BET_REQ = 0x000063;
inline constexpr CommandId MSG_POST_VERSION = 0x000088;
inline constexpr CommandId MSG_PLAYER_OPERATION_NTF = 0xc30061;
inline constexpr CommandId MSG_CLIENT_UPLOAD_INFO = 0xc30410;
inline constexpr CommandId MSG_POST_PERSONAL_INFO = 0x01030003;

} // namespace TableCommands
