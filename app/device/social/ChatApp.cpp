/*
 * Turns each kind of share into one Share value and hands it to the virtual send(), which the
 * class for the device supplies. Apart from savePicAndShare(), the public share calls go through
 * sendTagged(), which notes the tag and then sends. ShareToWX() and savePicAndShare() first fill
 * the gaps in their content from the language texts. The tag is a single field, so it describes
 * the latest tagged share and no earlier one.
 */
#include "device/social/ChatApp.h"

#include "model/texts/LangUtil.h"

#include <QDir>

namespace {

/// An address, the same in every language: only the shared table has it.
constexpr char defaultLinkKey[] = "share_weixin_android_url";

// Works on its own copy, so the caller's content stays as it was. Each field is judged alone: a
// title that is given stays, even if text and link are filled in. An empty `file` is left empty.
ChatApp::Content withInvitation(ChatApp::Content content, const LangUtil &lang)
{
    if (content.title.isEmpty())
        content.title = lang.text("game_title_yi_chang");
    if (content.text.isEmpty())
        content.text = lang.text("wx_one_friend");
    if (content.url.isEmpty())
        content.url = lang.text(defaultLinkKey);
    return content;
}

} // namespace

void ChatApp::ShareToWX(Kind kind, const Content &content, const LangUtil &lang, const QString &tag)
{
    sendTagged({kind, Target::Chat, withInvitation(content, lang)}, tag, "ShareToWX");
}

void ChatApp::ShareToWxByString(const QString &text, const QString &tag)
{
    sendTagged({Kind::Text, Target::Chat, {.text = text}}, tag, "ShareToWxByString");
}

void ChatApp::ShareToWxByFile(const QString &file, const QString &tag)
{
    sendTagged({Kind::File, Target::Chat, {.file = file}}, tag, "ShareToWxByFile");
}

void ChatApp::shareImgToWx(const QString &imagePath, Target target, const QString &tag)
{
    sendTagged({Kind::Picture, target, {.file = fullPath(imagePath)}}, tag, "shareImgToWx");
}

void ChatApp::shareWebPageToWx(const Content &content, Target target, const QString &tag)
{
    sendTagged({Kind::WebPage, target, content}, tag, "shareWebPageToWx");
}

void ChatApp::shareToWxCirleOfFriend(const Content &content, std::optional<CircleRequest> request, const QString &tag)
{
    // Without a request the device's class chooses through defaultCircleRequest(). The other
    // shares to the circle don't ask it: they take the caller's value or the RedPacketPage set in
    // Share.
    sendTagged({Kind::WebPage, Target::FriendsCircle, content, request.value_or(defaultCircleRequest())}, tag,
               "shareToWxCirleOfFriend");
}

void ChatApp::shareToWxCirleOfFriendWithImage(const Content &content, CircleRequest request, const QString &tag)
{
    sendTagged({Kind::WebPage, Target::FriendsCircle, content, request}, tag, "shareToWxCirleOfFriendWithImage");
}

void ChatApp::shareRedPacketToWxCirleOfFriend(const Content &content, const QString &tag)
{
    emit redPacketShared();
    sendTagged({Kind::WebPage, Target::FriendsCircle, content}, tag, "shareRedPacketToWxCirleOfFriend");
}

void ChatApp::savePicAndShare(const Content &content, const LangUtil &lang, CircleRequest request, Target target)
{
    saveGamePic(content.file);
    // Goes past sendTagged(), so getShareType() still gives the tag of the share before.
    send({Kind::Picture, target, withInvitation(content, lang), request});
}

QString ChatApp::fullPath(const QString &file) const
{
    // An empty name stays empty, as it would otherwise become the data folder itself. With "/data"
    // as the folder, "a.png" becomes "/data/a.png", while an absolute "/tmp/a.png" is kept.
    return file.isEmpty() ? file : QDir(m_dataFolder).absoluteFilePath(file);
}

void ChatApp::sendTagged(const Share &share, const QString &tag, const char *defaultTag)
{
    // Noted before sending, so that a listener called from within send() already finds the right
    // tag.
    m_shareType = tag.isEmpty() ? defaultTag : tag;
    send(share);
}
