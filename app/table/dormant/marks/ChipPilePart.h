#pragma once

#include "shell/PartBase.h"
#include "table/dormant/marks/ChipPile.h"

/// Shows a ChipPile on the table, which is its owner. The pile goes with the hand.
class ChipPilePart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(ChipPile *pile READ pile CONSTANT)

public:
    static constexpr char id[] = "ChipPilePart";

    explicit ChipPilePart(PartBase *owner);

    ChipPile *pile() { return &m_pile; }

private:
    void onDeactivate() override { m_pile.removeAllJettons(); }

    ChipPile m_pile{[this](Sound sound) { playSound(sound); }};
};
