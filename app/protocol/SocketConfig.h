#pragma once

#include "model/setup/Constants.h"
#include "protocol/MsgDef.h"
#include "protocol/MsgResult.h"

/// The command ids of login, lobby and rooms, those of MsgDef included. The table's own are in TableCommands.
namespace SocketConfig {

using namespace MsgDef;

/// The game id of the lobby's requests.
inline constexpr GameId GAME_ID = LOBBY_GAME_ID;
/// The table asks for the state of a dissolution by the sequence-numbered send.
inline constexpr bool IS_SEQ = true;
/// The servers' default room. Our requests name the private one.
inline constexpr int ROOM_ID = 2004;

// Login
inline constexpr CommandId REQ_LOGIN = 0xf00001;
inline constexpr CommandId ACK_LOGIN = 0xf00002;

// Finding, creating and re-entering a room
inline constexpr CommandId ACK_ENTER_TABLE = 0xa00004; ///< answers MSG_REQUEST_START_GAME under the lobby's game id
inline constexpr CommandId MSG_QUERY_ROOM_GAMEID_REQ = 0xa10009;
inline constexpr CommandId MSG_QUERY_ROOM_GAMEID_RSP = 0xa1000a;
inline constexpr CommandId REQ_MSG_NEW_CREATE_ROOM = 0xc3010e;
inline constexpr CommandId MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN = 0xc30505;
inline constexpr CommandId MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK = 0xc30506;
inline constexpr CommandId MSG_PLAYER_ROOMNO_CLUB = 0xc30507;
inline constexpr CommandId MSG_PLAYER_ROOMNO_CLUB_ACK = 0xc30508;
inline constexpr CommandId MSG_EXIST_ROOM_PUSH_ACK = 0xc30509;

// In a room
inline constexpr CommandId MSG_CLOSE_VIP_TABLE_ACK = 0xc30086;
inline constexpr CommandId MSG_NOTIFY_SEQ_TO_CLIENT_MSG = 0xc30087;
inline constexpr CommandId MSG_GET_PLAYERS_GPS_INFO = 0xc30503; ///< from a server it is MSG_LOGIC_SERVER_FAKE_DEATH
inline constexpr CommandId MSG_GET_PLAYERS_GPS_INFO_ACK = 0xc30504;
inline constexpr CommandId MSG_PLAYER_ACTION_REQ = 0xc40001;
inline constexpr CommandId MSG_GAME_ACTION_FRAME_RSP = 0xc40002;

// Notices of the servers
inline constexpr CommandId MSG_GAME_SEND_SCROLL_MES = 0xc30015; ///< the marquee
inline constexpr CommandId MSG_SYSTEM_NOTIFY_MSG = 0xc30500;
inline constexpr CommandId MSG_LOGIC_SERVER_FAKE_DEATH = 0xc30503; ///< "Server Busy"
inline constexpr CommandId MSG_SERVER_ERROR = 0xc3e001;
inline constexpr CommandId NOTIF_LOG_UPLOAD = 0x01080003;

// Career
inline constexpr CommandId MSG_GET_VIP_ROOM_RECORD = 0xc30063;
inline constexpr CommandId MSG_GET_VIP_ROOM_RECORD_ACK = 0xc30064;
inline constexpr CommandId MSG_GET_VIP_RECORD_DETAIL = 0xc30065;
inline constexpr CommandId MSG_GET_VIP_RECORD_DETAIL_ACK = 0xc30066;
inline constexpr CommandId MSG_CAREER_RATE_INFO_REQ = 0xc30425;
inline constexpr CommandId MSG_CAREER_RATE_INFO_ACK = 0xc30426;

// The diamond ledger, and the kinds of its query: spending, income, total income
inline constexpr CommandId MSG_REQUEST_BUY_DAOJU = 0xc30071;
inline constexpr CommandId MSG_GAME_GET_PLAYER_DIAMOND_LOG_ACK = 0xc3025a;
inline constexpr int SEND_PLAYER_CMD_GET_MY_SEND_DIAMOND_LOG = 0x17676;
inline constexpr int SEND_PLAYER_CMD_GET_MY_ADD_DIAMOND_LOG = 0x17677;
inline constexpr int SEND_PLAYER_CMD_GET_MY_SUB_DIAMOND_LOG = 0x17678;

// Player services
inline constexpr CommandId MSG_CHANGE_SEX = 0x01031014;
inline constexpr CommandId MSG_CHANGE_SEX_ACK = 0x01031015;
inline constexpr CommandId QUERY_PLAYER_REAL_NAME_REQ = 0x01031018;
inline constexpr CommandId QUERY_PLAYER_REAL_NAME_RESP = 0x01031019;
inline constexpr CommandId FIRST_BIND_AGENT_PUSH_MSG = 0x0103101a;
inline constexpr CommandId MSG_GUIDE_STEP_REQ = 0x01031113;
inline constexpr CommandId MSG_GUIDE_STEP_ACK = 0x01031114;

// Mail
inline constexpr CommandId MAIL_LIST_REQ_CMD = 0x00d00001;
inline constexpr CommandId MAIL_LIST_RESP_CMD = 0x00d00002;
inline constexpr CommandId MAIL_DETAILS_REQ_CMD = 0x00d00003;
inline constexpr CommandId MAIL_DETAILS_RESP_CMD = 0x00d00004;
inline constexpr CommandId MAIL_RECEIVED_REWARD_REQ_CMD = 0x00d00005;
inline constexpr CommandId MAIL_RECEIVED_REWARD_RESP_CMD = 0x00d00006;
inline constexpr CommandId MAIL_DETELE_REQ_CMD = 0x00d00007;
inline constexpr CommandId MAIL_DETELE_RESP_CMD = 0x00d00008;

// Red points
inline constexpr CommandId SERVER_PUSH_RED_POINT_CMD = 0x01060001;
inline constexpr CommandId CLOSE_RED_POINT_REQ_CMD = 0x01060002;
inline constexpr CommandId CLOSE_RED_POINT_RSP_CMD = 0x01060003;

// The hall's configuration
inline constexpr CommandId MSG_GET_ANNOUNCEMENT_MSG_REQ = 0x01000013;
inline constexpr CommandId MSG_GET_ANNOUNCEMENT_MSG_RSP = 0x01000014;
inline constexpr CommandId CHECK_UID_IN_GRAY_REQ = 0x01000034;
inline constexpr CommandId CHECK_UID_IN_GRAY_RSP = 0x01000035;
inline constexpr CommandId MSG_GET_GAME_CONFIG_REQ = 0x01100007;
inline constexpr CommandId MSG_GET_GAME_CONFIG_RSP = 0x01100008;
inline constexpr CommandId MSG_GET_LUNBOTU_REQ = 0x0110000b; ///< slide pictures
inline constexpr CommandId MSG_GET_LUNBOTU_RSP = 0x0110000c;
inline constexpr CommandId MSG_GET_CHECK_UPDATE_REQ = 0x01100011;
inline constexpr CommandId MSG_GET_CHECK_UPDATE_RSP = 0x01100012;

/// What the last six were before the hall's configuration got new numbers.
namespace FirstNumbering {
inline constexpr CommandId MSG_GET_GAME_CONFIG_REQ = 0x01000007;
inline constexpr CommandId MSG_GET_GAME_CONFIG_RSP = 0x01000008;
inline constexpr CommandId MSG_GET_LUNBOTU_REQ = 0x0100000b;
inline constexpr CommandId MSG_GET_LUNBOTU_RSP = 0x0100000c;
inline constexpr CommandId MSG_GET_CHECK_UPDATE_REQ = 0x01000011;
inline constexpr CommandId MSG_GET_CHECK_UPDATE_RSP = 0x01000012;
} // namespace FirstNumbering

inline constexpr CommandId CLUB_INVITE_PUSH = 0x01109001;

// The landlord game
inline constexpr CommandId MSG_DDZ_SEND_LEISURE_SAFE_AREA_MATCH_SUCCESS = 0xf0000c;
inline constexpr CommandId MSG_DDZ_SEND_RECONNECT_TABLE = 0xf0000f;
inline constexpr CommandId MSG_DDZ_SEND_LEISURE_OUT_LEISURE = 0xf01007;

} // namespace SocketConfig
