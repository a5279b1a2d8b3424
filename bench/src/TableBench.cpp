// One player and four bots at a table of full size: first in real time with all its motion, then for 100 hands.

#include "Figures.h"
#include "Regular.h"
#include "Starts.h"
#include "shell/Stage.h"
#include "support/Patience.h"
#include "support/RoomSteps.h"

#include <QElapsedTimer>
#include <QEventLoop>
#include <QGuiApplication>
#include <QThread>
#include <QTimer>
#include <QVariantAnimation>

namespace {

constexpr quint32 seed = 1;
constexpr Milliseconds timeForWork = 45s;
constexpr Milliseconds timeForRate = 15s;
constexpr Milliseconds timeToThink = 20s;
constexpr Milliseconds glance = 1s; // so often the player looks whether he is needed
constexpr int bareWindows = 9;
constexpr size_t handsToWarmUp = 20;
constexpr size_t hands = 100;

/// Plays in real time.
QList<double> framesOver(Milliseconds span, Regular &player, const hall::RoomState &room)
{
    const QObject playing;
    Timer looking;
    looking.every(glance, [&] {
        if (room.actor() == player.id() || room.mustBringChips(*room.member(player.id())))
            QTimer::singleShot(0, &playing, [&] { player.play(); });
    });
    return workPerFrame(player.app().stage(), span);
}

/// Milliseconds from the press on Start to the first frame of the table. He is back in the lobby afterwards.
double wayToTable(Regular &player)
{
    pass(2s); // as a player, who looks at the lobby first
    QThread::msleep(300);
    require(openCreateRoom(player), "no form for a room");
    QElapsedTimer watch;
    std::optional<double> took;
    const QObject watching;
    QObject::connect(&player.app().stage(), &QQuickWindow::frameSwapped, &watching, [&] {
        if (!took && isAtTable(player))
            took = double(watch.nsecsElapsed()) / 1e6;
    });
    watch.start();
    require(player.click("start_now") && waitFor([&] { return took.has_value(); }) && leaveRoom(player),
            "no way to the table and back");
    return *took;
}

/// The table draws only when something has changed, so here a frame is asked for at each beat of the animations.
double frameRate(Regular &player, const hall::RoomState &room)
{
    QVariantAnimation beat;
    beat.setStartValue(0.0);
    beat.setEndValue(1.0);
    beat.setLoopCount(-1);
    QObject::connect(&beat, &QVariantAnimation::valueChanged, &player.app().stage(), &QQuickWindow::update);
    beat.start();
    return double(framesOver(timeForRate, player, room).size()) / std::chrono::duration<double>(timeForRate).count();
}

/// Runs the animations and counts their beats, at each of which a phone draws a frame.
class Beats : public QAnimationDriver {
public:
    Beats()
    {
        m_timer.callOnTimeout([this] {
            ++count;
            advance();
        });
        install();
    }
    int count = 0;

protected:
    void start() override
    {
        QAnimationDriver::start();
        m_timer.start(16ms);
    }
    void stop() override
    {
        m_timer.stop();
        QAnimationDriver::stop();
    }

private:
    QTimer m_timer;
};

/// What a phone draws in a minute in which nobody acts, because it is his turn and he doesn't.
double framesOfAMinuteOfThought(Regular &player, const hall::RoomState &room)
{
    const auto wait = [](Milliseconds span) {
        QEventLoop loop;
        QTimer::singleShot(span, &loop, &QEventLoop::quit);
        loop.exec();
    };
    while (room.actor() != player.id()) {
        wait(glance);
        if (room.mustBringChips(*room.member(player.id())))
            player.play();
    }
    wait(2s); // his buttons have come up by then
    Beats beats;
    int others = 0;
    const QObject watching;
    QObject::connect(&player.app().stage(), &QQuickWindow::frameSwapped, &watching, [&] {
        if (!beats.isRunning())
            ++others;
    });
    wait(timeToThink);
    return (beats.count + others) * (60s / std::chrono::duration<double>(timeToThink));
}

void playHands(size_t count, Regular &player, hall::Hall &hall, const hall::RoomState &room)
{
    for (const size_t goal = room.records.size() + count; room.records.size() < goal; pass(glance)) {
        require(!room.isOver, "the hands have come to a stop");
        player.play();
        hall.levers().forgetRequests();
    }
}

} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    quietenLog();
    QList<double> bare(bareWindows);
    std::ranges::generate(bare, timeBareWindow);

    Clock::setStopped(true);
    hall::Hall hall;
    hall.rooms().seed(seed);
    Regular player(hall, seed, {.windowSize = Stage::designSize});
    const double entry = wayToTable(player);
    const hall::RoomState &room = player.host(1).state();
    playHands(1, player, hall, room);
    require(room.freeSeats().empty(), "the table isn't full");

    player.app().stage().setMotion(1);
    Clock::setStopped(false);
    const QList<double> work = framesOver(timeForWork, player, room);
    const double rate = frameRate(player, room);
    const double thought = framesOfAMinuteOfThought(player, room);

    Clock::setStopped(true);
    player.app().stage().setMotion(0);
    playHands(handsToWarmUp, player, hall, room);
    const Memory before = Memory::now();
    playHands(hands, player, hall, room);

    std::printf(
        "table: first frame %.0f ms after Start, %.2f bare windows (aim: 1.1 or less); %.1f frames a second "
        "(aim: 60); work a frame %.1f ms mean, %.1f ms at the 99th percentile (aim: 8 or less); %.0f frames in a "
        "minute of thought (aim: 240 or less); %zu hands: %s (aim: flat)\n",
        entry, entry / percentile(bare, 0.5), rate, mean(work), percentile(work, 0.99), thought, hands,
        qPrintable(before.growthTo(Memory::now())));
}
