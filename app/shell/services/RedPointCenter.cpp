/*
 * Turns the server's badge messages into changes of the player's account: a push sets badges to 1,
 * the answer to a close request sets one back to 0. The request itself leaves the badge alone and
 * only shows the loading sign. Both handlers hold `this` and stay registered from construction to
 * destruction.
 */
#include "shell/services/RedPointCenter.h"

#include "kyd_cc_adapter_message.pb.h"
#include "model/account/GameUser.h"
#include "net/SocketManager.h"
#include "protocol/SocketConfig.h"
#include "shell/MyApp.h"

using namespace kyd_cc_adapter_message_pb;
using namespace SocketConfig;

namespace {

// Guards the casts to RED_TYPE, both ends included. A type added outside these two would be
// ignored until the range is widened.
bool isKnown(qint64 type)
{
    return type >= int(RED_TYPE::FEEDBACK) && type <= int(RED_TYPE::MAIL_BOX);
}

} // namespace

RedPointCenter::RedPointCenter(MyApp &app) : m_app(app)
{
    registerRedPointMsgListener();
}

RedPointCenter::~RedPointCenter()
{
    m_app.getNetManager().clearMsgListener(this);
}

void RedPointCenter::sendCloseRedPointReq(RED_TYPE type, GameId gameId)
{
    CloseRedPointMsgReq request;
    request.set_redpointtype(int(type));
    m_app.getNetManager().sendProtoMsg(request, CLOSE_RED_POINT_REQ_CMD, gameId);
    m_app.showLoading();
}

void RedPointCenter::registerRedPointMsgListener()
{
    const auto recvPushAllRedPointMsg = [this](const PushAllRedPointMsg &push, const Frame &) {
        m_app.getGameUser().update([&push](Account &account) {
            for (const PushRedPointMsg &point : push.pushredpointmsg()) {
                if (isKnown(point.redpointtype()))
                    account.redPoints[RED_TYPE(point.redpointtype())] = 1; // something waits; not how much
            }
        });
    };
    const auto recvCloseRedPointRsp = [this](const CloseRedPointMsgAck &answer, const Frame &) {
        // Comes before the check, so that an answer with an unknown type ends the loading sign
        // too.
        m_app.hideLoading();
        if (isKnown(answer.redpointtype()))
            m_app.getGameUser().updateRedPointNumber(RED_TYPE(answer.redpointtype()), 0);
    };
    SocketManager &net = m_app.getNetManager();
    net.registerMsgListener<PushAllRedPointMsg>(SERVER_PUSH_RED_POINT_CMD, recvPushAllRedPointMsg, this);
    net.registerMsgListener<CloseRedPointMsgAck>(CLOSE_RED_POINT_RSP_CMD, recvCloseRedPointRsp, this);
}
