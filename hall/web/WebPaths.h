#pragma once

#include <QString>

/// What the hall serves on its web port. Hall::webAddress() makes a whole address of a path.
namespace hall::WebPaths {

inline constexpr auto logUpload = "/game-log/upload-v2";
inline constexpr auto adverts = "/slide-image/get-slide-image";
inline constexpr auto goods = "/recharge/get-goods";
inline constexpr auto androidOrder = "/recharge/google-app";
inline constexpr auto iosOrder = "/recharge/apple-app";
inline constexpr auto purchaseCheck = "/recharge/jp-google-pay";

inline constexpr auto feedbackUpload = "/feedback/receive";
inline constexpr auto feedbackList = "/feedback/list";
inline constexpr auto feedbackDetail = "/feedback/detail";
inline constexpr auto feedbackThumbnail = "/feedback/thumbnail"; ///< of the feedback that `fid` names
inline constexpr auto diamondPrices = "/recharge/get-config";
inline constexpr const char *diamondOrders[] = {"/recharge/wx-app", "/recharge/alipay-app"};
inline constexpr auto update = "/update"; ///< below it "manifest" and the files
inline constexpr auto storePage = "/store";

inline constexpr auto shareBanner = "/pictures/banner.jpg";
inline constexpr int headCount = 12;
/// From 1 to headCount.
inline QString head(int number)
{
    return QString("/pictures/heads/%1.png").arg(number);
}

// Pictures to try a picture loader on. Those that arrive whole show the first head.
inline constexpr auto pngPicture = "/pictures/good.png";
inline constexpr auto jpegPicture = "/pictures/good.jpg";
inline constexpr auto movedPicture = "/pictures/moved.png";  ///< behind one 302
inline constexpr auto loopingPicture = "/pictures/loop.png"; ///< a 302 to itself
inline constexpr auto missingPicture = "/pictures/missing.png";
inline constexpr auto slowPicture = "/pictures/slow.png";     ///< after five seconds of the Clock
inline constexpr auto heavyPicture = "/pictures/heavy.png";   ///< 5 MB
inline constexpr auto hugePicture = "/pictures/huge.png";     ///< few bytes, but 100 million pixels
inline constexpr auto brokenPicture = "/pictures/broken.png"; ///< no picture at all

} // namespace hall::WebPaths
