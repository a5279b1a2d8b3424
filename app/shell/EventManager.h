#pragma once

#include <QHash>
#include <QString>
#include <any>
#include <functional>

/// The name of an event and the type of what it carries.
template <typename Data = void>
struct Event {
    const char *name;
};

/// Named events between Parts. Delivery is synchronous, in the order in which they registered; who is removed during it
/// isn't called any more.
class EventManager {
public:
    using Handler = std::function<void(const std::any &)>;

    /// One handler for each name and listener: a second one replaces the first.
    void registEventListener(const QString &name, const void *listener, Handler handler);
    void removeEventListener(const QString &name, const void *listener);
    void removeEventListenerByObj(const void *listener);
    void removeAllEventListeners() { m_listeners.clear(); }

    void sendEvent(Event<> event) { deliver(event.name, {}); }
    template <typename Data>
    void sendEvent(Event<Data> event, const std::type_identity_t<Data> &data)
    {
        deliver(event.name, data);
    }

private:
    void deliver(const QString &name, const std::any &data);

    using Listener = std::pair<const void *, Handler>;
    QHash<QString, QList<Listener>> m_listeners;
};
