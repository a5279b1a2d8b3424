#include "table/TableParts.h"

#include "shell/PartConfig.h"
#include "table/TablePart.h"

void addTableParts(PartConfig &config)
{
    config.addToSubGame<TablePart>("TablePart");
}
