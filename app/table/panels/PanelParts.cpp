/*
 * Ties the ids by which panels are opened to the classes that implement them, so that callers need
 * only the id and not the class.
 */
#include "table/panels/PanelParts.h"

#include "shell/PartConfig.h"
#include "table/panels/BringInPart.h"
#include "table/panels/GpsPart.h"
#include "table/panels/GpsSelfPart.h"
#include "table/panels/LastRecordPart.h"
#include "table/panels/RoomManagePart.h"
#include "table/panels/RoomRecordPart.h"
#include "table/panels/SmallUserInfoPart.h"
#include "table/panels/TableBroadcastPart.h"
#include "table/panels/TableMenuPart.h"
#include "table/panels/VipOverPart.h"

void addPanelParts(PartConfig &config)
{
    config.addToSubGame<BringInPart>(PanelId::BringIn);
    config.addToSubGame<RoomManagePart>(PanelId::Approval);
    config.addToSubGame<TableMenuPart>(PanelId::Menu);
    config.addToSubGame<VipOverPart>(PanelId::RoomOver);
    config.addToSubGame<RoomRecordPart>(PanelId::RoomRecord);
    config.addToSubGame<LastRecordPart>(PanelId::LastHands);
    config.addToSubGame<SmallUserInfoPart>(PanelId::PlayerCard);
    config.addToSubGame<GpsPart>(PanelId::Distances);
    // The id is the class's own constant and not one of PanelId, so whoever opens this panel has
    // to use GpsSelfPart::id.
    config.addToSubGame<GpsSelfPart>(GpsSelfPart::id);
    config.addToSubGame<TableBroadcastPart>(PanelId::Marquee);
}
