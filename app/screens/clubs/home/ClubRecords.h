#pragma once

#include "model/account/ClubDataManager.h"
#include "shell/PartBase.h"
#include "ui/FetchedList.h"

namespace kyd_lobby_club_flow_message_pb {
class RoomFlowMsgAck;
}

/// The finished tables of a club's home, activated with its ClubId: page by page, once the home asks for them. A row
/// holds all that its detail shows.
class ClubRecords : public PartBase {
    Q_OBJECT

public:
    explicit ClubRecords(PartBase &home);

    FetchedList *list() { return &m_list; }
    FetchedList::Row find(const QString &key) const;

private:
    void prepare(const std::any &data) override { m_clubId = dataOr<ClubId>(data); }
    void request(int page);
    void ackRoomFlow(const kyd_lobby_club_flow_message_pb::RoomFlowMsgAck &answer);

    ClubId m_clubId = 0;
    FetchedList m_list{[this](int page) { request(page); }};
};
