#pragma once

class PartConfig;

/// Registers the testers' tools.
void addToolsParts(PartConfig &config);
