#pragma once

#include <QList>
#include <QString>
#include <chrono>

class QQuickWindow;

// What all benchmarks measure with.

/// Leaves only warnings in the log, and none of the time-outs that are caused on purpose, unless QT_LOGGING_RULES asks
/// for more.
void quietenLog();
/// Ends the program with the complaint unless `holds`.
void require(bool holds, const QString &complaint);

double mean(const QList<double> &values);
/// `share` is 0.5 for the median.
double percentile(QList<double> values, double share);

/// Runs the event loop for so long. For each frame drawn, all processor time since the one before, in milliseconds:
/// messages, bindings, motion and painting, and the hall's share too.
QList<double> workPerFrame(QQuickWindow &window, std::chrono::milliseconds span);

/// Of this process, in megabytes.
struct Memory {
    double resident = 0;
    double heap = 0; ///< allocated and not freed: it shows a leak long before `resident` does

    static Memory now();
    /// "61.2 -> 61.4 MB resident, heap +0.03 MB"
    QString growthTo(const Memory &later) const;
};
