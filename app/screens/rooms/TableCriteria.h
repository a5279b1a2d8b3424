#pragma once

#include <QList>

/// Which tables the Watch page asks for. A bound of 0 and an empty list let every table through.
struct TableCriteria {
    int minPlayers = 0; ///< free seats
    int maxPlayers = 0;
    int minMin = 0; ///< minutes left
    int maxMin = 0;
    QList<int> bottoms; ///< base stakes

    bool operator==(const TableCriteria &) const = default;
};
