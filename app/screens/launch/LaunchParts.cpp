#include "screens/launch/LaunchParts.h"

#include "screens/launch/LaunchScreenPart.h"
#include "screens/launch/UpdatePart.h"
#include "shell/PartConfig.h"

void addLaunchParts(PartConfig &config)
{
    config.add<LaunchScreenPart, UpdatePart>();
}
