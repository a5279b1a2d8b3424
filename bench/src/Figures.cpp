/*
 * Measures time and memory for the benchmarks, and ends a run that has failed. Processor time is
 * sampled at each frame that a window swaps, and the resulting list goes to `mean` and
 * `percentile`. Memory is a snapshot of the whole process, so two of them, taken at comparable
 * moments, show growth.
 */
#include "Figures.h"

#include <QEventLoop>
#include <QFile>
#include <QLoggingCategory>
#include <QQuickWindow>
#include <QTimer>
#include <ctime>
#include <malloc.h>
#include <numeric>
#include <unistd.h>

namespace {

constexpr double megabyte = 1024 * 1024;

double residentBytes()
{
    QFile pages("/proc/self/statm");
    require(pages.open(QFile::ReadOnly), "this system doesn't tell the memory of a process");
    // The second field counts resident pages, hence the page size as a factor.
    return pages.readAll().split(' ').value(1).toDouble() * double(sysconf(_SC_PAGESIZE));
}

} // namespace

void quietenLog()
{
    QLoggingCategory::setFilterRules("velkora.*.info=false\nvelkora.*.debug=false\nvelkora.net.timeouts=false");
}

void require(bool holds, const QString &complaint)
{
    if (holds)
        return;
    std::printf("failed: %s\n", qPrintable(complaint));
    std::fflush(stdout);
    // No destructors or exit handlers run, and standard output isn't flushed either, so the flush
    // above must come first.
    std::_Exit(EXIT_FAILURE);
}

double mean(const QList<double> &values)
{
    return std::reduce(values.begin(), values.end()) / double(values.size());
}

double percentile(QList<double> values, double share)
{
    std::ranges::sort(values);
    // The nearest rank, without interpolation: of 21 values, 0.5 takes index 10, the middle one.
    // An empty list gives 0.
    return values.value(qRound(share * double(values.size() - 1)));
}

QList<double> workPerFrame(QQuickWindow &window, std::chrono::milliseconds span)
{
    const auto processorTime = [] { return 1000.0 * double(std::clock()) / CLOCKS_PER_SEC; };
    QEventLoop loop;
    QList<double> work;
    double before = processorTime();
    // With the loop as context the connection ends when this function returns, so the lambda can't
    // outlive the locals it refers to.
    QObject::connect(&window, &QQuickWindow::frameSwapped, &loop, [&] {
        const double now = processorTime();
        work << now - std::exchange(before, now);
    });
    QTimer::singleShot(span, Qt::PreciseTimer, &loop, &QEventLoop::quit);
    loop.exec();
    return work;
}

Memory Memory::now()
{
    const struct mallinfo2 heap = mallinfo2();
    // Blocks that malloc maps directly are not part of `uordblks`, so `hblkhd` is added for the
    // large ones.
    return {residentBytes() / megabyte, double(heap.uordblks + heap.hblkhd) / megabyte};
}

QString Memory::growthTo(const Memory &later) const
{
    return QString::asprintf("%.1f -> %.1f MB resident, heap %+.2f MB", resident, later.resident, later.heap - heap);
}
