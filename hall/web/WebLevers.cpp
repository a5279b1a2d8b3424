/*
 * Stands between the web server and its services: each request goes to the rule set for its path,
 * or to dispatch() if there is none. A path has one rule at most, so a second lever on it replaces
 * the first.
 */
#include "hall/web/WebLevers.h"

namespace hall {

WebLevers::WebLevers(WebServer &server, const Levers &levers) : m_server(server), m_levers(levers)
{
    server.setInterceptor(std::bind_front(&WebLevers::intercept, this));
}

void WebLevers::replyWithoutJson(const QString &path)
{
    replyWith(path, {.contentType = "text/html", .body = "<html><body>Back in a moment</body></html>"});
}

void WebLevers::replyWith(const QString &path, const WebReply &reply)
{
    m_rules[path] = [reply](const WebRequest &) { return reply; };
}

void WebLevers::spoilSignature(const QString &path)
{
    m_rules[path] = [this](WebRequest request) {
        // Changes a copy, in both places where a service may look for the signature.
        request.query["sign"] = request.form["sign"] = "spoilt";
        return m_server.dispatch(request);
    };
}

void WebLevers::delay(const QString &path, Milliseconds delay)
{
    changeReply(path, [delay](WebReply &reply) { reply.delay = delay; });
}

void WebLevers::appendBytes(const QString &path, const QByteArray &bytes)
{
    changeReply(path, [bytes](WebReply &reply) { reply.body += bytes; });
}

WebReply WebLevers::intercept(const WebRequest &request)
{
    // Counts before the rule runs, so ignored requests are counted too.
    if (m_levers.remembersRequests())
        m_seen[request.path] = {count(request.path) + 1, request};
    const WebServer::Handler rule = m_rules.value(request.path);
    return rule ? rule(request) : m_server.dispatch(request);
}

void WebLevers::changeReply(const QString &path, std::function<void(WebReply &)> change)
{
    m_rules[path] = [this, change](const WebRequest &request) {
        // Calls dispatch(), not the interceptor, which would find this same rule again without
        // end.
        WebReply reply = m_server.dispatch(request);
        change(reply);
        return reply;
    };
}

} // namespace hall
