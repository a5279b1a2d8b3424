#pragma once

#include "model/account/ClubDataManager.h"
#include "shell/PartBase.h"
#include "ui/FetchedList.h"

namespace kyd_lobby_club_table_message_pb {
class ClubTableInfoUpdateMsg;
class ClubTableListMsgAck;
} // namespace kyd_lobby_club_table_message_pb

struct LiveTable {
    qint64 tableId = 0; ///< the room's number
    GameId gameId = 0;
    FetchedList::Row row;
    qint64 totalMinutes = 0;
    std::optional<Milliseconds> began; ///< since 1970
    bool mayHaveGone = false;          ///< known from before the connection was lost
};

/// The live tables of a club's home, activated with its ClubId: asked for once, then kept current by pushes and the
/// clock.
class ClubTables : public PartBase {
    Q_OBJECT

public:
    explicit ClubTables(PartBase &home);

    FetchedList *list() { return &m_list; }
    std::optional<LiveTable> find(qint64 tableId) const;

private:
    void prepare(const std::any &data) override { m_clubId = dataOr<ClubId>(data); }
    void onActivate() override;
    void onReqTimeout(CommandId) override
    {
        m_pause.once(pauseAfterWords(), [] {});
    }
    void request();
    void onLoggedInAgain();
    void recvClubTableListRsp(const kyd_lobby_club_table_message_pb::ClubTableListMsgAck &answer);
    void recvClubTableInfoPush(const kyd_lobby_club_table_message_pb::ClubTableInfoUpdateMsg &push);
    void showRows();

    ClubId m_clubId = 0;
    FetchedList m_list{[this](int) { request(); }};
    QList<LiveTable> m_tables;
    Timer m_pause; ///< after a refusal in words
};
