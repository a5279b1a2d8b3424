/*
 * Starts a child process and follows its output, standard error included, by searching the text
 * gathered so far. Each search begins where the last match ended, so callers must ask for patterns
 * in the order in which they are printed.
 */
#include "Program.h"

#include <QDeadlineTimer>
#include <QRegularExpression>

namespace {
constexpr int patienceMs = 40'000;
}

Program::Program(const QString &path, const QStringList &arguments, const QMap<QString, QString> &environment)
{
    QProcessEnvironment variables = QProcessEnvironment::systemEnvironment();
    for (const auto &[name, value] : environment.asKeyValueRange())
        variables.insert(name, value);
    m_process.setProcessEnvironment(variables);
    m_process.setProcessChannelMode(QProcess::MergedChannels);
    m_process.start(path, arguments);
    if (!m_process.waitForStarted(patienceMs))
        qWarning().noquote() << "can't start" << path << m_process.errorString();
}

Program::~Program()
{
    terminate();
    // terminate() only asks the process to end. Without this wait QProcess's destructor would kill
    // it at once.
    m_process.waitForFinished(patienceMs);
}

bool Program::prints(const QString &pattern)
{
    const bool printed = printsWithin(patienceMs, pattern);
    if (!printed)
        qWarning().noquote() << m_process.program() << "printed:\n" << m_output;
    return printed;
}

bool Program::printsWithin(int milliseconds, const QString &pattern)
{
    const QRegularExpression expression(pattern);
    const QDeadlineTimer deadline(milliseconds);
    // The output is searched before the deadline is looked at, so even a wait of 0 ms finds what
    // is already there.
    do {
        m_output += m_process.readAll();
        if (const QRegularExpressionMatch match = expression.match(m_output, m_read); match.hasMatch()) {
            m_read = match.capturedEnd();
            m_captured = match.capturedTexts();
            return true;
        }
    } while (!deadline.hasExpired() && m_process.waitForReadyRead(int(deadline.remainingTime())));
    return false;
}

int Program::exitStatus()
{
    m_process.waitForFinished(patienceMs);
    // A process that couldn't start is also NotRunning with a NormalExit, so it needs the check of
    // its own.
    const bool hasExited = m_process.state() == QProcess::NotRunning && m_process.error() != QProcess::FailedToStart
                           && m_process.exitStatus() == QProcess::NormalExit;
    return hasExited ? m_process.exitCode() : -1;
}

void Program::kill()
{
    m_process.kill();
    m_process.waitForFinished(patienceMs);
}
