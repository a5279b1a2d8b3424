import QtQuick
import Velkora.Ui

// A rim that swells and sinks round its parent, for as long as it is visible.
Rounded {
    id: glow

    anchors.fill: parent
    anchors.margins: -Theme.tight
    radius: Theme.radius + Theme.tight
    color: "transparent"
    border.width: 4
    border.color: Theme.goldLight

    SequentialAnimation on opacity {
        running: glow.visible && Theme.factor > 0
        loops: Animation.Infinite

        NumberAnimation { to: 0.2; duration: 2 * Theme.slow }
        NumberAnimation { to: 1; duration: 2 * Theme.slow }
    }
}
