/*
 * Moves a list between loading, loaded and failed. ask() starts the wait for a page, and take() or
 * fail() ends it through setStatus, which also stops the timer.
 */
#include "ui/FetchedList.h"

#include "net/TimeoutManager.h"

void FetchedList::askNext()
{
    if (hasMore() && m_status != ListStatus::Loading)
        ask(m_taken + 1);
}

void FetchedList::take(qint64 page, qint64 totalPages)
{
    if (page > 0) { // else it may have been an earlier screen's, and the page still comes
        m_awaited = 0;
        m_taken = int(page);
    }
    // A total of 0 makes hasMore() false, so askNext() asks no further.
    m_total = page > 0 && rowCount() < mostRows ? totalPages : 0;
    setStatus(ListStatus::Loaded);
}

void FetchedList::fail()
{
    // m_awaited stays set, so awaits() still accepts the page if it comes late.
    setStatus(ListStatus::Failed);
}

void FetchedList::ask(int page)
{
    m_awaited = page;
    // Must come before the timer is started, since setStatus stops it.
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
