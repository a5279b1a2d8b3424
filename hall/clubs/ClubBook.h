#pragma once

#include "hall/clubs/Club.h"

namespace hall {

/// All clubs, kept in the data folder. A reference to one is good as long as this object, also after its dismissal.
class ClubBook {
public:
    explicit ClubBook(DataFolder &data);

    Club &add(UserId owner, const ClubTerms &terms);
    /// Null for one that is unknown or dismissed.
    Club *find(ClubId id);
    /// In the order of their founding, without the dismissed.
    std::vector<Club *> all();
    void save(const Club &club);

private:
    DataFolder &m_data;
    std::map<ClubId, Club> m_clubs;
};

} // namespace hall
