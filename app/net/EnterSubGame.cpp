/*
 * Builds a ReqStartGame for each way into a room and sends it with the stored game id. The shared
 * fields come from one helper; the callers add what tells their requests apart.
 */
#include "net/EnterSubGame.h"

#include "kyd_game_message.pb.h"
#include "net/SocketManager.h"
#include "protocol/MsgDef.h"
#include "protocol/RoomEntry.h"

using kyd_game_message_pb::ReqStartGame;

namespace {

ReqStartGame requestFor(qint64 roomid)
{
    ReqStartGame request;
    request.set_roomid(roomid);
    request.set_gametype(EnterSubGame::gameType);
    request.set_psw(EnterSubGame::psw);
    return request;
}

} // namespace

void EnterSubGame::sendReconnectReq() const
{
    // The probe has no room number to give, so the private room type fills that field.
    ReqStartGame request = requestFor(RoomEntry::privateRoomType);
    request.set_supportreadybeforeplaying(readyBeforePlaying);
    m_net.sendProtoMsg(request, MsgDef::MSG_REQUEST_START_GAME, m_gameId);
}

void EnterSubGame::sendAskEnterRoomReq(qint64 roomNumber) const
{
    ReqStartGame request = requestFor(roomNumber);
    // Entering uses the same command, so the table id has to mark this as merely asking.
    request.set_tableid(RoomEntry::askToEnter);
    m_net.sendProtoMsg(request, MsgDef::MSG_ENTER_VIP_ROOM, m_gameId);
}

void EnterSubGame::sendEnterRoomReq(qint64 roomNumber) const
{
    ReqStartGame request = requestFor(roomNumber);
    request.set_tableid(RoomEntry::enter);
    request.set_supportreadybeforeplaying(readyBeforePlaying);
    m_net.sendProtoMsg(request, MsgDef::MSG_ENTER_VIP_ROOM, m_gameId);
}
