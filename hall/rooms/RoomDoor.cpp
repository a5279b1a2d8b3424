/*
 * Turns clients' requests about rooms into calls on Rooms and answers them. The constructor
 * registers a handler for each command, and a handler that finds a reason to refuse answers with a
 * result code and stops. When the user is or gets into a room, Room::welcome() sends the answer
 * instead, which is where onProbe(), onJoin() and onCreate() end on success. The look-ups only
 * read and fill in a reply. Nothing is kept here between requests.
 */
#include "hall/rooms/RoomDoor.h"

#include "hall/clubs/ClubBook.h"
#include "hall/rooms/Distances.h"
#include "hall/rooms/Rooms.h"
#include "kyd_newCreateTable.pb.h"
#include "kyd_roomProxy.pb.h"
#include "model/games/SubGameConfig.h"
#include "protocol/MsgResult.h"
#include "protocol/RoomEntry.h"
#include "protocol/SocketConfig.h"

using namespace MsgResult;
using namespace SocketConfig;
using std::chrono::minutes;
namespace game = kyd_game_message_pb;
namespace proxy = kyd_roomProxy_pb;
using kyd_newCreateTable_pb::NewCreateVipRoomMsg;

namespace hall {
namespace {

// Sets nothing but the result, which is all that a refusal needs. Only onProbe() passes a command,
// as its answer may have to go out under another one.
void answerWith(const Request &request, int result, CommandId command = MSG_REQUEST_START_GAME_ACK)
{
    game::StartGameMsgAck answer;
    answer.set_result(result);
    request.answer(command, answer);
}

// Only converts; isOnOffer() judges the values. A name made of spaces is trimmed to nothing here
// and is refused there.
RoomTerms termsOf(const NewCreateVipRoomMsg &create)
{
    return {.name = QString::fromStdString(create.roomname()).trimmed(),
            .ante = create.bottom(),
            .duration = minutes(create.gamedeadtime()),
            .minBuyIn = create.mixbuyin(),
            .maxBuyIn = create.maxbuyin(),
            .roundLimit = int(create.showturnlimit()),
            .checksLocation = create.isopengps()};
}

// The ante, the duration and a round limit other than 0 must be listed in the configuration. The
// buy-ins need only lie between the ends of the list, which therefore has to be sorted and not
// empty: with lowest minimums of 100, 200 and 500, a minimum of 150 passes and 600 doesn't.
bool isOnOffer(const RoomTerms &terms)
{
    const auto &offer = *SubGameConfig::getRoomConfigByGameId(SubGameConfig::GAME_ID);
    const SubGameConfig::BuyIn &lowest = offer.buyin.first();
    const SubGameConfig::BuyIn &highest = offer.buyin.last();
    return !terms.name.isEmpty() && offer.bottom.contains(terms.ante) && offer.time.contains(terms.duration.count())
           && terms.minBuyIn >= lowest.min && terms.minBuyIn <= highest.min && terms.maxBuyIn >= lowest.max.first()
           && terms.maxBuyIn <= highest.max.last()
           && (terms.roundLimit == 0 || offer.maxmum_round.contains(terms.roundLimit));
}

// Rounds up, so that 61 s show as 2 min and 1 s as 1 min; 0 means that the time is really over.
qint64 minutesLeft(const RoomState &room)
{
    return std::chrono::ceil<minutes>(room.timeLeft()).count();
}

// All three conditions must hold. An empty list of antes lets every ante pass.
bool passes(const RoomState &room, const game::RequestMyTableListMsg &filter)
{
    // An upper limit of 0 means none: least 1 and most 0 accept every table with a free seat,
    // while least 1 and most 3 accept one to three.
    const auto within = [](qint64 value, qint64 least, qint64 most) {
        return value >= least && (most == 0 || value <= most);
    };
    return within(std::ssize(room.freeSeats()), filter.minemptyplayers(), filter.maxemptyplayers())
           && within(minutesLeft(room), filter.surplusmintimes(), filter.surplusmaxtimes())
           && (filter.bottoms().empty() || std::ranges::count(filter.bottoms(), room.terms.ante) > 0);
}

kyd_common_struct_pb::SimpleGameTable listEntry(const RoomState &room, const Account &creator)
{
    kyd_common_struct_pb::SimpleGameTable entry;
    entry.set_viptableid(room.number);
    entry.set_roomname(room.terms.name.toStdString());
    entry.set_name(creator.name.toStdString());
    entry.set_headurl(creator.head.toStdString());
    // Empty for a private room, which has no club.
    entry.set_clubname(room.club ? room.club->terms.name.toStdString() : "");
    entry.set_bottom(room.terms.ante);
    entry.set_currentplayernum(room.countSeated());
    entry.set_totalplayernum(seatCount);
    entry.set_leftmin(minutesLeft(room));
    entry.set_totalmin(room.terms.duration.count());
    return entry;
}

// A query that names another player than its sender gets no answer.
void answerClubQuery(const Rooms &rooms, const Request &request, const proxy::PlayerClubMsgReq &query)
{
    constexpr int notAMember = 3;
    if (!request.isFrom(query.playerindex()))
        return;
    const Room *room = rooms.find(query.roomno());
    // A room that is over counts as one without a club, just like a number that isn't found.
    const Club *club = room && !room->state().isOver ? room->state().club : nullptr;
    proxy::PlayerClubMsgRsp answer;
    answer.set_result(CMD_EXE_OK);
    // The result above is OK in any case; this code alone tells an outsider that the room belongs
    // to a club that he isn't in. It is 0 for a club's member, for a private room and for an
    // unknown number.
    answer.set_retcode(club && !club->has(request.userId) ? notAMember : 0);
    answer.set_roomno(query.roomno());
    answer.set_clubid(club ? club->id : 0);
    request.answer(MSG_PLAYER_ROOMNO_CLUB_ACK, answer);
}

} // namespace

// The handlers hold a pointer to this object and a reference to the rooms, so both must stay alive
// and in place for as long as the switchboard may call them.
RoomDoor::RoomDoor(Rooms &rooms, RoomServices &services) : m_rooms(rooms), m_services(services)
{
    Switchboard &switchboard = services.switchboard;
    switchboard.onEmpty(MSG_REQUEST_START_GAME, std::bind_front(&RoomDoor::onProbe, this));
    switchboard.on(MSG_ENTER_VIP_ROOM, this, &RoomDoor::onJoin);
    switchboard.on(REQ_MSG_NEW_CREATE_ROOM, this, &RoomDoor::onCreate);
    switchboard.onEmpty(MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN, std::bind_front(&RoomDoor::onOwnRoomQuery, this));
    switchboard.on<proxy::PlayerClubMsgReq>(MSG_PLAYER_ROOMNO_CLUB, std::bind_front(answerClubQuery, std::cref(rooms)));
    switchboard.on(MSG_QUERY_ROOM_GAMEID_REQ, this, &RoomDoor::onGameQuery);
    switchboard.on(MSG_REQUEST_MYTABLE_LIST_MSG, this, &RoomDoor::onWatchedTables);
}

/// Under the lobby's game id it comes from a table that had lost its connection.
void RoomDoor::onProbe(const Request &request)
{
    const CommandId command = request.gameId == SocketConfig::GAME_ID ? ACK_ENTER_TABLE : MSG_REQUEST_START_GAME_ACK;
    // Somebody who already has a room is shown its table straight away; the others learn that they
    // are free to enter one.
    if (Room *room = m_rooms.roomOf(request.userId))
        room->welcome(request.userId, command, request.gameId);
    else
        answerWith(request, CAN_ENTER_VIP_ROOM, command);
}

void RoomDoor::onJoin(const Request &request, const game::ReqStartGame &join)
{
    // The table id serves as a switch here: one special value only asks about the room, any other
    // enters it. The room's number comes in roomid() both times.
    if (join.tableid() == RoomEntry::askToEnter)
        ask(request, join.roomid());
    else
        enter(request, join.roomid());
}

void RoomDoor::onCreate(const Request &request, const NewCreateVipRoomMsg &create)
{
    const RoomTerms terms = termsOf(create);
    // Either field leads to the club's path, where the creator stays outside. So he may be playing
    // elsewhere, and the check for a current room comes only after this.
    if (create.notenter() || create.clubid())
        return openForClub(request, terms, create.clubid());
    if (m_rooms.roomOf(request.userId))
        return answerWith(request, IS_PLAYING_CAN_NOT_ENTER_ROOM);
    if (!isOnOffer(terms))
        return answerWith(request, CMD_EXE_FAILED);
    // Reading the fields of a location that wasn't sent is harmless, as protobuf then gives
    // defaults; has_gpsinfo() keeps those from being stored. The position is set before enter(),
    // and only once the terms have been accepted.
    const auto position = positionAt(create.gpsinfo().latitude(), create.gpsinfo().longitude());
    if (create.has_gpsinfo() && position)
        m_rooms.setPosition(request.userId, position);
    enter(request, m_rooms.open(request.userId, terms).number());
}

/// Success isn't answered: the club's pushes show it.
void RoomDoor::openForClub(const Request &request, const RoomTerms &terms, qint64 clubId)
{
    const Club *club = m_services.clubs.find(clubId);
    // An unknown club gets the same answer as a missing right, and the right is checked before the
    // terms.
    if (!club || !club->mayCreateRoom(request.userId))
        return answerWith(request, CLUB_ADMIN_NO_POWER_CREATE_ROOM);
    if (!isOnOffer(terms))
        return answerWith(request, CMD_EXE_FAILED);
    m_rooms.open(request.userId, terms, clubId);
}

void RoomDoor::onOwnRoomQuery(const Request &request)
{
    proxy::QueryPlayerRoomBeforeQuickJoinRsp answer;
    answer.set_result(CMD_EXE_OK);
    // A game id of 0 says that he is in no room.
    answer.set_gameid(m_rooms.roomOf(request.userId) ? SubGameConfig::GAME_ID : 0);
    request.answer(MSG_PLAYER_ROOMNO_BEFORE_QUICKLY_JOIN_ACK, answer);
}

void RoomDoor::onGameQuery(const Request &request, const proxy::QueryRoomGameIDRequest &query)
{
    proxy::QueryRoomGameIDResponse answer;
    // Only this code tells whether the room exists; the game id and the room type are filled in
    // either way.
    answer.set_errcode(m_rooms.find(query.roomid()) ? CMD_EXE_OK : VIP_TABLE_NOT_FOUND);
    answer.set_roomid(query.roomid());
    answer.set_gameid(SubGameConfig::GAME_ID);
    answer.set_roomtype(RoomEntry::privateRoomType);
    request.answer(MSG_QUERY_ROOM_GAMEID_RSP, answer);
}

void RoomDoor::onWatchedTables(const Request &request, const game::RequestMyTableListMsg &filter)
{
    game::RequestMyTableListMsgAck answer;
    for (const Room *room : m_rooms.openRooms()) {
        const RoomState &state = room->state();
        // A club's room is listed for the club's members alone, even if an outsider has been in
        // it. A private one is listed for its creator and for all who have ever entered, also
        // after they have left.
        const bool isHis = state.club ? state.club->has(request.userId)
                                      : state.creator == request.userId || state.visitors.contains(request.userId);
        if (isHis && passes(state, filter))
            *answer.add_mytablelist() = listEntry(state, m_services.account(state.creator));
    }
    request.answer(MSG_REQUEST_MYTABLE_LIST_MSG_ACK, answer);
}

// Changes nothing: it only tells him whether he could enter.
void RoomDoor::ask(const Request &request, RoomNumber number)
{
    // This must stay ahead of the look-up below, whose result is used unchecked: an unknown number
    // has to be refused here.
    if (const int result = m_rooms.mayEnter(request.userId, number); result != CMD_EXE_OK)
        return answerWith(request, result);
    game::StartGameMsgAck answer;
    answer.set_result(VIP_TABLE_ASK_OK);
    answer.mutable_tableinfo()->set_viptableid(number);
    answer.set_isopengps(true); // false would say that his location is off, which the hall can't know
    // Being too close to somebody isn't a refusal at this point: the result stays
    // VIP_TABLE_ASK_OK, and only this flag turns false.
    answer.set_isallowenter(!m_rooms.isTooClose(request.userId, *m_rooms.find(number)));
    request.answer(MSG_REQUEST_START_GAME_ACK, answer);
}

// welcome() needs a member, so it may follow only when Rooms::enter() has succeeded.
void RoomDoor::enter(const Request &request, RoomNumber number)
{
    if (const int result = m_rooms.enter(request.userId, number); result != CMD_EXE_OK)
        return answerWith(request, result);
    m_rooms.find(number)->welcome(request.userId, MSG_REQUEST_START_GAME_ACK, request.gameId);
}

} // namespace hall
