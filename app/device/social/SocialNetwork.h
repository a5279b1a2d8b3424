#pragma once

#include <QObject>
#include <QUrl>
#include <functional>

struct SocialLogin {
    enum class Result { Success, Refused, Cancelled };

    Result result = Result::Cancelled;
    QString userId;
    QString token;
    QString errorMsg; ///< in the network's own words, if it has any
    int type = 0;     ///< the network's own number for a failure

    bool succeeded() const { return result == Result::Success; }
};

enum class ShareType { Link = 1, Picture, Message };

/// How a share ended. After CopiedToClipboard the player must be told that he has to paste it himself.
enum class ShareResult { Shared, CopiedToClipboard, Failed };

/// The outside social network, as its kit on the device offers it. Screens share through FacebookBridge.
/// A callback comes later, once, and never after its `context` has gone.
class SocialNetwork : public QObject {
    Q_OBJECT
public:
    using LoginCallback = std::function<void(const SocialLogin &)>;
    using ShareCallback = std::function<void(ShareResult)>;

    virtual void login(QObject *context, LoginCallback callback) = 0;
    /// Empty while nobody is logged in.
    virtual QString getCurrentToken() const = 0;

    virtual void showShare(ShareType type, const QUrl &url, QObject *context, ShareCallback callback) = 0;
    virtual void gameInvite(const QString &title, const QString &message, QObject *context, ShareCallback callback) = 0;
    /// Whether the network's messenger, which a ShareType::Message needs, is on the device.
    virtual bool isInstallMessenger() const { return false; }

    /// What the last share was for.
    QString getShareTag() const { return m_shareTag; }
    void setShareTag(const QString &tag) { m_shareTag = tag; }

private:
    QString m_shareTag;
};
