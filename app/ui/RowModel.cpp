/*
 * Brings a list model to a new set of rows by removing, moving, inserting and changing single
 * rows, so that a view can follow each step. setRows() first drops repeated keys and rows beyond
 * the limit, removes what is no longer wanted, lets sortLike() settle a large reordering, and then
 * walks the new order from the front. Behind that walk the rows are final.
 */
#include "ui/RowModel.h"

#include <QSet>

void RowModel::setRows(QList<Row> rows)
{
    QSet<QString> wanted;
    rows.removeIf([&wanted](const Row &row) {
        if (wanted.size() == mostRows || wanted.contains(keyOf(row)))
            return true;
        wanted << keyOf(row);
        return false;
    });

    QHash<QString, Row> kept;
    // Backwards, so that a removal doesn't shift the rows still to be looked at.
    for (int at = rowCount() - 1; at >= 0; --at) {
        if (wanted.contains(keyOf(m_rows[at]))) {
            kept[keyOf(m_rows[at])] = m_rows[at];
            continue;
        }
        beginRemoveRows({}, at, at);
        m_rows.removeAt(at);
        endRemoveRows();
    }
    sortLike(rows, kept);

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
        // The new row is stored in any case; the old one tells whether a signal is due.
        if (std::exchange(m_rows[at], rows[at]) != rows[at])
            emit dataChanged(index(at), index(at));
    }
}

/// Rows that move are shown moving, but thousands of them would take a second: such an order is taken over at once.
void RowModel::sortLike(const QList<Row> &rows, const QHash<QString, Row> &kept)
{
    constexpr qsizetype mostMoves = 50;
    QList<Row> sorted;
    QSet<QString> moved;
    qsizetype next = 0; // of those that haven't moved
    for (const Row &row : rows) {
        const QString key = keyOf(row);
        if (!kept.contains(key))
            continue;
        sorted << kept[key];
        // The row looked for isn't marked yet, so this stops before the end. From A B C to C A B
        // only C counts as moved.
        while (moved.contains(keyOf(m_rows[next])))
            ++next;
        if (keyOf(m_rows[next]) == key)
            ++next;
        else
            moved << key;
    }
    if (moved.size() <= mostMoves)
        return;
    emit layoutAboutToBeChanged({}, VerticalSortHint);
    m_rows = sorted;
    emit layoutChanged({}, VerticalSortHint);
}

QVariant RowModel::data(const QModelIndex &index, int role) const
{
    return role == Qt::UserRole ? m_rows.value(index.row()) : QVariant();
}
