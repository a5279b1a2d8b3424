/*
 * Names the numbers that club traffic is told apart by: the command id in a frame's header, the
 * result code an answer carries, and the type of a pushed event. The three sets are plain integers
 * in separate namespaces, so the compiler won't object to one used in place of another. Dismissed
 * and Removed stand in two of them with different values, so keep the qualifier.
 */
#pragma once

#include "protocol/Frame.h"

/// The commands of the clubs. All go under the lobby's game id.
namespace ClubCommands {

inline constexpr CommandId MSG_CLUB_TABLE_LIST_REQ = 0x01070021;
inline constexpr CommandId MSG_CLUB_TABLE_LIST_RSP = 0x01070022;
inline constexpr CommandId MSG_CLUB_TABLE_INFO_UPDATE = 0x01070023;
inline constexpr CommandId MSG_LEAVE_CLUB_PAGE_REQ = 0x01070026;
inline constexpr CommandId MSG_CLUB_SHOW_INFO_MSG_REQ = 0x01070101;
inline constexpr CommandId MSG_CLUB_SHOW_INFO_MSG_ACK = 0x01070102;
inline constexpr CommandId MSG_MEM_EXIT_CLUB_REQ = 0x01070103;
inline constexpr CommandId MSG_MEM_EXIT_CLUB_RSP = 0x01070104;
inline constexpr CommandId MSG_GET_APPLY_LIST_REQ = 0x01070105;
inline constexpr CommandId MSG_GET_APPLY_LIST_RSP = 0x01070106;
inline constexpr CommandId MSG_ADMIN_CLOSE_CLUB_REQ = 0x01070107;
inline constexpr CommandId MSG_ADMIN_CLOSE_CLUB_RSP = 0x01070108;
inline constexpr CommandId MSG_CLUB_GUEST_DELETE_REQ = 0x01070109;
// The numbers are hexadecimal: 0x01070109 plus one is 0x0107010a, not 0x01070110, which is
// MSG_GUEST_APPLY_RSP.
inline constexpr CommandId MSG_CLUB_GUEST_DELETE_ACK = 0x0107010a;
inline constexpr CommandId MSG_HANDLE_MEMBER_APPLY_REQ = 0x0107010d;
inline constexpr CommandId MSG_HANDLE_MEMBER_APPLY_RSP = 0x0107010e;
inline constexpr CommandId MSG_GUEST_APPLY_REQ = 0x0107010f;
inline constexpr CommandId MSG_GUEST_APPLY_RSP = 0x01070110;
inline constexpr CommandId MSG_CLUB_PUSH_EVENT = 0x01070113;
inline constexpr CommandId MSG_RED_DOT_RSP = 0x01070115;
inline constexpr CommandId MSG_CANCEL_REDDOT_REQ = 0x01070116;
inline constexpr CommandId MSG_USER_DYNAMINC_REQ = 0x01070119;
inline constexpr CommandId MSG_USER_DYNAMINC_RSP = 0x0107011a;
// A second id for pushed events beside 0x01070113; code that matches one doesn't catch the other.
inline constexpr CommandId MSG_CLUB_PUSH_EVENT_NEW = 0x0107011f;
inline constexpr CommandId MSG_CLUB_TABLE_CLOSE_REQ = 0x01070120;
inline constexpr CommandId MSG_CLUB_TABLE_CLOSE_RSP = 0x01070121;
inline constexpr CommandId MSG_CLUB_GUEST_LIST_REQ = 0x01070124;
inline constexpr CommandId MSG_CLUB_GUEST_LIST_ACK = 0x01070125;
inline constexpr CommandId MSG_CLUB_MEMBER_INFO_REQ = 0x01070126;
inline constexpr CommandId MSG_CLUB_MEMBER_INFO_ACK = 0x01070127;
inline constexpr CommandId MSG_CLUB_MEMBER_STATUS_CHANGE = 0x01070128;
inline constexpr CommandId MSG_CLUB_KICK_PLAYER_REQ = 0x01070129;
inline constexpr CommandId MSG_CLUB_KICK_PLAYER_RSP = 0x0107012a;
inline constexpr CommandId MSG_CLUB_ADMIN_MANAGE_REQ = 0x0107012d;
inline constexpr CommandId MSG_CLUB_ADMIN_MANAGE_ACK = 0x0107012e;
inline constexpr CommandId MSG_SEARCH_CLUB_REQ = 0x01070133;
// Not the request's number plus one, as in the other pairs here: 0x01070133 is answered by
// 0x01070136. Look answers up by name rather than computing them.
inline constexpr CommandId MSG_SEARCH_CLUB_RSP = 0x01070136;
inline constexpr CommandId ONLINE_CLUB_TABLE_MSG = 0x01070137;
inline constexpr CommandId CLUB_MEMBER_MSG = 0x01070138;
inline constexpr CommandId MSG_CLUB_FLOW_LIST_REQ = 0x01070150;
inline constexpr CommandId MSG_CLUB_FLOW_LIST_ACK = 0x01070151;
inline constexpr CommandId MSG_CLUB_CREATE_REQ = 0x01070205;
inline constexpr CommandId MSG_CLUB_CREATE_ACK = 0x01070206;
inline constexpr CommandId MSG_CLUB_UPDATE_REQ = 0x01070207;
inline constexpr CommandId MSG_CLUB_UPDATE_ACK = 0x01070208;
inline constexpr CommandId MSG_CLUB_HEART_REQ = 0x01070301;
inline constexpr CommandId MSG_CLUB_HEART_ACK = 0x01070302;
inline constexpr CommandId TE_CLUB_QUERYlIST_REQ = 0x01070401;
inline constexpr CommandId TE_CLUB_QUERYlIST_RSP = 0x01070402;
inline constexpr CommandId MSG_CLUB_SUPER_ADMIN_REQ = 0x01070407;
inline constexpr CommandId MSG_CLUB_SUPER_ADMIN_ACK = 0x01070408;
inline constexpr CommandId MSG_QUERY_JOIN_LIST_REQ = 0x01070409;
inline constexpr CommandId MSG_QUERY_JOIN_LIST_ACK = 0x0107040a;

} // namespace ClubCommands

/// The results of their answers. Each has a text, success too. Some outcomes have more than one number.
namespace ClubResult {

// Success isn't zero here, and good and bad outcomes are interleaved: Created is 300000,
// NotAllowed 300001, Found 300007. Compare with the names, as no range tells them apart.
enum : int {
    FoundOne = 3,
    Created = 300000,
    NotAllowed = 300001,
    NoSuchClub = 300002,
    BadName = 300003,
    NoneFound = 300006,
    Found = 300007,
    Applied = 300010,
    AppliedBefore = 300011,
    ListFailed = 300017,
    Ignored = 300019,
    Passed = 300021,
    DealtWith = 300028,
    // The same outcome as 300028, so a check for it has to accept both numbers.
    DealtWith2 = 300029,
    MayNotDecide = 300030,
    Left = 300032,
    Ignored2 = 300036,
    Lapsed = 300039,
    // The three lapsed codes aren't one run: 300040 to 300044 lie between them without names, so a
    // range test would take in too much.
    Lapsed2 = 300045,
    Lapsed3 = 300046,
    Updated = 300050,
    MembersListed = 300057,
    Dismissed = 300060,
    Removed = 300062,
    MayNotRemove = 300063,
    ManagerChanged = 300064,
    HandedOver = 300068,
    NoSuchPage = 300075,
};

} // namespace ClubResult

/// The `type` of a pushed event, which is also the number of its text.
namespace ClubEvent {

// Entries without a number count on from the one before: Removed is 2, NoManager 7, and 8 has no
// name. A new entry in the middle would shift the numbers after it, up to SwitchChanged, and pair
// them with the wrong texts.
enum : int { Dismissed = 1, Removed, Accepted, OwnerLostRight, Changed, MadeManager, NoManager, SwitchChanged = 9 };

} // namespace ClubEvent
