#pragma once

#include "table/dormant/effects/Storyboards.h"
#include "table/dormant/effects/VersusPart.h"

/// Shows the collision of two panels in its owner's layout, at rest until a range is played. It has no row in the
/// registry.
class PkAnimePart : public VersusPart {
public:
    explicit PkAnimePart(PartBase *owner) : VersusPart(owner, Storyboards::collision())
    {
        setLayout("Table/pk_anime", Place::Fixed);
    }
};
