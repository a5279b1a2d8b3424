/*
 * Reports guide progress to the server, one request for each step. Ending the guide clears the
 * account's flags first.
 */
#include "shell/GuideSteps.h"

#include "kyd_data_center_message.pb.h"
#include "model/account/GameUser.h"
#include "protocol/SocketConfig.h"
#include "shell/EventLobby.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

void sendGuideStep(PartBase &sender, int step, Reward reward)
{
    kyd_data_center_message_pb::GuideStepReq request;
    request.set_step(step);
    request.set_award_step(reward == Reward::Earned);
    sender.sendProtoMsg(request, SocketConfig::MSG_GUIDE_STEP_REQ, LOBBY_GAME_ID);
}

void endGuide(PartBase &sender, Reward reward)
{
    sender.app().getGameUser().update([](Account &account) {
        account.GUIDE_NEED = false;
        account.GUIDE_TYPE = GuideType::None;
    });
    sendGuideStep(sender, GUIDE_FINISH_STATUS, reward);
    // Delivered synchronously after the flags were cleared, so handlers that look at the account
    // already find the guide over.
    sender.sendEvent(EventLobby::GUIDE_CLOSE_ALL);
}
