/*
 * Turns each way of sharing into one Share value and passes it to sendTagged(), which notes a tag
 * in m_shareType and then hands the value to send(). The public calls differ in kind, target and
 * the tag that stands in when the caller gives none.
 */
#include "device/ChatApp.h"

#include "model/LangUtil.h"

#include <QFileInfo>

void ChatApp::ShareToWX(Kind kind, Content content, const LangUtil &lang, const QString &tag)
{
    // Only this call fills gaps from the language's texts. `content` is a copy, so the caller's
    // own stays as it was.
    if (content.title.isEmpty())
        content.title = lang.text("game_title_yi_chang");
    if (content.text.isEmpty())
        content.text = lang.text("wx_one_friend");
    sendTagged({kind, Target::Chat, content}, tag, "ShareToWX");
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
    // A relative path is resolved against the working directory here, while ShareToWxByFile()
    // passes its path on unchanged.
    sendTagged({Kind::Picture, target, {.file = QFileInfo(imagePath).absoluteFilePath()}}, tag, "shareImgToWx");
}

void ChatApp::shareWebPageToWx(const Content &content, Target target, const QString &tag)
{
    sendTagged({Kind::WebPage, target, content}, tag, "shareWebPageToWx");
}

void ChatApp::shareToWxCirleOfFriend(const Content &content, std::optional<CircleRequest> request, const QString &tag)
{
    sendTagged({Kind::WebPage, Target::FriendsCircle, content, request.value_or(defaultCircleRequest())}, tag,
               "shareToWxCirleOfFriend");
}

void ChatApp::shareToWxCirleOfFriendWithImage(const Content &content, CircleRequest request, const QString &tag)
{
    sendTagged({Kind::WebPage, Target::FriendsCircle, content, request}, tag, "shareToWxCirleOfFriendWithImage");
}

void ChatApp::shareRedPacketToWxCirleOfFriend(const Content &content, const QString &tag)
{
    // Goes out before m_shareType is set, so a directly connected slot still sees the tag of the
    // share before.
    emit redPacketShared();
    sendTagged({Kind::WebPage, Target::FriendsCircle, content}, tag, "shareRedPacketToWxCirleOfFriend");
}

void ChatApp::sendTagged(const Share &share, const QString &tag, const char *defaultTag)
{
    // Set before send(), so that whatever answers the share finds its tag already in place.
    m_shareType = tag.isEmpty() ? defaultTag : tag;
    send(share);
}
