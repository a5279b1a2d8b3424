/*
 * Declares the link between the server's club messages and the club model. It belongs to the Club
 * page and is activated with it, not with the single screens, so answers are still taken in after
 * a form has closed. The message types are only declared, which keeps the generated protobuf
 * headers out of whatever includes this one.
 */
#pragma once

#include "model/account/ClubDataManager.h"
#include "shell/PartBase.h"

class LobbyClubPart;
namespace kyd_lobby_club_create_message_pb {
class ClubCreateMsgAck;
class ClubUpdateMsgAck;
} // namespace kyd_lobby_club_create_message_pb
namespace kyd_lobby_club_list_message_pb {
class OnlineClubMemberMsg;
class OnlineClubTableMsg;
} // namespace kyd_lobby_club_list_message_pb
namespace kyd_lobby_club_manage_message_pb {
class ClubGuestQuitMsgAck;
class ClubRemoveMsgAck;
class PushClubEventAck;
class PushPlayerOnlineAck;
class RedDotMsgAck;
} // namespace kyd_lobby_club_manage_message_pb

/// Writes all that the server says of the player's clubs into the model, whatever is open, and tells him where his
/// membership or his role has changed.
class ClubPushes : public PartBase {
    Q_OBJECT

public:
    explicit ClubPushes(LobbyClubPart &page);

signals:
    // Emitted only when the answer carried the club, and after it is in the model. Otherwise the
    // guide finds out from the next list.
    void clubCreated();

private:
    using Event = kyd_lobby_club_manage_message_pb::PushClubEventAck;

    // The command goes unnamed because every lost answer is treated alike.
    void onReqTimeout(CommandId) override;
    void onRedDotRsp(const kyd_lobby_club_manage_message_pb::RedDotMsgAck &push);
    void receiveClubMemberMsg(const kyd_lobby_club_list_message_pb::OnlineClubMemberMsg &push);
    void receiveOnlineClubTableMsg(const kyd_lobby_club_list_message_pb::OnlineClubTableMsg &push);
    void ackUserStatusChange(const kyd_lobby_club_manage_message_pb::PushPlayerOnlineAck &push);
    void recvClubPushEvent(const Event &event);
    void recvClubPushEventNew(const Event &event);
    // Here and in onRoleChanged the club comes from updatedClub, not straight from the event.
    void onClubChanged(qint64 type, const ClubData &club);
    void onRoleChanged(qint64 type, const ClubData &club);
    void onClubCreateAck(const kyd_lobby_club_create_message_pb::ClubCreateMsgAck &answer);
    void onClubUpdateAck(const kyd_lobby_club_create_message_pb::ClubUpdateMsgAck &answer);
    void recvMemExitClubRsp(const kyd_lobby_club_manage_message_pb::ClubGuestQuitMsgAck &answer);
    void recvAdminCloseClubRsp(const kyd_lobby_club_manage_message_pb::ClubRemoveMsgAck &answer);

    bool checkWhole(const Event &event);
    QString eventText(qint64 number, const QVariantList &values) const;
    void tellAndCloseHome(ClubId id, const QString &message);
    void showResult(qint64 result);

    // Both are references, so the page and the model must outlive this part.
    LobbyClubPart &m_page;
    ClubDataManager &m_clubs;
};
