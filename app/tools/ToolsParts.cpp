#include "tools/ToolsParts.h"

#include "shell/PartConfig.h"
#include "tools/control/TestControlPart.h"
#include "tools/control/TestPanelPart.h"
#include "tools/replay/RestoreManager.h"
#include "tools/share/TestSharePart.h"

void addToolsParts(PartConfig &config)
{
    config.add<TestControlPart>("TestControlPart");
    config.addForTesters<TestPanelPart>("TestPanelPart");
    config.addForTesters<RestoreManager>("RestoreManager");
    config.addForTesters<TestSharePart>("TestSharePart");
}
