#include "shell/PressGuard.h"

#include "model/Timer.h"
#include "shell/Stage.h"
#include "shell/View.h"

namespace {

constexpr Milliseconds unseenTime = 500ms; // a second tap comes sooner, and nobody reads and presses as fast
constexpr Milliseconds lateTime = 150ms;   // a press so soon after he has opened something was meant for the old page
constexpr QRectF fingertip{-44, -44, 88, 88};

const Stage &stageOf(const QQuickItem *item)
{
    return *static_cast<const Stage *>(item->window());
}

/// Lies over `place` in `holder` and takes the presses. The wheel still scrolls.
class Guard : public View {
public:
    Guard(QQuickItem *holder, const QRectF &place, Milliseconds time) : View(holder)
    {
        setParent(holder);
        setPosition(place.topLeft());
        setSize(place.size());
        setModal(true);
        m_end.once(std::chrono::round<Milliseconds>(time * stageOf(holder).motion()), [this] {
            setVisible(false);
            deleteLater();
        });
    }

private:
    void wheelEvent(QWheelEvent *event) override { event->ignore(); }

    Timer m_end;
};

void guardAll(QQuickItem *item, Milliseconds time)
{
    PressGuard::cancelPresses(item);
    (new Guard(item, item->boundingRect(), time))->fill(item);
}

bool hasBackArrowAt(const View *page, QPointF inWindow)
{
    const auto *arrow = page ? page->findChild<QQuickItem *>("back_btn") : nullptr;
    return arrow && arrow->contains(arrow->mapFromScene(inWindow));
}

} // namespace

QScopedValueRollback<bool> PressGuard::follow(const QEvent &input)
{
    if (input.isPointerEvent()) {
        for (const QEventPoint &finger : static_cast<const QPointerEvent &>(input).points()) {
            if (finger.state() == QEventPoint::Pressed)
                m_pressed = finger.position();
            if (finger.state() == QEventPoint::Pressed || finger.state() == QEventPoint::Released)
                m_pressedAt = Clock::now();
        }
    }
    return QScopedValueRollback(m_isActing, true);
}

void PressGuard::rest(QQuickItem *item) const
{
    guardAll(item, unseenTime);
}

void PressGuard::restAll(View *view) const
{
    guardAll(view, m_isActing ? lateTime : unseenTime);
    if (const std::optional<QRectF> spot = secondTap(view))
        new Guard(view, *spot, unseenTime);
}

void PressGuard::restWhereItLay(const View *view) const
{
    QQuickItem *const holder = view->parentItem();
    QList<QRectF> places;
    for (const Footprint *panel : view->findChildren<Footprint *>()) {
        if (panel->isVisible())
            places << panel->mapRectToItem(holder, panel->boundingRect());
    }
    if (places.isEmpty())
        return;
    if (m_isActing) // he knows that it closes, and may go on at once
        places.clear();
    const bool mayGoBackTwice = hasBackArrowAt(view, m_pressed) && hasBackArrowAt(stageOf(view).topView(), m_pressed);
    if (const std::optional<QRectF> spot = secondTap(holder); spot && !mayGoBackTwice)
        places << *spot;
    for (const QRectF &place : std::as_const(places)) {
        auto *guard = new Guard(holder, place, unseenTime);
        guard->setZ(view->z());
        guard->stackAfter(view);
    }
}

void PressGuard::cancelPresses(QQuickItem *place)
{
    if (place->hasActiveFocus() && place->inherits("QQuickAbstractButton"))
        place->setFocus(false);
    if (!place->inherits("QQuickFlickable")) {
        place->ungrabTouchPoints(); // first: the next may drop a finger, too, but doesn't tell the button
        place->ungrabMouse();
    }
    for (QQuickItem *child : place->childItems())
        cancelPresses(child);
}

/// Where it would fall, as long as it may come.
std::optional<QRectF> PressGuard::secondTap(const QQuickItem *holder) const
{
    if (Clock::now() >= m_pressedAt + unseenTime * stageOf(holder).motion())
        return {};
    return fingertip.translated(holder->mapFromScene(m_pressed));
}
