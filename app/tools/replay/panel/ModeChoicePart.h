#pragma once

#include "tools/replay/panel/ToolPopupPart.h"

/// Record or replay; and for a replay, where the files come from.
class ModeChoicePart : public ToolPopupPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool recording READ isRecording NOTIFY changed)

public:
    explicit ModeChoicePart(LobbyToolsPart *panel) : ToolPopupPart(panel, "ModeChoiceLayer") {}

    bool isRecording() const;

public slots:
    void onRecordClick();
    void onReplayClick();
    void onLocalClick();
    void onServerClick();

signals:
    void changed();

private:
    void onActivate() override;
    void chooseRecord();
    void chooseReplay();
};
