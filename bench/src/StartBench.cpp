// Starts the real client and the bare window by turns, and times both by the line that Qt logs for each frame.

#include "Figures.h"
#include "hall/Hall.h"
#include "screens/launch/UpdatePart.h"
#include "shell/Stage.h"
#include "support/TestClient.h"
#include "ui/PictureFolder.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QProcess>

namespace {

constexpr int runs = 21;
constexpr Milliseconds patience = 30s;
constexpr char frameLine[] = "Frame rendered";
constexpr char lobbyLine[] = "enterScene PlatformLobbyPart";

/// In milliseconds since the process was started.
struct Start {
    double firstFrame = 0;
    double goal = 0;
};

/// Runs a program beside this one until the first frame after it has logged `goalLine`; that may be empty.
Start timeStart(const QString &program, const QStringList &arguments, const QByteArray &goalLine = {})
{
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("QT_LOGGING_RULES", "qt.scenegraph.time.renderloop=true");
    environment.insert("QT_FORCE_STDERR_LOGGING", "1");
    QProcess process;
    process.setProcessEnvironment(environment);
    process.setReadChannel(QProcess::StandardError);

    Start start;
    bool isAtGoal = false;
    QEventLoop loop;
    QElapsedTimer watch;
    QObject::connect(&process, &QProcess::readyRead, &loop, [&] {
        const double now = std::chrono::duration<double, std::milli>(watch.nsecsElapsed() * 1ns).count();
        while (process.canReadLine() && start.goal == 0) {
            const QByteArray line = process.readLine();
            isAtGoal = isAtGoal || line.contains(goalLine);
            if (line.contains(frameLine))
                start = {start.firstFrame > 0 ? start.firstFrame : now, isAtGoal ? now : 0};
        }
        if (start.goal > 0)
            loop.quit();
    });
    Timer deadline;
    deadline.once(patience, [&] { loop.quit(); });

    watch.start();
    process.start(QDir(QCoreApplication::applicationDirPath()).filePath(program), arguments);
    loop.exec();
    process.kill();
    process.waitForFinished();
    require(start.goal > 0, program + " didn't come up");
    return start;
}

} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    quietenLog();
    const hall::Hall hall;
    const QTemporaryDir data;
    TestClient(hall, {.dataFolder = data.path()}).logIn(); // leaves a token

    const QString width = QString::number(Stage::designSize.width());
    const QString height = QString::number(Stage::designSize.height());
    const QString server = QString("127.0.0.1:%1").arg(hall.port());
    QList<double> bare, first, lobby;
    for (int run = 0; run < runs; ++run) {
        bare << timeStart("bare_window", {PictureFolder::path({}, "felt.jpg"), width, height}).firstFrame;
        const Start client = timeStart(
            "../velkora", {"--data", data.path(), "--server", server, "--size", width + 'x' + height}, lobbyLine);
        first << client.firstFrame;
        lobby << client.goal;
    }

    const auto median = [](const QList<double> &times) { return percentile(times, 0.5); };
    const double wait = double(UpdatePart::timeToDraw.count());
    std::printf(
        "start: bare window %.0f ms; first frame %.0f ms, ratio %.2f (aim: 1.4 or less); lobby %.0f ms, less the "
        "update screen's fixed %.0f ms ratio %.2f (aim: 1.8 or less)\n",
        median(bare), median(first), median(first) / median(bare), median(lobby), wait,
        (median(lobby) - wait) / median(bare));
}
