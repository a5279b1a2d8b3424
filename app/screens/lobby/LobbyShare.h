#pragma once

#include "shell/PartBase.h"

/// Paints the game's poster, with the chat app's QR code where the Account knows one, and shares it to a chat a second
/// later unless the lobby has closed by then. Gives the timer of that second.
PartBase::TimerId shareLobbyPicture(PartBase &lobby);
