/*
 * Gives the dialogs over the table their layout, a close button and typed access to their owner.
 */
#include "table/panels/TablePanelPart.h"

#include "table/TablePart.h"

TablePanelPart::TablePanelPart(PartBase *owner, const QString &layout) : PartBase(owner)
{
    setLayout("Table/" + layout, Place::Dialog);
}

void TablePanelPart::CloseClick()
{
    click(Sound::Close);
    deactivate();
}

TablePart &TablePanelPart::table() const
{
    // The cast is unchecked: the owner must be a TablePart.
    return *static_cast<TablePart *>(owner());
}
