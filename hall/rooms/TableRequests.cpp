/*
 * Registers five handlers with the switchboard, each of which turns one kind of client message
 * into a call on the sender's room, an answer to him or a message to his table. The handlers act
 * for request.userId; a player index inside a message only serves to drop the message if it isn't
 * the sender's, and talk has its index overwritten. A room is looked up in one of two ways:
 * roomOfSender also tells a player without a room so, while m_rooms.roomOf stays silent where
 * having no room is no mistake.
 */
#include "hall/rooms/TableRequests.h"

#include "hall/Notices.h"
#include "hall/rooms/Distances.h"
#include "hall/rooms/Rooms.h"
#include "hall/rooms/Talk.h"
#include "kyd_game_message.pb.h"
#include "protocol/MsgDef.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"
#include "protocol/TableTalk.h"
#include "zhajinhua_message.pb.h"

using namespace TableCommands;
using namespace TableOperations;
namespace game = kyd_game_message_pb;
namespace zjh = zhajinhua_message_pb;

namespace hall {
namespace {

// On is 0 here, the reverse of a boolean, so opengps must be compared with these names and not
// tested for truth.
enum Location { LocationOn = 0, LocationOff = 1 };

/// Whoever has more to read gets no talk, or a talker could throw him out.
constexpr qsizetype mostUnsentForTalk = 1024 * 1024;

} // namespace

// Both arguments are kept as references, so they must outlive this object.
TableRequests::TableRequests(Rooms &rooms, RoomServices &services) : m_rooms(rooms), m_services(services)
{
    Switchboard &switchboard = services.switchboard;
    switchboard.on(MSG_PLAYER_OPERATION_RESP, this, &TableRequests::onTableOperation);
    switchboard.on(MSG_GAME_GAME_OPERTAION, this, &TableRequests::onRoomOperation);
    switchboard.on(CHECKDISTANCEREQ, this, &TableRequests::onPosition);
    switchboard.on(MSG_SHOW_PLAYER_DISTANCE, this, &TableRequests::onDistances);
    switchboard.on(MsgDef::MSG_TALKING_IN_GAME, this, &TableRequests::onTalk);
}

void TableRequests::onTableOperation(const Request &request, const game::PlayerTableOperationMsg &operation)
{
    // This one operation is dropped before the room is looked up, so a player without a room gets
    // no error notice for it.
    if (operation.operation() == MAHJONG_OPERATION_GET_CLOSE_VIP_ROOM_MSG
        || !request.isFrom(operation.player().playerindex()))
        return;
    if (Room *room = roomOfSender(request))
        room->operate(request.userId, int(operation.operation()), operation.opvalue());
}

void TableRequests::onRoomOperation(const Request &request, const game::PlayerGameOpertaion &operation)
{
    if (!request.isFrom(operation.opfromplayerindex()))
        return;
    const UserId id = request.userId;
    const bool leaves = operation.opid() == GAME_OPERATION_PLAYER_LEFT_TABLE;
    // Leaving while in no room is passed over in silence; for the other operations roomOfSender
    // sends the notice.
    Room *room = leaves ? m_rooms.roomOf(id) : roomOfSender(request);
    if (!room)
        return;
    // An operation that no branch names goes to showPanel with its id unchanged. In an answer to a
    // buy-in only an opvalue of 1 counts as yes.
    if (leaves)
        room->leave(id);
    else if (operation.opid() == GAME_OPERATION_APPLY_CLOSE_VIP_ROOM)
        room->disband(id);
    else if (operation.opid() == GAME_OPERATION_ANSWER_BUY_IN)
        room->answerBuyIn(id, UserId(operation.optoplayerindex()), operation.opvalue() == 1);
    else
        room->showPanel(id, int(operation.opid()));
}

void TableRequests::onPosition(const Request &request, const zjh::CheckDistanceReq &check)
{
    if (!request.isFrom(check.playerindex()))
        return;
    // With the location off, the coordinates in the message aren't read and nullopt is stored
    // instead. This needs no room, so a player can report his place before he enters one.
    m_rooms.setPosition(request.userId,
                        check.opengps() == LocationOn ? positionAt(check.latitude(), check.longitude()) : std::nullopt);
    const Room *room = m_rooms.roomOf(request.userId);
    zjh::CheckDistanceResp answer;
    // The code is 1 if at least one distance is too close and 0 otherwise, which includes a player
    // in no room: the && stops before the null pointer is used.
    answer.set_retcode(room
                       && std::ranges::any_of(distancesIn(room->state(), m_services.accounts), &Distance::isTooClose));
    request.answer(CHECKDISTANCE_RESP, answer);
}

void TableRequests::onDistances(const Request &request, const zjh::ShowPlayerDistanceReq &query)
{
    // A wrong player index ends here without a word, a missing room with the notice from
    // roomOfSender. Neither gets an answer message.
    const Room *room = request.isFrom(query.playerindex()) ? roomOfSender(request) : nullptr;
    if (!room)
        return;
    zjh::ShowPlayerDistanceResp answer;
    answer.set_retcode(0);
    answer.set_limitdis(leastDistance);
    // Each member is listed, also one without a position, whom the client can tell by his opengps.
    for (const Member &member : room->state().members) {
        const Account &account = m_services.account(member.id);
        zjh::PlayerGps &player = *answer.add_playergps();
        player.set_playerindex(int(member.id));
        player.set_playername(account.name.toStdString());
        player.set_headimgurl(account.head.toStdString());
        player.set_opengps(account.position ? LocationOn : LocationOff);
    }
    for (const Distance &distance : distancesIn(room->state(), m_services.accounts)) {
        zjh::PlayerDistance &pair = *answer.add_playerdistance();
        pair.set_playerindexa(int(distance.from));
        pair.set_playerindexb(int(distance.to));
        pair.set_distance(distance.metres);
    }
    request.answer(MSG_SHOW_PLAYER_DISTANCE_RESP, answer);
}

void TableRequests::onTalk(const Request &request, const game::TalkingInGameMsg &said)
{
    const Room *room = m_rooms.roomOf(request.userId);
    const Member *sender = room ? room->state().member(request.userId) : nullptr;
    // Talk from someone in no room or without a seat, or talk outside the limits, is dropped
    // without a notice.
    auto talk = sender && sender->isSeated() ? checkedTalk(said) : std::nullopt;
    if (!talk)
        return;
    // checkedTalk leaves out who is talking, so these three fields are filled from the hall's own
    // records and a client can't speak in another's name.
    talk->set_playerindex(sender->id);
    talk->set_playerpos(sender->seat);
    talk->set_playersex(m_services.account(sender->id).sex);
    // For a clip the sender is named to audience as one who has heard it; for the other kinds 0 is
    // passed in place of an id.
    const UserId hasHeardIt = talk->msgtype() == TableTalk::Clip ? sender->id : 0;
    const Announcer announcer(room->state(), m_services);
    for (const UserId listener : announcer.audience(hasHeardIt)) {
        // Tested for each listener by himself, so one slow connection costs the others nothing.
        // The test comes before the send, so a backlog can pass the limit by one message.
        if (m_services.switchboard.connectionOf(listener)->unsent() <= mostUnsentForTalk)
            announcer.send(listener, MsgDef::MSG_TALKING_IN_GAME, *talk);
    }
}

// The notice is sent in here, so a handler that gets null has only to return, and should call this
// once per message lest the player be told twice.
Room *TableRequests::roomOfSender(const Request &request) const
{
    Room *room = m_rooms.roomOf(request.userId);
    if (!room)
        m_services.notices.error(request.userId, "You aren't in a room.");
    return room;
}

} // namespace hall
