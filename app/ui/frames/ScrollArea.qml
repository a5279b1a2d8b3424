import QtQuick

// Scrolls up and down when its content is higher than itself, and shows that by a thin bar at its edge.
Flickable {
    id: area

    readonly property bool overflows: contentHeight > height + 1

    clip: true
    interactive: overflows
    flickableDirection: Flickable.VerticalFlick
    boundsBehavior: Flickable.StopAtBounds

    MultiPointTouchArea {   // a finger that stops it presses nothing in it
        parent: area
        anchors.fill: parent
        enabled: area.flicking
        mouseEnabled: false // but a click right after the wheel counts
    }
    Rounded {
        parent: area
        x: area.width - width
        y: area.visibleArea.yPosition * area.height
        width: 6
        height: area.visibleArea.heightRatio * area.height
        visible: area.overflows
        radius: 3
        color: Theme.grey
        opacity: 0.5
    }
}
