#pragma once

#include <QList>
#include <QString>

#include <optional>

namespace Version {

/// The pieces between "." and "_": "1.0.0.20190604_r" has four numbers and one piece that is none.
QList<std::optional<quint64>> getVersionFromInt(const QString &version);

/// The first place at which both have a number, and not the same, decides. A place that one lacks is 0.
bool isNewer(const QString &version, const QString &than);

} // namespace Version
