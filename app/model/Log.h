#pragma once

#include <QString>

/// The log of the process: every message goes to one file of bounded size, which the server may ask for. Warnings also
/// reach the error output; the rest does so only while QT_LOGGING_RULES is set.
namespace Log {

/// A file that would grow beyond this loses its older half.
inline constexpr qint64 SIZE_LIMIT = 1024 * 1024;

/// Goes on in the file that earlier runs left in the folder.
void start(const QString &dataFolder);
void stop();

/// Empty while no log is written.
QString filePath();

} // namespace Log
