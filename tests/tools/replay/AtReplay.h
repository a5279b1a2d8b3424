#pragma once

#include "support/ScreenTest.h"

#include "shell/MyApp.h"
#include "tools/replay/RestoreManager.h"

#include <QTest>

/// A client with the replay tool, in the lobby and with the choice of mode before him.
class ReplayTester : public TestClient {
public:
    explicit ReplayTester(hall::Hall &hall, const QString &deviceId = "tester");

    RestoreManager &manager() { return *part<RestoreManager>(); }
    RestoreGamePart &replay() { return manager().replay(); }
    bool isInLobby() { return scene() == "PlatformLobbyPart"; }
    QString path(const QString &relativeName) { return dataFolder() + "/record/" + relativeName; }

    /// The answer that opens a room of his, which he has left again.
    TableRecord::Message snapshot();
    /// A record in which he sits in a room, and marquee lines come so many seconds later.
    QByteArray recordWithLinesAt(const QList<int> &seconds);
    void putLocal(const QString &name, const QByteArray &content);

    /// Turns the Clock, but never while a web request is on its way.
    [[nodiscard]] bool runUntil(const std::function<bool()> &condition, Milliseconds limit = 60s);
    [[nodiscard]] bool awaitBox(Milliseconds limit = 60s);

    const quint32 id;
    QList<CommandId> heard; ///< all that reached the socket's listeners
    QList<CommandId> sent;

private:
    hall::Hall &m_hall;
};

TableRecord::Message messageOf(CommandId command, const google::protobuf::MessageLite &body, qint64 time = 0);
TableRecord::Message marqueeLine(const QString &words, qint64 time);
/// The text of a file with these messages.
QByteArray fileOf(const QList<TableRecord::Message> &messages, int firstNumber = 1);

/// Collects all that is logged while it lives.
class LogLines {
public:
    LogLines();
    ~LogLines();
    QString text() const;

private:
    QtMessageHandler m_before;
};
