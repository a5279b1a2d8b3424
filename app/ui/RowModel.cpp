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

QVariant RowModel::data(const QModelIndex &index, int role) const
{
    return role == Qt::UserRole ? m_rows.value(index.row()) : QVariant();
}
