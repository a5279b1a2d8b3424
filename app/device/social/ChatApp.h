#pragma once

#include <QObject>
#include <optional>

class LangUtil;

/// Sharing to the phone's chat app. Every share leaves a tag, the caller's or its own name, by which a listener to
/// shareCircleFriendSucess() tells which one it was.
class ChatApp : public QObject {
    Q_OBJECT
public:
    enum class Kind { Text = 1, Picture, WebPage, File };
    enum class Target { Chat, FriendsCircle };
    /// How a post in the friends' circle looks.
    enum class CircleRequest { RedPacketPage = 1, Picture, GamePage };

    struct Content {
        QString title;
        QString text;
        QString url;
        QString file; ///< the picture, as a rule
    };
    struct Share {
        Kind kind;
        Target target;
        Content content;
        CircleRequest request = CircleRequest::RedPacketPage;
    };

    /// A file that is named without a folder lies in `dataFolder`.
    explicit ChatApp(const QString &dataFolder = {}) : m_dataFolder(dataFolder) {}

    /// What `content` leaves empty is filled with the game's own invitation.
    void ShareToWX(Kind kind, const Content &content, const LangUtil &lang, const QString &tag = {});
    void ShareToWxByString(const QString &text, const QString &tag = {});
    void ShareToWxByFile(const QString &file, const QString &tag = {});
    void shareImgToWx(const QString &imagePath, Target target, const QString &tag = {});
    void shareWebPageToWx(const Content &content, Target target, const QString &tag = {});
    void shareToWxCirleOfFriend(const Content &content, std::optional<CircleRequest> request = {},
                                const QString &tag = {});
    void shareToWxCirleOfFriendWithImage(const Content &content, CircleRequest request = CircleRequest::RedPacketPage,
                                         const QString &tag = {});
    void shareRedPacketToWxCirleOfFriend(const Content &content, const QString &tag = {});
    /// Shares a picture of the screen, with the same invitation as ShareToWX(). It leaves no tag.
    void savePicAndShare(const Content &content, const LangUtil &lang, CircleRequest request,
                         Target target = Target::FriendsCircle);

    // What only a phone has to act on.
    /// Keeps a picture of the screen in that file, or in one of the device's choosing.
    virtual void saveGamePic(const QString & /*imagePath*/ = {}) {}
    virtual void LoginWX() {}

    QString getShareType() const { return m_shareType; }
    void setShareType(const QString &tag) { m_shareType = tag; }

signals:
    void shareCircleFriendSucess();
    /// The application object keeps it as its red-packet share state.
    void redPacketShared();

protected:
    QString fullPath(const QString &file) const;
    virtual void send(const Share &share) = 0;
    virtual CircleRequest defaultCircleRequest() const { return CircleRequest::RedPacketPage; }

private:
    void sendTagged(const Share &share, const QString &tag, const char *defaultTag);

    QString m_dataFolder;
    QString m_shareType;
};
