#pragma once

#include <QStringList>

/// In milliseconds since the process was started.
struct Start {
    double firstFrame = 0;
    double goal = 0;
};

/// Runs a program beside this one until the first frame after it has logged `goalLine`; that may be empty.
Start timeStart(const QString &program, const QStringList &arguments, const QByteArray &goalLine = {});
/// The yardstick: the first frame of a bare Qt Quick window with one picture.
double timeBareWindow();
