#pragma once

#include <QQuickItem>

/// The root of every layout. A layout declares `required property XPart part`, binds to it and calls its slots.
class View : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit View(QQuickItem *parent = nullptr);

    /// A modal View keeps every finger and the wheel from everything under it.
    void setModal(bool modal);
    /// Follows the size of `holder`.
    void fill(const QQuickItem *holder);

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void touchEvent(QTouchEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;

private:
    bool m_modal = false;
};

/// Marks what a player sees of a layout that comes and goes: its panel, or the whole page. Where that lay, nothing
/// takes a press for a moment after the layout has closed.
class Footprint : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
};

/// Marks the spot in a layout that the layouts of fixed child Parts fill. They name it by its `objectName`.
class Placeholder : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
};
