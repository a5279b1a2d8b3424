#pragma once

#include "hall/Switchboard.h"

namespace kyd_login_cmd_pb {
class LoginReq;
}
namespace link_pb {
class LinkCheckReq;
}

namespace hall {

/// A client's way in: link check, heartbeat, login, and the list of lines on which it finds the hall again.
class Entrance {
public:
    enum LoginType { TokenLogin = 2, GuestLogin = 3, SocialLogin = 15 };

    /// `lineList` as it goes over the wire, masked.
    Entrance(Switchboard &switchboard, Accounts &accounts, QByteArray lineList);

private:
    void onLinkCheck(const Request &request, const link_pb::LinkCheckReq &check);
    void onLogin(const Request &request, const kyd_login_cmd_pb::LoginReq &login);
    const Account *accountFor(const kyd_login_cmd_pb::LoginReq &login);
    const Account *findOrCreate(const QString &identity);
    void welcome(const Request &request, const Account &account);

    Switchboard &m_switchboard;
    Accounts &m_accounts;
};

} // namespace hall
