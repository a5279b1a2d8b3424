#pragma once

#include "shell/PartBase.h"

class TablePart;
namespace kyd_login_cmd_pb {
class LoginResp;
}

/// The table's own way from a login to a fresh snapshot: lobby login, game login, start request. It has no layout and
/// lives as long as the table, its owner, which reads the snapshot.
///
/// While the reconnect controller runs, that one keeps the lobby's login answer to itself. The game's still comes here.
class TableLoginPart : public PartBase {
    Q_OBJECT

public:
    static constexpr char id[] = "TableLoginPart";

    explicit TableLoginPart(PartBase *owner);

private:
    void onLobbyLoginAck(const kyd_login_cmd_pb::LoginResp &answer);
    void requestGameLogin();
    void onLoginAck() { reconnectRequest(); }
    void reconnectRequest();
    void returnLogin();
    TablePart &table() const;

    std::optional<qint64> m_reconnectFlag; ///< the game that the last login found him in
};
