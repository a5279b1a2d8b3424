#pragma once

#include "protocol/Frame.h"

#include <QList>
#include <functional>
#include <memory>
#include <unordered_map>

namespace google::protobuf {
class MessageLite;
}

/// Who listens to which command: one listener for each owner and command. The owner null is the global one.
class ListenerRegistry {
public:
    using Message = google::protobuf::MessageLite;
    /// The message is null for a listener without a prototype.
    using Handler = std::function<void(const Message *, const Frame &)>;

    ListenerRegistry() = default;
    Q_DISABLE_COPY_MOVE(ListenerRegistry)
    ~ListenerRegistry();

    void add(CommandId command, const void *owner, const Message *prototype, Handler handler);
    void remove(CommandId command, const void *owner);
    void removeAll(const void *owner);
    QList<const void *> owners(CommandId command) const;

    void reserve(CommandId command, const void *owner);
    void release(const void *owner);

    /// Parses the body for all who listen now; if that works, runs `accepted` and then those that are still listening.
    /// Each of them may change or destroy the registry.
    void dispatch(const Frame &frame, const std::function<void()> &accepted);

private:
    struct Listener;
    using Listeners = QList<std::shared_ptr<Listener>>;

    std::unordered_map<CommandId, Listeners> m_listeners;
    std::unordered_map<CommandId, const void *> m_reserved;
};
