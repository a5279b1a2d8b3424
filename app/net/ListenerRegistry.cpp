/*
 * Keeps the listeners of each command and hands them the frames that arrive. dispatch() works on a
 * copy of the list that shares the listeners, so handlers may add or remove some meanwhile; a flag
 * on each listener tells a running dispatch to pass over those removed. A command can also be
 * reserved, which turns other owners' registrations away.
 */
#include "net/ListenerRegistry.h"

#include "protocol/Messages.h"

#include <QLoggingCategory>
#include <QVarLengthArray>
#include <google/protobuf/message_lite.h>

namespace {

Q_LOGGING_CATEGORY(logListeners, "velkora.net.listeners")

constexpr qsizetype usualListenerCount = 4;

} // namespace

struct ListenerRegistry::Listener {
    const void *owner;
    Handler handler;
    // Null if the handler takes the bare frame; it is then called with a null message.
    std::unique_ptr<const Message> prototype;
    /// The message of the last frame: parsing into it again saves allocating all its members anew.
    std::unique_ptr<Message> spare;
    bool isRemoved = false;

    std::unique_ptr<Message> takeMessage()
    {
        // Taking the spare leaves none behind, so a nested dispatch of the same command gets a
        // message of its own.
        return spare || !prototype ? std::move(spare) : std::unique_ptr<Message>(prototype->New());
    }
};

ListenerRegistry::~ListenerRegistry()
{
    // A handler may destroy the registry. The running dispatch still shares the listeners, and the
    // flag keeps it from calling the rest.
    for (const auto &[command, listeners] : m_listeners) {
        for (const auto &listener : listeners)
            listener->isRemoved = true;
    }
}

void ListenerRegistry::add(CommandId command, const void *owner, const Message *prototype, Handler handler)
{
    if (const auto reserved = m_reserved.find(command); reserved != m_reserved.end() && reserved->second != owner) {
        qCInfo(logListeners, "cmd:0x%x not support to registerMsgListener.....", command);
        return;
    }
    if (owners(command).contains(owner)) {
        qCWarning(logListeners, "register cmd listener %u twice,it will recover old listener", command);
        // The replacement is appended, so this owner moves to the end of the calling order.
        remove(command, owner);
    }
    std::unique_ptr<const Message> ownPrototype(prototype ? prototype->New() : nullptr);
    m_listeners[command].append(std::make_shared<Listener>(owner, std::move(handler), std::move(ownPrototype)));
}

void ListenerRegistry::remove(CommandId command, const void *owner)
{
    // owners() keeps the order of the list, so the index fits both.
    const qsizetype index = owners(command).indexOf(owner);
    if (index >= 0)
        m_listeners[command].takeAt(index)->isRemoved = true;
}

void ListenerRegistry::removeAll(const void *owner)
{
    // remove() leaves emptied lists in the map; erasing them there would upset this loop.
    for (const auto &[command, listeners] : m_listeners)
        remove(command, owner);
}

QList<const void *> ListenerRegistry::owners(CommandId command) const
{
    QList<const void *> owners;
    if (const auto found = m_listeners.find(command); found != m_listeners.end()) {
        for (const auto &listener : found->second)
            owners.append(listener->owner);
    }
    return owners;
}

void ListenerRegistry::reserve(CommandId command, const void *owner)
{
    m_reserved[command] = owner;
    // Only a listener without an owner makes way; those of other owners stay.
    remove(command, nullptr);
}

void ListenerRegistry::release(const void *owner)
{
    std::erase_if(m_reserved, [owner](const auto &reserved) { return reserved.second == owner; });
}

void ListenerRegistry::dispatch(const Frame &frame, const std::function<void()> &accepted)
{
    const auto found = m_listeners.find(frame.command);
    const Listeners listeners = found == m_listeners.end() ? Listeners() : found->second;
    if (listeners.isEmpty())
        qCInfo(logListeners, "cmd %u have no register listener", frame.command); // usual just after a screen has gone

    QVarLengthArray<std::unique_ptr<Message>, usualListenerCount> messages;
    for (const auto &listener : listeners) {
        // Everything is parsed before accepted() and the first handler: one body that fails to
        // parse and nobody gets the frame. With no listeners, accepted() is still called.
        const auto &message = messages.emplace_back(listener->takeMessage());
        if (message && !parseBody(*message, frame.body, frame.command))
            return;
    }

    accepted();
    for (qsizetype index = 0; index < listeners.size(); ++index) {
        Listener &listener = *listeners[index];
        if (!listener.isRemoved)
            listener.handler(messages[index].get(), frame);
        // The next frame may be parsed into this message, so a handler must not keep the pointer.
        listener.spare = std::move(messages[index]);
    }
}
