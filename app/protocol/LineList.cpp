/*
 * Writes the server list as text lines, reads it back, and masks bytes by XOR. Masked text has to
 * be unmasked before parse(), which skips lines it can't use.
 */
#include "protocol/LineList.h"

#include <QRegularExpression>

QByteArray LineList::format(const QList<ServerEntry> &servers)
{
    QString text;
    for (const ServerEntry &server : servers)
        text += QString("%1 %2 %3\n").arg(server.host, QString::number(server.port), QString::number(server.type));
    return text.toUtf8();
}

QList<ServerEntry> LineList::parse(const QByteArray &text)
{
    static const QRegularExpression entry(R"(^([A-Za-z0-9.:-]+) (\d+) ([01])$)");
    QList<ServerEntry> servers;
    for (const QByteArray &line : text.split('\n')) {
        const QRegularExpressionMatch match = entry.match(QString::fromLatin1(line.simplified()));
        ServerEntry server{match.captured(1), match.captured(2).toUShort(), match.captured(3).toInt()};
        // Covers two cases: a line that didn't match has empty captures, and a port such as 70000
        // overflows toUShort(); both give 0.
        if (server.port == 0)
            continue;
        server.tls = !server.isLoopback();
        servers.append(server);
    }
    return servers;
}

QByteArray LineList::mask(QByteArray text, quint8 mask1, quint8 mask2)
{
    // The same call twice restores the text, as XOR undoes itself.
    for (qsizetype index = 0; index < text.size(); ++index)
        text[index] = char(text[index] ^ (index % 2 == 0 ? mask1 : mask2));
    return text;
}
