/*
 * Builds the messages that players get without asking, and answers two small requests, about the
 * grey list and about red points. Each kind of notice fills its protobuf message and ends in
 * push(), which finds the receivers and sends through the switchboard. Changes of gold come in as
 * a signal from the accounts and lead to balance().
 */
#include "hall/Notices.h"

#include "kyd_cc_adapter_message.pb.h"
#include "kyd_game_message.pb.h"
#include "kyd_gameconfig.pb.h"
#include "protocol/SocketConfig.h"

using namespace SocketConfig;
namespace red = kyd_cc_adapter_message_pb;

namespace hall {

namespace {

void answerGreyList(const Request &request)
{
    kyd_gameconfig_pb::CheckUidInGrayRsp answer;
    answer.set_bingray(false);
    request.answer(CHECK_UID_IN_GRAY_RSP, answer);
}

void closeRedPoint(const Request &request, const red::CloseRedPointMsgReq &close)
{
    red::CloseRedPointMsgAck answer;
    answer.set_redpointtype(close.redpointtype());
    request.answer(CLOSE_RED_POINT_RSP_CMD, answer);
}

} // namespace

Notices::Notices(Switchboard &switchboard, const Accounts &accounts) : m_switchboard(switchboard), m_accounts(accounts)
{
    switchboard.onEmpty(CHECK_UID_IN_GRAY_REQ, answerGreyList);
    switchboard.on<red::CloseRedPointMsgReq>(CLOSE_RED_POINT_REQ_CMD,
                                             [this](const Request &request, const red::CloseRedPointMsgReq &close) {
                                                 // Emitted before the answer, so directly connected
                                                 // listeners have finished by the time it is sent.
                                                 emit redPointClosed(request.userId, close.redpointtype());
                                                 closeRedPoint(request, close);
                                             });
    connect(&accounts, &Accounts::goldChanged, this, [this](UserId id) { balance(id); });
}

void Notices::balance(UserId to, const QString &reminder)
{
    // An id without an account gets no push. The gold is read here, so the push carries the amount
    // at this moment.
    const Account *account = m_accounts.find(to);
    if (!account)
        return;
    kyd_game_message_pb::UpdatePlayerPropertyMsg balances;
    balances.set_gold(account->gold);
    // These two are sent as 0 for everyone; only gold comes from the account.
    balances.set_bluediamond(0);
    balances.set_brokenmoney(0);
    // Without a reminder the field stays unset, and the push only updates the balance.
    if (!reminder.isEmpty())
        balances.set_remindmsg(reminder.toStdString());
    push(to, MSG_GAME_UPDATE_PLAYER_PROPERTY, balances);
}

void Notices::marquee(UserId to, const QString &text, int loops)
{
    kyd_gameconfig_pb::ScrollMsg marquee;
    marquee.set_msg(text.toStdString());
    marquee.set_loopnum(loops);
    push(to, MSG_GAME_SEND_SCROLL_MES, marquee);
}

void Notices::error(UserId to, const QString &text, ErrorType type)
{
    push(to, MSG_SERVER_ERROR, errorMessage(text, type));
}

kyd_game_message_pb::ErrorMsg Notices::errorMessage(const QString &text, ErrorType type)
{
    kyd_game_message_pb::ErrorMsg error;
    error.set_errortype(type);
    error.set_errormsg(text.toStdString());
    return error;
}

void Notices::redPoint(UserId to, RedPoint type, int unread)
{
    red::PushAllRedPointMsg points;
    // The message holds a list of points, but each call sends just one.
    red::PushRedPointMsg &point = *points.add_pushredpointmsg();
    point.set_redpointtype(type);
    point.set_unreadnumber(unread);
    push(to, SERVER_PUSH_RED_POINT_CMD, points);
}

void Notices::askForLog(UserId to)
{
    push(to, NOTIF_LOG_UPLOAD);
}

void Notices::push(UserId to, CommandId command, const Message &message)
{
    // A message that can't be serialised is dropped, and the caller isn't told.
    if (const auto body = serialiseBody(message))
        push(to, command, *body);
}

void Notices::push(UserId to, CommandId command, const QByteArray &body)
{
    // The body is shared, but the game id is looked up for each receiver: with `everybody`, two
    // players in different games get the same bytes under different ids.
    for (const UserId id : to == everybody ? m_switchboard.onlinePlayers() : QList{to})
        m_switchboard.send(id, command, m_switchboard.gameIdOf(id), body);
}

} // namespace hall
