#pragma once

#include "screens/clubs/ClubScreen.h"
#include "ui/FetchedList.h"

namespace kyd_lobby_club_list_message_pb {
class ClubFindMsgAck;
class TeQueryAllClubRsp;
} // namespace kyd_lobby_club_list_message_pb
namespace kyd_lobby_club_manage_message_pb {
class ClubGuestApplyMsgAck;
}

/// All clubs, page by page, or those that a search has found: whichever was asked for last.
class JoinClubPart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(FetchedList *found READ found CONSTANT)

public:
    explicit JoinClubPart(PartBase *owner);

    static constexpr int getPageSize() { return 10; }
    FetchedList *found() { return &m_list; }
    void searchClub(const QString &words);
    /// The choice narrows nothing; an empty one brings all clubs back.
    void choiceFilter(bool hasLevels, bool isShowEmpty);

public slots:
    void onSearchClick(const QString &words);
    void onShaiXuanClick();
    void onCellIconClick(const QString &clubId);
    void onCellJoinClick(const QString &clubId);

private:
    void showClubInfo(ClubId id);
    void joinClub(ClubId id);
    void onActivate() override;
    void onReqTimeout(CommandId request) override;
    void request(int page);
    void reqJoinList(int page);
    void onLoggedInAgain() { m_searches.clear(); } ///< what was asked on a lost connection gets no answer
    void onJoinListAck(const kyd_lobby_club_list_message_pb::TeQueryAllClubRsp &answer);
    void ackClubSearch(const kyd_lobby_club_list_message_pb::ClubFindMsgAck &answer);
    void ackGuestApply(const kyd_lobby_club_manage_message_pb::ClubGuestApplyMsgAck &answer);
    void showRows();

    FetchedList m_list{[this](int page) { request(page); }};
    QList<ClubData> m_clubs;
    QString m_search;         ///< empty while he browses
    QStringList m_searches;   ///< those without an answer, oldest first
    QSet<ClubId> m_waitReply; ///< those that he has applied to
    QList<ClubId> m_unanswered;
};
