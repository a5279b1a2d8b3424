/*
 * Puts the first player at index 0 of both lists and the second at index 1, then announces them
 * together.
 */
#include "table/dormant/effects/VersusPart.h"

#include "table/basics/TableFormat.h"

void VersusPart::setPlayers(const TablePlayer &first, const TablePlayer &second)
{
    constexpr int nameWidth = 10;
    m_names = {ConvertString(first.name, nameWidth), ConvertString(second.name, nameWidth)};
    m_heads = {first.headImgUrl, second.headImgUrl};
    emit playersChanged();
}
