#pragma once

#include "screens/clubs/ClubScreen.h"

namespace kyd_lobby_club_manage_message_pb {
class ClubInfoMsgAck;
}

/// A club's particulars, and all that its owner may change. The three switches are saved together when it closes. The
/// new-player guide ends here, with a share.
class ClubSettingPart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString memberCount READ memberCount NOTIFY clubChanged)
    Q_PROPERTY(QStringList heads MEMBER m_heads NOTIFY headsChanged)
    Q_PROPERTY(bool managersStart READ managersStart NOTIFY clubChanged)
    Q_PROPERTY(bool managersCreate READ managersCreate NOTIFY clubChanged)
    Q_PROPERTY(bool listed READ isListed NOTIFY clubChanged)
    Q_PROPERTY(bool guided READ isGuided NOTIFY clubChanged)

public:
    explicit ClubSettingPart(PartBase *owner);

    QString memberCount() const;
    bool managersStart() const { return wanted().allowmemberstartgame == 1; }
    bool managersCreate() const { return wanted().allowmembercreatetable == 1; }
    bool isListed() const { return wanted().Shield == 1; }
    /// Sharing is then the only way on.
    bool isGuided() const;
    void backEvent() override;

public slots:
    void onShareClick();
    void onEditClubClick();
    void onMoreUserClick();
    void onManagerClick();
    void onGiveClick();
    void onCbStartGameClick();
    void onCbCreateRoomClick();
    void onCbSearchClick();
    void onDismissClick();
    void onQuitClick();

signals:
    void headsChanged();

private:
    using Switch = qint64 ClubData::*;

    void editClubInfo();
    void dismissClub();
    void quitClub();
    // ClubPushes takes the answers, as this page may have gone by then.
    void sendMemExitClubReq();
    void sendAdminCloseClubReq();
    void onActivate() override;
    void onDeactivate() override;
    void ackShowInfoMsg(const kyd_lobby_club_manage_message_pb::ClubInfoMsgAck &answer);
    void shareClub();
    void flip(Switch field);
    /// The club with the switches as he has set them.
    ClubData wanted() const;

    QList<std::pair<Switch, qint64>> m_flipped;
    QStringList m_heads;
};
