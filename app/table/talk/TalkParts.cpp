/*
 * Adds the chat to the sub-game's Parts under its own id.
 */
#include "table/talk/TalkParts.h"

#include "shell/PartConfig.h"
#include "table/talk/ChatPart.h"

void addTalkParts(PartConfig &config)
{
    config.addToSubGame<ChatPart>(ChatPart::id);
}
