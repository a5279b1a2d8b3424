/*
 * Holds the ways of sharing as a table of operations and runs one of them by number. allCases
 * spreads the table into one case for each parameter. titles and run both use that list, so a
 * title's position and its case number agree. run fills a Sample with the current picture path and
 * the case's texts, and the operation's function picks the arguments it needs from it.
 */
#include "tools/share/ShareTestCase.h"

#include "model/setup/Assets.h"
#include "ui/PictureFolder.h"

#include <QDir>

namespace {

/// What a case shares. Its text is title, content and tag alike.
struct Sample {
    ChatApp &chat;
    const LangUtil &texts;
    ChatApp::Content content;
    int param;

    QString text() const { return content.text; }
    // The same parameter is read in three ways, depending on the operation. Here 2 means the
    // friends' circle and anything else a chat, while kind() and request() cast the number
    // straight to their enums and so depend on the enumerators' values.
    ChatApp::Target target() const { return param == 2 ? ChatApp::Target::FriendsCircle : ChatApp::Target::Chat; }
    ChatApp::Kind kind() const { return ChatApp::Kind(param); }
    ChatApp::CircleRequest request() const { return ChatApp::CircleRequest(param); }
};

struct Operation {
    const char *funname;
    int variants; ///< one case for each parameter from 1 to this; 0 for a single case without one
    void (*share)(const Sample &);
};

// The order here sets the case numbers, so a row put in between renumbers those behind it. The
// first three rows make cases 1 to 6, and shareToWxCirleOfFriend follows with 7 to 9.
constexpr Operation operations[] = {
    {"ShareToWX", 2, [](const Sample &s) { s.chat.ShareToWX(s.kind(), s.content, s.texts, s.text()); }},
    {"shareImgToWx", 2, [](const Sample &s) { s.chat.shareImgToWx(s.content.file, s.target(), s.text()); }},
    {"shareWebPageToWx", 2, [](const Sample &s) { s.chat.shareWebPageToWx(s.content, s.target(), s.text()); }},
    {"shareToWxCirleOfFriend", 3,
     [](const Sample &s) { s.chat.shareToWxCirleOfFriend(s.content, s.request(), s.text()); }},
    {"ShareToWxByString", 0, [](const Sample &s) { s.chat.ShareToWxByString(s.text(), s.text()); }},
    {"ShareToWxByFile", 0, [](const Sample &s) { s.chat.ShareToWxByFile(s.content.file, s.text()); }},
    {"shareToWxCirleOfFriendWithImage", 3,
     [](const Sample &s) { s.chat.shareToWxCirleOfFriendWithImage(s.content, s.request(), s.text()); }},
    {"shareRedPacketToWxCirleOfFriend", 0,
     [](const Sample &s) { s.chat.shareRedPacketToWxCirleOfFriend(s.content, s.text()); }},
    // The device has no way to this second chat app.
    {"ShareGameUrlToXianliao", 0, nullptr},
    {"ShareImageToXianliao", 0, nullptr},
    {"ShareRoomInviteToXianliao", 0, nullptr},
};

struct Case {
    Operation operation;
    int param; ///< 0: none
};

QList<Case> allCases()
{
    QList<Case> cases;
    for (const Operation &operation : operations) {
        // With 0 variants the loop starts and ends at 0, which gives one case without a parameter.
        // With 3 it runs through 1, 2 and 3.
        for (int param = std::min(1, operation.variants); param <= operation.variants; ++param)
            cases.append({operation, param});
    }
    return cases;
}

} // namespace

ShareTestCase::ShareTestCase(ChatApp &chatApp, const LangUtil &texts, const QString &link, const QString &dataFolder)
    : m_chatApp(chatApp), m_texts(texts), m_link(link), imgPaths{pictureName, PictureFolder::path({}, "felt.jpg"),
                                                                 QDir(dataFolder).absoluteFilePath(pictureName)}
{
}

QStringList ShareTestCase::titles()
{
    QStringList titles;
    // Gives "ShareToWX_1" for a case with a parameter and "ShareToWxByString_nil" for one without.
    for (const auto &[operation, param] : allCases())
        titles << QString("%1_%2").arg(operation.funname, param ? QString::number(param) : "nil");
    return titles;
}

bool ShareTestCase::run(int number)
{
    // For a number outside the list, such as 0, value() gives an empty Case. Its null function
    // pointer is caught by the same test as the operations that have none.
    const auto [operation, param] = allCases().value(number - 1);
    if (!operation.share)
        return false;
    const QString text = QString("ShareTestCase:%1()").arg(operation.funname);
    operation.share({m_chatApp, m_texts, {text, text, m_link, getImgPath()}, param});
    return true;
}
