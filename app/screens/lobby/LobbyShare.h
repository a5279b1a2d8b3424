#pragma once

class PartBase;

/// Paints the game's poster, with the chat app's QR code where the Account knows one, and shares it to a chat a second
/// later unless the lobby has closed by then.
void shareLobbyPicture(PartBase &lobby);
