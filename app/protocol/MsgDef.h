/*
 * Names command ids for the gateway link, the game server and the hall's configuration, as
 * constants with no logic. SocketConfig opens this namespace with a using-directive, so a name it
 * declares itself hides the one here: SocketConfig::MSG_GET_LUNBOTU_REQ is 0x0110000b,
 * MsgDef::MSG_GET_LUNBOTU_REQ 0x0100000b.
 */
#pragma once

#include "protocol/Frame.h"

/// The oldest command ids. SocketConfig takes them in, and has newer numbers for the two of the slide images.
namespace MsgDef {

// Also what a default-made Frame carries as its command.
inline constexpr CommandId MSG_NONE = 0;

// The link to the gateway
inline constexpr CommandId MSG_HEART_BEATING = 0xa10001;
inline constexpr CommandId MSG_HEART_BEATING_ACK = 0xa10002;
inline constexpr CommandId MSG_LINK_VALIDATION = 0xa10003;
inline constexpr CommandId MSG_LINK_VALIDATION_ACK = 0xa10004;

// The game server
inline constexpr CommandId MSG_GAME_LOGIN = 0xc30001;
inline constexpr CommandId MSG_GAME_UPDATE_PLAYER_PROPERTY = 0xc30002;
inline constexpr CommandId MSG_REQUEST_START_GAME = 0xc30003;
// TableCommands gives this number to MSG_PLAYER_ENTER_ROOM and this name to 0xa00004, so the
// qualifier decides which command is meant.
inline constexpr CommandId MSG_REQUEST_START_GAME_ACK = 0xc30004; ///< also answers creating and entering a room
inline constexpr CommandId MSG_GAME_OPERATION = 0xc30008;
inline constexpr CommandId MSG_GAME_OPERATION_ACK = 0xc30009;
inline constexpr CommandId MSG_GAME_OVER_ACK = 0xc3000d;
// Not next to its request, which is 0xc30001.
inline constexpr CommandId MSG_GAME_LOGIN_ACK = 0xc30023;
inline constexpr CommandId MSG_GAME_START = 0xc30060;
inline constexpr CommandId MSG_PLAYER_OPERATION_NTF = 0xc30061;
inline constexpr CommandId MSG_PLAYER_OPERATION = 0xc30062;
inline constexpr CommandId MSG_POST_USER_INFO = 0xc30067;
inline constexpr CommandId MSG_POST_USER_INFO_ACK = 0xc30068;
inline constexpr CommandId MSG_REQUEST_MYTABLE_LIST_MSG = 0xc30089;
// The digits step as if decimal: 0xc30089 is answered by 0xc30090, although 0xc30089 plus one is
// 0xc3008a. An answer's id can't be computed from its request's.
inline constexpr CommandId MSG_REQUEST_MYTABLE_LIST_MSG_ACK = 0xc30090;
inline constexpr CommandId MSG_REQUEST_HISTORYTABLE_LIST_MSG = 0xc30091;
inline constexpr CommandId MSG_REQUEST_HISTORYTABLE_LIST_MSG_ACK = 0xc30092;
inline constexpr CommandId MSG_CREATE_VIP_ROOM = 0xc30100;
inline constexpr CommandId MSG_ENTER_VIP_ROOM = 0xc30102;
inline constexpr CommandId MSG_ENTER_VIP_ROOM_ACK = 0xc30103; ///< never comes: see MSG_REQUEST_START_GAME_ACK
inline constexpr CommandId MSG_GAME_VIP_ROOM_CLOSE = 0xc30200;
inline constexpr CommandId MSG_GAME_OTHERLOGIN_ACK = 0xc30205;
inline constexpr CommandId MSG_TALKING_IN_GAME = 0xc30300;

// The hall's configuration
inline constexpr CommandId MSG_GET_GAME_LIST_CONFIG_REQ = 0x01000001;
inline constexpr CommandId MSG_GET_GAME_LIST_CONFIG_RSP = 0x01000002;
inline constexpr CommandId MSG_GET_IP_LIST_CONFIG_REQ = 0x01000003;
inline constexpr CommandId MSG_GET_IP_LIST_CONFIG_RSP = 0x01000004;
inline constexpr CommandId MSG_GET_PATCH_VESION = 0x01000005;
inline constexpr CommandId MSG_GET_PATCH_VESION_ACK = 0x01000006;
// The same number stands in SocketConfig::FirstNumbering, so a change here has to be made there
// too.
inline constexpr CommandId MSG_GET_LUNBOTU_REQ = 0x0100000b; ///< the slide images
inline constexpr CommandId MSG_GET_LUNBOTU_RSP = 0x0100000c;

} // namespace MsgDef
