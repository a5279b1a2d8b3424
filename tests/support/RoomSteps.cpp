/*
 * Walks a client through the dialogs of lobby and table by clicking items by name, and gives up at
 * the first step that fails. createRoom() and joinRoom() are put together from the smaller steps
 * and end by checking the scene. mayEnter() touches no client; it only builds a message.
 */
#include "support/RoomSteps.h"

#include "hall/Hall.h"
#include "kyd_game_message.pb.h"
#include "model/account/GameUser.h"
#include "protocol/MsgResult.h"
#include "support/Patience.h"

bool openCreateRoom(TestClient &client)
{
    return client.click("btn_main") && client.click("create_room_btn") && client.sees("CreateRoomLayer");
}

bool openKeypad(TestClient &client)
{
    return client.click("btn_main") && client.click("join_room_btn") && client.sees("JoinRoomLayer");
}

bool dial(TestClient &client, const QString &digits)
{
    // Stops at the first key that can't be pressed. "407" presses button_number_4, button_number_0
    // and button_number_7; an empty string presses nothing and gives true.
    return std::ranges::all_of(digits, [&](QChar digit) { return client.click(QString("button_number_") + digit); });
}

qint64 createRoom(TestClient &client, hall::Hall &hall)
{
    if (!openCreateRoom(client) || !client.click("start_now") || !isAtTable(client))
        return 0;
    const hall::Room *room = hall.rooms().roomOf(hall::UserId(client.app().getGameUser().uid()));
    return room ? room->number() : 0;
}

bool joinRoom(TestClient &client, qint64 number)
{
    return openKeypad(client) && dial(client, QString::number(number)) && isAtTable(client);
}

bool leaveRoom(TestClient &client)
{
    if (!client.click("menu_btn") || !client.click("lang_btn_exit_room"))
        return false;
    // The question needn't come, but if it does, it must take the click.
    if (client.sees("LBTipsLayer") && !client.click("LBTipsLayer/ok_btn"))
        return false;
    return passUntil([&] { return client.sees("btn_main"); }, 5s);
}

bool isAtTable(TestClient &client)
{
    return client.scene() == "TablePart";
}

kyd_game_message_pb::StartGameMsgAck mayEnter(qint64 number)
{
    kyd_game_message_pb::StartGameMsgAck answer;
    answer.set_result(MsgResult::VIP_TABLE_ASK_OK);
    answer.mutable_tableinfo()->set_viptableid(number);
    answer.set_isopengps(true);
    answer.set_isallowenter(true);
    return answer;
}
