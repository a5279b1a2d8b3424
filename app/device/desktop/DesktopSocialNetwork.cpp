/*
 * Ends logins as the start options say and turns shares and invitations into clipboard text. Both
 * kinds of sharing meet in copy(), which writes the clipboard at once and reports the outcome
 * through callLater(). A login is decided only when its delayed call runs, and it leaves its token
 * for getCurrentToken().
 */
#include "device/desktop/DesktopSocialNetwork.h"

#include "device/CallLater.h"
#include "device/desktop/SystemClipboard.h"

#include <QUrlQuery>
#include <QUuid>

namespace {

SocialLogin::Result resultNamed(const QString &name)
{
    if (name == "refuse")
        return SocialLogin::Result::Refused;
    // Any other word, not just "success", counts as a success.
    return name == "cancel" ? SocialLogin::Result::Cancelled : SocialLogin::Result::Success;
}

} // namespace

DesktopSocialNetwork::DesktopSocialNetwork(const QString &answer, const QString &deviceId)
    : m_loginResult(resultNamed(answer)), m_userId("social-" + deviceId)
{
}

void DesktopSocialNetwork::login(QObject *context, LoginCallback callback)
{
    callLater(this, context, [this, callback = std::move(callback)] {
        const SocialLogin login = answer();
        // Stored before the callback runs, so that the callback can already use getCurrentToken().
        // A refused or cancelled login overwrites the earlier token too.
        m_token = login.token;
        callback(login);
    });
}

SocialLogin DesktopSocialNetwork::answer() const
{
    // The user id stays the same from login to login, while the token is new each time.
    if (m_loginResult == SocialLogin::Result::Success)
        return {m_loginResult, m_userId, QUuid::createUuid().toString(QUuid::Id128)};
    return {.result = m_loginResult, .type = int(m_loginResult)};
}

void DesktopSocialNetwork::showShare(ShareType, const QUrl &url, QObject *context, ShareCallback callback)
{
    // The words that the network would show as the link's preview, then the link.
    const QUrlQuery preview(url);
    // The words are decoded for people to read, the link stays encoded so that it can be pasted. A
    // missing title or description comes out empty, and copyToSystemClipboard() drops it.
    copy({preview.queryItemValue("title", QUrl::FullyDecoded),
          preview.queryItemValue("description", QUrl::FullyDecoded), url.toString(QUrl::FullyEncoded)},
         context, std::move(callback));
}

void DesktopSocialNetwork::gameInvite(const QString &title, const QString &message, QObject *context,
                                      ShareCallback callback)
{
    copy({title, message}, context, std::move(callback));
}

void DesktopSocialNetwork::copy(const QStringList &lines, QObject *context, ShareCallback callback)
{
    const ShareResult result = copyToSystemClipboard(lines) ? ShareResult::CopiedToClipboard : ShareResult::Failed;
    if (callback)
        callLater(this, context, std::bind(std::move(callback), result));
}
