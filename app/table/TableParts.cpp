/*
 * Pairs part classes with the ids under which they are found at the table. Each row names a class
 * as the template argument and an id as the value, and code elsewhere opens a panel by that id
 * without naming the class. TableRoom, for instance, opens PanelId::RoomOver and so reaches
 * VipOverPart. An id comes from PanelId, from the class itself or from a literal, and it has to
 * match what the opener uses.
 */
#include "table/TableParts.h"

#include "shell/PartConfig.h"
#include "table/TableLoginPart.h"
#include "table/TablePart.h"
#include "table/dormant/dialogs/CommonTipsPart.h"
#include "table/dormant/dialogs/HelpPart.h"
#include "table/dormant/dialogs/SettingsPart.h"
#include "table/dormant/dialogs/SharePart.h"
#include "table/dormant/diamonds/PurchasePart.h"
#include "table/dormant/effects/CardEffectsPart.h"
#include "table/dormant/effects/PKPart.h"
#include "table/dormant/fourseats/FourSeatGpsPart.h"
#include "table/dormant/fourseats/GpsTipPart.h"
#include "table/dormant/marks/ChipPilePart.h"
#include "table/dormant/marks/SeatMarksPart.h"
#include "table/dormant/talk/ChatPart.h"
#include "table/panels/buyin/BringInPart.h"
#include "table/panels/buyin/RoomManagePart.h"
#include "table/panels/distances/GpsPart.h"
#include "table/panels/distances/GpsSelfPart.h"
#include "table/panels/loading/LoadingPart.h"
#include "table/panels/marquee/TableBroadcastPart.h"
#include "table/panels/menu/TableMenuPart.h"
#include "table/panels/players/SmallUserInfoPart.h"
#include "table/panels/records/LastRecordPart.h"
#include "table/panels/records/RoomRecordPart.h"
#include "table/panels/records/VipOverPart.h"

void addTableParts(PartConfig &config)
{
    config.addToSubGame<TableLoginPart>(TableLoginPart::id);
    // The id is a bare string here, so the compiler can't notice when a caller spells it
    // differently.
    config.addToSubGame<TablePart>("TablePart");
    config.addToSubGame<BringInPart>(PanelId::BringIn);
    config.addToSubGame<RoomManagePart>(PanelId::Approval);
    config.addToSubGame<TableMenuPart>(PanelId::Menu);
    // TableRoom opens this id with a RoomOverData when the room ends, so a class put here in its
    // place has to take that data.
    config.addToSubGame<VipOverPart>(PanelId::RoomOver);
    config.addToSubGame<RoomRecordPart>(PanelId::RoomRecord);
    config.addToSubGame<LastRecordPart>(PanelId::LastHands);
    config.addToSubGame<SmallUserInfoPart>(PanelId::PlayerCard);
    config.addToSubGame<LoadingPart>(PanelId::Loading);
    config.addToSubGame<GpsPart>(PanelId::Distances);
    config.addToSubGame<GpsSelfPart>(GpsSelfPart::id);
    // The same class stands behind PanelId::Distances, so a change to GpsPart shows under both
    // ids.
    config.addToSubGame<GpsPart>("JTGpsPart"); // its second id
    config.addToSubGame<TableBroadcastPart>(PanelId::Marquee);

    // No control opens these.
    config.addToSubGame<ChatPart>(ChatPart::id);
    config.addToSubGame<PurchasePart>(PanelId::DiamondShop);
    // No include is named after TipsPart or VerticalTipsPart; they come in through one of the
    // other headers.
    config.addToSubGame<TipsPart>(PanelId::TipBox);
    config.addToSubGame<VerticalTipsPart>(PanelId::VerticalTipBox);
    config.addToSubGame<CommonTipsPart>(PanelId::RichTipBox);
    config.addToSubGame<SettingsPart>(PanelId::TableSettings);
    config.addToSubGame<SharePart>(PanelId::ShareSheet);
    config.addToSubGame<HelpPart>(PanelId::Rules);
    config.addToSubGame<PKPart>(PanelId::Compare);
    config.addToSubGame<CardEffectsPart>(PanelId::CardEffects);
    config.addToSubGame<ChipPilePart>(ChipPilePart::id);
    config.addToSubGame<SeatMarksPart>(SeatMarksPart::id);
    config.addToSubGame<FourSeatGpsPart>(FourSeatGpsPart::id);
    config.addToSubGame<GpsTipPart>(PanelId::DistanceTip);
}
