#pragma once

class PartConfig;

/// Registers the screens before the login.
void addLaunchParts(PartConfig &config);
