#pragma once

#include <QMap>
#include <QObject>
#include <QSet>
#include <optional>

using ClubId = qint64;

enum class CLUB_GUEST_TYPE { MEMBER, MANAGER, MANAGER_SUPER };
/// The server sends a count for each, the sums too.
enum class RED_POINT_TYPE { APPLY, FLOW, APPLY_AND_FLOW, DYNAMIC, APPLY_AND_DYNAMIC, APPLY_DYNAMIC_FLOW };
enum class CLUB_ONLINE_TYPE { NO_ONLINE, ONLINE, KICK };

struct ClubData {
    ClubId id = 0;
    QString clubIndex; ///< the number that players see
    QString name;
    QString summary;
    QString clubIconUrl;    ///< "1" to "5"
    qint64 playerIndex = 0; ///< the owner, as are the next two
    QString playerName;
    QString headImageUrl;
    qint64 guestCount = 0;
    qint64 onlineMemberCount = 0;
    qint64 tableCount = 0;
    qint64 status = -1;
    qint64 clublevel = 1;
    qint64 allowmembercreatetable = 1; ///< concerns managers: members never create
    qint64 allowmemberstartgame = 1;
    qint64 Shield = 1; ///< 1: the search finds it
    QSet<qint64> managerIndexs;
};

struct ClubMember {
    qint64 playerIndex = 0;
    qint64 mark = 0;
    CLUB_ONLINE_TYPE online = CLUB_ONLINE_TYPE::NO_ONLINE;
    qint64 guestId = 0;
    qint64 joinTime = 0; ///< seconds since 1970, as is the next
    qint64 lastPlayClubTableTime = 0;
    std::optional<QString> playerName; ///< absent until it has been fetched
    QString headImageUrl;
};

/// The clubs of whoever is logged in. Screens hold a club's id and follow changed().
class ClubDataManager : public QObject {
    Q_OBJECT

public:
    using RedPoints = QMap<RED_POINT_TYPE, qint64>;
    enum class MemberChange { None, Add, Update };

    /// Another player's clubs are forgotten.
    void setPlayer(qint64 uid);
    /// The club whose home he is in, also while he plays at one of its tables; 0 for none.
    ClubId CLUB_HOME_ID = 0;
    // Those that he last asked to leave and to dismiss: the answers needn't name them.
    ClubId leaving = 0;
    ClubId dismissing = 0;
    /// As he last asked for one of his to be.
    ClubData updating;

    // Clubs
    void updateClubInfoList(const QList<ClubData> &clubs);
    /// Keeps its place, unless it passes to or from the player.
    void updateClub(const ClubData &club);
    void deleteClub(ClubId id);
    /// Null for a club that he isn't in. Good until the next change.
    const ClubData *getClubData(ClubId id) const;
    QList<ClubData> getMyClubs() const;
    QList<ClubData> getJoinClubs() const;
    QList<ClubData> getAllClubs() const { return getMyClubs() + getJoinClubs(); }

    // Roles
    CLUB_GUEST_TYPE myType(ClubId id) const;
    bool isClubManager(ClubId id, qint64 player) const;
    void updateClubManager(ClubId id, qint64 player, bool isAdd);
    bool canCreateRoom(ClubId id) const;

    // Counts of what waits. Kinds that aren't named keep theirs.
    void updateRedPoint(ClubId id, const RedPoints &counts);
    void setRedPointByType(ClubId id, RED_POINT_TYPE type, qint64 count) { updateRedPoint(id, {{type, count}}); }
    /// 0 for a plain member.
    qint64 getRedPointByType(ClubId id, RED_POINT_TYPE type) const;
    qint64 getAllRedPoint(ClubId id) const;

    // Members: those who are online first, then by id
    /// Names and heads that are known stay.
    void setMembers(ClubId id, QList<ClubMember> members);
    /// Does nothing before the club's members have been set.
    MemberChange updateMember(ClubId id, const ClubMember &member);
    void updateMemberInfo(ClubId id, qint64 player, const QString &name, const QString &head);
    bool deleteMember(ClubId id, qint64 player);
    QList<ClubMember> getMembers(ClubId id) const { return m_members.value(id); }
    std::optional<ClubMember> getMemberByPid(ClubId id, qint64 player) const;
    QList<ClubMember> getOnlineMembers(ClubId id) const;
    QList<ClubMember> getManagerMembers(ClubId id) const;
    /// Neither managers nor the owner.
    QList<ClubMember> getGuestMembers(ClubId id) const;

signals:
    void changed();
    void membersChanged(ClubId id);

private:
    void merge(const ClubData &club);
    void sortMember(ClubId id);
    QList<ClubMember> membersWhere(ClubId id, const std::function<bool(const ClubMember &)> &fits) const;

    qint64 m_uid = 0;
    QList<ClubData> m_clubs;
    QMap<ClubId, RedPoints> m_redPoints;
    QMap<ClubId, QList<ClubMember>> m_members;
};
