#pragma once

#include "model/Timer.h"
#include "protocol/Messages.h"

#include <QHash>
#include <deque>
#include <memory>

/// Hands the table's commands to their handlers one at a time, in the order in which they came.
class MessageGate {
public:
    /// Keeps later commands waiting until its last copy is gone.
    using Hold = std::shared_ptr<void>;
    /// Far above anything that the table shows. A hold that lasts longer is broken.
    static constexpr Milliseconds longestHold = 10s;

    MessageGate() = default;
    Q_DISABLE_COPY_MOVE(MessageGate)

    /// A body that doesn't parse as `Message` never reaches the handler.
    template <typename Message, typename Handler>
    void Register(CommandId id, Handler handler)
    {
        m_messageMap[id] = [id, handler](const QByteArray &body) {
            if (const auto message = parseBody<Message>(body, id))
                handler(*message);
        };
    }
    template <typename Message, typename Member>
    void Register(CommandId id, Member *member, void (Member::*handler)(const Message &))
    {
        Register<Message>(id, std::bind_front(handler, member));
    }
    QList<CommandId> commands() const { return m_messageMap.keys(); }
    /// `report` hears of each handler that throws.
    void setFailureReport(std::function<void(const QString &)> report) { m_reportFailure = std::move(report); }

    void OnMessage(CommandId id, const QByteArray &body);
    /// How long the command that is being handled, or that holds the gate, has stood in the queue.
    Milliseconds waited() const { return m_waited; }
    /// For a handler that needs time.
    [[nodiscard]] Hold Retain();
    bool Lock() const { return m_ticket != nullptr; }
    /// Drops what waits. Holds that are still about count no more.
    void Clear();

private:
    struct Entry {
        CommandId id;
        QByteArray message;
        Milliseconds arrival;
    };
    struct Ticket {
        std::weak_ptr<void> hold;
    };

    void Release();
    void DispatchMessage();
    void handle(const Entry &entry);

    QHash<CommandId, std::function<void(const QByteArray &)>> m_messageMap;
    std::function<void(const QString &)> m_reportFailure;
    std::deque<Entry> m_messageQueue;
    std::shared_ptr<Ticket> m_ticket; ///< of the hold in force; a hold whose ticket is gone releases nothing
    Timer m_overdue;
    Milliseconds m_waited{0};
    bool m_dispatching = false;
};
