#include "Figures.h"

#include <QFile>
#include <QLoggingCategory>
#include <malloc.h>
#include <numeric>
#include <unistd.h>

namespace {

constexpr double megabyte = 1024 * 1024;

double residentBytes()
{
    QFile pages("/proc/self/statm");
    require(pages.open(QFile::ReadOnly), "this system doesn't tell the memory of a process");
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
    std::_Exit(EXIT_FAILURE);
}

double mean(const QList<double> &values)
{
    return std::reduce(values.begin(), values.end()) / double(values.size());
}

double percentile(QList<double> values, double share)
{
    std::ranges::sort(values);
    return values.value(qRound(share * double(values.size() - 1)));
}

Memory Memory::now()
{
    const struct mallinfo2 heap = mallinfo2();
    return {residentBytes() / megabyte, double(heap.uordblks + heap.hblkhd) / megabyte};
}

QString Memory::growthTo(const Memory &later) const
{
    return QString::asprintf("%.1f -> %.1f MB resident, heap %+.2f MB", resident, later.resident, later.heap - heap);
}
