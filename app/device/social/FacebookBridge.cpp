/*
 * Puts a login check in front of shares and invitations on the social network. shareByData()
 * builds the address of a page and passes it to share(), which notes the tag and goes on through
 * checkLogin(), as gameInvite() does too. The action then runs at once or in the answer to the
 * login.
 */
#include "device/social/FacebookBridge.h"

#include "model/setup/HttpConfig.h"
#include "net/WebQuery.h"

FacebookBridge::FacebookBridge(SocialNetwork &network, const Deployment &deployment)
    : m_network(network), m_deployment(deployment)
{
}

void FacebookBridge::shareByData(ShareType type, const ShareData &data, QObject *context,
                                 SocialNetwork::ShareCallback callback, const QString &tag)
{
    WebQuery query{{"title", data.title}, {"description", data.description}};
    // Without a picture the address has no "image" parameter at all, rather than an empty one.
    if (!data.image.isEmpty())
        query.add("image", data.image);
    query.add("isFacebookBot", 1).add("showAppid", m_deployment.socialAppId);
    const QString page = HttpConfig(m_deployment).url(HttpConfig::FACEBOOK_SHARE_URL);
    share(type, query.appendedTo(page), context, std::move(callback), tag);
}

void FacebookBridge::share(ShareType type, const QUrl &url, QObject *context, SocialNetwork::ShareCallback callback,
                           const QString &tag)
{
    m_network.setShareTag(tag.isEmpty() ? "share" : tag);
    // The lambda takes copies and a reference to the network, but not `this`: the login may answer
    // when the bridge is long gone. The network itself has to live until then.
    checkLogin(context, [=, &network = m_network] { network.showShare(type, url, context, callback); });
}

void FacebookBridge::gameInvite(const QString &title, const QString &message, QObject *context,
                                SocialNetwork::ShareCallback callback)
{
    checkLogin(context, [=, &network = m_network] { network.gameInvite(title, message, context, callback); });
}

void FacebookBridge::checkLogin(QObject *context, std::function<void()> action)
{
    if (m_network.getCurrentToken().isEmpty())
        m_network.login(context, [action = std::move(action)](const SocialLogin &) { action(); });
    else
        action();
}
