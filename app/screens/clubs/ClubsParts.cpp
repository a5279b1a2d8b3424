/*
 * Registers the club screens in one call, from finding a club to its home, notices and settings. A
 * part that is opened by name, as JoinClubPart opens ClubInfoTipsPart, needs its type in this
 * list.
 */
#include "screens/clubs/ClubsParts.h"

#include "screens/clubs/find/ClubInfoTipsPart.h"
#include "screens/clubs/find/JoinClubFilterPart.h"
#include "screens/clubs/find/JoinClubPart.h"
#include "screens/clubs/home/ClubHomePart.h"
#include "screens/clubs/home/ClubRecordDetailPart.h"
#include "screens/clubs/notices/ClubNoticePart.h"
#include "screens/clubs/page/CreateClubPart.h"
#include "screens/clubs/page/LobbyClubPart.h"
#include "screens/clubs/settings/ClubMemberPart.h"
#include "screens/clubs/settings/ClubSettingPart.h"
#include "shell/PartConfig.h"

void addClubsParts(PartConfig &config)
{
    config.add<CreateClubPart, LobbyClubPart, ClubInfoTipsPart, JoinClubFilterPart, JoinClubPart, ClubHomePart,
               ClubRecordDetailPart, ClubNoticePart, ClubMemberPart, ClubSettingPart>();
}
