/*
 * Registers both career parts by type, so that openPart finds them by name.
 */
#include "screens/career/CareerParts.h"

#include "screens/career/CareerDetailPart.h"
#include "screens/career/LobbyCareerPart.h"
#include "shell/PartConfig.h"

void addCareerParts(PartConfig &config)
{
    config.add<CareerDetailPart, LobbyCareerPart>();
}
