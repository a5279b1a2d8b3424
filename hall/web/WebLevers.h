#pragma once

#include "hall/Levers.h"
#include "hall/web/WebServer.h"

namespace hall {

/// Makes a web service misbehave for a test, and tells the test what it was asked. A lever holds for its path, such
/// as "/recharge/get-goods", until it is released or replaced.
class WebLevers {
public:
    WebLevers(WebServer &server, const Levers &levers);

    /// These don't carry the request out. The path need not be one that the hall serves.
    void ignore(const QString &path) { replyWith(path, {.delay = WebReply::never}); }
    void failWithStatus(const QString &path, int status) { replyWith(path, {.status = status}); }
    void replyWithoutJson(const QString &path);
    void replyWith(const QString &path, const WebReply &reply);
    /// As if client and hall had different keys.
    void spoilSignature(const QString &path);
    /// These carry it out at once.
    void delay(const QString &path, Milliseconds delay);
    void appendBytes(const QString &path, const QByteArray &bytes);
    void release(const QString &path) { m_rules.remove(path); }

    int count(const QString &path) const { return m_seen.value(path).count; }
    /// Empty if there was none.
    WebRequest last(const QString &path) const { return m_seen.value(path).last; }

private:
    struct Seen {
        int count = 0;
        WebRequest last;
    };

    WebReply intercept(const WebRequest &request);
    void changeReply(const QString &path, std::function<void(WebReply &)> change);

    WebServer &m_server;
    const Levers &m_levers;
    QHash<QString, WebServer::Handler> m_rules;
    QHash<QString, Seen> m_seen;
};

} // namespace hall
