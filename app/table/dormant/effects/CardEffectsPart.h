#pragma once

#include "shell/PartBase.h"
#include "table/dormant/effects/Storyboards.h"

/// The turn notice and the win words, over the cards. Each activation plays the range whose name it is given.
class CardEffectsPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(Timeline *animation READ animation CONSTANT)

public:
    explicit CardEffectsPart(PartBase *owner) : PartBase(owner) { setLayout("Table/CardEffects", Place::Fixed); }

    Timeline *animation() { return &m_animation; }

private:
    void prepare(const std::any &data) override { m_animation.play(dataOr<QString>(data)); }
    void onDeactivate() override { m_animation.stop(); }

    Timeline m_animation{Storyboards::cardEffects()};
};
