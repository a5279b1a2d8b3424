#pragma once

#include <QObject>
#include <QPointer>

/// Answers as a phone does: from the event loop, and only while both the service and the asker are still there.
template <typename Call>
void callLater(QObject *service, QObject *context, Call call)
{
    const auto guarded = [context = QPointer(context), call = std::move(call)] {
        if (context)
            call();
    };
    QMetaObject::invokeMethod(service, guarded, Qt::QueuedConnection);
}
