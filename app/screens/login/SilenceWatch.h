#pragma once

#include "shell/PartBase.h"

/// Active while the player is logged in: finds out whether the server still knows him.
///
/// Where an answer is overdue, and at a table always, it listens for a minute. If nothing comes that proves that he is
/// known, it asks whether he sits in a room, and dials anew if that isn't answered either.
class SilenceWatch : public PartBase {
    Q_OBJECT

public:
    explicit SilenceWatch(PartBase *owner);

private:
    void onActivate() override;
    void onDeactivate() override;
    bool isSignOfLife(CommandId command) const;
    void startAnew();
    void awaitSignOfLife();
    void askForSeat();
    void comeAnew();

    Timer m_patience; ///< runs while something should come
};
