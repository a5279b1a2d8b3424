#pragma once

#include "shell/PartBase.h"

namespace kyd_data_center_message_pb {
class FirstBindAgentPushMsg;
}
namespace kyd_game_message_pb {
class PostMessageMsgAck;
class UpdatePlayerPropertyMsg;
} // namespace kyd_game_message_pb
namespace kyd_gameconfig_pb {
class CheckUidInGrayRsp;
class GetGameConfigRsp;
} // namespace kyd_gameconfig_pb
namespace kyd_roomProxy_pb {
class CheckPlayerRoomRsp;
}

/// The lobby's dealings with the device and the servers. What the player sees of it is PlatformLobbyPart's.
class HjLobbyPart : public PartBase {
    Q_OBJECT
    QML_ANONYMOUS

public:
    /// What the server's configuration replies are about.
    enum ConfigType { AgentPage = 4, ShareToChat, ShareToFriends, NoticeConfig, PurchaseHost, AgentCheckAddress };

    explicit HjLobbyPart(PartBase *owner);
    ~HjLobbyPart() override;

    void sendGetConfigReq(ConfigType type);
    void gongGaoConfigReq();
    /// Tells the usage statistics that he has entered that game. Nothing calls it.
    void reportGameLogin(GameId gameId);

    /// Null until the server has answered.
    const kyd_gameconfig_pb::CheckUidInGrayRsp *checkUidInGrayRsp() const { return m_checkUidInGrayRsp.get(); }
    QString agentCheckAddress() const { return m_agentCheckAddress; }

protected:
    void onActivate() override;
    /// Back into the room in which the server says that the player sits.
    void returnToRoom(qint64 gameId);

private:
    void resetDevice();
    void onUpdatePlayerPropertyAck(const kyd_game_message_pb::UpdatePlayerPropertyMsg &update);
    void onPlayerInRoomMsg(const kyd_roomProxy_pb::CheckPlayerRoomRsp &room);
    void onOtherLogin();
    void onFirstBindAgentPushMsg(const kyd_data_center_message_pb::FirstBindAgentPushMsg &push);
    void onCheckUidInGrayRsp(const kyd_gameconfig_pb::CheckUidInGrayRsp &answer);
    void onGetConfigRsp(const kyd_gameconfig_pb::GetGameConfigRsp &config);
    void onPostUserInfoAck(const kyd_game_message_pb::PostMessageMsgAck &post);

    std::unique_ptr<kyd_gameconfig_pb::CheckUidInGrayRsp> m_checkUidInGrayRsp;
    QString m_agentCheckAddress;
    TimerId m_share = 0;
};
