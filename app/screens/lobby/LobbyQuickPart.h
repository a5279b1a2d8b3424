#pragma once

#include "shell/LobbyPage.h"

/// The middle page: open a room of one's own, or go to a friend's.
class LobbyQuickPart : public LobbyPage {
    Q_OBJECT
    QML_MADE_IN_CPP

public:
    explicit LobbyQuickPart(PartBase *owner);

public slots:
    void onCreateRoomClick();
    void onJoinRoomClick();
};
