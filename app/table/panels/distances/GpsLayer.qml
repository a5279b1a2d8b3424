import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// How far the players are from each other.
View {
    id: view

    required property GpsPart part

    DialogFrame {
        title: Lang.text("gps_title")
        onClosed: view.part.CloseClick()

        DistanceList {
            rows: view.part.rows
            loading: view.part.loading
        }
        RowLayout {
            spacing: Theme.gap

            PlainButton {
                objectName: "check_btn"
                Layout.fillWidth: true
                visible: !view.part.warning
                enabled: view.part.rows.length > 0
                text: Lang.text("gps_check")
                onClicked: view.part.CheckClick()
            }
            PlainButton {
                objectName: "dissove2_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: view.part.mayDissolve
                text: Lang.text("disband_room")
                danger: true
                onClicked: view.part.DissolveClick()
            }
            MainButton {
                objectName: "iknow_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                visible: view.part.warning
                text: Lang.text("gps_known")
                onClicked: view.part.CloseClick()
            }
        }
    }
}
