#pragma once

/// The items that a player can be given. Each kind has a block of 100 icon ids.
namespace PropConfig {

inline constexpr char Path[] = "app/part/assets/icons/res";

struct Prop {
    int iconId;
    const char *name;
    const char *desc = name;
};

inline constexpr Prop PropInfo[] = {
    // Red packets of the chat app
    {1, "1元微信红包"},
    {2, "2元微信红包"},
    {3, "10元微信红包"},
    {4, "20元微信红包"},
    {5, "5元微信红包"},
    {6, "50元微信红包"},
    {7, "100元微信红包"},
    {8, "200元微信红包"},
    {9, "随机红包"},
    {10, "微信红包", "微信红包未领"},
    {11, "微信红包", "微信红包已领"},
    {12, "0.3元微信红包"},
    {13, "0.5元微信红包"},
    // Vouchers and the gift pack
    {63, "话费券"},
    {64, "礼包"},
    {65, "现金券"},
    // Phone credit
    {101, "1元话费券"},
    {102, "3元话费券"},
    {103, "5元话费券"},
    {104, "10元话费券"},
    // Gold beans
    {201, "金豆"},
    {202, "金豆"},
    {203, "金豆"},
    {204, "金豆"},
    // Gold bars
    {301, "金条"},
    {302, "金条"},
    {303, "金条"},
    // Blue diamonds
    {401, "蓝钻"},
    {402, "蓝钻"},
    {404, "蓝钻"},
    {405, "蓝钻"},
    // Points
    {601, "积分"},
    {602, "积分"},
    {603, "积分"},
    // Tickets
    {701, "门票"},
    {702, "1元红包赛门票"},
    {703, "10元红包赛门票"},
    {704, "50元红包赛门票"},
    {705, "100元红包赛门票"},
    {706, "红包赛门票"},
    {707, "FBT实物赛门票"},
    {708, "门票"},
    {709, "2元红包赛门票"},
    {710, "3元红包赛门票"},
    {711, "5元红包赛门票"},
    // Exchange vouchers
    {801, "兑换券"},
    // The default reward of a match
    {9999, "奖励", "比赛默认奖励图标"},
};

} // namespace PropConfig
