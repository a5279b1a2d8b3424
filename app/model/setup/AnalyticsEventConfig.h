/*
 * Gives the event names as text constants, so that callers needn't spell them out.
 */
#pragma once

/// The events that the usage statistics know.
namespace AnalyticsEventConfig {
// The text doesn't follow the constant's name here, so a search for one won't find the other.
inline constexpr char VORNU_FANKUI[] = "FankuiPart_test_config";
inline constexpr char SEND_FANKUI[] = "send_fankui";
inline constexpr char WEIXIN_SHARE[] = "weixin_share";
inline constexpr char GAME_INSTALL_SUCCESS[] = "sub_game_install_success";
inline constexpr char GAME_HALL_LOGIN_SUCCESS[] = "game_hall_login_success";
// The text says sub_game where the constant says only GAME; the hall's login is the separate
// constant above.
inline constexpr char GAME_LOGIN_SUCCESS[] = "sub_game_login_success";
inline constexpr char GAME_HALL[] = "game_hall";
inline constexpr char XIANLIAO_SHARE[] = "xianliao_share";
inline constexpr char ZIXUN_CHECK[] = "zixun_check";
inline constexpr char MISSIONCENTER_ENTER[] = "missioncenter_enter";
inline constexpr char FORCED_GUIDANCE_FINISH[] = "forced_guidance_finish";
inline constexpr char LOCATION_CHANGE_SUCCESS[] = "location_change_success";
inline constexpr char MISSION_FINISH[] = "mission_finish";
inline constexpr char LBPURCHASE_OPEN[] = "lbpurchase_open";
} // namespace AnalyticsEventConfig
