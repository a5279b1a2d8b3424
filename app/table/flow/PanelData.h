#pragma once

#include "table/basics/TablePlayer.h"

#include <functional>
#include <optional>

// The table's panels: their Part ids, and what each is activated with. A panel that is open takes new data in
// prepare(). What changes while it is open, it reads from its owner, the TablePart.

namespace PanelId {
inline constexpr char Menu[] = "TableMenuPart";           ///< nothing
inline constexpr char BringIn[] = "BringInPart";          ///< BringInData
inline constexpr char Approval[] = "RoomManagePart";      ///< nothing: IncomingBuyIns::applications()
inline constexpr char PlayerCard[] = "SmallUserInfoPart"; ///< TablePlayer
inline constexpr char RoomRecord[] = "RoomRecordPart";    ///< hand_pb::TableTotalInfoResp
inline constexpr char LastHands[] = "LastRecordPart";     ///< hand_pb::TableRoundInfoResp
inline constexpr char RoomOver[] = "VipOverPart";         ///< hand_pb::EndCountDataNotify
inline constexpr char Loading[] = "LoadingPart";          ///< nothing
inline constexpr char Distances[] = "GpsPart";            ///< GpsData
inline constexpr char Marquee[] = "BroadcastPart";        ///< MarqueeData; fixed in "broadcast_node"

// No control of the table leads to these.
inline constexpr char DistanceTip[] = "GpsTipPart";          ///< GpsTipPart::Data
inline constexpr char TipBox[] = "DUVTipsPart";              ///< TipsInfo
inline constexpr char VerticalTipBox[] = "VerticalTipsPart"; ///< TipsInfo
inline constexpr char RichTipBox[] = "CommonTipsPart";       ///< TipsInfo
inline constexpr char TableSettings[] = "SettingsPart";      ///< TableSettingsData
inline constexpr char ShareSheet[] = "SharePart";            ///< ShareSheetData
inline constexpr char DiamondShop[] = "PurchasePart";        ///< PurchaseData
inline constexpr char Rules[] = "HelpPart";                  ///< nothing
inline constexpr char Compare[] = "PKPart";                  ///< nothing; onPK() shows it
inline constexpr char CardEffects[] = "CardEffectsPart";     ///< QString: the range to play
} // namespace PanelId

/// What a tip box shows and runs. Whether a button closes the box is decided before its callbacks run.
struct TipsInfo {
    enum class Type { Normal, BindPrice };
    using Callback = std::function<void()>;

    Type type = Type::Normal;
    std::optional<QString> info_txt;
    Callback left_click;              ///< OK, or "Continue". With it the box has a Cancel button.
    Callback mid_click;               ///< OK, before `left_click`
    Callback right_click;             ///< Cancel, or "Add partner"
    Callback close_click;             ///< the cross
    std::optional<QString> left_info; ///< on the OK button of this form
    std::optional<QString> left_txt;  ///< on the OK button of both normal forms; it wins over `left_info`
    std::optional<QString> right_txt;
    bool okdeactivate = true;
    bool canceldeactivate = true;
    bool hide_close_btn = false; ///< the price form keeps its cross
    QString unbindPrice;
    QString bindPrice;
};

struct TableSettingsData {
    bool changeBtnVisible = true;
};

struct BringInData {
    enum Mode { RECHARGE_MODE = 1, BRINGIN_MODE };

    Mode mode = BRINGIN_MODE;
    qint64 mixBuyIn = 0;
    qint64 maxBuyIn = 0;
};

struct GpsData {
    qint64 roomID = 0;
    qint64 playerIndex = 0;
};

/// One notice. The marquee is activated anew with each.
struct MarqueeData {
    QString msg;
    qint64 loopNum = 0; ///< as the server sent it
    qint64 type = 0;    ///< 2: from a player
    qint64 sendUid = 0;
    QString sendUserName;
};
