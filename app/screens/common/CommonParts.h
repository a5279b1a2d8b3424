#pragma once

class PartConfig;

/// Registers the dialogs and overlays that any screen may open.
void addCommonParts(PartConfig &config);
