/*
 * Turns the state of one room into messages for its members. Whatever depends on who is looking is
 * built anew through viewOf() for each receiver, and all messages but refusals leave through
 * send(), which cuts them down when the services are plain. It only reads the room and keeps no
 * state of its own.
 */
#include "hall/rooms/Announcer.h"

#include "hall/Notices.h"
#include "hall/rooms/NeededFields.h"
#include "hall/rooms/RoomView.h"
#include "protocol/TableCommands.h"
#include "protocol/TableOperations.h"

#include <google/protobuf/message.h>

using namespace TableCommands;

namespace hall {

RoomView Announcer::viewOf(UserId receiver) const
{
    return {m_room, m_services, receiver};
}

std::vector<UserId> Announcer::audience(UserId except) const
{
    std::vector<UserId> ids;
    for (const Member &member : m_room.members) {
        if (member.id != except && m_services.switchboard.isOnline(member.id))
            ids.push_back(member.id);
    }
    return ids;
}

void Announcer::send(UserId to, CommandId command, const Message &message, GameId gameId) const
{
    if (!m_services.isPlain)
        return m_services.switchboard.send(to, command, gameId, message);
    // The caller's message is const and may go to others too, so a copy of the same concrete type
    // is cut down. The cast needs a full protobuf message; a lite one would throw std::bad_cast.
    const std::unique_ptr<Message> plain(message.New());
    plain->CheckTypeAndMergeFrom(message);
    keepNeededFields(dynamic_cast<google::protobuf::Message &>(*plain), command);
    m_services.switchboard.send(to, command, gameId, *plain);
}

void Announcer::sendToAll(CommandId command, const Message &message, UserId except) const
{
    for (const UserId receiver : audience(except))
        send(receiver, command, message);
}

void Announcer::refuse(UserId to, const QString &reason) const
{
    m_services.notices.error(to, reason);
}

void Announcer::echo(const std::vector<UserId> &receivers, int operation, const Member &about, qint64 value) const
{
    for (const UserId receiver : receivers) {
        game::PlayerTableOperationMsg message;
        message.set_operation(operation);
        message.set_playertablepos(about.seat);
        message.set_opvalue(value);
        *message.mutable_player() = viewOf(receiver).player(about);
        // Has to come after the player is copied in, which would overwrite the status.
        if (operation == TableOperations::GAME_STAND_UP)
            message.mutable_player()->set_status(0);
        send(receiver, MSG_PLAYER_OPERATION_RESP, message);
    }
}

void Announcer::snapshot(UserId to, int result, CommandId command, GameId gameId) const
{
    game::StartGameMsgAck answer;
    answer.set_result(result);
    *answer.mutable_tableinfo() = viewOf(to).table();
    send(to, command, answer, gameId);
    if (!m_room.hand || m_services.isPlain)
        return;
    send(to, MSG_PLAYER_OPERATION_NOTIFY, viewOf(to).afterAction(TableOperations::GAME_SEE));
    // Needs the receiver to be a member of the room.
    if (m_room.isPaused)
        echo({to}, TableOperations::GAME_PAUSE, *m_room.member(to));
}

} // namespace hall
