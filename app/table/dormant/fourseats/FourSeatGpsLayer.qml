pragma ComponentBehavior: Bound
import QtQuick
import Velkora.Table
import Velkora.Ui

// The location button and, while it is held, the four places with the distance of each pair between them.
View {
    id: view

    required property FourSeatGpsPart part

    function pointOf(place: int): point {
        return [Qt.point(300, 530), Qt.point(530, 300), Qt.point(300, 70), Qt.point(70, 300)][place - 1]
    }

    IconButton {
        objectName: "Gps_btn"
        anchors.horizontalCenter: parent.horizontalCenter
        y: Theme.insetTop + Theme.touch
        down: view.part.held
        icon.name: view.part.warning ? "warning" : "location"
        icon.color: view.part.warning ? Theme.rose : Theme.ivory

        MouseArea {
            anchors.fill: parent
            onPressed: view.part.onHeld()
            onPositionChanged: view.part.onHeld()
            onReleased: view.part.onReleased()
            onCanceled: view.part.onReleased()
        }
    }
    Panel {
        objectName: "GPS_panel"
        anchors.centerIn: parent
        visible: view.part.held
        width: 600
        height: 600
        raised: true

        Repeater {
            model: view.part.labels

            Rectangle {
                id: line

                required property var modelData
                readonly property point a: view.pointOf(modelData.a)
                readonly property point b: view.pointOf(modelData.b)

                x: (a.x + b.x - width) / 2
                y: (a.y + b.y - height) / 2
                width: Math.hypot(b.x - a.x, b.y - a.y) - Theme.touch
                height: 2
                rotation: Math.atan2(b.y - a.y, b.x - a.x) * 180 / Math.PI
                antialiasing: true
                color: Theme.line
            }
        }
        Repeater {
            model: view.part.located

            Icon {
                required property int index
                required property bool modelData

                objectName: "icon_gps_gray_" + (index + 1)
                x: view.pointOf(index + 1).x - size / 2
                y: view.pointOf(index + 1).y - size / 2
                size: 64
                name: "location"
                color: modelData ? Theme.green : Theme.grey
            }
        }
        Repeater {
            model: view.part.labels

            BodyText {
                required property int index
                required property var modelData
                readonly property point a: view.pointOf(modelData.a)
                readonly property point b: view.pointOf(modelData.b)
                readonly property real along: modelData.b - modelData.a === 2 ? 0.33 : 0.5 // two lines cross in the middle

                objectName: "distance" + (index + 1)
                x: a.x + (b.x - a.x) * along - width / 2
                y: a.y + (b.y - a.y) * along - height / 2
                text: modelData.words
                color: modelData.red ? Theme.rose : Theme.ivory
                font.pixelSize: Theme.textSmall
                font.bold: true

                Rectangle {
                    anchors.fill: parent
                    anchors.margins: -4
                    z: -1
                    color: Theme.surface
                }
            }
        }
    }
}
