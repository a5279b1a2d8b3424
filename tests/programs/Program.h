#pragma once

#include <QMap>
#include <QProcess>

/// A real program that a test has started, watched by what it prints. It is ended with this object.
class Program {
public:
    Program(const QString &path, const QStringList &arguments, const QMap<QString, QString> &environment = {});
    ~Program();

    /// Waits for `pattern` in what follows the last match. If it doesn't come, all that was printed is logged.
    [[nodiscard]] bool prints(const QString &pattern);
    /// The same for what may well not come.
    [[nodiscard]] bool printsWithin(int milliseconds, const QString &pattern);
    /// A group of the last match.
    QString captured(int group) const { return m_captured.value(group); }

    /// Waits for the end; -1 if it doesn't come or is a crash.
    int exitStatus();
    void terminate() { m_process.terminate(); }
    void kill();

private:
    QProcess m_process;
    QString m_output;
    qsizetype m_read = 0;
    QStringList m_captured;
};
