#include "ui/FetchedList.h"

#include "net/TimeoutManager.h"

namespace {

constexpr qsizetype mostRows = 5000; // far above honest use

QString keyOf(const FetchedList::Row &row)
{
    return row.value("key").toString();
}

} // namespace

void FetchedList::askNext()
{
    if (hasMore() && m_status != ListStatus::Loading)
        ask(m_taken + 1);
}

void FetchedList::take(qint64 totalPages)
{
    m_taken = std::exchange(m_awaited, 0);
    m_total = m_rows.size() < mostRows ? totalPages : 0;
    setStatus(ListStatus::Loaded);
}

void FetchedList::takeUnchanged(qint64 totalPages)
{
    m_awaited = m_taken;
    take(totalPages);
}

void FetchedList::fail()
{
    setStatus(ListStatus::Failed);
}

void FetchedList::setRows(QList<Row> rows)
{
    QSet<QString> wanted;
    rows.removeIf([&wanted](const Row &row) {
        const qsizetype before = wanted.size();
        return before == mostRows || (wanted.insert(keyOf(row)), wanted.size() == before);
    });

    QSet<QString> kept;
    for (int at = rowCount() - 1; at >= 0; --at) {
        if (wanted.contains(keyOf(m_rows[at]))) {
            kept << keyOf(m_rows[at]);
            continue;
        }
        beginRemoveRows({}, at, at);
        m_rows.removeAt(at);
        endRemoveRows();
    }

    for (int at = 0; at < rows.size(); ++at) {
        const QString key = keyOf(rows[at]);
        if (!kept.contains(key)) {
            beginInsertRows({}, at, at);
            m_rows.insert(at, rows[at]);
            endInsertRows();
        } else if (keyOf(m_rows[at]) != key) {
            const int from = int(std::ranges::find(m_rows.begin() + at, m_rows.end(), key, keyOf) - m_rows.begin());
            beginMoveRows({}, from, from, {}, at);
            m_rows.move(from, at);
            endMoveRows();
        }
        if (std::exchange(m_rows[at], rows[at]) != rows[at])
            emit dataChanged(index(at), index(at));
    }
}

void FetchedList::ask(int page)
{
    m_awaited = page;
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
