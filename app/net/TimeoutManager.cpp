/*
 * Keeps one wait for each listed request and works out which request an answer belongs to.
 * onMsgReq() numbers the requests, starts the wait and notes what was really sent in m_owed;
 * onMsgAck() settles the oldest matching entries and ends the waits they cover. The running number
 * links rows, waits and owed entries, so that an answer to an earlier request isn't taken for a
 * later one. Without an answer, handleTimeOut() ends the wait and calls the hooks.
 */
#include "net/TimeoutManager.h"

#include <QLoggingCategory>
#include <QPointer>

namespace {
Q_LOGGING_CATEGORY(logTimeouts, "velkora.net.timeouts")
}

void TimeoutManager::registerMsgTimeoutCfg(const void *owner, CommandId request, QList<CommandId> acks, bool load,
                                           std::function<void(CommandId)> onReqTimeout)
{
    if (findRow(owner, request) == m_rows.end())
        m_rows.push_back({owner, request, std::move(acks), load, std::move(onReqTimeout), m_lastNumber + 1});
}

void TimeoutManager::unregisterMsgTimeoutCfg(const void *owner, CommandId request)
{
    const auto row = findRow(owner, request);
    if (row == m_rows.end())
        return;
    m_rows.erase(row);
    // Another owner's row keeps the wait going. The entries in m_owed stay in either case, so that
    // a late answer is still matched to the old request.
    const bool isGivenUp = !isListed(request) && m_waits.erase(request) > 0;
    releaseSpinner();
    if (isGivenUp)
        emit givenUp(request);
}

void TimeoutManager::onMsgReq(CommandId request, bool isSent)
{
    if (!isListed(request))
        return;
    ++m_lastNumber;
    // The answers are copied, as the rows may be gone when one arrives. A dropped request is owed
    // nothing.
    if (isSent)
        m_owed.push_back({request, acksOf(request), m_lastNumber, Clock::now()});
    // The first send keeps its timer and number, so sending again doesn't put off the timeout.
    if (isWaiting(request)) {
        qCInfo(logTimeouts, "[TimeoutManager] onMsgReq[cmd:0x%x]=======>>>>>>StartListener again!!!", request);
        return;
    }
    Wait &wait = m_waits[request];
    wait.number = m_lastNumber;
    wait.timer.once(TIMEOUT_SECONDS, [this, request] { handleTimeOut(request); });
    if (isMarkedForSpinner(request)) {
        m_wantsSpinner = true;
        emit spinnerWanted(true);
    }
}

void TimeoutManager::onMsgAck(CommandId command)
{
    m_answered.clear();
    // Goes from the oldest on, and try_emplace() succeeds once for each request. If one command
    // answers request A, owed as 4 and 5, and request B, owed as 6, then 4 and 6 are settled and 5
    // stays.
    std::erase_if(m_owed, [&](const Owed &owed) {
        return owed.hasLapsed()
               || (owed.acks.contains(command) && m_answered.try_emplace(owed.request, owed.number).second);
    });
    // Say request 4 was given up and the same command was listed and sent again as 5. The answer
    // to 4 settles 4, which is below 5, so the new wait goes on. If nothing owed was settled, the
    // command alone ends the wait.
    const auto isOver = [&](const auto &entry) {
        const auto answered = m_answered.find(entry.first);
        return answers(command, entry.first)
               && (answered == m_answered.end() || answered->second >= entry.second.number);
    };
    if (std::erase_if(m_waits, isOver) > 0)
        releaseSpinner();
}

bool TimeoutManager::wasForAnother(const void *owner, CommandId command) const
{
    return std::ranges::any_of(m_rows, [&](const Row &row) {
        const auto answered = m_answered.find(row.request);
        return row.owner == owner && row.acks.contains(command) && answered != m_answered.end()
               && answered->second < row.firstNumber;
    });
}

void TimeoutManager::claim(const void *owner, CommandId command)
{
    // Each round settles the next oldest entry, until the owner's own is reached or none is left.
    // With 3, 4 and 5 owed and rows that begin at 5, a message first taken for 3 goes on to 4 and
    // then 5.
    while (wasForAnother(owner, command))
        onMsgAck(command);
}

bool TimeoutManager::isOwed(CommandId request) const
{
    // Lapsed entries stay in the list until the next answer, so they must be left out here.
    return std::ranges::any_of(m_owed, [=](const Owed &owed) { return owed.request == request && !owed.hasLapsed(); });
}

std::vector<TimeoutManager::Row>::iterator TimeoutManager::findRow(const void *owner, CommandId request)
{
    return std::ranges::find_if(m_rows, [=](const Row &row) { return row.owner == owner && row.request == request; });
}

bool TimeoutManager::isListed(CommandId request) const
{
    return std::ranges::find(m_rows, request, &Row::request) != m_rows.end();
}

bool TimeoutManager::isMarkedForSpinner(CommandId request) const
{
    return std::ranges::any_of(m_rows, [=](const Row &row) { return row.request == request && row.load; });
}

bool TimeoutManager::answers(CommandId command, CommandId request) const
{
    return acksOf(request).contains(command);
}

QList<CommandId> TimeoutManager::acksOf(CommandId request) const
{
    // Owners share one wait for a request, so an answer that any of them listed ends it.
    QList<CommandId> acks;
    for (const Row &row : m_rows) {
        if (row.request == request)
            acks << row.acks;
    }
    return acks;
}

void TimeoutManager::releaseSpinner()
{
    const auto needsSpinner = [this](const auto &wait) { return isMarkedForSpinner(wait.first); };
    if (m_wantsSpinner && std::ranges::none_of(m_waits, needsSpinner)) {
        m_wantsSpinner = false;
        emit spinnerWanted(false);
    }
}

void TimeoutManager::handleTimeOut(CommandId request)
{
    qCWarning(logTimeouts, "[TimeoutManager] handleTimeOut[cmd:0x%x]=======>>>>>>timeOut!!!!", request);
    const std::vector<Row> rows = m_rows; // a hook may add and remove rows
    const QPointer<TimeoutManager> alive(this);
    // Ended before anybody is told, so that a listener or hook may send the request again and get
    // a fresh wait.
    m_waits.erase(request);
    releaseSpinner();
    if (alive)
        emit timedOut(request);
    for (const Row &row : rows) {
        // An earlier hook may have removed this row or destroyed the manager, so `alive` is tested
        // before m_rows is searched.
        if (alive && row.request == request && row.onReqTimeout && findRow(row.owner, request) != m_rows.end())
            row.onReqTimeout(request);
    }
}
