/*
 * Fills the tip from a pair number and a distance, and closes it on either button. Only
 * CloseVipRoomClick() goes on to the table's dissolve command, after the panel has been
 * deactivated.
 */
#include "table/dormant/fourseats/GpsTipPart.h"

#include "model/texts/Format.h"
#include "table/TablePart.h"
#include "table/dormant/fourseats/SeatDistances.h"

void GpsTipPart::setInfo(int pair, double distance)
{
    const TableSeats &seats = *table().seats();
    // Pairs hold places as seen on the screen, which must become table positions before the player
    // is looked up.
    const auto nameAt = [&seats](int place) { return seats.getPlayerInfo(seats.changeViewIdToTablePos(place)).name; };
    // Pair 4, for example, is index 3: places 2 and 3. A number outside 1 to 6 fails in at().
    const auto [a, b] = SeatDistances::pairs.at(pair - 1);
    m_names = {nameAt(a), nameAt(b)};
    m_distance = text("gps_metres", {plainText(distance)});
    emit changed();
}

bool GpsTipPart::mayDissolve() const
{
    return table().room()->creatorOrAdmin();
}

void GpsTipPart::CancelClick()
{
    click();
    deactivate();
}

void GpsTipPart::CloseVipRoomClick()
{
    click();
    deactivate();
    table().commands()->OnDissolveButtonClick();
}

void GpsTipPart::prepare(const std::any &data)
{
    const auto [pair, distance] = dataOr<Data>(data);
    setInfo(pair, distance);
}
