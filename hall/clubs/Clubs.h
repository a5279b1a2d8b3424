#pragma once

#include "hall/clubs/ClubBook.h"

namespace hall {

class ClubNews;
class Room;
class Rooms;
class Switchboard;

/// What happens in clubs. Clients, bots and tests all go through these functions, which check the rights of `by`,
/// tell whoever is concerned, and return a ClubResult.
class Clubs : public QObject {
    Q_OBJECT

public:
    Clubs(Switchboard &switchboard, const Accounts &accounts, ClubBook &book, Rooms &rooms, DataFolder &data);
    ~Clubs() override;

    ClubBook &book() { return m_book; }
    ClubNews &news() { return *m_news; }

    /// Null for terms that won't do.
    Club *found(UserId owner, const ClubTerms &terms);
    int update(Club &club, UserId by, const ClubTerms &terms);
    int apply(Club &club, UserId applicant);
    int decide(Club &club, UserId by, qint64 applicationId, bool passed);
    /// Makes him a member without asking anybody.
    void admit(Club &club, UserId player);
    int leave(Club &club, UserId by);
    int remove(Club &club, UserId by, UserId member);
    int setManager(Club &club, UserId by, UserId member, bool isManager);
    int handOver(Club &club, UserId by, UserId heir);
    int dismiss(Club &club, UserId by);
    void markSeen(Club &club, UserId by, int Membership::*count);

signals:
    void founded(hall::Club &club);
    void applied(hall::Club &club, qint64 applicationId);
    void roomEnded(hall::Club &club);

private:
    /// What a club's home shows of a room, as it was last told.
    struct Row {
        size_t freeSeats = 0;
        bool hasBegun = false;
        bool isOver = false;
        bool operator==(const Row &) const = default;
    };

    void follow(Room &room);
    void review(const Room &room);
    void reviewBuyIns(Club &club, const Room &room);
    void onBuyInAnswered(const Room &room, UserId by, UserId applicant, Chips chips, bool agreed);
    void onPresenceChanged(UserId player);
    qint64 addApplication(Club &club, Application application);
    void drop(Club &club, UserId member, LogEntry::Event why);
    void note(Club &club, LogEntry entry);
    void raise(Club &club, int Membership::*count, UserId except = 0);

    ClubBook &m_book;
    Rooms &m_rooms;
    std::unique_ptr<ClubNews> m_news;
    std::map<RoomNumber, Row> m_rows;
};

} // namespace hall
