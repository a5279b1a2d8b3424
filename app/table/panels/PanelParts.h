#pragma once

class PartConfig;

void addPanelParts(PartConfig &config);
