#pragma once

#include "shell/PartBase.h"

/// Stands between the first connection and the login, once in a run. It clears away the downloads of an older package.
class UpdatePart : public PartBase {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("")

public:
    /// How long the screen stands before the login follows.
    static constexpr Milliseconds timeToDraw = 100ms;

    explicit UpdatePart(PartBase *owner);

private:
    void onActivate() override;
    void checkHotUpdateVersion();
    void openStore();
};
