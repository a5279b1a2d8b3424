#include "ui/FetchedList.h"

#include "net/TimeoutManager.h"

void FetchedList::askNext()
{
    if (hasMore() && m_status != ListStatus::Loading)
        ask(m_taken + 1);
}

bool FetchedList::awaits(qint64 page)
{
    m_ends = page < 1;
    return m_awaited != 0 && (m_ends || page == m_awaited);
}

void FetchedList::take(qint64 totalPages)
{
    if (!m_ends) // else it may have been an earlier screen's, and the page still comes
        m_taken = std::exchange(m_awaited, 0);
    m_total = !m_ends && rowCount() < mostRows ? totalPages : 0;
    setStatus(ListStatus::Loaded);
}

void FetchedList::takeUnchanged(qint64 totalPages)
{
    m_awaited = m_taken;
    take(std::max(m_total, totalPages));
}

void FetchedList::fail()
{
    setStatus(ListStatus::Failed);
}

void FetchedList::ask(int page)
{
    m_awaited = page;
    m_ends = false;
    setStatus(ListStatus::Loading);
    m_patience.once(TimeoutManager::TIMEOUT_SECONDS, [this] { fail(); });
    m_send(page);
}

void FetchedList::setStatus(ListStatus::Value status)
{
    m_patience.stop();
    m_status = status;
    emit statusChanged();
}
