// bench_evening [--plain] [HANDS] [SEED]

#include "Evening.h"
#include "Figures.h"

#include <QGuiApplication>

namespace {

constexpr int usualHands = 200;
// Megabytes. Caches fill during the first half of the hands, and in a short run beyond it.
constexpr double mostHeapGrowth = 2.5;

} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication application(argc, argv);
    QStringList arguments = QGuiApplication::arguments();
    // The flag is taken out before the numbers are read by position, so it may stand anywhere
    // among the arguments.
    const bool isPlain = arguments.removeOne("--plain");
    const int hands = arguments.size() > 1 ? arguments[1].toInt() : usualHands;
    // It starts as true so that a missing seed passes. A seed that can't be parsed sets it to
    // false, and a count of hands that can't be parsed becomes 0, so the check below catches both.
    bool isNumber = true;
    const quint32 seed = arguments.size() > 2 ? arguments[2].toUInt(&isNumber) : QRandomGenerator::global()->generate();
    require(hands > 0 && isNumber && arguments.size() <= 3,
            "the arguments are [--plain] [HANDS] [SEED], the last two numbers");
    std::printf("%s evening, seed %u: ", isPlain ? "plain" : "usual", seed);
    std::fflush(stdout); // whatever happens, the run can be repeated

    quietenLog();
    Clock::setStopped(true);
    hall::Hall hall;
    // The hall and the evening share one seed, so the printed number is enough to set up both
    // again.
    hall.rooms().seed(seed);
    Evening evening(hall, seed, isPlain);

    evening.playUpTo(hands / 2);
    const Memory halfway = Memory::now();
    // The goal is a total and not an addition: with 200 hands the first call stops at 100 or a
    // little more, and this one goes on from there to 200.
    evening.playUpTo(hands);
    const Memory end = Memory::now();
    evening.checkBooks();
    require(end.heap - halfway.heap <= mostHeapGrowth, "memory grows: " + halfway.growthTo(end));

    std::printf("%d hands, none lost; %d troubles; %d screens compared, none wrong or stuck; second half: %s\n",
                evening.hands(), evening.troubles(), evening.comparisons(), qPrintable(halfway.growthTo(end)));
}
