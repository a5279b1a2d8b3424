import QtQuick
import Velkora.Table
import Velkora.Ui

// The strip under the room's name. It is there only while a notice runs.
View {
    id: view

    required property TableBroadcastPart part

    Rectangle {
        objectName: "bc_panel"
        anchors.fill: parent
        visible: opacity > 0
        opacity: view.part.marquee.running ? 1 : 0
        color: Theme.night

        Behavior on opacity { NumberAnimation { duration: Theme.quick } }
        Icon {
            id: bell

            anchors.verticalCenter: parent.verticalCenter
            x: 36
            name: "bell"
            size: 32
            color: Theme.grey
        }
        RunningText {
            anchors {
                fill: parent
                leftMargin: bell.x + bell.width + Theme.gap
            }
            marquee: view.part.marquee
            overrun: 200
            color: marquee.fromPlayer ? Theme.ivory : "#FFA200" // no player can pass himself off as the hall
            font.pixelSize: Theme.textSmall
        }
    }
}
