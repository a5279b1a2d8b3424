#pragma once

class PartConfig;

/// Registers the login screen and the controller that keeps the player logged in.
void addLoginParts(PartConfig &config);
