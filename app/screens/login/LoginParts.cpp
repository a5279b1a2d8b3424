/*
 * Hands both part types to the configuration in a single call.
 */
#include "screens/login/LoginParts.h"

#include "screens/login/LoginPart.h"
#include "screens/login/ReconnectPart.h"
#include "shell/PartConfig.h"

void addLoginParts(PartConfig &config)
{
    config.add<LoginPart, ReconnectPart>();
}
