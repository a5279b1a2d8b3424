#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// How the last request for a list's rows stands. A Part hands it to a `PagedList`.
namespace ListStatus {
Q_NAMESPACE
QML_ELEMENT

enum Value { Loading, Loaded, Failed };
Q_ENUM_NS(Value)

} // namespace ListStatus
