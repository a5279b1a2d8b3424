import QtQuick

// What the lists begin with.
ListView {
    id: view

    clip: true
    cacheBuffer: 0      // Qt trips over rows that it is still building ahead when their model empties

    MultiPointTouchArea {   // a finger that stops it presses nothing in it
        parent: view
        anchors.fill: parent
        enabled: view.flicking
        mouseEnabled: false // but a click right after the wheel counts
    }
}
