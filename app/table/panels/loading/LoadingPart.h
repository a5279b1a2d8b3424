#pragma once

#include "shell/PartBase.h"

/// The card game's busy sign. It blocks every touch and, unlike the common spinner, has no time limit.
class LoadingPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    explicit LoadingPart(PartBase *owner);

    /// Frees the screen, but not for a player who is being guided.
    void backEvent() override;
};
