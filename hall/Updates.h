#pragma once

#include "hall/Switchboard.h"
#include "hall/web/WebServer.h"

namespace kyd_update_message_pb {
class GetCheckUpdateMsgReq;
}

namespace hall {

class DataFolder;

/// Answers the update check and serves an update's files, from the folder "update" of the hall's data as it is at
/// that moment. scripts/offer-update fills it; the hall holds no key.
class Updates {
public:
    Updates(Switchboard &switchboard, WebServer &webServer, const DataFolder &data, QString webAddress);

private:
    void onCheck(const Request &request, const kyd_update_message_pb::GetCheckUpdateMsgReq &check);
    /// Of a file in the folder "update".
    std::optional<QByteArray> contentOf(const QString &path) const;
    WebReply serveFile(const WebRequest &request) const;

    const DataFolder &m_data;
    QString m_webAddress;
};

} // namespace hall
