#pragma once

/// The result codes that answers carry. The player reads a code as its text from the language tables.
namespace MsgResult {

inline constexpr int CMD_EXE_OK = 0; ///< in a room answer: he is in the room
inline constexpr int LOGIN_OK = 200;
inline constexpr int CMD_EXE_FAILED = 1000;
inline constexpr int WRONG_PASSWORD = 1001;
inline constexpr int FANGKIA_NOT_FOUND = 1100; ///< not enough room cards
inline constexpr int GOLD_LOW_THAN_MIN_LIMIT = 1101;
inline constexpr int GOLD_HIGH_THAN_MAX_LIMIT = 1102;
inline constexpr int CAN_ENTER_VIP_ROOM = 1103; ///< he is in no room
inline constexpr int VIP_TABLE_IS_FULL = 1104;
inline constexpr int VIP_TABLE_IS_GAME_OVER = 1105;
inline constexpr int IS_PLAYING_CAN_NOT_ENTER_ROOM = 1106;
inline constexpr int TODAY_GAME_RECORD_OUT_LIMIT_IN_ROOM = 1200;
inline constexpr int TODAY_GAME_RECORD_OUT_LIMIT_IN_GAME = 1201;
inline constexpr int VIP_TABLE_NOT_FOUND = 1300;
inline constexpr int GROUP_CREATEROOM = 1302;            ///< only the group's owner creates rooms
inline constexpr int VIP_TABLE_KAIFANG_NUM_LIMIT = 1303; ///< too many rooms opened on others' behalf
inline constexpr int CLUB_ADMIN_NO_POWER_CREATE_ROOM = 1309;
inline constexpr int USERID_ERROR = 1400;
inline constexpr int VIP_TABLE_NOT_JOIN = 1500;
inline constexpr int VIP_TABLE_ASK_OK = 2000; ///< the room asked for exists
inline constexpr int SIT_DOWN_OK = 4001;

} // namespace MsgResult
