#pragma once

#include <QDate>

/// A day as the tester sets it. Every month has 31.
struct RecordDay {
    int year = 0;
    int month = 1;
    int day = 1;

    static RecordDay of(QDate date) { return {date.year(), date.month(), date.day()}; }

    /// The name of its folder on the record server: "2017-09-15".
    QString text() const { return QString::asprintf("%d-%.2d-%.2d", year, month, day); }

    /// By the calendar, in which the 31st of April is the 1st of May. With 0, the day as it stands.
    RecordDay daysBefore(int days) const
    {
        return days == 0 ? *this : of(QDate(year, month, 1).addDays(day - 1 - days));
    }

    /// `step` is 1 or -1.
    void stepMonth(int step) { year += turn(month, step, 12); }
    void stepDay(int step) { stepMonth(turn(day, step, 31)); }

private:
    /// Gives what is carried over.
    static int turn(int &value, int step, int highest)
    {
        value += step;
        const int carry = value < 1 ? -1 : value > highest ? 1 : 0;
        value -= carry * highest;
        return carry;
    }
};
