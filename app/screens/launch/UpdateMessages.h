#pragma once

#include "kyd_update_message.pb.h"

#include <QString>

/// The update check's request, and what its answer means.
namespace UpdateMessages {

enum class Platform { Desktop = 1, Android = 2, Ios = 4 };
Platform thisPlatform();

kyd_update_message_pb::GetCheckUpdateMsgReq checkRequest(Platform platform, qint64 userId);

/// A desktop takes either phone's address, and `fallback` if there is none.
QString storeAddress(const kyd_update_message_pb::StrongUpdateCheck_TargetData &offer, Platform platform,
                     const QString &fallback);

/// "12M,12,5": the size as it is shown, as a number, and the most that mobile data takes without a question.
struct PackageSize {
    QString text; ///< free of markup
    bool isLarge = false;

    static PackageSize read(const QString &packageSize);
};

} // namespace UpdateMessages
