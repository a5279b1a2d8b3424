/*
 * Builds the request of the update check and reads two parts of its answer: the store address and
 * the package size. The functions keep no state; the platform found by thisPlatform is handed back
 * in by the caller.
 */
#include "screens/launch/UpdateMessages.h"

#include "model/setup/Constants.h"
#include "protocol/SocketConfig.h"

#include <QStringList>
#include <QSysInfo>

namespace UpdateMessages {

Platform thisPlatform()
{
    const QString system = QSysInfo::productType();
    return system == "android" ? Platform::Android : system == "ios" ? Platform::Ios : Platform::Desktop;
}

/// Both versions are the package's, whatever lies over it: an update is made for a package.
kyd_update_message_pb::GetCheckUpdateMsgReq checkRequest(Platform platform, qint64 userId)
{
    kyd_update_message_pb::GetCheckUpdateMsgReq request;
    // The enum's numbers go to the server as they are, so they can't be renumbered freely.
    request.mutable_strong_update_src()->set_platform_type(quint32(platform));
    request.mutable_strong_update_src()->set_strong_update_ver(APP_VERSION);
    auto *hot = request.add_hot_update_src();
    hot->set_game_id(SocketConfig::GAME_ID);
    hot->set_user_id(userId);
    hot->set_channel_id(APP_CHANNEL_ID);
    hot->set_client_ver(APP_VERSION);
    return request;
}

QString storeAddress(const kyd_update_message_pb::StrongUpdateCheck_TargetData &offer, Platform platform,
                     const QString &fallback)
{
    const QString android = QString::fromStdString(offer.strupdate_android_url());
    const QString ios = QString::fromStdString(offer.strupdate_ios_url());
    // A phone gets its own address even if it is empty; the fallback is for desktops.
    if (platform != Platform::Desktop)
        return platform == Platform::Android ? android : ios;
    return !android.isEmpty() ? android : !ios.isEmpty() ? ios : fallback;
}

PackageSize PackageSize::read(const QString &packageSize)
{
    constexpr double usualLimit = 5;
    const QStringList pieces = packageSize.split(',', Qt::SkipEmptyParts);
    const auto number = [&pieces](int place, double fallback) {
        bool isNumber = false;
        const double value = pieces.value(place).toDouble(&isNumber);
        return isNumber && std::isfinite(value) ? value : fallback;
    };
    // "12M,12,5" is large, as 12 > 5; "3M,3" is measured against the usual 5 and isn't. A size
    // equal to the limit isn't large, and an empty text gives 0M.
    return {pieces.value(0, "0M").remove('<').remove('>'), number(1, 0) > number(2, usualLimit)};
}

} // namespace UpdateMessages
