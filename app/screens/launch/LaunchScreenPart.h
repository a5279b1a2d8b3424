#pragma once

#include "shell/PartBase.h"

/// The first screen of every run. It asks for the language if none is known, then has the network started.
class LaunchScreenPart : public PartBase {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("")

public:
    explicit LaunchScreenPart(PartBase *owner);

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void goStart();
};
