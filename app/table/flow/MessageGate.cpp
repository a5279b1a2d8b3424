/*
 * Queues each command and runs the handlers in a loop that stops while a ticket exists. Retain()
 * makes the ticket; when the last copy of its hold goes, or longestHold has passed, Release()
 * drops it and the loop goes on.
 */
#include "table/flow/MessageGate.h"

#include "table/basics/TableLog.h"

#include <QScopedValueRollback>

void MessageGate::OnMessage(CommandId id, const QByteArray &body)
{
    m_messageQueue.push_back({id, body, Clock::now()});
    DispatchMessage();
}

MessageGate::Hold MessageGate::Retain()
{
    // Shares the hold in force, without extending its deadline.
    if (m_ticket)
        return m_ticket->hold.lock();

    m_ticket = std::make_shared<Ticket>();
    // The hold doesn't own the gate. Its deleter acts only while its own ticket lives, so a late
    // one can't release a newer hold.
    const Hold hold(this, [ticket = std::weak_ptr(m_ticket)](MessageGate *gate) {
        if (!ticket.expired())
            gate->Release();
    });
    m_ticket->hold = hold;
    m_overdue.once(longestHold, [this] {
        qCWarning(lcTable, "the gate was held too long");
        Release();
    });
    return hold;
}

void MessageGate::Clear()
{
    // Emptied first, because Release() dispatches whatever still waits.
    m_messageQueue.clear();
    Release();
}

void MessageGate::Release()
{
    m_ticket.reset();
    m_overdue.stop();
    DispatchMessage();
}

void MessageGate::DispatchMessage()
{
    if (m_dispatching)
        return; // the loop below is further up the stack, and goes on by itself
    const QScopedValueRollback dispatching(m_dispatching, true);
    while (!Lock() && !m_messageQueue.empty()) {
        // Taken out before it is handled, since the handler may itself change the queue.
        const Entry entry = std::move(m_messageQueue.front());
        m_messageQueue.pop_front();
        handle(entry);
    }
}

void MessageGate::handle(const Entry &entry)
{
    const auto handler = m_messageMap.constFind(entry.id);
    if (handler == m_messageMap.cend()) {
        qCInfo(lcTable, "cmd 0x%x have no register listener", entry.id);
        return;
    }
    m_waited = Clock::now() - entry.arrival;
    try {
        (*handler)(entry.message);
    } catch (const std::exception &failure) {
        const QString reason = QString::asprintf("cmd 0x%x failed: %s", entry.id, failure.what());
        qCWarning(lcTable).noquote() << reason;
        if (m_reportFailure)
            m_reportFailure(reason);
    }
}
