import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// Two players who are too near each other.
View {
    id: view

    required property GpsTipPart part

    component Name: BodyText {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        horizontalAlignment: Text.AlignHCenter
        font.bold: true
    }

    DialogFrame {
        title: Lang.text("gps_title")
        onClosed: view.part.CancelClick()

        RowLayout {
            spacing: Theme.gap

            Name { objectName: "player_name1"; text: view.part.names[0] }
            Icon { name: "warning"; color: Theme.rose }
            Name { objectName: "player_name2"; text: view.part.names[1] }
        }
        BodyText {
            objectName: "distance"
            Layout.alignment: Qt.AlignHCenter
            text: view.part.distance
            color: Theme.rose
            font.pixelSize: Theme.textTitle
            font.bold: true
        }
        RowLayout {
            spacing: Theme.gap

            PlainButton {
                objectName: "close_room_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: view.part.mayDissolve
                text: Lang.text("disband_room")
                danger: true
                onClicked: view.part.CloseVipRoomClick()
            }
            MainButton {
                objectName: "cancel_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("gps_known")
                onClicked: view.part.CancelClick()
            }
        }
    }
}
