#pragma once

#include "screens/clubs/ClubScreen.h"

namespace kyd_lobby_club_create_message_pb {
class ClubCreateMsgAck;
class ClubUpdateMsgAck;
} // namespace kyd_lobby_club_create_message_pb

/// The form that founds a club or, activated with one, changes its name and introduction. ClubPushes takes the answers
/// into the model.
class CreateClubPart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool edits READ edits CONSTANT)
    Q_PROPERTY(bool guided MEMBER m_guided CONSTANT)
    Q_PROPERTY(QString icon MEMBER m_icon CONSTANT)
    Q_PROPERTY(QString name MEMBER m_name NOTIFY changed)
    Q_PROPERTY(QString summary MEMBER m_summary NOTIFY changed)
    Q_PROPERTY(int longestName MEMBER longestName CONSTANT)
    Q_PROPERTY(int longestSummary MEMBER longestSummary CONSTANT)
    Q_PROPERTY(bool waiting MEMBER m_waiting NOTIFY changed)
    Q_PROPERTY(bool locked MEMBER m_locked NOTIFY changed)

public:
    static constexpr int longestName = 21; // code points
    static constexpr int longestSummary = 500;

    explicit CreateClubPart(PartBase *owner);
    bool edits() const { return getClubId() != 0; }
    void backEvent() override;

public slots:
    void onCreateClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onReqTimeout(CommandId) override;
    void onClubsListed();
    void sendCreateClub();
    void sendUpdateClub();
    void onClubCreateAck(const kyd_lobby_club_create_message_pb::ClubCreateMsgAck &answer);
    void onClubUpdateAck(const kyd_lobby_club_create_message_pb::ClubUpdateMsgAck &answer);
    void endWait(bool done);

    QString m_icon;
    QString m_name;
    QString m_summary;
    QList<ClubData> m_before; ///< his clubs when he pressed the button
    bool m_guided = false;
    bool m_locked = false; ///< the guide keeps him here until a try has failed
    bool m_waiting = false;
};
