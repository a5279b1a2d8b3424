#pragma once

#include "screens/login/LoginMessages.h"
#include "shell/PartBase.h"

namespace kyd_game_message_pb {
class StartGameMsgAck;
}
namespace kyd_gameconfig_pb {
class QueryGameIplistRsp;
}
class SilenceWatch;

/// Keeps the player logged in, from his login until the login screen shows again; it has no layout. On every fresh
/// connection it logs in with the stored token and, if he is at a table, asks for that table anew. If he is in the
/// lobby but still sits in a room, he is offered the way back; where he had quit that table, it is told so again.
///
/// It alone gets the login answer and "Server Busy". A busy answer that isn't meant for it goes on as
/// EVENT_LOBBY_SERVER_BUSY.
class ReconnectPart : public PartBase {
    Q_OBJECT

public:
    explicit ReconnectPart(PartBase *owner);

private:
    enum class STATUS_RECONNECT {
        DISCONNECT,    ///< for good: the account is in use on another device, which a login would throw out in turn
        CONNECTED,     ///< logged in, nothing pending
        WAIT_HJ_LOGIN, ///< for the answer to the token login
        WAIT_SUB_GAME, ///< for the table
    };
    using enum STATUS_RECONNECT;

    void onActivate() override;
    void onDeactivate() override;
    void onReqTimeout(CommandId request) override;
    void onSent(const Frame &frame);
    void setStutas(STATUS_RECONNECT status);

    void onSocketCheckOk();
    void requestHjLogin();
    void ackHjLogin(const kyd_login_cmd_pb::LoginResp &answer);
    void settleSeat();
    void logInAnew(const QString &token);
    void requestStartGame();
    void ackStartGame(const kyd_game_message_pb::StartGameMsgAck &answer);
    void ackServerError();

    void onOtherLogin();
    void onSetCurrentScene();
    void msgGetIpListConfigRsp(const kyd_gameconfig_pb::QueryGameIplistRsp &answer);
    void onUploadFile();

    void returnHjLobbyScene();
    void returnLoginScene(const QString &reason);

    SilenceWatch *const m_silenceWatch;
    STATUS_RECONNECT m_status = CONNECTED;
    Milliseconds m_loginAskedAt{0};
    bool m_tableRefused = false;      ///< in words, when last asked for
    Timer m_pause;                    ///< before the table is asked for again
    std::optional<Frame> m_lastLeave; ///< of a table, until the server must have had it
    GameId m_seatedIn = 0;            ///< the game of the room that he sat in at the last login
    QPointer<PartBase> m_busyBox;
};
