/*
 * Keeps the marks around the seats: floating texts, a countdown and the places offered for a
 * comparison. The offer lives in m_fighters, which a new phase of the hand, a selection or
 * deactivation empties.
 */
#include "table/dormant/marks/SeatMarksPart.h"

#include "table/TablePart.h"
#include "table/basics/TableLog.h"

SeatMarksPart::SeatMarksPart(PartBase *owner) : PartBase(owner), m_seats(*static_cast<TablePart *>(owner)->seats())
{
    setLayout("Table/SeatMarksLayer", Place::Fixed);
    connect(static_cast<TablePart *>(owner)->hand(), &HandCourse::phaseChanged, this, [this] { m_fighters.clear(); });
}

void SeatMarksPart::ShowFighters(const QList<int> &fighters, bool flag, int myViewID)
{
    m_fighters = flag ? fighters : QList<int>();
    m_fighters.removeIf([&](int place) {
        // `place` is counted from the viewer, so it is translated before the seat is looked up.
        const TableSeat *seat = m_seats.at(m_seats.changeViewIdToTablePos(place));
        return place == myViewID || !seat || seat->isOut();
    });
}

void SeatMarksPart::selectPlayer(int place)
{
    qCInfo(lcTable) << "selected place" << place;
    m_fighters.clear();
}

void SeatMarksPart::onDeactivate()
{
    m_floatingTexts.clear();
    m_countdown.stop();
    m_digits.clear();
    m_fighters.clear();
}

void SeatMarksPart::showSeconds()
{
    // 7 is shown as "07"; a number of three digits keeps them all.
    m_digits = QString::number(m_countdown.seconds()).rightJustified(2, '0');
    emit countdownChanged();
}
