#pragma once

#include "hall/Accounts.h"
#include "hall/web/WebServer.h"

namespace hall {

/// Takes the compressed logs of clients.
class LogUploads {
public:
    struct Upload {
        UserId userId = 0;
        QString remark;
        QByteArray text; ///< unpacked
    };

    LogUploads(WebServer &server, QString signingKey);

    /// The latest that was accepted.
    const std::optional<Upload> &last() const { return m_last; }

private:
    WebReply upload(const WebRequest &request);

    QString m_signingKey;
    std::optional<Upload> m_last;
};

} // namespace hall
