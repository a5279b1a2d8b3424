#pragma once

#include "model/account/ClubDataManager.h"
#include "protocol/ClubMessages.h"
#include "protocol/Messages.h"

// From the clubs' messages to the model, and back.

ClubData copyClubData(const club_pb::Club &club);
/// The same, but counts that the message leaves out stay as they are known: they have pushes of their own.
ClubData updatedClub(const club_pb::Club &club, const ClubDataManager &known);
ClubMember memberOf(const club_pb::GuestStatus &status);
ClubDataManager::RedPoints redPointsOf(const google::protobuf::RepeatedPtrField<club_pb::RedDot> &dots);
/// All of them together.
qint64 getRedCountByData(const google::protobuf::RepeatedPtrField<club_pb::RedDot> &dots);
/// Asks for the club to be as given.
create_pb::ClubUpdateMsg updateOf(const ClubData &club);
