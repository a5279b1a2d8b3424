#pragma once

class PartConfig;

/// Registers the Career page and the detail of a room.
void addCareerParts(PartConfig &config);
