#pragma once

#include "model/Clock.h"

#include <QRectF>
#include <QScopedValueRollback>

class QEvent;
class QQuickItem;
class View;

/// Nobody presses what he can't have seen: for a moment, what has just come or changed takes no presses, nor does what
/// lay under something that has gone.
class PressGuard {
public:
    /// Whatever happens while the result lives is the player's own doing.
    [[nodiscard]] QScopedValueRollback<bool> follow(const QEvent &input);

    /// What `item` offers has changed by itself.
    void rest(QQuickItem *item) const;
    /// The same for all that a View offers. If the player himself has opened or changed it, it rests only for a second
    /// tap and for a press that was meant for what lay there before. Stage::open() does this.
    void restAll(View *view) const;
    /// The same for the place where the View's panel lay. If the player himself closes it, only the spot of a second
    /// tap rests. Stage::close() does this.
    void restWhereItLay(const View *view) const;
    /// A finger or key that is already down in `place` would press, by going up, what he can't have seen. A finger may
    /// still scroll.
    static void cancelPresses(QQuickItem *place);

private:
    std::optional<QRectF> secondTap(const QQuickItem *holder) const;

    bool m_isActing = false;        // the player
    QPointF m_pressed;              // the last place, in the window
    Milliseconds m_pressedAt = -1h; // when a finger last went down or up
};
