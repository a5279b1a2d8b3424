#pragma once

class PartConfig;

/// Registers the lobby with its marquee, its adverts, the Quick page and the More page.
void addLobbyParts(PartConfig &config);
