#pragma once

#include "model/setup/Constants.h"
#include "model/setup/ServerEntry.h"
#include "shell/PartBase.h"

namespace kyd_game_message_pb {
class ErrorMsg;
}

/// Shows the player how the connection stands, whatever the scene: spinners, the failure box, the reconnecting
/// overlay, the server's errors.
class ConnectionWatch : public PartBase {
    Q_OBJECT

public:
    explicit ConnectionWatch(PartBase *root);

    void start(const QList<ServerEntry> &servers);
    void onEnterBackground();
    void onEnterForeground();

private:
    void connectAgain();
    void onNotify(NET_STATE state);
    void onCheckOk();
    void showFailure();
    void onTimedOut(CommandId request);
    void onServerErrorMsg(const kyd_game_message_pb::ErrorMsg &error);
    void comeAnew();
    void setShown(QPointer<PartBase> &overlay, const char *partId, bool shown);

    // Each holder has a spinner of its own, so that none closes another's.
    QPointer<PartBase> m_connectSpinner;
    QPointer<PartBase> m_requestSpinner;
    QPointer<PartBase> m_overlay;
    QPointer<PartBase> m_failureBox;
    bool m_updateStarted = false;
    bool m_closedForBackground = false;
    Timer m_cameAnew;
    QString m_lastWords;
    Timer m_wordsRead; ///< and nothing pressed since
};
