# The panels belong to the module of the table, which includes this list.

set(panel_sources
    panels/BringInPart.h panels/BringInPart.cpp
    panels/GpsPart.h panels/GpsPart.cpp
    panels/GpsSelfPart.h panels/GpsSelfPart.cpp
    panels/LastRecordPart.h panels/LastRecordPart.cpp
    panels/PanelParts.h panels/PanelParts.cpp
    panels/PlayerDistances.h panels/PlayerDistances.cpp
    panels/RoomManagePart.h panels/RoomManagePart.cpp
    panels/RoomRecordPart.h panels/RoomRecordPart.cpp
    panels/SideSheetPart.h panels/SideSheetPart.cpp
    panels/SmallUserInfoPart.h
    panels/TableBroadcastPart.h panels/TableBroadcastPart.cpp
    panels/TableMenuPart.h panels/TableMenuPart.cpp
    panels/TablePanelPart.h panels/TablePanelPart.cpp
    panels/VipOverPart.h panels/VipOverPart.cpp
)
set(panel_layouts
    panels/AmountTile.qml
    panels/BringInLayer.qml
    panels/DistanceList.qml
    panels/GpsLayer.qml
    panels/GpsSelfLayer.qml
    panels/LastRecordLayer.qml
    panels/RoomManageLayer.qml
    panels/RoomRecordLayer.qml
    panels/SideSheet.qml
    panels/SmallUserInfoLayer.qml
    panels/TableBroadcastNode.qml
    panels/TableMenuNode.qml
    panels/VipOverLayer.qml
)
