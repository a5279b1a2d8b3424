#pragma once

#include "shell/PartBase.h"

#include <QSet>

namespace kyd_roomProxy_pb {
class PlayerClubMsgRsp;
class QueryPlayerRoomBeforeQuickJoinRsp;
class QueryRoomGameIDResponse;
} // namespace kyd_roomProxy_pb

/// Finds the room behind a number and hands it to the way in. Without data it is a keypad. Opened with the six digits
/// as a QString it shows nothing of its own, and closes with every end of its search.
class JoinRoomPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString digits MEMBER m_digits NOTIFY digitsChanged)
    Q_PROPERTY(int length READ length CONSTANT)

public:
    explicit JoinRoomPart(PartBase *owner);

    static constexpr int length() { return 6; }

public slots:
    void onNumberClick(int digit);
    void onBackButton();
    void onButtonClose();
    void onMaskClick();

signals:
    void digitsChanged();

private:
    enum class ENTER_TYPE { INPUT_NUMBER = 1, REBOOT_CLIPBARD };
    /// The request whose answer is awaited.
    enum class Step { None, OwnRoom, Club, Game };

    void prepare(const std::any &data) override;
    void onActivate() override;
    void onDeactivate() override;

    void sendQueryRoomInfoReq();
    void onQueryRoomInfoRsp(const kyd_roomProxy_pb::QueryPlayerRoomBeforeQuickJoinRsp &answer);
    void queryRoomIsClub();
    void queryRoomIsClubRsp(const kyd_roomProxy_pb::PlayerClubMsgRsp &answer);
    void offerMembership(qint64 clubId);
    void guestApplyReq(qint64 clubId);
    void sendQueryRoomGameIdReq();
    void onQueryRoomGameIdRsp(const kyd_roomProxy_pb::QueryRoomGameIDResponse &answer);

    bool isForLatest(CommandId request, qint64 named) const;
    void onServerBusy();
    void await(Step step);
    void stopWaiting();
    void fail(const QString &reason);
    void endSearch();
    void setNumber(const QString &digits);
    int typedNumber() const { return m_digits.toInt(); }
    bool isHandedIn() const { return m_enterType == ENTER_TYPE::REBOOT_CLIPBARD; }

    ENTER_TYPE m_enterType = ENTER_TYPE::INPUT_NUMBER;
    QString m_digits;
    QSet<qint64> m_asked;    ///< all the numbers that were typed, also those corrected since
    qint64 m_roomNumber = 0; ///< the latest of them, until the server names another for its room
    Step m_step = Step::None;
    Timer m_patience;
};
