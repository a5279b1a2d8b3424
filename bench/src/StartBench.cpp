// Starts the real client and the bare window by turns, and times both by the line that Qt logs for each frame.

#include "Figures.h"
#include "Starts.h"
#include "hall/Hall.h"
#include "screens/launch/UpdatePart.h"
#include "shell/Stage.h"
#include "support/TestClient.h"

#include <QGuiApplication>

namespace {

// An odd number, so the median is a start that was really measured: index 10 of 0 to 20.
constexpr int runs = 21;
// Has to match what the client logs. If it never appears, `timeStart` runs out of patience and the
// benchmark fails.
constexpr char lobbyLine[] = "enterScene PlatformLobbyPart";

} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    quietenLog();
    const hall::Hall hall;
    const QTemporaryDir data;
    // This client is gone at the end of the statement, before the first real one opens the same
    // folder.
    TestClient(hall, {.dataFolder = data.path()}).logIn(); // leaves a token

    const QString size = QString("%1x%2").arg(Stage::designSize.width()).arg(Stage::designSize.height());
    const QString server = QString("127.0.0.1:%1").arg(hall.port());
    QList<double> bare, first, lobby;
    for (int run = 0; run < runs; ++run) {
        bare << timeBareWindow();
        const Start client =
            timeStart("../velkora", {"--data", data.path(), "--server", server, "--size", size}, lobbyLine);
        first << client.firstFrame;
        lobby << client.goal;
    }

    const auto median = [](const QList<double> &times) { return percentile(times, 0.5); };
    // The wait is fixed, so it is taken off before the ratio is formed: a lobby after 1500 ms with
    // a wait of 600 and a bare window of 500 gives 900 / 500 = 1.8.
    const double wait = double(UpdatePart::timeToDraw.count());
    std::printf(
        "start: bare window %.0f ms; first frame %.0f ms, ratio %.2f (aim: 1.3 or less); lobby %.0f ms, less the "
        "update screen's fixed %.0f ms ratio %.2f (aim: 1.8 or less)\n",
        median(bare), median(first), median(first) / median(bare), median(lobby), wait,
        (median(lobby) - wait) / median(bare));
}
