/*
 * Takes connections, reads one request from each and sends one reply. An Exchange collects the
 * bytes until head and body are there, then calls answer(), which asks the interceptor if there is
 * one, else dispatch(), and logs the outcome. The Exchange owns its socket and deletes itself when
 * that disconnects.
 */
#include "hall/web/WebServer.h"

#include "hall/Later.h"

#include <QRegularExpression>
#include <QTcpServer>
#include <QTcpSocket>

namespace hall {

namespace {

constexpr qsizetype maxHeadSize = 64 * 1024;
constexpr qsizetype maxBodySize = 32 * 1024 * 1024;
constexpr Milliseconds longestExchange = 10min;

/// Without the record server's access segment, be it the right one or not.
QString forLog(QString path)
{
    static const QRegularExpression accessSegment("^/+[0-9a-fA-F]{32}[^/]*");
    return path.replace(accessSegment, "/...");
}

/// One request and its reply. It ends with its connection.
class Exchange : public QObject {
public:
    Exchange(QTcpSocket *socket, WebServer::Handler answer, QObject *parent)
        : QObject(parent), m_socket(socket), m_answer(std::move(answer))
    {
        socket->setParent(this);
        socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
        connect(socket, &QTcpSocket::readyRead, this, &Exchange::read);
        connect(socket, &QTcpSocket::disconnected, this, &QObject::deleteLater);
        // Also ends exchanges whose client sends nothing more or whose reply never comes.
        Later::run(longestExchange, this, [socket] { socket->abort(); });
    }

private:
    void read()
    {
        m_bytes += m_socket->readAll();
        // Bytes may arrive in many pieces; the head is read only once.
        if (!m_request)
            readHead();
        if (!m_request)
            return;
        // Without the header this is 0, so the request is answered right after its head.
        const qsizetype size = m_request->headers.value("content-length").toLongLong();
        if (size < 0 || size > maxBodySize)
            return reply({.status = WebReply::TooLarge});
        if (m_bytes.size() < size)
            return;
        m_request->setBody(m_bytes.left(size));
        reply(m_answer(*m_request));
    }

    void readHead()
    {
        const QByteArray emptyLine = "\r\n\r\n";
        const qsizetype end = m_bytes.indexOf(emptyLine);
        if (end < 0 && m_bytes.size() <= maxHeadSize)
            return;
        if (end >= 0)
            m_request = WebRequest::parseHead(m_bytes.left(end));
        if (!m_request)
            return reply({.status = WebReply::BadRequest});
        // What stays is the beginning of the body, which may have come along with the head.
        m_bytes.remove(0, end + emptyLine.size());
    }

    void reply(const WebReply &reply)
    {
        // Bytes that come after this must not lead to a second answer.
        disconnect(m_socket, &QTcpSocket::readyRead, this, nullptr);
        // Holds a copy of the reply, because a delayed write runs after the caller's has gone.
        const auto write = [this, reply] {
            m_socket->write(reply.encode());
            m_socket->flush();
            m_socket->disconnectFromHost();
        };
        if (reply.delay == 0ms)
            write();
        else if (reply.delay != WebReply::never)
            Later::run(reply.delay, this, write);
    }

    QTcpSocket *m_socket;
    WebServer::Handler m_answer;
    QByteArray m_bytes;
    std::optional<WebRequest> m_request;
};

} // namespace

WebServer::WebServer(QTcpServer &server, LogSink log) : m_log(std::move(log))
{
    connect(&server, &QTcpServer::newConnection, this, [this, &server] {
        while (QTcpSocket *socket = server.nextPendingConnection())
            new Exchange(socket, std::bind_front(&WebServer::answer, this), this);
    });
}

WebReply WebServer::dispatch(const WebRequest &request) const
{
    auto route = m_routes.constFind(request.path);
    if (route == m_routes.constEnd())
        route = m_routes.constFind(request.path.section('/', 0, 1) + "/*");
    if (route == m_routes.constEnd())
        return {.status = WebReply::NotFound};
    return route->method == request.method ? route->handle(request) : WebReply{.status = WebReply::WrongMethod};
}

WebReply WebServer::answer(const WebRequest &request) const
{
    const WebReply reply = m_interceptor ? m_interceptor(request) : dispatch(request);
    // All values go in with one call to arg(), so that a "%20" in the path isn't taken for a
    // placeholder.
    m_log(QString("web: %1 %2: %3, %4 bytes")
              .arg(request.method, forLog(request.path), QString::number(reply.status),
                   QString::number(reply.body.size())));
    return reply;
}

} // namespace hall
