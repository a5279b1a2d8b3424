#pragma once

#include "screens/clubs/ClubScreen.h"
#include "ui/FetchedList.h"

namespace kyd_lobby_club_manage_message_pb {
class ClubGuestDeleteMsgAck;
class GuestMsgAck;
class PlayerInfoMsgAck;
class TransferClubRsp;
class VicePresidentManageMsgAck;
} // namespace kyd_lobby_club_manage_message_pb

/// A club's members: to look at and remove, to make managers, or to choose the next owner from. The list comes without
/// names; those are fetched for the rows near the ones in sight.
class ClubMemberPart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(SHOW_TYPE showType MEMBER m_showType CONSTANT)
    Q_PROPERTY(FetchedList *members READ members CONSTANT)
    Q_PROPERTY(bool reversed MEMBER m_reversed NOTIFY changed)
    Q_PROPERTY(bool appoints MEMBER m_appoints NOTIFY changed)

public:
    enum SHOW_TYPE { GUEST_LIST = 1, MANAGER_CHANGE, SUPER_MANAGER_CHANGE };
    Q_ENUM(SHOW_TYPE)
    struct Data {
        ClubId clubId = 0;
        SHOW_TYPE showType = GUEST_LIST;
    };

    explicit ClubMemberPart(PartBase *owner);
    FetchedList *members() { return &m_list; }

public slots:
    /// The row at the top of the list, from 0.
    void checkNextPageData(int index);
    void onSortClick();
    void onTabAddManagerClick();
    void onTabDelManagerClick();
    void onSearchClick(const QString &words);
    void onAddClick(const QString &member);
    void onDelClick(const QString &member);

signals:
    void changed();

private:
    void inverteOrder();
    void prepare(const std::any &data) override;
    void onActivate() override;
    void onDeactivate() override;
    void onReqTimeout(CommandId request) override;

    void reqUserData();
    void ackUserData(const kyd_lobby_club_manage_message_pb::GuestMsgAck &answer);
    void getCurPageDataInfo();
    void getCurPageDataInfoAck(const kyd_lobby_club_manage_message_pb::PlayerInfoMsgAck &answer);
    void clubAdminManageReq(qint64 member, bool appoint);
    void clubAdminManageAck(const kyd_lobby_club_manage_message_pb::VicePresidentManageMsgAck &answer);
    void sendChangeSuperAdmin(qint64 member);
    void ackChangeSuperAdmin(const kyd_lobby_club_manage_message_pb::TransferClubRsp &answer);
    void reqDeleteUser(qint64 member);
    void ackDeleteUser(const kyd_lobby_club_manage_message_pb::ClubGuestDeleteMsgAck &answer);

    void resetMemberList();
    FetchedList::Row memberRow(const ClubMember &member) const;
    QString question(const QString &key, qint64 member) const;

    FetchedList m_list{[this](int) { reqUserData(); }};
    QList<ClubMember> m_shown;
    SHOW_TYPE m_showType = GUEST_LIST;
    bool m_reversed = false;
    bool m_appoints = true;
    std::optional<qint64> m_searchUid;
    int m_topRow = 0;
    QList<qint64> m_namesAsked; ///< of the request that is on its way
    QSet<qint64> m_nameless;    ///< the server has left them out
};
