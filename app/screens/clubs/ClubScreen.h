#pragma once

#include "model/account/ClubDataManager.h"
#include "shell/PartBase.h"

/// A page or dialog of the clubs. One that is about a club of the player is activated with its ClubId.
class ClubScreen : public PartBase {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(QVariantMap club READ clubRow NOTIFY clubChanged)
    Q_PROPERTY(bool owns READ owns NOTIFY clubChanged)
    Q_PROPERTY(bool manages READ manages NOTIFY clubChanged)

public:
    ClubScreen(PartBase *owner, const QString &layout);

    ClubId getClubId() const { return m_clubId; }
    bool owns() const { return clubs().myType(m_clubId) == CLUB_GUEST_TYPE::MANAGER_SUPER; }
    bool manages() const { return clubs().myType(m_clubId) != CLUB_GUEST_TYPE::MEMBER; }
    /// What layouts show of a club.
    static QVariantMap rowOf(const ClubData &club);

signals:
    void clubChanged();

protected:
    void prepare(const std::any &data) override;
    ClubDataManager &clubs() const;
    /// Empty once he has lost it.
    ClubData club() const;

    /// The club with his latest changes, also while they are unanswered: what is sent replaces all of its terms.
    ClubData wantedClub() const;
    void sendUpdate(const ClubData &wanted);

    void send(const google::protobuf::MessageLite &request, CommandId command);
    /// Whether its answer may still come.
    bool isOwed(CommandId request) const;
    /// For an answer that names its club: the name decides. Only where it is missing do the owed answers count.
    bool isOurs(CommandId answer, ClubId named) const;
    void sendCancelReddotReq(RED_POINT_TYPE type);
    void showResult(qint64 result);
    /// The question closes with this screen.
    void ask(const QString &question, std::function<void()> yes);
    /// The same, for what can't be undone.
    void warn(const QString &question, std::function<void()> yes);
    /// He is no manager any more: the home closes with the box that says so.
    void showLostRights(qint64 result);

private:
    QVariantMap clubRow() const { return rowOf(club()); }

    ClubId m_clubId = 0;
};
