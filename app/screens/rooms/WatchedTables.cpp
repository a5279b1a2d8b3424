/*
 * Serves the watched tables to a view, with the table number as their identity. updateList first
 * overwrites or appends each table it is given, then removes the rows whose numbers are no longer
 * among them. Changes are announced row by row and not as a reset, so the view can keep the other
 * rows.
 */
#include "screens/rooms/WatchedTables.h"

void WatchedTables::updateList(const QList<Table> &tables)
{
    for (const Table &table : tables)
        put(table);
    removeAllBut(tables);
}

int WatchedTables::rowCount(const QModelIndex &parent) const
{
    return parent.isValid() ? 0 : int(m_tables.size());
}

QVariant WatchedTables::data(const QModelIndex &index, int role) const
{
    const Table table = m_tables.value(index.row());
    switch (role) {
    case Number:
        return QString::number(table.number);
    case RoomName:
        return table.roomName;
    case Creator:
        return table.creator;
    case Club:
        return table.club;
    case HeadUrl:
        return table.headUrl;
    case Bottom:
        return table.bottom;
    case Players:
        return table.players;
    case Minutes:
        return table.minutes;
    }
    return {};
}

QHash<int, QByteArray> WatchedTables::roleNames() const
{
    return {{Number, "number"},   {RoomName, "roomName"}, {Creator, "creator"}, {Club, "clubName"},
            {HeadUrl, "headUrl"}, {Bottom, "baseStake"},  {Players, "players"}, {Minutes, "minutes"}};
}

void WatchedTables::removeAllBut(const QList<Table> &tables)
{
    // Runs backwards, so that a removal doesn't shift the rows still to be checked.
    for (int row = rowCount() - 1; row >= 0; --row) {
        if (std::ranges::find(tables, m_tables[row].number, &Table::number) != tables.end())
            continue;
        beginRemoveRows({}, row, row);
        m_tables.removeAt(row);
        endRemoveRows();
    }
}

void WatchedTables::put(Table table)
{
    const auto known = std::ranges::find(m_tables, table.number, &Table::number);
    // For an unknown number find returns the end, so row equals the size, which is where the new
    // table is appended.
    const int row = int(known - m_tables.begin());
    if (known == m_tables.end()) {
        beginInsertRows({}, row, row);
        m_tables << table;
        endInsertRows();
        return;
    }
    // An update without a head picture keeps the one already known.
    if (table.headUrl.isEmpty())
        table.headUrl = known->headUrl;
    *known = std::move(table);
    emit dataChanged(index(row), index(row));
}
