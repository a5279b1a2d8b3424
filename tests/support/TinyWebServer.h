/*
 * Listens on a local port and turns what arrives into requests: read() waits for a whole head and
 * body, records the request and answers it if `answers` has its path. A test may also take a
 * recorded request and answer it later by hand. reply() and redirect() build well-formed answers,
 * but any other bytes will do. An answer ends its connection.
 */
#pragma once

#include <QPointer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QUrl>

/// A web server that answers with exactly the bytes a test gives it, sound or not.
class TinyWebServer {
public:
    struct Request {
        QByteArray method;
        QByteArray target; ///< path and query as they were sent
        QByteArray head;
        QByteArray body;
        // Becomes null when the socket is deleted; answer() needs it alive.
        QPointer<QTcpSocket> socket;

        void answer(const QByteArray &bytes) const
        {
            socket->write(bytes);
            // Closes only after the bytes still waiting have been written.
            socket->disconnectFromHost();
        }
    };

    /// By path. A request for any other path is left waiting.
    QHash<QByteArray, QByteArray> answers;
    QList<Request> requests;

    TinyWebServer()
    {
        // Without a port given, the system picks a free one, which base() then asks for.
        m_server.listen(QHostAddress::LocalHost);
        QObject::connect(&m_server, &QTcpServer::newConnection, [this] {
            QTcpSocket *socket = m_server.nextPendingConnection();
            QObject::connect(socket, &QTcpSocket::readyRead, [this, socket] { read(socket); });
        });
    }

    QString base() const { return QString("http://127.0.0.1:%1").arg(m_server.serverPort()); }
    QUrl url(const QString &path) const { return base() + path; }

    static QByteArray reply(const QByteArray &body, int status = 200, const QByteArray &headers = {})
    {
        // Each extra header must bring its own line end, as in redirect(), because Content-Length
        // follows directly.
        return "HTTP/1.1 " + QByteArray::number(status) + " -\r\nConnection: close\r\n" + headers
               + "Content-Length: " + QByteArray::number(body.size()) + "\r\n\r\n" + body;
    }
    static QByteArray redirect(const QByteArray &to) { return reply({}, 302, "Location: " + to + "\r\n"); }

private:
    void read(QTcpSocket *socket)
    {
        // Only peeks, so an incomplete request stays in the buffer and is read from its start when
        // more arrives.
        const QByteArray bytes = socket->peek(socket->bytesAvailable());
        const qsizetype headEnd = bytes.indexOf("\r\n\r\n");
        if (headEnd < 0)
            return;
        const QByteArray head = bytes.first(headEnd);
        const QByteArray body = bytes.sliced(headEnd + 4);
        // With "Content-Length: 12" and 7 bytes of body it waits for more. Without that header the
        // number is 0 and the head alone is enough.
        if (body.size() < QString(head.toLower()).section("content-length: ", 1).section('\r', 0, 0).toInt())
            return;
        socket->skip(bytes.size());
        const QByteArrayList words = head.split(' ');
        requests.append({words[0], words[1], head, body, socket});
        // The query doesn't count here: /a?b=1 gets the answer for /a, while `target` keeps it
        // all.
        if (const QByteArray path = words[1].split('?').first(); answers.contains(path))
            requests.last().answer(answers[path]);
    }

    QTcpServer m_server;
};
