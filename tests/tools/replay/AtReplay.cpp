/*
 * Gives the replay tests their client and their records. The client notes the commands that it
 * receives and sends while the replay tool is active, and gets a real room answer from the hall to
 * start a record with. Further messages are put behind that answer, numbered, and written as the
 * text of a record file, which a test then stores locally or on the server. The log collector
 * takes over Qt's message handler for as long as it lives.
 */
#include "AtReplay.h"

#include "kyd_gameconfig.pb.h"
#include "model/games/SubGameConfig.h"
#include "net/SocketManager.h"
#include "protocol/Messages.h"
#include "protocol/SocketConfig.h"
#include "protocol/TableCommands.h"
#include "tools/replay/records/RecordFile.h"

#include <QLoggingCategory>
#include <QMutex>

namespace {
// Qt may call the message handler from any thread, so the handler and text() both take this lock.
QMutex logMutex;
QString logged;
} // namespace

ReplayTester::ReplayTester(hall::Hall &hall, const QString &deviceId)
    : TestClient(hall, {.environment = Environment::Test, .deviceId = deviceId, .tools = {"replay"}}), id(reachLobby()),
      m_hall(hall)
{
    hall.levers().tolerateSilence();
    SocketManager *net = &app().getNetManager();
    QObject::connect(net, &SocketManager::frameReceived, manager().whileActive(),
                     [this](const Frame &frame) { heard << frame.command; });
    QObject::connect(net, &SocketManager::frameSent, manager().whileActive(),
                     [this](const Frame &frame) { sent << frame.command; });
}

TableRecord::Message ReplayTester::snapshot()
{
    TableRecord::Message answer{TableCommands::MSG_PLAYER_ENTER_ROOM, SubGameConfig::GAME_ID};
    SocketManager &net = app().getNetManager();
    // The listener writes into a local variable by reference, so it must be removed before the
    // method returns.
    net.registerMsgListener(
        answer.cmd, [&](const Frame &frame) { answer.body = frame.body; }, this);
    hall::Room &room = m_hall.rooms().open(id);
    m_hall.rooms().enter(id, room.number());
    room.welcome(id, answer.cmd, answer.gameId);
    if (!waitFor([&] { return !answer.body.isEmpty(); }))
        qFatal("no snapshot came");
    net.clearMsgListener(this);
    room.leave(id);
    settle();
    // Drops the commands that fetching the answer caused, so that a test counts only what its own
    // replay brings.
    heard.clear();
    return answer;
}

QByteArray ReplayTester::recordWithLinesAt(const QList<int> &seconds)
{
    QList<TableRecord::Message> messages{snapshot()};
    for (const int second : seconds)
        messages << marqueeLine(QString("Line at %1").arg(second), second);
    return fileOf(messages);
}

void ReplayTester::putLocal(const QString &name, const QByteArray &content)
{
    QVERIFY(manager().folders().write(true, name, content));
}

bool ReplayTester::runUntil(const std::function<bool()> &condition, Milliseconds limit)
{
    // Each check first lets open web requests finish. Otherwise the Clock could run into a time
    // limit while a reply is still on its way.
    return passUntil([&] { return awaitWebReplies() && condition(); }, limit);
}

bool ReplayTester::awaitBox(Milliseconds limit)
{
    return runUntil([this] { return !manager().isRestorePartRunning() && sees("LBTipsLayer"); }, limit);
}

TableRecord::Message messageOf(CommandId command, const google::protobuf::MessageLite &body, qint64 time)
{
    return {command, SubGameConfig::GAME_ID, time, serialiseBody(body).value()};
}

TableRecord::Message marqueeLine(const QString &words, qint64 time)
{
    kyd_gameconfig_pb::ScrollMsg line;
    line.set_msg(words.toStdString());
    line.set_loopnum(1);
    return messageOf(SocketConfig::MSG_GAME_SEND_SCROLL_MES, line, time);
}

QByteArray fileOf(const QList<TableRecord::Message> &messages, int firstNumber)
{
    TableRecord record;
    // With firstNumber 2 the first entry is [2], which makes a record whose first message is
    // missing.
    for (const TableRecord::Message &message : messages)
        record.msg_array[firstNumber++] = message;
    return RecordFile::parseTable(record).join();
}

// Qt takes a plain function pointer here, so the lambda can't capture anything and the text has to
// lie outside the object. Two collectors at once would share it.
LogLines::LogLines()
    : m_before(qInstallMessageHandler([](QtMsgType, const QMessageLogContext &, const QString &line) {
          const QMutexLocker lock(&logMutex);
          logged += line + '\n';
      }))
{
    QLoggingCategory::setFilterRules("velkora.*=true");
}

LogLines::~LogLines()
{
    QLoggingCategory::setFilterRules("velkora.*.info=false\nvelkora.*.debug=false");
    qInstallMessageHandler(m_before);
    logged.clear();
}

QString LogLines::text() const
{
    const QMutexLocker lock(&logMutex);
    return logged;
}
