#pragma once

#include <QString>
#include <functional>

namespace hall {

/// Takes the hall's log, one line a call. Bodies and tokens are never part of it.
using LogSink = std::function<void(const QString &line)>;

} // namespace hall
