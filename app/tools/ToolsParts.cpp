/*
 * Registers the test control in the plain way, and the three tools beside it as testers' Parts.
 */
#include "tools/ToolsParts.h"

#include "shell/PartConfig.h"
#include "tools/control/TestControlPart.h"
#include "tools/control/TestPanelPart.h"
#include "tools/replay/RestoreManager.h"
#include "tools/share/TestSharePart.h"

void addToolsParts(PartConfig &config)
{
    config.add<TestControlPart>();
    config.addForTesters<TestPanelPart, RestoreManager, TestSharePart>();
}
