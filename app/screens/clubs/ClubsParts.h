#pragma once

class PartConfig;

/// Registers the Club page and all that opens from it.
void addClubsParts(PartConfig &config);
