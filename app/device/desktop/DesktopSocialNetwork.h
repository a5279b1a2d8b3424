#pragma once

#include "device/social/SocialNetwork.h"

/// Stands in for the social network: a login ends as it is told to, and a share goes to the clipboard.
class DesktopSocialNetwork : public SocialNetwork {
    Q_OBJECT
public:
    /// `answer` is "success", "refuse" or "cancel". Each device has an account of its own.
    DesktopSocialNetwork(const QString &answer, const QString &deviceId);

    void login(QObject *context, LoginCallback callback) override;
    QString getCurrentToken() const override { return m_token; }
    void showShare(ShareType type, const QUrl &url, QObject *context, ShareCallback callback) override;
    void gameInvite(const QString &title, const QString &message, QObject *context, ShareCallback callback) override;

private:
    SocialLogin answer() const;
    void copy(const QStringList &lines, QObject *context, ShareCallback callback);

    SocialLogin::Result m_loginResult;
    QString m_userId;
    QString m_token;
};
