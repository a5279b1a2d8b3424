/*
 * Passes scroll messages, pushed by the server or handed to startBroadcast, to the marquee, which
 * stops when the part is deactivated.
 */
#include "screens/lobby/BroadcastPart.h"

#include "kyd_gameconfig.pb.h"
#include "model/setup/Constants.h"
#include "protocol/SocketConfig.h"

using kyd_gameconfig_pb::ScrollMsg;

BroadcastPart::BroadcastPart(PartBase *owner) : PartBase(owner)
{
    setLayout("Lobby/BroadcastNode", Place::Fixed, "broadcast_node");
    listen<ScrollMsg>(SocketConfig::MSG_GAME_SEND_SCROLL_MES, &BroadcastPart::scrollMsgAck);
}

void BroadcastPart::startBroadcast(const QString &msg, qint64 loopNum, GameId appId)
{
    // For a pushed notice this is the frame's game id, so one sent for a table doesn't reach the
    // lobby's bar.
    if (appId == LOBBY_GAME_ID)
        m_marquee.add({.text = msg}, loopNum);
}

void BroadcastPart::onDeactivate()
{
    m_marquee.stop();
}

void BroadcastPart::scrollMsgAck(const ScrollMsg &notice, const Frame &frame)
{
    startBroadcast(QString::fromStdString(notice.msg()), notice.loopnum(), frame.gameId);
}
