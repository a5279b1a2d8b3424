#pragma once

#include "hall/Switchboard.h"
#include "hall/clubs/Club.h"
#include "protocol/ClubMessages.h"

namespace hall {

class Rooms;
struct RoomState;

/// Puts clubs into messages, and pushes their changes. A push leaves after the answer to the request that caused it.
class ClubNews : public QObject {
public:
    ClubNews(Switchboard &switchboard, const Accounts &accounts, const Rooms &rooms, DataFolder &data);

    club_pb::Club describe(const Club &club) const;
    club_pb::ClubInfo infoFor(const Club &club, UserId member) const;
    club_pb::PlayerInfo player(UserId id) const;
    club_pb::GuestStatus statusOf(const Club &club, UserId member) const;
    club_pb::GuestApply describe(const Club &club, const Application &application) const;
    club_pb::GuestLog describe(const LogEntry &entry) const;
    tables_pb::ClubTableMsg table(const RoomState &room) const;
    flow_pb::RoomFlow record(const RoomState &room) const;
    /// The club's open rooms, or those that are over; the newest first.
    std::vector<const RoomState *> roomsOf(const Club &club, bool over) const;

    /// The home that a player has open; 0 for none. It gets the pushes of its tables.
    void setHome(UserId player, ClubId club) { m_homes[player] = club; }
    ClubId homeOf(UserId player) const { return m_homes.value(player); }

    /// Only the lobby listens: the end or the beginning of a membership waits until he is there. Of each club, he is
    /// told the latest.
    void tellEvent(UserId to, int type, const Club &club);
    void tellHeldEvents(UserId to);
    void counts(const Club &club);
    /// He has joined or left, come or gone.
    void memberChanged(const Club &club, UserId member);
    void tableChanged(const Club &club, const RoomState &room);
    void tableCountChanged(const Club &club);

private:
    void push(UserId to, CommandId command, const Message &message);
    void push(UserId to, CommandId command, const QByteArray &body);
    void pushToMembers(const Club &club, CommandId command, const Message &message);

    Switchboard &m_switchboard;
    const Accounts &m_accounts;
    const Rooms &m_rooms;
    DataFolder &m_data;
    QHash<UserId, ClubId> m_homes;
    QJsonObject m_held; ///< for each player and club, a message in hexadecimal
};

} // namespace hall
