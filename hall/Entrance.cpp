/*
 * Answers the requests with which a client gets in: link check, heartbeat, login and the list of
 * lines. The constructor registers a handler for each with the switchboard. A login is first
 * turned into an account, by token or by an identity that is created when it is new; then the
 * switchboard logs the connection in, and welcome() sends the account's data. The accounts are
 * committed before that answer leaves.
 */
#include "hall/Entrance.h"

#include "kyd_gameconfig.pb.h"
#include "kyd_login_cmd.pb.h"
#include "link.pb.h"
#include "model/setup/Constants.h"
#include "protocol/RoomEntry.h"
#include "protocol/SocketConfig.h"

using namespace SocketConfig;
using kyd_login_cmd_pb::LoginReq;
using kyd_login_cmd_pb::LoginResp;

namespace hall {

namespace {

void answerHeartbeat(const Request &request)
{
    link_pb::HeartbeatAck answer;
    answer.set_servertime(Clock::sinceEpoch().count());
    request.answer(MSG_HEART_BEATING_ACK, answer);
}

} // namespace

Entrance::Entrance(Switchboard &switchboard, Accounts &accounts, QByteArray lineList)
    : m_switchboard(switchboard), m_accounts(accounts)
{
    // These requests must work before a login, since a client sends them to get that far.
    constexpr auto anybody = Switchboard::Access::Anybody;
    switchboard.on(MSG_LINK_VALIDATION, this, &Entrance::onLinkCheck, anybody);
    switchboard.onEmpty(MSG_HEART_BEATING, answerHeartbeat, anybody);
    switchboard.on(REQ_LOGIN, this, &Entrance::onLogin, anybody);
    // The lambda holds its own copy of the list, because the parameter ends with the constructor.
    switchboard.onEmpty(MSG_GET_IP_LIST_CONFIG_REQ, [lineList](const Request &request) {
        kyd_gameconfig_pb::QueryGameIplistRsp answer;
        answer.set_ipportlist(lineList.toStdString());
        request.answer(MSG_GET_IP_LIST_CONFIG_RSP, answer);
    });
}

void Entrance::onLinkCheck(const Request &request, const link_pb::LinkCheckReq &check)
{
    link_pb::LinkCheckAck answer;
    // Only the very same version is accepted; an older and a newer one are both turned down.
    answer.set_accepted(check.version() == APP_CMD_VERSION);
    answer.set_servertime(Clock::sinceEpoch().count());
    request.answer(MSG_LINK_VALIDATION_ACK, answer);
}

void Entrance::onLogin(const Request &request, const LoginReq &login)
{
    const Account *account = accountFor(login);
    if (!account) {
        m_switchboard.log(request.connection, QString("login of type %1 refused").arg(login.type()));
        LoginResp refusal;
        // A token that matches nobody gets an answer of its own, apart from other failed logins.
        refusal.set_result(login.type() == TokenLogin ? MsgResult::USERID_ERROR : MsgResult::CMD_EXE_FAILED);
        return request.answer(ACK_LOGIN, refusal);
    }
    // The callback captures local variables by reference, so it must run before logIn() returns.
    m_switchboard.logIn(request.connection, account->id, [&] {
        m_switchboard.log(request.connection, QString("login of type %1").arg(login.type()));
        welcome(request, *account);
    });
}

const Account *Entrance::accountFor(const LoginReq &login)
{
    const QString principal = QString::fromStdString(login.principal());
    if (principal.isEmpty())
        return nullptr;
    switch (login.type()) {
    case TokenLogin:
        // Unlike the other types, a token never creates an account.
        return m_accounts.findByToken(principal);
    case GuestLogin:
        // The prefix keeps the kinds of login apart: the principal 42 is "guest:42" here and
        // "social:42" below, which are two accounts.
        return findOrCreate("guest:" + principal);
    case SocialLogin: // there is no network here that could vouch for the access token
        return login.thirdpartyprincipal().empty() ? nullptr : findOrCreate("social:" + principal);
    default:
        return nullptr;
    }
}

const Account *Entrance::findOrCreate(const QString &identity)
{
    const Account *known = m_accounts.findByIdentity(identity);
    // The address stays good, as a map doesn't move its elements when others are added.
    return known ? known : &m_accounts.create(identity);
}

void Entrance::welcome(const Request &request, const Account &account)
{
    LoginResp answer;
    answer.set_result(MsgResult::LOGIN_OK);
    answer.set_usertoken(account.token.toStdString());
    answer.set_userid(account.id);
    answer.set_playername(account.name.toStdString());
    answer.set_headimg(account.head.toStdString());
    answer.set_sex(account.sex);
    answer.set_gold(account.gold);
    answer.set_bluediamond(0);
    answer.set_brokenmoney(0);
    answer.set_luckystar(0);
    answer.set_coupon(0);
    answer.set_addresscode(0);
    answer.set_ismobilephonelogin(0);
    answer.set_ismodifiedname(0);
    // This must be read before the flag is set below, or no login would be reported as the first.
    answer.set_firstlogin(!account.hasLoggedIn);
    answer.set_guidestatus(account.guideStatus);

    kyd_login_cmd_pb::GamePlayer &player = *answer.mutable_playerinfo();
    // 0 tells the client that he sits in no room.
    player.set_gameid(m_switchboard.isInRoom(account.id) ? m_switchboard.gameIdOf(account.id) : 0);
    player.set_roomtype(RoomEntry::privateRoomType);
    player.set_agentflag(0);
    player.set_recommenderid(0);
    player.set_mobilephone("");

    if (!account.hasLoggedIn)
        m_accounts.change(account.id, [](Account &changed) { changed.hasLoggedIn = true; });
    // An account may have been created just now; its token must be stored before the client relies
    // on it.
    m_accounts.storeNow();
    request.answer(ACK_LOGIN, answer);
}

} // namespace hall
