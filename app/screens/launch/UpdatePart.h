#pragma once

#include "screens/launch/AssetsDelegate.h"
#include "shell/PartBase.h"

namespace kyd_update_message_pb {
class GetCheckUpdateMsgRsp;
}

/// Stands between the first connection and the login, once in a run. Unless QUICK_START_SUB_GAME is on, it asks the
/// server for updates, sends the player to the store, or downloads a hot update and has the client restarted.
class UpdatePart : public PartBase, private AssetsDelegate {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString message MEMBER m_message NOTIFY changed)
    Q_PROPERTY(int percent MEMBER m_percent NOTIFY changed)
    Q_PROPERTY(bool updating MEMBER updating NOTIFY changed)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY changed)

public:
    /// How long the screen stands before the login or the check follows.
    static constexpr Milliseconds timeToDraw = 100ms;

    explicit UpdatePart(PartBase *owner);

    bool hasFailed() const { return isHotUpdate && !firstUpdate && !updating; }

public slots:
    /// A tap anywhere: tries a failed download again.
    void ClickUpdateInfo();

signals:
    void changed();

private:
    using Answer = kyd_update_message_pb::GetCheckUpdateMsgRsp;

    void onActivate() override;
    void checkHotUpdateVersion();
    void openSecretStore();

    // The check
    void sendCheckUpdateReq();
    void recvCheckUpdateAck(const Answer &rsp);
    void onReqTimeout(CommandId request) override;
    void showCheckFailure();
    void closeBox();

    // The store update
    void checkStrUpdate(const Answer &rsp);
    void openStore(const QString &address);
    void quit();

    // The hot update
    void checkHotUpdate(const Answer &rsp);
    void askBeforeDownload(const QString &size);
    void startUpdateFile();
    Listener makeListener();
    void onAssetsEvent(const AssetsEvent &event);
    void fail(const QString &message);
    void setAppVersion(const QString &version);

    void showUpdateMessage(const QString &message);
    void updateProgress(double percent);
    QString unlessInReview(const QString &message) const;

    GameId gameid;
    const QString manifestName;
    QString hotUpdateUrl;
    bool isHotUpdate = false;
    bool updating = false;
    bool firstUpdate = true;

    bool m_checking = false; // asked, and no answer taken yet
    QPointer<PartBase> m_box;
    QString m_message;
    int m_percent = 0;
};
