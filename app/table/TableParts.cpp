#include "table/TableParts.h"

#include "shell/PartConfig.h"
#include "table/TableLoginPart.h"
#include "table/TablePart.h"
#include "table/dormant/talk/ChatPart.h"
#include "table/panels/PanelParts.h"

void addTableParts(PartConfig &config)
{
    config.addToSubGame<TableLoginPart>(TableLoginPart::id);
    config.addToSubGame<TablePart>("TablePart");
    config.addToSubGame<ChatPart>(ChatPart::id);
    addPanelParts(config);
}
