import QtQuick

// In place of a Rectangle with round corners. The software renderer draws those at their unscaled size and then
// stretches them, which leaves them ragged; this one is drawn in the display's own pixels.
Item {
    id: shape

    property alias color: drawn.color
    property alias gradient: drawn.gradient
    property real radius
    readonly property Line border: Line { }

    Rectangle {
        id: drawn

        width: Math.round(shape.width * Theme.pixel)
        height: Math.round(shape.height * Theme.pixel)
        scale: 1 / Theme.pixel
        transformOrigin: Item.TopLeft
        radius: shape.radius * Theme.pixel
        border.width: shape.border.width > 0 ? Math.max(1, Math.round(shape.border.width * Theme.pixel)) : 0
        border.color: shape.border.color
    }

    component Line: QtObject {
        property real width
        property color color
    }
}
