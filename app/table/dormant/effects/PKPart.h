#pragma once

#include "table/dormant/effects/VersusPart.h"

/// The compare overlay. It is seen, and takes touches and the back key, only while it plays; its layout is built for
/// the first play.
class PKPart : public VersusPart {
    Q_OBJECT

public:
    explicit PKPart(PartBase *owner);

    /// With `animationType` 1 the second player loses, with any other the first. `callback` comes once the overlay has
    /// hidden itself; never for other than two `players`, or if another call or the table's end comes first.
    void onPK(const QList<TablePlayer> &players, int animationType, Timer::Action callback = {});
    /// Ends the play as its last frame would.
    void backEvent() override { animation()->finish(); }

private:
    void onDeactivate() override;
    bool buildOverlay();
    void onLastFrame();

    Timer::Action m_callback;
};
