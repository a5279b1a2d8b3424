#pragma once

#include "shell/PartBase.h"
#include "table/basics/TablePlayer.h"
#include "table/dormant/effects/Timeline.h"

/// Two players who face each other, the first on the left, and the timeline that moves their panels.
class VersusPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(Timeline *animation READ animation CONSTANT)
    Q_PROPERTY(QStringList names MEMBER m_names NOTIFY playersChanged)
    Q_PROPERTY(QStringList heads MEMBER m_heads NOTIFY playersChanged)

public:
    VersusPart(PartBase *owner, TimelineData storyboard) : PartBase(owner), m_animation(std::move(storyboard)) {}

    Timeline *animation() { return &m_animation; }
    void setPlayers(const TablePlayer &first, const TablePlayer &second);

signals:
    void playersChanged();

protected:
    void onDeactivate() override { m_animation.stop(); }

private:
    Timeline m_animation;
    QStringList m_names = QStringList(2);
    QStringList m_heads = QStringList(2);
};
