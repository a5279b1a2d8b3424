#pragma once

#include "shell/PartBase.h"
#include "ui/Marquee.h"

namespace kyd_gameconfig_pb {
class ScrollMsg;
}

/// The lobby's news bar.
class BroadcastPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(Marquee *marquee READ marquee CONSTANT)

public:
    explicit BroadcastPart(PartBase *owner);

    Marquee *marquee() { return &m_marquee; }
    /// Takes only what was sent for the lobby.
    void startBroadcast(const QString &msg, qint64 loopNum, GameId appId);

private:
    void onDeactivate() override;
    void scrollMsgAck(const kyd_gameconfig_pb::ScrollMsg &notice, const Frame &frame);

    Marquee m_marquee{this};
};
