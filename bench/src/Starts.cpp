/*
 * Times the start of another program from outside, by reading its log. The environment makes Qt
 * write a line for each rendered frame to standard error, and the reader notes when the first of
 * them arrives and when the first after the goal line does. The bare window goes through the same
 * path, so both times include the same overhead.
 */
#include "Starts.h"

#include "Figures.h"
#include "model/Timer.h"
#include "shell/Stage.h"
#include "ui/PictureFolder.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QEventLoop>
#include <QProcess>

namespace {

constexpr Milliseconds patience = 30s;
constexpr char frameLine[] = "Frame rendered";

} // namespace

Start timeStart(const QString &program, const QStringList &arguments, const QByteArray &goalLine)
{
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("QT_LOGGING_RULES", "qt.scenegraph.time.renderloop=true");
    // Without this Qt may log to another place than standard error, and nothing would arrive here.
    environment.insert("QT_FORCE_STDERR_LOGGING", "1");
    QProcess process;
    process.setProcessEnvironment(environment);
    process.setReadChannel(QProcess::StandardError);

    Start start;
    bool isAtGoal = false;
    QEventLoop loop;
    QElapsedTimer watch;
    QObject::connect(&process, &QProcess::readyRead, &loop, [&] {
        // Taken once for all lines that are waiting, so reading them doesn't add to the time.
        const double now = std::chrono::duration<double, std::milli>(watch.nsecsElapsed() * 1ns).count();
        // Once the goal is set, further lines are left alone; a later frame would overwrite it.
        while (process.canReadLine() && start.goal == 0) {
            const QByteArray line = process.readLine();
            // Stays true from the goal line on. An empty goal is contained in any line, so then
            // the first frame is the goal as well.
            isAtGoal = isAtGoal || line.contains(goalLine);
            if (line.contains(frameLine))
                start = {start.firstFrame > 0 ? start.firstFrame : now, isAtGoal ? now : 0};
        }
        if (start.goal > 0)
            loop.quit();
    });
    Timer deadline;
    // Also covers a program that can't be started or ends early: the goal stays 0, and the check
    // at the end fails.
    deadline.once(patience, [&] { loop.quit(); });

    watch.start();
    process.start(QDir(QCoreApplication::applicationDirPath()).filePath(program), arguments);
    loop.exec();
    process.kill();
    process.waitForFinished();
    require(start.goal > 0, program + " didn't come up");
    return start;
}

double timeBareWindow()
{
    const QSize size = Stage::designSize;
    const QStringList arguments{PictureFolder::path({}, "felt.jpg"), QString::number(size.width()),
                                QString::number(size.height())};
    return timeStart("bare_window", arguments).firstFrame;
}
