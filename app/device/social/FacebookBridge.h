#pragma once

#include "device/social/SocialNetwork.h"

struct Deployment;

struct ShareData {
    QString title;
    QString description;
    QString image; ///< the address of a picture, if there is one
};

/// Shares the game on the social network, after a login there if none has been made. It holds no state: make one
/// where it is needed. What it has begun ends with `context`.
class FacebookBridge {
public:
    FacebookBridge(SocialNetwork &network, const Deployment &deployment);

    /// Shares a link to the page that shows `data`.
    void shareByData(ShareType type, const ShareData &data, QObject *context, SocialNetwork::ShareCallback callback,
                     const QString &tag = {});
    /// The network keeps the `tag`, or "share" for none.
    void share(ShareType type, const QUrl &url, QObject *context, SocialNetwork::ShareCallback callback,
               const QString &tag = {});
    void gameInvite(const QString &title, const QString &message, QObject *context,
                    SocialNetwork::ShareCallback callback);

private:
    /// `action` also follows a login that failed: the network's share screen can ask for one itself.
    void checkLogin(QObject *context, std::function<void()> action);

    SocialNetwork &m_network;
    const Deployment &m_deployment;
};
