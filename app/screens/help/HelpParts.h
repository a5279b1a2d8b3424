#pragma once

class PartConfig;

/// Registers the help centre and the feedback pages, for testers only.
void addHelpParts(PartConfig &config);
