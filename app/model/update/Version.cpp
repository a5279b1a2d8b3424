/*
 * Cuts version texts into places and compares two of them from left to right until one place
 * decides.
 */
#include "model/update/Version.h"

#include <QStringList>

QList<std::optional<quint64>> Version::getVersionFromInt(const QString &version)
{
    QList<std::optional<quint64>> pieces;
    for (const QString &piece : QString(version).replace('_', '.').split('.')) {
        bool isNumber = false;
        const quint64 number = piece.toULongLong(&isNumber);
        pieces << (isNumber ? std::optional(number) : std::nullopt);
    }
    return pieces;
}

bool Version::isNewer(const QString &version, const QString &than)
{
    const auto own = getVersionFromInt(version);
    const auto other = getVersionFromInt(than);
    for (qsizetype place = 0; place < std::max(own.size(), other.size()); ++place) {
        // A place beyond the end reads as 0, not as "no number": "1.2" equals "1.2.0" and is older
        // than "1.2.1".
        const auto mine = own.value(place, 0), its = other.value(place, 0);
        if (mine && its && mine != its)
            return mine > its;
    }
    return false;
}
