/*
 * Draws an arc as long as the remaining share, which is held in whole steps. A change too small to
 * reach another step sends no signal and so causes no repaint.
 */
#include "table/layouts/Ring.h"

#include <QPainter>

namespace {

constexpr int stepsOfCircle = 720; // finer than the eye sees, and far fewer repaints than frames
constexpr int arcOfCircle = 360 * 16;
constexpr qreal shareOfThickness = 0.075;

} // namespace

Ring::Ring() : m_steps(stepsOfCircle)
{
    setAntialiasing(true);
    connect(this, &Ring::changed, this, [this] { update(); });
}

qreal Ring::remaining() const
{
    return qreal(m_steps) / stepsOfCircle;
}

void Ring::setRemaining(qreal remaining)
{
    const int steps = qRound(std::clamp(remaining, 0.0, 1.0) * stepsOfCircle);
    if (std::exchange(m_steps, steps) != steps)
        emit changed();
}

void Ring::paint(QPainter *painter)
{
    const qreal thickness = width() * shareOfThickness;
    // Half the pen's width falls outside the arc's line, so the box shrinks by that much and one
    // pixel more.
    const qreal inset = thickness / 2 + 1;
    const QRectF box = boundingRect().adjusted(inset, inset, -inset, -inset);
    if (m_steps > 0) {
        painter->setPen(QPen(m_color, thickness, Qt::SolidLine, Qt::RoundCap));
        // Angles count in sixteenths of a degree from three o'clock, so a quarter circle is the
        // top. 360 steps give 2880, a half circle, drawn counterclockwise.
        painter->drawArc(box, arcOfCircle / 4, m_steps * arcOfCircle / stepsOfCircle);
    }
}
