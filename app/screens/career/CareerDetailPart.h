#pragma once

#include "screens/career/RoomRecord.h"

namespace kyd_game_message_pb {
class GetVipGameRecordMsgAck;
}

/// One room of the career, a hand to a page. Activated with its RoomRecord; the Career page fetches its hands.
class CareerDetailPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QVariantMap room READ room CONSTANT)
    Q_PROPERTY(int page MEMBER m_page NOTIFY turned)
    Q_PROPERTY(int lastPage READ lastPage NOTIFY turned)
    Q_PROPERTY(QVariantMap hand READ hand NOTIFY turned)
    Q_PROPERTY(QStringList named READ named NOTIFY namedChanged)

public:
    explicit CareerDetailPart(PartBase *owner);

    const RoomRecord &record() const { return m_record; }
    QVariantMap room() const { return m_record.row(); }
    void showHands(const kyd_game_message_pb::GetVipGameRecordMsgAck &answer);
    int lastPage() const { return int(m_hands.size()); }
    /// The lists "quit", "join" and "players".
    QVariantMap hand() const { return m_hands.value(m_page - 1); }
    /// The keys of the heads whose names show.
    QStringList named() const;

public slots:
    void onFirstClick();
    void onLeftClick();
    void onRightClick();
    void onLastClick();
    void onHeadClick(const QString &key);

signals:
    void turned();
    void namedChanged();

private:
    void prepare(const std::any &data) override { m_record = dataOr<RoomRecord>(data); }
    void goRound(int round);

    RoomRecord m_record;
    QList<QVariantMap> m_hands;
    int m_page = 1;
    std::map<QString, Timer> m_named;
};
