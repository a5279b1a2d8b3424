#pragma once

#include "screens/clubs/ClubScreen.h"
#include "ui/FetchedList.h"

namespace kyd_lobby_club_manage_message_pb {
class ClubGuestApplyDealMsgAck;
class ClubGuestApplyListMsgAck;
class GuestLogListMsgAck;
} // namespace kyd_lobby_club_manage_message_pb

/// What waits for a club's managers, and the log of what has happened. Both lists stay as they were when they were
/// asked for; the log is asked for anew when he comes back to it and there is something new.
class ClubNoticePart : public ClubScreen {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(FetchedList *applications READ applications CONSTANT)
    Q_PROPERTY(FetchedList *log READ log CONSTANT)
    Q_PROPERTY(bool showsLog MEMBER m_showsLog NOTIFY clubChanged)
    Q_PROPERTY(int logBadge READ logBadge NOTIFY clubChanged)

public:
    explicit ClubNoticePart(PartBase *owner);

    FetchedList *applications() { return &m_applications; }
    FetchedList *log() { return &m_log; }
    int logBadge() const;

public slots:
    void onTabHandleClick();
    void onTabRecordClick();
    void handleApply(bool isPass, const QVariantMap &application);

private:
    struct LogLine {
        qint64 createTimeSec = 0;
        FetchedList::Row row;
    };

    void onActivate() override;
    void onReqTimeout(CommandId request) override;
    void sendGetApplyListReq(int page);
    void getUserDynamicReq(int page);
    void recvGetApplyListRsp(const kyd_lobby_club_manage_message_pb::ClubGuestApplyListMsgAck &answer);
    void recvHandleMemberApplyRsp(const kyd_lobby_club_manage_message_pb::ClubGuestApplyDealMsgAck &answer);
    void getUserDynamicRsp(const kyd_lobby_club_manage_message_pb::GuestLogListMsgAck &answer);
    void setVerdict(FetchedList::Row &row, qint64 applyResult) const;

    FetchedList m_applications{[this](int page) { sendGetApplyListReq(page); }};
    FetchedList m_log{[this](int page) { getUserDynamicReq(page); }};
    qint64 m_applicationsAt = 0; ///< the server's time of the last page
    qint64 m_logUntil = 0;       ///< the same of the log, when it was last asked for; 0 before
    QSet<bool> m_titled;         ///< whether buy-ins, and whether the others, have their title
    QList<LogLine> m_lines;
    QHash<qint64, QString> m_decided; ///< by number, which a join and a buy-in may share, the row decided last
    bool m_showsLog = false;
};
