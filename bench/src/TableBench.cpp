// One player and four bots at a table of full size: first in real time with all its motion, then for 100 hands.

#include "Figures.h"
#include "Regular.h"
#include "shell/Stage.h"
#include "support/Patience.h"

#include <QGuiApplication>
#include <QVariantAnimation>
#include <ctime>

namespace {

constexpr quint32 seed = 1;
constexpr Milliseconds timeForWork = 45s;
constexpr Milliseconds timeForRate = 15s;
constexpr Milliseconds glance = 1s; // so often the player looks whether he is needed
constexpr size_t handsToWarmUp = 20;
constexpr size_t hands = 100;

double processorMilliseconds()
{
    return 1000.0 * double(std::clock()) / CLOCKS_PER_SEC;
}

/// Plays in real time. For each frame drawn, all processor time since the one before: messages, bindings, motion and
/// painting, and the hall's share too.
QList<double> framesOver(Milliseconds span, Regular &player, const hall::RoomState &room)
{
    QEventLoop loop;
    QList<double> work;
    double before = processorMilliseconds();
    QObject::connect(&player.app().stage(), &QQuickWindow::frameSwapped, &loop, [&] {
        const double now = processorMilliseconds();
        work << now - std::exchange(before, now);
    });

    Timer looking, end;
    looking.every(glance, [&] {
        if (room.actor() == player.id() || room.mustBringChips(*room.member(player.id())))
            QMetaObject::invokeMethod(
                &loop, [&] { player.play(); }, Qt::QueuedConnection);
    });
    end.once(span, [&] { loop.quit(); });
    loop.exec();
    return work;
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
    Clock::setStopped(true);
    hall::Hall hall;
    hall.rooms().seed(seed);
    Regular player(hall, seed, {.windowSize = Stage::designSize});
    const hall::RoomState &room = player.host(1).state();
    playHands(1, player, hall, room);
    require(room.freeSeats().empty(), "the table isn't full");

    player.app().stage().setMotion(1);
    Clock::setStopped(false);
    const QList<double> work = framesOver(timeForWork, player, room);
    const double rate = frameRate(player, room);

    Clock::setStopped(true);
    player.app().stage().setMotion(0);
    playHands(handsToWarmUp, player, hall, room);
    const Memory before = Memory::now();
    playHands(hands, player, hall, room);

    std::printf("table: %.1f frames a second (aim: 60); work a frame %.1f ms mean, %.1f ms at the 99th percentile "
                "(aim: 8 or less); %zu hands: %s (aim: flat)\n",
                rate, mean(work), percentile(work, 0.99), hands, qPrintable(before.growthTo(Memory::now())));
}
