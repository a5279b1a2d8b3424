#pragma once

#include "hall/LogSink.h"
#include "hall/web/WebMessages.h"

#include <QHash>
#include <QObject>

class QTcpServer;

namespace hall {

/// As much of HTTP as the client needs: one request for each connection, led to a service by its path.
class WebServer : public QObject {
public:
    using Handler = std::function<WebReply(const WebRequest &)>;

    WebServer(QTcpServer &server, LogSink log);

    void get(const QString &path, Handler handler) { m_routes[path] = {"GET", std::move(handler)}; }
    /// For every path inside a top folder such as "/update".
    void getBelow(const QString &folder, Handler handler) { get(folder + "/*", std::move(handler)); }
    void post(const QString &path, Handler handler) { m_routes[path] = {"POST", std::move(handler)}; }

    /// Requests go to the interceptor instead of dispatch(); it passes on those that it likes.
    void setInterceptor(Handler interceptor) { m_interceptor = std::move(interceptor); }
    WebReply dispatch(const WebRequest &request) const;

private:
    struct Route {
        QByteArray method;
        Handler handle;
    };

    WebReply answer(const WebRequest &request) const;

    LogSink m_log;
    QHash<QString, Route> m_routes;
    Handler m_interceptor;
};

} // namespace hall
