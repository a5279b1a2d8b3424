/*
 * Filters the events of the stage and turns mouse and touch input into one stream of followed
 * points. A press outside the ignored places puts its id into m_followed, and the release of that
 * id takes it out and emits touchEnded.
 */
#include "tools/recorder/TouchWatch.h"

#include "shell/Stage.h"

#include <QMouseEvent>

namespace {

constexpr int mouseId = -1; // no finger has it

} // namespace

TouchWatch::TouchWatch(Stage &stage, std::function<bool(QPointF)> isIgnored)
    : QObject(&stage), m_stage(stage), m_isIgnored(std::move(isIgnored))
{
    stage.installEventFilter(this);
}

bool TouchWatch::eventFilter(QObject *, QEvent *event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease: {
        const auto *mouse = static_cast<QMouseEvent *>(event);
        // Qt can make mouse events out of touches; counting those too would report one finger
        // twice, under its own id and under mouseId.
        const bool isMadeFromTouch = mouse->source() != Qt::MouseEventNotSynthesized;
        if (mouse->button() == Qt::LeftButton && !isMadeFromTouch)
            follow(mouseId, mouse->points().first());
        break;
    }
    case QEvent::TouchBegin:
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd:
        for (const QEventPoint &finger : static_cast<QTouchEvent *>(event)->points())
            follow(finger.id(), finger);
        break;
    default:
        break;
    }
    // False lets the event go on to the stage.
    return false;
}

void TouchWatch::follow(int id, const QEventPoint &touch)
{
    const QPointF point = m_stage.toLayout(touch.position()); // a finger's scenePosition() is still that on the screen
    if (touch.state() == QEventPoint::Pressed) {
        // Only the place of the press decides; a followed touch is reported wherever it is
        // released.
        if (m_isIgnored(point))
            m_followed.remove(id); // left by a touch that was cancelled
        else
            m_followed.insert(id);
    } else if (touch.state() == QEventPoint::Released && m_followed.remove(id)) {
        emit touchEnded(point);
    }
}
