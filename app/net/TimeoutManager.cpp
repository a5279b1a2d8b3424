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
        m_rows.push_back({owner, request, std::move(acks), load, std::move(onReqTimeout)});
}

void TimeoutManager::unregisterMsgTimeoutCfg(const void *owner, CommandId request)
{
    const auto row = findRow(owner, request);
    if (row == m_rows.end())
        return;
    m_rows.erase(row);
    if (!isListed(request))
        m_waits.erase(request);
    releaseSpinner();
}

void TimeoutManager::onMsgReq(CommandId request)
{
    if (!isListed(request))
        return;
    if (isWaiting(request)) {
        qCInfo(logTimeouts, "[TimeoutManager] onMsgReq[cmd:0x%x]=======>>>>>>StartListener again!!!", request);
        return;
    }
    m_waits[request].once(TIMEOUT_SECONDS, [this, request] { handleTimeOut(request); });
    if (isMarkedForSpinner(request)) {
        m_wantsSpinner = true;
        emit spinnerWanted(true);
    }
}

void TimeoutManager::onMsgAck(CommandId command)
{
    if (std::erase_if(m_waits, [&](const auto &wait) { return answers(command, wait.first); }) > 0)
        releaseSpinner();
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
    return std::ranges::any_of(m_rows,
                               [=](const Row &row) { return row.request == request && row.acks.contains(command); });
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
    m_waits.erase(request);
    releaseSpinner();
    if (alive)
        emit timedOut(request);
    for (const Row &row : rows) {
        if (alive && row.request == request && row.onReqTimeout && findRow(row.owner, request) != m_rows.end())
            row.onReqTimeout(request);
    }
}
