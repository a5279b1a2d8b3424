/*
 * Brings the player back to his table after a new login, one answer at a time. A good lobby login
 * leads to the game login if he is still in this table's game, and the game's answer leads to the
 * start request, whose snapshot the table reads. In any other case the app is started over by
 * returnLogin().
 */
#include "table/TableLoginPart.h"

#include "device/NativeBridge.h"
#include "device/storage/StorageModule.h"
#include "kyd_game_message.pb.h"
#include "kyd_login_cmd.pb.h"
#include "kyd_login_message.pb.h"
#include "model/account/GameUser.h"
#include "net/EnterSubGame.h"
#include "protocol/MsgResult.h"
#include "protocol/TableCommands.h"
#include "shell/MyApp.h"
#include "table/TablePart.h"
#include "table/basics/GameVerInfo.h"

using namespace TableCommands;
using kyd_login_cmd_pb::LoginResp;

TableLoginPart::TableLoginPart(PartBase *owner) : PartBase(owner)
{
    listen<LoginResp>(ACK_LOGIN, &TableLoginPart::onLobbyLoginAck);
    listen(MSG_GAME_LOGIN_ACK, &TableLoginPart::onLoginAck);
}

void TableLoginPart::onLobbyLoginAck(const LoginResp &answer)
{
    if (answer.result() != MsgResult::LOGIN_OK)
        return returnLogin();

    // An answer without a token leaves the stored one as it is.
    if (!answer.usertoken().empty())
        app().getStorageModule().setString(enUserData::ASSETS_TOKEN, QString::fromStdString(answer.usertoken()));
    app().getGameUser().update([&answer](Account &account) {
        account.name = QString::fromStdString(answer.playername());
        account.photo = QString::fromStdString(answer.headimg());
        account.uid = answer.userid();
        account.sex = int(answer.sex());
    });
    // Without a game id in the answer, the one from an earlier login stays and is compared below.
    // If there never was one, the empty optional equals no id and he goes to returnLogin().
    if (answer.playerinfo().has_gameid())
        m_reconnectFlag = answer.playerinfo().gameid();

    if (m_reconnectFlag == qint64(table().line().gameId()))
        requestGameLogin();
    else
        returnLogin();
}

void TableLoginPart::requestGameLogin()
{
    table().panels()->startLoading();
    table().line().setReturning(true); // some servers send the snapshot as they do after sitting down
    kyd_login_message_pb::LoginMsg request;
    request.set_machinecode(app().bridge().getDeviceInfo().imei.toStdString());
    table().line().send(request, MSG_GAME_LOGIN);
}

void TableLoginPart::reconnectRequest()
{
    game_pb::ReqStartGame request;
    request.set_gametype(EnterSubGame::gameType);
    request.set_psw(std::to_string(GameVerInfo::getGameVersionNumber()));
    table().line().send(request, MSG_REQUEST_START_GAME);
}

void TableLoginPart::returnLogin()
{
    app().run();
}

TablePart &TableLoginPart::table() const
{
    // The cast is unchecked, so only a TablePart may own this part.
    return *static_cast<TablePart *>(owner());
}
