#pragma once

namespace hall {

class Accounts;
class Clubs;
class Switchboard;

/// Answers all that clients ask of the clubs, and the steps of the new-player guide, which leads to a first club.
void serveClubs(Switchboard &switchboard, Clubs &clubs, Accounts &accounts);

} // namespace hall
