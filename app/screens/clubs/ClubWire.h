#pragma once

#include "model/account/ClubDataManager.h"
#include "protocol/ClubMessages.h"

// From the clubs' messages to the model, and back.

ClubData copyClubData(const club_pb::Club &club);
ClubMember memberOf(const club_pb::GuestStatus &status);
ClubDataManager::RedPoints redPointsOf(const google::protobuf::RepeatedPtrField<club_pb::RedDot> &dots);
/// Asks for the club to be as given.
create_pb::ClubUpdateMsg updateOf(const ClubData &club);

/// A name that a server sent, cut far above honest use.
inline QString wordsOf(const std::string &text, qsizetype longest = 200)
{
    return QString::fromStdString(text).left(longest);
}
