/*
 * Empties the pile whenever the table's hand is cleared; the owner has to be a TablePart.
 */
#include "table/dormant/marks/ChipPilePart.h"

#include "table/TablePart.h"

ChipPilePart::ChipPilePart(PartBase *owner) : PartBase(owner)
{
    setLayout("Table/ChipPileLayer", Place::Fixed);
    connect(static_cast<TablePart *>(owner)->hand(), &HandCourse::cleared, &m_pile, &ChipPile::removeAllJettons);
}
