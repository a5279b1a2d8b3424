/*
 * Decides whether a layout swallows mouse, touch and wheel events or lets them pass to what lies
 * beneath, by one flag that the three handlers read.
 */
#include "shell/View.h"

View::View(QQuickItem *parent) : QQuickItem(parent)
{
    setFlag(ItemIsFocusScope);
}

void View::setModal(bool modal)
{
    m_modal = modal;
    setAcceptedMouseButtons(modal ? Qt::AllButtons : Qt::NoButton);
    setAcceptTouchEvents(modal); // a second finger is never turned into a mouse
}

// Sets no size in the call itself: the first copy comes with the holder's next change of width or
// height.
void View::fill(const QQuickItem *holder)
{
    const auto follow = [this, holder] { setSize(holder->size()); };
    connect(holder, &QQuickItem::widthChanged, this, follow);
    connect(holder, &QQuickItem::heightChanged, this, follow);
}

void View::mousePressEvent(QMouseEvent *event)
{
    event->setAccepted(m_modal);
}

void View::touchEvent(QTouchEvent *event)
{
    event->setAccepted(m_modal);
}

void View::wheelEvent(QWheelEvent *event)
{
    event->setAccepted(m_modal);
}
