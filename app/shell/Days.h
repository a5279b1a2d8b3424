#pragma once

#include "model/Clock.h"
#include "shell/PartBase.h"

#include <QDateTime>

// The days and times that lists show are the device's.

/// A time that no calendar has comes out as 1970 or as the year 9999.
inline QDateTime localTime(qint64 secondsSince1970)
{
    constexpr qint64 latest = 253'402'000'000;
    return QDateTime::fromSecsSinceEpoch(std::clamp<qint64>(secondsSince1970, 0, latest));
}

/// Gives the first row of each day its title.
class DayTitles {
public:
    explicit DayTitles(const PartBase &list) : m_list(list) {}

    /// "Today" or "3-7"; empty for the day of the row before.
    QString titleFor(QDate day)
    {
        if (std::exchange(m_last, day) == day)
            return {};
        return day == localTime(Clock::secondsSinceEpoch()).date() ? m_list.text("today") : day.toString("M-d");
    }

private:
    const PartBase &m_list;
    QDate m_last;
};
