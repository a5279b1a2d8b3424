#pragma once

#include "shell/PartBase.h"

/// Covers the screen while a lost connection comes back. Only the application takes it away.
class LoadingOfflinePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    explicit LoadingOfflinePart(PartBase *owner) : PartBase(owner)
    {
        setLayout("Common/LoadingOfflineLayer", Place::Reconnecting);
    }

    void backEvent() override {}
};
