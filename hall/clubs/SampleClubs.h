#pragma once

#include "hall/clubs/Club.h"

namespace hall {

class Clubs;
class Rooms;
class Switchboard;

/// Clubs run by bots, so that a person alone has some to play in and to find. They are made once. Their owners let
/// everybody in and keep tables open, and bots apply to each club that a person founds.
class SampleClubs : public QObject {
public:
    SampleClubs(Switchboard &switchboard, Accounts &accounts, Clubs &clubs, Rooms &rooms);

private:
    void make();
    void fillRecords(const Club &club);
    void keepTablesOpen(const Club &club);
    void invite(UserId person);
    void passSoon(Club &club, qint64 applicationId);
    void sendApplicants(Club &club);

    Accounts &m_accounts;
    Clubs &m_clubs;
    Rooms &m_rooms;
};

} // namespace hall
