#pragma once

#include "shell/PartBase.h"

class LobbyToolsPart;
class RestoreManager;

/// A popup of the panel. Each lies over those before it.
class ToolPopupPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    ToolPopupPart(LobbyToolsPart *panel, const QString &layout);

public slots:
    void onPressedBeside();

protected:
    LobbyToolsPart &m_panel;
    RestoreManager &m_manager;
};
