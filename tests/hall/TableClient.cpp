#include "TableClient.h"

using namespace hall;
using namespace TableCommands;

game::StartGameMsgAck TableClient::probe()
{
    send(MSG_REQUEST_START_GAME, SubGameConfig::GAME_ID);
    return take<game::StartGameMsgAck>(SocketConfig::MSG_REQUEST_START_GAME_ACK);
}

game::StartGameMsgAck TableClient::comeBack()
{
    send(MSG_REQUEST_START_GAME, SocketConfig::GAME_ID);
    return take<game::StartGameMsgAck>(SocketConfig::ACK_ENTER_TABLE);
}

void TableClient::operate(int operation, qint64 value)
{
    startToOperate(operation, value);
    sync();
}

void TableClient::startToOperate(int operation, qint64 value)
{
    game::PlayerTableOperationMsg message;
    message.set_operation(operation);
    message.set_opvalue(value);
    send(MSG_PLAYER_OPERATION_RESP, SubGameConfig::GAME_ID, message);
}

void TableClient::request(int opid, qint64 value, UserId about)
{
    game::PlayerGameOpertaion message;
    message.set_opid(opid);
    message.set_opvalue(value);
    message.set_optoplayerindex(about);
    send(MSG_GAME_GAME_OPERTAION, SubGameConfig::GAME_ID, message);
    sync();
}

void TableClient::settleIn(Room &room, Seat seat, Chips chips)
{
    enter(room.number());
    room.sit(userId(), seat);
    room.grantChips(userId(), chips);
    forget();
}

game::PlayerTableOperationMsg TableClient::takeEcho(int operation)
{
    game::PlayerTableOperationMsg echo;
    do
        echo = take<game::PlayerTableOperationMsg>(MSG_PLAYER_OPERATION_RESP);
    while (echo.operation() != operation && !QTest::currentTestFailed());
    return echo;
}

hand::PlayerOprtNotify TableClient::takeAction()
{
    return take<hand::PlayerOprtNotify>(MSG_PLAYER_OPERATION_NOTIFY);
}

bool TableClient::wasRefused()
{
    return count(SocketConfig::MSG_SERVER_ERROR) == 1
           && !take<game::ErrorMsg>(SocketConfig::MSG_SERVER_ERROR).errormsg().empty();
}

void TableClient::forget()
{
    sync();
    inbox().clear();
}

game::StartGameMsgAck TableClient::join(RoomNumber number, const char *step)
{
    game::ReqStartGame message;
    message.set_roomid(number);
    message.set_tableid(step);
    send(SocketConfig::MSG_ENTER_VIP_ROOM, SubGameConfig::GAME_ID, message);
    return take<game::StartGameMsgAck>(SocketConfig::MSG_REQUEST_START_GAME_ACK);
}

QuietHall::QuietHall(const Options &options) : Hall(options)
{
    Clock::setStopped(true);
    levers().tolerateSilence();
    rooms().setPace(Pace::withoutGaps());
    rooms().seed(1);
}
