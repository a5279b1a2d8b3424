#pragma once

class PartConfig;

/// The card game's rows of the registry. They are in force while the player is at a table.
void addTableParts(PartConfig &config);
