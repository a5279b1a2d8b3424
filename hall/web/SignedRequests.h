#pragma once

#include "hall/Accounts.h"
#include "hall/web/WebServer.h"

namespace hall {

/// Where a request has its `uid` and its `sign`.
enum class SignedPart { Query, Form };

/// Lets only signed requests of known players through to `handler`.
inline WebServer::Handler forKnownPlayers(const Accounts &accounts, const QString &key, SignedPart part,
                                          std::function<WebReply(const WebRequest &, UserId)> handler)
{
    return [&accounts, key, inForm = part == SignedPart::Form, handler](const WebRequest &request) {
        if (!(inForm ? request.isFormSignedWith(key) : request.isSignedWith(key)))
            return WebReply::failure(WebReply::WrongSignature, "wrong signature");
        const Account *player = accounts.find((inForm ? request.form : request.query)["uid"].toUInt());
        if (!player)
            return WebReply::failure(WebReply::UnknownPlayer, "unknown player");
        return handler(request, player->id);
    };
}

} // namespace hall
