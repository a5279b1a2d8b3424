import QtQuick
import QtQuick.Layouts
import Velkora.Rooms
import Velkora.Ui

View {
    id: view

    required property LBGpsTipsPart part

    DialogFrame {
        title: view.part.title
        closable: false

        Icon {
            Layout.alignment: Qt.AlignHCenter
            name: "location"
            size: 72
            color: Theme.grey
        }
        BodyText {
            objectName: "gpsinfo"
            Layout.fillWidth: true
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            maximumLineCount: 10
            text: view.part.info
            lineHeight: 1.1
        }
        RowLayout {
            Layout.topMargin: Theme.gap
            spacing: Theme.space

            PlainButton {
                objectName: "cancel_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("location_cancel")
                onClicked: view.part.onCancelClick()
            }
            MainButton {
                objectName: "refresh_btn"
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                text: Lang.text("location_refresh")
                waiting: view.part.refreshing
                onClicked: view.part.onUpdateBtnClick()
            }
        }
    }
}
