import QtQuick
import Velkora.Table
import Velkora.Ui

// Spades, hearts, clubs and diamonds turn to the front, a second each, inside a ring that goes round as often.
View {
    id: view

    required property LoadingPart part
    property real seconds

    NumberAnimation on seconds {
        running: Theme.factor > 0
        from: 0
        to: 4
        duration: 4000
        loops: Animation.Infinite
    }
    Rectangle {
        anchors.fill: parent
        color: "#C0000000"
    }
    Picture {
        objectName: "loading_circle"
        anchors.centerIn: parent
        width: 120
        height: 120
        antialiasing: true
        rotation: view.seconds * 360
        name: "table/loading_circle"
    }
    Rounded {
        objectName: "loading"
        anchors.centerIn: parent
        width: 80
        height: 80
        radius: 40
        color: Theme.card

        Picture {
            anchors.centerIn: parent
            width: 48
            height: 48
            name: "cards/suit_" + (3 - Math.floor(view.seconds) % 4)
            transform: Scale {
                origin.x: 24
                xScale: Theme.factor > 0 ? Math.abs(Math.sin(Math.PI * view.seconds)) : 1
            }
        }
    }
}
