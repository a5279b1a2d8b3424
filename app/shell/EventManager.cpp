/*
 * Keeps handlers under the names of events and calls them when one is sent. A listener is
 * identified by its address and has one handler at most for each name, as registering again
 * replaces the former.
 */
#include "shell/EventManager.h"

#include <QLoggingCategory>

Q_LOGGING_CATEGORY(lcEvents, "velkora.events")

void EventManager::registEventListener(const QString &name, const void *listener, Handler handler)
{
    removeEventListener(name, listener);
    m_listeners[name].append({listener, std::move(handler)});
}

void EventManager::removeEventListener(const QString &name, const void *listener)
{
    m_listeners[name].removeIf([listener](const Listener &one) { return one.first == listener; });
}

void EventManager::removeEventListenerByObj(const void *listener)
{
    for (const QString &name : m_listeners.keys())
        removeEventListener(name, listener);
}

void EventManager::deliver(const QString &name, const std::any &data)
{
    // The loop runs over a copy, because a handler may add or remove listeners. The count below
    // skips those that an earlier handler has removed.
    const QList<Listener> listeners = m_listeners.value(name);
    if (listeners.isEmpty())
        qCInfo(lcEvents, "sendEvent====>>[%s]not found listeners", qPrintable(name));
    for (const auto &[listener, handler] : listeners) {
        if (std::ranges::count(m_listeners[name], listener, &Listener::first))
            handler(data);
    }
}
