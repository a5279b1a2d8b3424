#pragma once

class PartConfig;

/// Registers what opens over the table: the panels, the effects and the marks.
void addPanelParts(PartConfig &config);
