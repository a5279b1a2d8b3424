#pragma once

#include "shell/EventLobby.h"
#include "shell/PartBase.h"

/// A Part that stands wherever a test wants it and writes down what reaches it.
class ProbePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    ProbePart(PartBase *owner, Place place);

    QStringList heard;
    std::function<void()> whenClicked;
    std::function<void()> whenDeactivated;

    void backEvent() override;

public slots:
    void onProbeClick();

private:
    void onDeactivate() override;
    void onReqTimeout(CommandId) override { heard << "timeout"; }
    void onCommand() { heard << "command"; }
    void onMenuChoice(int page) { heard << QString("page %1").arg(page); }
};

inline constexpr CommandId probeRequest = 0x7701;
inline constexpr CommandId probeAnswer = 0x7702;
