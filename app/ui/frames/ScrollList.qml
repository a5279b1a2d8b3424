import QtQuick

// Rows that scroll where there are more than fit; a bar at the edge then shows how many more.
PlainList {
    id: list

    interactive: contentHeight > height
    boundsBehavior: Flickable.StopAtBounds

    Rectangle {
        parent: list
        x: list.width - width
        y: list.visibleArea.yPosition * list.height
        width: 6
        height: list.visibleArea.heightRatio * list.height
        radius: 3
        visible: list.interactive
        color: Theme.grey
        opacity: 0.5
    }
}
