/*
 * Takes over Qt's message handler and appends each message as a UTC-stamped entry to velkora.log,
 * passing some on to the handler that was there before. start() opens the file and then installs
 * handleMessage(), and stop() undoes both. The file is guarded by a mutex and the earlier handler
 * is atomic, as messages may arrive while either changes.
 */
#include "model/Log.h"

#include <QDateTime>
#include <QDir>
#include <QFile>

#include <atomic>
#include <mutex>

namespace {

/// Messages come from any thread.
class LogFile {
public:
    bool open(const QString &path)
    {
        const std::lock_guard lock(m_mutex);
        m_file.setFileName(path);
        return m_file.open(QIODevice::ReadWrite | QIODevice::Append | QIODevice::Unbuffered);
    }

    void close()
    {
        const std::lock_guard lock(m_mutex);
        m_file.close();
    }

    QString path()
    {
        const std::lock_guard lock(m_mutex);
        return m_file.isOpen() ? m_file.fileName() : QString();
    }

    void append(const QByteArray &line)
    {
        const std::lock_guard lock(m_mutex);
        if (!m_file.isOpen())
            return;
        if (m_file.size() + line.size() > Log::SIZE_LIMIT)
            dropOlderHalf();
        m_file.write(line);
    }

private:
    void dropOlderHalf()
    {
        // Needs m_mutex held by the caller, and a file of at least half the limit, or the position
        // would be negative.
        m_file.seek(m_file.size() - Log::SIZE_LIMIT / 2);
        const QByteArray newer = m_file.readAll();
        m_file.resize(0);
        // Starts behind the first line break, as the cut mostly falls inside a line. Without a
        // break, indexOf() gives -1 and everything read is kept.
        m_file.write(newer.sliced(newer.indexOf('\n') + 1));
    }

    std::mutex m_mutex;
    QFile m_file;
};

constexpr int LONGEST_MESSAGE = 4000;

std::atomic<QtMessageHandler> errorOutput = nullptr;

LogFile &logFile()
{
    static auto *file = new LogFile; // never destroyed: other statics may still log while the program ends
    return *file;
}

QString levelName(QtMsgType type)
{
    switch (type) {
    case QtDebugMsg:
        return "debug";
    case QtInfoMsg:
        return "info";
    case QtWarningMsg:
        return "warning";
    case QtCriticalMsg:
    case QtFatalMsg:
        break;
    }
    return "error";
}

void handleMessage(QtMsgType type, const QMessageLogContext &context, const QString &message)
{
    const QString time = QDateTime::currentDateTimeUtc().toString(Qt::ISODateWithMs);
    // The indent sets continued lines apart from the start of an entry.
    const QString text = message.left(LONGEST_MESSAGE).replace('\n', "\n    ");
    logFile().append(QString("%1 %2 %3: %4\n").arg(time, levelName(type), context.category, text).toUtf8());

    const bool isRoutine = type == QtDebugMsg || type == QtInfoMsg;
    const QtMessageHandler output = errorOutput;
    if (output && (!isRoutine || !qEnvironmentVariableIsEmpty("QT_LOGGING_RULES")))
        output(type, context, message);
}

} // namespace

void Log::start(const QString &dataFolder)
{
    // Without this a second start would get handleMessage() back as the earlier handler, and it
    // would then call itself without end.
    stop();
    const QString path = QDir(dataFolder).absoluteFilePath("velkora.log");
    if (!QDir().mkpath(dataFolder) || !logFile().open(path))
        qWarning() << "can't write the log" << path;
    errorOutput = qInstallMessageHandler(handleMessage);
}

void Log::stop()
{
    // The exchange leaves null behind, so a repeated stop doesn't install the handler again.
    if (const QtMessageHandler output = errorOutput.exchange(nullptr))
        qInstallMessageHandler(output);
    logFile().close();
}

QString Log::filePath()
{
    return logFile().path();
}
