#pragma once

/// The ids (`paraId`) of the share parameters among those that the server sends for a game.
namespace ClientParamConfig {
inline constexpr int WEIXIN_SHARE_URL_ANDROID = 4030; ///< also on the desktop
inline constexpr int WEIXIN_SHARE_URL_IOS = 4031;
inline constexpr int WEIXIN_SHARE_CONTENT = 4032;
inline constexpr int WEIXIN_SHARE_FRIEND_CONTENT = 4033;
} // namespace ClientParamConfig
