#pragma once

#include "screens/login/LoginMessages.h"
#include "shell/PartBase.h"

namespace kyd_data_center_message_pb {
class FirstBindAgentPushMsg;
}
namespace kyd_game_message_pb {
class ErrorMsg;
}

/// The login screen. It lets the player in by his stored token if there is one, else as a guest or by his social
/// account, and hands over to the lobby.
class LoginPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString version READ version CONSTANT)
    Q_PROPERTY(bool buttonsShown MEMBER m_buttonsShown NOTIFY buttonsShownChanged)

public:
    explicit LoginPart(PartBase *owner);

    QString version() const;
    void backEvent() override;

    /// The player has accepted the user agreement on this device. No control asks for that.
    bool getAgreement() const;
    void setAgreement(bool bAgree);

public slots:
    void onGuestLoginClick();
    void onSocialLoginClick();

signals:
    void buttonsShownChanged();

private:
    void prepare(const std::any &) override;
    void onActivate() override;
    void onReqTimeout(CommandId) override;

    void onNewConnection();
    void checkAccount();
    QString usableToken() const;
    void restToken(Timer::Action then);
    void tryAgain();
    void setLoginBtnState(bool shown);
    void requestLogin(LoginType type, const QString &principal, const QString &thirdPartyPrincipal = {});
    void onLoginAck(const kyd_login_cmd_pb::LoginResp &answer);
    void onServerErrorMsg(const kyd_game_message_pb::ErrorMsg &error);
    void onFirstBindAgentPushMsg(const kyd_data_center_message_pb::FirstBindAgentPushMsg &push);
    void fillAccount(const kyd_login_cmd_pb::LoginResp &answer);
    void rememberRegion(const kyd_login_cmd_pb::LoginResp &answer);
    void announcePlayer();
    void loginOver(const kyd_login_cmd_pb::LoginResp &answer);

    bool m_buttonsShown = false;
    int m_unanswered = 0;      ///< requests on this connection; one that timed out may still be answered
    int m_hangUps = 0;         ///< connections in a row that were closed without an answer
    Timer m_tokenRests;        ///< it was of no use, or he is logging in otherwise
    int m_reqTimeoutCount = 0; ///< of the whole run
    QPointer<PartBase> m_timeoutBox;
};
