#pragma once

#include <QQuickPaintedItem>

/// A ring that empties: full at `remaining` 1, gone at 0. It begins at the top.
class Ring : public QQuickPaintedItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(qreal remaining READ remaining WRITE setRemaining NOTIFY changed)
    Q_PROPERTY(QColor color MEMBER m_color NOTIFY changed)

public:
    Ring();

    qreal remaining() const;
    void setRemaining(qreal remaining);
    void paint(QPainter *painter) override;

signals:
    void changed();

private:
    int m_steps;
    QColor m_color;
};
