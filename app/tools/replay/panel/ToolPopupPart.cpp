/*
 * Places a popup as a dialog over its panel, and closes it 100 ms after a press beside it.
 */
#include "tools/replay/panel/ToolPopupPart.h"

#include "tools/replay/panel/LobbyToolsPart.h"

namespace {
constexpr Milliseconds closeDelay = 100ms;
}

ToolPopupPart::ToolPopupPart(LobbyToolsPart *panel, const QString &layout)
    : PartBase(panel), m_panel(*panel), m_manager(panel->manager())
{
    setLayout("Tools/" + layout, Place::Dialog);
}

void ToolPopupPart::onPressedBeside()
{
    schedulerFuncOnce(closeDelay, [this] { deactivate(); });
}
