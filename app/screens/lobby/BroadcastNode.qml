import QtQuick
import Velkora.Lobby
import Velkora.Ui

View {
    id: view

    required property BroadcastPart part

    // The notices run in that colour from now on, without the bell.
    function setTextDefColor(color: color) {
        lane.color = color
        bell.visible = false
    }

    Rectangle {
        objectName: "bc_panel"
        anchors.fill: parent
        visible: height > 0
        color: Theme.night
        clip: true

        Icon {
            id: bell

            objectName: "bell"
            anchors.verticalCenter: parent.verticalCenter
            x: Theme.margin
            name: "bell"
            size: 32
            color: Theme.grey
        }
        RunningText {
            id: lane

            anchors {
                fill: parent
                leftMargin: bell.x + bell.width + Theme.gap
            }
            marquee: view.part.marquee
        }
    }
}
