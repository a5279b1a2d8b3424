#include "shell/EventManager.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcEvents, "velkora.events")

void EventManager::registEventListener(const QString &name, const void *listener, Handler handler)
{
    m_handlers[name][listener] = std::move(handler);
}

void EventManager::removeEventListener(const QString &name, const void *listener)
{
    m_handlers[name].remove(listener);
}

void EventManager::removeEventListenerByObj(const void *listener)
{
    for (auto &handlers : m_handlers)
        handlers.remove(listener);
}

void EventManager::deliver(const QString &name, const std::any &data)
{
    const QList<const void *> listeners = m_handlers.value(name).keys();
    if (listeners.isEmpty())
        qCInfo(lcEvents, "sendEvent====>>[%s]not found listeners", qPrintable(name));
    for (const void *listener : listeners) {
        if (const Handler handler = m_handlers.value(name).value(listener))
            handler(data);
    }
}
