#pragma once

class PartConfig;

/// Registers the way into a room, the dialogs that create and join one, and the Watch page.
void addRoomsParts(PartConfig &config);
