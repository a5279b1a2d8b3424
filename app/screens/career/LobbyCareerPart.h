#pragma once

#include "screens/career/RoomRecord.h"
#include "shell/LobbyPage.h"
#include "ui/FetchedList.h"

class CareerDetailPart;
namespace kyd_game_message_pb {
class GetPlayerRateInfoMsgAck;
class GetVipGameRecordMsgAck;
class GetVipRoomListMsgAck;
} // namespace kyd_game_message_pb

/// The lobby's page of the player's past: his totals of a period, and his rooms day by day.
class LobbyCareerPart : public LobbyPage {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(FetchedList *rooms READ rooms CONSTANT)
    Q_PROPERTY(int period MEMBER m_period NOTIFY totalsChanged)
    Q_PROPERTY(QVariantMap totals READ totals NOTIFY totalsChanged)

public:
    explicit LobbyCareerPart(PartBase *lobby);

    FetchedList *rooms() { return &m_list; }
    QVariantMap totals() const;

public slots:
    /// 1 today, 2 this week, 3 this month.
    void choiceTotalTab(int period);
    void showDetail(const QString &key);

signals:
    void totalsChanged();

private:
    struct Totals {
        qint64 profit = 0;
        qint64 rate = 0;
        qint64 totalGames = 0;
        qint64 totalHands = 0;
    };

    void onShow() override;
    void onLoggedInAgain();
    void onDeactivate() override { m_handsAwaited.stop(); }
    void reqRateInfo();
    void onRateInfoAck(const kyd_game_message_pb::GetPlayerRateInfoMsgAck &answer);
    void reqRecordList(int page);
    void onRecordListAck(const kyd_game_message_pb::GetVipRoomListMsgAck &answer);
    void showRows();
    void reqDetailRecord();
    void onDetailRecordAck(const kyd_game_message_pb::GetVipGameRecordMsgAck &answer);

    int m_period = 1;
    QList<Totals> m_totals;
    FetchedList m_list{[this](int page) { reqRecordList(page); }};
    QList<RoomRecord> m_records;
    TimerId m_firstRequest = 0;

    // The answer with a room's hands doesn't name the room, so one is asked for at a time.
    QPointer<CareerDetailPart> m_detail;
    QPointer<CareerDetailPart> m_askedFor;
    Timer m_handsAwaited;
};
